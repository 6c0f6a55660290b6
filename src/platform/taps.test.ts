import { beforeEach, expect, test, vi } from 'vitest'
import { touch } from '../../tests/thumb'
import './scanner'
import { letSettle, touchDoes } from './taps'

const scan = 'com.android.server.scannerservice.broadcast'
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

/** The first button sends something; then it leaves, or stays for the next time. */
function send(leaves = true) {
  tap(0)
  const finish = touchDoes()
  if (leaves) list.firstElementChild!.remove()
  finish()
}

test('what has come, moved or changed in the last third of a second is not pressed, wherever it is', () => {
  letSettle(list)
  tap(200, 80)
  hears()
  tap(200, 140)
  hears('丙')
})

test('a second tap does not press what has come into the place of the first one', () => {
  tap(0)
  tap(150) // the same button twice
  list.firstElementChild!.remove()
  tap(300)
  hears('甲', '甲')
  clock += 2000
  tap(0)
  clock += 100
  list.firstElementChild!.remove()
  letSettle(list)
  tap(900)
  hears('甲', '甲', '乙')
  tap(150)
  hears('甲', '甲', '乙', '丙')
})

test('what has stayed where it is can be tapped as fast as one likes', () => {
  tap(0, 55)
  tap(150, 65)
  tap(150, 65)
  hears('甲', '乙', '乙')
})

test.each([200, 400, 700, 1000])('a second tap %i ms after one that has sent something does nothing', (pause) => {
  send()
  tap(pause)
  hears('甲')
  tap(1150 - pause) // the next one is heard a second after the first, whatever came between
  hears('甲', '乙')
})

test('a button that stays can send again after a second without a tap on it', () => {
  send(false)
  for (const pause of [1000, 1000, 400]) tap(pause)
  hears('甲')
  tap(1150)
  hears('甲', '甲')
})

test.each([
  ['typed', () => list.dispatchEvent(new Event('input', { bubbles: true }))],
  ['scanned', () => window.dispatchEvent(new CustomEvent(scan, { detail: { scannerdata: 'A-01-01' } }))],
  ['touched something else', () => tap(0, 140)],
])('whoever has %s meanwhile is heard at once', (_name, goOn) => {
  send(false)
  clock += 200
  goOn()
  pressed.mockClear()
  tap(200)
  hears('甲')
})

test('after a long wait for the answer, however often he has tapped meanwhile, the button rests as long', () => {
  tap(0)
  const finish = touchDoes()
  tap(2000) // the button takes no other tap until it is through
  clock += 500
  finish()
  tap(500)
  hears('甲', '甲')
})

test('a finger that drags is never held up', () => {
  tap(0)
  letSettle(list)
  expect(tap(300, 20, 80)).toBe(true)
})
