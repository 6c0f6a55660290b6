// The money side of an application: who pays it from where, and whether it has been paid.
import {
  generateRequestPayBill,
  reimbursementCheckIsDone,
  savePayAccount,
  updateBrand,
} from '@/api/approvals/reviewApi'
import { financeBillHistoryRecordList } from '@/api/finance/financeApi'
import { free, pay } from '@/api/finance/reimbursementApi'
import { applicationStatus, payment, stands } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import { payStatus } from '@/domain/finance/bill'
import { isSameCode } from '@/domain/options'
import { accountOwner } from '@/domain/people/payeeAccount'
import { brands } from '../../brands'
import { billTold } from '../../finance/billReview'
import { addBill, financeBills } from '../../finance/bills'
import { nameOf } from '../../people/accounts'
import { payeeAccounts } from '../../people/payeeAccounts'
import type { Caller } from '../../people/sessions'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord } from '../../server'
import { day, now, upTo } from '../../time'
import {
  applicationOf,
  applications,
  billOf,
  billTypes,
  demandComplete,
  doersOf,
  processIdOf,
  refuseOwnPayment,
  reviewedOne,
  reviews,
  type StoredApplication,
} from '../applications'
import { tellDoers, tellPayment } from '../approvedWork'
import { waitingAt } from '../process'

// 1 stands for any status other than under review, so a refused application is done too. Without a
// processId the answer is 0 and no application is looked up.
answer(
  reimbursementCheckIsDone,
  ({ processId }, caller) =>
    processId && applicationOf({ processId }, caller).status !== applicationStatus.underReview ? 1 : 0,
  byRecord,
)

/** For those who review it, and for those who pay it. */
function payableOne(id: string, caller: Caller) {
  // Looks the application up as the caller may see it, then asks whether he is one of its doers.
  // Anyone else has to pass reviewedOne with the right to pay.
  const application = applicationOf({ id }, caller)
  return doersOf(application).includes(caller.member!.id)
    ? application
    : reviewedOne({ id }, caller, 'reimbursementPay')
}

/** Whose money pays it, until its bill has been paid. */
function setPayer(application: StoredApplication, payer: Partial<Pick<StoredApplication, 'brandId' | 'payAccountId'>>) {
  // An application without a bill, or with an unpaid one, can still be changed.
  if (billOf(application)?.payStatus === payStatus.paid) throw new Refusal('该申请已付款，不能修改')
  // Writes only the key that was passed, so choosing a brand leaves the account as it is, and the
  // other way round.
  Object.assign(application, payer)
  return null
}

answer(
  updateBrand,
  ({ id, brandId }, caller) => setPayer(payableOne(id, caller), { brandId: brands.get(brandId).id }),
  byRecord,
)

answer(
  savePayAccount,
  ({ id, payAccountId }, caller) => {
    const account = payeeAccounts.get(payAccountId)
    // The account must be a company's, and that company must be the caller's own tenant. A
    // person's account is refused even if its refId happens to be the same number.
    if (account.type !== accountOwner.company || account.refId !== caller.member?.tenantId)
      throw new Refusal('请选择账户')
    return setPayer(payableOne(id, caller), { payAccountId: account.id })
  },
  byRecord,
)

/** One that asks for money. */
function requestOf(processId: number | string, caller: Caller) {
  const application = applicationOf({ processId }, caller)
  // A type without an entry in billTypes never costs money, so neither pay nor free accepts it.
  if (!billTypes[application.type]) throw new Refusal('该申请无需支付')
  return application
}

/** While an application is under review, those pay it who have a say in it. */
function demandPayer(application: StoredApplication, caller: Caller) {
  const { status, at, nodes } = application
  const { member } = caller
  // Stands before the early return, so it holds for applications that have left review as well.
  refuseOwnPayment(application, caller)
  // Once review is over, nothing further is asked here. The status is tested first because at is
  // relied on only while an application is under review.
  if (status !== applicationStatus.underReview || waitingAt(at!).includes(member!.id)) return
  // An entry by the caller at any node is enough: whoever decided at the first node may still pay
  // while the second is waiting.
  const hasAgreed = nodes.some(({ log }) => log.some(({ examineUserId }) => examineUserId === member!.id))
  if (!hasAgreed) throw new Refusal('还没有轮到您审批')
}

/** Answers when it was paid; a day that is sent later corrects it. */
answer(
  pay,
  ({ processId, actualPayTime }, caller) => {
    const application = requestOf(processId, caller)
    const bill = billOf(application)
    demandPayer(application, caller)
    // A day that was sent may not lie in the future; if none was sent, the time of the call is
    // used below.
    if (actualPayTime && actualPayTime > upTo(day())!) throw new Refusal('支付时间不能晚于今天')
    if (application.isNeedPay === payment.free) throw new Refusal('该申请无需支付')
    // An application that is already paid takes only a correction, which needs a time and skips
    // the checks for a first payment. Otherwise an existing bill bars this way of paying, and the
    // application must stand and be complete.
    if (application.actualPayTime) {
      if (!actualPayTime) throw new Refusal('该申请已支付')
      // The bill keeps a time of its own, which has to follow the corrected one.
      if (bill) bill.payTime = actualPayTime
    } else if (bill) throw new Refusal('该申请已提交付款')
    else if (!stands(application)) throw new Refusal('该申请未通过审批，不能支付')
    else demandComplete(application, caller)
    // Has to be read before the next line sets actualPayTime; afterwards it would be true for a
    // first payment too.
    const isCorrected = !!application.actualPayTime
    application.actualPayTime = actualPayTime || now()
    // Whoever paid first stays on record when somebody else corrects the day.
    application.paidBy ??= caller.member!.id
    tellDoers(application, caller.member!.id)
    // A correction is told to the doers but not announced as a payment again.
    if (!isCorrected) tellPayment(application, caller.member!.id)
    return application.actualPayTime
  },
  'reimbursementPay',
)

answer(
  free,
  ({ processId, isNeedPay }, caller) => {
    const application = requestOf(processId, caller)
    // After a payment or a bill it is too late to say whether money is needed.
    if (application.actualPayTime) throw new Refusal('该申请已支付')
    if (billOf(application)) throw new Refusal('该申请已提交付款')
    demandPayer(application, caller)
    // Works both ways: the code for needed takes back an earlier release, and any other value
    // releases the application from payment.
    application.isNeedPay = isSameCode(isNeedPay, payment.needed) ? payment.needed : payment.free
    tellDoers(application, caller.member!.id)
    return null
  },
  'reimbursementFree',
)

/** An approved request for money becomes a bill, once. */
answer(
  generateRequestPayBill,
  ({ processId }, caller) => {
    const application = applicationOf({ processId }, caller)
    const { id, type, status, tenantId, isNeedPay, fields } = application
    const businessType = billTypes[type]
    if (status !== applicationStatus.approved || !businessType || isNeedPay === payment.free)
      throw new Refusal('该申请不能提交付款')
    if (application.actualPayTime) throw new Refusal('该申请已支付')
    // This is what keeps it to one bill: a second call finds the first one and is refused.
    if (billOf(application)) throw new Refusal('该申请已提交付款')
    // Written as a negation so that a missing amount is refused too; a test for zero or less would
    // let undefined through.
    if (!(fields.totalAmount > 0)) throw new Refusal('该申请没有需要支付的金额')
    demandComplete(application, caller)
    // The number is derived from the process id and refId holds the application's id, so the bill
    // can be traced back. The first title that is not null or undefined is used; an empty one
    // counts as present.
    addBill({
      tenantId,
      num: `FK${processIdOf({ id })}`,
      businessType: businessType!,
      refId: id,
      orderId: fields.belongTitle ?? fields.salarySettlementRemark ?? '',
      amount: fields.totalAmount,
      createTime: now(),
    })
    tellDoers(application, caller.member!.id)
    return null
  },
  'financeBillGenerateRequestPayBill',
)

/** Whoever pays learns what anybody has been paid, an approver what his applicants have, all others what they have. */
answer(
  financeBillHistoryRecordList,
  ({ businessType, payStatus, receiverName, ...paging }, { member, may }) => {
    // The search through the applications comes last, so it runs only if no right and not the
    // caller's own name has settled the matter.
    const mayKnow =
      may('reimbursementPay') ||
      may('financeBillGenerateRequestPayBill') ||
      may('financeBillList') ||
      receiverName === nameOf(member!.id) ||
      !!applications.find((each) => each.fields.payee === receiverName && reviews(each, member?.id))
    // Without that knowledge the answer is an empty page, not a refusal. billTold comes before the
    // second filter, because the receiver's name is read from what it returns. The name must match
    // in full.
    const found = financeBills
      .all(({ isVoid, tenantId }) => mayKnow && !isVoid && tenantId === member?.tenantId)
      .map(billTold)
      .filter(
        (bill) =>
          bill.receiverName === receiverName &&
          (!businessType || isSameCode(bill.businessType, businessType)) &&
          idsOf(payStatus).includes(String(bill.payStatus)),
      )
    return pageOf(found, paging)
  },
  byRecord,
)
