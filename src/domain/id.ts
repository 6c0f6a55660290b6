/** Records, fields and addresses bring the same id as a number or as a text. */
export type Id = string | number

/** An id that stands in an address or a form, as records have it: a long one would lose digits as a number. */
export const asId = (id?: Id) => (String(id).length > 15 ? id : Number(id)) as number
