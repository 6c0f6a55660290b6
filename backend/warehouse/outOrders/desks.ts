// Each kind of goods goes out over a desk of its own, whose buttons have rights of their own.
import type { PermissionCode } from '@/config/functions'
import type { Id } from '@/domain/id'
import { goodsFamilies, type GoodsFamily } from '@/domain/warehouse/goods'
import { auditStatuses, outTypes, type OutOrder, type OutType } from '@/domain/warehouse/outOrders/outOrder'
import { outRules } from '@/domain/warehouse/outOrders/outRules'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { demand } from '../../server'
import { outLines, outOrders } from './outOrders'

type Act = 'check' | 'cancelCheck' | 'delete' | 'save' | 'issue' | 'revoke'

/** What a desk's button needs; the desk itself where nothing is named. */
const desks: Record<GoodsFamily, { desk: PermissionCode } & Partial<Record<Act, PermissionCode>>> = {
  [goodsFamilies.materials]: {
    desk: 'majorsOut',
    check: 'materialOutOrderCheck',
    cancelCheck: 'materialOutOrderCancelCheck',
  },
  [goodsFamilies.packaging]: {
    desk: 'materielCheckout',
    check: 'materialOutOrderCheck',
    cancelCheck: 'materialOutOrderCancelCheck',
    delete: 'materialOutOrderDelete',
    issue: 'outCommonMaterialConfirm',
  },
  [goodsFamilies.garments]: {
    desk: 'productCheckout',
    check: 'outOrderCheck',
    cancelCheck: 'outOrderCancelCheck',
    delete: 'outOrderDelete',
    save: 'outDetailProductSave',
    issue: 'outDetailProductConfirmOut',
    revoke: 'outOrderRevokeProduct',
  },
}

const returns: Partial<Record<Act, PermissionCode>> = { save: 'outDetailAdd', issue: 'outDetailConfirm' }

/** Whatever the action is called, the type of the order tells what it needs. */
export function demandDesk(caller: Caller, type: OutType, act?: Act) {
  const { desk, ...rights } = desks[outRules[type].goods]
  const ofReturn = type === outTypes.garmentReturn && act && returns[act]
  demand(caller, ofReturn || (act && rights[act]) || desk)
}

/** An order on which the caller may act so, as long as it stands. */
export function orderFor(caller: Caller, id: Id, act?: Act) {
  const order = outOrders.get(id)
  demandDesk(caller, order.type, act)
  if (order.status === auditStatuses.deleted) throw new Refusal('出库单已删除')
  if (act === 'issue' && outRules[order.type].needsAudit && order.status !== auditStatuses.audited)
    throw new Refusal('请先审核出库单')
  return order
}

export const auditAnew = (order: OutOrder) =>
  Object.assign(order, { status: auditStatuses.toAudit, examineUserName: '', examineTime: '' })

/** The same for a line. */
export function lineFor(caller: Caller, id: Id, act: Act) {
  const line = outLines.get(id)
  orderFor(caller, line.outOrderId, act)
  return line
}
