import { reimbursementAboutMeList } from '@/api/approvals/reviewApi'
import { stands, type ApplicationType } from '@/domain/approvals/application'
import { store } from '@/store'
import { isRecord, written } from '@/utils/changes/typedChanges'
import { makeOnce } from '@/utils/sending/madeBefore'

export type Create = <Sent extends object>(
  action: { url: string; takes?: Sent } & ((sent: Sent) => Promise<unknown>),
  sent: Sent,
) => Promise<unknown>

interface Kind<Stored> {
  type: ApplicationType
  fields: object
  load(id: { id: number }): Promise<Stored>
  fieldsOf(application: Stored): object
}

/** For a new application. The last ones of the user are compared only where an answer got lost. */
export const createOnce =
  <Stored>({ type, fields, load, fieldsOf }: Kind<Stored>): Create =>
  async (action, sent) => {
    async function findSame() {
      const latest = { type, createUserId: store.user!.userId, currentPage: 1, pageSize: 5 }
      const rows = (await reimbursementAboutMeList(latest)).filter(stands)
      const filed = await Promise.all(rows.map(async ({ id }) => fieldsOf(await load({ id }))))
      return rows.filter((_row, index) => saysSame(fields, filed[index]))
    }
    await makeOnce(action, sent, [], findSame)
  }

const isEmpty = (value: unknown) => [JSON.stringify(''), '[]'].includes(written(value))

/** The server may know more of a line than was typed, and less. */
function saysSame(typed: unknown, stored: unknown): boolean {
  if (isEmpty(typed) || isEmpty(stored)) return true
  if (Array.isArray(typed) && Array.isArray(stored))
    return typed.length === stored.length && typed.every((member, index) => saysSame(member, stored[index]))
  if (isRecord(typed) && isRecord(stored))
    return Object.keys(typed).every((name) => saysSame(typed[name], stored[name]))
  return written(typed) === written(stored) || Number(typed) === Number(stored)
}
