// Factories confirm the materials and the packaging that were issued to them.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { factoryReceipts, type IssuedMaterial, type OutLine } from '@/domain/warehouse/outOrders/outLine'
import { outTypes, type OutType } from '@/domain/warehouse/outOrders/outOrder'
import { factoryNamed, factoryOf, seesFactory } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { orders } from '../../production/orders/orders'
import { Refusal } from '../../refusal'
import { answerPartners } from '../../server'
import { purchaseLines } from '../purchases/purchases'
import { bookings } from '../stock/stock'
import { thingOf } from '../things'
import { tellOfMaterials } from './materialTurns'
import { isIssued, issuedLots, orderOf, outLines } from './outOrders'

/**
 * The assertion needs an order that names a production order: issuedTo has filtered by that
 * number, while confirm takes whatever lines are named to it.
 */
const productionOf = (line: OutLine) => orders.get(orderOf(line).productionOrderId!)

function issuedMaterial(line: OutLine): IssuedMaterial {
  // Some things have neither part nor colour, and the list wants strings. A part named on the
  // purchase line goes before the thing's own, and an empty one falls through to it. The time is
  // read from the first booking, so issuedTo must drop lines that aren't issued before it maps.
  const { code, unit, part = '', color = '' } = thingOf(line)
  return {
    id: line.id,
    templateName: code,
    materialName: code,
    part: (line.detailId && purchaseLines.get(line.detailId).part) || part,
    color,
    unit,
    outSourceNumber: sumBy(issuedLots(line), 'quantity'),
    createTime: bookings.get(line.bookingIds[0]).createTime,
    receiveStatus: line.receivedBy ? factoryReceipts.received : factoryReceipts.waiting,
  }
}

const issuedTo = (productionOrderId: string, type: OutType, caller: Caller) => {
  // Whoever may not see the factory gets an empty list, not a refusal.
  if (!seesFactory(caller, orders.get(productionOrderId).factoryId)) return []
  return outLines
    .all((line) => isIssued(line) && orderOf(line).type === type)
    .filter((line) => orderOf(line).productionOrderId === Number(productionOrderId))
    .reverse()
    .map(issuedMaterial)
}

answerPartners(
  api.receiveMajorsList,
  ({ productionOrderId }, caller) => issuedTo(productionOrderId, outTypes.putOut, caller),
  'outMajorsReceive',
)
answerPartners(
  api.receiveMaterial,
  ({ id }, caller) => issuedTo(id, outTypes.packagingPutOut, caller),
  'outMaterialConfirmReceive',
)

const confirm = ({ ids }: { ids: string }, caller: Caller) => {
  // Both checks cover every line before the first is marked, so one wrong line refuses the whole
  // choice and leaves nothing half received.
  const lines = outLines.named(ids)
  if (!lines.every((line) => isIssued(line) && seesFactory(caller, productionOf(line).factoryId)))
    throw new Refusal('请选择已出库的物料')
  if (lines.some(({ receivedBy }) => receivedBy)) throw new Refusal('请选择未接收的物料')
  // The name is also the mark of receipt: once it is set, revokeIssues refuses the line and
  // tellOfMaterials no longer counts it as due.
  lines.forEach((line) => (line.receivedBy = factoryNamed(factoryOf(caller)!)))
  // Comes after the marking, because the turns are worked out from receivedBy. The Set tells of
  // each production order once, however many of its lines were confirmed.
  new Set(lines.map(productionOf)).forEach((order) => tellOfMaterials(order, caller))
}

answerPartners(api.receive, confirm, 'outMajorsReceive')
answerPartners(api.confirmReceive, confirm, 'outMaterialConfirmReceive')
