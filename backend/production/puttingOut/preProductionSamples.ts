// Samples that factories make before bulk production: examined three times, then kept, stocked or lost.
import * as api from '@/api/productionApi'
import type { PermissionCode } from '@/config/functions'
import {
  noNotes,
  sampleFates,
  type NewSample,
  type PreProductionSample,
  type SampleFilter,
  type SampleNotes,
} from '@/domain/production/preProductionSample'
import { sampleSources } from '@/domain/samples/garment'
import dayjs from 'dayjs'
import { goodsFamilies, ledgerCodes } from '@/domain/warehouse/stock'
import { picturesIn } from '../../formFields'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { pageOf, Records, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { makeGarment } from '../../samples/garments'
import { carrying, containing } from '../../search'
import { answer, demand, type Sent } from '../../server'
import { skus, styles } from '../../styles/styles'
import { isWithin, now } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { book, goodsOf } from '../../warehouse/stock/stock'
import { orderLines } from '../orders/orderLines'
import { orders } from '../orders/orders'
import { outBatches } from './outBatches'

/** Who did something, and when. */
interface Done {
  userId: number
  time: string
}

interface Sample extends SampleNotes {
  id: number
  purchaseOrderId: number
  /** The production order, once the purchase has been put out. */
  orderId?: number
  factoryId: number
  skuId: number
  quantity: number
  replyImgs: string
  /** Quality control, design, last examination. */
  examined: Done[]
  handleStatus: number
  handled?: Done
  created: Done
}

export const preProductionSamples = new Records<Sample>()

const done = ({ member }: Caller): Done => ({ userId: member!.id, time: now() })

const told = (each?: Done) => [each ? nameOf(each.userId) : '', each?.time ?? ''] as const

function asListed(sample: Sample): PreProductionSample {
  const { id, purchaseOrderId, orderId, factoryId, skuId, quantity, handleStatus, handled, created, examined } = sample
  const purchase = purchaseOrders.get(purchaseOrderId)
  const { code, color, size, categoryId } = skus.get(skuId)
  const { name, img, categoryNum } = styles.get(categoryId)
  const order = orderId ? orders.get(orderId) : undefined
  const notes = Object.fromEntries(Object.keys(noNotes).map((key) => [key, sample[key as keyof SampleNotes]]))
  const [handleUserName, handleTime] = told(handled)
  const [createUserName, createTime] = told(created)
  const [qcExamineUserName, qcExamineTime] = told(examined[0])
  const [designExamineUserName, designExamineTime] = told(examined[1])
  const [finalExamineUserName, finalExamineTime] = told(examined[2])
  return {
    ...(notes as unknown as SampleNotes),
    id,
    name,
    categoryImg: img,
    batchNum: order?.batchNum ?? '',
    type: Number(purchase.type),
    factoryId,
    purchaseOrderId,
    productionOrderId: orderId ?? '',
    orderId: purchase.orderId,
    categoryId,
    categoryNum,
    skuId,
    skuCode: code,
    color,
    size,
    quantity,
    merchandiser: order ? nameOf(order.merchandiserId) : '',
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
    : undefined

function fits(sample: Sample, sent: Partial<Sent<SampleFilter>>) {
  const { factoryConsumedDayStart: least, factoryConsumedDayEnd: most, handleUser, createUser, merchandiser } = sent
  const days = daysTaken(sample)
  const order = sample.orderId ? orders.get(sample.orderId) : undefined
  return (
    (!least || (days !== undefined && days >= Number(least))) &&
    (!most || (days !== undefined && days <= Number(most))) &&
    (!handleUser || sample.handled?.userId === Number(handleUser)) &&
    (!createUser || sample.created.userId === Number(createUser)) &&
    (!merchandiser || order?.merchandiserId === Number(merchandiser)) &&
    isWithin(sample.handled?.time ?? '', sent.handleStartTime, sent.handleEndTime) &&
    isWithin(sample.created.time, sent.createStartTime, sent.createEndTime)
  )
}

answer(api.preProductionCategoryList, (sent: Partial<Sent<SampleFilter>> & Paging) =>
  pageOf(
    preProductionSamples
      .all((sample) => fits(sample, sent))
      .map(asListed)
      .filter(carrying(sent, 'factoryId', 'handleStatus', 'examineStatus', 'type'))
      .filter(containing(sent, 'orderId', 'categoryNum', 'batchNum', 'skuCode')),
    sent,
  ),
)

const makes = (orderId: number, skuId: number) =>
  !!orderLines.find((line) => line.orderId === orderId && line.skuId === skuId)

/** The order that makes the SKU at the factory: the one that is named, or that of the named putting-out. */
function orderFor({ productionOrderId: id, purchaseOrderId, factoryId, skuId }: NewSample) {
  if (!id) return
  const own = orders.all((order) => order.purchaseOrderId === purchaseOrderId && order.factoryId === factoryId)
  const order = own.find((each) => each.id === id) ?? own.find((each) => each.outBatchId === id)
  return order && makes(order.id, skuId) ? order.id : undefined
}

export function addSample(sample: NewSample, caller: Caller) {
  const { purchaseOrderId, factoryId, skuId, quantity } = sample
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
    if (handleType === '1') {
      const gone = ({ orderId }: Sample) => !!orderId && !orders.find(({ id }) => id === orderId)
      preProductionSamples.all(gone).forEach((sample) => (sample.orderId = undefined))
      return
    }
    const { id, purchaseOrderId } = outBatches.get(outBatchId)
    const isMeant = (sample: Sample) =>
      sample.purchaseOrderId === purchaseOrderId &&
      skuIds.split(',').includes(String(sample.skuId)) &&
      factoryIds.split(',').includes(String(sample.factoryId))
    for (const sample of preProductionSamples.all((each) => !each.orderId && isMeant(each)))
      sample.orderId = orderFor({ ...sample, productionOrderId: id, categoryId: 0 })
  },
  'productionPuttingList',
)

const named = (ids: string) => preProductionSamples.named(ids)

answer(
  api.preProductionCategoryDelete,
  ({ ids }) => {
    const samples = named(ids)
    if (samples.some(({ handleStatus }) => handleStatus)) throw new Refusal('已处理的产前版不能删除')
    samples.forEach(({ id }) => preProductionSamples.remove(id))
  },
  'preProductionCategoryDelete',
)

/** Moves samples on that are all in the needed state. */
const handle =
  (from: number, to: number, effect?: (sample: Sample, caller: Caller) => void) =>
  ({ ids }: { ids: string }, caller: Caller) => {
    const samples = named(ids)
    if (samples.some(({ handleStatus }) => handleStatus !== from))
      throw new Refusal(`只有${from ? '丢失' : '未处理'}状态的数据才能进行此操作，请检查所选数据。`)
    for (const sample of samples) {
      effect?.(sample, caller)
      Object.assign(sample, { handleStatus: to, handled: done(caller) })
    }
  }

function stock({ skuId, quantity, purchaseOrderId }: Sample, caller: Caller) {
  const { orderId, categoryNum } = purchaseOrders.get(purchaseOrderId)
  book(
    ledgerCodes.preProductionReceipt,
    [{ goodsStockId: goodsOf(goodsFamilies.garments, skuId).id, depotDetailId: 0, quantity }],
    caller,
    { orderId, categoryNum },
  )
}

/** Each piece becomes a garment of the sample room. */
export function makeGarments({ id, skuId, quantity }: Sample) {
  const { categoryId, color, size } = skus.get(skuId)
  for (let piece = 0; piece < quantity; piece++)
    makeGarment({ categoryId, color, size, source: sampleSources.made, preProductionSampleId: id })
}

answer(
  api.divertToSampleCloth,
  handle(sampleFates.open, sampleFates.sampleRoom, makeGarments),
  'preProductionCategoryDivertToSampleCloth',
)
answer(api.divertToEntry, handle(sampleFates.open, sampleFates.stocked, stock), 'preProductionCategoryDivertToEntry')
answer(api.preTransferInferior, handle(sampleFates.open, sampleFates.defective), 'preTransferInferior')
answer(api.preProductionCategorSetLost, handle(sampleFates.open, sampleFates.lost), 'preProductionCategorySetLost')
answer(
  api.preProductionCategorCancelLost,
  handle(sampleFates.lost, sampleFates.open),
  'preProductionCategoryCancelLost',
)

/** The examinations follow each other; each can be taken back until the next is made. */
const examine =
  (place: number, fields: (keyof SampleNotes)[]) =>
  ({ ids, replyImgs, ...sent }: { ids: string; replyImgs?: string } & Partial<SampleNotes>, caller: Caller) => {
    const samples = named(ids)
    if (samples.some(({ examined }) => examined.length !== place)) throw new Refusal('审核状态已变化，请刷新')
    if (fields.some((name) => !sent[name])) throw new Refusal('请填写审核内容')
    for (const sample of samples) {
      for (const name of fields) sample[name] = sent[name]!
      if (replyImgs) sample.replyImgs = replyImgs
      sample.examined.push(done(caller))
    }
  }

const takeBack =
  (place: number) =>
  ({ ids }: { ids: string }) => {
    const samples = named(ids)
    if (samples.some(({ examined }) => examined.length !== place + 1)) throw new Refusal('审核状态已变化，请刷新')
    samples.forEach(({ examined }) => examined.pop())
  }

answer(api.productionQcExamine, examine(0, ['approveTime', 'replyInfo']), 'preProductionCategoryQcExamine')
answer(api.productionCancelQcExamine, takeBack(0), 'preProductionCategoryCancelQcExamine')
answer(
  api.productionDesignExamine,
  examine(1, ['designApproveTime', 'designReplyMemo']),
  'preProductionCategoryDesignExamine',
)
answer(api.cancelDesignExamine, takeBack(1), 'preProductionCategoryCancelDesignExamine')
answer(api.productionFinalExamine, examine(2, ['confirmTime']), 'preProductionCategoryFinalExamine')
answer(api.cancelFinalExamine, takeBack(2), 'preProductionCategoryCancelFinalExamine')

const guarded: Partial<Record<keyof SampleNotes | 'replyImgs', PermissionCode>> = {
  approveTime: 'preProductionCategoryUpdateQcInfo',
  lastApproveTime: 'preProductionCategoryUpdateQcInfo',
  replyInfo: 'preProductionCategoryUpdateQcInfo',
  replyImgs: 'preProductionCategoryUpdateQcInfo',
  designApproveTime: 'preProductionCategoryUpdateDesignInfo',
  designReplyMemo: 'preProductionCategoryUpdateDesignInfo',
  confirmTime: 'preProductionCategoryUpdateFinalInfo',
}

/** The whole record comes back: only what has changed needs its right. */
function write(sent: { id: string } & Partial<Record<keyof SampleNotes | 'replyImgs', string>>, caller: Caller) {
  const sample = preProductionSamples.get(sent.id)
  const names = [...(Object.keys(noNotes) as (keyof SampleNotes)[]), 'replyImgs' as const]
  const isSame = (name: (typeof names)[number]) =>
    name === 'replyImgs'
      ? JSON.stringify(picturesIn(sent[name]).map(({ id }) => id)) ===
        JSON.stringify(picturesIn(sample[name]).map(({ id }) => id))
      : sent[name] === sample[name]
  const changed = names.filter((name) => sent[name] !== undefined && !isSame(name))
  for (const name of changed) if (guarded[name]) demand(caller, guarded[name])
  for (const name of changed) sample[name] = sent[name]!
}

answer(api.preProductionCategoryUpdate, write, 'preProductionCategoryManage')
answer(api.updateDesignInfo, write, 'preProductionCategoryManage')

/** The order whose production sheet tells what the sample is made of. */
answer(api.getPurchaseOrderId, ({ id }) => {
  const { purchaseOrderId, orderId } = preProductionSamples.get(id)
  if (!orderId) throw new Refusal('该产前版未外发，还没有生产制单')
  return { type: Number(purchaseOrders.get(purchaseOrderId).type), id: orderId }
})
