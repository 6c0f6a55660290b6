// Where each application stood when the user last saw it: by that he reviews it.
import type { Code } from '@/domain/options'

interface Place {
  nodeId: Code
  sort: Code
}

const seen = new Map<string, Place>()

export const rememberPlace = (processId: Code, place: Place) => void seen.set(String(processId), place)
export const placeSeen = (processId: Code) => seen.get(String(processId))
export const forgetPlace = (processId: Code) => void seen.delete(String(processId))
