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
import { without } from '@/utils/lists'
import { onceOnly } from '@/utils/sending/sendOnce'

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

/** For `onceOnly`: what was sent of garments is done when all are where they were to go. */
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

const takeOneOnce = onceOnly(sampleClothesRecordAdd, whenAll(isOwn))
export const takeOne = ({ id, recordId }: SampleGarment) =>
  takeOneOnce({ sampleClothesId: id, id: recordId, status: 0 })

const takeAllOnce = onceOnly(sampleClothesRecordBatchGet, whenAll(isOwn))
export const takeAll = (garments: readonly SeenGarment[]) =>
  takeAllOnce({ jsonStr: JSON.stringify(garments.map((garment) => taken(garment, store.user!.userId))) })

/** For a list that goes on growing: what is left of it without those that were sent to be taken. */
export const withoutTaken = <Garment extends SeenGarment>(garments: readonly Garment[], content: string) =>
  without(garments, movedIn(JSON.parse(content)), (garment) => taken(garment, store.user!.userId))

const receiveOnce = onceOnly(sampleClothesRecordBatchRec, async (sent) => {
  const own = (await heldGarments()).map(({ recordId }) => String(recordId))
  return sent.ids.split(',').every((id) => own.includes(id)) ? [sent] : []
})
export const receive = (garments: readonly SampleGarment[]) =>
  receiveOnce({ ids: garments.map(({ recordId }) => recordId).join() })

const returned = ({ id, recordId }: SampleGarment) => ({ sampleClothesId: id, status: 2, id: recordId }) as const
const isStored = ({ stockStatus }: SampleGarment) => isSameCode(stockStatus, garmentStocks.stored)

const giveToStoreOnce = onceOnly(returnRecord, whenAll(isStored))
export const giveToStore = (garment: SampleGarment) => giveToStoreOnce(returned(garment))

const giveToLenderOnce = onceOnly(
  returnRecordToPerson,
  whenAll((now, { id }) => !isStored(now) && !isSameCode(now.recordId, id)),
)
export const giveToLender = (garment: SampleGarment) => giveToLenderOnce({ ...returned(garment), userId: '' })

/** Lists and the scan page have an action of their own for it. */
export function handingOnBy(call: typeof clothesBatchTransferTo) {
  const send = onceOnly(
    call,
    whenAll(async ({ currentUser }, { userId, userType }) => currentUser === (await holderNamed(userId, userType))),
  )
  return (garment: SeenGarment, to: HandOn) => send({ jsonStr: JSON.stringify([handedOn(garment, to)]) })
}

async function holderNamed(userId: Id = '', userType?: HolderKind) {
  if (userType === holderKinds.staff) return (await loadTenantUsers()).find(({ id }) => isSameCode(id, userId))?.name
  if (!factoryRows.rows.value) await factoryRows.renew()
  return factoryRows.rows.value?.find(({ factoryId }) => isSameCode(factoryId, userId))?.name
}
