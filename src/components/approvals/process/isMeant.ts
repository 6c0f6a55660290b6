import { reimbursementReimbursementDetail } from '@/api/people/userApi'
import { titleOf } from '@/domain/approvals/applicationCard'
import type { ListedApplication } from '@/domain/approvals/application'
import { verdict } from '@/domain/approvals/process'
import type { Decision } from '@/domain/approvals/review'
import { showPrice, type Quantity } from '@/domain/arithmetic'
import { ask, type Subject } from '@/utils/messages'

interface Shown extends Pick<ListedApplication, 'processId'> {
  totalAmount?: Quantity
}

/** Requests for money can have changed or been paid since the approver has read them: then he is asked. */
export async function isMeant(shown: readonly Shown[], decision: Decision) {
  const requests = shown.filter(({ totalAmount = '' }) => totalAmount !== '')
  const now = await Promise.all(requests.map(({ processId }) => reimbursementReimbursementDetail({ processId })))
  if (decision === verdict.refused) {
    const paid = now.filter(({ isPay }) => !!Number(isPay))
    const about = paid.map((each): Subject => [titleOf(each), `￥${showPrice(each.totalAmount)}`])
    return !paid.length || ask('款项已支付，不同意后需要退回，确定不同意吗?', '提示', { about })
  }
  const changed = now.flatMap((each, index): Subject[] => {
    const [before, by] = [requests[index].totalAmount!, each.totalAmount]
    return Number(before) === Number(by) ? [] : [[titleOf(each), `￥${showPrice(before)} → ￥${showPrice(by)}`]]
  })
  return !changed.length || ask('金额已变更，确定按最新金额同意吗?', '提示', { about: changed })
}
