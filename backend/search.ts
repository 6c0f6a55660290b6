// How lists are searched: what wasn't sent lets everything through.
import { isAmong } from '@/domain/options'

export { isAmong }

/** For rows that carry the chosen codes. */
export const carrying =
  <Name extends string>(sent: { [Key in Name]?: string }, ...names: Name[]) =>
  (row: Record<Name, string | number>) =>
    names.every((name) => isAmong(sent[name], row[name]))

/** For rows that contain what was typed. */
export const containing =
  <Name extends string>(sent: { [Key in Name]?: string }, ...names: Name[]) =>
  (row: Record<Name, string>) =>
    names.every((name) => row[name].includes(sent[name] ?? ''))

/** For figures between two others, both allowed. */
export const isInRange = (figure: number, least?: string, most?: string) =>
  (!least || figure >= Number(least)) && (!most || figure <= Number(most))
