// Administrators keep their company's roles and grant them functions.
import {
  roleAdd,
  roleCheckIsNameExist,
  roleCopy,
  roleDeleteRoleByIds,
  roleGetMsgFunctionFindRoleFunction,
  RoleGetMsgUserBusinessAdd,
  RoleGetMsgUserBusinessUpdate,
  roleList,
  roleUpdate,
  userBusinessBatchCancel,
  userBusinessBatchUpdate,
} from '@/api/people/userAdminApi'
import { functionRights } from '@/config/functions/rights'
import { idsIn, type GrantLink, type RoleFields } from '@/domain/people/role'
import { noticeType } from '@/domain/people/serverNotice'
import { memberKind } from '@/domain/people/user'
import { passWorkOn } from '../approvals/approvedWork'
import { company } from '../partners/factories'
import { pageOf } from '../records'
import { Refusal } from '../refusal'
import { answerAccounts, toAll } from '../server'
import { accounts, members, type Member } from './accounts'
import { factoryAdministrator } from './demoRoles/workshop'
import { codeOf, functionNames, functionTree, menuWithin } from './functions'
import { roles, type StoredRole } from './roles'
import { tellMember, type Caller } from './sessions'

/** A role of the caller's own company. */
export function roleOf(id: string | number, { member }: Caller) {
  // Handlers that take a role's id from the caller look it up here, so the comparison of companies
  // isn't repeated in each. A caller without a company is refused too.
  const role = roles.get(id)
  if (role.tenantId !== member?.tenantId) throw new Refusal('数据不存在')
  return role
}

/** Nobody changes his own rights. */
function roleOfOthers(id: string | number, caller: Caller) {
  // For changes to rights and for deletion. Renaming uses plain `roleOf`, as it leaves the rights
  // alone.
  const role = roleOf(id, caller)
  if (caller.member?.roleIds.includes(role.id)) throw new Refusal('不能修改自己的角色权限')
  return role
}

/** The company's own accounts may do and give everything. */
const isOwnAccount = ({ member }: Pick<Caller, 'member'>) => member!.userType !== memberKind.ordinary

/** The company's own accounts give every role, other administrators those that they manage. */
export const rolesToGive = (caller: Pick<Caller, 'member'>) =>
  roles
    .all(({ tenantId }) => tenantId === caller.member?.tenantId)
    .filter(({ id }) => isOwnAccount(caller) || caller.member!.manageRoleIds.includes(id))
    .reverse()

/**
 * Codes of both clients in one list, possibly with duplicates. Comparisons of rights therefore
 * don't tell phone from PC.
 */
export const rightsIn = (given: StoredRole[]) => given.flatMap(({ codes, pcCodes }) => [...codes, ...pcCodes])
/**
 * Looks up every id, so a role's id must not stay with a member once the role is gone.
 */
export const rolesOf = ({ roleIds }: Member) => roleIds.map((id) => roles.get(id))

/** All that somebody may do himself, or lets others do by the roles that he gives. */
export const rightsWithin = (caller: Pick<Caller, 'member'>) =>
  new Set(rightsIn([...rolesOf(caller.member!), ...rolesToGive(caller)]))

/** Nobody gives or takes away what he may not do himself. */
function refuseBeyond(codes: string[], caller: Caller) {
  // Combines what the caller holds with what he can give. For the company's own accounts the next
  // line skips the comparison.
  const within = rightsWithin(caller)
  // Stops at the first code outside the caller's reach, and the message names that one.
  const missing = isOwnAccount(caller) ? undefined : codes.find((code) => !within.has(code))
  if (missing) throw new Refusal(`您没有“${functionNames.get(missing)}”的权限，不能分配给他人，也不能收回`)
}

export const holdersOf = ({ id }: StoredRole) => members.inOrder(({ roleIds }) => roleIds.includes(id))

answerAccounts(
  roleList,
  ({ keyWord, username, ...paging }, { member }) => {
    // `keyWord` searches the role's name, `username` the joined names of its holders. A role that
    // nobody holds has an empty text there and shows up only when no name is searched for.
    const found = roles
      .all(({ tenantId, name }) => tenantId === member?.tenantId && name.includes(keyWord))
      .map((role) => {
        const { id, name, value, description } = role
        const holders = holdersOf(role).map(({ accountId }) => accounts.get(accountId).username)
        return { id, name, value, description, username: holders.join(',') }
      })
    return pageOf(
      found.filter((each) => each.username.includes(username)),
      paging,
    )
  },
  'systemRole',
)

/**
 * Names are unique within a company, so two companies may use the same one. `own` is the role
 * being edited, which may keep its name.
 */
function refuseTakenName(name: string, { member }: Caller, own?: StoredRole) {
  if (!name) throw new Refusal('请输入角色名称')
  const same = roles.find((each) => each.tenantId === member?.tenantId && each.name === name)
  if (same && same !== own) throw new Refusal('角色名称已存在')
}

/**
 * Shared by adding and copying. All refusals come before the role is stored, and the check of the
 * codes keeps anybody from copying a role that can do more than he may pass on.
 */
function add({ name, value, description }: RoleFields, caller: Caller, codes: string[] = [], pcCodes: string[] = []) {
  refuseTakenName(name, caller)
  refuseBeyond([...codes, ...pcCodes], caller)
  const { id } = roles.add({ tenantId: caller.member!.tenantId, name, value, description, codes, pcCodes })
  // Without this, an administrator who isn't a company's own account couldn't give the role he has
  // just made, since `rolesToGive` offers him only those that he manages.
  caller.member!.manageRoleIds.push(id)
}

answerAccounts(roleCheckIsNameExist, ({ name }, caller) => refuseTakenName(name, caller), toAll)

answerAccounts(roleAdd, ({ info }, caller) => add(JSON.parse(info), caller), 'roleAdd')

answerAccounts(
  roleCopy,
  ({ copiedId, ...fields }, caller) => {
    // The copy starts with the same codes but doesn't follow its source later, because `grant`
    // assigns new lists instead of altering the old ones.
    const { codes, pcCodes } = roleOf(copiedId, caller)
    return add(fields, caller, codes, pcCodes)
  },
  'roleCopy',
)

answerAccounts(
  roleUpdate,
  ({ id, info }, caller) => {
    const role = roleOf(id, caller)
    const { name, value, description }: RoleFields = JSON.parse(info)
    // Passes the role itself, or saving it under an unchanged name would be refused as a
    // duplicate.
    refuseTakenName(name, caller, role)
    // Just these three fields are copied; codes or a company in `info` have no effect.
    Object.assign(role, { name, value, description })
  },
  'roleUpdate',
)

answerAccounts(
  roleDeleteRoleByIds,
  ({ ids }, caller) => {
    const role = roleOfOthers(ids, caller)
    // Not holding the role isn't enough: the caller must also be able to give it.
    if (!rolesToGive(caller).includes(role)) throw new Refusal('您不能分配此角色，也不能删除')
    // Remembered now, because after the loop nobody holds the role and there would be no one to
    // tell.
    const holders = holdersOf(role)
    // Takes the id out of both lists of every member. A leftover would make `rolesOf` look up a
    // role that no longer exists.
    for (const member of members.all()) {
      member.roleIds = member.roleIds.filter((id) => id !== role.id)
      member.manageRoleIds = member.manageRoleIds.filter((id) => id !== role.id)
    }
    roles.remove(role.id)
    // Comes last, as it judges the rights that remain. If the company's account would lose the
    // keeping of roles, the deletion is refused.
    haveNewRights(holders)
  },
  'roleDelete',
)

/** Another company's people use only what a factory needs, and no PC client. */
const isPartner = ({ member }: Caller) => member!.tenantId !== company

answerAccounts(
  roleGetMsgFunctionFindRoleFunction,
  ({ UBKeyId, isMobile }, caller) => {
    // Without an id, as for a role not yet saved, the tree shows nothing as granted.
    const { codes, pcCodes } = UBKeyId ? roleOf(UBKeyId, caller) : { codes: [], pcCodes: [] }
    // '0' picks the codes of the phone app, anything else those of the PC client.
    const held = isMobile === '0' ? codes : pcCodes
    return isPartner(caller) ? functionTree(held, menuWithin(factoryAdministrator.codes), []) : functionTree(held)
  },
  'roleEditFun',
)

/** What a role holds afterwards, of what it held and what was sent. */
type Change = (held: string[], sent: string[]) => string[]
/**
 * With [a, b] held and [b, c] sent, `replace` gives [b, c], `join` gives [a, b, c] and `take`
 * gives [a].
 */
const replace: Change = (_held, sent) => sent
const join: Change = (held, sent) => [...new Set([...held, ...sent])]
const take: Change = (held, sent) => held.filter((code) => !sent.includes(code))

/** A link carries the functions of one client; those of the other stay. */
function grant(change: Change, links: GrantLink[], caller: Caller) {
  // Drops empty codes and, for another company's people, all that lies outside the factory
  // administrator's phone codes.
  const isGranted = (code: string) => code && (!isPartner(caller) || factoryAdministrator.codes.includes(code))
  const codes = (text: string) => [...new Set(idsIn(text).map(codeOf))].filter(isGranted)
  for (const { keyId, value, btnStr } of links) {
    const role = roleOfOthers(keyId, caller)
    // Undefined means that the link says nothing about this client, so its codes are kept as they
    // are.
    const pcCodes = value === undefined ? role.pcCodes : change(role.pcCodes, codes(value))
    const phoneCodes = btnStr === undefined ? role.codes : change(role.codes, codes(btnStr))
    const [before, now] = [rightsIn([role]), [...phoneCodes, ...pcCodes]]
    // Codes that were added or removed. Going from [a, b] to [b, c] gives a and c, so the caller
    // needs both, while b may stay without being his.
    const changed = [...before, ...now].filter((code) => !before.includes(code) || !now.includes(code))
    // Has to precede the assignment, since the caller's own reach is partly read from the roles
    // that he can give, and this may be one of them.
    refuseBeyond(changed, caller)
    Object.assign(role, { codes: phoneCodes, pcCodes })
    haveNewRights(holdersOf(role))
  }
}

// Adding and updating are the same here: one link is sent, and its codes replace the old ones. The
// two batch actions below send a whole list of links.
for (const action of [RoleGetMsgUserBusinessAdd, RoleGetMsgUserBusinessUpdate])
  answerAccounts(action, ({ info }, caller) => grant(replace, [JSON.parse(info)], caller), 'roleEditFun')
answerAccounts(userBusinessBatchUpdate, ({ info }, caller) => grant(join, JSON.parse(info), caller), 'roleEditFun')
answerAccounts(userBusinessBatchCancel, ({ info }, caller) => grant(take, JSON.parse(info), caller), 'roleEditFun')

/**
 * The page for roles and every function listed under it.
 */
const roleRights = ['systemRole', ...Object.keys(functionRights.systemRole)]

/** The company's own account always keeps the roles: nobody could give them back. */
export function haveNewRights(people: Member[]) {
  // Call this after the change, with everybody concerned: it tests the rights as they are now. It
  // relies on a refusal taking back what was done before it. If the company's account isn't among
  // the people, there is nothing to test.
  const owner = people.find(({ userType }) => userType === memberKind.tenant)
  // A right counts whichever client it is for, and whichever of the owner's roles brings it.
  if (owner && !roleRights.every((code) => rightsIn(rolesOf(owner)).includes(code)))
    throw new Refusal('公司账号必须保留“角色管理”的权限')
  // Reached only once the change is certain to stand, so nobody is told of rights that are then
  // refused.
  passWorkOn()
  for (const { id } of people) tellMember(id, { type: noticeType.newRights })
}
