import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openPage, router, shownPage } from '@/platform/navigation'
import { openApp, scanNext } from '../../../tests/app'

const camera = page.getByText('可以从相册选择图片')
const opens = (path: string) => vi.waitFor(() => expect(shownPage.value!.route.path).toBe('/' + path))

test('a code of the terminal’s scanner closes the camera and opens the worker’s steps; coming back the camera rests once', async () => {
  await openApp('pages/scanCode/index', {}, 'worker')
  await expect.element(camera).toBeVisible()
  await scanNext('F000441 & more')
  await opens('pages/saofei/index')
  expect(shownPage.value!.route.query).toEqual({ id: 'F000441 & more' })
  await expect.element(camera).not.toBeInTheDocument()

  router.back()
  await opens('pages/scanCode/index')
  await expect.element(page.getByText('点击扫码')).toBeVisible()
  expect(camera.query()).toBeNull()
  await openPage('pages/profile/profile')
  await openPage('pages/scanCode/index')
  await expect.element(camera).toBeVisible()
})

test('an invitation hands on its company and department, and nothing else', async () => {
  await openApp('pages/scanCode/index', {}, 'newcomer')
  await scanNext('https://example.com/?type=join&tId=1&oId=4&userId=1')
  await opens('pages/joinCompany/index')
  expect(shownPage.value!.route.query).toEqual({ tId: '1', oId: '4' })
})
