/*
 * Checks which price limits an order's price, and when a price is refused. In-house the colour's
 * own price comes before the style's wages; outsourced, two agreed prices are weighed. The limits
 * found that way are what a typed price is then held against.
 */
import { expect, test } from 'vitest'
import { capInHouse, capsOutsourced, faultInPrice, faultInRates } from './priceCaps'

const steps = [
  { color: '-1', commonPrice: 17 },
  { color: '黑色', commonPrice: 18 },
]

// Red has no row, so it takes the price under "-1". Without that row, or with 0 in it, the wages
// of 20 apply.
test.each([
  ['黑色', steps, 18],
  ['红色', steps, 17],
  ['红色', steps.slice(1), 20],
  ['红色', [{ color: '-1', commonPrice: 0 }], 20],
])('in-house %s may cost what its factory gets for it, or else what the style costs', (color, prices, cap) =>
  expect(capInHouse(prices, { wages: 20 }, color)).toBe(cap),
)

test.each([
  [null, /设置该款式的外发总工价、裁床价格/],
  [{ wages: 0, wagesStatus: 1 }, /设置该款式的外发总工价、裁床价格/],
  [{ wages: 12, wagesStatus: 0 }, /设置该款式的外发总工价并且已审核/],
  [{ wages: -1, wagesStatus: 1 }, /设置该款式的外发总工价并且已审核/],
])('the rates %j are no measure', (rates, fault) => expect(faultInRates(rates)).toMatch(fault))

test('rates that were looked through are one', () =>
  expect(faultInRates({ wages: 12, wagesStatus: 1 })).toBeUndefined())

const agreed = [
  { color: '-1', firstPrice: 35, commonPrice: 33, firstTaxedPrice: 39, commonTaxedPrice: 40 },
  { color: '黑色', firstPrice: '' as const, commonPrice: 30, firstTaxedPrice: 0, commonTaxedPrice: 0 },
]

// Black's empty first price is dropped before the minimum is taken; counted as 0, it would push
// the limit from 30 down to 0.
test('an outsourced colour may cost the lower of both prices; one that was never agreed does not count', () => {
  expect(capsOutsourced(agreed, '红色')).toEqual({ price: 33, taxedPrice: 39 })
  expect(capsOutsourced(agreed, '红色', Math.max)).toEqual({ price: 35, taxedPrice: 40 })
  expect(capsOutsourced(agreed, '黑色')).toEqual({ price: 30, taxedPrice: 0 })
  expect(capsOutsourced(agreed.slice(1), '红色')).toBeUndefined()
})

// The limit is tested before the format, and 33 itself still passes. No taxed price is given here,
// so that comparison never objects.
test.each<[price: string | number, isOutsourced: boolean, fault?: string]>([
  [33, true],
  [33.5, true, '黑色的工价不能大于该款式的外发首次原价和日常原价'],
  [33.5, false, '黑色的工价不能大于该款式的外发价格'],
  [-3, false],
  ['0.5', false, '请输入最多两位小数的工价'],
  ['12.555', false, '请输入最多两位小数的工价'],
  ['', false, '请输入最多两位小数的工价'],
])('a price of %s, outsourced: %s', (price, isOutsourced, fault) =>
  expect(faultInPrice({ color: '黑色', price, caps: { price: 33, taxedPrice: 39 } }, isOutsourced)).toBe(fault),
)
