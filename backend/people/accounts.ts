// Companies, the accounts that log in, and their members.
import type { WorkingStatus } from '@/domain/people/login'
import { Records } from '../records'

export interface Tenant {
  id: number
  name: string
  /** Whether only allowed devices may log in: PCs, phones. */
  deviceControl: { 1: boolean; 2: boolean }
}

export const tenants = new Records<Tenant>(() => [
  { name: '锦云服饰有限公司', deviceControl: { 1: false, 2: false } },
  { name: '远山制衣厂', deviceControl: { 1: false, 2: true } },
])

export interface Account {
  id: number
  loginName: string
  password: string
  username: string
  /** 0 the platform, 1 a company, 2 an ordinary user, 3 a factory. */
  type: 0 | 1 | 2 | 3
  cancelled: boolean
  /** Login rules, "1" yes: on several devices at once, on several of one kind, on a further one by SMS code only. */
  isMultiDevice: string
  isSameType: string
  isCaptcha: string
  pushClient?: string
}

export const demoPassword = 'demo1234'

const account = (loginName: string, username: string, type: Account['type'], more: Partial<Account> = {}) => ({
  loginName,
  username,
  type,
  password: demoPassword,
  cancelled: false,
  isMultiDevice: '1',
  isSameType: '1',
  isCaptcha: '0',
  ...more,
})

export const accounts = new Records<Account>(() => [
  account('13800000001', '周敏', 1),
  account('13800000002', '李秀英', 2),
  account('13800000003', '陈国强', 3),
  account('13800000004', '吴小雨', 2),
  account('13800000005', '赵磊', 2, { cancelled: true }),
  account('13800000006', '孙远山', 1),
])

/** An account's place in a company. */
export interface Member {
  id: number
  accountId: number
  tenantId: number
  organId: number
  roleIds: number[]
  workingStatus: WorkingStatus
}

const member = (accountId: number, tenantId: number, organId: number, roleIds: number[]) => ({
  accountId,
  tenantId,
  organId,
  roleIds,
  workingStatus: 1 as const,
})

export const members = new Records<Member>(() => [
  member(1, 1, 1, [1]),
  member(2, 1, 4, [2]),
  member(3, 1, 5, [3]),
  member(5, 1, 4, [2]),
  member(6, 2, 1, [1]),
])

export const memberOf = (accountId: number) => members.find((each) => each.accountId === accountId)
