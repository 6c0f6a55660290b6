import type { StateLabel } from '@/domain/states'
import type { Fact } from './factList.vue'

/** How one side of a record stands, among its facts. */
export const stateFact = (label: string, state?: StateLabel): Fact => [label, state?.[0], state?.[1]]
