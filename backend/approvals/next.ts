// Who is next, at each station of the company. He finds it among his to-dos until it is somebody else's turn:
// tellNext(stations.assetRequest, request.id, '电脑 2台', caller)
import type { PermissionCode } from '@/config/functions'
import { handling, toDoStatus, toDoType } from '@/domain/approvals/toDo'
import { userStatus } from '@/domain/people/user'
import { company, factoryOf } from '../partners/factories'
import { members } from '../people/accounts'
import { codesHeldBy } from '../people/roles'
import type { Caller } from '../people/sessions'
import { endToDos, giveToDo, toDos } from './toDos'

export interface Station {
  /** What is passed on: a turn ends the one before it. */
  subject: string
  title: string
  /** Whoever holds it can take it on. Elsewhere somebody is named. */
  right?: PermissionCode
}

export const stations = {
  assetRequest: { subject: '资产申请', title: '资产申请待审核', right: 'assetApplyApproval' },
  assetLoan: { subject: '资产申请', title: '资产借还待审核', right: 'assetApplyBorrowApproval' },
  newOrder: { subject: '加工单', title: '有新的加工单', right: 'productionOrderList' },
  cutDone: { subject: '加工单', title: '裁床已完工，请跟进' },
  goodsBack: { subject: '退货单', title: '有返工退货，请签收', right: 'returnFactorySign' },
  purchase: { subject: '移交采购', title: '有款式移交采购', right: 'purchaserOrderList' },
  refusedNotice: { subject: '通知下单', title: '通知下单被拒绝，请另找处理人' },
} satisfies Record<string, Station>

/** The company's own people who may do something, or those of a factory. */
export const holdersOf = (right: PermissionCode, factoryId = company) =>
  members
    .all((member) => member.status === userStatus.present && factoryOf({ member }) === factoryId)
    .filter((member) => codesHeldBy(member).has(right))
    .map(({ id }) => id)

/** It is nobody's turn any more. */
export function endTurn({ subject }: Station, refId: number, { member }: Caller) {
  const open = toDos.all((each) => each.content2 === subject && each.refId === refId && each.status === toDoStatus.open)
  endToDos(open, toDoStatus.done, member!.id)
}

/** One of them does it for all. Whoever passes it on knows already. */
export function tellNext(
  station: Station,
  refId: number,
  content1: string,
  caller: Caller,
  people = station.right ? holdersOf(station.right) : [],
) {
  endTurn(station, refId, caller)
  const { subject, title } = station
  const { id: userId } = caller.member!
  giveToDo(
    people.filter((id) => id !== userId),
    { userId, title, content1, type: toDoType.personal, content2: subject, refId, handleType: handling.oneForAll },
  )
}
