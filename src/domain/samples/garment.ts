// Sample garments: single pieces, each with a number, a label and one holder. A record is a step from hand to hand.
import type { Id } from '../codes/scannedCode'
import type { Faults } from '../faults'
import { isSameCode, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import type { Upload } from '../uploads'

/** One of `sourceList`. */
export const sampleSources = { made: '0', bought: '1', lent: '2' } as const

export const garmentStocks = { stored: 0, out: 2 } as const
export const garmentStates: Record<string, StateLabel> = { 0: stateLabel('仓库中'), 2: stateLabel('已借出') }

/** People and factories are numbered apart: an id alone does not say who is meant. */
export const holderKinds = { staff: '0', factory: '1' } as const
export type HolderKind = CodeOf<typeof holderKinds>

/** Where garments lie that have no place of their own. */
export const defaultPlace = { id: -1, location: '默认位置' }

export interface SamplePlace {
  id: number
  location: string
}

export interface SampleGarment {
  id: number
  sampleNum: string
  categoryNum: string
  /** Lists call it by the first name, a single garment is read by the second. */
  brand: string
  brandName: string
  designerName: string
  color: string
  size: string
  img: { url: string }[]
  /** Its place in the sample store, also while somebody has it. */
  location: string
  locationId: number | ''
  /** One of `garmentStocks`. */
  stockStatus: number
  /** Who has it, and where he belongs. */
  currentUser: string
  orgName: string
  /** The record by which he has it. */
  recordId: number | ''
  /** Since when he has it; in the store, since when it is there. */
  createTime: string
  lastRecTime: string
  /** 1: the one to look at, of all garments of its style. */
  isMain: number
  source: string
  memo: string
  /** Who has said that he needs it. */
  requirerList: { userName: string; deptName: string }[]
}

export const recordKinds = { taken: 0, handedOn: 1 } as const
export const recordKindOf = (type?: Id): StateLabel =>
  isSameCode(type, recordKinds.handedOn) ? stateLabel('转交') : stateLabel('领取')

export const recordStatuses = { open: 0, returned: 1, passedOn: 2 } as const
export const recordStates: Record<string, StateLabel> = {
  0: stateLabel('待归还'),
  1: stateLabel('已归还'),
  2: stateLabel('已转交'),
}

export interface SampleRecord {
  id: number
  userName: string
  orgName: string
  stockStatus: number
  type: number
  transferUserName: string
  createTime: string
  status: number
  img: { url: string }[]
  memo: string
}

/** In the store nobody's department is told. */
export const holderText = ({ stockStatus, orgName }: Pick<SampleGarment, 'stockStatus' | 'orgName'>, name?: string) =>
  orgName && !isSameCode(stockStatus, garmentStocks.stored) ? `${orgName}-${name}` : (name ?? '')

/** For whoever has seen a garment elsewhere. */
export const whereabouts = ({ sampleNum, currentUser }: Pick<SampleGarment, 'sampleNum' | 'currentUser'>) =>
  `样衣${sampleNum}现在${currentUser ? `在${currentUser}手中` : '在样衣库'}`

/** None may come as nothing. */
export const requirersOf = ({ requirerList }: Pick<SampleGarment, 'requirerList'>) => requirerList || []

export const requirersText = (garment: Pick<SampleGarment, 'requirerList'>) =>
  requirersOf(garment)
    .map(({ userName, deptName }) => `${userName}(${deptName ?? ''})`)
    .join('、')

/** What the lists of garments are searched by. */
export interface GarmentFilter {
  id: Id
  num: string
  sampleNum: string
  brandId: Id
  source: string
  stockStatus: string
  locationId: Id
  memo: string
  requireUser: Id
  /** Who has it: a person, or a factory by `userType`. */
  currentUser: Id
  userType: string
  /** When it last changed hands; when it was made. */
  startTime: string
  endTime: string
  sampleClothStartTime: string
  sampleClothEndTime: string
  /** For so many days it has not been moved; its style has not been ordered. */
  unTransferDay: string
  unOrderDay: string
}

/** The user's own garments. */
export interface OwnGarmentFilter extends Pick<GarmentFilter, 'sampleNum' | 'brandId' | 'source'> {
  categoryNum: string
}

/** Those that he has had: when, and who has them now. */
export interface BorrowedBeforeFilter extends OwnGarmentFilter {
  currentUser: Id
  userType: string
  startTime: string
  endTime: string
  /** 1: only those that somebody else has now. */
  hasReturned?: 1
}

/** Who once had a garment, and who took it from him. */
export interface BorrowedGarment extends Pick<
  SampleGarment,
  'id' | 'sampleNum' | 'categoryNum' | 'color' | 'size' | 'location' | 'img'
> {
  currentUser: string
  nextUserName: string
  nextCreateTime: string
}

export interface BorrowedFilter extends Pick<GarmentFilter, 'num' | 'sampleNum' | 'currentUser' | 'userType'> {
  borrowUser: Id
  borrowUserType: string
  createTimeStart: string
  createTimeEnd: string
}

/** As it is sent who has a garment, or had it. */
export const askedHolder = (user: Id, factory: Id) =>
  user
    ? ([user, holderKinds.staff] as const)
    : factory
      ? ([factory, holderKinds.factory] as const)
      : (['', ''] as const)

export const groupings = { byHolder: 0, byPlace: 1 } as const

/** How many garments somebody has, or lie in a place. */
export interface GarmentShare {
  userId: number | ''
  userType: HolderKind | ''
  username: string
  orgName: string
  locationId: number | ''
  location: string
  inHand: number
}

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

export const receivers = [
  { value: '1', label: '人' },
  { value: '2', label: '厂' },
]

/** To whom a garment goes, and how it looked then. */
export interface HandOver {
  type: string
  currentUser: Id
  factoryId: Id
  img: Upload[]
}

export const blankHandOver = (): HandOver => ({ type: '1', currentUser: '', factoryId: '', img: [] })

export const missingInHandOver = ({ type, currentUser, factoryId, img }: HandOver): Faults<keyof HandOver> => ({
  currentUser: type === '1' && !currentUser && '请选择转交人',
  factoryId: type === '2' && !factoryId && '请选择转交厂',
  img: !img.length && '请上传图片',
})

export const handedOn = (
  { id, recordId }: SeenGarment,
  { type, currentUser, factoryId, img }: HandOver,
): MovedGarment => ({
  img,
  status: 0,
  userId: type === '1' ? currentUser : factoryId,
  userType: type === '1' ? holderKinds.staff : holderKinds.factory,
  sampleClothesId: id,
  id: recordId,
  type: recordKinds.handedOn,
})
