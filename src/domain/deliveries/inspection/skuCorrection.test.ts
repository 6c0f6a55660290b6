/*
 * Checks when a correction is refused, what is sent for it, and which work it takes off the
 * workers. The builders make a SKU with the steps 查货 and 包装, one worker at each, and the tables
 * run variants of it through the functions. Kinds of corrections appear as their bare codes.
 */
import { expect, test } from 'vitest'
import { lostWork } from './lostWork'
import type { InspectedStep, InspectingWorker } from './qualityFlow'
import { faultInCorrection, lostBy, sentCorrection, type CorrectedSku, type CorrectionKind } from './skuCorrection'

interface Counted {
  good?: number
  defects?: number
  rework?: number
  /**
   * Set for defects and rework alike.
   */
  confirmed?: number
}

/**
 * The casts let the objects hold only what the tested functions read.
 */
const step = (id: number, name: string, { good = 0, defects = 0, rework = 0, confirmed = 0 }: Counted) =>
  ({
    id,
    name,
    registerUser: [{ quantity: good, inferiorQuantity: defects, reworkQuantity: rework } as InspectingWorker],
    inferiorConfirmCount: confirmed,
    reworkConfirmCount: confirmed,
  }) as InspectedStep

/**
 * The 25 pieces to inspect match `checked`: 20 good, 2 defective and 3 for rework. `entryQuantity`
 * is what is already in stock.
 */
const sku = (check: Counted, packing: Counted = {}, entryQuantity = 0): CorrectedSku => ({
  flowId: 5,
  deliveryFlowId: 6,
  num: 'JY2044-Q卡其S',
  skuId: 7,
  deliveryId: 8,
  qualityId: 8,
  productionQualityFlowDetailId: 8,
  needQuantityNumber: 25,
  entryQuantity,
  step: [step(31, '查货', check), step(32, '包装', packing)],
})

const checked = { good: 20, defects: 2, rework: 3 }
const confirmed = { ...checked, confirmed: 1 }

// Rows without a fourth entry expect no fault. Many come in pairs around a limit: with 10 packed
// and 4 in stock, 6 pieces pass and 7 don't.
test.each<[CorrectionKind, number, CorrectedSku, string?]>([
  [1, 20, sku(checked, { good: 30 })],
  [1, 21, sku(checked, { good: 30 }), '填写的增加返工数必须小于查货的合格数'],
  [1, 1, sku({}), '查货必须要有完工记录'],
  [1, 1, sku(checked), '包装合格数已全部入库，不能增加返工数'],
  [1, 6, sku(checked, { good: 10 }, 4)],
  [3, 7, sku(checked, { good: 10 }, 4), '填写的增加次品数不能大于(包装的完工合格数-已入库)之差'],
  [3, 15, sku(checked, { good: 10 })],
  [2, 3, sku(checked)],
  [2, 4, sku(checked), '填写的减少返工数必须小于目前查货的返工数'],
  [2, 1, sku(confirmed), '目前查货的返工数必须没有被确认'],
  [4, 1, sku(confirmed), '目前查货的次品数已经被确认不能进行此操作，如需修改请联系相关人员进行沟通。'],
  [5, 999, sku({})],
  [6, 25, sku(checked)],
  [6, 26, sku(checked), '填写的减少总数大于总质检数'],
  [6, 15, sku(checked, { good: 10 }), '填写的减少总数不能大于(包装的完工合格数-已入库)之差'],
  [7, 2, sku(checked)],
  [7, 3, sku(checked), '填写次品转返工的数量必须小于目前查货的次品数'],
  [8, 1, sku(confirmed), '目前查货的返工数必须没有被确认'],
  [8, 1, { ...sku(checked), step: [] }, '请设置工序'],
])('correction %i of %i pieces', (kind, quantity, record, fault) => {
  // The options go to every kind, but only turns read `stepName`, and only `fewer` reads `most`.
  expect(faultInCorrection(kind, record, quantity, { stepName: '查货', most: 25 })).toBe(fault)
})

test('a turn needs its step; the others name the last two', () => {
  // Without options the step's name falls back to an empty one, which is refused before any step
  // is looked up.
  expect(faultInCorrection(7, sku(checked), 1)).toBe('请选中工序')
  const common = { qualityFlowFlowId: 5, skuId: 7, quantity: 1 }
  expect(sentCorrection(1, sku(checked), 1, '')).toEqual({ ...common, productionStepId: 31, nextStepId: 32 })
  expect(sentCorrection(6, sku(checked), 1, '')).toEqual({ ...common, deliveryFlowId: 6, productionStepId: 32 })
  // The named step is sent, here the last one, and no `nextStepId`.
  expect(sentCorrection(8, sku(checked), 1, '包装')).toEqual({ ...common, productionStepId: 32 })
})

/** What is taken off the workers of 查货, and of 包装. */
const taken = (check: number, packing: number) =>
  Object.entries({ 查货: check, 包装: packing }).flatMap(([name, pieces]) =>
    pieces ? [[`${name}完工数减少`, `${pieces}件`]] : [],
  )

// When 4 of 25 pieces go, 21 reach 查货. Its 5 faulty ones leave 16 good instead of 20, so it loses
// 4, and 包装 loses 2 of its 18.
test.each<[string, [string, string][], string[][]]>([
  [
    'of the first step, and what was packed of it',
    lostWork(sku(checked, { good: 10 }).step, Infinity, (id) => id === 31),
    taken(25, 10),
  ],
  ['of the last step', lostWork(sku(checked, { good: 10 }).step, Infinity, (id) => id === 32), taken(0, 10)],
  ['of a step that has found nothing good', lostWork(sku({ defects: 2 }).step, Infinity, () => true), taken(2, 0)],
  ['that came to too many pieces', lostBy(6, sku(checked, { good: 18 }), 4), taken(4, 2)],
  ['that nobody has done yet', lostBy(6, sku({ good: 20 }, { good: 10 }), 5), []],
  ['on pieces that are defective after all', lostBy(3, sku(checked, { good: 18 }), 4), taken(0, 2)],
  ['on defects that need no more than rework', lostBy(7, sku(checked, { good: 18 }), 2), []],
])('the question names the work %s', (_name, told, expected) => expect(told).toEqual(expected))
