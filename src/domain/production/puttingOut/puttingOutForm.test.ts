/*
 * These tests run the putting-out form from proposal to dispatch: colour prices are resolved, open
 * quantities are proposed, the head is checked against a day, and the result is turned into an
 * order and its notices. The rows and heads come from `openSkus` and `newHead`, so the tests also
 * pin how those results fit `faultInSkus`, `outsourcedOrder` and `followUpNotice`. The notice for
 * a locked order has its own check and its own builder.
 */
import { expect, test } from 'vitest'
import type { ShownOutsourcedPrice } from '../../styles/prices/factoryPrices'
import { faultInLockNotice, lockNotice } from './lockNotice'
import { outsourcedOrder, pricesOfColours, unpricedColour } from './outsourcedPutOut'
import type { PurchaseToPutOut, SkuToPutOut } from './puttingOut'
import { faultInHead, faultInSkus, followUpNotice, newHead, openSkus } from './puttingOutForm'

const today = '2030-01-01'

const agreed = (color: string, firstPrice: number | '', commonPrice: number | '', firstTaxedPrice: number | '' = '') =>
  ({ color, firstPrice, firstTaxedPrice, commonPrice, commonTaxedPrice: '' }) as ShownOutsourcedPrice

test('a colour has its own price or that for all, and the first one until it was put out to the factory', () => {
  // 红 has no row of its own and takes the one under '-1'. 白 has its own row and, with `isFirst` 1,
  // gets the common price 12 instead of 12.5. 黑 with `isFirst` 0 still gets the first price, as
  // does 红, which the last list doesn't mention.
  const prices = pricesOfColours(
    ['红', '白', '黑'],
    [agreed('-1', 10, 9, 11), agreed('白', 12.5, 12)],
    [
      { color: '白', isFirst: 1 },
      { color: '黑', isFirst: 0 },
    ],
  )
  expect(prices).toEqual([
    { color: '红', price: 10, taxedPrice: 11 },
    { color: '白', price: 12, taxedPrice: '' },
    { color: '黑', price: 10, taxedPrice: 11 },
  ])
  // Without a single agreed price the result is undefined, not a list of empty prices.
  expect(pricesOfColours(['红'], [], [])).toBeUndefined()
})

test.each([
  ['one of both is enough', [{ color: '红', price: '', taxedPrice: 8 }], undefined],
  ['none, or 0', [{ color: '红', price: 0, taxedPrice: '' }], '红的价格/含税价 必须包含一个'],
])('prices: %s', (_name, prices, fault) => expect(unpricedColour(prices)).toBe(fault))

const sku = (skuId: number, skuNum: number, orderedNum: number) =>
  ({ skuId, skuNum, orderedNum, color: '红', size: 'S', code: '' }) satisfies SkuToPutOut

test('what is open of each SKU is proposed, and only what is ticked is sent', () => {
  // 60 - 20 leaves 40; 30 - 30 and 10 - 15 leave nothing above zero, so both rows start empty and
  // unticked.
  const rows = openSkus([sku(1, 60, 20), sku(2, 30, 30), sku(3, 10, 15)])
  expect(rows).toMatchObject([
    { number: 40, check: true },
    { number: '', check: false },
    { number: '', check: false },
  ])
  expect(faultInSkus(rows)).toBeUndefined()
  const order = { id: 6, orderId: 'CG6', categoryId: 2, categoryNum: 'A1' } as PurchaseToPutOut
  const prices = [
    { color: '红', price: 10.1, taxedPrice: '' },
    { color: '白', price: '0.2', taxedPrice: 3 },
  ]
  // An empty taxed price is sent as 0, and `wages` is 10.1, not the 10.3 that both prices add up
  // to.
  expect(outsourcedOrder(order, newHead(order, { outDay: '', endDay: '' }, today), 2, prices, rows)).toMatchObject({
    wages: 10.1,
    skuInfo: [{ skuId: 1, skuNum: 40 }],
    colorPirce: [{ taxedPrice: 0 }, { taxedPrice: 3, categoryId: 2 }],
  })
  // Once ticked, the empty number counts: it isn't negative, so it passes that check and fails as
  // not filled in.
  rows[1].check = true
  expect(faultInSkus(rows)).toBe('请填写外发数量')
})

test('a form that comes back days later no longer goes out with a day that is over', () => {
  const head = {
    ...newHead({ orderId: 'CG6', categoryNum: 'A1' }, { outDay: 7, endDay: 9 }, today),
    selfMerchandiser: 1,
  }
  // Delivery falls on 2030-01-08, seven days after `today`. Days are compared as strings and only
  // an earlier one fails, so the day itself still passes. The merchandiser has to be set, or the
  // first check would answer instead.
  expect(['2030-01-08', '2030-01-09'].map((day) => faultInHead(head, day))).toEqual([undefined, '交货日期不能早于今天'])
})

test('the ways of a notice go in the order that the server expects', () => {
  const head = newHead({ orderId: 'CG6', categoryNum: 'A1' }, { outDay: 7, endDay: 3 }, today)
  // The list now reads 0,4,6,2,5,3. System ways keep this order, giving 0,4,2, while the other
  // three are put in a fixed order, 3,5,6. `newHead` copies `fixedWays`, so the push leaves the
  // shared constant alone.
  head.notice.notifyWay.push('6', '2', '5', '3')
  expect(followUpNotice(head, 9, '')).toMatchObject({ notifyWay: '0,4,2,3,5,6', refId: 9, content3: '' })
})

test.each([
  [['1', '2'], '', '请选择消息通知方式'],
  [['4'], '4', undefined],
  [['0', '3'], '3,0', undefined],
  [['5'], '6', undefined],
])('reminders of a locked order by %s', (notifyWay, sent, fault) => {
  const notice = { notifyWay, toUserId: '7', content1: '锁单', dingDingGroupRobotIds: [] }
  expect(faultInLockNotice(notice)).toBe(fault)
  // A notice with a fault is never built, so the `sent` of such a case isn't looked at.
  if (!fault)
    expect(lockNotice(notice, 6)).toMatchObject({ notifyWay: sent, notifyUserId: sent === '4' ? '7' : undefined })
})
