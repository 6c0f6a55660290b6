import { financeList } from '@/api/finance/financeApi'
import type { FinanceBill } from '@/domain/finance/bill'

/** As the server holds them: one that has been dealt with may have left the list of the page. */
export async function billsNow() {
  const { data } = await financeList({ examineStatus: '', payStatus: '', currentPage: 1, pageSize: 1000 })
  return data ?? []
}

export const billNow = async ({ id }: FinanceBill) => (await billsNow()).find((bill) => bill.id === id)
