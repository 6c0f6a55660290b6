// What people choose from: the departments of their company, and job posts.
import { getOrganizationTree } from '@/api/people/organizationApi'
import { positionList } from '@/api/people/userAdminApi'
import type { Organization } from '@/domain/people/user'
import { Records } from '../records'
import { answerAccounts, toAll } from '../server'
import { departments } from './departments'

export { departments, isWithinDepartment } from './departments'

export const positions = new Records<{ id: number; name: string }>(() =>
  '总经理 车工 裁剪工 仓管员 质检员 跟单员 纸样师 行政主管 尾部工 采购员 设计师 财务会计 车间组长'
    .split(' ')
    .map((name) => ({ name })),
)

const below = (parentId: number, tenantId: number): Organization[] =>
  departments
    .inOrder((each) => each.parentId === parentId && each.tenantId === tenantId)
    .map(({ id, text }) => ({ id, text, children: below(id, tenantId) }))

answerAccounts(getOrganizationTree, (_sent, { member }) => (member ? below(0, member.tenantId) : []), toAll)

answerAccounts(positionList, (paging) => positions.page(paging), toAll)
