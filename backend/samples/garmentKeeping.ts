// What the sample room keeps of its garments besides their way: places, main samples, who needs which, remarks.
import * as api from '@/api/sampleApi'
import { defaultPlace, sampleSources } from '@/domain/samples/garment'
import { Refusal } from '../refusal'
import { answer, demand } from '../server'
import {
  dropGarment,
  garmentRecords,
  garments,
  holderName,
  isHolder,
  openRecordOf,
  person,
  sampleNumOf,
} from './garments'
import { placeNamed } from './places'

/**
 * `named` looks up all the ids before the first garment is changed, so an unknown id refuses the
 * whole request.
 */
const setMain =
  (isMain: boolean) =>
  ({ ids }: { ids: string }) =>
    garments.named(ids).forEach((garment) => (garment.isMain = isMain))

answer(api.sampleClothesSetMain, (sent) => setMain(true)(sent), 'sampleClothesSetMain')
answer(api.sampleClothesCancelMain, (sent) => setMain(false)(sent), 'sampleClothesCancelMain')

function placeIdOf(locationId: string) {
  // The default place is accepted by its id without being looked up; any other has to be found by
  // `placeNamed`.
  if (Number(locationId) === defaultPlace.id) return defaultPlace.id
  const place = placeNamed(locationId)
  if (!place) throw new Refusal('该位置不存在')
  return place.id
}

answer(
  api.sampleClothesEdit,
  ({ id, locationId }) => {
    garments.get(id).locationId = placeIdOf(locationId)
  },
  'sampleInformation',
)

answer(
  api.batchMoveByLocation,
  ({ locationId, toLocationId, ids }) => {
    const target = placeIdOf(toLocationId)
    const there = garments.all((garment) => garment.locationId === Number(locationId))
    // Without ids everything at the old place moves. With ids, one garment that has left the place
    // stops the whole move: if 3 is still there and 4 is not, 3 stays too, because the check comes
    // before the first change.
    const moved = ids ? garments.named(ids) : there
    const gone = moved.filter((garment) => !there.includes(garment))
    if (gone.length) throw new Refusal(`样衣${gone.map(sampleNumOf).join('、')}已不在该位置，请核对后重试`)
    moved.forEach((garment) => (garment.locationId = target))
  },
  'sampleClothesBatchMoveByLocation',
)

/** What is lent belongs to the warehouse, and what somebody has would be lost without its record. */
const remove = (ids: string) => {
  for (const garment of garments.named(ids)) {
    // An open record means that somebody has the garment now, and the message names who.
    const record = openRecordOf(garment)
    if (record) throw new Refusal(`样衣${sampleNumOf(garment)}在${holderName(record.holder)}手中，不能删除`)
    if (garment.source === sampleSources.lent)
      throw new Refusal(`样衣${sampleNumOf(garment)}由仓库借出，要归还仓库，不能删除`)
    dropGarment(garment)
  }
}

answer(api.sampleClothesDelete, ({ id }) => remove(id), 'sampleClothesDelete')
answer(api.sampleClothesBatchDelete, ({ ids }) => remove(ids), 'sampleClothesBatchDelete')

answer(
  api.sampleClothesRequireAdd,
  ({ sampleId }, { member }) => {
    const garment = garments.get(sampleId)
    // Switches the caller's wish on or off. With requirers [4, 7], member 7 leaves [4], which is
    // shorter and is kept; for member 9 nothing drops out, so he is appended: [4, 7, 9].
    const others = garment.requirers.filter((id) => id !== member!.id)
    garment.requirers = others.length < garment.requirers.length ? others : [...others, member!.id]
  },
  'sampleClothesRequireAdd',
)

/** Whoever has or had a garment writes its remark, and who keeps the sample room. */
answer(
  api.sampleClothesUpdateMemo,
  ({ id, memo }, caller) => {
    const garment = garments.get(id)
    const self = person(caller.member!.id)
    // The record's status is not asked, so one from an earlier holding is enough. Without such a
    // record the caller needs the right of the sample room, whichever of the rights below let him
    // in.
    const knowsIt = garmentRecords.find(({ garmentId, holder }) => garmentId === garment.id && isHolder(self, holder))
    if (!knowsIt) demand(caller, 'sampleInformation')
    garment.memo = memo
  },
  ['sampleInformation', 'mySample', 'sampleClothesApply'],
)

answer(
  api.sampleClothesRecordEditMemo,
  ({ id, memo }) => {
    garmentRecords.get(id).memo = memo
  },
  ['sampleClothesRecordList', 'sampleClothesLibraryRecordList'],
)
