import { expect, test, vi } from 'vitest'
import './taps'

test('a hurried second tap does not reach what has come into the place of the first one', () => {
  const [button, other] = ['确认', '提交'].map((text) => document.body.appendChild(new Option(text)))

  const heard = vi.fn()
  document.body.addEventListener('touchend', heard)

  /** Whether a tap counts, so many ms after the one before. */
  let time = 0
  function tap(target: Element, clientX: number, pause: number) {
    const changedTouches = [new Touch({ identifier: 0, target, clientX, clientY: 600 })]
    const touch = new TouchEvent('touchend', { changedTouches, bubbles: true, cancelable: true })
    Object.defineProperty(touch, 'timeStamp', { value: (time += pause) })
    return target.dispatchEvent(touch)
  }
  expect(tap(button, 100, 1000)).toBe(true)
  expect(tap(button, 100, 100)).toBe(true)
  expect(tap(other, 105, 150)).toBe(false)
  expect(tap(other, 105, 200)).toBe(true)
  expect(tap(button, 300, 100)).toBe(true)
  expect(heard).toHaveBeenCalledTimes(4)
})
