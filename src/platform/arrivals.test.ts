// A page or sheet that comes under the thumb: a late second tap, still meant for the button before, chooses nothing on it.
import { beforeEach, expect, test, vi } from 'vitest'
import { cardOf, front, openApp, shows } from '../../tests/app'
import { touch } from '../../tests/thumb'

const now = performance.now.bind(performance)
let ahead = 0
beforeEach(() => void vi.spyOn(performance, 'now').mockImplementation(() => now() + ahead))

/** Taps a button, and again where it was, after a second. */
async function tapTwice(button: Element, arrives: () => Promise<unknown>) {
  const { left, top, width, height } = button.getBoundingClientRect()
  const [x, y] = [left + width / 2, top + height / 2]
  ahead += 1000 // he has looked at the page
  const moment = performance.now()
  touch(button, moment, [x, y])
  await arrives()
  return touch(document.elementFromPoint(x, y)!, moment + 1000, [x, y])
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

test('on the next step of a card', async () => {
  await openApp('pages/orderSubPackage/extraFeeFollow/index')
  const button = front.getByRole('button', { name: '生产审核', exact: true }).first()
  await expect.element(button).toBeVisible()
  const { left, top, width, height } = button.element().getBoundingClientRect()
  const middle = [left + width / 2, top + height / 2] as const
  const arrives = () => expect.poll(() => document.elementFromPoint(...middle)?.textContent?.trim()).toBe('人事审核')
  expect(await tapTwice(button.element(), arrives)).toBe(false)
})
