// The desks of the out orders: found, audited, deleted, and made anew.
import * as depot from '@/api/depotApi'
import * as api from '@/api/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type { Id } from '@/domain/codes/scannedCode'
import type { ListedOutOrder, OutLine, OutOrder, OutOrderFilter } from '@/domain/warehouse/outOrder'
import { missingFor } from '../../deliveries/lists'
import { factories, factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import { orders } from '../../production/orders/orders'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, demand, type Sent } from '../../server'
import { styles } from '../../styles/styles'
import { isWithin, now } from '../../time'
import { purchaseOrders } from '../purchases/purchases'
import { thingOf } from '../things'
import { addOutLine, addOutOrder, isIssued, linesOf, outOrders } from './outOrders'

/** A replenishment goes to whoever makes the garments of its purchase order. */
const factoryIdOf = ({ factoryId, purchaseOrderId }: OutOrder) =>
  factoryId ?? orders.find((each) => each.purchaseOrderId === purchaseOrderId)?.factoryId

function listed(order: OutOrder): ListedOutOrder {
  const { factoryId: _kept, ...told } = order
  const purchase = order.purchaseOrderId ? purchaseOrders.get(order.purchaseOrderId) : undefined
  const style = styles.find(({ categoryNum }) => categoryNum === purchase?.categoryNum)
  const factoryId = factoryIdOf(order)
  const factoryName = factoryId ? factoryNamed(factoryId) : ''
  const missing = purchase ? missingFor(purchase.id) : []
  return {
    ...told,
    purchaseOrderNum: purchase?.orderId ?? '',
    orderNum: order.productionOrderId ? orders.get(order.productionOrderId).batchNum : '',
    categoryNum: purchase?.categoryNum ?? '',
    categoryClass: style ? JSON.stringify(style.classes) : '',
    factoryName: ['0', '11', '12', '13'].includes(order.type) ? factoryName : '',
    productionFactoryName: order.type === '2' ? factoryName : '',
    osQty: purchase ? sumBy(missing, 'quantity') : '',
  }
}

const includesId = (ids: string | undefined, id?: number) => !ids || ids.split(',').includes(String(id))

const found =
  (...types: string[]) =>
  (sent: Sent<OutOrderFilter> & Paging) => {
    const { num = '', purchaseOrderNum = '', type, templateName = '', templateId, status, outStoreStatus } = sent
    const { examineUser, createUser } = sent
    const hasGoods = (line: OutLine) =>
      thingOf(line).code.includes(templateName) && (!templateId || line.refId === Number(templateId))
    const storeStatus = (lines: OutLine[]) => (lines.length && lines.every(isIssued) ? '1' : '0')
    const rows = outOrders
      .all((order) => types.includes(order.type) && (!type || order.type === type))
      .filter((order) => (status ? order.status === status : order.status !== '2'))
      .filter((order) => includesId(sent.productionFactoryIds, factoryIdOf(order)))
      .filter((order) => includesId(sent.factoryIds, factoryIdOf(order)))
      .filter((order) => isWithin(order.createTime, sent.startTime, sent.endTime))
      .filter((order) => !examineUser || order.examineUserName === nameOf(Number(examineUser)))
      .filter((order) => !createUser || order.createUserName === nameOf(Number(createUser)))
      .filter(({ id }) => !(templateName || templateId) || linesOf(id).some(hasGoods))
      .filter(({ id }) => !outStoreStatus || storeStatus(linesOf(id)) === outStoreStatus)
      .map(listed)
      .filter((each) => each.num.includes(num) && each.purchaseOrderNum.includes(purchaseOrderNum))
      .filter((each) => !['1', 'true'].includes(sent.isQty ?? '') || each.osQty)
    return pageOf(rows, sent)
  }

const desks = {
  materials: ['0', '1', '12', '13', '14'],
  packaging: ['2', '5', '9', '11'],
  garments: ['7', '10', '16', '18'],
}

answer(api.outOrderMajorsList, found(...desks.materials))
answer(api.outOrderMaterialList, found(...desks.packaging))
answer(depot.outOrderProductList, found(...desks.garments))

const isOfGarments = ({ type }: OutOrder) => desks.garments.includes(type)

answer(api.outOrderCheck, ({ id }, caller) => {
  const order = outOrders.get(id)
  demand(caller, isOfGarments(order) ? 'outOrderCheck' : 'materialOutOrderCheck')
  if (order.status !== '0') throw new Refusal('该出库单不是待审核状态')
  Object.assign(order, { status: '1', examineUserName: caller.account.username, examineTime: now() })
})

answer(api.outOrderCancelCheck, ({ id }, caller) => {
  const order = outOrders.get(id)
  demand(caller, isOfGarments(order) ? 'outOrderCancelCheck' : 'materialOutOrderCancelCheck')
  if (order.status !== '1') throw new Refusal('该出库单还没有审核')
  Object.assign(order, { status: '0', examineUserName: '', examineTime: '' })
})

/** Whoever works on the orders of materials may delete them, too. */
answer(api.outOrderDelete, ({ id }, caller) => {
  const order = outOrders.get(id)
  if (isOfGarments(order)) demand(caller, 'outOrderDelete')
  if (desks.packaging.includes(order.type)) demand(caller, 'materialOutOrderDelete')
  if (linesOf(id).some(isIssued)) throw new Refusal('已出库的出库单不能删除，请先撤销出库')
  order.status = '2'
})

answer(api.outOrderAddMemo, ({ id, memo }) => {
  outOrders.get(id).memo = memo
})

answer(api.outOrderAdd, ({ type, factoryId }, caller) => {
  if (!['9', '10', '11', '14', '16', '18'].includes(type)) throw new Refusal('该类型的出库单不能直接新增')
  if (type === '11' && !factories.find((each) => each.factoryId === Number(factoryId)))
    throw new Refusal('请选择加工厂')
  addOutOrder(type, { factoryId: Number(factoryId) || undefined }, caller)
})

interface NewLine {
  refId: Id
  goodsId: Id
  quantity?: Id
  addQuantity?: Id
  memo?: string
}

const families: Record<string, OutLine['depotType']> = { 1: 2, 5: 4, 7: 0, 12: 2, 13: 2 }

answer(api.addOutOrderAdd, ({ purchaseOrderId, type, detailJsonStr }, caller) => {
  const lines = JSON.parse(detailJsonStr) as NewLine[]
  if (!(type in families) || !lines.length) throw new Refusal('请选择数据')
  const order = addOutOrder(type, { purchaseOrderId: purchaseOrders.get(purchaseOrderId).id }, caller)
  for (const { refId, goodsId, quantity, addQuantity, memo = '' } of lines) {
    const asked = Number(addQuantity || quantity) || 0
    const thing = { depotType: families[type], refId: Number(goodsId), kind: 0 } as const
    addOutLine(order.id, thing, { detailId: Number(refId), asked, memo })
  }
})
