import {
  completedPersonlOrderList,
  personlOrderBatchDetail,
  personlOrderBatchDetailCraft,
} from '@/api/production/outBatchApi'
import {
  getDistributingSku,
  getDistributingSkuForOutorder,
  maintainProductionId,
  orderDetail,
  preProductionCategoryAdd,
  type productionOrderAddBatchNew,
  toDoOutOrderNotify,
} from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { asId } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import type { NewSample } from '@/domain/production/preProductionSample'
import type { FollowedBatch, FollowedOrder } from '@/domain/production/puttingOut/outBatch'
import type { PurchaseToPutOut, PuttingOutRequest } from '@/domain/production/puttingOut/puttingOut'
import { followUpNotice, type PutOutHead, type SkuRow } from '@/domain/production/puttingOut/puttingOutForm'
import { openOrDone } from '@/domain/states'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { usePage } from '@/platform/pages/page'
import { store } from '@/store'
import { dropDuplicate } from '@/utils/lists'
import { toastSuccess, warn } from '@/utils/messages'
import type { posting } from '@/utils/sending/posting'
import { sendOnce } from '@/utils/sending/sendOnce'

interface PutOut {
  skuIds: number[]
  factoryIds: number[]
  samples: NewSample[]
}

interface Sent {
  /** What was sent is out; only the notice may be missing. */
  outBatchId: number | ''
  skus: SkuRow[]
}

/** The putting-outs of a purchase order that are under way. */
async function batchesOf({ id, orderId }: PurchaseToPutOut) {
  const { data } = await completedPersonlOrderList({
    completeStatus: openOrDone.open,
    orderId,
    currentPage: 1,
    pageSize: 1000,
  })
  return data.filter(({ purchaseOrderId }) => purchaseOrderId === id)
}

/** The same for who may perhaps not follow them up: then he puts out without knowing of others. */
export const knownBatches = (order: PurchaseToPutOut) => batchesOf(order).catch((): FollowedBatch[] => [])

const unsureSamples = '产前版可能没有添加，请在生产跟单中核对'

/** Those that were ordered before the first putting-out. */
const linkSamples = (outBatchId: number, { skuIds, factoryIds }: Omit<PutOut, 'samples'>) =>
  maintainProductionId({ skuIds: skuIds.join(), factoryIds: factoryIds.join(), outBatchId, handleType: 0 })

const idsOf = (batches: FollowedBatch[]) => batches.map(({ id }) => id)

/** Who makes what of a putting-out, in the words of what was sent. */
async function madeOf(outBatchId: number) {
  const orders = await Promise.all([
    personlOrderBatchDetail({ outBatchId }),
    personlOrderBatchDetailCraft({ outBatchId }),
  ])
  return Promise.all(
    dropDuplicate(orders.flat() as Pick<FollowedOrder, 'id' | 'factoryId'>[], 'id').map(async ({ id, factoryId }) => {
      const { productionType, producOrderDetailList } = await orderDetail({ id })
      const skuInfo = producOrderDetailList?.map(({ skuId, quantity: skuNum }) => ({ skuId, skuNum }))
      return { ...(factoryId && { tenantId: factoryId }), productionType, skuInfo } // nothing tells who does a craft
    }),
  )
}

/** Sends a putting-out once, tells those who follow it up, and leaves the page. */
export function usePutOut(order: PurchaseToPutOut, batches: FollowedBatch[], sent: Sent) {
  const page = usePage()
  let known = idsOf(batches)

  async function putOut(
    head: PutOutHead,
    action: typeof productionOrderAddBatchNew,
    request: PuttingOutRequest,
    made: (outBatchId: number) => PutOut,
  ) {
    const isNew = !sent.outBatchId
    if (isNew) {
      const added = (await knownBatches(order)).filter(({ id }) => !known.includes(id))
      if (added.length) return tellOf(added)
      const create = async (asked: PuttingOutRequest) => (await action(asked)).data
      sent.outBatchId = await sendOnce(Object.assign(create, { url: action.url }), request, ownBatches, {
        untold: ['wages', 'notUsedStep', 'endDate', 'isExamine', 'outSkuQuantity'],
        answer: ({ id }) => id,
      })
    }
    const outBatchId = asId(sent.outBatchId)
    const { samples, ...goods } = made(outBatchId)
    toastSuccess('新增外发成功')
    if (isNew && samples.length)
      await preProductionCategoryAdd({ jsonArr: JSON.stringify(samples) }).catch(() => warn(unsureSamples))
    await toDoOutOrderNotify({ toDoStr: JSON.stringify([followUpNotice(head, outBatchId, order.img)]) })
    if (!order.outOrderStatus) void linkSamples(outBatchId, goods).catch(() => {}) // the order is out, whatever becomes of it
    page.close(true)
  }

  async function ownBatches() {
    const own = (await batchesOf(order)).filter(({ createUser }) => createUser === store.user?.username)
    return Promise.all(own.map(async ({ id, createTime }) => ({ id, createTime, jsonStr: await madeOf(id) })))
  }

  /** It has been put out since the form was opened. */
  async function tellOf(added: FollowedBatch[]) {
    const findSkus = isSameCode(order.type, purchaseKinds.ownProduction)
      ? getDistributingSku
      : getDistributingSkuForOutorder
    const now = await findSkus({ purchaseOrderId: order.id })
    for (const sku of now) {
      const row = sent.skus.find(({ skuId }) => skuId === sku.skuId)
      if (row) Object.assign(row, sku) // what was typed stays
    }
    known = [...known, ...idsOf(added)]
    const pieces = sumBy(added, 'quantity')
    warn(`该采购单刚刚已经外发${pieces}件，请核对后再提交`)
  }

  return putOut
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
