// Where each application stood when the user last saw it: by that he reviews it.
import { shallowReactive } from 'vue'
import type { ProcessNode } from '@/domain/approvals/process'
import type { Code } from '@/domain/options'
import { store } from '@/store'

interface Place {
  nodeId: Code
  sort: Code
}

/** The node that it stands at, with those who review it. */
type Stop = ProcessNode & { isFirst: boolean }

const seen = shallowReactive(new Map<string, { place: Place; stop?: Stop }>())
const mine = (processId: Code) => `${store.accessToken} ${processId}`

export const rememberPlace = (processId: Code, place: Place, stop?: Stop) =>
  void seen.set(mine(processId), { place, stop })
export const placeSeen = (processId: Code) => seen.get(mine(processId))?.place
export const stopSeen = (processId: Code) => seen.get(mine(processId))?.stop
export const forgetPlace = (processId: Code) => void seen.delete(mine(processId))
