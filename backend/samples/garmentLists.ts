// The lists of sample garments in the sample room, and what is told of a single one.
import * as api from '@/api/sampleApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { isAmong, isSameCode } from '@/domain/options'
import { garmentStocks, sampleSources, type SampleGarment, type SampleRecord } from '@/domain/samples/garment'
import type { GarmentFilter } from '@/domain/samples/garmentFilters'
import { digitsOf } from '@/domain/styles/form/styleNumber'
import { pageOf, type Paging } from '../records'
import { containing } from '../search'
import { answer, type Sent } from '../server'
import { ordersOf } from '../styles/styleLists'
import { styles } from '../styles/styles'
import { day, isWithin } from '../time'
import {
  garmentRecords,
  garmentRow,
  garments,
  holderName,
  holderPlace,
  isHere,
  openRecordOf,
  person,
  type Holder,
  type KeptGarment,
  type KeptRecord,
} from './garments'

/** Whether somebody is who is asked for: a person, or a factory by its kind. */
export const isAsked = (holder?: Holder, id?: string, kind?: string) =>
  isAmong(id, holder?.userId) && isAmong(kind, holder?.userType ?? '')

/**
 * Typing 3 gives `day(-2)`, and `fits` asks for times strictly before it. The result is text, as
 * the times it is compared with are.
 */
const daysAgo = (typed: string) => `${day(1 - Number(typed))}`

type Asked = Partial<Sent<GarmentFilter>>

/**
 * Needs the garment and its row together: the row has what is worked out, such as the style's
 * number, stock status and last record time, and the garment has the stored ids and requirers. All
 * conditions must hold. A garment without a last record time counts from its creation for
 * `unTransferDay`, and `unOrderDay` also wants its style to have no orders.
 */
export function fits(garment: KeptGarment, row: SampleGarment, sent: Asked) {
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

/**
 * Makes the handler for one list. No source means garments of any source, and the test is for
 * undefined so that a source of 0 would still count as one. Garment and row travel as a pair
 * because `fits` needs both; the garment is dropped after paging, and `map` on the page keeps the
 * total.
 */
const roomList = (source?: number) => (sent: Asked & Paging) =>
  pageOf(
    garments
      .all((garment) => isHere(garment) && (source === undefined || garment.source === source))
      .map((garment) => [garment, garmentRow(garment)] as const)
      .filter(([garment, row]) => fits(garment, row, sent)),
    sent,
  ).map(([, row]) => row)

answer(api.clothesListBySample, roomList(), ['sampleClothesListBySample', 'sampleClothesDistributeList'])
answer(api.listBySampleForProgress, roomList(sampleSources.made), 'sampleClothesListBySampleForProgress')
// These two are each granted by the other's name.
answer(api.reimbursementSampleClothesList, roomList(sampleSources.lent), 'sampleClothesListBySampleForBuyer')
answer(api.listBySampleForBuyer, roomList(sampleSources.bought), 'reimbursementSampleClothesList')

// Without a number the answer is empty, since an empty text is part of any number and would bring
// up every garment here. Typed with letters, "JY204" finds JY2044 as a part of it, while digits
// alone must be all the digits of the number: "2044", not "204".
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
  // A garment that is unknown or not here gives null and not a refusal, so `find` is used and not
  // `get`.
  const garment = garments.find((each) => isSameCode(each.id, id) && isHere(each))
  if (!garment) return null
  // The row's `brand` is sent as `brandName` and left out under its old name.
  const { brand: brandName, ...told } = garmentRow(garment)
  return { ...told, brandName }
}
answer(styleMaterialApi.sampleClothesDetail, detail, ['takeSample', 'transferSample', 'mySample', 'sampleInformation'])

/**
 * Each row says the garment is out, whatever its status is now, because a record tells of a
 * handing over and not of the present. Without a `transferUserId` the name stays empty and nobody
 * is looked up.
 */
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

// The garment's records, newest first, with the total of all of them. The id goes through
// `garments.get`, so that the text sent is compared as the stored number.
answer(
  api.getinfo,
  ({ id, ...paging }) =>
    garmentRecords.page(paging, ({ garmentId }) => garmentId === garments.get(id).id).map(recordRow),
  ['sampleClothesRecordList', 'sampleClothesLibraryRecordList'],
)
