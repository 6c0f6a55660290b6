// Goods that come in without a purchase are booked once, also when the answer to the first try got lost.
import type { Contract } from '@/api/action'
import * as depot from '@/api/warehouse/depotApi'
import { goodsStockProductList, storageDetailList } from '@/api/warehouse/stockApi'
import { accAdd, type Quantity } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { store } from '@/store'
import { sendOnce } from '@/utils/sending/sendOnce'

const newest = { currentPage: 1, pageSize: 50 }

/** How the ledger calls what comes in, and how its stock is found by the SKU, the material or the packaging. */
const kinds = {
  garments: {
    type: ledgerCodes.otherReceipt,
    async stockOf(skuId: Id) {
      const code = (await depot.productOnShelfDetail({ skuId }))?.code
      if (!code) return
      return (await goodsStockProductList({ num: code, type: 0, ...newest })).find(({ num }) => num === code)?.id
    },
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

/** What comes in is called differently in each kind of goods. */
interface Entry {
  skuId?: Id
  refId?: Id
  id?: Id
  addNumber?: Quantity
  quantity?: Quantity
  number?: Quantity
  purchaseOrder?: Id
}

type Sent = { detail: string } | { entryDetail: string }

const entriesIn = (sent: Sent) => JSON.parse('detail' in sent ? sent.detail : sent.entryDetail) as Entry[]

/** Several entries of the same goods are one quantity. */
function goodsIn(sent: Sent) {
  const goods = new Map<Id, number>()
  for (const { skuId, refId, id = '', addNumber, quantity, number } of entriesIn(sent)) {
    const key = skuId ?? refId ?? id
    goods.set(key, accAdd(goods.get(key), addNumber ?? quantity ?? number))
  }
  return [...goods]
}

/** Some that follow each other make just as much: what came next can be of the same second. */
const holds = (numbers: number[], quantity: number) =>
  numbers.some((_first, start) => {
    let sum = 0
    return numbers.slice(start).some((number) => (sum = accAdd(sum, number)) === quantity)
  })

export async function receiveOnce<Detail extends Sent>(
  action: Contract<Detail, unknown> & ((sent: Detail) => Promise<unknown>),
  sent: Detail,
  kind: keyof typeof kinds,
) {
  const { type, stockOf } = kinds[kind]

  /** When the user has booked just this of some goods; what belongs to several deliveries is booked in parts. */
  async function bookedLike([id, quantity]: [Id, number]) {
    const goodsStockId = await stockOf(id)
    if (!goodsStockId) return []
    const ledger = { goodsStockId, type, orderId: '', categoryNum: '', entryType: 1, ...newest }
    const own = (await storageDetailList(ledger)).filter(({ userName }) => userName === store.user!.username)
    const bookedAt = (time: string) => own.filter(({ createTime }) => createTime === time).map(({ number }) => number)
    return [...new Set(own.map(({ createTime }) => createTime))].filter((time) => holds(bookedAt(time), quantity))
  }

  await sendOnce(action, sent, async (asked) => {
    const [fewest] = (await Promise.all(goodsIn(asked).map(bookedLike))).sort((one, other) => one.length - other.length)
    return fewest.map((createTime) => ({ ...asked, createTime }))
  })
}
