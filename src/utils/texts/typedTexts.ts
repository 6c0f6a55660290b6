// What becomes of a text that the user types: for a field's `formatter`, or when he leaves it.

/** Without any blank. */
export const Trim = (text: string, _everywhere?: 'g') => text.replace(/\s/g, '')

/** A count: "1.5件" becomes "15". */
export const digitsOf = (text: string) => text.replace(/\D/g, '')

/** An amount with at most two decimals: "1.2.345" becomes "1.23". */
export const amountOf = (text: string) => numberOf(text, 2)

/** A number from 0: "-1.2.345" becomes "1.2345". */
export function numberOf(text: string, places = Infinity) {
  const [whole, ...decimals] = text
    .replace(/[^\d.]/g, '')
    .replace(/^\.+/, '')
    .split('.')
  return decimals.length ? `${whole}.${decimals.join('').slice(0, places)}` : whole
}

/** The text holds the word that somebody looks for, in capitals or not. */
export const holds = (text: unknown, word: string) =>
  String(text ?? '')
    .toLowerCase()
    .includes(word.trim().toLowerCase())
