// What becomes of a pre-production sample: who examines it and writes down what, and where it goes.
import * as api from '@/api/production/productionApi'
import type { PermissionCode } from '@/config/functions'
import { noNotes, sampleFates, type SampleNotes } from '@/domain/production/preProductionSample'
import { sampleSources } from '@/domain/samples/garment'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { messages } from '../../approvals/messages'
import { endTurn, stations, tellNext } from '../../approvals/next'
import { giveToDo } from '../../approvals/toDos'
import { picturesIn } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { colleagueOf } from '../../people/users'
import { Refusal } from '../../refusal'
import { makeGarment } from '../../samples/garments'
import { answer, demand } from '../../server'
import { skus } from '../../styles/styles'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { book, stockItemOf } from '../../warehouse/stock/stock'
import { done, preProductionSamples, type Sample } from './preProductionSamples'

/**
 * Every action on several samples starts here, and then checks all of them before it changes the
 * first.
 */
const named = (ids: string) => preProductionSamples.named(ids)

answer(
  api.preProductionCategoryDelete,
  ({ ids }, caller) => {
    const samples = named(ids)
    // Any fate but the open one forbids deleting, since a garment or a stock booking may already
    // stem from the sample.
    if (samples.some(({ handleStatus }) => handleStatus)) throw new Refusal('已处理的产前版不能删除')
    for (const { id } of samples) {
      // Ends the pending examination along with the sample, so that nobody is left with a turn for
      // a record that is gone.
      endTurn(stations.sampleDesign, id, caller)
      preProductionSamples.remove(id)
    }
  },
  'preProductionCategoryDelete',
)

/** Moves samples on that are all in the needed state. */
const handle =
  (from: number, to: number, effect?: (sample: Sample, caller: Caller) => void) =>
  ({ ids }: { ids: string }, caller: Caller) => {
    const samples = named(ids)
    // One sample in another state stops the whole selection. This also keeps a second click from
    // booking or making the same pieces twice, as the first has moved them out of `from`.
    if (samples.some(({ handleStatus }) => handleStatus !== from))
      throw new Refusal(`只有${from ? '丢失' : '未处理'}状态的数据才能进行此操作，请检查所选数据。`)
    for (const sample of samples) {
      // Runs before the state is written: if it throws, this sample stays in its old state.
      effect?.(sample, caller)
      Object.assign(sample, { handleStatus: to, handled: done(caller) })
    }
  }

/**
 * Receives the pieces as ordinary garments on the stock item of their SKU, with the purchase's
 * order number and style number on the booking to tell where they came from.
 */
function stock({ skuId, quantity, purchaseOrderId }: Sample, caller: Caller) {
  const { orderId, categoryNum } = purchaseOrders.get(purchaseOrderId)
  book(
    ledgerCodes.preProductionReceipt,
    [{ goodsStockId: stockItemOf(goodsFamilies.garments, skuId).id, depotDetailId: 0, quantity }],
    caller,
    { orderId, categoryNum },
  )
}

/** Each piece becomes a garment of the sample room. */
export function makeGarments({ id, skuId, quantity }: Sample) {
  // Colour and size are copied from the SKU, and each garment keeps the sample's id. A sample of 3
  // pieces makes three garments.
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
// Being defective or lost changes only the fate: without an effect, nothing is booked and no
// garment is made.
answer(api.preTransferInferior, handle(sampleFates.open, sampleFates.defective), 'preTransferInferior')
answer(api.preProductionCategorSetLost, handle(sampleFates.open, sampleFates.lost), 'preProductionCategorySetLost')
// The one way back to open among these moves. Samples that went to stock or to the sample room
// can't return like this.
answer(
  api.preProductionCategorCancelLost,
  handle(sampleFates.lost, sampleFates.open),
  'preProductionCategoryCancelLost',
)

/** Who examines a sample next. Quality control begins when the garment is there. */
function passOn({ id, skuId, examined }: Sample, caller: Caller) {
  // Looks at the count after the change, so it must be called after the push or pop. One
  // examination done calls for design, two for the confirmation; with none or all three nobody is
  // next. Taking back the second of two leaves one, and design is told again.
  const next = [undefined, stations.sampleDesign, stations.sampleConfirmation][examined.length]
  if (next) tellNext(next, id, skus.get(skuId).code, caller)
  else endTurn(stations.sampleDesign, id, caller)
}

/** The examinations follow each other; each can be taken back until the next is made. */
const examine =
  (place: number, fields: (keyof SampleNotes)[]) =>
  ({ ids, replyImgs, ...sent }: { ids: string; replyImgs?: string } & Partial<SampleNotes>, caller: Caller) => {
    const samples = named(ids)
    // `place` is the number of examinations that must already be there: 0 for quality control, 1
    // for design, 2 for the last. A sample that someone else has examined meanwhile has one more
    // and is refused, together with the rest of the selection.
    if (samples.some(({ examined }) => examined.length !== place)) throw new Refusal('审核状态已变化，请刷新')
    // Every field named for this stage must be filled in. Other notes that are sent along aren't
    // stored.
    if (fields.some((name) => !sent[name])) throw new Refusal('请填写审核内容')
    for (const sample of samples) {
      for (const name of fields) sample[name] = sent[name]!
      // Pictures are optional; sending none keeps those that are there.
      if (replyImgs) sample.replyImgs = replyImgs
      sample.examined.push(done(caller))
      passOn(sample, caller)
    }
  }

const takeBack =
  (place: number) =>
  ({ ids }: { ids: string }, caller: Caller) => {
    const samples = named(ids)
    // Exactly this examination must be the last one. To take back design (place 1) there must be
    // two, so a final examination has to be cancelled before it.
    if (samples.some(({ examined }) => examined.length !== place + 1)) throw new Refusal('审核状态已变化，请刷新')
    for (const sample of samples) {
      // Removes who examined and when. The notes written at that stage stay on the sample.
      sample.examined.pop()
      passOn(sample, caller)
    }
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

/**
 * A field without an entry, once changed, needs no more than the right to the page itself.
 */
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
  // Pictures are compared by their ids in order, because the same pictures may be described by
  // different text.
  const isSame = (name: (typeof names)[number]) =>
    name === 'replyImgs'
      ? JSON.stringify(picturesIn(sent[name]).map(({ id }) => id)) ===
        JSON.stringify(picturesIn(sample[name]).map(({ id }) => id))
      : sent[name] === sample[name]
  // A field that wasn't sent is left alone, while one that was sent empty counts as a change and
  // clears the note.
  const changed = names.filter((name) => sent[name] !== undefined && !isSame(name))
  // All rights are demanded before the first field is written, so a refusal can't leave the record
  // half changed.
  for (const name of changed) if (guarded[name]) demand(caller, guarded[name])
  for (const name of changed) sample[name] = sent[name]!
}

// Both calls share one function: the rights depend on the fields that changed, not on the form
// they came from.
answer(api.preProductionCategoryUpdate, write, 'preProductionCategoryManage')
answer(api.updateDesignInfo, write, 'preProductionCategoryManage')

/** Material for it is to be laid out in time. */
answer(
  api.toDoCommonAdd,
  ({ toUserId, notifyUserId, refId, title, content1, content3, type }, caller) => {
    // Blank pieces are dropped, so "3,,5" names two people and a lone comma nobody.
    const people = toUserId.split(',').filter(Boolean)
    if (!people.length) throw new Refusal('请选择提醒人')
    giveToDo(
      people.map((id) => colleagueOf(id, caller).id),
      {
        type: Number(type),
        refId: preProductionSamples.get(refId).id,
        title,
        content1,
        content3,
        userId: caller.member!.id,
      },
    )
    // Those who are only to know of it get a message; the to-do goes to those who have to act.
    if (notifyUserId)
      messages.add({ fromUserId: caller.member!.id, notifyUsers: notifyUserId, content: content1, img: '' })
  },
  'majorPreparationReminder',
)
