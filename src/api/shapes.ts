// How some actions want their fields.
import { sending, type Action } from './action'

/** A login tells that it comes from a phone. */
export const fromPhone = <Fields extends { deviceType: number }, Answer>(login: Action<Fields, Answer>) =>
  sending(login, (fields: Omit<Fields, 'deviceType'>) => ({ ...fields, deviceType: 2 }) as Fields)

/** Two kinds of codes come in their own order. The mark stays on the caller's record. */
export const sorted = <Fields extends { type?: number | string; sort?: number }>(fields: Fields) =>
  ['2', '11'].includes(String(fields.type)) ? Object.assign(fields, { sort: 1 }) : fields
