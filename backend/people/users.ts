// The people of a company as their colleagues see them.
import { positionList } from '@/api/outBatchApi'
import { listTenantUsers } from '@/api/sampleApi'
import { userDisplayGet, userList } from '@/api/userApi'
import type { TenantUser, TenantUsers, TenantUserSearch } from '@/domain/people/user'
import { pageOf } from '../records'
import { Refusal } from '../refusal'
import { answerAccounts, type Sent } from '../server'
import { accounts, members, type Member } from './accounts'
import { departments, positions } from './organizations'
import { roleNames } from './roles'
import type { Caller } from './sessions'

const asColleague = (member: Member): TenantUser => ({
  id: member.id,
  name: accounts.get(member.accountId).username,
  status: member.status,
  organization: departments.get(member.orgaId).text,
  orgaId: member.orgaId,
  positionName: member.position ? positions.get(member.position).name : '',
  role: roleNames(member),
  phone: member.phonenum,
  idNo: member.idNo,
})

/** Somebody of the caller's own company. */
export function colleagueOf(id: string | number, { member: caller }: Caller) {
  const member = members.get(id)
  if (member.tenantId !== caller?.tenantId) throw new Refusal('数据不存在')
  return member
}

/** Everybody of the caller's own company, unless he asks for a page or for some of them. */
function colleagues(
  { name = '', orgaId, position, currentPage, pageSize = '10000' }: Sent<TenantUserSearch>,
  { member: caller }: Caller,
): TenantUsers {
  const posts = position && position.split(',')
  const wanted = members
    .inOrder((each) => each.tenantId === caller?.tenantId)
    .filter((each) => (!orgaId || each.orgaId === Number(orgaId)) && (!posts || posts.includes(String(each.position))))
    .map(asColleague)
    .filter((each) => each.name.includes(name))
  return { commonUserVoList: pageOf(wanted, { currentPage, pageSize }).rows }
}

/** No picker has been given people of its own. */
answerAccounts(userDisplayGet, () => '')

answerAccounts(userList, colleagues)
answerAccounts(listTenantUsers, colleagues)

answerAccounts(positionList, ({ statusStr, position, positionNameAlike = '', ...paging }, { member: caller }) => {
  const post = position ? '跟单' : positionNameAlike
  const found = members
    .all(({ tenantId, status }) => tenantId === caller?.tenantId && statusStr.split(',').includes(String(status)))
    .map(asColleague)
    .filter(({ positionName }) => positionName.includes(post))
  return pageOf(found, paging)
})
