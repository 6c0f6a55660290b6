import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ask } from '@/utils/messages'
import { openApp, says } from '../../../tests/app'
import { touch } from '../../../tests/thumb'

const here = [9, 9]

test('a question under the thumb that has pressed something else wants a look; elsewhere it hears at once', async () => {
  await openApp('pages/application/index')
  const yes = () => page.getByRole('button', { name: '确认' }).element()
  const now = performance.now.bind(performance)
  vi.spyOn(performance, 'now').mockImplementation(() => now() + 1000) // he has looked at the page
  const before = performance.now()
  touch(document.body, before, here)
  const unseen = ask('以您填写的为准吗?')
  await says('以您填写的为准吗?')
  touch(yes(), before + 1000, here)
  const open = new Promise((resolve) => setTimeout(resolve, 50, 'open'))
  expect(await Promise.race([unseen, open])).toBe('open')
  touch(yes(), performance.now() + 3000, here)
  expect(await unseen).toBe(true)

  const expected = ask('确定删除吗?')
  await says('确定删除吗?')
  touch(yes(), performance.now() + 700, [200, 9])
  expect(await expected).toBe(true)
})
