// What factories got for a putting-out and haven't used.
import { outMaterialStatisFactoryNeedReturn, statisFactoryNeedReturn } from '@/api/partners/processingFactoryApi'
import { accSub, keepTwoDecimal, sumBy } from '@/domain/arithmetic'
import { materialToReturn, usedMaterial, type MaterialDebt, type PackagingDebt } from '@/domain/partners/factoryDebts'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { outTypes, type OutType } from '@/domain/warehouse/outOrders/outOrder'
import { units } from '@/domain/warehouse/units'
import { skusOfBatch } from '../deliveries/figures'
import { cutOf } from '../production/cutting/cutPieces'
import { orders, type Order } from '../production/orders/orders'
import { numbered, pageOf } from '../records'
import { containing, isAmong } from '../search'
import { answer } from '../server'
import { billOf } from '../styles/materials/billsOfMaterials'
import { materials } from '../styles/materials/materials'
import { packagings } from '../styles/materials/packaging'
import { skus } from '../styles/styles'
import { isIssued, issuedLots, orderOf, outLines } from '../warehouse/outOrders/outOrders'
import { purchaseLines, purchaseOrders } from '../warehouse/purchases/purchases'
import { factoryNamed } from './factories'

/** One thing that a factory got for a putting-out, with every time that it got some. */
interface Issue {
  order: Order
  /**
   * Points to a material or to a packaging, depending on the types that issuesOf was asked for;
   * each caller looks it up in its own records.
   */
  refId: number
  part: string
  /** Of the garments that it is for; empty for all. */
  color: string
  /**
   * Holds at least one line, since a group is made when its first line turns up. The id of that
   * first line becomes the id of the row.
   */
  lines: OutLine[]
}

/**
 * Gathers issued lines into one entry per batch, factory, thing, part and colour. The factory is
 * that of the production order, and papers without such an order are left out.
 */
function issuesOf(types: OutType[], factoryIds?: string) {
  const issues = new Map<string, Issue>()
  for (const line of outLines.inOrder(isIssued)) {
    const paper = orderOf(line)
    if (!types.includes(paper.type) || !paper.productionOrderId) continue
    const order = orders.get(paper.productionOrderId)
    if (!isAmong(factoryIds, order.factoryId)) continue
    // Part and colour are known from the purchase line. A line without one gets empty texts and so
    // falls into a group of its own.
    const { part = '', color = '' } = line.detailId ? purchaseLines.get(line.detailId) : {}
    // For batch 7, factory 2, material 5 and neither part nor colour this gives "7,2,5,,". A
    // second delivery of the same thing meets the same key and joins the first.
    const key = [order.outBatchId, order.factoryId, line.refId, part, color].join()
    const issue = issues.get(key) ?? { order, refId: line.refId, part, color, lines: [] }
    issue.lines.push(line)
    issues.set(key, issue)
  }
  // A Map keeps the order in which keys were first set, so a later delivery doesn't move its
  // group. Reversed, the group that was begun last leads.
  return [...issues.values()].reverse()
}

function toldOf({ order, color, lines }: Issue) {
  // One line can be served from several lots, so quantities and strips are counted by lot over all
  // deliveries.
  const lots = lines.flatMap(issuedLots)
  // Pieces are counted for the issue's colour alone. With 30 red and 20 blue cut, a red issue is
  // set against 30 pieces, one without a colour against 50.
  const cut = skusOfBatch(order.outBatchId).filter((id) => !color || skus.get(id).color === color)
  return {
    id: lines[0].id,
    factoryName: factoryNamed(order.factoryId),
    orderId: purchaseOrders.get(order.purchaseOrderId).orderId,
    batchNum: numbered('WF', order.outBatchId),
    cutNum: sumBy(cut, (id) => cutOf(order.outBatchId, id)),
    outedNumber: sumBy(lots, 'quantity'),
    outedStrip: lots.filter(({ stripId }) => stripId).length,
  }
}

function materialDebt(issue: Issue): MaterialDebt {
  const { order, refId, part } = issue
  const material = materials.get(refId)
  // One material can stand in a style's bill several times, once for each part.
  const bill = billOf(order.categoryId).filter(({ templateId }) => templateId === refId)
  // The figures come from the bill's line for the same part, else from the first line with this
  // material, else from the material itself.
  const { consumption, outNumber, paperTube } = bill.find((line) => line.part === part) ?? bill[0] ?? material
  const measured = {
    ...toldOf(issue),
    templateName: material.templateName,
    part: part || material.part,
    unit: material.unit === units.yards ? units.metres : material.unit, // as the stock counts it
    consumption,
    outNumber,
    paperTube,
  }
  // The used amount is rounded first and then handed on, so materialToReturn gets the same figure
  // that the row shows.
  const used = { ...measured, cutUsedNumber: keepTwoDecimal(usedMaterial(measured)) }
  return { ...used, waitingReturnNumber: materialToReturn(used) }
}

// The text search comes after materialDebt because order number, batch number and template name
// exist only on the finished rows. The form's outBatchNum is searched in the rows' batchNum.
answer(
  statisFactoryNeedReturn,
  ({ outBatchNum = '', ...sent }) =>
    pageOf(
      issuesOf([outTypes.putOut, outTypes.shortReplenishment], sent.factoryIds)
        .map(materialDebt)
        .filter(containing({ ...sent, batchNum: outBatchNum }, 'orderId', 'batchNum', 'part', 'templateName')),
      sent,
    ),
  'outMajorsStatisFactoryNeedReturn',
)

/** Each piece is packed in one. */
function packagingDebt(issue: Issue): PackagingDebt {
  const { name, type, unit } = packagings.get(issue.refId)
  // Strips say nothing about packaging, so their count is taken out of the row.
  const { outedStrip: _none, ...told } = toldOf(issue)
  // With 300 pieces given and 280 cut, 20 wait to be returned. The result isn't held at zero: 310
  // cut would give -10.
  return { ...told, templateName: name, type, unit, waitingReturnNumber: accSub(told.outedNumber, told.cutNum) }
}

answer(
  outMaterialStatisFactoryNeedReturn,
  ({ outBatchNum = '', ...sent }) =>
    pageOf(
      issuesOf([outTypes.packagingPutOut], sent.factoryIds)
        .map(packagingDebt)
        .filter(containing({ ...sent, batchNum: outBatchNum }, 'orderId', 'batchNum', 'templateName'))
        .filter(({ type }) => isAmong(sent.type, type)),
      sent,
    ),
  'outMaterialStatisFactoryNeedReturn',
)
