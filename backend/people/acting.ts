import { accounts, members } from './accounts'
import type { Caller } from './sessions'

/** Somebody of the company, as the caller of what he did before the demonstration starts. */
export function acting(memberId: number): Caller {
  const member = members.get(memberId)
  const session = { id: 0, token: '', accountId: member.accountId, deviceType: '', deviceCode: '' }
  return { session, member, account: accounts.get(member.accountId), may: () => true }
}
