import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { ask } from '@/utils/messages'
import { openApp, says } from '../../../tests/app'

/** A touch on the button that agrees, so many ms from now. */
function agree(later: number) {
  const button = page.getByRole('button', { name: '确认' }).element()
  const time = performance.now() + later
  const changedTouches = [new Touch({ identifier: 0, target: button, clientX: 9, clientY: 9 })]
  const touch = new TouchEvent('touchend', { changedTouches, bubbles: true, cancelable: true })
  const click = new MouseEvent('click', { bubbles: true, cancelable: true })
  for (const event of [touch, click]) button.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: time }))
}

test('the second of two hurried taps does not answer a question that follows another one', async () => {
  await openApp('pages/application/index')
  const first = ask('是否确认入库')
  await says('是否确认入库')
  await page.getByRole('button', { name: '确认' }).click()
  expect(await first).toBe(true)

  const second = ask('确定再次提交吗?')
  await says('确定再次提交吗?')
  agree(700)
  const open = new Promise((resolve) => setTimeout(resolve, 50, 'open'))
  expect(await Promise.race([second, open])).toBe('open')
  agree(3000)
  expect(await second).toBe(true)
})
