/*
 * Sends sample addresses through tellOutcome and checks, by whether a follower is called, which of
 * them count as changes.
 */
import { expect, test, vi } from 'vitest'
import { followChanges, tellOutcome } from './changes'

test('what only reads by POST is no change', () => {
  const follower = vi.fn()
  const stop = followChanges(follower)
  const isChange = (url: string) => {
    follower.mockClear()
    tellOutcome({ url }, 'lost')
    return follower.mock.calls.length > 0
  }
  const reads = ['stock/list', 'production/orderDetail', 'production/notOutTag', 'production/productionOrderListSum']
  // Three of these end in Info or List like reads; set, update and clear keep them from matching.
  const changes = [
    'stockLoss/setHandleInfo',
    'production/outBatchUpdateCutInfo',
    'production/clearFelList',
    'notify/add',
  ]
  expect([...reads, ...changes].filter(isChange)).toEqual(changes)
  stop()
})
