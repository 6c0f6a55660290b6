// How a sample garment changes hands.
import type { Faults } from '../faults'
import type { Id } from '../id'
import { isSameCode, type Choice, type CodeOf } from '../options'
import type { Upload } from '../uploads'
import { holderKinds, recordKinds, type HolderKind, type SampleGarment } from './garment'

/** A garment as it is sent when it changes hands. Whoever names another record than its present one was too late. */
export type SeenGarment = Pick<SampleGarment, 'id' | 'recordId'>

/** Nobody has moved it since. */
export const isAsSeen = (garment: SeenGarment, seen?: SeenGarment) =>
  !!seen && garment.id === seen.id && isSameCode(garment.recordId, seen.recordId)

export interface MovedGarment {
  id: SampleGarment['recordId']
  sampleClothesId: number
  userId: Id
  userType: HolderKind
  status: 0
  type: CodeOf<typeof recordKinds>
  img?: Upload[]
}

export const taken = ({ id, recordId }: SeenGarment, userId: Id): MovedGarment => ({
  id: recordId,
  sampleClothesId: id,
  status: 0,
  userId,
  userType: holderKinds.staff,
  type: recordKinds.taken,
})

export const receiverTypes = { person: 1, factory: 2 } as const

export const receivers = [
  { value: receiverTypes.person, label: '人' },
  { value: receiverTypes.factory, label: '厂' },
]

/** To whom a garment goes, and how it looked then. */
export interface HandOn {
  /** One of `receiverTypes`. */
  type: Choice
  currentUser: Id
  factoryId: Id
  img: Upload[]
}

export const blankHandOn = (): HandOn => ({ type: receiverTypes.person, currentUser: '', factoryId: '', img: [] })

export const missingInHandOn = ({ type, currentUser, factoryId, img }: HandOn): Faults<keyof HandOn> => ({
  currentUser: type === receiverTypes.person && !currentUser && '请选择转交人',
  factoryId: type === receiverTypes.factory && !factoryId && '请选择转交厂',
  img: !img.length && '请上传图片',
})

export const handedOn = (
  { id, recordId }: SeenGarment,
  { type, currentUser, factoryId, img }: HandOn,
): MovedGarment => ({
  img,
  status: 0,
  userId: type === receiverTypes.person ? currentUser : factoryId,
  userType: type === receiverTypes.person ? holderKinds.staff : holderKinds.factory,
  sampleClothesId: id,
  id: recordId,
  type: recordKinds.handedOn,
})
