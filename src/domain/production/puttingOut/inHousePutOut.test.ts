/*
 * Follows an in-house order from its fabric to what the factories receive: `advisedSkus` shares
 * out the pieces, the fault functions accept or refuse quantities and prices, and `inHouseOrders`
 * joins shares, crafts and SKUs. `order`, `cutting` and `sewing` serve several tests, so changing
 * a number there moves expected values elsewhere. Tests that alter rows build their own first.
 */
import { expect, test } from 'vitest'
import type { ShownCraft } from '../../styles/steps'
import { newShare, type PutOutStep, type Share } from './division'
import {
  aboveLimit,
  advisedSkus,
  faultInPrices,
  faultInQuantity,
  inHouseOrders,
  quantitiesOfColours,
  tooEarly,
  unusedTail,
} from './inHousePutOut'
import { craftRows, faultInCrafts, quantityBy, type CraftMaterial } from './putOutCrafts'
import type { PurchaseToPutOut, PutOutCraft, SkuToPutOut } from './puttingOut'
import { newHead } from './puttingOutForm'

/**
 * Red makes 80 pieces, both its entries added. White has 99 but no main fabric, so it counts as 0.
 */
const order = {
  id: 6,
  orderId: 'CG6',
  categoryId: 2,
  categoryNum: 'A1',
  categoryMajors: [{ supplierColor: '红' }],
  doNumbers: [
    { color: '红', doNumber: 50 },
    { color: '红', doNumber: 30 },
    { color: '白', doNumber: 99 },
  ],
} as PurchaseToPutOut

const sku = (skuId: number, color: string, skuNum: number, orderedNum = 0): SkuToPutOut => ({
  skuId,
  color,
  skuNum,
  orderedNum,
  size: '',
  code: '',
})

test('the fabric of a colour is shared among its sizes, less what is out already', () => {
  const rows = advisedSkus([sku(1, '红', 60), sku(2, '红', 40, 32), sku(3, '白', 10)], order, 0)
  expect(rows).toMatchObject([
    { adviseNum: 48, number: 48, check: true },
    { adviseNum: 32, number: '', check: true },
    { adviseNum: 0, number: '', check: false },
  ])
  // 32 are out and 48 are added: exactly the 80 allowed. One more makes 81 and is refused.
  expect(faultInQuantity(rows, '红', order, 0)).toBeUndefined()
  rows[1].number = 1
  expect(faultInQuantity(rows, '红', order, 0)).toMatch('之和不能大于【采购面料红可做总数】')
  // A colour without main fabric isn't held against the limit, so even 500 passes; an order
  // without main fabrics is refused outright.
  rows[2].number = 500
  expect(faultInQuantity(rows, '白', order, 0)).toBeUndefined()
  expect(faultInQuantity(rows, '白', { ...order, categoryMajors: [] }, 0)).toBe('该款式无主面料，不能外发')
})

// Running totals are rounded down, not single shares: 26.67, 53.33 and 80 become 26, 53 and 80,
// which lie 26, 27 and 27 apart. Rounding each share down would lose 2 pieces.
test('pieces are shared whole, and none is left over', () => {
  const sizes = [sku(1, '红', 10), sku(2, '红', 10), sku(3, '红', 10)]
  expect(advisedSkus(sizes, order, 0).map(({ number }) => number)).toEqual([26, 27, 27])
})

// The fabric allows 26, 27 and 27. Whoever cuts gets that less the 10 ordered and the unsewn: 0,
// 17 and 15. Later stages take only what waits for them, and a size with nothing waiting is
// unticked.
test.each([
  ['cuts gets what nobody cuts yet', 0, ['', 17, 15], [true, true, true]],
  ['only sews gets what is cut', 1, [16, '', 2], [true, false, true]],
  ['only finishes gets what is sewn', 2, ['', 10, ''], [false, true, false]],
] as const)('whoever %s', (_name, first, numbers, ticks) => {
  const [unsewn, unfinished] = [
    [16, 0, 2],
    [0, 10, 0],
  ]
  const sizes = unsewn.map((unsewnNum, place) => {
    return { ...sku(place, '红', 10, 10), unsewnNum, unfinishedNum: unfinished[place] }
  })
  const rows = advisedSkus(sizes, order, first)
  expect(rows.map(({ number }) => number)).toEqual(numbers)
  expect(rows.map(({ check }) => check)).toEqual(ticks)
  // 48 pieces are cut already, and 32 more reach 80. For later stages the waiting pieces are taken
  // off the 48 first, or they would count twice.
  expect(faultInQuantity(rows, '红', order, first)).toBeUndefined()
  rows[1].number = 50
  expect(faultInQuantity(rows, '红', order, first)).toMatch('之和不能大于')
})

const craft = (more: Partial<ShownCraft>) =>
  ({ id: 1, type: 6, price: 3, examinePrice: 2.5, unit: 6, examineUnit: 6, isEnable: 1, ...more }) as ShownCraft

// An empty price turns into 0 in `Math.min`, and that 0 is refused as not filled in.
test.each([
  ['never above what was reviewed', {}, 2.5, undefined],
  ['the lower one', { price: 2 }, 2, undefined],
  ['as reviewed for another unit', { price: 2, examineUnit: 1 }, 2.5, undefined],
  ['without a price of its own', { price: '' as const }, 0, '请填写工艺工序中的单价'],
  ['unreviewed', { examinePrice: '' as const }, 3, '没有审核单价的工艺工序不能外发'],
])('the price of a craft: %s', (_name, told, price, fault) => {
  const rows = craftRows([craft(told)], [])
  expect(rows[0].price).toBe(price)
  expect(faultInCrafts(rows)).toBe(fault)
  expect(faultInCrafts(rows.map((row) => ({ ...row, check: false })))).toBeUndefined()
})

test('a craft goes out in a quantity, or in none that is known yet', () => {
  const [row] = craftRows([craft({})], [])
  const faults = ['', 0, '12.5', '-5', 'abc'].map((quantity) => faultInCrafts([{ ...row, quantity }]))
  const wrong = '工艺外发数量只能输入正整数和正小数，不为空格'
  expect(faults).toEqual([undefined, undefined, undefined, wrong, wrong])
})

test('crafts that are off or paid with the steps are left out, others begin as they were put out before', () => {
  const before = (id: number, isPriceIncluded: 0 | 1): PutOutCraft => ({
    id,
    isPriceIncluded,
    factoryId: 7,
    outNumber: 20,
  })
  // 1 is paid with the steps and 2 is off; 4 comes before 3 because rows are sorted by type.
  const all = [craft({ id: 1 }), craft({ id: 2, isEnable: 0 }), craft({ id: 3 }), craft({ id: 4, type: 4 })]
  const rows = craftRows(all, [before(1, 1), before(3, 0)])
  expect(rows).toMatchObject([
    { id: 4, quantity: '', part: '默认全部' },
    { id: 3, quantity: 20, factoryId: 7 },
  ])
})

// Unit 6 has no entry in `byUnit`, so `actualNum` is added: 3 + 4.
test.each([
  [0, 30],
  [1, 200.5],
  [6, 7],
])('a craft in unit %s counts the material in it', (unit, quantity) => {
  const bought = [
    { shouldEntryKg: 10, shouldEntryMeter: 120.5, actualNum: 3 },
    { shouldEntryKg: 20, shouldEntryMeter: 80, actualNum: 4 },
  ] as CraftMaterial[]
  expect(quantityBy(bought, unit)).toBe(quantity)
})

const steps: PutOutStep[] = [0, 1, 2, 2].map((type, place) => ({ id: place + 1, type, name: `工序${place}` }))

function shared(chosen: number[], factoryId: number, prices: Share['prices'], shares: Share[] = []) {
  return { ...newShare(steps, chosen, shares)!, factoryId, prices }
}

const cutting = shared([1], 1, { 红: 10, 白: '' })
/**
 * Step 4 goes to nobody, which `unusedTail` is to find below. The price '30' is text and must
 * still add up as a number.
 */
const sewing = shared([2, 3], 2, { 红: '30', 白: 41 }, [cutting])

test('the factories of a colour together get no more than the style may cost', () => {
  // Red costs 10 + 30, exactly the limit, and passes. White's empty price counts as nothing, so 41
  // remains.
  expect(faultInPrices([cutting, sewing], ['红'], { wages: 40 })).toBeUndefined()
  expect(faultInPrices([cutting, sewing], ['红', '白'], { wages: 40 })).toBe(
    '白外发工价之和【41】，不能大于总工价【40】',
  )
  expect(faultInPrices([cutting, sewing], ['白'], {})).toBeUndefined()
})

test('while one factory cuts itself, those after it wait', () => {
  expect(tooEarly([cutting, sewing], ({ factoryId }) => factoryId === 1)).toBe(sewing)
  expect(tooEarly([cutting, sewing], () => false)).toBeUndefined()
})

const rows = advisedSkus([sku(1, '红', 60), sku(2, '红', 40), sku(3, '白', 10)], order, 0)

// 80 red pieces at 10 make 800, less 220 is 580: a limit of 580 holds, 579 doesn't. Empty means no
// limit, but 0 is one.
test.each([
  ['', []],
  [0, ['甲']],
  [579, ['甲']],
  [580, []],
] as const)('a factory that may have %s in work', (cooperationAmount, names) => {
  const known = { factoryId: 1, name: '甲', unsettledAmount: -220, cooperationAmount }
  expect(aboveLimit([cutting], rows, [known])).toEqual(names)
})

test('each factory gets one order for its steps, or for all its crafts', () => {
  const crafts = craftRows(
    [craft({ id: 1, factoryId: 8 }), craft({ id: 2, factoryId: 9 }), craft({ id: 3, factoryId: 8, price: 1 })],
    [],
  )
  // All three share a type, so sorting keeps their order and this is craft 3.
  crafts[2].quantity = 5
  const sent = inHouseOrders(order, newHead(order, { outDay: 7, endDay: 3 }, '2030-01-01'), {
    shares: [cutting, sewing],
    crafts,
    skus: rows,
  })
  // Factory 8 gets both crafts in one order, with `wages` from the first alone. A share's `wages`
  // are its dearest colour: 41 for sewing.
  expect(sent).toMatchObject([
    { tenantId: 1, productionType: '0', categoryStepIds: '1', wages: 10, colorPirce: [{ price: 10 }, { price: 0 }] },
    { tenantId: 2, productionType: '1,2', categoryStepIds: '2,3', wages: 41 },
    { tenantId: 8, productionType: 3, wages: 2.5, categoryStepInfo: [{ stepId: 1 }, { stepId: 3, quantity: 5 }] },
    { tenantId: 9, productionType: 3, colorPirce: [{ price: 2.5 }, { price: 2.5 }] },
  ])
  // White is priced in the orders but has no SKU here, being unticked.
  expect(sent.map(({ skuInfo }) => skuInfo)).toEqual(
    Array(4).fill([
      { skuId: 1, skuNum: 48 },
      { skuId: 2, skuNum: 32 },
    ]),
  )
  expect(unusedTail(steps, [cutting, sewing])).toBe('4')
  expect(quantitiesOfColours(6, rows)[0]).toEqual({ purchaseOrderId: 6, color: '红', doNumber: 80, number: 80 })
})
