// What the company has to pay, or has paid.
import { financeBillHistoryRecordList } from '@/api/financeApi'
import { idsOf } from '@/domain/approvals/process'
import type { FinanceBill, payStatus } from '@/domain/finance/bill'
import { type CodeOf } from '@/domain/options'
import { nameOf } from '../people/accounts'
import { payeeAccounts } from '../people/payeeAccounts'
import { pageOf, Records } from '../records'
import { answer } from '../server'

export interface StoredBill extends Omit<FinanceBill, 'shortName' | 'defaultPayInfo'> {
  tenantId: number
  payStatus: CodeOf<typeof payStatus>
  receiverName: string
}

export const financeBills = new Records<StoredBill>()

/** Approvers learn what anybody has been paid, all others what they have. */
answer(financeBillHistoryRecordList, ({ businessType, payStatus, receiverName, ...paging }, { member, may }) => {
  const mayKnow = may('reimbursementExamineList') || receiverName === nameOf(member!.id)
  const found = financeBills.all(
    (bill) =>
      mayKnow &&
      bill.tenantId === member?.tenantId &&
      bill.receiverName === receiverName &&
      (!businessType || bill.businessType === businessType) &&
      idsOf(payStatus).includes(String(bill.payStatus)),
  )
  const withAccount = found.map((bill) => {
    const account = bill.payAccountId ? payeeAccounts.get(bill.payAccountId) : undefined
    return {
      ...bill,
      shortName: account?.shortName ?? '',
      defaultPayInfo: account ? `${account.bank} ${account.payAccount}` : '',
    }
  })
  return pageOf(withAccount, paging)
})
