// The shop floor: what is to be made, the bundles it was cut into, where they are, and who does what with them.
import type { CutInfo } from '@/domain/production/cutInfo'
import type { WorkType } from '@/domain/production/feiStep'
import type { ProductionOrderDetail, ProductionStep, Stage } from '@/domain/production/order'
import { Records } from '../records'
import { skus } from '../styles/styles'
import { day, now } from '../time'

/** What only a craft has: the style's craft it was copied from, and how much of it is to be done. */
interface CraftWork {
  craftId: number
  part: string
  categoryColor: string
  unit: number
  quantity: number | ''
}

/** A step as it is copied from the style to an order. */
export interface StepCopy extends Omit<ProductionStep, 'id'> {
  craft?: CraftWork
}

/** One putting-out of a purchase order. */
export interface OutBatch {
  id: number
  purchaseOrderId: number
  merchandiserId: number
  createUserId: number
  createTime: string
  deliveryDate: string
  endDate: string
  wages: number
  memo: string
  /** Why it is late: "1" to "6". */
  overdueBlame: string
  cutInfo?: CutInfo
  /** Cut pieces by SKU, where they were counted by hand and not by fei tickets. */
  cutNums: Record<number, number>
  /** The tail's steps that no factory got: the company does them itself on what is delivered. */
  stepsAtHome: StepCopy[]
  /** Nothing more is delivered on it. */
  closed: boolean
}

export const newBatch = (purchaseOrderId: number, more: Partial<OutBatch> = {}): Omit<OutBatch, 'id'> => ({
  purchaseOrderId,
  merchandiserId: 11,
  createUserId: 11,
  createTime: now(),
  deliveryDate: day(30),
  endDate: day(30),
  wages: 0,
  memo: '',
  overdueBlame: '',
  cutNums: {},
  stepsAtHome: [],
  closed: false,
  ...more,
})

export const outBatches = new Records<OutBatch>(() => {
  const batch = (purchaseOrderId: number, daysAgo: number, more: Partial<OutBatch>) =>
    newBatch(purchaseOrderId, {
      createTime: `${day(-daysAgo)} 10:15:00`,
      deliveryDate: day(30 - daysAgo),
      endDate: day(30 - daysAgo),
      ...more,
    })
  return [
    batch(1, 12, {
      cutInfo: { cutBreadth: 1.75, useRate: 86, markerLength: 5.2, usage: 0.82 },
      cutNums: { 1: 50, 2: 50, 3: 50, 4: 50 },
    }),
    batch(2, 2, {}),
    batch(3, 19, { cutInfo: { cutBreadth: 1.5, useRate: 84, markerLength: 7.5, usage: 1.35 } }),
  ]
})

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
  merchandiserId: 11,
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
  order('SC1001-2', [1, 1, 1], 140, { productionType: '0,1', finished: [0, 1] }),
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

const step = (type: number, name: string, price: number, technical = ''): StepCopy => ({
  type,
  name,
  price,
  technical,
  miPrice: '',
  sort: 1,
  isOpen: 0,
  isCount: 0,
  time: '',
})

const usualSteps = [
  step(0, '裁剪', 0.2, '刀口齐，不偏位'),
  step(1, '合肩缝', 0.35, '加衬条'),
  step(1, '上领', 0.5, '领口不起浪'),
  step(1, '锁边', 0.4),
  step(2, '剪线头', 0.15),
  step(2, '整烫', 0.25, '中温'),
].map((each, place) => ({ ...each, sort: place + 1 }))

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

/** The steps of an order; those of type 10 are tail steps that the company does itself on what is delivered. */
export const orderSteps = new Records<StepCopy & { id: number; orderId: number }>(() =>
  [large, small, past, current, fresh].flatMap((orderId) => usualSteps.map((step) => ({ orderId, ...step }))),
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
  type: WorkType
  /** The step of the order; in rework the rework batch, which names its step itself. */
  stepId: number
  userId: number
  /**
   * What brought the goods: the hand-over, in finishing and inspection the delivery flow, in rework the batch.
   * 0 in cutting, where a step is for the whole order.
   */
  flowId: number
  /** The fei ticket or the SKU. */
  refId: number
  distributQuantity: number
  receiveQuantity: number
  finished: boolean
  createTime: string
}

// Li Xiuying, Wang Jianjun, Ouyang Jianguo.
const [worker, cutter, tailWorker] = [2, 7, 13]

function stepNamed(orderId: number, name: string) {
  const { id, type } = orderSteps.find((step) => step.orderId === orderId && step.name === name)!
  return { stepId: id, type: type as WorkType }
}

export const feiSteps = new Records<FeiStep>(() => {
  const share = (
    orderId: number,
    name: string,
    userId: number,
    [flowId, refId, distributQuantity, receiveQuantity]: number[] = [0, 0, 0, 0],
    finished = false,
  ) => ({
    ...stepNamed(orderId, name),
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

/** Good pieces, defects, and pieces that need rework. */
export interface Counts {
  quantity: number
  inferiorQuantity: number
  reworkQuantity: number
}

/** What a register tells itself when the office has typed it in. */
export interface Entry {
  userId: number
  skuId: number
  /** The step, with its type. */
  name: string
  type: number
  price: number | ''
  receiveTime: string
  addUserId: number
  addTime: string
}

/** Work that was done on a share. A correction is one more of them, and may take pieces back. */
export interface Register extends Counts {
  id: number
  /** 0 when it was typed in without one. */
  feiStepId: number
  createTime: string
  entry?: Entry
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

/** What an order was put out at, one for each colour. */
export interface RecordedPrice {
  id: number
  orderId: number
  outBatchId: number
  color: string
  price: number
  taxedPrice: number
}

export const recordedPrices = new Records<RecordedPrice>()

/** One step that is to be done again, on pieces of one SKU. */
export interface ReworkBatch {
  id: number
  /** Ordered in the workshop, by the inspection for the company's own people, or at a factory on returned goods. */
  kind: 'workshop' | 'internal' | 'return'
  orderId: number
  skuId: number
  feiId?: number
  stepName: string
  quantity: number
  price: number
  memo: string
  /** Whose fault it was: "0" the factory's, "2" the company's own. */
  qualityType: string
  /** The share that found the pieces, or the return note that brought them. */
  foundBy?: number
  returnFlowId?: number
  createUserId: number
  createTime: string
  finished: boolean
}

export const reworkBatches = new Records<ReworkBatch>(() => [], 8001)

/** The bundles of an order in their sequence; those that have their tickets. */
export const orderBundles = (orderId: string | number) =>
  tickets.all((each) => each.orderId === Number(orderId)).reverse()
export const orderTickets = (orderId: string | number) => orderBundles(orderId).filter(({ num }) => num)

export const sum = (quantities: number[]) => quantities.reduce((total, each) => total + each, 0)
export const pieces = (rows: { quantity: number }[]) => sum(rows.map(({ quantity }) => quantity))
