import { isSameCode, type Code } from '@/domain/options'

/** A record as the server holds it now: it is looked for by its former name, and among all if it is called otherwise now. */
export async function findAgain<Row extends { id: Code }>(
  { id }: { id: Code },
  name: string,
  find: (name: string) => Promise<Row[] | null>,
) {
  const isIt = (row: Row) => isSameCode(row.id, id)
  return (await find(name))?.find(isIt) ?? (await find(''))?.find(isIt)
}
