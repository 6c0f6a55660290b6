import { personalAccount, personalSave } from '@/api/reimbursementApi'
import { accountOwner, type PayeeAccount } from '@/domain/people/payeeAccount'
import { madeBefore } from '@/utils/madeBefore'

/** An account of the user himself; a new one is stored once. */
export async function saveOwnAccount(account: PayeeAccount) {
  const type = accountOwner.person
  const sent = { ...account, type }
  const find = () => personalAccount({ type, currentPage: 1, pageSize: 1000 })
  if (account.id || !(await madeBefore(personalSave, sent, ['payUserName', 'payAccount', 'bank'], find)))
    await personalSave(sent)
}
