// The companies as others find them.
import { tenantList, totalTenantList } from '@/api/people/userApi'
import { accountType } from '@/domain/people/login'
import { Page } from '../records'
import { Refusal } from '../refusal'
import { answerAccounts, answerAnyone, byRecord } from '../server'
import { tenants, type StoredTenant } from './accounts'

/**
 * The company's name goes out under username, the field in which the callers receive it.
 */
const asFound = ({ id, name }: StoredTenant) => ({ tenantId: id, username: name })

/** Nobody gets them all for an empty name. */
answerAnyone(tenantList, ({ name, ...paging }) => {
  // Every name includes "", so without the first condition an empty search would match all
  // companies.
  const { rows, total } = tenants.page(paging, (each) => !!name && each.name.includes(name))
  return new Page(rows.map(asFound), total)
})

answerAccounts(
  totalTenantList,
  (_sent, { account }) => {
    // byRecord leaves the decision to the handler, so the account's type is checked here.
    if (account.type !== accountType.platform) throw new Refusal('您没有此操作的权限')
    return tenants.all().map(asFound)
  },
  byRecord,
)
