/*
 * Raises a message on the settings page, moves to the start page and polls until the strip's lower
 * edge is at or above the top edge of the tab bar there.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { relaunch, startPage } from '@/platform/pages/navigation'
import { toast } from '@/utils/messages'
import { openApp } from '../../../tests/app'

test('a message moves above the bar of the page that comes', async () => {
  await openApp('pages/set/set')
  toast('提示', 60_000)
  const message = page.getByRole('alert')
  await expect.element(message).toBeVisible()
  await relaunch(startPage)
  const bar = page.getByRole('tablist').last()
  await expect.element(bar).toBeVisible()
  const edge = () => message.element().getBoundingClientRect().bottom - bar.element().getBoundingClientRect().top
  await expect.poll(edge).toBeLessThanOrEqual(0)
})
