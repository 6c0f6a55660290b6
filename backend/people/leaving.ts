// How somebody's time in a company ends.
import { assetState } from '@/domain/office/asset'
import { canAnswer, feedbackStatus } from '@/domain/office/feedback'
import { assetsOnLoan, userStatus } from '@/domain/people/user'
import { passWorkOn } from '../approvals/approvedWork'
import { succeed } from '../approvals/detours'
import { endTurn, holdersOf, tellNext, type Giver } from '../approvals/next'
import { assets } from '../office/assets/assets'
import { dropRequestsOf } from '../office/assets/requestDesk'
import { feedbacks } from '../office/feedback'
import { factoryOf } from '../partners/factories'
import { orders } from '../production/orders/orders'
import { workOf } from '../production/orders/turns'
import { feiSteps } from '../production/pieceWork/feiSteps'
import { isThrough, stepOf } from '../production/pieceWork/shares'
import { endReworkTurns } from '../production/rework/reworks'
import { Refusal } from '../refusal'
import { heldBy, person, sampleNumOf } from '../samples/garments'
import { dropLoansOf } from '../samples/lending/issuing'
import { nameOf, type Member } from './accounts'
import { successorsOf } from './users'

/** Nobody leaves with what he has borrowed; what waits for him waits for somebody else. */
export function leave(member: Member) {
  // Assets on loan are checked before anything else is touched, so this refusal leaves everything
  // as it was.
  const lent = assets.all(({ assetStatus, holderId }) => assetStatus === assetState.onLoan && holderId === member.id)
  if (lent.length) {
    const names = lent.map(({ name, code }) => `${name}(${code})`).join('、')
    throw new Refusal(`${nameOf(member.id)}还有借用中的资产：${names}，请先归还`, assetsOnLoan)
  }
  dropLoansOf(member)
  // The joined text serves as test and message at once: with no samples in hand it is empty.
  const samples = heldBy(person(member.id)).map(sampleNumOf).join('、')
  if (samples) throw new Refusal(`${nameOf(member.id)}手中还有样衣：${samples}，请先归还或转交`)
  // Both refusals lie above this line, so somebody who is turned back isn't marked as gone. The
  // handing over of his work follows.
  member.status = userStatus.left
  succeed(member.id)
  passWorkOn()
  dropRequestsOf(member)
  // Only feedback that is still open gets other readers; what is closed keeps those it had.
  for (const feedback of feedbacks.all((each) => each.status === feedbackStatus.sent || canAnswer(each)))
    feedback.readers = successorsOf(feedback.readers)
  tellForemen(member)
}

/**
 * Shared by tellForemen and takeUpAgain: the same subject, together with the member's id, lets the
 * second end the to-do that the first gave out.
 */
const unfinished = { subject: '离职' }

/** The pieces that he has still to do are given to somebody by hand. */
function tellForemen(member: Member) {
  const shares = feiSteps.inOrder((share) => share.userId === member.id && !isThrough(share))
  const open = shares.map(stepOf)
  // The set folds repeats: three open shares of one step in one batch make a single line.
  const lines = new Set(open.map(({ orderId, name }) => `${orders.get(orderId).batchNum} ${name}`))
  // With nothing left to do, nobody is bothered with a to-do.
  if (!lines.size) return
  // His own turns end first; only then are those who can distribute work at his factory told.
  shares.forEach((share) => endTurn(workOf(share), stepOf(share).orderId, { member }))
  endReworkTurns(shares, { member })
  const station = { ...unfinished, title: `${nameOf(member.id)}已离职，请重新分配未完成的工序` }
  const people = holdersOf('feiDistribution', factoryOf({ member }))
  tellNext(station, member.id, [...lines].join('\n'), { member }, people)
}

/** Whoever has come back does them himself. */
export const takeUpAgain = ({ id }: Member, caller: Giver) => endTurn(unfinished, id, caller)
