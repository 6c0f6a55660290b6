// Sample garments and their way from hand to hand. Where one is follows from its records alone.
import { sampleCode } from '@/domain/codes/linkCodes'
import { toDoStatus } from '@/domain/approvals/toDo'
import { isSameCode } from '@/domain/options'
import {
  defaultPlace,
  garmentStocks,
  holderKinds,
  recordKinds,
  recordStatuses,
  whereabouts,
  type HolderKind,
  type SampleGarment,
} from '@/domain/samples/garment'
import type { Upload } from '@/domain/uploads'
import { endTurn, stations, tellNext } from '../approvals/next'
import { toDos } from '../approvals/toDos'
import { brands } from '../brands'
import { factoryNamed } from '../partners/factories'
import { members, nameOf } from '../people/accounts'
import { departments } from '../people/organizations'
import { numbered, Records } from '../records'
import { Refusal } from '../refusal'
import { offerCodes } from '../scannable'
import { styles } from '../styles/styles'
import { now } from '../time'
import { placeNamed } from './places'

/** A person or a factory. */
export interface Holder {
  userId: number
  userType: HolderKind
}

export const person = (userId: number): Holder => ({ userId, userType: holderKinds.staff })
export const factory = (userId: number): Holder => ({ userId, userType: holderKinds.factory })

export const isHolder = (one: Holder, other?: Holder) => one.userId === other?.userId && one.userType === other.userType

export const holderName = ({ userId, userType }: Holder) =>
  userType === holderKinds.factory ? factoryNamed(userId) : nameOf(userId)

export const holderPlace = ({ userId, userType }: Holder) =>
  userType === holderKinds.factory ? '' : departments.get(members.get(userId).orgaId).text

export interface KeptGarment {
  id: number
  categoryId: number
  color: string
  size: string
  img: { url: string }[]
  /** One of `sampleSources`. */
  source: number
  /** -1: none of its own. */
  locationId: number
  isMain: boolean
  memo: string
  /** The members who need it. */
  requirers: number[]
  createTime: string
  /** What it was made from: a run, a factory's pre-production sample, a line of a borrowing. */
  runId?: number
  preProductionSampleId?: number
  lentLineId?: number
  /** The warehouse has it back: it is no sample any more. */
  isGoods?: boolean
  /** The warehouse does not expect it back, for this reason. */
  notBack?: { reason: string; img: Upload[] }
}

export interface KeptRecord {
  id: number
  garmentId: number
  holder: Holder
  type: number
  createTime: string
  /** Since then somebody else has it, or the store. */
  endTime?: string
  /** Who handed it on. */
  transferUserId?: number
  img: { url: string }[]
  memo: string
  received: boolean
  status: number
  /** He had lent it, and has it again. */
  isBack?: boolean
}

export const garments = new Records<KeptGarment>(() => [], 3001)
export const garmentRecords = new Records<KeptRecord>(() => [], 4001)

export const sampleNumOf = ({ id }: Pick<KeptGarment, 'id'>) => numbered('YY', id)

/** The warehouse has it back, or no longer expects it: it is nobody's sample. */
export const isHere = ({ isGoods, notBack }: KeptGarment) => !isGoods && !notBack

/** By which somebody has it now. */
export const openRecordOf = ({ id }: KeptGarment) =>
  garmentRecords.find(({ garmentId, status }) => garmentId === id && status === recordStatuses.open)

const isWith = (holder: Holder, received: boolean) => (garment: KeptGarment) => {
  const record = openRecordOf(garment)
  return isHere(garment) && record?.received === received && isHolder(holder, record.holder)
}

/** What was handed to somebody, until he receives it. */
const waitsFor = (holder: Holder) => isWith(holder, false)

export const heldBy = (holder: Holder) => garments.all(isWith(holder, true))

/** After each move of a garment that he has, had or gets: his to-do says by now what waits for him. */
export function tellReceiver(holder?: Holder) {
  if (holder?.userType !== holderKinds.staff) return
  const { userId } = holder
  const { handedGarment } = stations
  const waiting = garments.all(waitsFor(holder))
  if (!waiting.length) return endTurn(handedGarment, userId, { member: members.get(userId) })
  const told = waiting.map(sampleNumOf).join('、')
  const open = toDos.find(
    ({ subject, refId, status }) => subject === handedGarment.subject && refId === userId && status === toDoStatus.open,
  )
  if (open) return void (open.content1 = told)
  const giver = members.get(openRecordOf(waiting[0])!.transferUserId!)
  tellNext(handedGarment, userId, told, { member: giver }, [userId])
}

/** What somebody who has left was to receive, his successor receives. */
export function passGarmentsOn(from: number, to: number) {
  for (const garment of garments.all(waitsFor(person(from)))) openRecordOf(garment)!.holder = person(to)
  ;[from, to].forEach((id) => tellReceiver(person(id)))
}

type Made = Pick<KeptGarment, 'categoryId' | 'color' | 'size' | 'source'> & Partial<KeptGarment>

/** It lies in the store, or whoever it is made for has it at once. */
export function makeGarment(made: Made, holder?: Holder) {
  const garment = garments.add({
    img: [{ url: styles.get(made.categoryId).img }],
    locationId: defaultPlace.id,
    isMain: false,
    memo: '',
    requirers: [],
    createTime: now(),
    ...made,
  })
  if (holder) pass(garment, holder)
  return garment
}

type Passing = Partial<Pick<KeptRecord, 'type' | 'transferUserId' | 'img' | 'received'>>

/** It leaves whoever has it. */
export function pass(garment: KeptGarment, holder: Holder, told: Passing = {}) {
  endRecord(garment, recordStatuses.passedOn)
  const record = garmentRecords.add({
    garmentId: garment.id,
    holder,
    type: recordKinds.taken,
    createTime: now(),
    img: [],
    memo: '',
    received: true,
    status: recordStatuses.open,
    ...told,
  })
  tellReceiver(holder)
  return record
}

/** Nobody has it any more. */
export function endRecord(garment: KeptGarment, status: number = recordStatuses.returned) {
  if (!isHere(garment))
    throw new Refusal(`样衣${sampleNumOf(garment)}${garment.isGoods ? '已归还仓库' : '已设置不归还'}`)
  const record = openRecordOf(garment)
  if (record) Object.assign(record, { status, endTime: now() })
  tellReceiver(record?.holder)
}

export function dropGarment(garment: KeptGarment) {
  const { id } = garment
  const holder = openRecordOf(garment)?.holder
  garmentRecords.all(({ garmentId }) => garmentId === id).forEach((record) => garmentRecords.remove(record.id))
  garments.remove(id)
  tellReceiver(holder)
}

/** The phone has seen it somewhere else than it is now. */
export function refuseLate(garment: KeptGarment, recordId?: string | number) {
  const record = openRecordOf(garment)
  if (isSameCode(recordId ?? '', record?.id ?? '')) return
  throw new Refusal(`${whereabouts(garmentRow(garment))}，请核对后重试`)
}

export function garmentRow(garment: KeptGarment): SampleGarment {
  const { id, categoryId, color, size, img, source, locationId, isMain, memo, requirers } = garment
  const { categoryNum, brandId, notes } = styles.get(categoryId)
  const [last] = garmentRecords.all(({ garmentId }) => garmentId === id)
  const record = last?.status === recordStatuses.open ? last : undefined
  return {
    id,
    sampleNum: sampleNumOf(garment),
    categoryNum,
    brand: brands.get(brandId).name,
    designerName: notes.designer && nameOf(Number(notes.designer)),
    color,
    size,
    img,
    location: placeNamed(locationId)?.location ?? '',
    locationId: placeNamed(locationId)?.id ?? '',
    stockStatus: record ? garmentStocks.out : garmentStocks.stored,
    currentUser: record ? holderName(record.holder) : '',
    orgName: record ? holderPlace(record.holder) : '',
    recordId: record?.id ?? '',
    createTime: record?.createTime ?? garment.createTime,
    lastRecTime: last?.endTime ?? last?.createTime ?? '',
    isMain: isMain ? 1 : 0,
    source,
    memo,
    requirerList: requirers.map((userId) => ({ userName: nameOf(userId), deptName: holderPlace(person(userId)) })),
  }
}

offerCodes(() =>
  garments.inOrder().map((garment) => ({ title: `样衣 ${sampleNumOf(garment)}`, text: sampleCode(garment.id) })),
)
