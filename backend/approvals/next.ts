// Who is next, at each station of the company. He finds it among his to-dos until it is somebody else's turn:
// tellNext(stations.assetRequest, request.id, '电脑 2台', caller)
import type { PermissionCode } from '@/config/functions'
import { handling, toDoStatus, toDoType } from '@/domain/approvals/toDo'
import type { WorkRight } from '@/domain/approvals/workplaces'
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
  /** By which the work is done that ends the turn. Without one, people tick it off. */
  right?: WorkRight
}

export const stations = {
  assetRequest: { subject: '资产申请', title: '资产申请待审核', right: 'assetApplyApproval' },
  assetLoan: { subject: '资产申请', title: '资产借还待审核', right: 'assetApplyBorrowApproval' },
  newOrder: { subject: '加工单', title: '有新的加工单' },
  cutDone: { subject: '加工单', title: '裁床已完工，请跟进' },
  bundlesToCome: { subject: '车间接收', title: '有裁片待接收' },
  skusToCome: { subject: '尾部接收', title: '有Sku待接收' },
  recount: { subject: '交货单', title: '收货数量有差异，请复核', right: 'factoryDelivery' },
  recounted: { subject: '交货单', title: '工厂已复核收货数量' },
  goodsBack: { subject: '退货单', title: '有返工退货，请签收', right: 'returnFactorySign' },
  purchase: { subject: '移交采购', title: '有款式移交采购' },
  handedGarment: { subject: '样衣', title: '有样衣转交给您，请到“我的样衣”接收' },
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
  const open = toDos.all((each) => each.subject === subject && each.refId === refId && each.status === toDoStatus.open)
  endToDos(open, toDoStatus.done, member!.id)
}

/** One of them does it for all: whoever holds the right, unless people are named. Whoever passes it on knows already. */
export function tellNext(
  station: Station,
  refId: number,
  content1: string,
  caller: Caller,
  people = station.right ? holdersOf(station.right) : [],
) {
  endTurn(station, refId, caller)
  const { subject, title, right } = station
  const { id: userId } = caller.member!
  giveToDo(
    people.filter((id) => id !== userId),
    {
      userId,
      title,
      content1,
      type: toDoType.personal,
      subject,
      content2: right,
      refId,
      handleType: handling.oneForAll,
    },
  )
}
