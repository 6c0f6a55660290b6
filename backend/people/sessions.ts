// Who is logged in, on which device.
import type { PermissionCode } from '@/config/functions'
import { noticeType, type ServerNotice } from '@/domain/people/serverNotice'
import { tellSession } from '../notices'
import { Records } from '../records'
import { members, type Account, type Member } from './accounts'

interface Session {
  id: number
  token: string
  accountId: number
  deviceType: string
  deviceCode: string
}

export const sessions = new Records<Session>()

/** Who calls an action. */
export interface Caller {
  session: Session
  account: Account
  /** Missing while the account has joined no company. */
  member?: Member
  may(code: PermissionCode): boolean
}

/** A running app that had this session learns at once that it is over. */
export function endSession(session: Session) {
  sessions.remove(session.id)
  tellSession(session.token, { type: noticeType.forcedOut })
}

export const endSessionsOf = (accountId: number) =>
  sessions.all((each) => each.accountId === accountId).forEach(endSession)

/** Every running app of a member hears it. */
export const tellMember = (memberId: number, notice: ServerNotice) =>
  sessions
    .all((each) => each.accountId === members.get(memberId).accountId)
    .forEach((each) => tellSession(each.token, notice))
