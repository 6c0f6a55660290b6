// How a style gets its number.

const seasonLetters = { 春: 'C', 夏: 'A', 秋: 'Q', 冬: 'D' }

export const seasons = Object.keys(seasonLetters)

const unknownSerial = '****'

interface Parts {
  /** The store's prefix and the class's code, where they have one. */
  identifer?: string
  identifiCode?: string
  serial?: string | number
  season: string[]
}

/** What the form suggests: `ABT1024-CQ`. */
export const composedNumber = ({ identifer = '', identifiCode = '', serial = unknownSerial, season }: Parts) => {
  const letters = Object.entries(seasonLetters).filter(([name]) => season.includes(name))
  return `${identifer}${identifiCode}${serial}-${letters.map(([, letter]) => letter).join('')}`
}

/** Leaves letters, digits, hyphens and points. */
export const cleanNumber = (typed: string) =>
  typed.replace(/[\s`'"\\~!@#$^&*()=+|{}:;%_,[\]<>/?！￥…（）·—【】；：《》“”‘。，、？\u4e00-\u9fa5]/g, '')

/** Prices and reminders are kept by these alone: 2031. */
export const digitsOf = (categoryNum: string) => /\d+/.exec(categoryNum)?.[0] ?? ''
