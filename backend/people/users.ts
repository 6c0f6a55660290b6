// The people of a company as their colleagues see them.
import { userDisplayGet, userList, userValue } from '@/api/people/userApi'
import { positionList } from '@/api/production/outBatchApi'
import { listTenantUsers } from '@/api/sampleApi'
import { approverPicker } from '@/domain/approvals/review'
import type { Code } from '@/domain/options'
import { followerPicker } from '@/domain/office/problems/problem'
import { holderPicker } from '@/domain/people/role'
import {
  memberKind,
  staffPicker,
  userStatus,
  type TenantUser,
  type TenantUsers,
  type TenantUserSearch,
} from '@/domain/people/user'
import { runTasks } from '@/domain/samples/runs/run'
import { factoryOf } from '../partners/factories'
import { pageOf } from '../records'
import { Refusal } from '../refusal'
import { answerAccounts, byRecord, type Sent, toAll } from '../server'
import { accounts, members, type Member } from './accounts'
import { departments, posts } from './organizations'
import { codesHeldBy, roleNames } from './roles'
import type { Caller } from './sessions'

export const isPresent = ({ status }: Member) => status === userStatus.present

/** In place of those who have left stands their factory's own account, else their company's. */
export const successorsOf = (memberIds: number[]) => [...new Set(memberIds.map(successorOf))]

function successorOf(memberId: number) {
  const member = members.get(memberId)
  if (isPresent(member)) return memberId
  const accountOf = (tenantId?: number) =>
    members.find((each) => each.tenantId === tenantId && each.userType === memberKind.tenant && isPresent(each))
  const successor = accountOf(factoryOf({ member })) ?? accountOf(member.tenantId)
  return successor?.id ?? memberId
}

const asColleague =
  ({ may }: Caller) =>
  (member: Member): TenantUser => ({
    id: member.id,
    name: accounts.get(member.accountId).username,
    status: member.status,
    organization: departments.get(member.orgaId).text,
    orgaId: member.orgaId,
    positionName: member.position ? posts.get(member.position).name : '',
    role: roleNames(member),
    ...(may('salaryApply') && { phone: member.phonenum, idNo: member.idNo }),
  })

/** They work for the same factory, or both for the company itself. */
const areWorkmates = (caller: Caller) => (member: Member) => factoryOf({ member }) === factoryOf(caller)

/** Somebody who belongs, or belonged, to the caller's own people. */
export function workmateOf(id: string | number, caller: Caller) {
  const member = members.get(id)
  if (!areWorkmates(caller)(member)) throw new Refusal('只能选择本单位的人员')
  return member
}

/** Whom the caller can give work or applications to. */
export function takerOf(id: string | number, caller: Caller) {
  const member = workmateOf(id, caller)
  if (!isPresent(member)) throw new Refusal(`${accounts.get(member.accountId).username}已离职，请选择其他人员`)
  return member
}

/** Somebody of the caller's own company. */
export function colleagueOf(id: string | number, { member: caller }: Caller) {
  const member = members.get(id)
  if (member.tenantId !== caller?.tenantId) throw new Refusal('数据不存在')
  return member
}

/** The id of one, where somebody is named. */
export const workmateIn = (id: Code | null | undefined, caller: Caller) =>
  id ? workmateOf(id, caller).id : ('' as const)

/** A factory's people know each other, the company's also their factories' contacts. */
const knows = (caller: Caller) => (member: Member) =>
  member.tenantId === factoryOf(caller) || areWorkmates(caller)(member)

/** Somebody whom the caller's pickers offer. */
export function contactOf(id: string | number, caller: Caller) {
  const member = members.get(id)
  if (!knows(caller)(member)) throw new Refusal('数据不存在')
  return member
}

/** Several of them, joined by ",": their ids. */
export const colleaguesIn = (ids: string, caller: Caller, find = colleagueOf) =>
  ids
    .split(',')
    .filter(Boolean)
    .map((id) => find(id, caller).id)

/** Everybody whom the caller has to do with, unless he asks for a page or for some of them. */
function colleagues(
  { name = '', orgaId, position, currentPage, pageSize = '10000' }: Sent<TenantUserSearch>,
  caller: Caller,
): TenantUsers {
  const asked = position && position.split(',')
  const wanted = members
    .inOrder(knows(caller))
    .filter((each) => (!orgaId || each.orgaId === Number(orgaId)) && (!asked || asked.includes(String(each.position))))
    .map(asColleague(caller))
    .filter((each) => each.name.includes(name))
  return { commonUserVoList: pageOf(wanted, { currentPage, pageSize }).rows }
}

/** Whoever is to follow up a problem has to find and open it. */
export function canFollowProblems(member: Member) {
  const held = codesHeldBy(member)
  return held.has('problemRegister') && held.has('problemFollow')
}

/** Other pickers have been given no people of their own. */
const pickers: Record<string, (member: Member, caller: Caller) => boolean> = {
  [approverPicker]: () => true,
  [staffPicker]: () => true,
  [followerPicker]: canFollowProblems,
  [holderPicker]: ({ tenantId }, { member }) => tenantId === member?.tenantId,
  [runTasks.givePatterns.giveTo]: (member) => codesHeldBy(member).has('categoryPatternDesignerList'),
  [runTasks.giveSewing.giveTo]: (member) => codesHeldBy(member).has('categoryPatternMakerList'),
}

answerAccounts(
  userDisplayGet,
  ({ selectId }, caller) => {
    const isOffered = pickers[selectId]
    const isNear = selectId === holderPicker ? () => true : areWorkmates(caller)
    const people = isOffered ? members.all(isNear).filter((each) => isOffered(each, caller)) : []
    return people.map(({ id }) => id).join()
  },
  toAll,
)

answerAccounts(
  userValue,
  (_sent, { account: { loginName, username }, member }) => ({
    loginName,
    username,
    email: member?.email ?? '',
  }),
  byRecord,
)

answerAccounts(userList, colleagues, toAll)
answerAccounts(listTenantUsers, colleagues, toAll)

answerAccounts(
  positionList,
  ({ statusStr, position, positionNameAlike = '', ...paging }, caller) => {
    const post = position ? '跟单' : positionNameAlike
    const found = members
      .all((member) => knows(caller)(member) && statusStr.split(',').includes(String(member.status)))
      .map(asColleague(caller))
      .filter(({ positionName }) => positionName.includes(post))
    return pageOf(found, paging)
  },
  toAll,
)
