// Approvers look at each line of a request for money once more. A refused one isn't paid.
import { saveCheck } from '@/api/finance/reimbursementApi'
import { applicationStatus } from '@/domain/approvals/application'
import { isMoney } from '@/domain/approvals/applicationCard'
import { isRejected, totalOf, type ExpenseLine } from '@/domain/approvals/kinds/expense'
import { linesOf } from '../../finance/receipts'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, byRecord } from '../../server'
import { applications, isOf, isPaid, reviews, type StoredApplication } from '../applications'
import { retell } from '../approvedWork'
import { messages } from '../messages'

/** Never by who claims it. */
function lineOf(id: ExpenseLine['id'], { member }: Caller) {
  // The search covers requests for money that the caller reviews, so an id outside them ends in
  // the same refusal as one that doesn't exist.
  for (const application of applications.all((each) => isMoney(each.type) && reviews(each, member?.id))) {
    const line = linesOf(application).find((each) => each.id === id)
    if (line && !isOf(application, member?.id)) return { application, line }
  }
  throw new Refusal('数据不存在')
}

/**
 * Name and amount come from the stored line, not from what the caller sent.
 */
function tellApplicant({ fields, userId }: StoredApplication, { typeName, amount }: Partial<ExpenseLine>, by: number) {
  const content = `“${fields.belongTitle}”的明细${typeName}￥${amount}已驳回`
  messages.add({ fromUserId: by, notifyUsers: String(userId), content, img: '' })
}

answer(
  saveCheck,
  ({ detail, isSendMessage }, caller) => {
    // Several lines may belong to one application; the set has it retold once.
    const checked = new Set<StoredApplication>()
    for (const { id, checkStatus, checkOpinion } of JSON.parse(detail) as ExpenseLine[]) {
      const { application, line } = lineOf(id, caller)
      const rejects = isRejected({ checkStatus })
      if (application.status !== applicationStatus.underReview) throw new Refusal('该申请已审批结束')
      if (isRejected(line) && !rejects) throw new Refusal('该明细已驳回')
      // What counts is the change to refused: sending a refused line as refused again brings
      // neither a second message nor the payment check.
      if (rejects && !isRejected(line)) {
        if (isPaid(application)) throw new Refusal('该申请已支付，不能驳回')
        if (isSendMessage === '1') tellApplicant(application, line, caller.member!.id)
      }
      Object.assign(line, { checkStatus, checkOpinion })
      // The line must have its new status before this sum, which leaves out refused lines: of 45
      // and 20.04, refusing the 45 leaves 20.04.
      application.fields.totalAmount = totalOf(application.fields.detail)
      checked.add(application)
    }
    // Looked at after the whole batch, so the order of the lines doesn't matter. With -12 and 30,
    // refusing the 30 alone leaves -12 and fails; refusing both leaves 0 and passes.
    if ([...checked].some(({ fields }) => fields.totalAmount < 0)) throw new Refusal('总金额不能小于0')
    checked.forEach((application) => retell(application, caller))
    return null
  },
  byRecord,
)
