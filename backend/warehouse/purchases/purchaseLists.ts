// Purchase lines as pages look them up by a label or an order's number, and what is noted on them.
import * as depot from '@/api/warehouse/depotApi'
import * as api from '@/api/warehouse/materialPurchaseApi'
import type { PurchaseLine } from '@/domain/warehouse/purchases/purchaseOrder'
import { spotChecks } from '../../deliveries/inspection/spotChecks'
import { billed, billedLinesOf } from '../../finance/bills'
import { supplierNamed } from '../../partners/suppliers'
import { orders } from '../../production/orders/orders'
import { preProductionSamples } from '../../production/puttingOut/preProductionSamples'
import { looksForGoods } from '../../readers'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { materialProblems } from '../../styles/materials/materialProblems'
import { materials } from '../../styles/materials/materials'
import { packagings } from '../../styles/materials/packaging'
import { outOrders } from '../outOrders/outOrders'
import { receivedGarments } from '../receipts/garmentReceipts'
import { locked } from '../stock/stock'
import { purchaseLines, purchaseOrders, purchaseRecords, purchaseSkus } from './purchases'

/**
 * Ids arrive as text and are kept as numbers, hence the conversion before the strict comparison.
 * The second argument may return an id instead of a boolean: 0 drops the line.
 */
const linesOf = (purchaseOrderId: string, which: (line: PurchaseLine) => unknown) =>
  purchaseLines.inOrder((line) => line.purchaseOrderId === Number(purchaseOrderId) && !!which(line))

/**
 * The line's id goes out twice, as id and as detailId. The name, unit and receiveWay come from the
 * material, while the part is the line's own and may differ from the material's.
 */
const materialLine = ({ id, templateId, part }: PurchaseLine) => {
  const { templateName, receiveWay, unit } = materials.get(templateId)
  return { id, detailId: id, templateId, templateName, receiveWay, unit, part }
}

const ofMaterial = ({ templateId }: PurchaseLine) => templateId

/** By garment part. */
answer(
  api.getPurchaseOrderDetailListNew,
  ({ purchaseOrderId }) => {
    // The whole part text is the key, so a line for two parts forms a group of its own and isn't
    // listed under each. Groups follow the first appearance of their part.
    const lines = linesOf(purchaseOrderId, ofMaterial).map(materialLine)
    const parts = [...new Set(lines.map(({ part }) => part))]
    return Object.fromEntries(parts.map((part) => [part, lines.filter((line) => line.part === part)]))
  },
  [...looksForGoods, 'otherStockAddMajor'],
)

answer(
  api.getPurchaseMajorsList,
  ({ purchaseOrderId }) =>
    linesOf(purchaseOrderId, ofMaterial).map((line) => ({ colorList: [{ childMajors: [materialLine(line)] }] })),
  [...looksForGoods, 'otherStockAddMajor'],
)

/**
 * The supplier is read from the purchase order, where packaging has it, whereas materials name
 * their own. An order without one passes an empty id on to supplierNamed.
 */
const packagingLine = (line: PurchaseLine) => {
  const { id: materialId, name, type, unit } = packagings.get(line.materialId)
  const { orderId, supplierId = '' } = purchaseOrders.get(line.purchaseOrderId)
  return { id: line.id, materialId, name, type, unit, orderId, supplierName: supplierNamed(supplierId) }
}

const ofPackaging = ({ materialId }: PurchaseLine) => materialId

// The id sent is the purchase order's, not a material's as the call's name suggests. The next
// answer gives the same rows in pages.
answer(api.queryMaterialId, ({ id }) => linesOf(id, ofPackaging).map(packagingLine), looksForGoods)
answer(
  depot.materialQueryEntryDetail,
  ({ id, ...paging }) => pageOf(linesOf(id, ofPackaging).map(packagingLine), paging),
  'materialEntry',
)
answer(
  depot.materialOnShelfDetail,
  ({ detailId }) => {
    const { name: materialName, materialId } = packagingLine(purchaseLines.get(detailId))
    return { materialName, materialId }
  },
  'materialOnShelf',
)

answer(
  depot.getMajorsCheckStatus,
  ({ detailId }) => purchaseLines.get(detailId).checkStatus,
  'purchaseOrderMajorsGetCheckStatus',
)

/**
 * Builds the handler for the four answers below: it writes the given fields onto every line named
 * in ids. Checking and taking back differ only in the value, and doing either twice changes
 * nothing more.
 */
const note =
  (state: Partial<PurchaseLine>) =>
  ({ ids }: { ids: string }) =>
    purchaseLines.named(ids).forEach((line) => Object.assign(line, state))

answer(api.purchaseOrderMajorsCheck, note({ checkStatus: 1 }), 'purchaseOrderMajorCheckPurchaser')
answer(api.purchaseOrderMajorsCancelCheck, note({ checkStatus: 0 }), 'purchaseOrderMajorCheckPurchaser')
answer(api.massProductionCheck, note({ massProductionStatus: 1 }), 'purchaseOrderMajorMassProductionCheckPhone')
answer(
  api.massProductionCancelCheck,
  note({ massProductionStatus: 0 }),
  'purchaseOrderMajorMassProductionCancelCheckPhone',
)

/** Nothing was delivered, put out or paid of it, and no record names it. */
answer(
  api.purchaseDelete,
  ({ id }) => {
    // From here on order.id is compared instead of the id sent, because the strict comparisons
    // below need the kind of value that the records hold.
    const order = purchaseOrders.get(id)
    const lines = purchaseLines.all(({ purchaseOrderId }) => purchaseOrderId === order.id)
    const garments = purchaseSkus.all(({ purchaseOrderId }) => purchaseOrderId === order.id)
    // Some of these records belong to no purchase and have '' or undefined here, which never
    // equals an order's id.
    const names = ({ purchaseOrderId }: { purchaseOrderId?: number | '' }) => purchaseOrderId === order.id
    // One hit is enough to refuse: a record that names the order, stock locked for it, a delivery
    // on one of its lines, or a bill or receipt for its materials or garments. CG1001, for one,
    // can't be deleted because its first line already has a delivery.
    const isBegun =
      [orders, preProductionSamples, spotChecks, outOrders, materialProblems].some((records) =>
        records.all().some(names),
      ) ||
      locked({ lockedFor: order.id }).length ||
      purchaseRecords.find(({ detailId }) => lines.some((line) => line.id === detailId)) ||
      lines.some((line) => billedLinesOf(billed.material, line.id).length) ||
      garments.some((line) => billedLinesOf(billed.garments, line.id).length || receivedGarments(line))
    // Thrown before the first removal, so a refused order keeps all its lines.
    if (isBegun) throw new Refusal('该采购单已有后续业务，不能删除')
    // Lines and SKUs go before the order they point to, so that none is left naming an order that
    // is gone.
    lines.forEach((line) => purchaseLines.remove(line.id))
    garments.forEach((line) => purchaseSkus.remove(line.id))
    purchaseOrders.remove(order.id)
  },
  'store',
)
