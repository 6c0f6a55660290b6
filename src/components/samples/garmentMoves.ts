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
import { garmentStocks, holderKinds, type HolderKind, type SampleGarment } from '@/domain/samples/garment'
import { handedOn, taken, type HandOn, type MovedGarment, type SeenGarment } from '@/domain/samples/handingOn'
import { store } from '@/store'
import { sendOnce } from '@/utils/sending/sendOnce'

const heldGarments = () => sampleClothesSelfList({ currentPage: 1, pageSize: 1000, userId: store.user!.userId })

/** The ids of the garments that the user has. */
export const ownGarments = async () => new Set((await heldGarments()).map(({ id }) => id))

/** A garment by its label, as it is now. */
export async function findGarment(id: Id) {
  const { data } = await sampleClothesDetail({ id })
  return data || undefined
}

/** A garment as all these actions name it. */
interface Moved extends Partial<Pick<MovedGarment, 'userId' | 'userType'>> {
  sampleClothesId: number
  /** Of the record by which it was seen. */
  id: Id
}

const movedIn = (sent: { jsonStr: string } | Moved): Moved[] => ('jsonStr' in sent ? JSON.parse(sent.jsonStr) : [sent])

/** For `sendOnce`: what was sent of garments is done when all are where they were to go. */
const whenAll =
  (isThere: (garment: SampleGarment, sent: Moved) => unknown) =>
  async <Sent extends { jsonStr: string } | Moved>(sent: Sent) => {
    const areThere = movedIn(sent).map(async (moved) => {
      const garment = await findGarment(moved.sampleClothesId)
      return garment && isThere(garment, moved)
    })
    return (await Promise.all(areThere)).every(Boolean) ? [sent] : []
  }

const isOwn = ({ currentUser }: SampleGarment) => currentUser === store.user!.username

export const takeOne = ({ id, recordId }: SampleGarment) =>
  sendOnce(sampleClothesRecordAdd, { sampleClothesId: id, id: recordId, status: 0 }, whenAll(isOwn))

export const takeAll = (garments: readonly SeenGarment[]) =>
  sendOnce(
    sampleClothesRecordBatchGet,
    { jsonStr: JSON.stringify(garments.map((garment) => taken(garment, store.user!.userId))) },
    whenAll(isOwn),
  )

export const receive = (garments: readonly SampleGarment[]) =>
  sendOnce(sampleClothesRecordBatchRec, { ids: garments.map(({ recordId }) => recordId).join() }, async (sent) => {
    const own = (await heldGarments()).map(({ recordId }) => String(recordId))
    return sent.ids.split(',').every((id) => own.includes(id)) ? [sent] : []
  })

const returned = ({ id, recordId }: SampleGarment) => ({ sampleClothesId: id, status: 2, id: recordId }) as const
const isStored = ({ stockStatus }: SampleGarment) => isSameCode(stockStatus, garmentStocks.stored)

export const giveToStore = (garment: SampleGarment) => sendOnce(returnRecord, returned(garment), whenAll(isStored))

export const giveToLender = (garment: SampleGarment) =>
  sendOnce(
    returnRecordToPerson,
    { ...returned(garment), userId: '' },
    whenAll((now, { id }) => !isStored(now) && !isSameCode(now.recordId, id)),
  )

/** Lists and the scan page have an action of their own for it. */
export function handingOnBy(call: typeof clothesBatchTransferTo) {
  return (garment: SeenGarment, to: HandOn) =>
    sendOnce(
      call,
      { jsonStr: JSON.stringify([handedOn(garment, to)]) },
      whenAll(async ({ currentUser }, { userId, userType }) => currentUser === (await holderNamed(userId, userType))),
    )
}

async function holderNamed(userId: Id = '', userType?: HolderKind) {
  if (userType === holderKinds.staff) return (await loadTenantUsers()).find(({ id }) => isSameCode(id, userId))?.name
  if (!factoryRows.rows.value) await factoryRows.renew()
  return factoryRows.rows.value?.find(({ factoryId }) => isSameCode(factoryId, userId))?.name
}
