import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { ask } from '@/utils/messages'
import { openApp, says } from '../../../tests/app'

/** A thumb on one place or another. */
function tap(target: Element, time: number, clientX = 9) {
  const changedTouches = [new Touch({ identifier: 0, target, clientX, clientY: 9 })]
  const touch = { changedTouches, touches: changedTouches, bubbles: true, cancelable: true }
  const events = [new TouchEvent('touchstart', touch), new TouchEvent('touchend', touch)]
  const [, isHeard] = events.map((event) =>
    target.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: time })),
  )
  if (isHeard) target.dispatchEvent(new MouseEvent('click', { bubbles: true }))
}

test('a question under the thumb that has pressed something else wants a look; elsewhere it hears at once', async () => {
  await openApp('pages/application/index')
  const yes = () => page.getByRole('button', { name: '确认' }).element()
  const before = performance.now()
  tap(document.body, before)
  const unseen = ask('以您填写的为准吗?')
  await says('以您填写的为准吗?')
  tap(yes(), before + 1400)
  const open = new Promise((resolve) => setTimeout(resolve, 50, 'open'))
  expect(await Promise.race([unseen, open])).toBe('open')
  tap(yes(), before + 2100)
  expect(await unseen).toBe(true)

  const expected = ask('确定删除吗?')
  await says('确定删除吗?')
  tap(yes(), performance.now() + 700, 200)
  expect(await expected).toBe(true)
})
