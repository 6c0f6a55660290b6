/*
 * Follows prices from typing to saving: step grouping and faults, taxed prices, prices taken over
 * from another style, and the ids under which step prices are sent. The tests build partial
 * objects and cast them, so they hold just the fields that the called functions need. Each test
 * makes its own data, but the one on typed prices changes a single object throughout, so its calls
 * must keep their order.
 */
import { expect, test } from 'vitest'
import type { InvoiceTerms } from '../../partners/taxRecipe'
import { faultInLibraryStep, faultInSteps, numberedSteps, stepGroups, stepsPrice, type StyleStep } from '../steps'
import { priceOfColour, taxedPrice, type OutsourcedPrice, type StepPrices } from './factoryPrices'
import {
  faultInOutsourced,
  fillTaxed,
  firstImported,
  fittingPrices,
  newPrice,
  withImported,
} from './outsourcedPriceForm'
import { newStepPrices, sentStepPrices, typedStepPrices } from './stepPriceForm'

test('steps are grouped in the order of the work, and their sums agree', () => {
  const steps = [
    { name: '剪线头', type: 2, price: 0.15 },
    { name: '上领', type: 1, price: 0.125 },
    { name: '锁边', type: 1, price: 0.125 },
    { name: '水洗', type: 6, price: 3 },
  ]
  const groups = stepGroups(steps)
  expect(groups.map(({ type, money }) => [type, money])).toEqual([
    [0, '0'],
    [1, '0.25'],
    [7, '0'],
    [8, '0'],
    [2, '0.15'],
    [3, '0'],
  ])
  expect(stepsPrice(groups.flatMap(({ list }) => list))).toBe(0.4)
  // Numbers start again in each type, and type 1 comes before type 2 whatever the order given.
  expect(numberedSteps(steps).map(({ name, sort }) => name + sort)).toEqual(['上领1', '锁边2', '剪线头1'])
})

// Type 0 adds the points, 100 × 1.06; type 1 takes them as part of the result, 100 / 0.94. Zero
// points count as known terms and leave 100, not an empty price.
test.each([
  ['6', '0', 106],
  ['6', '1', 106.383],
  [0, 0, 100],
])('%s points of type %s make %s of 100', (taxPoint, taxPointType, taxed) => {
  expect(taxedPrice(100, { taxPoint, taxPointType } as InvoiceTerms)).toBeCloseTo(taxed, 3)
})

test('a colour without prices of its own has those for any', () => {
  const prices = [{ color: '-1' }, { color: '黑色' }]
  expect(['黑色', '白色'].map((color) => priceOfColour(prices, color)?.color)).toEqual(['黑色', '-1'])
})

// Ten digits of time still pass and eleven don't; an empty time or price is no fault.
test.each([
  [{ name: '' }, '请输入名称'],
  [{ time: '012' }, '工时只能输入正整数'],
  [{ time: '12345678901' }, '工时不能大于10位数'],
  [{ price: '1.234' }, '单价只能输入正数且保留两位小数'],
  [{ price: '0', time: '1234567890' }, undefined],
  [{}, undefined],
])('a step of the library with %o: %s', (typed, fault) => {
  expect(faultInLibraryStep({ name: '钉扣', time: '', price: '', ...typed })).toBe(fault)
})

test.each([
  [[], '请选择工序'],
  [[{ name: '上领' }, { name: '上领' }], '已有相同工序名称'],
  [[{ name: '上领', price: '00.5' }], '只能输入正整数和正小数，且不为0，不为空格'],
  [[{ name: '上领', price: '0.5' }, { name: '锁边' }], undefined],
])('the steps %o of a style: %s', (steps, fault) => {
  expect(faultInSteps(steps.map((step) => ({ price: '', ...step })))).toBe(fault)
})

test('taxed prices are worked out where none are typed, down to the last digit, and follow what they came from', () => {
  const price = { ...newPrice('-1'), firstPrice: '10', commonPrice: '94', commonTaxedPrice: '99' }
  // Unknown points leave the taxed price empty, not equal to the untaxed one.
  fillTaxed(price, { taxPoint: '', taxPointType: 0 })
  expect(price.firstTaxedPrice).toBe('')
  fillTaxed(price, { taxPoint: '6', taxPointType: 1 })
  expect(price).toMatchObject({ firstTaxedPrice: 10 / 0.94, commonTaxedPrice: '99' })
  // The text must still match the number kept in `computed`, or the next `fillTaxed` would take it
  // for typed and leave it.
  price.firstTaxedPrice = String(price.firstTaxedPrice) // as its field holds it
  expect(faultInOutsourced([price])).toBeUndefined()
  expect(faultInOutsourced([price, newPrice('黑色')])).toBe('首次原价/首次含税价 必须输入其中一个')

  // 94 / 0.94 = 100 replaces the computed price, while the typed 99 stays although 95 would give
  // about 101.06.
  Object.assign(price, { firstPrice: '94', commonPrice: '95' })
  fillTaxed(price, { taxPoint: '6', taxPointType: 1 })
  expect(price).toMatchObject({ firstTaxedPrice: 100, commonTaxedPrice: '99' })
  fillTaxed(price)
  expect(price).toMatchObject({ firstTaxedPrice: '', commonTaxedPrice: '99' })
})

test('imported prices take the place of those for the same colours', () => {
  const own = ['-1', '黑色', '白色'].map((color, place) => ({ ...newPrice(color), id: place + 1, remark: color }))
  const others = ['黑色', '红色', '黑色'].map(
    (color) => ({ color, firstPrice: 40, commonPrice: 38 }) as OutsourcedPrice,
  )
  // The later price, 38, also becomes the first one. Black is in both lists, so the own prices for
  // "-1" and white go; black keeps its id and remark, and its repeat is dropped.
  expect(withImported(own, others)).toMatchObject([
    { id: 2, color: '黑色', remark: '黑色', firstPrice: 38, commonPrice: 38 },
    { id: '', color: '红色', firstPrice: 38 },
  ])
  // Red alone meets no own colour, so it is added to the three.
  expect(withImported(own, others.slice(1, 2))).toHaveLength(4)
})

test('a new factory takes over what fits the colours of the style, and keeps what stands there for others', () => {
  const others = ['黑色', '红色', '-1'].map((color) => ({ color, commonPrice: 38 }) as OutsourcedPrice)
  const coloursOf = (prices: { color: string }[]) => prices.map(({ color }) => color)
  const fitting = fittingPrices(others, ['黑色', '白色'])
  expect(coloursOf(fitting)).toEqual(['黑色', '-1'])
  // The own "-1" is removed before the merge; otherwise the shared colour would make
  // `withImported` drop all other own prices, such as those for 酒红 below.
  expect(coloursOf(firstImported([newPrice('-1')], fitting))).toEqual(['黑色', '-1'])
  expect(coloursOf(firstImported([newPrice('-1')], others.slice(0, 1)))).toEqual(['-1', '黑色'])
  expect(coloursOf(firstImported([newPrice('-1'), newPrice('酒红')], fitting))).toEqual(['酒红', '黑色', '-1'])
})

test('a step keeps its price at a factory when it gets another name', () => {
  const steps = [
    { id: 7, name: '钉四合扣' },
    { id: 8, name: '锁边' },
    { id: 9, name: '上领' },
  ] as StyleStep[]
  // Step 7 is found by its id despite the new name, 锁边 by its name despite another id, and 上领 by
  // neither, so its price stays empty.
  const stepPirce = [
    { categoryStepId: 7, stepName: '钉扣', price: 0.3 },
    { categoryStepId: 2, stepName: '锁边', price: 0.4 },
  ] as StepPrices['stepPirce']
  const typed = typedStepPrices({ color: '-1', stepPirce } as StepPrices, steps)
  expect(typed.steps.map(({ price }) => price)).toEqual([0.3, 0.4, ''])
})

test('a factory whose step prices were saved meanwhile gets no second ones', () => {
  const typed = newStepPrices([{ id: 7, name: '锁边', type: 1, price: 0.4 }] as StyleStep[])
  const saved = { id: 5, color: '-1', stepPirce: [{ id: 6, categoryPriceId: 5, categoryStepId: 7 }] } as StepPrices
  const style = { categoryId: 1, factoryId: 2 }
  const idsIn = ({ id, step }: { id: number | ''; step: string }) => [id, JSON.parse(step)[0].id]
  expect(idsIn(sentStepPrices(typed, style))).toEqual(['', ''])
  // The saved ids 5 and 6 go out with the typed prices, so they update what is there.
  expect(idsIn(sentStepPrices(typed, style, saved))).toEqual([5, 6])
})
