// A page or sheet that comes under the thumb: a late second tap, still meant for the button before, chooses nothing on it.
import { beforeEach, expect, test, vi } from 'vitest'
import { cardOf, front, openApp, says, shows } from '../../tests/app'
import { touch } from '../../tests/thumb'

const now = performance.now.bind(performance)
let ahead = 0
beforeEach(() => void vi.spyOn(performance, 'now').mockImplementation(() => now() + ahead))

/** Taps a button, and again where it was, after 1.3 s. */
async function tapTwice(button: Element, arrives: () => Promise<unknown>) {
  const { left, top, width, height } = button.getBoundingClientRect()
  const [x, y] = [left + width / 2, top + height / 2]
  ahead += 1000 // he has looked at the page
  const moment = performance.now()
  touch(button, moment, [x, y])
  await arrives()
  return touch(document.elementFromPoint(x, y)!, moment + 1300, [x, y])
}

test('on a page', async () => {
  await openApp('pages/orderSubPackage/delivery/index', {}, 'factory')
  const button = cardOf('预约交货').first().getByRole('button', { name: '预约交货' })
  await expect.element(button).toBeVisible()
  const arrives = () => shows('pages/orderSubPackage/delivery/booked')
  expect(await tapTwice(button.element(), arrives)).toBe(false)
})

test('in a sheet', async () => {
  await openApp('pages/finance/financeBillInvoiceMng')
  const button = cardOf('编辑').first().getByRole('button', { name: '编辑' })
  await expect.element(button).toBeVisible()
  const arrives = () => expect.element(front.getByRole('combobox', { name: '发票类型' })).toBeVisible()
  expect(await tapTwice(button.element(), arrives)).toBe(false)
})

test('whoever taps on and on is asked before the next thing is done', async () => {
  await openApp('pages/orderSubPackage/extraFeeFollow/index')
  const button = front.getByRole('button', { name: '生产审核', exact: true }).first()
  await expect.element(button).toBeVisible()
  const { left, top } = button.element().getBoundingClientRect()
  let clock = now() + 5000
  vi.spyOn(performance, 'now').mockImplementation(() => clock)
  const tap = () => touch(document.elementFromPoint(left + 9, top + 9)!, clock, [left + 9, top + 9])
  tap()
  clock += 100
  await expect.poll(() => document.elementFromPoint(left + 9, top + 9)?.textContent?.trim()).toBe('人事审核')
  for (const pause of [500, 700]) {
    clock += pause
    tap()
  }
  await says('确定人事审核?')
})
