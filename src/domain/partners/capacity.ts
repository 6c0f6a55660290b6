// How much output of each class of garments a factory can carry.
import { accDiv, accSub, Mul, type Quantity } from '../arithmetic'
import { faultInNumber, isTyped, isUnsigned } from '../numberRules'

export interface Capacity {
  /** Empty until it is saved. */
  id: number | ''
  factoryId: number
  classId: number | string
  /** In yuan. */
  capacity: number | string
  /** With less work than this many percent of it, the factory runs short. */
  warnRate: number | string
}

/** What is typed. */
export type CapacityFields = Pick<Capacity, 'classId' | 'capacity' | 'warnRate'>

/** What is left of it. */
export interface ClassCapacity {
  classId: number
  capacity: number
  /** Output in hand that is still to be delivered. */
  handNotAmount: number
  /** Purchase orders of the class that wait for a factory; joined by ",". */
  outOrder: string
}

type Loaded = Pick<ClassCapacity, 'capacity' | 'handNotAmount'>

/** Below 0 it has more than it can carry. */
export const freeCapacity = ({ capacity, handNotAmount }: Loaded) => accSub(capacity, handNotAmount)

export const loadPercent = ({ capacity, handNotAmount }: Loaded) =>
  Math.round(accDiv(Mul(handNotAmount, 100), capacity))

export const runsShort = ({ capacity, handNotAmount }: Loaded, warnRate: Quantity) =>
  handNotAmount < accDiv(Mul(capacity, warnRate), 100)

export const faultsInCapacity = ({ classId, capacity, warnRate }: CapacityFields) => ({
  classId: !classId && '请选择类目',
  capacity: isTyped(capacity) && faultInNumber(isUnsigned, capacity),
  warnRate: isTyped(warnRate) && faultInNumber(isUnsigned, warnRate),
})
