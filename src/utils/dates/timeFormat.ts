// By hand and without dayjs: every page can write dates, so this comes with the start of the app.
import type { ConfigType } from 'dayjs'

/** Writes a moment by a pattern like "M月D日 dddd HH:mm"; nothing when there is none. */
export function timeFormat(moment: ConfigType, pattern = 'YYYY-MM-DD') {
  // With "-" a bare day would be midnight in Greenwich.
  const time = new Date(typeof moment === 'string' ? moment.replace(/-/g, '/') : (moment?.valueOf() ?? NaN))
  if (Number.isNaN(time.getTime())) return ''

  const year = String(time.getFullYear())
  const weekday = '日一二三四五六'[time.getDay()]
  const weekdays = [String(time.getDay()), weekday, '周' + weekday, '星期' + weekday]
  const parts: Record<string, number> = {
    M: time.getMonth() + 1,
    D: time.getDate(),
    H: time.getHours(),
    m: time.getMinutes(),
    s: time.getSeconds(),
  }
  return pattern.replace(/Y{2,4}|d{1,4}|([MDHms])\1?/g, (token, part?: string) => {
    if (part) return String(parts[part]).padStart(token.length, '0')
    if (token.startsWith('d')) return weekdays[token.length - 1]
    return token === 'YY' ? year.slice(2) : year
  })
}
