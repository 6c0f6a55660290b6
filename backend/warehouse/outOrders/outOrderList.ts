// The desks of the out orders: found, audited, deleted, and made anew.
import * as api from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import { sumBy } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { goodsFamilies, goodsKinds, type GoodsFamily } from '@/domain/warehouse/goods'
import { returnStatuses, type OutLine } from '@/domain/warehouse/outOrders/outLine'
import {
  auditStatuses,
  outTypes,
  type ListedOutOrder,
  type OutOrder,
  type OutOrderFilter,
} from '@/domain/warehouse/outOrders/outOrder'
import type { OutRules } from '@/domain/warehouse/outOrders/issuing'
import { isOutType, outRules } from '@/domain/warehouse/outOrders/outRules'
import { missingFor } from '../../deliveries/lists'
import { factories, factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import { orders } from '../../production/orders/orders'
import { issuesGoods } from '../../readers'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { followApproved } from '../../samples/lending/issuing'
import { answer, byRecord, type Sent } from '../../server'
import { isWithin, now } from '../../time'
import { orderedStyle, purchaseOrders } from '../purchases/purchases'
import { freeStock } from '../stock/stock'
import { thingOf } from '../things'
import { auditAnew, demandDesk, orderFor } from './desks'
import { tellOfDeletion, tellOfMaterials } from './materialTurns'
import { addOutLine, addOutOrder, countOf, isIssued, linesOf, outOrders, wanted } from './outOrders'

/** A replenishment that names no production order goes to whoever makes the garments of its purchase. */
const factoryIdOf = ({ factoryId, purchaseOrderId }: OutOrder) =>
  factoryId ?? orders.find((each) => each.purchaseOrderId === purchaseOrderId)?.factoryId

function listed(order: OutOrder): ListedOutOrder {
  // The factory's number is kept out of the row. The row shows a name instead, which may come from
  // the purchase.
  const { factoryId: _kept, ...told } = order
  const purchase = order.purchaseOrderId ? purchaseOrders.get(order.purchaseOrderId) : undefined
  const style = purchase && orderedStyle(purchase)
  const factoryId = factoryIdOf(order)
  // The rules of the type say which of two fields carries the factory's name, and the other stays
  // empty. The filters below go by the same rule, so that a card is found by what it shows.
  const { factory } = outRules[order.type]
  const factoryName = factoryId ? factoryNamed(factoryId) : ''
  // Without a purchase nothing can be missing, and osQty is empty rather than 0.
  const missing = purchase ? missingFor(purchase.id) : []
  return {
    ...told,
    purchaseOrderNum: purchase?.orderId ?? '',
    orderNum: order.productionOrderId ? orders.get(order.productionOrderId).batchNum : '',
    categoryNum: purchase?.categoryNum ?? '',
    categoryClass: style ? JSON.stringify(style.classes) : '',
    factoryName: factory === 'factoryName' ? factoryName : '',
    productionFactoryName: factory === 'productionFactoryName' ? factoryName : '',
    osQty: purchase ? sumBy(missing, 'quantity') : '',
  }
}

/** Orders are found by the factory that their cards show under a name. */
const showsOneOf = (ids: string | undefined, name: OutRules['factory'], order: OutOrder) =>
  !ids || (outRules[order.type].factory === name && ids.split(',').includes(String(factoryIdOf(order))))

/**
 * Makes the handler for one family of goods. Each filter that isn't sent lets every order through,
 * apart from the status, which by default hides the deleted.
 */
const found = (goods: GoodsFamily) => (sent: Sent<OutOrderFilter> & Paging) => {
  const { num = '', purchaseOrderNum = '', type, templateName = '', templateId, status, outStoreStatus } = sent
  const { examineUser, createUser } = sent
  // Name and number must fit the same line. An empty name is contained in any code, so the number
  // can be sought alone.
  const hasGoods = (line: OutLine) =>
    thingOf(line).code.includes(templateName) && (!templateId || line.refId === Number(templateId))
  // An order without lines counts as open. The length is asked first because every() is true of an
  // empty list.
  const storeStatus = (lines: OutLine[]) =>
    lines.length && lines.every(isIssued) ? returnStatuses.issued : returnStatuses.open
  // Packaging shows its maker under another field than the other goods do, so the filter by
  // production factory has to follow it.
  const maker = goods === goodsFamilies.packaging ? 'productionFactoryName' : 'factoryName'
  // The filters on the stored order run first. Those on the purchase's number and the missing
  // quantity wait for listed, which works these out.
  const rows = outOrders
    .all((order) => outRules[order.type].goods === goods && (!type || isSameCode(order.type, type)))
    .filter((order) => (status ? isSameCode(order.status, status) : order.status !== auditStatuses.deleted))
    .filter((order) => showsOneOf(sent.productionFactoryIds, maker, order))
    .filter((order) => showsOneOf(sent.factoryIds, 'factoryName', order))
    .filter((order) => isWithin(order.createTime, sent.startTime, sent.endTime))
    .filter((order) => !examineUser || order.examineUserName === nameOf(Number(examineUser)))
    .filter((order) => !createUser || order.createUserName === nameOf(Number(createUser)))
    .filter(({ id }) => !(templateName || templateId) || linesOf(id).some(hasGoods))
    .filter(({ id }) => !outStoreStatus || isSameCode(storeStatus(linesOf(id)), outStoreStatus))
    .map(listed)
    .filter((each) => each.num.includes(num) && each.purchaseOrderNum.includes(purchaseOrderNum))
    .filter((each) => !['1', 'true'].includes(sent.isQty ?? '') || each.osQty)
  return pageOf(rows, sent)
}

answer(api.outOrderMajorsList, found(goodsFamilies.materials), issuesGoods)
answer(api.outOrderMaterialList, found(goodsFamilies.packaging), issuesGoods)
answer(depot.outOrderProductList, found(goodsFamilies.garments), issuesGoods)

answer(
  api.outOrderCheck,
  ({ id }, caller) => {
    // The handlers below fetch the order through orderFor with the caller and the name of the act,
    // before they look at its status.
    const order = orderFor(caller, id, 'check')
    if (order.status !== auditStatuses.toAudit) throw new Refusal('该出库单不是待审核状态')
    // An order that must be audited needs at least one line that wants something; otherwise the
    // audit would cover nothing.
    if (outRules[order.type].needsAudit && !linesOf(id).some(wanted)) throw new Refusal('请先填写出库明细，再审核')
    Object.assign(order, {
      status: auditStatuses.audited,
      examineUserName: caller.account.username,
      examineTime: now(),
    })
  },
  byRecord,
)

answer(
  api.outOrderCancelCheck,
  ({ id }, caller) => {
    const order = orderFor(caller, id, 'cancelCheck')
    if (order.status !== auditStatuses.audited) throw new Refusal('该出库单还没有审核')
    auditAnew(order)
  },
  byRecord,
)

answer(
  api.outOrderDelete,
  ({ id }, caller) => {
    const order = orderFor(caller, id, 'delete')
    // One issued line is enough to refuse, since its booking would otherwise point to a deleted
    // order.
    if (linesOf(id).some(isIssued)) throw new Refusal('已出库的出库单不能删除，请先撤销出库')
    // The order stays in the records and only changes its status, which is how the list can still
    // find it when asked for deleted ones. The status is set before the turns are worked out anew.
    order.status = auditStatuses.deleted
    if (order.productionOrderId) {
      const made = orders.get(order.productionOrderId)
      tellOfMaterials(made, caller)
      // Only putting-outs are told of as deleted, while the turns are renewed for any order that
      // serves a production order.
      if (order.type === outTypes.putOut) tellOfDeletion(made, order.num, caller)
    }
    followApproved(linesOf(id), caller)
  },
  byRecord,
)

answer(
  api.outOrderAddMemo,
  ({ id, memo }, caller) => {
    orderFor(caller, id).memo = memo
  },
  byRecord,
)

answer(
  api.outOrderAdd,
  ({ factoryId, ...sent }, caller) => {
    // The type may arrive as text, and the rules are looked up by number. Types that begin from a
    // purchase are refused here and made by addOutOrderAdd.
    const type = Number(sent.type)
    if (!isOutType(type) || outRules[type].begins !== 'empty') throw new Refusal('该类型的出库单不能直接新增')
    demandDesk(caller, type)
    // An advance must name a factory that exists. For other types a missing one becomes NaN and is
    // stored as undefined.
    if (type === outTypes.advance && !factories.find((each) => each.factoryId === Number(factoryId)))
      throw new Refusal('请选择加工厂')
    addOutOrder(type, { factoryId: Number(factoryId) || undefined }, caller)
  },
  byRecord,
)

/**
 * As the pages send it, refId is the line of the purchase and goodsId the thing itself. In the
 * stored line refId is the thing, so the two change places on the way.
 */
interface NewLine {
  refId: Id
  goodsId: Id
  quantity?: Id
  addQuantity?: Id
  memo?: string
}

const replenishments: number[] = [outTypes.paidReplenishment, outTypes.shortReplenishment]

interface Wanted {
  thing: Pick<OutLine, 'depotType' | 'refId' | 'kind'>
  asked: number
}

/** All lines of a material together take no more than there is. */
function checkStock({ thing }: Wanted, wanted: Wanted[]) {
  // Summed over the whole request, as each line alone might fit: with 215 free, lines of 120 and
  // 100 are refused together. The number suffices to compare, since one request holds one family.
  const same = wanted.filter((line) => line.thing.refId === thing.refId)
  if (sumBy(same, 'asked') > freeStock(thing.depotType, thing.refId)) throw new Refusal('补发数量不能大于可用库存')
}

answer(
  api.addOutOrderAdd,
  ({ purchaseOrderId, batchNum, detailJsonStr, ...sent }, caller) => {
    const type = Number(sent.type)
    const lines = JSON.parse(detailJsonStr) as NewLine[]
    // The type is checked before its rules are read, as an unknown one has none.
    if (!isOutType(type) || outRules[type].begins !== 'purchased' || !lines.length) throw new Refusal('请选择数据')
    demandDesk(caller, type)
    const { id } = purchaseOrders.get(purchaseOrderId)
    // The batch must belong to this very purchase; one of another purchase is refused like one
    // that doesn't exist.
    const maker = batchNum && orders.find((each) => each.batchNum === batchNum && each.purchaseOrderId === id)
    if (batchNum && !maker) throw new Refusal('数据不存在')
    // Without a batch no factory is stored, and factoryIdOf finds one through the purchase when
    // the order is listed.
    const receiver = maker ? { productionOrderId: maker.id, factoryId: maker.factoryId } : {}
    const wanted = lines.map(({ refId, goodsId, quantity, addQuantity, memo = '' }) => {
      const thing = { depotType: outRules[type].goods, refId: Number(goodsId), kind: goodsKinds.sound } as const
      // Pages send the number in either field; addQuantity counts first, and an empty or zero one
      // gives way to quantity.
      const asked = countOf(thing, addQuantity || quantity)
      return { thing, detailId: Number(refId), asked, memo }
    })
    // Checked before the order is made, so that a refusal leaves no empty order behind.
    if (replenishments.includes(type)) wanted.forEach((line) => checkStock(line, wanted))
    const order = addOutOrder(type, { purchaseOrderId: id, ...receiver }, caller)
    for (const { thing, ...line } of wanted) addOutLine(order.id, thing, line)
  },
  byRecord,
)
