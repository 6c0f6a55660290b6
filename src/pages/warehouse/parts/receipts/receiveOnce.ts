// Goods that come in without a purchase are booked once, also when the answer to the first try got lost.
import type { Contract } from '@/api/action'
import * as depot from '@/api/warehouse/depotApi'
import { storageDetailList } from '@/api/warehouse/stockApi'
import { sumBy, type Quantity } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { store } from '@/store'
import { sendOnce } from '@/utils/sending/sendOnce'

const newest = { currentPage: 1, pageSize: 50 }

/** How the ledger calls what comes in, and how its stock is found by the SKU, the material or the packaging. */
const kinds = {
  garments: {
    type: ledgerCodes.otherReceipt,
    stockOf: async (skuId: Id) => (await depot.productOnShelfDetail({ skuId }))?.goodsStockId,
  },
  tailDefects: {
    type: ledgerCodes.tailDefectReceipt,
    stockOf: async (skuId: Id) => (await depot.getWeibuShelvingSkuInfo({ skuId }))?.goodsStockId,
  },
  sampleDefects: {
    type: ledgerCodes.sampleDefectReceipt,
    stockOf: async (skuId: Id) => (await depot.getShelvingSkuInfo({ skuId }))?.goodsStockId,
  },
  materials: {
    type: ledgerCodes.otherReceipt,
    stockOf: async (refId: Id) => (await depot.goodsStockMajorsList({ refId, ...newest }))[0]?.id,
  },
  packaging: {
    type: ledgerCodes.otherReceipt,
    stockOf: async (refId: Id) => (await depot.stockMaterialList({ refId, ...newest }))[0]?.id,
  },
}

export async function receiveOnce<Sent extends object>(
  action: Contract<Sent, unknown> & ((sent: Sent) => Promise<unknown>),
  sent: Sent,
  kind: keyof typeof kinds,
  goods: readonly { id: Id; quantity: Quantity }[],
) {
  const { type, stockOf } = kinds[kind]

  /** When the user has booked just this of some goods; what belongs to several deliveries is booked in parts. */
  async function bookedLike({ id, quantity }: { id: Id; quantity: Quantity }) {
    const goodsStockId = await stockOf(id)
    if (!goodsStockId) return []
    const ledger = { goodsStockId, type, orderId: '', categoryNum: '', entryType: 1, ...newest }
    const own = (await storageDetailList(ledger)).filter(({ userName }) => userName === store.user!.username)
    const sumAt = (time: string) =>
      sumBy(
        own.filter(({ createTime }) => createTime === time),
        'number',
      )
    return [...new Set(own.map(({ createTime }) => createTime))].filter((time) => sumAt(time) === Number(quantity))
  }

  await sendOnce(action, sent, async (asked) => {
    const [fewest] = (await Promise.all(goods.map(bookedLike))).sort((one, other) => one.length - other.length)
    return fewest.map((createTime) => ({ ...asked, createTime }))
  })
}
