/*
 * Checks that tellOutcome reaches a follower only for calls that change something: here the method
 * and the reads flag decide, not the wording of the address.
 */
import { expect, test, vi } from 'vitest'
import { getMajorRefundList, outOrderCheck, outOrderDetail } from '@/api/production/productionApi'
import { followChanges, tellOutcome } from './outcomes'

test('what only reads by POST is no change', () => {
  const follower = vi.fn()
  const stop = followChanges({ ends: follower })
  tellOutcome(outOrderDetail, 'lost')
  tellOutcome(getMajorRefundList, 'lost')
  expect(follower).not.toHaveBeenCalled()
  tellOutcome(outOrderCheck, 'lost')
  expect(follower).toHaveBeenCalledWith('lost')
  stop()
})
