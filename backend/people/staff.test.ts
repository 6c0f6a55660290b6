import { beforeEach, expect, test } from 'vitest'
import {
  loginPropertiesList,
  roleGetMsgFunctionFindRoleFunction,
  roleGetMsgUserUpdateUser,
  RoleGetMsgUserBusinessUpdate,
  userList,
} from '@/api/people/userAdminApi'
import { bindOrganization } from '@/api/people/userApi'
import { anyLogin } from '@/domain/people/loginRules'
import { anyUser } from '@/domain/people/user'
import { as } from '../../tests/member'
import '../all'
import { startAfresh } from '../records'
import { members } from './accounts'
import { roles } from './roles'

const [boss, worker, factoryHead, clerk] = [1, 2, 5, 6]

beforeEach(startAfresh)

test('people are found by their department and by those above it', async () => {
  as(boss)
  const everything = { currentPage: 1, pageSize: 99 }
  const staff = async (orgaId: number) =>
    (await userList({ ...anyUser, ...everything, orgaId })).map((each) => each.username)
  expect(await staff(4)).toEqual(expect.arrayContaining(['李秀英', '王建军']))
  expect(await staff(6)).toEqual(['王建军'])
  const { data } = await loginPropertiesList({ ...anyLogin, ...everything, organId: '4' })
  expect(data.map((each) => each.username)).toContain('王建军')
})

test('nobody takes over the account of the company by giving it another telephone', async () => {
  as(boss)
  const people = await userList({ ...anyUser, currentPage: 1, pageSize: 99 })
  const rename = (userId: number) => {
    const user = people.find((each) => each.userId === userId)!
    return roleGetMsgUserUpdateUser({ info: { ...user, loginName: `1390000000${userId}` } }, userId)
  }
  await rename(worker)
  members.get(clerk).roleIds = [1]
  as(clerk)
  await expect(rename(boss)).rejects.toMatch('只能由本人修改')
  as(boss)
  await rename(boss)
})

test('an address brings nobody into another department', async () => {
  as(worker)
  await expect(bindOrganization({ orgaId: '9' })).rejects.toMatch('请联系管理员')
  members.get(worker).orgaId = 1
  await bindOrganization({ orgaId: '9' })
  expect(members.get(worker).orgaId).toBe(9)
})

test('a factory grants its people what a factory can use', async () => {
  as(factoryHead)
  const { id, codes } = roles.add({ ...roles.get(7), codes: [] })
  const offered = await roleGetMsgFunctionFindRoleFunction({ UBType: 'RoleFunctions', UBKeyId: id, isMobile: 0 })
  const names = offered.flatMap(({ child = [] }) => child.map(({ name }) => name))
  expect(names).toContain('工厂交货')
  expect(names).not.toContain('物料库存')
  expect(codes).toEqual([])
  const every = Array.from({ length: 2000 }, (_, place) => `[${place}]`).join('')
  await RoleGetMsgUserBusinessUpdate({ info: { type: 'RoleFunctions', keyId: id, btnStr: every } }, id)
  expect(roles.get(id).codes.sort()).toEqual([...new Set(roles.get(7).codes)].sort())
})
