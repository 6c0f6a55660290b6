// The shop floor: what is to be made, the bundles it was cut into, where they are, and who does what with them.
import type { CutInfo } from '@/domain/production/cutInfo'
import type { ProductionOrderDetail, ProductionStep, Stage } from '@/domain/production/order'
import { Records } from '../records'
import { skus } from '../styles/styles'
import { day } from '../time'

/** A putting-out of a purchase order. */
export const outBatches = new Records<{ id: number; cutInfo?: CutInfo }>(() => [
  { cutInfo: { cutBreadth: 1.75, useRate: 86, markerLength: 5.2, usage: 0.82 } },
  {},
  { cutInfo: { cutBreadth: 1.5, useRate: 84, markerLength: 7.5, usage: 1.35 } },
])

type Told =
  'batchNum' | 'purchaseOrderId' | 'outBatchId' | 'categoryId' | 'productionType' | 'createTime' | 'deliveryDate'
type Notes = 'remark' | 'memo' | 'paperAttach' | 'paperLockStatus' | 'patternExpiryTime' | 'productionOrderExtend'

export interface Order extends Pick<ProductionOrderDetail, Told | Notes> {
  id: number
  merchandiserId: number
  /** Pieces that were cut elsewhere, without fei tickets. */
  outCutNum: number
  /** The stages that are through. */
  finished: Stage[]
}

const order = (
  batchNum: string,
  [purchaseOrderId, outBatchId, categoryId]: number[],
  daysAgo: number,
  more: Partial<Order> = {},
): Omit<Order, 'id'> => ({
  batchNum,
  purchaseOrderId,
  outBatchId,
  categoryId,
  productionType: '0,1,2',
  createTime: `${day(-daysAgo)} 10:15:00`,
  deliveryDate: day(30 - daysAgo),
  merchandiserId: 11,
  outCutNum: 0,
  finished: [],
  remark: '',
  memo: '',
  paperLockStatus: 0,
  patternExpiryTime: '',
  ...more,
})

const pattern = (file: string) => ({ url: `/static/patterns/${file}` })

export const orders = new Records<Order>(() => [
  order('SC1001-2', [1, 1, 1], 140, { productionType: '0,1', finished: [0, 1], outCutNum: 200 }),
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

const [past, large, small, current, fresh] = [1, 2, 3, 4, 5]

/** One SKU of an order. */
export interface OrderLine {
  id: number
  orderId: number
  skuId: number
  quantity: number
  /** What the workshop and the tail have finished of it. */
  carFinishQuantity?: number
  tailFinishQuantity?: number
}

export const orderLines = new Records<OrderLine>(() => {
  const lines = (orderId: number, categoryId: number, count: number, quantity: number) =>
    skus
      .all((sku) => sku.categoryId === categoryId)
      .reverse()
      .slice(0, count)
      .map(({ id }) => ({ orderId, skuId: id, quantity }))
  return [
    ...lines(large, 3, 40, 200),
    ...lines(small, 3, 4, 200),
    ...lines(past, 1, 4, 50).map((line) => ({ ...line, carFinishQuantity: 50 })),
    ...lines(current, 1, 8, 60),
    ...lines(fresh, 2, 3, 40),
  ]
})

export const orderSteps = new Records<ProductionStep & { orderId: number }>(() =>
  [large, small, past, current, fresh].flatMap((orderId) => [
    { orderId, type: 0, name: '裁剪', price: 0.2, technical: '刀口齐，不偏位' },
    { orderId, type: 1, name: '合肩缝', price: 0.35, technical: '加衬条' },
    { orderId, type: 1, name: '上领', price: 0.5, technical: '领口不起浪' },
    { orderId, type: 1, name: '锁边', price: 0.4, technical: '' },
    { orderId, type: 2, name: '剪线头', price: 0.15, technical: '' },
    { orderId, type: 2, name: '整烫', price: 0.25, technical: '中温' },
  ]),
)

/** A bundle: a line of the layout, and a fei ticket as soon as it has a number. */
export interface Ticket {
  id: number
  orderId: number
  skuId: number
  number: number
  quantity: number
  num: string
  bed: number | ''
}

/** Short enough for its code to stay clear of the label's text. */
export const ticketNum = (id: number) => `F${String(id).padStart(6, '0')}`

export const tickets = new Records<Ticket>(() => {
  const bundles = (orderId: number, each: number) =>
    orderLines
      .all((line) => line.orderId === orderId)
      .reverse()
      .flatMap(({ skuId }) => Array.from({ length: each }, () => ({ orderId, skuId })))
      .map((bundle, index) => ({ ...bundle, number: index + 1, quantity: 20, bed: 1 }))
  return [...bundles(large, 10), ...bundles(small, 10), ...bundles(current, 2)].map((bundle, index) => ({
    ...bundle,
    num: ticketNum(index + 1),
  }))
})

/** The ticket of a bundle by the bundle's number. */
const ticketOf = (orderId: number, number: number) =>
  tickets.find((ticket) => ticket.orderId === orderId && ticket.number === number)!.id

/** What one stage has handed to the next: tickets to the workshop, SKUs to the tail. */
export interface Flow {
  id: number
  orderId: number
  /** The stage that gets it. */
  to: 1 | 2
  createTime: string
}

export const flows = new Records<Flow>(() => [
  { orderId: large, to: 1, createTime: `${day(-15)} 09:00:00` },
  { orderId: small, to: 1, createTime: `${day(-14)} 09:00:00` },
  { orderId: current, to: 1, createTime: `${day(-8)} 08:30:00` },
  { orderId: current, to: 1, createTime: `${day(-1)} 16:40:00` },
  { orderId: current, to: 2, createTime: `${day(-2)} 17:10:00` },
])

export interface FlowLine {
  id: number
  flowId: number
  /** The ticket, or the SKU. */
  refId: number
  number: number
  takeNumber: number
}

export const flowLines = new Records<FlowLine>(() => {
  const bundles = (flowId: number, orderId: number, [first, last]: number[], received = true) =>
    Array.from({ length: last - first + 1 }, (_, index) => ({
      flowId,
      refId: ticketOf(orderId, first + index),
      number: 20,
      takeNumber: received ? 20 : 0,
    }))
  return [
    ...bundles(1, large, [1, 200]),
    ...bundles(2, small, [1, 20]),
    ...bundles(3, current, [1, 10]),
    ...bundles(4, current, [11, 12], false),
    { flowId: 5, refId: 1, number: 30, takeNumber: 30 },
    { flowId: 5, refId: 2, number: 20, takeNumber: 5 },
  ]
})

/** One worker's share of a step. What he has done of it is the sum of his registers. */
export interface FeiStep {
  id: number
  /** The step of the order. */
  stepId: number
  userId: number
  /** The hand-over that brought the ticket or SKU, and which one it is; 0 in cutting, where a step is for the order. */
  flowId: number
  refId: number
  distributQuantity: number
  receiveQuantity: number
  finished: boolean
  createTime: string
}

// Li Xiuying, Wang Jianjun, Ouyang Jianguo.
const [worker, cutter, tailWorker] = [2, 7, 13]

const stepNamed = (orderId: number, name: string) =>
  orderSteps.find((step) => step.orderId === orderId && step.name === name)!.id

export const feiSteps = new Records<FeiStep>(() => {
  const share = (
    orderId: number,
    name: string,
    userId: number,
    [flowId, refId, distributQuantity, receiveQuantity]: number[] = [0, 0, 0, 0],
    finished = false,
  ) => ({
    stepId: stepNamed(orderId, name),
    userId,
    flowId,
    refId,
    distributQuantity,
    receiveQuantity,
    finished,
    createTime: `${day(-6)} 08:00:00`,
  })
  const bundle = (number: number) => ticketOf(current, number)
  return [
    share(current, '合肩缝', worker, [3, bundle(1), 20, 20], true),
    share(current, '合肩缝', worker, [3, bundle(2), 20, 20]),
    share(current, '合肩缝', worker, [3, bundle(3), 20, 10]),
    share(current, '合肩缝', worker, [3, bundle(4), 20, 0]),
    share(current, '剪线头', worker, [5, 1, 30, 30]),
    share(current, '剪线头', worker, [5, 2, 5, 0]),
    share(current, '整烫', tailWorker, [5, 1, 30, 0]),
    share(current, '裁剪', cutter),
    share(large, '裁剪', cutter),
    share(small, '裁剪', cutter),
    share(small, '裁剪', worker),
    share(past, '裁剪', cutter, undefined, true),
  ]
})

/** Work that was done: good, defective and reworked pieces. */
export interface Register {
  id: number
  feiStepId: number
  quantity: number
  inferiorQuantity: number
  reworkQuantity: number
  createTime: string
}

export const registers = new Records<Register>(() => {
  const done = (feiStepId: number, quantity: number, daysAgo: number, inferiorQuantity = 0) => ({
    feiStepId,
    quantity,
    inferiorQuantity,
    reworkQuantity: 0,
    createTime: `${day(-daysAgo)} 15:20:00`,
  })
  return [done(1, 20, 4), done(2, 8, 2), done(2, 4, 1), done(5, 18, 1, 2), done(12, 200, 130)]
})

/** The bundles of an order in their sequence; those that have their tickets. */
export const orderBundles = (orderId: string | number) =>
  tickets.all((each) => each.orderId === Number(orderId)).reverse()
export const orderTickets = (orderId: string | number) => orderBundles(orderId).filter(({ num }) => num)

export const sum = (quantities: number[]) => quantities.reduce((total, each) => total + each, 0)
export const pieces = (rows: { quantity: number }[]) => sum(rows.map(({ quantity }) => quantity))
