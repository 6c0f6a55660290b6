// Where each application stood when the user last saw it: by that he reviews it.
import { shallowReactive } from 'vue'
import type { ProcessNode } from '@/domain/approvals/process'
import type { Code } from '@/domain/options'
import { store } from '@/store'

interface Place {
  nodeId: Code
  sort: Code
}

const seen = shallowReactive(new Map<string, { place: Place; node?: ProcessNode }>())
const mine = (processId: Code) => `${store.accessToken} ${processId}`

export const rememberPlace = (processId: Code, place: Place, node?: ProcessNode) =>
  void seen.set(mine(processId), { place, node })
export const placeSeen = (processId: Code) => seen.get(mine(processId))?.place
/** The node there, with those who review it; none once that has ended. */
export const nodeSeen = (processId: Code) => seen.get(mine(processId))?.node
export const forgetPlace = (processId: Code) => void seen.delete(mine(processId))
