import { computed } from 'vue'
import { factoryRows } from '@/components/selects/sharedRows'
import { isSameCode } from '@/domain/options'

/** What everybody calls a factory; nothing until that has come. */
export function useFactoryName(factoryId: string) {
  factoryRows.need()
  return computed(() => factoryRows.rows.value?.find((each) => isSameCode(each.factoryId, factoryId))?.name ?? '')
}
