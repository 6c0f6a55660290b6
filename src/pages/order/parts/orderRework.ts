import type { Contract, Paging } from '@/api/action'
import type { PermissionCode } from '@/config/functions'
import type { Quantity } from '@/domain/arithmetic'
import type { ReworkBatch, ReworkFilter } from '@/domain/production/rework'
import { store } from '@/store'
import { existence } from '@/utils/permission'
import { makeOnce } from '@/utils/sending/madeBefore'

/** The list that tells what was ordered, and who may read it. */
interface Book {
  right: PermissionCode
  read: (query: ReworkFilter & Paging) => Promise<{ data: ReworkBatch[] }>
}

interface Ordered extends Partial<Pick<ReworkBatch, 'number' | 'code'>> {
  stepName: string
  quantity: Quantity
  price: Quantity
}

const anyRework = { orderId: '', categoryNum: '', productionBatchNum: '', num: '', status: '' }

/** Orders rework once, also when the answer to the first try got lost. */
export async function orderRework<Sent extends object>(
  action: Contract<Sent, unknown> & ((sent: Sent) => Promise<unknown>),
  sent: Sent,
  lines: readonly Ordered[],
  { right, read }: Book,
) {
  async function findSame(since: string) {
    if (!existence(right)) return null
    const { data } = await read({ ...anyRework, currentPage: 1, pageSize: 100 })
    const own = data.filter((each) => each.createUserName === store.user!.username && each.createTime >= since)
    const isSame = (line: Ordered) => (each: ReworkBatch) =>
      each.stepName === line.stepName &&
      each.quantity === Number(line.quantity) &&
      each.price === Number(line.price) &&
      (line.number === undefined || each.number === line.number) &&
      (line.code === undefined || each.code === line.code)
    return lines.every((line) => own.some(isSame(line))) ? own : []
  }
  await makeOnce(action, sent, [], findSame)
}
