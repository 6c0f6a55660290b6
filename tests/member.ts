/*
 * Opens a session for a member, then replaces the global `fetch`, so that later requests go
 * straight to the server under that session's token.
 */
import { server } from '../backend/all'
import { members } from '../backend/people/accounts'
import { sessions } from '../backend/people/sessions'

/** Who calls the stand-in's actions from now on. */
export function as(memberId: number) {
  const token = `of ${memberId}`
  sessions.add({ token, accountId: members.get(memberId).accountId, deviceType: '2', deviceCode: '' })
  globalThis.fetch = async (input, init) =>
    server.request(String(input), { ...init, headers: { Authorization: token } })
}
