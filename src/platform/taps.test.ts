import { beforeEach, expect, test, vi } from 'vitest'
import { letSettle, touchDoes } from './taps'

let clock = performance.now()
const pressed = vi.fn()

/** Buttons under each other; one that is taken away makes room for the next. */
let list: HTMLElement
beforeEach(() => {
  pressed.mockClear()
  list = document.body.appendChild(document.createElement('div'))
  list.innerHTML = ['甲', '乙', '丙']
    .map((text) => `<button style="display: block; height: 60px">${text}</button>`)
    .join('')
  list.addEventListener('click', ({ target }) => pressed((target as Element).textContent))
  clock += 5000
})

/** A touch as the phone reports it, so many ms after the one before; the click only follows when nobody has stopped it. */
function tap(pause: number, y = 20) {
  clock += pause
  const x = 10
  const at = (event: Event) => Object.defineProperty(event, 'timeStamp', { value: clock })
  const { left, top } = list.getBoundingClientRect()
  const [clientX, clientY] = [left + x, top + y]
  const target = document.elementFromPoint(clientX, clientY)!
  const changedTouches = [new Touch({ identifier: 0, target, clientX, clientY })]
  const isHeard = target.dispatchEvent(
    at(new TouchEvent('touchend', { changedTouches, bubbles: true, cancelable: true })),
  )
  if (isHeard) target.dispatchEvent(at(new MouseEvent('click', { bubbles: true, cancelable: true })))
}
const hears = (...texts: string[]) => expect(pressed.mock.calls.flat()).toEqual(texts)

test('a hurried second tap does not reach what has come into the place of the first one', () => {
  tap(0)
  tap(150) // the same button twice
  list.firstElementChild!.remove()
  tap(400)
  tap(400) // on and on
  hears('甲', '甲')
  tap(600)
  tap(100, 80) // another place
  hears('甲', '甲', '乙', '丙')
})

test('neighbours that have stayed where they are can be tapped as fast as one likes', () => {
  tap(0, 55)
  tap(150, 65)
  hears('甲', '乙')
})

test('where something was done, what has come there wants a look before it is pressed', () => {
  tap(0)
  const finish = touchDoes()
  list.firstElementChild!.remove()
  vi.spyOn(performance, 'now').mockReturnValueOnce(clock + 100)
  finish()
  tap(1000)
  tap(300) // on and on
  hears('甲')
  tap(700)
  tap(100, 80) // another place
  hears('甲', '乙', '丙')
})

test('who taps patiently is heard', () => {
  letSettle(list)
  clock = performance.now()
  tap(400, 80)
  tap(400, 80)
  tap(400, 80)
  hears()
  tap(400, 80)
  hears('乙')
})

test('what has just moved is deaf for a moment, wherever it is touched', () => {
  letSettle(list)
  clock = performance.now()
  tap(300, 80)
  tap(400, 80) // on and on
  hears()
  tap(600, 140)
  hears('丙')
})
