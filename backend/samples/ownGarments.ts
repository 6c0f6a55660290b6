// What somebody has of the sample garments, what he has had, and who took what from whom.
import * as api from '@/api/sampleApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { recordStatuses, type SampleGarment } from '@/domain/samples/garment'
import type {
  BorrowedBeforeFilter,
  BorrowedFilter,
  BorrowedGarment,
  OwnGarmentFilter,
} from '@/domain/samples/garmentFilters'
import type { Caller } from '../people/sessions'
import { pageOf, type Paging } from '../records'
import { answer, byRecord, type Sent } from '../server'
import { isWithin } from '../time'
import { fits, isAsked } from './garmentLists'
import {
  garmentRecords,
  garmentRow,
  garments,
  holderName,
  isHere,
  isHolder,
  openRecordOf,
  person,
  type KeptGarment,
  type KeptRecord,
} from './garments'

/**
 * The assertion on member means that these lists need a caller who belongs to somebody. The record
 * may be missing, and then isHolder gets undefined in place of a holder.
 */
const isOwn = (record: KeptRecord | undefined, { member }: Caller) => isHolder(person(member!.id), record?.holder)

type OwnAsked = Partial<Sent<OwnGarmentFilter>>

/**
 * The caller sends the style number as categoryNum, but fits looks for num, hence the renaming.
 * Four filters are handed on by name. Times are not among them, so each list has to test its own.
 */
const ownFits = (garment: KeptGarment, row: SampleGarment, { categoryNum: num, ...sent }: OwnAsked) =>
  fits(garment, row, { num, sampleNum: sent.sampleNum, brandId: sent.brandId, source: sent.source })

/** What the caller has: received, or still waiting for that. */
const held = (caller: Caller, received: boolean) =>
  garments.all((garment) => {
    const record = openRecordOf(garment)
    // The assertion on record stands behind isOwn, so it counts on isHolder turning down a missing
    // holder. Put first, it would fail on a garment without an open record.
    return isHere(garment) && isOwn(record, caller) && record!.received === received
  })

/**
 * The first call fixes which half of the holdings is listed, the second answers a request. Each
 * garment stays paired with its row because ownFits reads both. The time window tests the row's
 * createTime. Paging comes last, so that pages are cut from what has passed the filters.
 */
const ownList =
  (received: boolean) => (sent: OwnAsked & Paging & { startTime?: string; endTime?: string }, caller: Caller) =>
    pageOf(
      held(caller, received)
        .map((garment) => [garment, garmentRow(garment)] as const)
        .filter(([garment, row]) => ownFits(garment, row, sent))
        .map(([, row]) => row)
        .filter(({ createTime }) => isWithin(createTime, sent.startTime, sent.endTime)),
      sent,
    )

answer(api.sampleClothesSelfList, ownList(true), byRecord)
answer(styleMaterialApi.sampleClothesSelfList, ownList(true), byRecord)
// The same list with the other value of received: what was handed to the caller and still waits
// for him. It asks for a right of its own instead of byRecord.
answer(api.sampleClothesWaitRecList, ownList(false), 'sampleClothesSelfListRec')

/** What the caller has had, or has again. */
function hadBefore(caller: Caller, startTime?: string, endTime?: string) {
  // Closed records alone count, so what he holds for the first time is absent, while a garment
  // that came back to him is found by its earlier record. The window applies to the time of that
  // record, not to the garment's.
  const own = garmentRecords.all(
    (record) =>
      record.status !== recordStatuses.open && isOwn(record, caller) && isWithin(record.createTime, startTime, endTime),
  )
  // A garment that he had three times has three closed records but one id here, so it is listed
  // and counted once.
  const ids = new Set(own.map(({ garmentId }) => garmentId))
  return garments.all((garment) => isHere(garment) && ids.has(garment.id))
}

answer(
  api.selfBorrowedList,
  (sent: Partial<Sent<BorrowedBeforeFilter>> & Paging, caller) =>
    pageOf(
      hadBefore(caller, sent.startTime, sent.endTime)
        .filter((garment) => {
          const holder = openRecordOf(garment)?.holder
          // True if somebody else has it now. Without an open record there is no holder, and the
          // garment does not count as elsewhere.
          const isElsewhere = !!holder && !isHolder(person(caller.member!.id), holder)
          // Sending '1' keeps what somebody else has now. If he once had garments 1, 2 and 3, and
          // 1 is with a colleague, 2 with him again and 3 with nobody, then 1 alone is left. Any
          // other value leaves all three.
          return isAsked(holder, sent.currentUser, sent.userType) && (sent.hasReturned !== '1' || isElsewhere)
        })
        .map((garment) => [garment, garmentRow(garment)] as const)
        .filter(([garment, row]) => ownFits(garment, row, sent))
        .map(([, row]) => row),
      sent,
    ),
  'sampleClothesSelfListBorrowed',
)

// The counts come from the same functions as the three lists, without their filters, so each
// equals the length of its unfiltered list.
answer(
  api.sampleClothesSelfListCount,
  (_sent, caller) => ({
    selfListNum: held(caller, true).length,
    selfListRecNum: held(caller, false).length,
    selfListBorrowedNum: hadBefore(caller).length,
  }),
  byRecord,
)

/** Each time that somebody took a garment from somebody else. */
function borrowed(sent: Partial<Sent<BorrowedFilter>>) {
  const takings = garmentRecords.all().map((taken, place, all) => {
    // The search begins behind the taking itself, so it counts on all() giving the newest records
    // first: the next one of the same garment is then the one just before.
    const before = all.slice(place + 1).find(({ garmentId }) => garmentId === taken.garmentId)
    // Only a record that ended by being passed on makes this a taking from somebody. After any
    // other ending, or for a garment's first record, from stays undefined and the taking yields no
    // row.
    return { taken, from: before?.status === recordStatuses.passedOn ? before : undefined }
  })
  // flatMap lets a taking give one row or, with an empty array, none. A garment passed from A to B
  // to C gives two rows, A to B and B to C.
  return takings.flatMap(({ taken, from }): BorrowedGarment[] => {
    if (
      !from ||
      !isAsked(from.holder, sent.currentUser, sent.userType) ||
      !isAsked(taken.holder, sent.borrowUser, sent.borrowUserType) ||
      !isWithin(taken.createTime, sent.createTimeStart, sent.createTimeEnd)
    )
      return []
    const { id, sampleNum, categoryNum, color, size, location, img } = garmentRow(garments.get(taken.garmentId))
    // These two filters need the garment's row, so they come after those that the records alone
    // can decide.
    if (!categoryNum.includes(sent.num ?? '') || !sampleNum.includes(sent.sampleNum ?? '')) return []
    const names = { currentUser: holderName(from.holder), nextUserName: holderName(taken.holder) }
    return [{ id, sampleNum, categoryNum, color, size, location, img, ...names, nextCreateTime: taken.createTime }]
  })
}
answer(api.listBorrowedRecord, (sent) => pageOf(borrowed(sent), sent), ['mySample', 'sampleInformation'])
