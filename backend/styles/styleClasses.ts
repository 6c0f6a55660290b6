// The tree of garment classes.
import { getCategoryClasses } from '@/api/production/productionApi'
import { categoryClassGetCategoryClasses } from '@/api/styles/styleApi'
import { categoryClassList } from '@/api/styles/styleClassApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import type { StyleClass } from '@/domain/styles/styleClass'
import { Records } from '../records'
import { answer, answerPartners, toAll } from '../server'
import { opensStyles } from './rights'

/**
 * What is kept of a class beyond what the tree shows. The children are not stored but found
 * through parentNum.
 */
interface KeptClass extends Omit<StyleClass, 'child'> {
  /** How many days after a putting-out its garments are delivered, and all is finished. */
  outDay: number | ''
  endDay: number | ''
}

/**
 * Days are empty until they are set, and empty is not the same as 0 days.
 */
const styleClass = (
  num: string,
  name: string,
  identifiCode: string,
  parentNum: string,
  more: Partial<KeptClass> = {},
): Omit<KeptClass, 'id'> => ({ num, name, identifiCode, parentNum, enableStatus: 0, outDay: '', endDay: '', ...more })

export const styleClasses = new Records<KeptClass>(() => [
  styleClass('01', '女装', '', '-1'),
  styleClass('02', 'T恤', 'T', '01', { outDay: 12, endDay: 15 }),
  styleClass('03', '衬衫', 'C', '01', { outDay: 15, endDay: 18 }),
  styleClass('04', '外套', 'W', '01', { outDay: 20, endDay: 25 }),
  styleClass('05', '旗袍', 'Q', '01', { enableStatus: 1 }),
])

/** It is the class that is asked for, or one below it. */
export function isWithinClass(asked: Id, id: number): boolean {
  // Climbs from the class to its parents until it meets the one asked for. T恤 is within 女装,
  // because its parentNum 01 leads there. The other way round fails: the parentNum -1 of 女装
  // belongs to no class, and the climb ends.
  const { parentNum } = styleClasses.get(id)
  const parent = styleClasses.find(({ num }) => num === parentNum)
  return isSameCode(asked, id) || (!!parent && isWithinClass(asked, parent.id))
}

/**
 * Calls itself with the num of each class, and a class with nothing below it gets an empty list.
 * The parents must not form a circle, or this and isWithinClass would not end. The days are
 * stripped, since they are told by findByClass.
 */
const classesBelow = (num: string): StyleClass[] =>
  styleClasses
    .inOrder(({ parentNum }) => parentNum === num)
    .map(({ outDay: _outDay, endDay: _endDay, ...each }) => ({ ...each, child: classesBelow(each.num) }))

/**
 * The top classes are those with parentNum -1. Classes are not sorted out by enableStatus, so 旗袍
 * is in the tree like the rest.
 */
const tree = () => classesBelow('-1')
answer(categoryClassList, tree, toAll)
answer(styleMaterialApi.categoryClassList, tree, toAll)

/**
 * The answer follows the order of the ids asked for. An id that matches no class adds nothing, so
 * empty text gives an empty list and no refusal.
 */
const named = ({ ids }: { ids: string }) =>
  ids.split(',').flatMap((id) => styleClasses.all((each) => each.id === Number(id)))
answerPartners(getCategoryClasses, named, 'productionOrderList')
answer(categoryClassGetCategoryClasses, named, [...opensStyles, 'purchasedCategoryUpdate'])

answer(
  styleMaterialApi.findByClass,
  ({ classId }) => {
    // Both are empty for a class without days of its own, such as 女装; those of a parent are not
    // looked up.
    const { outDay, endDay } = styleClasses.get(classId)
    return { outDay, endDay }
  },
  'productionPuttingList',
)
