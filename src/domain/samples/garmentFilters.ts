// What sample garments and their way are searched by.
import type { Id } from '../id'
import type { Choice } from '../options'
import { holderKinds, type SampleGarment } from './garment'

/** What the lists of garments are searched by. */
export interface GarmentFilter {
  id: Id
  num: string
  sampleNum: string
  brandId: Id
  source: Choice
  stockStatus: Choice
  locationId: Id
  memo: string
  requireUser: Id
  /** Who has it: a person, or a factory by `userType`. */
  currentUser: Id
  userType: Choice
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
  userType: Choice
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
  borrowUserType: Choice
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
