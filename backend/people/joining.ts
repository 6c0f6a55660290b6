// The ways into a company, and into its PC client.
import { review } from '@/api/people/userAdminApi'
import { bindOrganization, customerApply, customerScanForInfo } from '@/api/people/userApi'
import { handling, toDoStatus, toDoType, type ToDoStatus } from '@/domain/approvals/toDo'
import { invitationCode } from '@/domain/codes/linkCodes'
import { isSameCode } from '@/domain/options'
import { noticeType } from '@/domain/people/serverNotice'
import { memberKind, userStatus } from '@/domain/people/user'
import { holdersOf, stations, tellNext } from '../approvals/next'
import { endToDos, giveToDo, toDos } from '../approvals/toDos'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { offerCodes } from '../scannable'
import { answerAccounts, byRecord } from '../server'
import { accounts, memberOf, members, nameOf, newMember, tenants, type Member } from './accounts'
import { departments } from './organizations'
import { tellMember } from './sessions'

interface JoinRequest {
  id: number
  accountId: number
  tenantId: number
  status: ToDoStatus
}

export const joinRequests = new Records<JoinRequest>()

/** Whoever can add people to the company gets a to-do. */
answerAccounts(
  customerApply,
  ({ tenantId }, { account, member }) => {
    const tenant = tenants.get(tenantId)
    if (member) throw new Refusal('您已加入公司')
    if (joinRequests.find((each) => each.accountId === account.id && each.tenantId === tenant.id && !each.status))
      throw new Refusal('您已申请过，请耐心等待公司审核')
    const request = joinRequests.add({ accountId: account.id, tenantId: tenant.id, status: toDoStatus.open })
    giveToDo(holdersOf('userAdd', tenant.id), {
      title: `${account.username}申请加入公司`,
      content1: `手机号：${account.loginName}`,
      type: toDoType.joining,
      refId: request.id,
      handleType: handling.oneForAll,
    })
  },
  byRecord,
)

/** One administrator decides for all; who is let in begins without a role. */
answerAccounts(
  review,
  ({ id, status }, { member }) => {
    const asked = toDos.all(
      (each) => each.type === toDoType.joining && each.refId === Number(id) && each.status === toDoStatus.open,
    )
    if (!asked.some(({ toUserId }) => toUserId === member?.id)) throw new Refusal('该申请已处理')
    const request = joinRequests.get(id)
    const agrees = isSameCode(status, toDoStatus.done)
    if (agrees && memberOf(request.accountId)) throw new Refusal('该用户已加入其他公司')
    if (agrees && accounts.get(request.accountId).cancelled) throw new Refusal('该用户已注销账号')
    request.status = agrees ? toDoStatus.done : toDoStatus.refused
    endToDos(asked, request.status, member!.id)
    if (request.status === toDoStatus.done) letIn(request)
  },
  byRecord,
)

function letIn({ accountId, tenantId }: JoinRequest) {
  const former = members.find((each) => each.accountId === accountId && each.tenantId === tenantId)
  const company = departments.find((each) => each.tenantId === tenantId && each.parentId === 0)!
  const { id } = former
    ? Object.assign(former, { status: userStatus.present, roleIds: [], manageRoleIds: [] })
    : members.add(newMember(accountId, tenantId, company.id, { phonenum: accounts.get(accountId).loginName }))
  tellMember(id, { type: noticeType.newRights })
  announce(members.get(id))
}

/** Somebody is to give him his department and roles. */
export const announce = (member: Member) =>
  tellNext(
    stations.newcomer,
    member.id,
    nameOf(member.id),
    { member },
    holdersOf(stations.newcomer.right, member.tenantId),
  )

/** He hasn't been given a department yet. */
export const isNewcomer = ({ orgaId, userType }: Member) =>
  !departments.get(orgaId).parentId && userType !== memberKind.tenant

/** A code brings newcomers into a department that has given one out. All else is up to an administrator. */
answerAccounts(
  bindOrganization,
  ({ orgaId }, { member }) => {
    if (!member || departments.get(orgaId).tenantId !== member.tenantId) throw new Refusal('该机构不属于您的公司')
    if (!isNewcomer(member)) throw new Refusal(`您已属于${departments.get(member.orgaId).text}，调换部门请联系管理员`)
    if (!departments.get(orgaId).isOpen) throw new Refusal('该部门没有开放加入，请联系管理员')
    member.orgaId = Number(orgaId)
  },
  byRecord,
)

/** PCs that wait for somebody's phone, by the key in the code that they show. */
export const waitingPcs = new Records<{ id: number; key: string; loggedIn?: string }>(() => [{ key: 'pc-7Q2M' }])

/** The PC gets the account of whoever scans, whatever name the phone sends. */
answerAccounts(
  customerScanForInfo,
  ({ key }, { account }) => {
    const pc = waitingPcs.find((each) => each.key === key && !each.loggedIn)
    if (!pc) throw new Refusal('二维码已失效，请刷新后重试')
    pc.loggedIn = account.loginName
  },
  byRecord,
)

offerCodes(() => [
  ...tenants.all().map(({ id, name }) => ({
    title: `邀请码 ${name}`,
    text: invitationCode({ type: 1, tenantId: id, userId: '' }),
  })),
  ...departments
    .all(({ isOpen }) => !!isOpen)
    .map(({ id, text }) => ({
      title: `部门邀请码 ${text}`,
      text: `type=join&oId=${id}`,
    })),
  ...waitingPcs
    .all(({ loggedIn }) => !loggedIn)
    .map(({ key }) => ({ title: '电脑端登录', text: `type=login&key=${key}` })),
])
