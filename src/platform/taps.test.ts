import { beforeEach, expect, test, vi } from 'vitest'
import { touch } from '../../tests/thumb'
import { letSettle, tappedOn, touchDoes } from './taps'

let clock = performance.now()
const pressed = vi.fn()

/** Buttons under each other; one that is taken away makes room for the next. */
let list: HTMLElement
beforeEach(() => {
  pressed.mockClear()
  document.body.replaceChildren()
  list = document.body.appendChild(document.createElement('div'))
  list.innerHTML = ['甲', '乙', '丙']
    .map((text) => `<button style="display: block; height: 60px">${text}</button>`)
    .join('')
  list.addEventListener('click', ({ target }) => pressed((target as Element).textContent))
  clock += 5000
  vi.spyOn(performance, 'now').mockImplementation(() => clock)
})

/** So many ms after the last one; a drag begins elsewhere. */
function tap(pause: number, y = 20, from = y) {
  clock += pause
  const { left, top } = list.getBoundingClientRect()
  const [start, end] = [from, y].map((height) => [left + 10, top + height])
  return touch(document.elementFromPoint(start[0], start[1])!, clock, start, end)
}
const hears = (...texts: string[]) => expect(pressed.mock.calls.flat()).toEqual(texts)

test('a hurried second tap does not reach what has come into the place of the first one', () => {
  tap(0)
  tap(150) // the same button twice
  list.firstElementChild!.remove()
  tap(400)
  tap(300) // on and on
  hears('甲', '甲')
  tap(300)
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
  clock += 100
  finish()
  tap(900)
  tap(300) // on and on
  hears('甲')
  tap(700)
  tap(100, 80) // another place
  hears('甲', '乙', '丙')
})

test('so does what comes under the thumb, however late; elsewhere it can be pressed sooner', () => {
  tap(0)
  clock += 2000
  list.firstElementChild!.remove()
  letSettle(list)
  tap(1400)
  hears('甲')
  clock += 2000
  letSettle(list)
  tap(700, 80)
  tap(100, 80) // the same button twice
  hears('甲', '丙', '丙')
})

test('who taps patiently is heard', () => {
  tap(0)
  for (const place of ['乙', '丙']) {
    list.firstElementChild!.remove()
    letSettle(list)
    tap(400)
    tap(400)
    expect(pressed).not.toHaveBeenLastCalledWith(place)
    tap(400)
    expect(pressed).toHaveBeenLastCalledWith(place)
  }
})

test('what has just moved is deaf for a moment, wherever it is touched', () => {
  letSettle(list)
  tap(200, 80)
  hears()
  tap(600, 140)
  hears('丙')
})

test('a finger that drags is never held up', () => {
  tap(0)
  letSettle(list)
  expect(tap(300, 20, 80)).toBe(true)
})

test.each([
  ['taps on and on', 500, '乙'],
  ['looks first', 700, undefined],
])('who does something, and %s, presses what has come into its place', (_name, pause, asked) => {
  tap(0)
  touchDoes()
  clock += 100
  list.firstElementChild!.remove()
  letSettle(list)
  tap(pause) // it shows itself
  tap(700)
  hears('甲', '乙')
  expect(tappedOn()).toBe(asked)
})
