import { expect, test } from 'vitest'
import { loginPropertiesList, userList } from '@/api/people/userAdminApi'
import { anyLogin } from '@/domain/people/loginRules'
import { anyUser } from '@/domain/people/user'
import { as } from '../../tests/member'
import '../all'

test('people are found by their department and by those above it', async () => {
  as(1)
  const everything = { currentPage: 1, pageSize: 99 }
  const staff = async (orgaId: number) =>
    (await userList({ ...anyUser, ...everything, orgaId })).map((each) => each.username)
  expect(await staff(4)).toEqual(expect.arrayContaining(['李秀英', '王建军']))
  expect(await staff(6)).toEqual(['王建军'])
  const { data } = await loginPropertiesList({ ...anyLogin, ...everything, organId: '4' })
  expect(data.map((each) => each.username)).toContain('王建军')
})
