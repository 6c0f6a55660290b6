// What else is asked of shots: which styles can be entered, where one was photographed, and who hears of it.
import * as api from '@/api/styles/styleMaterialApi'
import { toDoType } from '@/domain/approvals/toDo'
import type { sentReminder } from '@/domain/samples/shoots/reminder'
import { giveToDo } from '../../approvals/toDos'
import { brandsOf } from '../../brands'
import { colleagueOf } from '../../people/users'
import { pageOf } from '../../records'
import { answer, toAll } from '../../server'
import { numberedLike } from '../../styles/styleLookups'
import { styles } from '../../styles/styles'
import { day } from '../../time'
import { inOrder, shotRow } from './keeping'
import { newTerms } from './newTerms'
import { shots, shotsOf } from './shots'

// With toAll in the right's place the caller must still be a member of the company, but no single
// right is demanded of him.
answer(
  api.listStoreNewCategory,
  ({ num, ...paging }) =>
    pageOf(numberedLike(num), paging).map(({ id, categoryNum, img }) => ({ id, num: categoryNum, img })),
  toAll,
)

answer(
  api.listGroupByBrand,
  ({ num }, caller) =>
    brandsOf(caller).flatMap((shop) => {
      // Terms are keyed by name in termList, which works because two terms of one shop can't share
      // a name.
      const found = newTerms
        .all(({ brandId }) => brandId === shop.id)
        .map((term) => {
          const shown = inOrder(shots.inOrder(({ termId }) => termId === term.id)).map(shotRow)
          // A shot without a style has the number '', which a blank search would match, so
          // categoryId is asked for as well.
          const like = shown.filter((shot) => shot.num.includes(num) && shot.categoryId)
          // A shot without a picture of its own shows that of its style.
          return [term.name, like.map(({ img, categoryId }) => img || styles.get(Number(categoryId)).img)] as const
        })
        .filter(([, pictures]) => pictures.length)
      return found.length ? { brandId: shop.id, brandName: shop.name, termList: Object.fromEntries(found) } : []
    }),
  'newListing',
)

/** Of each style the next day on which it is photographed, or else the last one. */
answer(
  api.categoryShotTimeList,
  ({ categoryIds }) =>
    categoryIds.split(',').flatMap((id) => {
      const days = shotsOf(Number(id))
        .map(({ termId }) => newTerms.get(termId).startTime)
        .sort()
      // Today counts as next. A style with terms 20 days ago and in 5 days gets the later one;
      // with only the past term, find gives nothing and at(-1) takes that.
      const startTime = days.find((each) => each >= day()) ?? days.at(-1)
      // A style that is in no term is left out of the answer.
      return startTime ? { categoryId: Number(id), startTime } : []
    }),
  'productionPuttingList',
)

answer(
  api.toDoNewItemInform,
  ({ toDoStr }, caller) => {
    for (const { title, content1, toUserId } of JSON.parse(toDoStr) as ReturnType<typeof sentReminder>[]) {
      const people = toUserId.split(',').filter(Boolean)
      // caller.member is there, as admit refuses callers without one before the handler runs.
      giveToDo(
        people.map((id) => colleagueOf(id, caller).id),
        { type: toDoType.newListing, title, content1, userId: caller.member!.id },
      )
    }
  },
  'toDoNewItemInform',
)
