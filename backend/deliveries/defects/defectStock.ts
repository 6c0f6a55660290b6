// Confirmed defects go into the stock of tail defects, and onto its positions.
import { findPurchase } from '@/api/production/feiApi'
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import { sumBy } from '@/domain/arithmetic'
import { intoDefectStock } from '@/domain/deliveries/defects/defectRecord'
import type { DefectEntryLine, DefectShelfLine } from '@/domain/deliveries/defects/defectStock'
import { isPositiveWhole } from '@/domain/numberRules'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import type { Caller } from '../../people/sessions'
import { numbered } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { styleClasses } from '../../styles/styleClasses'
import { skus, styles } from '../../styles/styles'
import { depotConfig, depotOf, depots, positions } from '../../warehouse/positions'
import { book, lying, moved, portion, remaining } from '../../warehouse/stock/stock'
import { deliveries, linesOf, orderOf } from '../deliveries'
import { goodsOf } from '../lists'
import { defectStockOf, faultsOf, findDecision, stockedDefects, tellDefects } from './defects'

answer(
  api.inferiorEntryDetail,
  ({ flowId }) => {
    const delivery = deliveries.get(flowId)
    const { orderId, purchaseOrderId, img } = goodsOf(orderOf(delivery))
    return {
      deliveryNum: numbered('SH', delivery.id),
      orderId,
      purchaseOrderId,
      flowId: delivery.id,
      img: [img],
      detail: linesOf(delivery.id)
        .map(({ id, skuId }) => {
          const { code, color, size } = skus.get(skuId)
          // Pieces of this SKU that are already in stock, given beside the confirmed counts so
          // that the remainder can be told. SKUs without confirmed defects are filtered out below.
          const inferiorEntry = stockedDefects(delivery.id, skuId).stocked
          return { skuId, deliveryId: id, code, color, size, ...faultsOf(delivery.id, skuId), inferiorEntry }
        })
        .filter(({ inferiorTotal }) => inferiorTotal),
    }
  },
  'productionInferiorEntry',
)

/**
 * The flowId ties a booking to its delivery: waiting and stockedDefects select receipts by it.
 */
const notesOf = (flowId: number) => {
  const { orderId, categoryNum } = goodsOf(orderOf(deliveries.get(flowId)))
  return { flowId, deliveryNum: numbered('SH', flowId), orderId, categoryNum }
}

/**
 * Callers check each line against the stock as it is before anything is booked. With 5 pieces
 * open, two lines of 3 for the same SKU would each pass and together take 6, so a repeated pair of
 * delivery and SKU is refused. The lines are returned so that the check can stand inside a loop
 * header.
 */
function once<Line extends { flowId: number; skuId: number }>(lines: Line[]) {
  if (new Set(lines.map(({ flowId, skuId }) => `${flowId} ${skuId}`)).size < lines.length) throw new Refusal('数据重复')
  return lines
}

type Pieces = Pick<DefectEntryLine, 'flowId' | 'skuId' | 'entryQuantity'>

/**
 * Works in two passes: the first checks every line, the second books. A refusal on the last line
 * thus leaves nothing booked for the earlier ones.
 */
export function stockDefects(lines: Pieces[], caller: Caller) {
  for (const { flowId, skuId, entryQuantity } of once(lines)) {
    // A delivery without any decision yields undefined and is refused as well.
    if (findDecision(flowId)?.result !== intoDefectStock) throw new Refusal('选择确认处理结果为【入库次品仓】的数据')
    if (!isPositiveWhole(entryQuantity)) throw new Refusal('请输入入库数(正整数)')
    // Only confirmed pieces may come in, less those already stocked: with 6 confirmed and 4 in
    // stock, 2 are open and an entry of 3 is refused.
    const open = faultsOf(flowId, skuId).inferiorTotal - stockedDefects(flowId, skuId).stocked
    if (Number(entryQuantity) > open) throw new Refusal(`已确认的次品只剩${open}件可入库`)
  }
  const depotName = depots.get(depotConfig.inferiorWeibu).name
  for (const { flowId, skuId, entryQuantity } of lines) {
    // Position 0 means that the pieces lie on no position yet, which is how waiting finds them for
    // shelving.
    const change = { goodsStockId: defectStockOf(skuId), depotDetailId: 0, quantity: Number(entryQuantity) }
    book(ledgerCodes.tailDefectReceipt, [change], caller, { ...notesOf(flowId), depotName })
  }
  // tellDefects subtracts what is in stock, so it must follow the bookings. The set makes it run
  // once per delivery, however many SKUs came in.
  new Set(lines.map(({ flowId }) => flowId)).forEach((flowId) => tellDefects(flowId, caller))
}

answer(
  api.inferiorEntry,
  ({ entryJson }, caller) => stockDefects(JSON.parse(entryJson), caller),
  'productionInferiorEntry',
)

/** Defects of a delivery that are in stock and lie on no position yet. */
const waiting = (flowId: number, skuId: number) =>
  remaining((receipt) => receipt.type === ledgerCodes.tailDefectReceipt && receipt.flowId === flowId).filter(
    (lot) => !lot.depotDetailId && lot.goodsStockId === defectStockOf(skuId),
  )

answer(
  api.inferiorStockDetail,
  ({ flowId }) => {
    // The id is split off for use below and joined to the rest again for orderOf, which takes the
    // whole delivery.
    const { id, ...delivery } = deliveries.get(flowId)
    const { purchaseOrderId, img, categoryId } = goodsOf(orderOf({ id, ...delivery }))
    // Takes the last class of the style, which must have at least one.
    const className = styleClasses.get(styles.get(categoryId).classes.at(-1)!).name
    return linesOf(id)
      .map((line) => {
        const { code, color, size } = skus.get(line.skuId)
        const told = {
          purchaseOrderId,
          flowId: id,
          deliveryNum: numbered('SH', id),
          deliveryId: line.id,
          className,
          img,
        }
        // Counts only pieces still without a position, so a SKU that is shelved completely comes
        // to 0 and is dropped by the filter below.
        return { ...told, skuId: line.skuId, code, color, size, quantity: sumBy(waiting(id, line.skuId), 'quantity') }
      })
      .filter(({ quantity }) => quantity)
  },
  'stockDetailInferiorOnShelf',
)

/**
 * Moves waiting defects onto positions, after checking all lines. Nobody is told afterwards:
 * stockedDefects counts receipts as stocked, and putting pieces away doesn't change that number.
 */
export function shelveDefects(
  lines: Pick<DefectShelfLine, 'flowId' | 'skuId' | 'quantity' | 'depotDetailId'>[],
  caller: Caller,
) {
  for (const { depotDetailId, quantity } of once(lines)) {
    if (!isPositiveWhole(quantity)) throw new Refusal('请输入上架数(正整数)')
    if (depotOf(depotDetailId).id !== depotConfig.inferiorWeibu) throw new Refusal('只能扫设置的尾部次品默认仓库的仓位')
  }
  // All lots are picked before the first booking. That works because once() has ruled out two
  // lines for the same delivery and SKU, which would otherwise both draw on the same waiting lots.
  const changes = lines.map(({ flowId, skuId, quantity, depotDetailId }) => ({
    flowId,
    lots: moved(portion(waiting(flowId, skuId), quantity), Number(depotDetailId)),
  }))
  for (const { flowId, lots } of changes) book(ledgerCodes.tailDefectPutAway, lots, caller, notesOf(flowId))
}

answer(
  api.inferiorOnShelf,
  ({ shelfJson }, caller) => shelveDefects(JSON.parse(shelfJson), caller),
  'stockDetailInferiorOnShelf',
)

answer(
  depot.inferiorHistoryPosition,
  ({ skuId }) => {
    // Lots without a position are left out, as there is no place to name for them.
    const lots = lying({ goodsStockId: defectStockOf(Number(skuId)) }).filter(({ depotDetailId }) => depotDetailId)
    // Several lots can lie on one position; the set gives each position one row, with the pieces
    // of its lots added up.
    return [...new Set(lots.map(({ depotDetailId }) => depotDetailId))].map((id) => ({
      position: positions.get(id).position,
      number: sumBy(
        lots.filter(({ depotDetailId }) => depotDetailId === id),
        'quantity',
      ),
    }))
  },
  'stockDetailInferiorOnShelf',
)

answer(
  findPurchase,
  ({ flowId }) => {
    const delivery = deliveries.get(flowId)
    return {
      orderId: goodsOf(orderOf(delivery)).orderId,
      flowId: delivery.id,
      deliveryNum: numbered('SH', delivery.id),
    }
  },
  ['inferiorWeibuEntry', 'productionPointReceipt'],
)
