// The accountant reviews what the company has to pay, pays it, and takes either back.
import * as api from '@/api/finance/financeApi'
import { accountList } from '@/api/people/userApi'
import type { Payee } from '@/domain/approvals/kinds/moneyRequest'
import { firstFault } from '@/domain/faults'
import { billReview, faultsInPayment, payable, payStatus, type FinanceBill } from '@/domain/finance/bill'
import { isSameCode } from '@/domain/options'
import { accountOwner } from '@/domain/people/payeeAccount'
import { applications, billTypes, demandComplete, isOf, refuseOwnPayment } from '../approvals/applications'
import { tellDoers, tellPayment } from '../approvals/approvedWork'
import { pictureAt } from '../formFields'
import { factoryNamed } from '../partners/factories'
import { bankDataOf } from '../partners/partnerAccounts'
import { supplierNamed } from '../partners/suppliers'
import { payeeAccounts, payerWith } from '../people/payeeAccounts'
import type { Caller } from '../people/sessions'
import { extraFees } from '../production/orders/extraFees'
import { Refusal } from '../refusal'
import { carrying } from '../search'
import { answer } from '../server'
import { now } from '../time'
import { billed, financeBills, linesOfBill, priceAnew, unpaid, type StoredBill } from './bills'

/**
 * The id alone doesn't identify the application: its type must also map to the bill's
 * businessType. A bill that no application stands behind gives undefined, which callers have to
 * allow for.
 */
const applicationOn = ({ businessType, refId }: StoredBill) =>
  applications.find((each) => each.id === refId && isSameCode(billTypes[each.type], businessType))

/** Whom it has paid; before that the payee of its application, or the default account of a partner. */
function payeeOf(bill: StoredBill) {
  const { supplierId, factoryId, receiverName, receiverAccount } = bill
  // Once paid, the bill's own record of the receiver counts, so a later change of the partner's
  // bank data doesn't rewrite a past payment.
  if (bill.payStatus === payStatus.paid) return { receiverName, receiverAccount }
  const { payee, account }: Partial<Payee> = applicationOn(bill)?.fields ?? {}
  if (payee) return { receiverName: payee, receiverAccount: account ?? '' }
  // A bill without a payee from an application has to name a supplier or a factory; the factory id
  // is taken for granted when there is no supplier.
  const { accountName, bankAccount } = supplierId
    ? bankDataOf(accountOwner.supplier, supplierId)
    : bankDataOf(accountOwner.factory, factoryId!)
  return { receiverName: accountName, receiverAccount: bankAccount }
}

/** The company's account that has paid it; before that the one that its approvers have chosen. */
function payerOf(bill: StoredBill) {
  // A paid bill keeps only the text of the account, so the payer is looked up by that and not by
  // id.
  if (bill.payStatus === payStatus.paid) return payerWith(bill.payAccount)
  const chosen = applicationOn(bill)?.payAccountId
  return chosen ? payeeAccounts.get(chosen) : undefined
}

/**
 * A bill without an application is nobody's own.
 */
const isOwn = (bill: StoredBill, { member }: Caller) => {
  const application = applicationOn(bill)
  return !!application && isOf(application, member?.id)
}

export function billTold(bill: StoredBill): FinanceBill {
  const payer = payerOf(bill)
  // The underscored names only take fields out of what is sent: company, proof and void mark stay
  // here, and both partner ids are replaced by names below.
  const { tenantId: _company, supplierId, factoryId, img: _proof, isVoid: _gone, ...fields } = bill
  return {
    ...fields,
    ...payeeOf(bill),
    amount: payable(bill.amount),
    supplier: supplierId ? supplierNamed(supplierId) : '',
    factoryName: factoryId ? factoryNamed(factoryId) : '',
    payAccountId: payer?.id ?? '',
    shortName: payer?.shortName ?? '',
    defaultPayInfo: payer ? `${payer.bank} ${payer.payAccount}` : bill.payAccount,
    payBrandId: payer?.brandId ?? '',
    payBrandName: payer?.storeName ?? '',
  }
}

/**
 * The list and billAt share this test, so a bill that is missing from the list can't be reached by
 * its id either.
 */
const isSeen =
  ({ member }: Caller) =>
  ({ tenantId, isVoid }: StoredBill) =>
    tenantId === member?.tenantId && !isVoid

answer(
  api.financeList,
  (sent, caller) =>
    financeBills
      .page(sent, (bill) => isSeen(caller)(bill) && carrying(sent, 'examineStatus', 'payStatus')(bill))
      .map((bill) => ({ ...billTold(bill), isOwn: isOwn(bill, caller) })),
  'financeBillList',
)

answer(
  accountList,
  (paging, { member }) =>
    payeeAccounts.page(paging, ({ type, refId }) => type === accountOwner.company && refId === member?.tenantId),
  'financeBillList',
)

/**
 * A void bill and one of another company get the same refusal, which doesn't tell that the bill
 * exists.
 */
function billAt(id: string, caller: Caller) {
  const bill = financeBills.get(id)
  if (!isSeen(caller)(bill)) throw new Refusal('数据不存在')
  return bill
}

answer(
  api.checkFinanceBill,
  ({ ids }, caller) => {
    const bill = billAt(ids, caller)
    if (bill.examineStatus !== billReview.waiting) throw new Refusal('该单据已审核')
    bill.examineStatus = billReview.reviewed
  },
  'financeBillCheck',
)

answer(
  api.rollbackCheckFinanceBill,
  ({ ids }, caller) => {
    const bill = billAt(ids, caller)
    // Payment has to be taken back before the review, so that no paid bill falls back to waiting
    // by this call.
    if (bill.payStatus === payStatus.paid) throw new Refusal('已支付不能审核生效')
    if (bill.examineStatus !== billReview.reviewed) throw new Refusal('该单据未审核')
    bill.examineStatus = billReview.waiting
  },
  'financeBillCheck',
)

/** Whatever the bill pays for tells the same as the bill. */
function settle(bill: StoredBill, { member }: Caller) {
  // Call this after the bill has been changed: it passes on the payTime it finds there. After a
  // payment that is a time; after a rollback it is empty, which clears the application's time and
  // marks the extra fees as unpaid again.
  const { id, payTime } = bill
  const application = applicationOn(bill)
  if (application) {
    application.actualPayTime = payTime
    tellDoers(application, member!.id)
    tellPayment(application, member!.id)
  }
  for (const line of linesOfBill(id)) if (line.kind === billed.fee) extraFees.get(line.refId).paid = !!payTime
}

answer(
  api.confirmPayFinanceBill,
  ({ id, img = '', ...sent }, caller) => {
    const bill = billAt(id, caller)
    if (bill.payStatus === payStatus.paid) throw new Refusal('该单据已支付')
    // Only a waiting bill is refused; reviewed and finished ones can both be paid.
    if (bill.examineStatus === billReview.waiting) throw new Refusal('该单据未审核，不能支付')
    const application = applicationOn(bill)
    // Bills for goods or work usually have no application, and then these two checks don't apply.
    if (application) {
      refuseOwnPayment(application, caller)
      demandComplete(application, caller)
    }
    const fault = firstFault(faultsInPayment(sent))
    if (fault) throw new Refusal(fault)
    pictureAt(img)
    const { payUserName, payAccount, actualAmount } = sent
    // Name and account are taken as a pair: without a name that was sent, an account that was sent
    // is ignored too. This must be read before the bill is marked as paid, since payeeOf would
    // then return the bill's own receiver fields, still empty.
    const { receiverName, receiverAccount } = sent.receiverName ? sent : payeeOf(bill)
    const payment = { payUserName, payAccount, receiverName, receiverAccount, actualAmount: Number(actualAmount) }
    // All refusals stand above this line, so a refused payment leaves the bill as it was.
    Object.assign(bill, payment, { img, payStatus: payStatus.paid, payTime: now() })
    settle(bill, caller)
  },
  'financeBillConfirmPay',
)

answer(
  api.rollbackPayFinanceBill,
  ({ id }, caller) => {
    const bill = billAt(id, caller)
    if (bill.payStatus !== payStatus.paid) throw new Refusal('该单据未支付')
    // This has to come before priceAnew, which skips the lines of paid bills. If a line of 330 on
    // a bill of 1000 now costs 350, the bill becomes 1020 and waits for review again.
    Object.assign(bill, unpaid)
    priceAnew(linesOfBill(bill.id))
    settle(bill, caller)
  },
  'financeBillCancelPay',
)

answer(
  api.disable,
  ({ id }, caller) => {
    const bill = billAt(id, caller)
    // A reviewed bill must first go back to waiting, which in turn is refused while it is paid.
    if (bill.examineStatus === billReview.reviewed) throw new Refusal('该单据已审核，请先取消生效')
    // From here on billAt refuses the bill, so no call in this module can bring it back. Its lines
    // stop counting as billed unless they were paid.
    bill.isVoid = true
    const application = applicationOn(bill)
    if (application) tellDoers(application, caller.member!.id)
  },
  'financeDelete',
)
