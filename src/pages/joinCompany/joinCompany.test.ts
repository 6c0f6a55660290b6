/*
 * Opens the joining page with an invitation to a company (tId), with one into a department (oId)
 * or with none, and follows what confirming, cancelling or scanning leads to. Results are read
 * both from the page's texts and from the backend's own records, joinRequests and members, which
 * the tests share with the app and also edit directly.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { invitationCode } from '@/domain/codes/linkCodes'
import { shownPage } from '@/platform/pages/navigation'
import { memberIds, members } from '../../../backend/people/accounts'
import { joinRequests } from '../../../backend/people/joining'
import { openApp, press, says, scanNext } from '../../../tests/app'

const path = 'pages/joinCompany/index'
const { worker } = memberIds

test('an invitation asks before it sends anything, and once', async () => {
  await openApp(path, { tId: 1 }, 'newcomer')
  await expect.element(page.getByText('是否加入邀请您的公司')).toBeVisible()
  expect(joinRequests.all()).toEqual([])
  await press('确认')
  await expect.element(page.getByText('成功申请，请耐心等待公司审核')).toBeVisible()
  expect(joinRequests.all()).toMatchObject([{ accountId: 4, tenantId: 1 }])
  await expect.poll(() => shownPage.value!.route.fullPath).toBe('/' + path) // a reload finds no invitation
})

test('an invitation into a department asks, too, and is for newcomers', async () => {
  await openApp(path, { oId: 6 }, 'worker')
  await press('确认')
  await says('您已属于生产车间，调换部门请联系管理员')
  expect(members.get(worker).orgaId).toBe(4)

  // Moved to 1, the worker is no longer turned away as he was at 4. Cancelling leaves him at 1,
  // and the same invitation confirmed takes him to 6.
  members.get(worker).orgaId = 1
  await openApp(path, { oId: 6 }, 'worker')
  await press('取消')
  expect(members.get(worker).orgaId).toBe(1)

  await openApp(path, { oId: 6 }, 'worker')
  await press('确认')
  await expect.element(page.getByText('加入成功')).toBeVisible()
  expect(members.get(worker).orgaId).toBe(6)
  await expect.poll(() => shownPage.value!.route.path).toBe('/pages/scanCode/index')
})

test('the terminal’s scanner reads an invitation on the page, and nothing else', async () => {
  await openApp(path, {}, 'newcomer')
  // A code of another kind gets a prompt and doesn't end the listening: the next scan still
  // counts.
  await scanNext('id=5#type=ML')
  await expect.element(page.getByText('请扫描公司的邀请二维码')).toBeVisible()
  await scanNext(invitationCode({ type: 1, tenantId: 2, userId: '' }))
  await press('确认')
  await expect.poll(() => joinRequests.all()).toMatchObject([{ accountId: 4, tenantId: 2 }])
})
