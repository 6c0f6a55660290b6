// How many sample garments are where, and with whom.
import * as api from '@/api/sampleApi'
import { isAmong, isSameCode } from '@/domain/options'
import { defaultPlace, groupings, type GarmentShare } from '@/domain/samples/garment'
import { pageOf } from '../records'
import { answer } from '../server'
import { garments, holderName, holderPlace, isHere, isHolder, openRecordOf } from './garments'
import { placeNamed } from './places'

/**
 * The blank fields of a row; what a grouping tells about its key is laid over them.
 */
const nobody = { userId: '', userType: '', username: '', orgName: '', locationId: '', location: '' } as const

/** The most first. */
function shares<Key>(
  keys: Key[],
  isSame: (one: Key, other: Key) => boolean,
  tell: (key: Key) => Partial<GarmentShare>,
) {
  // Holders are objects, so groups are found by isSame and not by a Map. Places 5, 7, 5 become 5
  // with two and 7 with one; equal counts stay in the order in which they were first met.
  const groups: { key: Key; inHand: number }[] = []
  for (const key of keys) {
    const group = groups.find((each) => isSame(each.key, key))
    if (group) group.inHand++
    else groups.push({ key, inHand: 1 })
  }
  return groups
    .sort((one, other) => other.inHand - one.inHand)
    .map(({ key, inHand }): GarmentShare => ({ ...nobody, ...tell(key), inHand }))
}

answer(
  api.sampleClothesDistributeList,
  ({ groupByType, userName = '', locationId, userType, ...paging }) => {
    // A garment in the store has no holder and is matched with an empty kind. This filter applies
    // to both groupings.
    const asked = garments
      .all(isHere)
      .map((garment) => ({ place: garment.locationId, holder: openRecordOf(garment)?.holder }))
      .filter(({ holder }) => isAmong(userType, holder?.userType ?? ''))
    if (isSameCode(groupByType, groupings.byPlace)) {
      const places = asked.map(({ place }) => place).filter((place) => isAmong(locationId, place))
      // Garments without a place of their own form a group too, with its location left blank.
      return pageOf(
        shares(places, Object.is, (place) => (place === defaultPlace.id ? {} : { locationId: place, ...named(place) })),
        paging,
      )
    }
    // What lies in the store drops out here. An empty name keeps every holder, since any text
    // includes it.
    const holders = asked
      .flatMap(({ holder }) => holder ?? [])
      .filter((holder) => holderName(holder).includes(userName))
    return pageOf(
      shares(holders, isHolder, (holder) => ({
        ...holder,
        username: holderName(holder),
        orgName: holderPlace(holder),
      })),
      paging,
    )
  },
  'sampleClothesDistributeList',
)

const named = (place: number) => ({ location: placeNamed(place)!.location })
