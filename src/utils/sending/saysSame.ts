// Whether a stored record says what was sent. The server adds ids, seconds and addresses, and keeps rows in its own order.

type Value = unknown
type Fields = Record<string, Value>

const isRecord = (value: Value): value is Fields => typeof value === 'object' && value !== null
const isEmpty = (value: Value) =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length)

/** All that was sent has to be there. What was left empty is up to the server, but for what has been emptied by a correction. */
export const saysSame = (sent: object, stored: object, isCorrection = false) =>
  Object.entries(sent).every(([name, value]) => {
    const [own, other] = [plain(value), plain((stored as Fields)[name])]
    return isEmpty(own) ? !isCorrection || isEmpty(other) || Number(other) === 0 : isSame(own, other)
  })

function isSame(sent: Value, stored: Value): boolean {
  if (Array.isArray(sent))
    return (
      Array.isArray(stored) &&
      sent.length === stored.length &&
      sent.every((member) => stored.some((other) => isSame(member, other)))
    )
  if (isRecord(sent)) return isRecord(stored) && isPart(sent, stored)
  if (isEmpty(stored) || isRecord(stored)) return false
  const [one, other] = [String(sent), String(stored)]
  return one === other || Number(one) === Number(other) || other === `${one}:00` || inOrder(one) === inOrder(other)
}

/** Rows are told by what both say of them. */
const isPart = (sent: Fields, stored: Fields) =>
  Object.entries(sent).every(
    ([name, value]) => isEmpty(value) || !(name in stored) || isSame(plain(value), plain(stored[name])),
  )

const inOrder = (ids: string) => ids.split(',').sort().join()

/** Lists and records travel as text. */
export function plain(value: Value): Value {
  if (typeof value !== 'string' || !/^[[{]/.test(value)) return value
  try {
    return JSON.parse(value)
  } catch {
    return value
  }
}
