/*
 * Checks which stages an order has, which one it opens with and how what is seen changes a stage's
 * state.
 */
import { expect, test } from 'vitest'
import { openingStage, stagesOf, stageStates } from './stages'

const statuses = {
  bedFinishStatus: 4,
  carFinishStatus: 0,
  tailFinishStatus: 0,
  carReceiveStatus: 2,
  tailReceiveStatus: 0,
}

test('an order has the stages that it covers, and a tail only where there is a tail section', () => {
  expect(stagesOf('0,1,2', true)).toEqual([0, 1, 2])
  expect(stagesOf('0,2', false)).toEqual([0])
  expect(stagesOf('3,', true)).toEqual([])
})

// Cutting is finished here, so the workshop opens; cutting alone opens as the last. `closeFinsh`
// turns true once cutting isn't among the stages seen.
test('it opens with the first stage that is not finished, or with the last', () => {
  const states = stageStates(statuses, [0, 1, 2])
  expect(openingStage(states, [0, 1, 2])).toBe(1)
  expect(openingStage(states, [0])).toBe(0)
  expect(states[1]).toEqual({ name: '车间', ifFinsh: false, receiveStatus: true, closeFinsh: false })
  expect(stageStates(statuses, [1])[1].closeFinsh).toBe(true)
})
