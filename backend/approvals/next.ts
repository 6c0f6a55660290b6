// Who is next, at each station of the company. He finds it among his to-dos until it is somebody else's turn:
// tellNext(stations.purchase, style.id, 'JY2044-Q 衬衫', caller)
import type { PermissionCode } from '@/config/functions'
import { handling, toDoStatus, toDoType } from '@/domain/approvals/toDo'
import { followUp } from '@/domain/approvals/toDoCard'
import type { WorkRight } from '@/domain/approvals/workplaces'
import { userStatus } from '@/domain/people/user'
import { company, factoryOf } from '../partners/factories'
import { members } from '../people/accounts'
import { codesHeldBy } from '../people/roles'
import { endToDos, giveToDo, groupOf, passToDo, toDos } from './toDos'

export interface Station {
  /** What is passed on: a turn ends the one before it. */
  subject: string
  title: string
  /** By which the work is done that ends the turn. Without one, people tick it off. */
  right?: WorkRight
  /** Of the page where that is done. */
  tab?: number
}

export const stations = {
  newOrder: { subject: '加工单', title: '有新的加工单', right: 'productionOrderList' },
  cutDone: { subject: '加工单', title: '裁床已完工，请跟进', right: 'productionFollowList' },
  calledOff: { subject: '外发作废', title: '采购单已作废，请确认是否停止生产', right: 'productionOrderList' },
  materialsToIssue: { subject: '物料出库', title: '有物料待出库', right: 'majorsOut' },
  materialsDeleted: {
    subject: '物料出库单删除',
    title: '物料出库单已删除，请确认物料从哪里来',
    right: 'productionOrderList',
  },
  materialsToConfirm: { subject: '物料接收', title: '有物料待接收', right: 'outMajorsReceive' },
  packagingToConfirm: { subject: '包材接收', title: '有包材待接收', right: 'outMaterialConfirmReceive' },
  bundlesToCome: { subject: '车间接收', title: '有裁片待接收', right: 'productionOrderList', tab: 1 },
  skusToCome: { subject: '尾部接收', title: '有Sku待接收', right: 'productionOrderList', tab: 2 },
  deliveryBooked: { subject: '预约收货', title: '有交货单待同意', right: 'agreeDelivery' },
  deliveryToCome: { subject: '交货单', title: '有交货单待收货', right: 'deliveryReceiveWorkbench' },
  stockToCome: { subject: '生产入库', title: '有成品待入库', right: 'productionReceiptByOrder' },
  recount: { subject: '交货单', title: '收货数量有差异，请复核', right: 'productionDeliveryDetail' },
  recounted: { subject: '交货单', title: '工厂已复核收货数量', right: 'deliveryReceiveWorkbench' },
  goodsBack: { subject: '退货单', title: '有返工退货，请签收', right: 'returnFactorySign', tab: 2 },
  defectsFound: { subject: '发现次品', title: '有次品待确认', right: 'deliveryInferiorNeedConfirm' },
  defects: { subject: '次品确认', title: '有次品待确认', right: 'factoryInferiorList', tab: 3 },
  defectsRefused: { subject: '次品确认', title: '工厂不同意次品数量', right: 'deliveryInferiorListAll' },
  defectsConfirmed: { subject: '次品处理', title: '次品已确认，请确认处理结果', right: 'deliveryInferiorNeedEntry' },
  defectsToCome: { subject: '次品入库', title: '有次品待入库', right: 'deliveryInferiorNeedEntry' },
  reworkGiven: { subject: '返工分配', title: '有返工分配给您', right: 'qcRework' },
  lostPieces: { subject: '丢件', title: '跟进丢件', right: 'lostItemManagement' },
  feesToCheck: { subject: '次品扣款', title: '次品已转合格或返工，请核对工厂费用' },
  sampleDesign: { subject: '产前版', title: '产前版待设计审核', right: 'preProductionCategoryDesignExamine' },
  sampleConfirmation: { subject: '产前版', title: '产前版待终审确认', right: 'preProductionCategoryFinalExamine' },
  newFee: { subject: '加工厂其他费用', title: '加工厂其他费用待生产审核', right: 'extraFeeProduceExamine' },
  producedFee: {
    subject: '加工厂其他费用',
    title: '加工厂其他费用待人事、财务审核',
    right: 'extraFeePersonnelExamine',
  },
  newcomer: { subject: '新同事', title: '有新同事加入，请分配机构和角色', right: 'userBusinessAddOrUpdate' },
  purchase: { subject: '移交采购', title: '有款式移交采购' },
  handedGarment: { subject: '样衣', title: '有样衣转交给您', right: 'sampleClothesSelfListRec', tab: 1 },
  samplesToHandBack: { subject: '样衣交还', title: '归还申请未通过，请把已收到的样衣交还借用人' },
  billedGoodsBack: { subject: '采购退货', title: '已开财务单据的货物已退回供应商，请核对付款' },
  overpaid: { subject: followUp, title: '已付工资的件数减少了，下次结算查件数时会自动扣除' },
  newAssets: { subject: '资产登记', title: '资产已采购，请登记到资产列表', right: 'assetAdd' },
  refused: { subject: '拒绝', title: '待办被拒绝，请另找处理人' },
} satisfies Record<string, Station>

/** The company's own people who may do something, or those of a factory. */
export const holdersOf = (right: PermissionCode, factoryId = company) =>
  members
    .all((member) => member.status === userStatus.present && factoryOf({ member }) === factoryId)
    .filter((member) => codesHeldBy(member).has(right))
    .map(({ id }) => id)

/** Who passes something on; 0 where nobody does. */
export interface Giver {
  member?: { id: number }
}

export const nobody: Giver = { member: { id: 0 } }

type Subject = Pick<Station, 'subject'>

export const openTurns = ({ subject }: Subject, refId: number) =>
  toDos.all((each) => each.subject === subject && each.refId === refId && each.status === toDoStatus.open)

/** It is nobody's turn any more. */
export const endTurn = (station: Subject, refId: number, { member }: Giver) =>
  endToDos(openTurns(station, refId), toDoStatus.done, member!.id)

/** What waits is called something else now. */
export const renameTurn = (station: Subject, refId: number, from: string, to: string) =>
  openTurns(station, refId).forEach((toDo) => (toDo.content1 = toDo.content1?.replace(from, to)))

/** None of those who got it last does it. */
export function wasRefused({ subject }: Station, refId: number) {
  const last = toDos.find((each) => each.subject === subject && each.refId === refId)
  return !!last && groupOf(last).every(({ status }) => status === toDoStatus.refused)
}

/** One of them does it for all: whoever holds the right, unless people are named. It may be who passes it on. */
export function tellNext(station: Station, refId: number, content1: string, caller: Giver, named?: number[]) {
  endTurn(station, refId, caller)
  tellToo(station, refId, content1, caller, named)
}

/** The same turn is also that of others, who find the work elsewhere. */
export function tellToo(station: Station, refId: number, content1: string, caller: Giver, named?: number[]) {
  const { subject, title, right, tab } = station
  giveToDo(named ?? (right ? holdersOf(right) : []), {
    userId: caller.member!.id,
    title,
    content1,
    type: toDoType.personal,
    subject,
    content2: tab ? `${right},${tab}` : (right ?? subject),
    refId,
    handleType: handling.oneForAll,
    heldBy: named ? undefined : right,
  })
}

/** It is their turn as long as something is due. Who has heard of it isn't told again: his to-do says what holds now. */
export function keepTurn(
  station: Station,
  refId: number,
  isDue: boolean,
  content1: string,
  caller: Giver,
  named?: number[],
) {
  const told = openTurns(station, refId).filter(({ title }) => title === station.title)
  if (!isDue) endTurn(station, refId, caller)
  else if (told.length) told.forEach((toDo) => (toDo.content1 = content1))
  else tellNext(station, refId, content1, caller, named)
}

/** Rights have changed: what waits for all who hold one waits for those who hold it now. */
export function passTurnsOn() {
  const open = toDos.all(({ heldBy, status }) => !!heldBy && status === toDoStatus.open)
  for (const group of new Set(open.map((toDo) => toDo.group))) {
    const had = open.filter((toDo) => toDo.group === group)
    const holders = holdersOf(had[0].heldBy!)
    if (holders.length) passToDo(had, holders, 0)
  }
}
