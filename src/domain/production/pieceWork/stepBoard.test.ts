/*
 * Checks how a card orders, ticks and filters five bundles as its step, colours and sizes change.
 * Bundle 3 lacks the second step, so it shows what happens to a ticked row that drops out.
 */
import { expect, test } from 'vitest'
import { HandoverCard } from './stepBoard'

const flow = { flowId: 3, handoverNum: 'JH3', quantity: 60, createTime: '' }

const bundle = (id: number, color: string, size: string, ...steps: string[]) => ({
  id,
  color,
  size,
  num: `F${id}`,
  categoryNum: 'JY1',
  takeNum: 20,
  handoverId: id,
  step: steps.map((name, place) => ({ id: place + 1, name, type: 1, registerUser: [] })),
})

const newCard = (place?: number) =>
  new HandoverCard(
    flow,
    [
      bundle(1, '黑', 'S', '合肩', '上领'),
      bundle(2, '白', 'M', '合肩', '上领'),
      bundle(3, '黑', 'M', '合肩'),
      bundle(4, '白', 'S', '合肩', '上领'),
      bundle(5, '黑', 'S', '合肩', '上领'),
    ],
    place,
  )

const ids = (rows: { id: number }[]) => rows.map(({ id }) => id)

test('bundles lie by colour and size; at another step they lie as they came, and keep their ticks', () => {
  const card = newCard()
  expect(card.steps).toEqual(['合肩', '上领'])
  // Colours and sizes rank by first appearance, 黑 before 白 and S before M; bundles 1 and 5 tie and
  // keep their order.
  expect(ids(card.rows)).toEqual([1, 5, 3, 4, 2])
  card.tick(({ id }) => id === 3 || id === 4)
  card.chooseStep(1)
  // Only the constructor sorts; choosing a step filters the full list anew, and ticks survive just
  // for rows still there, so 3 loses its tick.
  expect(ids(card.rows)).toEqual([1, 2, 4, 5])
  expect(ids(card.tickedRows)).toEqual([4])
  expect(ids(newCard(1).rows)).toEqual([1, 5, 4, 2])
  expect([newCard(), card].map((each) => each.missingBefore(card.rows[0]))).toEqual([undefined, '合肩'])
})

test('chosen colours and sizes tick their bundles and hide the others; sizes count in the chosen colours', () => {
  const card = newCard()
  expect(card.colors).toEqual([
    { name: '黑', pieces: 60, bundles: 3 },
    { name: '白', pieces: 40, bundles: 2 },
  ])
  card.choose({ color: '黑' })
  expect(card.sizes).toEqual([
    { name: 'S', pieces: 40, bundles: 2 },
    { name: 'M', pieces: 20, bundles: 1 },
  ])
  card.choose({ size: 'S' })
  expect(ids(card.tickedRows)).toEqual([1, 5])
  expect(ids(card.foundRows)).toEqual([1, 5])
  // Ticking puts a new set in place, so the found set still holds 1 and 5 and limits the ticked
  // rows to them.
  card.tick(() => true)
  expect(ids(card.tickedRows)).toEqual([1, 5])
  card.chooseNothing()
  expect(card.tickedRows).toEqual([])
  expect(card.foundRows).toHaveLength(5)
})

test('a step is found by its name in its stage', () => {
  const card = newCard()
  expect(card.stepOf(1)?.id).toBe(1)
  expect(card.stepOf(2)).toBeUndefined()
  expect(new HandoverCard(flow, []).steps).toEqual([])
})
