// Numbers written out in Chinese.
import { showTwoDecimals, type Quantity } from '@/domain/arithmetic'

const capitals = '零壹贰叁肆伍陆柒捌玖拾佰仟'
const numerals = '零一二三四五六七八九十百千'
const places = '仟佰拾亿仟佰拾万仟佰拾元角分'

/** An amount as receipts want it: 10000.05 is 壹万元伍分. */
export function digitUppercase(amount: Quantity) {
  const cents = showTwoDecimals(Math.abs(Number(amount))).replace('.', '')
  const text = cents
    .padStart(places.length, '0')
    .slice(-places.length)
    .replace(/./g, (digit, place) => capitals[+digit] + places[place])
    .replace(/零[角分]/g, '')
    .replace(/零[仟佰拾]/g, '零')
    .replace(/亿零+万/, '亿零')
    .replace(/零+/g, '零')
    .replace(/零([亿万元])/g, '$1')
    .replace(/^[亿万元零]+/, '')
  if (!text) return '零元整'
  return (Number(amount) < 0 ? '欠' : '') + text + (text.endsWith('元') ? '整' : '')
}

/** A whole number as one counts: 12 is 十二. */
export const numberToChinese = (number: number) =>
  digitUppercase(number)
    .replace('元整', '')
    .replace(/./g, (capital) => numerals[capitals.indexOf(capital)] ?? capital)
    .replace(/^一十/, '十')
