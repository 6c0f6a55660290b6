// The departments of the companies and their job posts.
import { getOrganizationTree } from '@/api/people/organizationApi'
import { positionList } from '@/api/people/userAdminApi'
import { isAmong } from '@/domain/options'
import type { Organization } from '@/domain/people/user'
import { Records } from '../records'
import { answerAccounts, toAll } from '../server'

interface Department {
  id: number
  tenantId: number
  text: string
  /** 0 for the company itself. */
  parentId: number
}

const department = (text: string, parentId = 1, tenantId = 1) => ({ text, parentId, tenantId })

export const departments = new Records<Department>(() => [
  department('锦云服饰有限公司', 0),
  department('人事行政部'),
  department('仓储部'),
  department('生产车间'),
  department('合作加工厂'),
  department('裁床组', 4),
  department('质检部'),
  department('跟单部'),
  department('设计部'),
  department('版房', 9),
  department('尾部组', 4),
  department('远山制衣厂', 0, 2),
  department('采购部'),
  department('财务部'),
])

export const positions = new Records<{ id: number; name: string }>(() =>
  '总经理 车工 裁剪工 仓管员 质检员 跟单员 纸样师 行政主管 尾部工 采购员 设计师 会计 车间组长'
    .split(' ')
    .map((name) => ({ name })),
)

/** It is one of the departments that are asked for, or lies below one. */
export const isWithinDepartment = (asked: string | undefined, id: number | ''): boolean =>
  isAmong(asked, id) || (!!id && isWithinDepartment(asked, departments.get(id).parentId || ''))

const below = (parentId: number, tenantId: number): Organization[] =>
  departments
    .inOrder((each) => each.parentId === parentId && each.tenantId === tenantId)
    .map(({ id, text }) => ({ id, text, children: below(id, tenantId) }))

answerAccounts(getOrganizationTree, (_sent, { member }) => (member ? below(0, member.tenantId) : []), toAll)

answerAccounts(positionList, (paging) => positions.page(paging), toAll)
