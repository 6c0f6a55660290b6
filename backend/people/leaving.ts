// How somebody's time in a company ends.
import { assetState } from '@/domain/office/asset'
import { assetsOnLoan, userStatus } from '@/domain/people/user'
import { succeed } from '../approvals/detours'
import { assets } from '../office/assets/assets'
import { Refusal } from '../refusal'
import { nameOf, type Member } from './accounts'

/** Nobody leaves with what he has borrowed; what waits for him waits for somebody else. */
export function leave(member: Member) {
  const lent = assets.all(({ assetStatus, holderId }) => assetStatus === assetState.onLoan && holderId === member.id)
  if (lent.length) {
    const names = lent.map(({ name, code }) => `${name}(${code})`).join('、')
    throw new Refusal(`${nameOf(member.id)}还有借用中的资产：${names}，请先归还`, assetsOnLoan)
  }
  member.status = userStatus.left
  succeed(member.id)
}
