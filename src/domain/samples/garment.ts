// Sample garments: single pieces, each with a number, a label and one holder. A record is a step from hand to hand.
import type { Id } from '../id'
import { isSameCode, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'

/** One of `sourceList`. */
export const sampleSources = { made: 0, bought: 1, lent: 2 } as const

export const garmentStocks = { stored: 0, out: 2 } as const
export const garmentStates: Record<string, StateLabel> = {
  [garmentStocks.stored]: stateLabel('仓库中'),
  [garmentStocks.out]: stateLabel('已借出'),
}

/** People and factories are numbered apart: an id alone does not say who is meant. */
export const holderKinds = { staff: 0, factory: 1 } as const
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
  brand?: string
  brandName?: string
  designerName: string
  color: string
  size: string
  img: { url: string }[]
  /** Its place in the sample room, also while somebody has it. */
  location: string
  locationId: number | ''
  /** One of `garmentStocks`. */
  stockStatus: number
  /** Who has it, and where he belongs. */
  currentUser: string
  orgName: string
  /** The record by which he has it. */
  recordId: number | ''
  /** Since when he has it; in the sample room, since when it is there. */
  createTime: string
  lastRecTime: string
  /** 1: the one to look at, of all garments of its style. */
  isMain: number
  source: number
  memo: string
  /** Who has said that he needs it. */
  requirerList: { userName: string; deptName: string }[]
}

export const recordKinds = { taken: 0, handedOn: 1 } as const
export const recordKindOf = (type?: Id): StateLabel =>
  isSameCode(type, recordKinds.handedOn) ? stateLabel('转交') : stateLabel('领取')

export const recordStatuses = { open: 0, returned: 1, passedOn: 2 } as const
export const recordStates: Record<string, StateLabel> = {
  [recordStatuses.open]: stateLabel('待归还'),
  [recordStatuses.returned]: stateLabel('已归还'),
  [recordStatuses.passedOn]: stateLabel('已转交'),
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

/** In the sample room nobody's department is told. */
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
