import type { Paging } from '@/api/action'
import { financeBillHistoryRecordList } from '@/api/finance/financeApi'
import { billType, payStatus, type FinanceBill } from '@/domain/finance/bill'

/** What somebody has been paid, or is to be paid: the newest bills. */
export async function billsFor(receiverName: string, paging: Paging) {
  const payStates = Object.values(payStatus).join()
  return (await financeBillHistoryRecordList({ businessType: '', payStatus: payStates, receiverName, ...paging })).data
}

/** It pays an application, which `refId` names. */
export const paysApplication = ({ businessType }: FinanceBill) => Object.values<number>(billType).includes(businessType)
