/*
 * Checks, before a decision is sent, whether the amounts or payments behind it differ from what
 * the approver was shown, and asks him if so. It reads each request for money afresh, then looks
 * for paid ones when refusing and for changed amounts otherwise. The result is true when there is
 * nothing to ask about.
 */
import { reimbursementReimbursementDetail } from '@/api/people/userApi'
import { titleOf } from '@/domain/approvals/applicationCard'
import type { ListedApplication } from '@/domain/approvals/application'
import { verdict } from '@/domain/approvals/process'
import type { Decision } from '@/domain/approvals/review'
import { showPrice, type Quantity } from '@/domain/arithmetic'
import { isTyped } from '@/domain/numberRules'
import { ask, type Subject } from '@/utils/messages'

interface Shown extends Pick<ListedApplication, 'processId'> {
  totalAmount?: Quantity
}

/** Requests for money can have changed or been paid since the approver has read them: then he is asked. */
export async function isMeant(shown: readonly Shown[], decision: Decision) {
  const requests = shown.filter(({ totalAmount = '' }) => totalAmount !== '')
  // A request that can't be read becomes undefined and raises no question, so one failure doesn't
  // reject the whole `Promise.all`.
  const read = ({ processId }: Shown) => reimbursementReimbursementDetail({ processId }).catch(() => undefined)
  const now = await Promise.all(requests.map(read))
  if (decision === verdict.refused) {
    const about = now.flatMap((each): Subject[] =>
      each && Number(each.isPay) ? [[titleOf(each), `￥${showPrice(each.totalAmount)}`]] : [],
    )
    return !about.length || ask('款项已支付，不同意后需要退回，确定不同意吗?', '提示', { about })
  }
  const changed = now.flatMap((each, index): Subject[] => {
    const before = requests[index].totalAmount!
    // Compared as numbers, so '100.00' and 100 count as unchanged. `now` keeps the order of
    // `requests`, which lets the index pair them.
    if (!each || !isTyped(each.totalAmount) || Number(before) === Number(each.totalAmount)) return []
    return [[titleOf(each), `￥${showPrice(before)} → ￥${showPrice(each.totalAmount)}`]]
  })
  return !changed.length || ask('金额已变更，确定按最新金额同意吗?', '提示', { about: changed })
}
