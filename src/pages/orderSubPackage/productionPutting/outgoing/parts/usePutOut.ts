import { completedPersonlOrderList } from '@/api/production/outBatchApi'
import {
  getDistributingSku,
  getDistributingSkuForOutorder,
  maintainProductionId,
  preProductionCategoryAdd,
  toDoOutOrderNotify,
} from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { isSameCode } from '@/domain/options'
import type { NewSample } from '@/domain/production/preProductionSample'
import type { FollowedBatch } from '@/domain/production/puttingOut/outBatch'
import type { PurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'
import { followUpNotice, type PutOutHead, type SkuRow } from '@/domain/production/puttingOut/puttingOutForm'
import { openOrDone } from '@/domain/states'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { usePage } from '@/platform/pages/page'
import { store } from '@/store'
import { toastSuccess, warn } from '@/utils/messages'
import type { posting } from '@/utils/sending/posting'

interface PutOut {
  skuIds: number[]
  factoryIds: number[]
  samples: NewSample[]
}

interface Sent {
  /** What was sent is out; only the notice may be missing. */
  outBatchId: number | ''
  /** The order's putting-outs before it was sent. */
  before: number[] | ''
  skus: SkuRow[]
}

/** The putting-outs of a purchase order that are under way. */
export async function batchesOf({ id, orderId }: PurchaseToPutOut) {
  const { data } = await completedPersonlOrderList({
    completeStatus: openOrDone.open,
    orderId,
    currentPage: 1,
    pageSize: 1000,
  })
  return data.filter(({ purchaseOrderId }) => purchaseOrderId === id)
}

const idsOf = (batches: FollowedBatch[]) => batches.map(({ id }) => id)

/** Sends a putting-out once, tells those who follow it up, and leaves the page. */
export function usePutOut(order: PurchaseToPutOut, batches: FollowedBatch[], sent: Sent) {
  const page = usePage()
  let known = idsOf(batches)

  const newSince = async (ids: number[]) => (await batchesOf(order)).filter(({ id }) => !ids.includes(id))

  /** When the answer got lost, it may have been done all the same: then the form offers what is left to do. */
  async function isOutAlready() {
    if (sent.outBatchId || !sent.before) return false
    const own = (await newSince(sent.before)).find(({ createUser }) => createUser === store.user?.username)
    if (!own) return false
    sent.outBatchId = own.id
    warn('上次提交已经外发成功，请重新发送跟单通知')
    return true
  }

  async function putOut(head: PutOutHead, create: () => Promise<number>, made: (outBatchId: number) => PutOut) {
    if (!sent.outBatchId) {
      const others = await newSince(known)
      if (others.length) return tellOf(others)
      sent.before = known
      sent.outBatchId = await create()
    }
    const { outBatchId } = sent
    toastSuccess('新增外发成功')
    await toDoOutOrderNotify({ toDoStr: JSON.stringify([followUpNotice(head, outBatchId, order.img)]) })
    void linkSamples(outBatchId, made(outBatchId)).catch(() => {}) // the order is out, whatever becomes of them
    page.close(true)
  }

  /** Somebody else has put it out since the form was opened. */
  async function tellOf(others: FollowedBatch[]) {
    const findSkus = isSameCode(order.type, purchaseKinds.ownProduction)
      ? getDistributingSku
      : getDistributingSkuForOutorder
    const now = await findSkus({ purchaseOrderId: order.id })
    for (const sku of sent.skus)
      sku.orderedNum = now.find(({ skuId }) => skuId === sku.skuId)?.orderedNum ?? sku.orderedNum
    known = [...known, ...idsOf(others)]
    const pieces = sumBy(others, 'quantity')
    warn(`该采购单刚刚已经外发${pieces}件，请核对后再提交`)
  }

  async function linkSamples(outBatchId: number, { skuIds, factoryIds, samples }: PutOut) {
    if (!order.outOrderStatus)
      await maintainProductionId({
        skuIds: skuIds.join(),
        factoryIds: factoryIds.join(),
        outBatchId,
        handleType: 0,
      })
    if (samples.length) await preProductionCategoryAdd({ jsonArr: JSON.stringify(samples) })
  }

  return { isOutAlready, putOut }
}

type Send = ReturnType<typeof posting<['' | 1], void>>

/** The form's bar. What is examined with the putting-out can be begun at once. */
export function putOutActions({ outBatchId }: { outBatchId: number | '' }, send: Send) {
  const action = (text: string, isExamine: '' | 1) => ({
    text,
    run: Object.assign(() => send(isExamine), { state: send.state }),
  })
  return outBatchId ? [action('重新发送跟单通知', '')] : [action('确认外发并审核', 1), action('确认外发', '')]
}
