/*
 * Divides nine steps of three stages among factories and checks which stages a share covers as a
 * whole. Prices hang on that, since `whole` selects the field that the agreed or usual price is
 * read from. Saved divisions and notices are then turned back into steps and form values.
 */
import { expect, test } from 'vitest'
import type { StepPrices } from '../../styles/prices/factoryPrices'
import {
  isCuttingOnly,
  newShare,
  pricesOfShare,
  savedNotice,
  savedSteps,
  type PutOutStep,
  type Share,
} from './division'

/**
 * Ids equal indexes: 0 to 2 are cutting, 3 to 6 the workshop, 7 and 8 the tail.
 */
const steps: PutOutStep[] = [0, 0, 0, 1, 1, 1, 1, 2, 2].map((type, id) => ({ id, type, name: `工序${id}` }))
const [cutting, workshop, tail] = [0, 1, 2].map((type) =>
  steps.filter((step) => step.type === type).map(({ id }) => id),
)

/**
 * Earlier choices are handed out first, as a share only gets steps that no share before it holds.
 */
const divided = (chosen: number[], ...earlier: number[][]) => {
  const shares: Share[] = []
  for (const each of [...earlier, chosen]) {
    const share = newShare(steps, each, shares)
    if (!share) return
    shares.push(share)
  }
  return shares.at(-1)
}

// In the rest of cutting, step 0 is already taken but still among the chosen ids, so the stage
// counts as whole although only steps 1 and 2 are given.
test.each<[string, number[], number[][], Partial<Share> | undefined]>([
  ['cutting', cutting, [], { whole: 'onlyBedAll' }],
  ['the workshop', workshop, [], { whole: 'onlyCarAll' }],
  ['the tail has no price of its own', tail, [], { whole: undefined }],
  ['all', [...cutting, ...workshop, ...tail], [], { whole: 'allSelect' }],
  ['cutting and the workshop', [...cutting, ...workshop], [], { whole: 'allBedCar' }],
  ['what is left after cutting', [...cutting, ...workshop, ...tail], [cutting], { whole: 'allCarTail' }],
  ['some steps', [0, 1], [], { whole: undefined }],
  ['the rest of cutting', cutting, [[0]], { whole: 'onlyBedAll', steps: [steps[1], steps[2]] }],
  ['nothing is left', cutting, [cutting], undefined],
])('a factory gets %s', (_name, chosen, earlier, share) => {
  if (share) expect(divided(chosen, ...earlier)).toMatchObject(share)
  else expect(divided(chosen, ...earlier)).toBeUndefined()
})

test('who cuts all and nothing else is known, also where a style is only cut', () => {
  expect(isCuttingOnly(divided(cutting)!)).toBe(true)
  expect(isCuttingOnly(divided([0])!)).toBe(false)
  // With cutting steps alone the share is 'allSelect', not 'onlyBedAll', so the answer has to come
  // from the step types.
  expect(isCuttingOnly(newShare(steps.slice(0, 3), cutting, [])!)).toBe(true)
})

const agreed = (color: string, bedPrice: number) => ({ color, bedPrice }) as StepPrices

// One agreed row is enough to shut out the style's own price: with only 白 agreed, 红 gets '' and
// not 2.
test.each<[string, Share['whole'], StepPrices[], Share['prices']]>([
  ['as agreed for the colour, or for all', 'onlyBedAll', [agreed('-1', 3), agreed('白', 4)], { 红: 3, 白: 4 }],
  ['as the style has it', 'onlyBedAll', [], { 红: 2, 白: 2 }],
  ['nothing while nobody has agreed on it', 'onlyBedAll', [agreed('白', 4)], { 红: '', 白: 4 }],
  ['nothing for single steps', undefined, [agreed('-1', 3)], { 红: 0, 白: 0 }],
])('prices: %s', (_name, whole, prices, expected) =>
  expect(pricesOfShare({ whole }, ['红', '白'], prices, { bedWages: 2 })).toEqual(expected),
)

test('a saved division finds its steps again, by stages or by their names', () => {
  expect(savedSteps({ tenantId: 1, allBedCar: true }, steps)).toEqual(steps.slice(0, 7))
  // 工序8 is saved under type 1 but has type 2 in the style, so it isn't found: name and type must
  // both match.
  const named = [
    { name: '工序0', type: 0 },
    { name: '工序4', type: 1 },
    { name: '工序8', type: 1 },
  ]
  expect(savedSteps({ tenantId: 1, step: named }, steps)).toEqual([steps[0], steps[4]])
})

test('a saved notice brings its people and ways, and leaves the text that names this order', () => {
  const saved = { toUserId: [11, 12], notifyWay: [0, 4, 2], shortLetter: true, QQmsg: true, DDmsg: false, QQ: [7] }
  expect(savedNotice(saved, { toUserId: '', notifyWay: [], dingDingGroupRobotIds: [], content1: 'CG6' })).toEqual({
    toUserId: '11,12',
    notifyWay: ['0', '4', '2', '3', '5'],
    dingDingGroupRobotIds: [7],
    content1: 'CG6',
  })
})
