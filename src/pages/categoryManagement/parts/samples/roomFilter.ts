import type { Choice } from '@/domain/options'
import { askedHolder } from '@/domain/samples/garmentFilters'

/** What the sample room is searched by. */
export const anyGarment = {
  num: '',
  sampleNum: '',
  currentUser: '',
  factoryId: '',
  requireUser: '',
  brandId: '',
  /** The garment whose label was scanned. */
  id: '',
  stockStatus: '' as Choice,
  locationId: '',
  userType: '' as Choice,
  unOrderDay: '',
  unTransferDay: '',
  source: '' as Choice,
  memo: '',
  startTime: '',
  endTime: '',
}

export type RoomFilter = typeof anyGarment

/** Whoever is chosen tells his kind as well. */
export function asSent<Filter extends RoomFilter>({ factoryId, ...filter }: Filter) {
  const [currentUser, userType] = askedHolder(filter.currentUser, factoryId)
  return { ...filter, currentUser, userType: userType === '' ? filter.userType : userType }
}
