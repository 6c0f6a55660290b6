/*
 * Follows one notice from unread to read: it takes an announcement without readers from the
 * backend's data, opens it from the list, goes back and expects its mark to be gone.
 */
import { expect, test } from 'vitest'
import { announcements } from '../../../backend/office/announcements'
import { cardOf, openApp, says, shows } from '../../../tests/app'

test('a notice is marked until its reader has opened it', async () => {
  const { title } = announcements.find(({ readers }) => !readers.length)!
  await openApp('pages/notice/notice')
  const mark = cardOf(title).getByRole('img', { name: '未读' })
  await expect.element(mark).toBeVisible()
  await cardOf(title).click()
  await shows('pages/notice/detail')
  await says(/发布于/)
  history.back()
  await shows('pages/notice/notice')
  await expect.element(mark).not.toBeInTheDocument()
})
