// On how many devices the accounts can be logged in, and who is.
import { forceLogout, loginPropertiesList, updateLoginProperties } from '@/api/people/userAdminApi'
import { accountType } from '@/domain/people/login'
import type { LoginProperties } from '@/domain/people/loginRules'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answerAccounts } from '../../server'
import { accounts, keepsLogin, members, tenants, type Member } from '../accounts'
import { departments, isWithinDepartment } from '../organizations'
import { roleNames } from '../roles'
import { endSessionsOf, sessions, type Caller } from '../sessions'

/** A company's administrators see its own members, the platform's those of all. */
const seenBy = ({ account, member }: Caller) =>
  members.inOrder(
    (each) => account.type === accountType.platform || (each.tenantId === member?.tenantId && keepsLogin(each)),
  )

/**
 * Joins a member with his account into one row. `id` is the account's and `userId` the member's:
 * changing the rules goes by the first, forcing a logout by the second.
 */
function propertiesOf(member: Member): LoginProperties {
  const { id, username, type, loginName, isMultiDevice, isSameType, isCaptcha } = accounts.get(member.accountId)
  return {
    id,
    userId: member.id,
    username,
    type,
    loginName,
    tenantName: tenants.get(member.tenantId).name,
    roleName: roleNames(member),
    organName: departments.get(member.orgaId).text,
    onlineStatus: sessions.find((each) => each.accountId === id) ? 1 : 0,
    isMultiDevice,
    isSameType,
    isCaptcha,
  }
}

/** Empty fields of a search fit everything. */
const isSame = (value: unknown, wanted: string) => !wanted || String(value) === wanted

answerAccounts(
  loginPropertiesList,
  (sent, caller) => {
    // Company and department are tested on the member, because the finished row carries only their
    // names. The other fields are compared on the row, where values such as `onlineStatus` and
    // `roleName` first exist. `isSame` compares as text, so a stored 0 fits a sent '0'.
    const found = seenBy(caller)
      .filter(({ tenantId, orgaId }) => isSame(tenantId, sent.tenantId) && isWithinDepartment(sent.organId, orgaId))
      .map(propertiesOf)
      .filter(
        (each) =>
          each.username.includes(sent.username) &&
          each.loginName.includes(sent.loginName) &&
          each.roleName.includes(sent.roleName) &&
          (['type', 'onlineStatus', 'isMultiDevice', 'isSameType', 'isCaptcha'] as const).every((field) =>
            isSame(each[field], sent[field]),
          ),
      )
    // Cut into pages only after all filters, so that matches aren't lost on other pages.
    return pageOf(found, sent)
  },
  'loginPropertiesList',
)

/** The accounts of members whom the caller sees, by one of their ids. */
function chosen(ids: string, idOf: (member: Member) => number, caller: Caller) {
  // Looked up once for the whole list. An id outside this view is refused with the same words as
  // one that doesn't exist.
  const seen = seenBy(caller)
  // One bad id refuses the whole list. An empty text isn't an empty list: it splits into one empty
  // id, which is looked up as 0.
  return ids.split(',').map((id) => {
    const member = seen.find((each) => idOf(each) === Number(id))
    if (!member) throw new Refusal('数据不存在')
    return accounts.get(member.accountId)
  })
}

/** A rule that is sent empty stays as it is. */
answerAccounts(
  updateLoginProperties,
  ({ ids, ...sent }, caller) => {
    // The text '0' is not empty, so it sets the rule to 0. With a current value of 1, '0' gives 0
    // and '' leaves 1.
    const ruled = (rule: string, now: number) => (rule ? Number(rule) : now)
    // `chosen` has checked every id before the first account changes.
    for (const account of chosen(ids, ({ accountId }) => accountId, caller)) {
      // Open sessions are left alone: `begin` reads this rule and the next at the following login,
      // and the password login reads the third.
      account.isMultiDevice = ruled(sent.isMultiDevice, account.isMultiDevice)
      account.isSameType = ruled(sent.isSameType, account.isSameType)
      account.isCaptcha = ruled(sent.isCaptcha, account.isCaptcha)
    }
  },
  'loginPropertiesList',
)

// Takes member ids, but sessions belong to accounts. `chosen` makes the step between them, so the
// `id` in the last callback is the account's, and all its sessions end.
answerAccounts(
  forceLogout,
  ({ userIds }, caller) => chosen(userIds, ({ id }) => id, caller).forEach(({ id }) => endSessionsOf(id)),
  'loginPropertiesList',
)
