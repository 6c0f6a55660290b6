// The departments of the companies, and job posts.
import { isAmong } from '@/domain/options'
import { Records } from '../records'

interface Department {
  id: number
  tenantId: number
  text: string
  /** 0 for the company itself. */
  parentId: number
  /** The factory that its people speak for, not their company; 0: none that is known. */
  factoryId?: number
  /** Newcomers join it by a code that hangs there. */
  isOpen?: boolean
}

const department = (text: string, parentId = 1, tenantId = 1) => ({ text, parentId, tenantId })

const partners = 5

export const departments = new Records<Department>(() => [
  department('锦云服饰有限公司', 0),
  department('人事行政部'),
  department('仓储部'),
  department('生产车间'),
  { ...department('合作加工厂'), factoryId: 0 },
  { ...department('裁床组', 4), isOpen: true },
  department('质检部'),
  department('跟单部'),
  department('设计部'),
  department('版房', 9),
  { ...department('尾部组', 4), isOpen: true },
  department('远山制衣厂', 0, 2),
  department('采购部'),
  department('财务部'),
  { ...department('远山对接组', partners), factoryId: 2 },
  { ...department('宏达对接组', partners), factoryId: 3 },
  { ...department('锦绣对接组', partners), factoryId: 4 },
])

export const posts = new Records<{ id: number; name: string }>(() =>
  '总经理 车工 裁剪工 仓管员 质检员 跟单员 纸样师 行政主管 尾部工 采购员 设计师 财务会计 车间组长'
    .split(' ')
    .map((name) => ({ name })),
)

/** It is one of the departments that are asked for, or lies below one. */
export const isWithinDepartment = (asked: string | undefined, id: number | ''): boolean =>
  isAmong(asked, id) || (!!id && isWithinDepartment(asked, departments.get(id).parentId || ''))
