// The lists of sample garments: all, those of a style, one's own; and how many are where.
import * as api from '@/api/sampleApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { isAmong, isSameCode } from '@/domain/options'
import {
  defaultPlace,
  garmentStocks,
  groupings,
  recordStatuses,
  sampleSources,
  type BorrowedBeforeFilter,
  type BorrowedFilter,
  type BorrowedGarment,
  type GarmentFilter,
  type GarmentShare,
  type OwnGarmentFilter,
  type SampleGarment,
  type SampleRecord,
} from '@/domain/samples/garment'
import { digitsOf } from '@/domain/styles/form/styleNumber'
import type { Caller } from '../people/sessions'
import { pageOf, type Paging } from '../records'
import { containing } from '../search'
import { answer, byRecord, type Sent } from '../server'
import { ordersOf } from '../styles/styleLists'
import { styles } from '../styles/styles'
import { day, isWithin } from '../time'
import {
  garmentRecords,
  garmentRow,
  garments,
  holderName,
  holderPlace,
  isHolder,
  openRecordOf,
  person,
  type Holder,
  type KeptGarment,
  type KeptRecord,
} from './garments'
import { placeNamed } from './places'

const isHere = ({ isGoods }: KeptGarment) => !isGoods

/** Whether somebody is who is asked for: a person, or a factory by its kind. */
const isAsked = (holder?: Holder, id?: string, kind?: string) =>
  isAmong(id, holder?.userId) && isAmong(kind, holder?.userType ?? '')

const daysAgo = (typed: string) => `${day(1 - Number(typed))}`

type Asked = Partial<Sent<GarmentFilter>>

function fits(garment: KeptGarment, row: SampleGarment, sent: Asked) {
  const { num = '', unTransferDay, unOrderDay, requireUser } = sent
  return (
    row.categoryNum.includes(num) &&
    containing(sent, 'sampleNum', 'memo')(row) &&
    isAmong(sent.id, garment.id) &&
    isAmong(sent.brandId, styles.get(garment.categoryId).brandId) &&
    isAmong(sent.source, garment.source) &&
    isAmong(sent.stockStatus, row.stockStatus) &&
    isAmong(sent.locationId, garment.locationId) &&
    (!requireUser || garment.requirers.includes(Number(requireUser))) &&
    isAsked(openRecordOf(garment)?.holder, sent.currentUser, sent.userType) &&
    isWithin(row.lastRecTime, sent.startTime, sent.endTime) &&
    isWithin(garment.createTime, sent.sampleClothStartTime, sent.sampleClothEndTime) &&
    (!unTransferDay || (row.lastRecTime || garment.createTime) < daysAgo(unTransferDay)) &&
    (!unOrderDay || (garment.createTime < daysAgo(unOrderDay) && !ordersOf(styles.get(garment.categoryId)).length))
  )
}

const roomList =
  (source = '') =>
  (sent: Asked & Paging) =>
    pageOf(
      garments
        .all((garment) => isHere(garment) && isAmong(source, garment.source))
        .map((garment) => [garment, garmentRow(garment)] as const)
        .filter(([garment, row]) => fits(garment, row, sent)),
      sent,
    ).map(([, row]) => row)

answer(api.clothesListBySample, roomList(), ['sampleClothesListBySample', 'sampleClothesDistributeList'])
answer(api.listBySampleForProgress, roomList(sampleSources.made), 'sampleClothesListBySampleForProgress')
// These two are each granted by the other's name.
answer(api.reimbursementSampleClothesList, roomList(sampleSources.lent), 'sampleClothesListBySampleForBuyer')
answer(api.listBySampleForBuyer, roomList(sampleSources.bought), 'reimbursementSampleClothesList')

answer(
  api.listByCategory,
  ({ num }) =>
    garments
      .all((garment) => isHere(garment) && !!num && isNumber(styles.get(garment.categoryId).categoryNum, num))
      .map(garmentRow),
  ['sampleInformation', 'outBatchListByCategory', 'sampleClothesListByCategory', 'productionPuttingList'],
)

/** What was typed is a part of the number; from other pages only its digits come. */
const isNumber = (categoryNum: string, num: string) =>
  /^\d+$/.test(num) ? digitsOf(categoryNum) === num : categoryNum.includes(num)

const detail = ({ id }: { id: string }) => {
  const garment = garments.find((each) => isSameCode(each.id, id) && isHere(each))
  return garment ? garmentRow(garment) : null
}
answer(styleMaterialApi.sampleClothesDetail, detail, ['takeSample', 'transferSample'])

const isOwn = (record: KeptRecord | undefined, { member }: Caller) => isHolder(person(member!.id), record?.holder)

type OwnAsked = Partial<Sent<OwnGarmentFilter>>

const ownFits = (garment: KeptGarment, row: SampleGarment, { categoryNum: num, ...sent }: OwnAsked) =>
  fits(garment, row, { num, sampleNum: sent.sampleNum, brandId: sent.brandId, source: sent.source })

/** What the caller has: received, or still waiting for that. */
const held = (caller: Caller, received: boolean) =>
  garments.all((garment) => {
    const record = openRecordOf(garment)
    return isHere(garment) && isOwn(record, caller) && record!.received === received
  })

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
answer(api.sampleClothesWaitRecList, ownList(false), 'sampleClothesSelfListRec')

/** What the caller has had, or has again. */
function hadBefore(caller: Caller, startTime?: string, endTime?: string) {
  const own = garmentRecords.all(
    (record) =>
      record.status !== recordStatuses.open && isOwn(record, caller) && isWithin(record.createTime, startTime, endTime),
  )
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
          const isElsewhere = !!holder && !isHolder(person(caller.member!.id), holder)
          return isAsked(holder, sent.currentUser, sent.userType) && (sent.hasReturned !== '1' || isElsewhere)
        })
        .map((garment) => [garment, garmentRow(garment)] as const)
        .filter(([garment, row]) => ownFits(garment, row, sent))
        .map(([, row]) => row),
      sent,
    ),
  'sampleClothesSelfListBorrowed',
)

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
    const before = all.slice(place + 1).find(({ garmentId }) => garmentId === taken.garmentId)
    return { taken, from: before?.status === recordStatuses.passedOn ? before : undefined }
  })
  return takings.flatMap(({ taken, from }): BorrowedGarment[] => {
    if (
      !from ||
      !isAsked(from.holder, sent.currentUser, sent.userType) ||
      !isAsked(taken.holder, sent.borrowUser, sent.borrowUserType) ||
      !isWithin(taken.createTime, sent.createTimeStart, sent.createTimeEnd)
    )
      return []
    const { id, sampleNum, categoryNum, color, size, location, img } = garmentRow(garments.get(taken.garmentId))
    if (!categoryNum.includes(sent.num ?? '') || !sampleNum.includes(sent.sampleNum ?? '')) return []
    const names = { currentUser: holderName(from.holder), nextUserName: holderName(taken.holder) }
    return [{ id, sampleNum, categoryNum, color, size, location, img, ...names, nextCreateTime: taken.createTime }]
  })
}
answer(api.listBorrowedRecord, (sent) => pageOf(borrowed(sent), sent), ['mySample', 'sampleInformation'])

const recordRow = (record: KeptRecord): SampleRecord => {
  const { id, holder, type, transferUserId, createTime, status, img, memo } = record
  return {
    id,
    userName: holderName(holder),
    orgName: holderPlace(holder),
    stockStatus: garmentStocks.out,
    type,
    transferUserName: transferUserId ? holderName(person(transferUserId)) : '',
    createTime,
    status,
    img,
    memo,
  }
}

answer(
  api.getinfo,
  ({ id, ...paging }) =>
    garmentRecords.page(paging, ({ garmentId }) => garmentId === garments.get(id).id).map(recordRow),
  ['sampleClothesRecordList', 'sampleClothesLibraryRecordList'],
)

const nobody = { userId: '', userType: '', username: '', orgName: '', locationId: '', location: '' } as const

/** The most first. */
function shares<Key>(
  keys: Key[],
  isSame: (one: Key, other: Key) => boolean,
  tell: (key: Key) => Partial<GarmentShare>,
) {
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
    const asked = garments
      .all(isHere)
      .map((garment) => ({ place: garment.locationId, holder: openRecordOf(garment)?.holder }))
      .filter(({ holder }) => isAmong(userType, holder?.userType ?? ''))
    if (isSameCode(groupByType, groupings.byPlace)) {
      const places = asked.map(({ place }) => place).filter((place) => isAmong(locationId, place))
      return pageOf(
        shares(places, Object.is, (place) => (place === defaultPlace.id ? {} : { locationId: place, ...named(place) })),
        paging,
      )
    }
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
