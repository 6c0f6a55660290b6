import {
  getAvailableListSimplified,
  getDistributingSku,
  getDistributingSkuForOutorder,
  maintainProductionId,
  preProductionCategoryAdd,
  toDoOutOrderNotify,
} from '@/api/productionApi'
import type { NewSample } from '@/domain/production/preProductionSample'
import type { PurchaseToPutOut } from '@/domain/production/puttingOut'
import { followUpNotice, type PutOutHead, type SkuRow } from '@/domain/production/puttingOutForm'
import { usePage } from '@/platform/page'
import { toast, warn } from '@/utils/messages'
import type { posting } from '@/utils/posting'

interface PutOut {
  skuIds: number[]
  factoryIds: number[]
  samples: NewSample[]
}

/**
 * Sends a putting-out, tells those who follow it up, and leaves the page. `sent` keeps its number: when only the notice
 * failed, it alone is sent again.
 */
export function usePutOut(order: PurchaseToPutOut, sent: { outBatchId: number | ''; skus: SkuRow[] }) {
  const page = usePage()
  let isBegun = !!order.outOrderStatus

  return async (head: PutOutHead, create: () => Promise<number>, putOut: (outBatchId: number) => PutOut) => {
    if (!sent.outBatchId && (await isOutMeanwhile())) return
    sent.outBatchId ||= await create()
    const outBatchId = sent.outBatchId
    toast('新增外发成功')
    await toDoOutOrderNotify({ toDoStr: JSON.stringify([followUpNotice(head, outBatchId, order.img)]) })
    void linkSamples(outBatchId, putOut(outBatchId)).catch(() => {}) // the order is out, whatever becomes of them
    page.close(true)
  }

  /** By somebody else; or by the user himself, when the answer got lost. */
  async function isOutMeanwhile() {
    const findSkus = order.type === 1 ? getDistributingSku : getDistributingSkuForOutorder
    const [now, found] = await Promise.all([
      findSkus({ purchaseOrderId: order.id }),
      getAvailableListSimplified({ id: order.id }),
    ])
    const isNew = !isBegun && !!found?.outOrderStatus // cutting alone puts no pieces out
    isBegun ||= isNew
    let more = 0
    for (const sku of sent.skus) {
      const { orderedNum } = now.find(({ skuId }) => skuId === sku.skuId) ?? sku
      more += Number(orderedNum) - Number(sku.orderedNum)
      sku.orderedNum = orderedNum
    }
    const isOut = isNew || more > 0
    if (isOut) warn(`该采购单刚刚已经外发${more > 0 ? `${more}件` : ''}，请核对后再提交`)
    return isOut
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
