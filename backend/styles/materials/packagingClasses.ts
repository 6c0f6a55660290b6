// The tree of packaging classes.
import { materialClassCommonList } from '@/api/production/productionApi'
import * as api from '@/api/styles/styleMaterialApi'
import type { PackagingClass, PackagingClassFields } from '@/domain/styles/materials/packaging'
import { coded } from '../../formFields'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent, toAll } from '../../server'

/**
 * Children are not stored but worked out from parentId, so that a class is moved by changing one
 * field.
 */
type KeptClass = Omit<PackagingClass, 'child'>

/**
 * An empty parentId puts a class at the top of the tree, and `more` can place it under another.
 */
const packagingClass = (
  sort: number,
  name: string,
  code: string,
  type: KeptClass['type'],
  more: Partial<KeptClass> = {},
): Omit<KeptClass, 'id'> => ({
  sort,
  name,
  code,
  type,
  parentId: '',
  property: '',
  packingMethod: '1',
  isPrintLogo: 0,
  ...more,
})

/**
 * parentId 3 refers to the third row by its id, so the order of these rows matters. The sort
 * numbers count anew under each parent, which is why 1 occurs twice.
 */
export const packagingClasses = new Records<KeptClass>(() => [
  packagingClass(1, '包装袋', 'BZD', 0, { property: '2', packingMethod: '1,2' }),
  packagingClass(2, '吊牌', 'DP', 0, { isPrintLogo: 1 }),
  packagingClass(3, '快递', 'KD', 2),
  packagingClass(1, '快递盒', 'KDH', 2, { parentId: 3, packingMethod: '1,5' }),
])

/**
 * Starts from a parent, or from '' for the whole tree, and calls itself for each class found until
 * one has nothing below it. The comparison is strict, so a parentId kept as the text '3' would not
 * match the id 3 and the class would drop out of the tree. It ends only as long as no class lies
 * below itself.
 */
export const classesBelow = (parentId: PackagingClass['parentId']): PackagingClass[] =>
  packagingClasses
    .all((each) => each.parentId === parentId)
    .sort((one, other) => one.sort - other.sort)
    .map((each) => ({ ...each, child: classesBelow(each.id) }))

/** A class and all below it. */
export const classesFrom = (id: number): number[] => [id, ...classesBelow(id).flatMap((each) => classesFrom(each.id))]

answer(materialClassCommonList, () => classesBelow(''), toAll)
answer(api.materialClassList, () => classesBelow(''), 'materialClassList')

/**
 * Looking the parent up swaps the sent id for the record's own, which the strict comparison in
 * classesBelow needs. No parent becomes '', the mark of a top class. The sort is left out because
 * adding and updating set it differently.
 */
function classFields(sent: Sent<PackagingClassFields>) {
  const { name, code, property, packingMethod, type, isPrintLogo } = coded(sent)
  const parentId = sent.parentId ? packagingClasses.get(sent.parentId).id : ''
  return { name, code, property, packingMethod, type, isPrintLogo, parentId } as Omit<KeptClass, 'id' | 'sort'>
}

answer(
  api.materialClassAdd,
  (sent) => {
    const fields = classFields(sent)
    // A new class goes behind its siblings: under class 3, which has one child, it gets sort 2.
    packagingClasses.add({ ...fields, sort: classesBelow(fields.parentId).length + 1 })
  },
  'materialClassAdd',
)

answer(
  api.materialClassUpdate,
  (sent) => {
    const [kept, fields] = [packagingClasses.get(sent.id), classFields(sent)]
    // A class put below itself would leave the tree that starts at '', and classesFrom would then
    // never end. Moving 3 under 4 is refused, since classesFrom(3) is [3, 4]. A top class passes,
    // as '' turns into 0, which is not among them. The check comes before the assignment, so a
    // refused move changes nothing.
    if (classesFrom(kept.id).includes(Number(fields.parentId))) throw new Refusal('上级分类不能是自己或其下级')
    Object.assign(kept, fields, { sort: Number(sent.sort) })
  },
  'materialClassUpdate',
)
