// Bills as the server holds them: one that has been dealt with may have left the list of the page.
import { financeList } from '@/api/finance/financeApi'
import { payStatus } from '@/domain/finance/bill'
import { everyRow } from '@/utils/lists'

export const unpaidBills = () =>
  everyRow(async (paging) => (await financeList({ examineStatus: '', payStatus: `${payStatus.open}`, ...paging })).data)

export async function lastPaidBills() {
  const asked = { examineStatus: '', payStatus: `${payStatus.paid}`, currentPage: 1, pageSize: 1000 }
  return (await financeList(asked)).data
}
