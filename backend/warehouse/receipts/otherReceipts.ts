// What comes in without a purchase or a delivery: other goods, and defects that were counted by their tags.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import type { Id } from '@/domain/id'
import type { CountedDefect } from '@/domain/warehouse/defects'
import { faultInAmount, goodsFamilies, goodsKinds, type DefectKind, type GoodsKind } from '@/domain/warehouse/goods'
import { ledgerCodes, type LedgerCode } from '@/domain/warehouse/ledger'
import { faultInStrip } from '@/domain/warehouse/purchases/strip'
import { deliveriesOfDefects, tellDefects } from '../../deliveries/defects/defects'
import { figureIn } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { numbered } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { materials } from '../../styles/materials/materials'
import { packagings } from '../../styles/materials/packaging'
import { skus, styles } from '../../styles/styles'
import { depots } from '../positions'
import { purchaseOrders, purchaseSkus } from '../purchases/purchases'
import { addStrip } from '../purchases/strips'
import { book, stockItemOf, type Booking, type Change } from '../stock/stock'

const noQuantity = '入库数量要大于0'
/**
 * Passes the message for receipts to figureIn, so that a bad quantity is refused in the same words
 * in each of the forms that use it.
 */
const positive = (quantity: Id) => figureIn(quantity, noQuantity)

/** A booking for each line: each has a note of its own, and is revoked by itself. */
function receive(type: LedgerCode, lines: { changes: Change[]; notes?: Partial<Booking> }[], caller: Caller) {
  if (!lines.length) throw new Refusal('请选择数据')
  lines.forEach(({ changes, notes }) => book(type, changes, caller, notes))
}

/**
 * Which fields count depends on the material: number for one that is received by amount, stripList
 * for one that is received by strips.
 */
interface OtherMaterial {
  id: Id
  number: Id
  opeDesc: string
  stripList?: { width: string; quantity: Id; meter?: Id }[]
}

answer(
  stock.addStock,
  ({ detail }, caller) => {
    const lines = (JSON.parse(detail) as OtherMaterial[]).map(({ id, number, opeDesc, stripList = [] }) => {
      const { id: templateId, receiveWay, unit } = materials.get(id)
      const place = { goodsStockId: stockItemOf(goodsFamilies.materials, templateId).id, depotDetailId: 0 }
      // A truthy receiveWay means that the material is counted as one amount; a strip list sent
      // with it is ignored. Otherwise number is ignored and the strips make up the receipt.
      if (receiveWay) {
        const fault = faultInAmount(number, noQuantity, unit)
        if (fault) throw new Refusal(fault)
        return { changes: [{ ...place, quantity: Number(number) }], notes: { opeDesc } }
      }
      // The strips of a line become changes of one booking: three strips give three changes under
      // one note, and they are revoked together.
      const changes = stripList.map(({ width, quantity, meter }) => {
        const fault = faultInStrip(quantity, noQuantity, unit)
        if (fault) throw new Refusal(fault)
        const stockQuantity = Number(quantity)
        // Such a strip was never announced, so its width and quantity are entered as measured from
        // the start. An empty or zero meter is stored as ''.
        const measured = { width, stockWidth: width, stockQuantity, stockMeter: Number(meter) || ('' as const) }
        // The strip has to be added first, because the change refers to it by its new id.
        return { ...place, stripId: addStrip(templateId, stockQuantity, measured).id, quantity: stockQuantity }
      })
      // An empty strip list would otherwise lead to a booking without any change.
      if (!changes.length) throw new Refusal('请填写入库条数')
      return { changes, notes: { opeDesc } }
    })
    return receive(ledgerCodes.otherReceipt, lines, caller)
  },
  'otherStockAddMajor',
)

answer(
  stock.addStockForBag,
  ({ detail }, caller) => {
    const rows = JSON.parse(detail) as { refId: Id; number: Id; opeDesc: string }[]
    // All rows are converted, with their quantities checked, before receive books the first of
    // them.
    const lines = rows.map(({ refId, number, opeDesc }) => ({
      changes: [
        {
          goodsStockId: stockItemOf(goodsFamilies.packaging, packagings.get(refId).id).id,
          depotDetailId: 0,
          quantity: positive(number),
        },
      ],
      notes: { opeDesc },
    }))
    return receive(ledgerCodes.otherReceipt, lines, caller)
  },
  'otherStockAddBag',
)

/** Pieces of a SKU, on their way into incoming stock. */
const pieces = (skuId: Id, quantity: Id, kind?: GoodsKind): Change[] => [
  {
    goodsStockId: stockItemOf(goodsFamilies.garments, skus.get(skuId).id, kind).id,
    depotDetailId: 0,
    quantity: positive(quantity),
  },
]

const addProducts = ({ detail }: { detail: string }, caller: Caller) => {
  const rows = JSON.parse(detail) as { skuId: Id; quantity: Id; opeDesc?: string }[]
  const lines = rows.map(({ skuId, quantity, opeDesc }) => ({ changes: pieces(skuId, quantity), notes: { opeDesc } }))
  return receive(ledgerCodes.otherReceipt, lines, caller)
}

answer(depot.otherProductEntry, addProducts, 'otherStockAddProduct')
answer(depot.otherProductEntrySelf, addProducts, 'otherProductEntrySelf')

/**
 * The ledger code and the kind of defect are fixed at registration, so one handler serves both
 * endpoints. The purchase order is optional; the depot is only noted by name, as the pieces
 * themselves go to incoming stock.
 */
const addDefects =
  (type: LedgerCode, kind: DefectKind) =>
  ({ entryDetail }: { entryDetail: string }, caller: Caller) => {
    const rows = JSON.parse(entryDetail) as { skuId: Id; addNumber: Id; depotId: Id; purchaseOrder?: Id }[]
    const lines = rows.flatMap(({ skuId, addNumber, depotId, purchaseOrder }) => {
      const order = purchaseOrder ? purchaseOrders.get(purchaseOrder) : undefined
      const notes = { depotName: depots.get(depotId).name, orderId: order?.orderId, categoryNum: order?.categoryNum }
      // Tail defects are split over the deliveries they are assigned to: if 5 pieces come back as
      // 3 and 2, the row turns into two bookings, each with its own flowId. Sample defects stay in
      // one part without a delivery, and their quantity is checked in pieces.
      const parts =
        kind === goodsKinds.tailDefects
          ? deliveriesOfDefects(Number(skuId), positive(addNumber), order?.id)
          : [{ flowId: undefined, quantity: addNumber }]
      // Spreading an undefined flowId adds nothing, so a part without a delivery gets neither a
      // flowId nor a deliveryNum.
      return parts.map(({ flowId, quantity }) => ({
        changes: pieces(skuId, quantity, kind),
        notes: { ...notes, ...(flowId && { flowId, deliveryNum: numbered('SH', flowId) }) },
      }))
    })
    receive(type, lines, caller)
    // Done after the booking, so that a refused receipt tells nobody. The set makes sure that a
    // delivery named by several lines is told once, and parts without a delivery are skipped.
    new Set(lines.map(({ notes }) => notes.flowId)).forEach((flowId) => flowId && tellDefects(flowId, caller))
  }

answer(depot.weibuSampleAdd, addDefects(ledgerCodes.tailDefectReceipt, goodsKinds.tailDefects), 'inferiorWeibuEntry')
answer(
  depot.inferiorSampleAdd,
  addDefects(ledgerCodes.sampleDefectReceipt, goodsKinds.sampleDefects),
  'stockEntryBillDetailInferiorSampleAdd',
)

/**
 * The class is the last one in the style's list, or '' if it has none. purchaseOrder stays
 * undefined when the SKU was looked up without an order.
 */
function countedDefect(skuId: Id, purchaseOrder?: number): CountedDefect {
  const { id, code, color, size, categoryId } = skus.get(skuId)
  const { img, classes } = styles.get(categoryId)
  return { skuId: id, code, color, size, img, classId: classes.at(-1) ?? '', purchaseOrder }
}

answer(
  depot.getWeibuPurchaseStoreInfo,
  ({ orderId }) => {
    const order = purchaseOrders.find((each) => each.orderId === orderId)
    // For an unknown order number the id is undefined and matches no line, so the result is empty
    // and the assertion on order is not reached.
    return purchaseSkus
      .inOrder(({ purchaseOrderId }) => purchaseOrderId === order?.id)
      .map(({ skuId }) => countedDefect(skuId, order!.id))
  },
  'inferiorWeibuEntry',
)

// The SKU is looked up with find first, so that an unknown one gives an empty list.
answer(
  depot.getWeibuSkuStoreInfo,
  ({ skuId }) => (skus.find(({ id }) => id === Number(skuId)) ? [countedDefect(skuId)] : []),
  'inferiorWeibuEntry',
)

answer(depot.getSkuStoreInfo, ({ skuId }) => countedDefect(skuId), 'inferiorSampleEntry')
