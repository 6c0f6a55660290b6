/*
 * Checks the fei layout from the form to the saved lines. Layers are built from a small form,
 * numbered, split into bundles with a SKU and bundles without, and compared with the order. The
 * tests share three SKUs, and each builds its own layout.
 */
import { expect, test } from 'vitest'
import { addLayers, beyondOrder, faultInForm, faultInLayout, skuNames, sortOut, type Layer } from './feiLayout'

const sku = (skuId: number, color: string, size: string) => ({
  skuId,
  color,
  size,
  code: `JY1${color}${size}`,
  quantity: 100,
  deliveryQuantity: 100,
})
/**
 * White in size 100 is left out on purpose, so that one bundle finds no SKU.
 */
const skus = [sku(1, '黑', '100'), sku(2, '黑', '10'), sku(3, '白', '10')]

const form = (layers: number, counts: Record<string, number>) => ({
  layers,
  nums: 20,
  sizes: Object.entries(counts).map(([size, count]) => ({ size, count })),
})

const bundlesOf = (layout: Layer[]) =>
  layout.flatMap(({ number, bundles }) => bundles.map((bundle) => `${bundle.number}: ${number}${bundle.size}`)).sort()

test('bundles are numbered place by place through all layers, also those that are added later', () => {
  const two = addLayers([], form(2, { S: 1, M: 1 }))
  expect(bundlesOf(two)).toEqual(['1: 1S', '2: 2S', '3: 1M', '4: 2M'])
  const empty = addLayers(two, form(1, { S: 0 }))
  // The layer without bundles still uses up number 3, so the new one is layer 4. Its first bundle
  // comes after 1S and 2S and gets 3, which moves 1M from 3 to 4.
  expect(bundlesOf(addLayers(empty, form(1, { L: 3 })))).toEqual([
    '1: 1S',
    '2: 2S',
    '3: 4L',
    '4: 1M',
    '5: 2M',
    '6: 4L',
    '7: 4L',
  ])
})

test.each([
  [{ layers: '' }, '请输入层数'],
  [{ nums: '' }, '请输入数量'],
  [{ nums: '1.5' }, '只能输入正整数，且不为0，不为空格'],
  [{ sizes: [] }, undefined],
])('layers are added when %j is right: %s', (change, fault) => {
  expect(faultInForm({ ...form(1, { S: 1 }), ...change })).toBe(fault)
})

test('a bundle keeps the SKU of its own colour and size; one without stays in the layout', () => {
  const layout = addLayers([], form(2, { 10: 1, 100: 1 })).map((layer, place) => ({ ...layer, color: '黑白'[place] }))
  const { lines, others } = sortOut(layout, skus, 5)
  expect(lines).toEqual([
    { skuId: 2, number: 1, quantity: 20, productionOrder: 5 },
    { skuId: 3, number: 2, quantity: 20, productionOrder: 5 },
    { skuId: 1, number: 3, quantity: 20, productionOrder: 5 },
  ])
  expect(beyondOrder(lines, [], skus)).toEqual([])
  // 200 and 20 pieces of the same SKU are summed to 220 before they are held against the 100
  // ordered.
  expect(beyondOrder([{ ...lines[0], quantity: 200 }, lines[0]], [], skus)).toEqual([['黑10', '订单100件，编菲220件']])
  const earlier = [1, 2].map((skuId) => ({ skuId, quantity: 90 }))
  expect(beyondOrder([lines[0]], earlier, skus)).toEqual([['黑10', '订单100件，编菲110件']])
  expect(skuNames(others)).toBe('白100')
  // Layer 2 keeps its number, but its bundle, 4 in the whole layout, is numbered afresh from 1.
  expect(bundlesOf(others)).toEqual(['1: 2100'])
})

test('a layout is saved only with colours and pieces', () => {
  const [layer] = addLayers([], form(1, { 10: 1 }), '黑')
  expect(faultInLayout([layer])).toBeUndefined()
  expect(faultInLayout([{ ...layer, color: '' }])).toBe('请选择第1层的颜色')
  expect(faultInLayout([{ ...layer, bundles: [{ ...layer.bundles[0], pieces: '' }] }])).toBe('请输入件数')
  // Layers without bundles are dropped before colours are looked at, so the missing colour isn't
  // what gets reported.
  expect(faultInLayout(addLayers([], form(2, { 10: 0 })))).toBe('请输入新增SKU')
})
