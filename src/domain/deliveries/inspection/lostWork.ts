// Registered pieces that are taken off their workers, with their pay, when the work before theirs is corrected.
import type { Id } from '../../id'
import { sumOf, type AssignedWork } from '../../production/pieceWork/stepProgress'
import type { InspectedStep } from './qualityFlow'

type Lost = [what: string, pieces: string]

const faultyAt = (works: readonly AssignedWork[]) => sumOf(works, 'inferiorQuantity') + sumOf(works, 'reworkQuantity')

/** So many pieces reach the first step. None of them keeps more than the one before it lets through. */
export function lostWork(
  steps: readonly InspectedStep[],
  reached: number,
  isCleared = (_step: Id, _worker: Id) => false,
) {
  let through = reached
  return steps.flatMap(({ id, name, registerUser }): Lost[] => {
    const kept = registerUser.filter((work) => !isCleared(id, work.registerUser))
    const faulty = faultyAt(kept)
    through = Math.min(sumOf(kept, 'quantity'), Math.max(through - faulty, 0))
    const lost = sumOf(registerUser, 'quantity') + faultyAt(registerUser) - through - faulty
    return lost ? [[`${name}完工数减少`, `${lost}件`]] : []
  })
}

/** The later steps', when fewer pieces are good at one than were counted. */
export const lostAfter = (steps: readonly InspectedStep[], place: number, fewer: number) =>
  lostWork(steps.slice(place + 1), sumOf(steps[place].registerUser, 'quantity') - fewer)
