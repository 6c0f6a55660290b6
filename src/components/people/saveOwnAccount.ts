import { personalAccount, personalSave } from '@/api/finance/reimbursementApi'
import { accountOwner, type PayeeAccount } from '@/domain/people/payeeAccount'
import { sendOnce } from '@/utils/sending/sendOnce'

export const ownAccounts = () => personalAccount({ type: accountOwner.person, currentPage: 1, pageSize: 1000 })

/** Those that money may go to. */
export const usableAccounts = async () => (await ownAccounts()).filter(({ isEnable }) => Number(isEnable))

/** An account of the user himself; a new one is stored once. */
export async function saveOwnAccount(account: PayeeAccount) {
  const sent = { ...account, type: accountOwner.person }
  await sendOnce(personalSave, sent, ownAccounts, { untold: ['type'] })
}
