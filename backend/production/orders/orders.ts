// The production orders: what a factory, or the company's own workshop, makes of a purchase order.
import { isSameCode } from '@/domain/options'
import { craftsOnly, type ProductionOrderDetail, type Stage } from '@/domain/production/order'
import { seesFactory } from '../../partners/factories'
import { memberIds } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { day, now } from '../../time'

type Told =
  'batchNum' | 'purchaseOrderId' | 'outBatchId' | 'categoryId' | 'productionType' | 'createTime' | 'deliveryDate'
type Notes = 'remark' | 'memo' | 'paperAttach' | 'paperLockStatus' | 'patternExpiryTime' | 'productionOrderExtend'

export interface Order extends Pick<ProductionOrderDetail, Told | Notes> {
  id: number
  /** Who makes it; the company's own workshop is a factory, too. */
  factoryId: number
  merchandiserId: number
  /** What the factory gets for a piece. */
  wages: number
  /** The company has looked it through: work may begin. */
  examined: boolean
  examineUserId?: number
  examineTime?: string
  /** The stages that are through. */
  finished: Stage[]
  /** All has been delivered that will be. */
  deliveryFinished: boolean
}

export const newOrder = (
  told: Pick<Order, 'batchNum' | 'purchaseOrderId' | 'outBatchId' | 'categoryId'>,
  more: Partial<Order> = {},
): Omit<Order, 'id'> => ({
  ...told,
  factoryId: 1,
  productionType: '0,1,2',
  createTime: now(),
  deliveryDate: day(30),
  merchandiserId: memberIds.merchandiser,
  wages: 0,
  examined: true,
  finished: [],
  deliveryFinished: false,
  remark: '',
  memo: '',
  paperLockStatus: 0,
  patternExpiryTime: '',
  ...more,
})

const order = (
  batchNum: string,
  [purchaseOrderId, outBatchId, categoryId]: number[],
  daysAgo: number,
  more: Partial<Order> = {},
) =>
  newOrder(
    { batchNum, purchaseOrderId, outBatchId, categoryId },
    { createTime: `${day(-daysAgo)} 10:15:00`, deliveryDate: day(30 - daysAgo), ...more },
  )

const pattern = (file: string) => ({ url: `/static/patterns/${file}` })

export const orders = new Records<Order>(() => [
  order('SC1001-2', [1, 4, 1], 140, { productionType: '0,1', finished: [0, 1] }),
  order('SC1003-1', [3, 3, 3], 20, { remark: '大货，分批交' }),
  order('SC1003-2', [3, 3, 3], 19, { remark: '返单' }),
  order('SC1001-1', [1, 1, 1], 12, {
    remark: '首单，领口按样衣',
    memo: '先做米白色',
    paperAttach: [{ ...pattern('JY2031-C-1.plt'), name: '前后片.plt' }, pattern('JY2031-C-2.plt')],
    patternExpiryTime: `${day(3)} 18:00:00`,
    productionOrderExtend: {
      crafts: '<p>领口<b>拉直</b>，不起浪</p><ul><li>肩缝加衬条</li><li>下摆双针，针距 12 针/3 厘米</li></ul>',
      shrinkageProduction: '["1","3"]',
      cuttingBed: '["1","2"]',
      fabricResilience: '2',
    },
  }),
  order('SC1002-1', [2, 2, 2], 2, { paperAttach: [pattern('JY2044-Q.plt')], paperLockStatus: 1 }),
])

export const isCraftOrder = ({ productionType }: Pick<Order, 'productionType'>) =>
  isSameCode(productionType, craftsOnly)

/** The first orders, by what has become of them. */
export const firstOrders = { past: 1, large: 2, small: 3, current: 4, fresh: 5 }

/** An order whose stage is still under way. */
export function openOrder(id: string | number, stage: Stage) {
  const order = orders.get(id)
  if (order.finished.includes(stage)) throw new Refusal('该订单已完工')
  return order
}

/** An order whose stage is through. */
export function finishedOrder(id: string | number, stage: Stage) {
  const order = orders.get(id)
  if (!order.finished.includes(stage)) throw new Refusal('该订单未完工')
  return order
}

/** The orders of one putting-out. */
export const ordersOfBatch = (batch: string | number) =>
  orders.inOrder(({ outBatchId }) => outBatchId === Number(batch))

export const orderNamed = (batchNum: string) => orders.find((order) => order.batchNum === batchNum)!

/** Those who make it read it. */
export function seenOrder(id: string, caller: Caller) {
  const order = orders.get(id)
  if (!seesFactory(caller, order.factoryId)) throw new Refusal('数据不存在')
  return order
}
