// The styles that designers are still to make. The office plans them.
import { personalList } from '@/api/styles/styleClassApi'
import type { StylePlan } from '@/domain/styles/stylePlan'
import { memberIds } from '../people/accounts'
import { pageOf, Records } from '../records'
import { answer } from '../server'
import { day } from '../time'
import { isWithinClass, styleClasses } from './styleClasses'

interface KeptPlan extends StylePlan {
  userId: number
  /**
   * Names the picture under garments; it is turned into a path and an address when the plan is
   * sent, and isn't sent itself.
   */
  swatch: string
}

/**
 * Planned and created times are counted from the present day, so the plans lie ahead whenever the
 * records are set up.
 */
const plans = new Records<KeptPlan>(() =>
  [
    { categoryClassId: 4, categoryName: '轻薄羽绒马甲', planTime: day(20), remark: '配同色抽绳', swatch: '7c8c9a' },
    { categoryClassId: 3, categoryName: '法式方领衬衫', planTime: day(35), remark: '', swatch: 'e9dfd2' },
  ].map((plan) => ({ ...plan, userId: memberIds.designer, title: '秋冬通勤系列', createTime: `${day(-15)} 09:40:00` })),
)

answer(
  personalList,
  (sent, { member }) => {
    const { title = '', year = '', month, categoryClassId } = sent
    // Filters that weren't sent let everything pass. The month is cut from planTime after the year
    // and its dash, so '04' matches and '4' doesn't. The class is tested with isWithinClass, not
    // by equality.
    const found = plans
      .all((plan) => plan.userId === member?.id && plan.title.includes(title) && plan.planTime.startsWith(year))
      .filter(({ planTime }) => !month || planTime.slice(5, 7) === month)
      .filter((plan) => !categoryClassId || isWithinClass(categoryClassId, plan.categoryClassId))
    // userId and swatch are taken out before the rest is copied, so neither reaches the answer.
    return pageOf(found, sent).map(({ userId: _userId, swatch, ...plan }) => ({
      ...plan,
      categoryClassName: styleClasses.get(plan.categoryClassId).name,
      atach: [{ id: plan.id, path: `garments/${swatch}`, url: `/static/garments/${swatch}` }],
    }))
  },
  'categoryPlanPersonalList',
)
