// What the workers have done, added up from their registers.
import dayjs from 'dayjs'
import * as api from '@/api/production/productionOrderApi'
import { Mul, sumBy } from '@/domain/arithmetic'
import { stepTypes } from '@/domain/production/order'
import type {
  StepSummary,
  WorkDone,
  WorkQuery,
  WorkSummary,
  WorkTotals,
} from '@/domain/production/pieceWork/workStatistics'
import type { Caller } from '../../people/sessions'
import { numbered, Page, pageOf, type Paging } from '../../records'
import { answer, byRecord, type Sent } from '../../server'
import { styleClasses } from '../../styles/styleClasses'
import { skus, styles } from '../../styles/styles'
import { day, isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { tickets } from '../cutting/tickets'
import { orders } from '../orders/orders'
import { feiSteps, type FeiStep } from '../pieceWork/feiSteps'
import { registers, type Register } from '../pieceWork/registers'
import { stepOf } from '../pieceWork/shares'
import { reworkBatches } from '../rework/reworkBatches'

/** Good pieces of one register, with who did what on them. */
interface Work extends WorkDone {
  /**
   * This, userId, type and classes are for filtering and settling; asRow takes them off before
   * rows are sent.
   */
  registerId: number
  userId: number
  /** The stage. */
  type: number
  /**
   * Ids of style classes; the last one gives the row its className, while a filter may name any of
   * them.
   */
  classes: number[]
}

/**
 * What refId points to depends on the stage: a ticket in the workshop, otherwise the SKU itself.
 * Rework finds its SKU through the batch in flowId instead. Cutting must not come here, as its
 * refId would be taken for a SKU; goodsOf sees to that.
 */
function skuOf({ type, refId, flowId }: FeiStep) {
  if (type === stepTypes.rework) return reworkBatches.get(flowId).skuId
  return type === stepTypes.workshop ? tickets.get(refId).skuId : refId
}

/** Cutting is for a whole order: it has no SKU of its own. */
function goodsOf(share: FeiStep) {
  // The category is taken from the order and not from the SKU, so that cutting, which has no SKU,
  // still finds its style.
  const { batchNum, purchaseOrderId, categoryId } = orders.get(stepOf(share).orderId)
  const sku = share.type === stepTypes.cutting ? undefined : skus.get(skuOf(share))
  return {
    code: sku?.code ?? '',
    categoryId,
    productionBatchNum: batchNum,
    deliveryNum:
      share.type === stepTypes.finishing || share.type === stepTypes.inspection ? numbered('SH', share.flowId) : '',
    orderId: purchaseOrders.get(purchaseOrderId).orderId,
  }
}

/**
 * An entry names a SKU but no order, so batch, delivery and order stay empty texts and not
 * undefined: tailWork calls includes on orderId.
 */
function entered({ skuId }: NonNullable<Register['entry']>) {
  const { code, categoryId } = skus.get(skuId)
  return { code, categoryId, productionBatchNum: '', deliveryNum: '', orderId: '' }
}

/**
 * A register gets its details in one of two ways: from its own entry if it has one, otherwise from
 * the share it was registered on and that share's step. The share is looked up just in the second
 * case, which is why the assertions on it hold.
 */
function asWork({ id: registerId, feiStepId, quantity, createTime, entry }: Register): Work {
  const share = entry ? undefined : feiSteps.get(feiStepId)
  const { name, price, userId, type } = entry ?? { ...stepOf(share!), userId: share!.userId, type: share!.type }
  const { categoryId, ...goods } = entry ? entered(entry) : goodsOf(share!)
  const { img, classes } = styles.get(categoryId)
  return {
    ...goods,
    registerId,
    img,
    classes,
    stepName: name,
    price: Number(price),
    userId,
    type,
    createTime,
    totalQuantity: quantity,
    className: styleClasses.find(({ id }) => id === classes.at(-1))?.name ?? '',
  }
}

/** All good pieces that somebody was paid for, the last first. */
export const workDone = (isMeant: (work: Work) => boolean = () => true) =>
  registers
    .all(({ quantity }) => quantity !== 0)
    .map(asWork)
    .filter(isMeant)
    .sort((one, other) => other.createTime.localeCompare(one.createTime))

/**
 * Corrections are negative registers and need no special case: 20 pieces and a later -3 at a price
 * of 2 give 17 pieces worth 34. Where seenBy has set the prices to 0, the worth comes to 0 and the
 * pieces still count.
 */
const totalOf = (works: Work[]): WorkTotals => ({
  total: sumBy(works, ({ price, totalQuantity }) => Mul(price, totalQuantity)),
  totalQuantity: sumBy(works, 'totalQuantity'),
})

function summaryOf(works: Work[]): WorkSummary {
  // dayjs keeps to the end of a shorter month: one month back from 31 March is the last day of
  // February.
  const month = (back: number) => dayjs().subtract(back, 'month')
  const start = (back: number) => month(back).startOf('month').format('YYYY-MM-DD')
  // Each span runs from its first day to the day after its last. On 2 January 2027
  // samePeriodLastMonth is 2026-12-01 to 2026-12-03, so the first two days of December; on 31
  // March it is the whole of February.
  const spans = {
    today: [day(), day(1)],
    yesterday: [day(-1), day()],
    thisMonth: [start(0), day(1)],
    samePeriodLastMonth: [start(1), month(1).add(1, 'day').format('YYYY-MM-DD')],
    lastMonth: [start(1), start(0)],
  }
  // Each span yields two fields, such as today for the worth and todayQuantity for the pieces.
  // Renaming a span therefore renames fields of the answer, and the cast below hides that from the
  // type checker.
  const sums = Object.entries(spans).flatMap(([name, [first, next]]) => {
    const { total, totalQuantity } = totalOf(works.filter(({ createTime }) => isWithin(createTime, first, next)))
    return [
      [name, total],
      [`${name}Quantity`, totalQuantity],
    ]
  })
  return Object.fromEntries(sums) as WorkSummary
}

function summariesOf(works: Work[]): StepSummary[] {
  // Steps are told apart by name alone, so steps of the same name in different orders are added
  // together. As workDone puts the latest work first, the step worked on last leads the list.
  const names = [...new Set(works.map(({ stepName }) => stepName))]
  return names.map((stepName) => ({ stepName, ...summaryOf(works.filter((each) => each.stepName === stepName)) }))
}

/**
 * An empty step name or class lets everything through. A class matches anywhere in the style's
 * classes, so asking for an upper one also finds the styles of those below it.
 */
const fits =
  ({ startTime, endTime, stepName, classId }: Partial<Sent<WorkQuery>>) =>
  (work: Work) =>
    isWithin(work.createTime, startTime, endTime) &&
    (!stepName || work.stepName === stepName) &&
    (!classId || work.classes.includes(Number(classId)))

/** What the work is worth is told only to those who may know. */
const seenBy = ({ may }: Caller, works: Work[]) =>
  may('viewTailScores') ? works : works.map((work) => ({ ...work, price: 0 }))

/**
 * The underscored names are there to be dropped; a field added to Work for internal use has to be
 * dropped here too, or it goes out with the rows.
 */
const asRow = ({ registerId: _id, userId: _userId, type: _type, classes: _classes, ...row }: Work): WorkDone => row

/** Of everybody, unless one worker is named: then the same that he sees himself. */
const onFloor = (caller: Caller, userId?: string) =>
  seenBy(
    caller,
    workDone((work) => !userId || work.userId === Number(userId)),
  )

const floor = 'carAndTailStatistics'

answer(api.productionStatistics, ({ userId }, caller) => summaryOf(onFloor(caller, userId)), floor)
answer(api.productionStepStatistics, ({ userId }, caller) => summariesOf(onFloor(caller, userId)), floor)
// The totals cover everything that fits the filter, while the detail below hands out one page of
// the same work.
answer(
  api.productionRegisterStatistics,
  (sent, caller) => totalOf(onFloor(caller, sent.userId).filter(fits(sent))),
  floor,
)
answer(
  api.productionRegisterStatisticsDetail,
  (sent: Partial<Sent<WorkQuery>> & Paging, caller) =>
    pageOf(onFloor(caller, sent.userId).filter(fits(sent)).map(asRow), sent),
  floor,
)

/** One's own work; who may switch sees others'. */
function workOf(userId: string | undefined, caller: Caller) {
  // Without the right to switch, a userId that is sent along is ignored, not refused: the caller
  // gets his own work.
  const asked = userId && caller.may('personalStatisticsSwitch') ? Number(userId) : caller.member!.id
  return seenBy(
    caller,
    workDone((work) => work.userId === asked),
  )
}

answer(api.personalStatistics, ({ userId }, caller) => summaryOf(workOf(userId, caller)), byRecord)
answer(api.personalStepStatistics, ({ userId }, caller) => summariesOf(workOf(userId, caller)), byRecord)

/** The rows stand among their totals, and how many there are beside all that. */
answer(
  api.personalRegisterStatistics,
  (sent, caller) => {
    // The totals are taken from all that was found, before paging, so they stay the same from page
    // to page.
    const found = workOf(sent.userId, caller).filter(fits(sent))
    const { rows, total } = pageOf(found.map(asRow), sent)
    // Page is given one object here instead of a list of rows, hence the cast; total still counts
    // all rows found, not those on this page.
    return new Page({ ...totalOf(found), detail: rows } as unknown as never[], total)
  },
  byRecord,
)
