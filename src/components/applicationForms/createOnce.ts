import { reimbursementAboutMeList } from '@/api/approvals/reviewApi'
import { stands, type ApplicationType } from '@/domain/approvals/application'
import { store } from '@/store'
import { copyOf } from '@/utils/records'
import { saysSame } from '@/utils/sending/saysSame'
import { sendOnce } from '@/utils/sending/sendOnce'

export type Create = <Sent extends object>(
  action: { url: string; takes?: Sent } & ((sent: Sent) => Promise<unknown>),
  sent: Sent,
) => Promise<unknown>

interface Kind<Stored> {
  type: ApplicationType
  fields: object
  load(id: { id: number }): Promise<Stored>
  fieldsOf(application: Stored): object
  filedAs?(application: Stored): object
}

/** For the form of a new application. The last ones of the user are compared only where an answer got lost. */
export function createOnce<Stored>({ type, fields, load, fieldsOf, filedAs = fieldsOf }: Kind<Stored>): Create {
  const filedLike =
    (typed: object) =>
    async <Sent extends object>(sent: Sent) => {
      const latest = { type, createUserId: store.user!.userId, currentPage: 1, pageSize: 5 }
      const rows = (await reimbursementAboutMeList(latest)).filter(stands)
      // Lists tell more of some kinds than the application itself.
      const filed = await Promise.all(rows.map(async (row) => filedAs({ ...row, ...(await load({ id: row.id })) })))
      const same = rows.filter((_row, index) => saysSame(typed, filed[index]))
      return same.map(({ createTime }) => ({ ...sent, createTime }))
    }
  return (action, sent) => sendOnce(action, sent, filedLike(copyOf(fields))) // the form may be corrected later
}
