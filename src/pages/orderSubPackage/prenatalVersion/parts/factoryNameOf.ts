/*
 * Looks a sample's factory up by id in the shared rows, which count as empty while they hold no
 * value.
 */
import { factoryRows } from '@/components/selects/sharedRows'
import type { PreProductionSample } from '@/domain/production/preProductionSample'
import { idChangeStr } from '@/utils/lists'

/** A sample only knows its factory's id. */
export function factoryNameOf({ factoryId }: PreProductionSample) {
  factoryRows.need()
  return idChangeStr(factoryRows.rows.value ?? [], factoryId, 'factoryId', 'name')
}
