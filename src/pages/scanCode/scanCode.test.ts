/*
 * These tests check where a scanned code leads and what it hands to the next page, and when the
 * camera runs. Codes come in as from a scanner; the page shown and its query are then read from
 * the navigation.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openPage, router, shownPage } from '@/platform/pages/navigation'
import { openApp, scanNext, shows } from '../../../tests/app'

const camera = page.getByText('可以从相册选择图片')

test('a code of the terminal’s scanner closes the camera and opens the worker’s steps; coming back the camera rests once', async () => {
  await openApp('pages/scanCode/index', {}, 'worker')
  await expect.element(camera).toBeVisible()
  // The space and the ampersand are there to see that the code reaches the query whole and is not
  // cut into two parameters.
  await scanNext('F000441 & more')
  await shows('pages/saofei/index')
  expect(shownPage.value!.route.query).toEqual({ id: 'F000441 & more' })
  await expect.element(camera).not.toBeInTheDocument()

  router.back()
  await shows('pages/scanCode/index')
  await expect.element(page.getByText('点击扫码')).toBeVisible()
  // query looks once without waiting, so the button is awaited first. The rest lasts for this
  // return only: opened anew, the page starts the camera again.
  expect(camera.query()).toBeNull()
  await openPage('pages/profile/profile')
  await openPage('pages/scanCode/index')
  await expect.element(camera).toBeVisible()
})

test('an invitation hands on its company and department, and nothing else', async () => {
  await openApp('pages/scanCode/index', {}, 'newcomer')
  await scanNext('https://example.com/?type=join&tId=1&oId=4&userId=1')
  await shows('pages/joinCompany/index')
  // toEqual on the whole query makes sure that type and userId are left behind.
  expect(shownPage.value!.route.query).toEqual({ tId: '1', oId: '4' })
})
