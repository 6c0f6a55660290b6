import { personalAccount, personalSave } from '@/api/finance/reimbursementApi'
import { accountOwner, type PayeeAccount } from '@/domain/people/payeeAccount'
import { madeBefore } from '@/utils/sending/madeBefore'

export const ownAccounts = () => personalAccount({ type: accountOwner.person, currentPage: 1, pageSize: 1000 })

/** An account of the user himself; a new one is stored once. */
export async function saveOwnAccount(account: PayeeAccount) {
  const sent = { ...account, type: accountOwner.person }
  if (account.id || !(await madeBefore(personalSave, sent, ['payUserName', 'payAccount', 'bank'], ownAccounts)))
    await personalSave(sent)
}
