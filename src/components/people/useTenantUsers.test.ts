/*
 * Runs the loader and the composable in the opened app, while the tests edit the backend's
 * accounts and members directly. Such an edit shows whether an answer came from the cache or was
 * fetched anew. The cache is shared by the whole module, so a test that needs fresh people logs in
 * anew or calls forgetTenantUsers first.
 */
import { expect, test, vi } from 'vitest'
import { accounts, memberIds, members } from '../../../backend/people/accounts'
import { openApp, refuse } from '../../../tests/app'
import { forgetTenantUsers, loadTenantUsers, useTenantUsers } from './useTenantUsers'

const names = async () => (await loadTenantUsers()).map(({ name }) => name)

test('the people of the company are loaded once in a session', async () => {
  await openApp('pages/profile/profile')
  expect(await names()).toContain('李秀英')
  accounts.get(2).username = '李英'
  expect(await names()).toContain('李秀英')
  // Another login brings another access token, and the cache holds only for the token it was
  // loaded with.
  await openApp('pages/profile/profile', {}, 'worker')
  expect(await names()).toContain('李英')
})

test('they stand in their departments, also those who have left', async () => {
  await openApp('pages/profile/profile')
  members.get(memberIds.worker).status = 1
  forgetTenantUsers()
  const { departments } = useTenantUsers()
  await vi.waitFor(() => expect(departments.value).toBeDefined())
  expect(departments.value![1]).toMatchObject({
    id: 'a1',
    value: 'a1',
    name: '生产车间',
    children: expect.arrayContaining([expect.objectContaining({ id: 2, value: 2, label: '李秀英' })]),
  })
})

test('whoever stands in a field is offered there, whatever the settings say', async () => {
  await openApp('pages/profile/profile')
  // The chosen id is merged with whatever the settings offer, so this one person is listed
  // although the request for them is refused.
  refuse('userDisplay/get', '没有权限')
  const { users } = useTenantUsers({ selectId: '设计师', chosen: () => memberIds.worker })
  await vi.waitFor(() => expect(users.value.map(({ id }) => id)).toEqual([memberIds.worker]))
})
