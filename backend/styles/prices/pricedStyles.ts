// Which styles the lists of prices show.
import type { PricingFilter } from '@/domain/styles/prices/pricedStyle'
import { coloursText, draftStatuses, goneStyle, type Style } from '@/domain/styles/style'
import { orders } from '../../production/orders/orders'
import { isShownIn } from '../../samples/shoots/shots'
import { isAmong } from '../../search'
import type { Sent } from '../../server'
import { isWithin } from '../../time'
import { ordersOf } from '../styleLists'

/**
 * A single order of the style is enough, whatever its state.
 */
const isPutOut = ({ id }: Style) => !!orders.find(({ categoryId }) => categoryId === id)

/**
 * Nothing asked lets every style pass, '1' wants those where it is so, and any other value those
 * where it is not: with '2' asked, a style without orders passes.
 */
const isEither = (asked: string | undefined, is: boolean) => !asked || (asked === '1') === is

export function fitsPricing(sent: Partial<Sent<PricingFilter>>, style: Style) {
  const { num = '', nums, classId, termIds } = sent
  const { finalExamineTime = '', categoryNum } = style
  // All conditions must hold, and drafts and styles that are gone never pass, whatever is asked.
  // Filters left empty do not narrow the list.
  return (
    style.isDraft === draftStatuses.submitted &&
    style.status !== goneStyle &&
    categoryNum.includes(num) &&
    isAmong(nums, categoryNum) &&
    (!termIds || isShownIn(style.id, termIds)) &&
    (!classId || style.classes.includes(Number(classId))) &&
    isWithin(finalExamineTime, sent.finalExamineTimeStart, sent.finalExamineTimeEnd) &&
    isEither(sent.orderStatus, ordersOf(style).length > 0) &&
    isEither(sent.outStatus, isPutOut(style))
  )
}

/**
 * A style can be in several classes; the list gets the last one, or undefined if it has none.
 */
export const pricedStyle = ({ id, categoryNum, img, classes, auxiliaryIds, colors }: Style) => ({
  id,
  num: categoryNum,
  img,
  classId: classes[classes.length - 1],
  auxiliaryIds,
  ksxxKsys: coloursText(colors),
})
