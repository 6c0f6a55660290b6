/*
 * Hangs an inspection for a reason and books a result on a spot check, then shows that neither
 * entry can be deleted while a record names it. Once the hanging is cancelled, the reason can go.
 */
import { expect, test } from 'vitest'
import { cancelHangFlow, hangFlow } from '@/api/production/productionApi'
import { saveMassResult } from '@/api/production/productionOrderApi'
import { commonCodeDelete } from '@/api/styles/styleMaterialApi'
import { codeType } from '@/domain/styles/commonCode'
import { as } from '../tests/member'
import './all'
import { codesOfType } from './commonCodes'
import { inspections } from './deliveries/deliveries'
import { spotChecks } from './deliveries/inspection/spotChecks'
import { memberIds } from './people/accounts'

test('a reason or a result that a record names stays in its list', async () => {
  as(memberIds.administrator)
  const [reason] = codesOfType(codeType.hangReason)
  const [result] = codesOfType(codeType.bulkResult)
  const flowIds = inspections.all()[0].id
  await hangFlow({ flowIds, hangReason: reason.id })
  await saveMassResult({ spotCheckId: spotChecks.all()[0].id, massDealResult: String(result.id) })
  // Both go through the same refusal, though one is named by an inspection and the other by a spot
  // check.
  for (const { id, value } of [reason, result])
    await expect(commonCodeDelete({ id })).rejects.toBe(`“${value}”已在使用，不能删除`)

  // This frees the reason alone; the result is still named by its spot check.
  await cancelHangFlow({ flowIds })
  await commonCodeDelete({ id: reason.id })
  expect(codesOfType(codeType.hangReason)).not.toContain(reason)
})
