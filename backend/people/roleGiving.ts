// Who gives which roles to whom.
import {
  getManageRole,
  roleGetMsgUserBusinessCheckIsValueExist,
  roleSimpleList,
  roleUserList,
  userBusinessAddOrUpdate,
  userBusinessBatchEdit,
  userManageRole,
} from '@/api/people/userAdminApi'
import { idsIn } from '@/domain/people/role'
import type { User } from '@/domain/people/user'
import { endTurn, stations } from '../approvals/next'
import { Refusal } from '../refusal'
import { answerAccounts, byRecord } from '../server'
import type { Member } from './accounts'
import { haveNewRights, holdersOf, rightsIn, rightsWithin, roleOf, rolesOf, rolesToGive } from './roleKeeping'
import type { Caller } from './sessions'
import { colleagueOf } from './users'

answerAccounts(roleSimpleList, (_sent, caller) => rolesToGive(caller).map(({ id, name }) => ({ id, name })), byRecord)

/** Reads the roles that somebody is to have in place of others. */
export function chosenRoles(text: string, held: number[], caller: Caller) {
  // `held` are the roles so far. Returns the complete new list, not the difference.
  const chosen = idsIn(text).map(Number).filter(Boolean) // 0 stands for none
  // Only roles that come or go need the caller's authority. With [1, 2] held and [2, 3] chosen
  // these are 3 and 1, while 2 may stay even if he can't give it.
  const changed = [...chosen, ...held].filter((id) => !chosen.includes(id) || !held.includes(id))
  const offered = rolesToGive(caller).map(({ id }) => id)
  if (changed.some((id) => !offered.includes(id))) throw new Refusal('您不能分配此角色')
  return chosen
}

/** Whoever holds somebody's login can do all that this one may do and give. Nobody gets further by it. */
export function reaches(member: Member, caller: Caller) {
  // Both halves are needed: somebody may hold few rights himself and yet give roles that the
  // caller can't.
  const offered = rolesToGive(caller)
  const within = rightsWithin(caller)
  return (
    rightsIn(rolesOf(member)).every((code) => within.has(code)) &&
    rolesToGive({ member }).every((role) => offered.includes(role))
  )
}

/**
 * The roles have to be set before `haveNewRights`, which judges the company's account by what it
 * holds by then.
 */
function give(member: Member, roleIds: number[], caller: Caller) {
  member.roleIds = roleIds
  endTurn(stations.newcomer, member.id, caller)
  haveNewRights([member])
}

/**
 * Compares numbers, since ids arrive as text. Handlers call it before they change anything.
 */
const refuseOneself = (id: string | number, { member }: Caller) => {
  if (Number(id) === member?.id) throw new Refusal('不能给自己分配角色!')
}

/** A role or a member has its link, under the same id, once something has been granted. */
answerAccounts(
  roleGetMsgUserBusinessCheckIsValueExist,
  ({ type, keyId }, caller) => {
    // With this type `keyId` is a role's id, with others a member's. `role` is then false, and the
    // next line looks at the person's roles instead.
    const role = type === 'RoleFunctions' && roleOf(keyId, caller)
    const granted = role ? [...role.codes, ...role.pcCodes] : colleagueOf(keyId, caller).roleIds
    return granted.length ? { id: Number(keyId) } : null
  },
  ['systemUser', 'systemRole'],
)

answerAccounts(
  userBusinessAddOrUpdate,
  ({ keyId, value }, caller) => {
    // Refused before the roles are even read, whatever they are.
    refuseOneself(keyId, caller)
    const member = colleagueOf(keyId, caller)
    give(member, chosenRoles(value!, member.roleIds, caller), caller)
  },
  'userBusinessAddOrUpdate',
)

answerAccounts(
  roleUserList,
  ({ roleId }, caller) => holdersOf(roleOf(roleId, caller)).map(({ id }) => ({ userId: id })),
  'systemRole',
)

answerAccounts(
  userBusinessBatchEdit,
  ({ addKeyId, deleteKeyId, value }, caller) => {
    // Only the first role counts. As nothing is passed as held, it always appears as a change and
    // must be one that the caller may give, which also covers taking it away.
    const [roleId] = chosenRoles(value, [], caller)
    const people = (ids: string) => idsIn(ids).map((id) => colleagueOf(id, caller))
    // Everybody is looked up, and in the next line compared with the caller, before the first role
    // changes hands.
    const [added, removed] = [people(addKeyId), people(deleteKeyId)]
    for (const { id } of [...added, ...removed]) refuseOneself(id, caller)
    // The set keeps a role from being listed twice: [4, 7] with 7 added stays [4, 7].
    for (const member of added) give(member, [...new Set([...member.roleIds, roleId])], caller)
    // Reads the roles after the additions, so whoever is in both lists ends up without the role.
    for (const member of removed)
      give(
        member,
        member.roleIds.filter((id) => id !== roleId),
        caller,
      )
  },
  'userBusinessBatchEdit',
)

// Comma-separated text, and an empty one for somebody who manages no roles.
answerAccounts(getManageRole, ({ userId }, caller) => colleagueOf(userId, caller).manageRoleIds.join(','), 'systemUser')

answerAccounts(
  userManageRole,
  ({ id, info }, caller) => {
    refuseOneself(id, caller)
    const member = colleagueOf(id, caller)
    const { manageRoleIds }: User = JSON.parse(info)
    // Goes through the same check as roles to hold: the right to give a role can be passed on or
    // withdrawn only by someone who may give it.
    member.manageRoleIds = chosenRoles(manageRoleIds, member.manageRoleIds, caller)
  },
  'userManageRole',
)
