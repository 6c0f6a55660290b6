import type { Paging } from '@/api/action'
import type { PermissionCode } from '@/config/functions'
import type { Id } from '@/domain/id'
import { anyRework, type ReworkBatch, type ReworkFilter } from '@/domain/production/rework'
import { store } from '@/store'
import { existence } from '@/utils/permission'
import { sendOnce } from '@/utils/sending/sendOnce'

interface Told<Sent> {
  /** The list that tells what was ordered, and who may read it. */
  read: (query: ReworkFilter & Paging) => Promise<{ data: ReworkBatch[] }>
  right: PermissionCode
  workers: (sent: Sent) => Id[]
  /** What was ordered at one time, as it was sent. */
  asSent: (batches: readonly (ReworkBatch & { registerUser: Id })[]) => Record<keyof Sent, unknown>
}

/** Orders rework once, also when the answer got lost. */
export const orderRework = <Sent extends object>(
  action: { url: string } & ((sent: NoInfer<Sent>) => Promise<unknown>),
  sent: Sent,
  { read, right, workers, asSent }: Told<Sent>,
) =>
  sendOnce(action, sent, async (asked) => {
    if (!existence(right)) return null
    const found = await Promise.all(
      [...new Set(workers(asked))].map(async (registerUser) => {
        const { data } = await read({ ...anyRework, registerUser, currentPage: 1, pageSize: 20 })
        return data.map((batch) => ({ ...batch, registerUser }))
      }),
    )
    const own = found.flat().filter(({ createUserName }) => createUserName === store.user!.username)
    const times = [...new Set(own.map(({ createTime }) => createTime))]
    return times.map((createTime) => ({
      createTime,
      ...asSent(own.filter((batch) => batch.createTime === createTime)),
    }))
  })
