// The final styles by whether they wait to be ordered.
import * as productionApi from '@/api/production/productionApi'
import { transferToCancelOrder, transferToNextYear } from '@/api/sampleApi'
import { idsOf } from '@/domain/approvals/process'
import { sumBy } from '@/domain/arithmetic'
import { isSameCode } from '@/domain/options'
import { noticeTabOf, poolKinds, type PoolFilter, type PoolStyle } from '@/domain/styles/notices/orderNotice'
import { coloursText, noticeStatuses, type NoticeStatus, type Style } from '@/domain/styles/style'
import { brands } from '../brands'
import { numberIn } from '../formFields'
import type { Caller } from '../people/sessions'
import type { Paging } from '../records'
import { Refusal } from '../refusal'
import { garments } from '../samples/garments'
import { answer, demand, type Sent } from '../server'
import { isWithin } from '../time'
import { billOf, templateIdsOf } from './materials/billsOfMaterials'
import { stripQuantityOf } from './materials/materialUse'
import { isFinal, noticesOf, noticeStatusOf, skusOf, withdrawNotices } from './orderNotices'
import { ordersOf } from './styleLists'
import { tagsOf } from './styleMarks'
import { styles } from './styles'
import { isAt } from './styleStages'

/**
 * Times are texts running from year to second, so sorting them as text puts the earliest first.
 * The sort works on the new array from map and leaves the records in their order. Without records
 * the result is '', which counts as no time in the filters below.
 */
const firstTime = (records: { createTime: string }[]) => records.map(({ createTime }) => createTime).sort()[0] ?? ''

function materialsFor({ id }: Style) {
  const bill = billOf(id)
  // The line with isMinorPrint 1 speaks for the style; if none is marked, the first line of the
  // bill does. A style without a bill yields an empty list, so the result holds one entry at most.
  const main = bill.find(({ isMinorPrint }) => isMinorPrint === 1) ?? bill[0]
  if (!main) return []
  const { templateId, unit, consumption, outNumber } = main
  return [{ unit, consumption, outNumber, stripQuality: stripQuantityOf(templateId) }]
}

function poolStyle(style: Style): PoolStyle {
  // Only standing notices are returned, newest first. The ordered quantity adds up the lines of
  // all of them, while the group and the people come from the newest. Once the last one is
  // withdrawn or refused, the quantity falls to 0 and refStatus from 3 to 2.
  const notices = noticesOf(style)
  return {
    id: style.id,
    num: style.categoryNum,
    img: style.img,
    type: style.kind === 'design' ? poolKinds.design : poolKinds.purchased,
    brandId: style.brandId,
    brandName: brands.get(style.brandId).name,
    templateIds: templateIdsOf(style.id),
    isShoted: isAt(style, { shotedStatus: '1' }) ? 1 : 0,
    notifyOrderNum: sumBy(
      notices.flatMap(({ lines }) => lines),
      'quantity',
    ),
    firstNotifyTime: firstTime(notices),
    firstOrderTime: firstTime(ordersOf(style)),
    refStatus: notices.length ? 3 : 2,
    orderStatus: noticeStatusOf(style),
    remark: style.notes.orderMemo,
    size: style.sizes.join(),
    ksxxKsys: coloursText(style.colors),
    skuList: skusOf(style).map(({ id, color, size, code }) => ({ id, color, size, code, quantity: '' })),
    listOrderMajorVo: materialsFor(style),
    toGroupId: notices[0]?.toGroupId ?? '',
    toUserIds: notices[0]?.toUserIds ?? '',
  }
}

/**
 * Milliseconds in an hour, to turn differences between times into hours.
 */
const hour = 3_600_000

/**
 * Every condition has to hold, but one whose filter was left empty lets the style pass. Filter
 * values arrive as text, hence the conversions to numbers before ids are compared.
 */
function fits(sent: Sent<PoolFilter>, style: Style, { member }: Caller) {
  const { num = '', orderMemo = '', classIds, hourConsumingGtThan: more, hourConsumingLsThan: less } = sent
  const [notified, ordered] = [firstTime(noticesOf(style)), firstTime(ordersOf(style))]
  const since = (time: string, until = Date.now()) => (until - Date.parse(time)) / hour
  // Hours from the first notice to the first order, and undefined unless both exist. Told at 10:00
  // and ordered at 16:00 the next day makes 30, which passes "more than 24" and fails "less than
  // 24". A style with no order yet fails either limit.
  const taken = notified && ordered ? since(notified, Date.parse(ordered)) : undefined
  // Among the classes one match is enough. The notice time is tested only if a bound was sent,
  // because a style nobody was told to order has '' there. unOrderOverDay counts days, so 2 keeps
  // the styles told over 48 hours ago that have no order at all.
  return (
    (!sent.orderStatus || isSameCode(noticeStatusOf(style), sent.orderStatus)) &&
    style.categoryNum.includes(num) &&
    style.notes.orderMemo.includes(orderMemo) &&
    (!classIds || idsOf(classIds).some((id) => style.classes.includes(Number(id)))) &&
    (!sent.brandId || style.brandId === Number(sent.brandId)) &&
    (!sent.designer || style.notes.designer === sent.designer) &&
    (!sent.tagName || tagsOf(member!.id, style.id).includes(sent.tagName)) &&
    (!sent.isPurchased || (sent.isPurchased === '1') === (style.kind === 'purchased')) &&
    isWithin(style.createTime, sent.startTime, sent.endTime) &&
    (!(sent.notifyStartTime || sent.notifyEndTime) || isWithin(notified, sent.notifyStartTime, sent.notifyEndTime)) &&
    (!more || (taken !== undefined && taken > Number(more))) &&
    (!less || (taken !== undefined && taken < Number(less))) &&
    (!sent.unOrderOverDay || (!!notified && !ordered && since(notified) > 24 * Number(sent.unOrderOverDay))) &&
    isAt(style, sent)
  )
}

answer(
  productionApi.listOrderCategory,
  (sent: Sent<PoolFilter> & Paging, caller) => {
    // Each tab has its own right, known only once the request is read, so it is demanded here in
    // addition to the one named at registration. A status without a tab is refused before any
    // style is searched.
    const tab = noticeTabOf(numberIn(sent.orderStatus))
    if (!tab) throw new Refusal('数据不存在')
    demand(caller, tab.right)
    // Rows are built after paging, so the bills, SKUs and orders are gathered just for the styles
    // shown.
    return styles.page(sent, (style) => isFinal(style) && fits(sent, style, caller)).map(poolStyle)
  },
  'orderNotice',
)

answer(
  productionApi.categoryOrderCategory,
  ({ num, sampleClothesId }) => {
    // A sample garment, if it is found, decides which style is meant; otherwise the style number
    // does. Styles that are not final or are switched off count as not found, and the answer is
    // then an empty object.
    const garment = sampleClothesId ? garments.find(({ id }) => id === Number(sampleClothesId)) : undefined
    const style = styles.find(
      (each) =>
        isFinal(each) && !each.isEnable && (garment ? each.id === garment.categoryId : each.categoryNum === num),
    )
    return style ? poolStyle(style) : {}
  },
  'categoryListOrderCategoryOrdered',
)

/**
 * Returns the handler and its right as a pair, to be spread into the last two arguments of
 * `answer`. The right is read while the module loads, so every status passed in must have a tab.
 */
function move(status: NoticeStatus) {
  const { right } = noticeTabOf(status)!
  return [
    ({ ids }: { ids: string }, caller: Caller) => {
      const chosen = styles.named(ids)
      // One style that is not final refuses the whole batch before any status changes.
      if (!chosen.every(isFinal)) throw new Refusal('只有已终审的款式才能通知下单')
      for (const style of chosen) {
        // Without this, people would keep open to-dos for a style that has been moved elsewhere.
        // Notices already followed by an order stay, but the status set next decides the tab.
        withdrawNotices(style, caller)
        style.noticeStatus = status
      }
    },
    right,
  ] as const
}

// Two different calls put styles back among those waiting, and both need the right of that tab.
answer(productionApi.categoryToOrder, ...move(noticeStatuses.waiting))
answer(productionApi.transferToWaitOrder, ...move(noticeStatuses.waiting))
answer(productionApi.dropOrderTemporary, ...move(noticeStatuses.postponed))
answer(transferToNextYear, ...move(noticeStatuses.nextYear))
answer(transferToCancelOrder, ...move(noticeStatuses.cancelled))
