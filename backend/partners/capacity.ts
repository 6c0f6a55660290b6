// What factories can carry of each class.
import { factoryCapacityDetailList, factoryCapacityDetailSave } from '@/api/partners/processingFactoryApi'
import { firstFault } from '@/domain/faults'
import { faultsInCapacity, type Capacity } from '@/domain/partners/capacity'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { styleClasses } from '../styles/styleClasses'
import { factoryNamed } from './factories'

/**
 * `classId` is narrowed to a number, so that it can be compared strictly with the classes of
 * orders.
 */
type KeptCapacity = Capacity & { id: number; classId: number }

/**
 * Both rows belong to factory 2, whose own `classId` in the factories names the same classes, 3
 * and 4.
 */
const capacities = new Records<KeptCapacity>(() => [
  { factoryId: 2, classId: 3, capacity: 20_000, warnRate: 30 },
  { factoryId: 2, classId: 4, capacity: 1000, warnRate: 30 },
])

export const capacitiesOf = (factoryId: number) => capacities.inOrder((each) => each.factoryId === factoryId)

const right = 'processingFactoryList'

answer(factoryCapacityDetailList, ({ factoryId }) => capacitiesOf(Number(factoryId)), right)

/** What is sent takes the place of all that was there. */
answer(
  factoryCapacityDetailSave,
  ({ factoryId, detail }) => {
    factoryNamed(factoryId)
    const sent = JSON.parse(detail) as Capacity[]
    // Finds the first fault in the order sent. All refusals come before the first change, so a bad
    // row leaves the old capacities whole.
    const fault = sent.map((each) => firstFault(faultsInCapacity(each))).find(Boolean)
    if (fault) throw new Refusal(fault)
    const classes = sent.map(({ classId }) => styleClasses.get(classId).id)
    // A set drops repetitions: classes 3, 4, 3 leave two of three, and the request is refused.
    if (new Set(classes).size < classes.length) throw new Refusal('已有相同类目')
    const before = capacitiesOf(Number(factoryId))
    // A row sent without an id gives NaN here, matches nothing and is later added as new.
    const keeps = ({ id }: KeptCapacity) => sent.some((each) => Number(each.id) === id)
    // With rows 1 and 2 there, and row 2 sent along with one without an id, row 1 goes, row 2 is
    // overwritten and the other is added.
    before.filter((each) => !keeps(each)).forEach(({ id }) => capacities.remove(id))
    sent.forEach(({ id, capacity, warnRate }, place) => {
      // `place` fits because `classes` was mapped from the same list in the same order.
      const typed = { classId: classes[place], capacity: capacity ?? '', warnRate: warnRate ?? '' }
      // Searched only among this factory's rows, so the id of another factory's row adds a new one
      // here and leaves that row alone.
      const known = before.find((each) => each.id === Number(id))
      if (known) Object.assign(known, typed)
      else capacities.add({ factoryId: Number(factoryId), ...typed })
    })
  },
  right,
)
