// The ways into a company, and into its PC client.
import { review } from '@/api/userAdminApi'
import { bindOrganization, customerApply, customerScanForInfo } from '@/api/userApi'
import { invitationCode } from '@/domain/codes/linkCodes'
import { toDos } from '../approvals/toDos'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { offerCodes } from '../scannable'
import { answerAccounts } from '../server'
import { now } from '../time'
import { accounts, members, newMember, tenants } from './accounts'
import { departments } from './organizations'
import { tellMember } from './sessions'

export interface JoinRequest {
  id: number
  accountId: number
  tenantId: number
  /** 0 open, 1 agreed, 2 refused. */
  status: 0 | 1 | 2
}

export const joinRequests = new Records<JoinRequest>()

/** Every administrator of the company gets a to-do. */
answerAccounts(customerApply, ({ tenantId }, { account, member }) => {
  const tenant = tenants.get(tenantId)
  if (member) throw new Refusal('您已加入公司')
  if (joinRequests.find((each) => each.accountId === account.id && each.tenantId === tenant.id && !each.status))
    throw new Refusal('您已申请过，请耐心等待公司审核')
  const request = joinRequests.add({ accountId: account.id, tenantId: tenant.id, status: 0 })
  for (const { id: toUserId } of members.all((each) => each.tenantId === tenant.id && each.userType === 1)) {
    toDos.add({
      toUserId,
      title: `${account.username}申请加入公司`,
      content1: `手机号：${account.loginName}`,
      type: 1,
      refId: request.id,
      status: 0,
      createTime: now(),
    })
    tellMember(toUserId, { type: '0002' })
  }
})

/** One administrator decides for all; who is let in begins without a role. */
answerAccounts(review, ({ id, status }, { member }) => {
  const asked = toDos.all((each) => each.type === 1 && each.refId === Number(id) && each.status === 0)
  if (!asked.some(({ toUserId }) => toUserId === member?.id)) throw new Refusal('该申请已处理')
  const request = joinRequests.get(id)
  request.status = status === '1' ? 1 : 2
  for (const toDo of asked) {
    toDo.status = request.status
    tellMember(toDo.toUserId, { type: '0002' })
  }
  if (request.status === 1) letIn(request)
})

function letIn({ accountId, tenantId }: JoinRequest) {
  const former = members.find((each) => each.accountId === accountId && each.tenantId === tenantId)
  const company = departments.find((each) => each.tenantId === tenantId && each.parentId === 0)!
  const { id } = former
    ? Object.assign(former, { status: 0, roleIds: [] })
    : members.add(newMember(accountId, tenantId, company.id, { phonenum: accounts.get(accountId).loginName }))
  tellMember(id, { type: '0001' })
}

answerAccounts(bindOrganization, ({ orgaId }, { member }) => {
  if (!member || departments.get(orgaId).tenantId !== member.tenantId) throw new Refusal('该机构不属于您的公司')
  member.orgaId = Number(orgaId)
})

/** PCs that wait for somebody's phone, by the key in the code that they show. */
export const waitingPcs = new Records<{ id: number; key: string; loggedIn?: string }>(() => [{ key: 'pc-7Q2M' }])

/** The PC gets the account of whoever scans, whatever name the phone sends. */
answerAccounts(customerScanForInfo, ({ key }, { account }) => {
  const pc = waitingPcs.find((each) => each.key === key && !each.loggedIn)
  if (!pc) throw new Refusal('二维码已失效，请刷新后重试')
  pc.loggedIn = account.loginName
})

offerCodes(() => [
  ...tenants.all().map(({ id, name }) => ({
    title: `邀请码 ${name}`,
    text: invitationCode({ type: 1, tenantId: id, userId: '' }),
  })),
  ...waitingPcs
    .all(({ loggedIn }) => !loggedIn)
    .map(({ key }) => ({ title: '电脑端登录', text: `type=login&key=${key}` })),
])
