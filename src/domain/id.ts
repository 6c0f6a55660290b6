/** Records, fields and addresses bring the same id as a number or as a text. */
export type Id = string | number
