/*
 * Checks the two ways an order's step list changes, by saving one stage or importing an earlier
 * order, and which received work an import would drop.
 */
import { expect, test } from 'vitest'
import type { OrderStep } from '../orderSteps'
import { takenAway, takenOver, withStage } from './stepSetup'

const step = (id: number, type: number, name: string, isRegister: 0 | 1 = 0) =>
  ({ id, type, name, isRegister, price: id, productionOrder: 1 }) as OrderStep

test('a stage is saved amid the others, and all steps are numbered through', () => {
  const steps = [step(1, 2, '整烫'), step(2, 0, '裁剪'), step(3, 1, '上领')]
  const saved = withStage(steps, 1, [step(4, 1, '合肩'), step(5, 1, '锁边')])
  expect(saved.map(({ name, sort }) => `${sort} ${name}`)).toEqual(['1 裁剪', '2 合肩', '3 锁边', '4 整烫'])
})

test('steps of an earlier order take their places; what people work on stays, by its name', () => {
  const own = [step(1, 1, '上领', 1), step(2, 1, '锁边'), step(3, 1, '合肩', 1), step(4, 1, '打枣')]
  const earlier = [step(7, 1, '锁边'), step(8, 1, '上领', 1), step(9, 1, '开袋', 1)]
  const steps = takenOver(
    own,
    earlier.map((each) => ({ ...each, productionOrder: 7 })),
    1,
  )
  // 合肩 has registered work and no namesake in the import, so it comes first. 锁边 keeps id 2 but
  // takes the imported price 7, while 上领 stays the order's own object, price 1 included.
  expect(steps).toMatchObject([
    { id: 3, name: '合肩' },
    { id: 2, name: '锁边', price: 7, productionOrder: 1 },
    { id: 1, name: '上领', price: 1, isRegister: 1 },
    { id: '', name: '开袋', isRegister: 0, productionOrder: 1 },
  ])
  // Everyone has received pieces here, so only the missing id decides: 4 is gone.
  const received = own.map((each) => ({ ...each, receivedBy: '李秀英' }))
  expect(takenAway(received, steps).map(({ name }) => name)).toEqual(['打枣'])
})
