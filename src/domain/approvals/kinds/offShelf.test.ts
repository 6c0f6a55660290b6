/*
 * Checks how garments taken off the shelf are merged for sending, set beside what was applied for,
 * and held against the stock. Garments count as the same when order and SKU agree, while stock is
 * shared by SKU alone, so the cases vary these two separately. Stock comes from a function that
 * answers a fixed number.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../../faults'
import {
  appliedAndTaken,
  blankGarmentLine,
  faultsInOffShelf,
  faultsInTaken,
  sentLines,
  type OffShelfApplication,
} from './offShelf'

const line = (orderId: string, quantity: string | number, skuCode = 'S') => ({
  ...blankGarmentLine,
  orderId,
  skuCode,
  quantity,
})

test('what is taken off of the same garments is sent as one line, of other orders as another', () => {
  // The two lines of CG1 become one of 3 + 4 = 7 under the id of the first. CG2 has a single line,
  // so its quantity is passed on as the text '5'.
  const taken = [{ ...line('CG1', '3'), id: 7 }, line('CG1', '4'), line('CG2', '5')]
  expect(sentLines([line('CG1', '9')], taken)).toMatchObject([
    { applyOrderId: 'CG1', applyNumber: '9' },
    { banOrderId: 'CG1', banNumber: 7, id: 7 },
    { banOrderId: 'CG2', banNumber: '5', id: '' },
  ])
})

test('pieces that are taken off stand beside what was applied for, in whatever order they came', () => {
  const applied = (applyOrderId: string, applyNumber: number) => ({ applyOrderId, applySkuCode: 'S', applyNumber })
  const taken = (banOrderId: string, banNumber: number) => ({ banOrderId, banSkuCode: 'S', banNumber })
  const application = {
    applyDetailList: [applied('CG1', 3), applied('CG2', 4)],
    banDetailList: [taken('CG2', 4), taken('CG3', 1)],
  } as OffShelfApplication
  // CG3 was not applied for and therefore comes last with 0 applied; CG1 stays in the list with 0
  // taken.
  expect(appliedAndTaken(application)).toMatchObject([
    { orderId: 'CG1', applyNumber: 3, banNumber: 0 },
    { orderId: 'CG2', applyNumber: 4, banNumber: 4 },
    { orderId: 'CG3', applyNumber: 0, banNumber: 1 },
  ])
})

// The two checks part at '0': applicants are told that it is not a positive whole number,
// approvers that the quantity is missing. Exactly 150 is still allowed.
test.each([
  ['', '请填写数量', '请填写下架数量'],
  ['0', '数量必须为正整数', '请填写下架数量'],
  ['012', '数量必须为正整数', '下架数量必须为正整数'],
  ['150', undefined, undefined],
  ['151', '填写的数量不可大于库存', '下架数量不可大于库存'],
])('a quantity of "%s" with 150 in stock', (quantity, ofApplied, ofTaken) => {
  // Everything but the quantity is filled in, as an earlier fault would hide the one under test.
  const head = { reworkFactoryId: '' as const, banType: 1, dealType: 1, applyReason: '断码' }
  const applied = [line('CG1', quantity)]
  expect(firstFault(faultsInOffShelf({ ...head, applied, taken: [] }, () => 150))).toBe(ofApplied)
  expect(firstFault(faultsInTaken(applied, () => 150))).toBe(ofTaken)
})

test('lines of one SKU share its stock, whatever their orders', () => {
  const lines = [line('CG1', '80'), line('CG2', '80')]
  // 80 + 80 = 160 exceeds 150, though each line alone would fit. With SKU M on the second line,
  // each is measured by itself.
  expect(firstFault(faultsInTaken(lines, () => 150))).toBe('下架数量不可大于库存')
  expect(firstFault(faultsInTaken([lines[0], line('CG2', '80', 'M')], () => 150))).toBeUndefined()
})

test('lines that a new application copies unseen do not stop it', () => {
  const head = { reworkFactoryId: '' as const, banType: 1, dealType: 1, applyReason: '断码' }
  // The 6 copied pieces exceed the stock of 5 and still pass, because `faultsInOffShelf` checks
  // `taken` with an unknown stock, which counts as unlimited.
  const copied = { ...head, applied: [line('CG1', '3')], taken: [line('CG1', '6')] }
  expect(firstFault(faultsInOffShelf(copied, () => 5))).toBeUndefined()
})
