// The companies' roles, and which functions a member holds through them.
import { findMenu } from '@/api/people/authApi'
import type { MenuEntry } from '@/domain/people/login'
import type { RoleFields } from '@/domain/people/role'
import { userStatus } from '@/domain/people/user'
import { company, factoryOf } from '../partners/factories'
import { Records } from '../records'
import { answerAccounts, byRecord, identifyBy } from '../server'
import { accounts, memberOf, type Member } from './accounts'
import { demoRoles } from './demoRoles/demoRoles'
import { codesOf, phoneMenu } from './functions'
import { sessions } from './sessions'

export interface StoredRole extends RoleFields {
  id: number
  tenantId: number
  /** The granted functions of the phone, by their codes. */
  codes: string[]
  /** Those of the PC client. */
  pcCodes: string[]
}

const functions = phoneMenu.flatMap(({ child }) => child)

export const roles = new Records<StoredRole>(() => Object.values(demoRoles))

export const roleNames = ({ roleIds }: Member) => roleIds.map((id) => roles.get(id).name).join(',')

/**
 * Whatever role they have, a factory's people hold only what a factory can use; nothing, while theirs is not known. Only in
 * the factory's own company do they keep people, roles and devices.
 */
function grantedTo(member?: Member) {
  const codes = member?.roleIds.flatMap((id) => roles.get(id).codes) ?? []
  const factoryId = factoryOf({ member })
  if (factoryId === company) return codes
  const { factory, factoryAdministrator } = demoRoles
  const usable = member?.tenantId === company ? factory.codes : factoryAdministrator.codes
  return codes.filter((code) => !!factoryId && usable.includes(code))
}

/** What a member's phone offers. A right that no granted function needs brings the first one that does. */
function menuOf(member?: Member) {
  const granted = new Set(grantedTo(member))
  const shown = functions.filter(({ proUrl }) => granted.has(proUrl))
  const reached = new Set(codesOf(shown))
  for (const each of functions) {
    if (!each.child.some(({ proUrl }) => granted.has(proUrl) && !reached.has(proUrl))) continue
    shown.push(each)
    codesOf([each]).forEach((code) => reached.add(code))
  }
  const held = (rights: MenuEntry[]) => rights.filter(({ proUrl }) => granted.has(proUrl))
  return phoneMenu
    .map((section) => ({
      ...section,
      child: section.child.filter((each) => shown.includes(each)).map((each) => ({ ...each, child: held(each.child) })),
    }))
    .filter(({ child }) => child.length)
}

/** Whoever has left can do nothing any more, and gets no work. */
export const codesHeldBy = (member?: Member) =>
  new Set(member?.status === userStatus.present ? codesOf(menuOf(member)) : [])

identifyBy((token) => {
  const session = token ? sessions.find((each) => each.token === token) : undefined
  if (!session) return
  const member = memberOf(session.accountId)
  let held: Set<string> | undefined
  const may = (code: string) => (held ??= codesHeldBy(member)).has(code)
  return { session, account: accounts.get(session.accountId), member, may }
})

answerAccounts(findMenu, (_sent, { member }) => menuOf(member), byRecord)
