// The people of a company as its administrators keep them.
import { updatePassword } from '@/api/people/authApi'
import {
  roleGetMsgUserAdd,
  RoleGetMsgUserBatchDeleteUser,
  roleGetMsgUserUpdateUser,
  userList,
  userReEntry,
} from '@/api/people/userAdminApi'
import { isOwnAccount } from '@/domain/people/login'
import { bracketed } from '@/domain/people/role'
import { userStatus, type User, type UserFields } from '@/domain/people/user'
import { passWorkOn } from '../approvals/approvedWork'
import { pageOf } from '../records'
import { Refusal } from '../refusal'
import { isAmong } from '../search'
import { answerAccounts, type Sent } from '../server'
import { accounts, keepsLogin, memberOf, members, nameOf, newMember, type Member } from './accounts'
import { announce, isNewcomer } from './joining'
import { leave, takeUpAgain } from './leaving'
import { changePassword, checkIdentity, register } from './login/registration'
import { departments, isWithinDepartment } from './organizations'
import { saveAccount } from './payeeAccounts'
import { chosenRoles, reaches } from './roleGiving'
import { rolesToGive } from './roleKeeping'
import { roleNames } from './roles'
import { endSessionsOf, type Caller } from './sessions'
import { colleagueOf } from './users'

/**
 * Joins a member with his account into one row. The order matters: the spread brings the member's
 * id, which the account's id then replaces, while userId keeps the member's.
 */
const asUser = (member: Member): User => {
  const { id, loginName, username, type } = accounts.get(member.accountId)
  return {
    ...member,
    id,
    userId: member.id,
    loginName,
    username,
    type,
    orgAbr: departments.get(member.orgaId).text,
    roles: bracketed(member.roleIds),
    roleName: roleNames(member),
    manageRoleIds: member.manageRoleIds.join(','),
    num: member.identifer,
  }
}

answerAccounts(
  userList,
  ({ userName, loginName, roleName, position, orgAbr, identifer, statusStr, orgaId, ...paging }, { member }) => {
    // The search words are renamed to the fields of a row, so that one loop can compare them all.
    // An empty word matches everybody, because every string includes "".
    const words = { username: userName, loginName, roleName, orgAbr, identifer }
    const names = Object.keys(words) as (keyof typeof words)[]
    // Rows are built before filtering, since names of roles and departments exist only in the
    // finished row, not in the stored member.
    const found = members
      .all((each) => each.tenantId === member?.tenantId)
      .map(asUser)
      .filter(
        (each) =>
          names.every((name) => each[name].includes(words[name])) &&
          (!position || each.position === Number(position)) &&
          isWithinDepartment(orgaId, each.orgaId) &&
          isAmong(statusStr, each.status),
      )
    return pageOf(found, paging)
  },
  'systemUser',
)

/** What administrators type in. All else that a phone sends along has an action of its own, or none. */
function typedFields(sent: Sent<UserFields>, { member }: Caller) {
  // Fields are picked one by one, so a status, company or list of roles sent along never reaches
  // the member.
  const { orgaId, position, phonenum, email, description, payAccountName, identifer } = sent
  if (departments.get(orgaId).tenantId !== member!.tenantId) throw new Refusal('该机构不属于您的公司')
  // Ids may come as text and are stored as numbers. A position that is empty, 0 or not a number
  // becomes ''.
  return {
    orgaId: Number(orgaId),
    position: Number(position) || ('' as const),
    phonenum,
    email,
    description,
    payAccountName,
    identifer,
  }
}

answerAccounts(
  roleGetMsgUserAdd,
  (sent, caller) => {
    // Department and roles are checked before register, so a refusal here leaves no account
    // without a member.
    const fields = { ...typedFields(sent, caller), roleIds: chosenRoles(sent.roles, [], caller) }
    const { id } = register(sent)
    const member = members.add(newMember(id, caller.member!.tenantId, fields.orgaId, fields))
    // An empty or missing list is read as "[]", as JSON.parse would throw on "". The payee
    // accounts need the new member's id, so they come last.
    for (const account of JSON.parse(sent.accountStr || '[]')) saveAccount(member.id, { ...account, id: '' })
  },
  'userAdd',
)

/** By such a department somebody speaks for the factory. Only newcomers can turn out to be its people. */
function refuseGivingAway(member: Member, orgaId: number) {
  const isFactorys = (id: number) => departments.get(id).factoryId !== undefined
  // All three conditions must hold. A worker of the company's workshop is refused for department
  // 15, while somebody already in a factory's department may move to another.
  if (isFactorys(orgaId) && !isFactorys(member.orgaId) && !isNewcomer(member))
    throw new Refusal(`${nameOf(member.id)}是本公司人员，不能调到加工厂的机构`)
}

/**
 * Shared by the update and the password change, which both depend on keepsLogin.
 */
const loginIsHis = '该用户已离开本公司，不能修改其登录账号'
const loginIsOwned = '公司账号的登录手机号只能由本人修改'
const loginIsBeyond = '该用户有您没有的权限，请由公司账号修改其登录手机号'

answerAccounts(
  roleGetMsgUserUpdateUser,
  ({ id, info }, caller) => {
    const member = colleagueOf(id, caller)
    const account = accounts.get(member.accountId)
    const sent: Sent<UserFields> = JSON.parse(info)
    // Every check stands before the first Object.assign, so a refused update changes neither
    // account nor member.
    const fields = typedFields(sent, caller)
    refuseGivingAway(member, fields.orgaId)
    const { loginName, username } = sent
    // Compares accounts, not members: whoever edits himself passes, and so does an edit that
    // leaves the telephone as it is.
    if (account.id !== caller.account.id && loginName !== account.loginName) {
      if (isOwnAccount(account)) throw new Refusal(loginIsOwned)
      if (!reaches(member, caller)) throw new Refusal(loginIsBeyond)
    }
    // Where the login is no longer this company's to change, the other fields can still be saved,
    // provided that telephone and name come back unchanged.
    if (keepsLogin(member)) {
      checkIdentity(sent, account)
      Object.assign(account, { loginName, username })
    } else if (loginName !== account.loginName || username !== account.username) throw new Refusal(loginIsHis)
    Object.assign(member, fields)
  },
  'userUpdate',
)

answerAccounts(
  updatePassword,
  ({ id, oldpwd, password }, caller) => {
    const account = accounts.get(id)
    // The id sent here is the account's, so the member is looked up through it, and only within
    // the caller's company.
    const member = members.find((each) => each.accountId === account.id && each.tenantId === caller.member?.tenantId)
    if (!member) throw new Refusal('数据不存在')
    if (!keepsLogin(member)) throw new Refusal(loginIsHis)
    if (account.password !== oldpwd) throw new Refusal('旧密码错误')
    return changePassword(account, password)
  },
  'userUpdatePassword',
)

answerAccounts(
  RoleGetMsgUserBatchDeleteUser,
  ({ ids }, caller) => {
    const member = colleagueOf(ids, caller)
    if (isOwnAccount(accounts.get(member.accountId))) throw new Refusal('租户用户不可设置离职')
    // Has to be asked before leave, which changes the member it judges by.
    const loggedIn = keepsLogin(member)
    leave(member)
    // Sessions belong to the account. If it no longer logs in through this member, ending them
    // would throw the person out elsewhere.
    if (loggedIn) endSessionsOf(member.accountId)
  },
  'userBatchDelete',
)

/** Of his former roles he gets back those that the caller may give. */
answerAccounts(
  userReEntry,
  ({ userId }, caller) => {
    const member = colleagueOf(userId, caller)
    if (member.status !== userStatus.left) throw new Refusal('该用户未离职，请刷新后重试')
    // An account may have no current member, or this very one; any other means that he works
    // elsewhere by now.
    if (![undefined, member].includes(memberOf(member.accountId))) throw new Refusal('该用户已加入其他公司')
    if (accounts.get(member.accountId).cancelled) throw new Refusal('该用户已注销账号')
    member.status = userStatus.present
    const offered = rolesToGive(caller).map(({ id }) => id)
    const { roleIds, manageRoleIds } = member
    member.roleIds = roleIds.filter((id) => offered.includes(id))
    member.manageRoleIds = manageRoleIds.filter((id) => offered.includes(id))
    // Only a lost role is announced: [3, 1] cut to [3] is, an unchanged list is not. The old list
    // is still at hand because filter made a new one.
    if (member.roleIds.length < roleIds.length) announce(member)
    passWorkOn()
    takeUpAgain(member, caller)
  },
  'userReEntry',
)
