// What the company does with its packaging: adds and edits it, reviews it, switches it on and off, deletes it.
import * as api from '@/api/styles/styleMaterialApi'
import { isSameCode } from '@/domain/options'
import { enabling } from '@/domain/states'
import { packagingReviews, type Packaging, type PackagingFields } from '@/domain/styles/materials/packaging'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { numberIn, pictureAt } from '../../formFields'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { now } from '../../time'
import { purchaseLines } from '../../warehouse/purchases/purchases'
import { goods } from '../../warehouse/stock/stock'
import { packagings } from './packaging'
import { classesBelow, packagingClasses } from './packagingClasses'

/**
 * Shared by adding and editing. The result leaves out the id, both states and the creation time,
 * so assigning it to a kept record cannot disturb them.
 */
function fieldsOf(sent: Sent<PackagingFields>): Omit<Packaging, 'id' | 'isEnable' | 'examineStatus' | 'createTime'> {
  const classId = packagingClasses.get(sent.classId).id
  const type = Number(sent.type) as Packaging['type']
  const isSame = (each: Packaging) => each.name === sent.name && each.type === type && each.classId === classId
  // Name, type and class together make packaging the same; the same name in another class is
  // allowed. The comparison of ids keeps an edited record from being refused as its own duplicate.
  if (packagings.find((each) => isSame(each) && !isSameCode(each.id, sent.id))) throw new Refusal('已有相同包材', 10000)
  const { name, brandId = '', size = '', memo = '' } = sent
  const [price, unit, img] = [numberIn(sent.price), Number(sent.unit), pictureAt(sent.img)]
  // The fields are listed one by one, so anything else in the request is not stored.
  return {
    name,
    type,
    classId,
    unit,
    price,
    img,
    brandId,
    size,
    consultPriceStatus: numberIn(sent.consultPriceStatus),
    memo,
  }
}

/**
 * Purchases point to packaging by materialId alone. Stock holds several families of goods whose
 * ids may coincide, so there the family has to match as well as refId.
 */
const isUsed = ({ id }: Packaging) =>
  !!purchaseLines.find(({ materialId }) => materialId === id) ||
  !!goods.find(({ depotType, refId }) => depotType === goodsFamilies.packaging && refId === id)

answer(
  api.materialAdd,
  (sent) => {
    // New packaging can be used at once, but its review is still to come.
    packagings.add({
      ...fieldsOf(sent),
      isEnable: enabling.on,
      examineStatus: packagingReviews.waiting,
      createTime: now(),
    })
  },
  'materialAdd',
)

answer(
  api.materialUpdata,
  (sent) => {
    const packaging = packagings.get(sent.id)
    const fields = fieldsOf(sent)
    // Quantities already bought or stocked were counted in the old unit and would mean something
    // else under a new one. Used packaging can still change its other fields. Nothing is assigned
    // until this check and those in fieldsOf have passed.
    if (fields.unit !== packaging.unit && isUsed(packaging)) throw new Refusal('该包材已有采购或库存，不能修改计量单位')
    Object.assign(packaging, fields)
  },
  'materialUpdate',
)

/** All of them, or none. */
const change =
  (changes: Partial<Packaging>) =>
  ({ ids }: { ids: string }) => {
    // The changes are fixed when the call is registered and the ids come with each request. Every
    // record is looked up before the first is altered.
    const chosen = packagings.named(ids)
    chosen.forEach((each) => Object.assign(each, changes))
  }

answer(api.materialSetEnable, change({ isEnable: enabling.on }), 'materialSetEnable')
answer(api.materialSetUnable, change({ isEnable: enabling.off }), 'materialSetUnable')
// These two undo each other: 1 marks the packaging as reviewed and 0 takes that back.
answer(api.materialExamine, change({ examineStatus: 1 }), 'materialExamine')
answer(api.materialCancelExamine, change({ examineStatus: 0 }), 'materialCancelExamine')

answer(
  api.materialBatchDelete,
  ({ ids }) => {
    const chosen = packagings.named(ids)
    // All the chosen ones are checked before the first is removed, so a single used one keeps the
    // whole batch.
    if (chosen.some(isUsed)) throw new Refusal('该包材已有采购或库存，不能删除')
    chosen.forEach(({ id }) => packagings.remove(id))
  },
  'materialDelete',
)

answer(
  api.materialClassDelete,
  ({ id }) => {
    // Taking the id from the record gives it the type that the strict comparisons below rely on,
    // whatever form it was sent in.
    const { id: classId } = packagingClasses.get(id)
    // Classes are deleted from the bottom up. Class 3 is refused here because 4 lies below it;
    // without 4 it would still be refused next, as the courier bag belongs to it. Otherwise
    // children would hang from nothing and the packaging list would look up a class that is gone.
    if (classesBelow(classId).length) throw new Refusal('该分类还有下级分类，不能删除')
    if (packagings.find((each) => each.classId === classId)) throw new Refusal('该分类已有包材，不能删除')
    packagingClasses.remove(classId)
  },
  'materialClassDelete',
)
