// Sample garments on their way from hand to hand. After a lost answer they tell themselves where they are.
import {
  returnRecord,
  returnRecordToPerson,
  sampleClothesRecordAdd,
  sampleClothesRecordBatchGet,
  sampleClothesRecordBatchRec,
  sampleClothesSelfList,
  type clothesBatchTransferTo,
} from '@/api/sampleApi'
import { sampleClothesDetail } from '@/api/styles/styleMaterialApi'
import { loadTenantUsers } from '@/components/people/useTenantUsers'
import { factoryRows } from '@/components/selects/sharedRows'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { garmentStocks, type SampleGarment } from '@/domain/samples/garment'
import { handedOn, isAsSeen, receiverTypes, taken, type HandOn, type SeenGarment } from '@/domain/samples/handingOn'
import { store } from '@/store'
import { sendOnce } from '@/utils/sending/sendOnce'

/** The ids of the garments that the user has. */
export async function ownGarments() {
  const held = await sampleClothesSelfList({ currentPage: 1, pageSize: 1000, userId: store.user!.userId })
  return new Set(held.map(({ id }) => id))
}

/** A garment by its label, as it is now. */
export async function findGarment(id: Id) {
  const { data } = await sampleClothesDetail({ id })
  return data || undefined
}

/** For `sendOnce`: what was sent of garments is done when all are where they were to go. */
const whenAll =
  (garments: readonly SeenGarment[], isThere: (garment: SampleGarment) => boolean) =>
  async <Sent extends object>(sent: Sent) => {
    const now = await Promise.all(garments.map(({ id }) => findGarment(id)))
    return now.every((garment) => garment && isThere(garment)) ? [sent] : []
  }

const isOwn = ({ currentUser }: SampleGarment) => currentUser === store.user!.username

export const takeOne = (garment: SampleGarment) =>
  sendOnce(
    sampleClothesRecordAdd,
    { sampleClothesId: garment.id, id: garment.recordId, status: 0 },
    whenAll([garment], isOwn),
  )

export const takeAll = (garments: readonly SampleGarment[]) => {
  const jsonStr = JSON.stringify(garments.map((garment) => taken(garment, store.user!.userId)))
  return sendOnce(sampleClothesRecordBatchGet, { jsonStr }, whenAll(garments, isOwn))
}

/** They wait for it until then, and are not among his own. */
export const receive = (garments: readonly SampleGarment[]) =>
  sendOnce(sampleClothesRecordBatchRec, { ids: garments.map(({ recordId }) => recordId).join() }, async (sent) => {
    const own = await ownGarments()
    return garments.every(({ id }) => own.has(id)) ? [sent] : []
  })

const returned = ({ id, recordId }: SampleGarment) => ({ sampleClothesId: id, status: 2, id: recordId }) as const
const isStored = ({ stockStatus }: SampleGarment) => isSameCode(stockStatus, garmentStocks.stored)

export const giveToStore = (garment: SampleGarment) =>
  sendOnce(returnRecord, returned(garment), whenAll([garment], isStored))

export const giveToLender = (garment: SampleGarment) =>
  sendOnce(
    returnRecordToPerson,
    { ...returned(garment), userId: '' },
    whenAll([garment], (now) => !isStored(now) && !isAsSeen(now, garment)),
  )

type HandsOn = typeof clothesBatchTransferTo

/** `call`: lists and the scan page have an action of their own. */
export async function handOnOnce(call: HandsOn, garment: SeenGarment, to: HandOn) {
  const name = await receiverName(to)
  const isThere = ({ currentUser }: SampleGarment) => currentUser === name
  return sendOnce(call, { jsonStr: JSON.stringify([handedOn(garment, to)]) }, whenAll([garment], isThere))
}

async function receiverName({ type, currentUser, factoryId }: HandOn) {
  if (type === receiverTypes.person)
    return (await loadTenantUsers()).find(({ id }) => isSameCode(id, currentUser))?.name
  if (!factoryRows.rows.value) await factoryRows.renew()
  return factoryRows.rows.value?.find((factory) => isSameCode(factory.factoryId, factoryId))?.name
}
