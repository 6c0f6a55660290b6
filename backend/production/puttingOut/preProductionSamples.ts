// Samples that factories make before bulk production: examined three times, then kept, stocked or lost.
import dayjs from 'dayjs'
import * as api from '@/api/production/productionApi'
import { fieldsIn } from '@/domain/fields'
import {
  noNotes,
  sampleFates,
  type NewSample,
  type PreProductionSample,
  type SampleFilter,
  type SampleNotes,
} from '@/domain/production/preProductionSample'
import { picturesIn } from '../../formFields'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { pageOf, Records, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { carrying, containing, isInRange } from '../../search'
import { answer, type Sent, toAll } from '../../server'
import { skus, styles } from '../../styles/styles'
import { isWithin, now } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { orderLines } from '../orders/orderLines'
import { orders } from '../orders/orders'
import { outBatches } from './outBatches'

/** Who did something, and when. */
interface Done {
  userId: number
  time: string
}

/**
 * `orderId` may be missing or may name an order that is gone, so readers go through `orderOf` and
 * must cope with nothing. The purchase, factory and SKU are there from the start.
 */
export interface Sample extends SampleNotes {
  id: number
  purchaseOrderId: number
  /** The production order, once the purchase has been put out. */
  orderId?: number
  factoryId: number
  skuId: number
  /**
   * A whole number from 1 to 5; `addSample` refuses all else.
   */
  quantity: number
  /**
   * Kept as the form sends it; `picturesIn` turns it into pictures for the list.
   */
  replyImgs: string
  /** Quality control, design, last examination. */
  examined: Done[]
  /**
   * One of `sampleFates`. It moves independently of the examinations, which are counted by
   * `examined` alone.
   */
  handleStatus: number
  /**
   * Whoever changed the fate last, which includes taking back a loss.
   */
  handled?: Done
  created: Done
}

export const preProductionSamples = new Records<Sample>()

/**
 * Needs a caller with a member record. Each call makes a new object, so samples handled together
 * don't share one.
 */
export const done = ({ member }: Caller): Done => ({ userId: member!.id, time: now() })

/**
 * Gives a pair even for what hasn't happened yet, so the caller can unpack all stages without
 * asking whether they exist.
 */
const told = (each?: Done) => [nameOf(each?.userId), each?.time ?? ''] as const

/** Nothing before the purchase is put out, and after that was taken back. */
const orderOf = ({ orderId }: Sample) => orders.find(({ id }) => id === orderId)

/**
 * Joins the sample with its purchase, SKU, style and order. The first three must exist; the order
 * is optional, and without it batch number and merchandiser stay blank.
 */
function asListed(sample: Sample): PreProductionSample {
  const { id, purchaseOrderId, factoryId, skuId, handleStatus, handled, created, examined } = sample
  const purchase = purchaseOrders.get(purchaseOrderId)
  const { code, color, size, categoryId } = skus.get(skuId)
  const { name, img, categoryNum } = styles.get(categoryId)
  const order = orderOf(sample)
  const [handleUserName, handleTime] = told(handled)
  const [createUserName, createTime] = told(created)
  // The place in `examined` tells which examination it was, so entries may only be added or
  // removed at the end. The status sent is twice the count: after quality control and design it is
  // 4, and the final pair is still blank.
  const [qcExamineUserName, qcExamineTime] = told(examined[0])
  const [designExamineUserName, designExamineTime] = told(examined[1])
  const [finalExamineUserName, finalExamineTime] = told(examined[2])
  return {
    ...fieldsIn(sample, noNotes),
    id,
    name,
    categoryImg: img,
    batchNum: order?.batchNum ?? '',
    type: Number(purchase.type),
    factoryId,
    orderId: purchase.orderId,
    categoryNum,
    skuCode: code,
    color,
    size,
    merchandiser: nameOf(order?.merchandiserId),
    examineStatus: examined.length * 2,
    handleStatus,
    replyImgs: picturesIn(sample.replyImgs),
    handleUserName,
    handleTime,
    createUserName,
    createTime,
    qcExamineUserName,
    qcExamineTime,
    designExamineUserName,
    designExamineTime,
    finalExamineUserName,
    finalExamineTime,
  }
}

/** Days that the factory took for it; nothing until it is there. */
const daysTaken = ({ materialToFactoryTime, factoryDeliveryTime }: Sample) =>
  materialToFactoryTime && factoryDeliveryTime
    ? Math.abs(dayjs(factoryDeliveryTime).diff(materialToFactoryTime, 'day', true))
    : NaN

/**
 * Tests what the finished row no longer holds in this form, such as user ids that become names
 * there. The other filters work on the row itself.
 */
function fits(sample: Sample, sent: Partial<Sent<SampleFilter>>) {
  const { factoryConsumedDayStart: least, factoryConsumedDayEnd: most, handleUser, createUser, merchandiser } = sent
  // Parts of a day count, so 36 hours are 1.5 days. With either date missing it is `NaN`, which is
  // neither above nor below any limit.
  const days = daysTaken(sample)
  return (
    isInRange(days, least, most) &&
    (!handleUser || sample.handled?.userId === Number(handleUser)) &&
    (!createUser || sample.created.userId === Number(createUser)) &&
    (!merchandiser || orderOf(sample)?.merchandiserId === Number(merchandiser)) &&
    isWithin(sample.handled?.time ?? '', sent.handleStartTime, sent.handleEndTime) &&
    isWithin(sample.created.time, sent.createStartTime, sent.createEndTime)
  )
}

// Paging comes last, after both rounds of filtering, so that a page is filled with matching
// samples and not cut from all of them.
answer(
  api.preProductionCategoryList,
  (sent: Partial<Sent<SampleFilter>> & Paging) =>
    pageOf(
      preProductionSamples
        .all((sample) => fits(sample, sent))
        .map(asListed)
        .filter(carrying(sent, 'factoryId', 'handleStatus', 'examineStatus', 'type'))
        .filter(containing(sent, 'orderId', 'categoryNum', 'batchNum', 'skuCode')),
      sent,
    ),
  'preProductionCategoryManage',
)

const makes = (orderId: number, skuId: number) =>
  !!orderLines.find((line) => line.orderId === orderId && line.skuId === skuId)

/** The order that makes the SKU at the factory: the one that is named, or that of the named putting-out. */
function orderFor({ productionOrderId: id, purchaseOrderId, factoryId, skuId }: NewSample) {
  // A sample without a named order is valid: it stays unattached until its purchase is put out.
  if (!id) return
  const own = orders.all((order) => order.purchaseOrderId === purchaseOrderId && order.factoryId === factoryId)
  // The id may be that of an order or of a putting-out, and the order wins. With id 7, order 7 is
  // taken before order 12 of putting-out 7. Searching only this purchase and factory keeps an
  // equal number elsewhere from matching.
  const order = own.find((each) => each.id === id) ?? own.find((each) => each.outBatchId === id)
  // An order that doesn't make the SKU isn't attached, and no other order is tried.
  return order && makes(order.id, skuId) ? order.id : undefined
}

export function addSample(sample: NewSample, caller: Caller) {
  const { purchaseOrderId, factoryId, skuId, quantity } = sample
  // Checked here too, as this function is also exported for callers that don't come through the
  // handler below. Written as text, 3 and "3" pass, while 0, 6 and 1.5 don't.
  if (!/^[1-5]$/.test(String(quantity))) throw new Refusal('产前版不能大于5件，且只能是正整数')
  if (!factoryId) throw new Refusal('请选择加工厂')
  return preProductionSamples.add({
    ...noNotes,
    purchaseOrderId: purchaseOrders.get(purchaseOrderId).id,
    orderId: orderFor(sample),
    factoryId,
    skuId: skus.get(skuId).id,
    quantity: Number(quantity),
    replyImgs: '',
    examined: [],
    handleStatus: sampleFates.open,
    created: done(caller),
  })
}

answer(
  api.preProductionCategoryAdd,
  ({ jsonArr }, caller) => {
    const sent = JSON.parse(jsonArr) as NewSample[]
    // All quantities are looked at before the first sample is added, so a wrong one in the middle
    // leaves none of the others behind.
    if (sent.some(({ quantity }) => !/^[1-5]$/.test(String(quantity))))
      throw new Refusal('产前版不能大于5件，且只能是正整数')
    sent.forEach((sample) => addSample(sample, caller))
  },
  'preProductionCategoryAdd',
)

/** Samples of a purchase that wasn't put out yet belong to the order that makes them later. */
answer(
  api.maintainProductionId,
  ({ outBatchId, handleType, skuIds = '', factoryIds = '' }) => {
    // This kind of call only clears up: samples whose order no longer exists lose the dead id,
    // whatever purchase they belong to. The other arguments aren't read.
    if (handleType === '1') {
      preProductionSamples.all((each) => !orderOf(each)).forEach((sample) => (sample.orderId = undefined))
      return
    }
    const { id, purchaseOrderId } = outBatches.get(outBatchId)
    // Purchase, SKU and factory must all agree. The sent ids are text, hence the conversion before
    // comparing.
    const isMeant = (sample: Sample) =>
      sample.purchaseOrderId === purchaseOrderId &&
      skuIds.split(',').includes(String(sample.skuId)) &&
      factoryIds.split(',').includes(String(sample.factoryId))
    // Samples with a living order are passed over, so repeating the call moves nothing that is
    // already attached. The putting-out's id goes in as `productionOrderId`, which `orderFor`
    // accepts as its second choice; `categoryId` is only there to complete the type and isn't
    // read.
    for (const sample of preProductionSamples.all((each) => !orderOf(each) && isMeant(each)))
      sample.orderId = orderFor({ ...sample, productionOrderId: id, categoryId: 0 })
  },
  ['productionPuttingList', 'cancelOrder'],
)

/** The order whose production sheet tells what the sample is made of. */
answer(
  api.getPurchaseOrderId,
  ({ id }) => {
    // Asks for the order itself and not just for `orderId`, so a sample whose order was taken back
    // is refused like one that was never put out.
    const order = orderOf(preProductionSamples.get(id))
    if (!order) throw new Refusal('该产前版未外发，还没有生产制单')
    return { type: Number(purchaseOrders.get(order.purchaseOrderId).type), id: order.id }
  },
  toAll,
)
