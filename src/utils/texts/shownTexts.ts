// How labels and times are shown, whatever users or the server call them.

/** Labels have no colon. */
export const bareLabel = (label = '') => label.replace(/\s*[:：]\s*$/, '')

const moment = /(?<![\w-])(\d{4})-(\d\d-\d\d)(?: (\d\d:\d\d)(?::\d\d)?)?(?![\w-])/g

/** Dates and times in a text without seconds, and without the year where it is this one. */
export function briefTimes(text: string) {
  const thisYear = String(new Date().getFullYear())
  return text.replace(moment, (_whole, year: string, day: string, time?: string) =>
    [year === thisYear ? day : `${year}-${day}`, time].filter(Boolean).join(' '),
  )
}
