// The money side of an application: who pays it from where, and whether it has been paid.
import { free, pay, saveCheck } from '@/api/reimbursementApi'
import { generateRequestPayBill, reimbursementCheckIsDone, savePayAccount, updateBrand } from '@/api/reviewApi'
import { applicationStatus, payment, stands } from '@/domain/approvals/application'
import { lineCheck } from '@/domain/approvals/expense'
import { payStatus, payType } from '@/domain/finance/bill'
import { accountOwner } from '@/domain/people/payeeAccount'
import { brands } from '../brands'
import { financeBills } from '../finance/bills'
import { payeeAccounts } from '../people/payeeAccounts'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { now } from '../time'
import { applicationOf, applications, billOf, billTypes, mayRead, processIdOf } from './applications'

// Any status other than under review counts as done, a refusal too. Without a process id the
// answer is 0.
answer(reimbursementCheckIsDone, ({ processId }, caller) =>
  processId && applicationOf({ processId }, caller).status !== applicationStatus.underReview ? 1 : 0,
)

answer(
  updateBrand,
  ({ id, brandId }, caller) => {
    // generateRequestPayBill later copies this brand, with its name, into the bill.
    applicationOf({ id }, caller).brandId = brands.get(brandId).id
    return null
  },
  'reimbursementExamineList',
)

answer(
  savePayAccount,
  ({ id, payAccountId }, caller) => {
    const account = payeeAccounts.get(payAccountId)
    // Only an account of the company itself will do, and only of the company the caller belongs
    // to.
    if (account.type !== accountOwner.company || account.refId !== caller.member?.tenantId)
      throw new Refusal('请选择账户')
    applicationOf({ id }, caller).payAccountId = account.id
    return null
  },
  'reimbursementExamineList',
)

/** Answers when it was paid; a day that is sent later corrects it. */
answer(
  pay,
  ({ processId, actualPayTime }, caller) => {
    const application = applicationOf({ processId }, caller)
    if (application.isNeedPay === payment.free) throw new Refusal('该申请无需支付')
    // Once paid, only a new day is accepted, and neither the bill nor the approval is asked about
    // again. Before that, an application with a bill is refused, because it is paid through the
    // bill, and so is one that doesn't stand.
    if (application.actualPayTime) {
      if (!actualPayTime) throw new Refusal('该申请已支付')
    } else if (billOf(application)) throw new Refusal('该申请已提交付款')
    else if (!stands(application)) throw new Refusal('该申请未通过审批，不能支付')
    // The assignment is also the answer: the day that was sent, or the present time if none was.
    return (application.actualPayTime = actualPayTime || now())
  },
  'reimbursementPay',
)

answer(
  free,
  ({ processId, isNeedPay }, caller) => {
    const application = applicationOf({ processId }, caller)
    // Together with the check in pay, which refuses what is free, this keeps an application from
    // being both paid and free of payment.
    if (application.actualPayTime) throw new Refusal('该申请已支付')
    // Any value other than needed, even a missing one, sets it free.
    application.isNeedPay = isNeedPay === payment.needed ? payment.needed : payment.free
    return null
  },
  'reimbursementFree',
)

/** Lines of an expense are looked at once more, one by one. */
answer(
  saveCheck,
  ({ detail }, caller) => {
    // The lines of all applications the caller may read are put together, so one he may not read
    // gives the same message as one that doesn't exist. Kinds without such lines add nothing.
    const lines = applications.all(mayRead(caller)).flatMap(({ fields }) => fields.detail ?? [])
    for (const { id, checkStatus, checkOpinion } of JSON.parse(detail)) {
      const line = lines.find((each) => each.id === id)
      if (!line) throw new Refusal('数据不存在')
      // A rejection is final, but it may be sent again as a rejection, for instance with another
      // opinion.
      if (line.checkStatus === lineCheck.rejected && checkStatus !== lineCheck.rejected)
        throw new Refusal('该明细已驳回')
      // Just these two values are taken over, so amounts or classes sent along can't change the
      // line.
      Object.assign(line, { checkStatus, checkOpinion })
    }
    return null
  },
  'reimbursementExamineList',
)

/** An approved request for money becomes a bill, once. */
answer(
  generateRequestPayBill,
  ({ processId }, caller) => {
    const application = applicationOf({ processId }, caller)
    const { id, type, status, tenantId, isNeedPay, fields, brandId, payAccountId } = application
    const businessType = billTypes[type]
    // It must be approved, of a type that has a kind of bill, and not free of payment.
    if (status !== applicationStatus.approved || !businessType || isNeedPay === payment.free)
      throw new Refusal('该申请不能提交付款')
    // Paying directly and paying by bill exclude each other: this refuses what pay has settled,
    // and pay refuses a first payment once there is a bill.
    if (application.actualPayTime) throw new Refusal('该申请已支付')
    if (billOf(application)) throw new Refusal('该申请已提交付款')
    // Payee, amount and brand name are copied as they are now, so the bill doesn't follow later
    // changes to the application. Its number is made from the application's process id.
    financeBills.add({
      tenantId,
      num: `FK${processIdOf({ id })}`,
      businessType,
      refId: id,
      payType: payType.ordinary,
      payStatus: payStatus.open,
      receiverName: fields.payee,
      amount: Number(fields.totalAmount),
      createTime: now(),
      payTime: '',
      payUserName: '',
      payAccountId: payAccountId ?? '',
      payBrandId: brandId ?? '',
      payBrandName: brandId ? brands.get(brandId).name : '',
    })
    return null
  },
  'financeBillGenerateRequestPayBill',
)
