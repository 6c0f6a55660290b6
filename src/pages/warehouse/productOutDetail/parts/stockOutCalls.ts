// The backend's actions for garments that are sold, and for defects that leave.
import * as depot from '@/api/warehouse/depotApi'
import { isSameCode } from '@/domain/options'
import { isIssued, type StockOutLine } from '@/domain/warehouse/outOrders/garmentOut'
import { outTypes, type ListedOutOrder } from '@/domain/warehouse/outOrders/outOrder'
import { placesOf } from '@/domain/warehouse/outOrders/outPlaces'
import { incomingStock } from '@/domain/warehouse/positions'
import { joinIds } from '@/utils/lists'
import type { Request } from '@/utils/sending/requests'
import { sendOnce } from '@/utils/sending/sendOnce'

/**
 * Keyed by the order's type. The entries have to offer the same four names, since `stockOutCalls`
 * takes them apart without knowing which type it has.
 */
const calls = {
  [outTypes.sale]: {
    linesIn: depot.outProductList,
    placesFor: depot.getProductCommonUseableNumberList,
    goodsIn: depot.productListStock,
    issue: depot.outProductConfirmOut,
  },
  [outTypes.sampleDefects]: {
    linesIn: depot.outDetailInferiorList,
    placesFor: depot.getUseableNumberList,
    goodsIn: depot.productInferiorListStock,
    issue: depot.inferiorSampleConfirmOut,
  },
  [outTypes.tailDefects]: {
    linesIn: depot.weibuProductList,
    placesFor: depot.getWeiBuInferiorUseableNumberList,
    goodsIn: depot.productWeibuListStock,
    issue: depot.inferiorWeibuConfirmOut,
  },
}

export function stockOutCalls({ id: outOrderId, type }: Pick<ListedOutOrder, 'id' | 'type'>) {
  // The cast only quiets the compiler: a type without an entry in `calls` makes this line throw.
  const { linesIn, placesFor, goodsIn, issue } = calls[type as keyof typeof calls]
  const load = () => linesIn({ outOrderId })

  // The form in which a line is saved, used both for what is sent and for what is read back, so
  // that the two can be set side by side. A line not stored yet has the id ''. `numberStr` is
  // parsed so that it isn't encoded twice; when it is empty it becomes `undefined`, which
  // `JSON.stringify` leaves out.
  const saved = ({ id, quantity, refId, numberStr }: StockOutLine) => ({
    id: id ?? '',
    outOrderId,
    quantity,
    refId,
    numberStr: numberStr ? JSON.parse(numberStr) : undefined,
  })
  const savedIn = ({ details }: { details: string }) => JSON.parse(details) as ReturnType<typeof saved>[]

  // The form in which a line leaves. Each place names its quantity by where it is taken from: 5
  // pieces from the incoming depot become `number: 5`, 5 from any other depot `shelvesNumber: 5`.
  const issued = (line: StockOutLine) => ({
    outOrderId,
    id: line.id,
    quantity: line.quantity,
    refId: line.refId,
    numberStr: placesOf(line).map(({ depotId, depotDetailId, quantity }) => ({
      depotId,
      depotDetailId,
      [isSameCode(depotId, incomingStock.depotId) ? 'number' : 'shelvesNumber']: quantity,
    })),
  })

  return {
    load,
    goods: goodsIn,
    places: async ({ refId }: StockOutLine) =>
      (await placesFor({ refId })).map((place) => ({ ...place, canNum: place.number })),

    // The callback answers with what the order now holds, written like the request itself.
    save: (lines: readonly StockOutLine[]) =>
      sendOnce(depot.outProductSave, { details: JSON.stringify(lines.map(saved)) }, async (asked) => {
        // Lines are matched by `refId`, because a new line was sent without an id and has one only
        // once it is stored.
        const sent = savedIn(asked).map(({ refId }) => refId)
        // Other lines of the order are left out, as they were not part of this save.
        const stored = (await load()).filter(({ refId }) => sent.includes(refId))
        return [{ details: JSON.stringify(stored.map(saved)) }]
      }),
    /** A save of this order. */
    isSave: ({ url, content }: Request) =>
      url === depot.outProductSave.url && savedIn(JSON.parse(content)).some((line) => line.outOrderId === outOrderId),

    /** What leaves with a line. */
    issued,
    issue: (lines: readonly StockOutLine[]) =>
      sendOnce(issue, { details: JSON.stringify(lines.map(issued)) }, async ({ details }) => {
        // Here the id serves for matching: what is issued has been saved before.
        const asked = (JSON.parse(details) as { id: number }[]).map(({ id }) => id)
        const gone = (await load()).filter((line) => isIssued(line) && asked.includes(line.id))
        // Names just the lines that have left. If 5 and 6 were asked for and only 5 is issued,
        // `details` is `[{"id":5}]`.
        return [{ details: JSON.stringify(gone.map(({ id }) => ({ id }))) }]
      }),
    // The ids go joined into one value, and the order's type with them. This call does not pass
    // through `sendOnce`.
    revoke: (lines: StockOutLine[]) => depot.outOrderRevoke({ ids: joinIds(lines as { id: number }[]), type }),
  }
}
