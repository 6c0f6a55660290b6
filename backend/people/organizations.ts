// What people choose from: the departments of their company, and job posts.
import { getOrganizationTree } from '@/api/people/organizationApi'
import { positionList } from '@/api/people/userAdminApi'
import type { Organization } from '@/domain/people/user'
import { seesFactory } from '../partners/factories'
import { answerAccounts, toAll } from '../server'
import { departments, posts } from './departments'
import type { Caller } from './sessions'

export { departments, isWithinDepartment, posts } from './departments'

/** A factory's people don't see the departments of other factories. */
const below = (parentId: number, caller: Caller): Organization[] =>
  departments
    .inOrder((each) => each.parentId === parentId && each.tenantId === caller.member?.tenantId)
    .filter(({ factoryId }) => !factoryId || seesFactory(caller, factoryId))
    .map(({ id, text }) => ({ id, text, children: below(id, caller) }))

answerAccounts(getOrganizationTree, (_sent, caller) => below(0, caller), toAll)

answerAccounts(positionList, (paging) => posts.page(paging), toAll)
