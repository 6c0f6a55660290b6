// Who was told to order which style.
import { toDoBatchAdd, toDoCommonAddBatch } from '@/api/production/productionApi'
import { categoryValidateNotifyOrder } from '@/api/sampleApi'
import { idsOf } from '@/domain/approvals/process'
import { toDoStatus, toDoType } from '@/domain/approvals/toDo'
import type { SentNotice } from '@/domain/styles/notices/noticeForm'
import { noticeTabOf, type OrderNotice } from '@/domain/styles/notices/orderNotice'
import { noticeStatuses, styleStatuses, type Style } from '@/domain/styles/style'
import { messages } from '../approvals/messages'
import { giveToDo, toDos, toDosIn } from '../approvals/toDos'
import { memberIds } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { colleagueOf } from '../people/users'
import { Records, story } from '../records'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { daysAgo, now } from '../time'
import { ordersOf } from './styleLists'
import { skus, styles } from './styles'

/**
 * A notice does not store whether it has been refused; that is read from its to-dos each time. One
 * without a group, like the samples at the end, has nobody who could refuse it and stands until it
 * is withdrawn.
 */
interface KeptNotice extends OrderNotice {
  /** By which the to-dos of those who have to order are found. */
  toDoGroup?: number
}

export const orderNotices = new Records<KeptNotice>()

/** Nobody orders by one that was withdrawn, or that all have refused. */
const stands = ({ toDoGroup }: KeptNotice) =>
  !toDoGroup || toDosIn(toDoGroup).some(({ status }) => status !== toDoStatus.refused)

/** The newest first. */
export const noticesOf = ({ id }: Style) => orderNotices.all((each) => each.categoryId === id && stands(each))

/** Without a notice that stands, a style waits for the next one, unless it may not be ordered. */
export function noticeStatusOf(style: Style) {
  // The stored status alone is not enough, since refusals do not change it. A style marked as
  // notified whose only to-do was refused comes out as waiting, or as needless if it is switched
  // off or barred from ordering. A standing notice is looked at first and outweighs both of these.
  const { noticeStatus, isEnable, orderForbidden } = style
  const isTold = noticeStatus === noticeStatuses.notified
  if (isTold && noticesOf(style).length) return noticeStatus
  if (isEnable || orderForbidden) return noticeStatuses.needless
  return isTold ? noticeStatuses.waiting : noticeStatus
}

export const skusOf = ({ id }: Style) => skus.inOrder(({ categoryId }) => categoryId === id)

export const isFinal = ({ status }: Style) => status === styleStatuses.final

/**
 * Stops at the first style that may not be ordered and names it in the message. The styles are
 * returned only if every one has passed, so callers need not check again.
 */
function orderable(ids: string) {
  const chosen = styles.named(ids)
  for (const style of chosen) {
    if (!isFinal(style)) throw new Refusal(`${style.categoryNum}还未终审，不能通知下单`)
    if (style.orderForbidden) throw new Refusal(`${style.categoryNum}已禁止下单`)
    if (style.isEnable) throw new Refusal(`${style.categoryNum}已禁用，不能通知下单`)
  }
  return chosen
}

// Only the checks are wanted here; `void` drops the styles, so they are not sent back as the
// answer.
answer(categoryValidateNotifyOrder, ({ ids }) => void orderable(ids), 'categoryListOrderCategoryOrdered')

/**
 * The notice and the status belong together: noticeStatusOf reports a style as notified only if
 * the status says so and a notice stands.
 */
function add(notice: Omit<KeptNotice, 'id' | 'createTime'>) {
  orderNotices.add({ ...notice, createTime: now() })
  styles.get(notice.categoryId).noticeStatus = noticeStatuses.notified
}

/**
 * Turns one sent notice into to-dos for those who have to order, a kept notice and a message to
 * those who are copied in. Everything that can be refused is checked before giveToDo, so a bad
 * notice leaves no to-dos behind.
 */
function notify(notice: SentNotice, caller: Caller) {
  const [style] = orderable(String(notice.refId))
  const peopleIn = (ids: string) => idsOf(ids).map((id) => colleagueOf(id, caller).id)
  const [executors, copied] = [peopleIn(notice.toUserId), peopleIn(notice.notifyUserId)]
  if (!executors.length) throw new Refusal('请选择处理人')
  // The sent SKU ids are held against the style's own, so a notice cannot order a SKU of another
  // style.
  const own = skusOf(style).map(({ id }) => id)
  const lines = notice.detailStr.map(({ detailId, quantity }) => ({
    skuId: Number(detailId),
    quantity: Number(quantity),
  }))
  // `!(quantity >= 0)` also catches text that is no number: Number('x') is NaN, and `quantity < 0`
  // would let it through. A quantity of 0 is accepted, an empty list of lines is not.
  if (!lines.length || lines.some(({ skuId, quantity }) => !own.includes(skuId) || !(quantity >= 0)))
    throw new Refusal('请选择下单颜色&尺码')

  const { title, content1, groupId } = notice
  const userId = caller.member!.id
  // The to-dos come first because the notice has to keep their group; through it later refusals
  // and withdrawals are found.
  const toDoGroup = giveToDo(executors, {
    type: toDoType.orderNotice,
    refId: style.id,
    handleType: notice.handleType,
    title,
    content1,
    userId,
  })
  // `Number(groupId) || ''` turns a missing group, which gives NaN, into the empty text that
  // stands for none.
  add({ categoryId: style.id, userId, toUserIds: executors.join(), toGroupId: Number(groupId) || '', lines, toDoGroup })
  // People copied in get a message but no to-do, so they have nothing to refuse and do not affect
  // whether the notice stands.
  if (copied.length) messages.add({ fromUserId: userId, notifyUsers: copied.join(), content: content1, img: '' })
}

/** The to-dos that say so. */
export const notOrdered = '取消下单'

/** Whoever had still to order it hears that he needn't, and whoever has said that he would. */
export function withdrawNotices(style: Style, { member }: Caller) {
  // Say one person has an open to-do, a second has agreed and a third has refused. With no order
  // since the notice, it is removed and the first two hear. With an order since, the notice stays
  // and only the first hears, as the second has acted on it. The open to-do goes in both cases.
  const orders = ordersOf(style)
  const people = noticesOf(style).flatMap(({ id, createTime, toDoGroup }) => {
    // Read once, before anything is removed: the list still holds the open to-dos after their
    // removal, and their people have to be told.
    const told = toDosIn(toDoGroup)
    const open = told.filter(({ status }) => status === toDoStatus.open)
    open.forEach((toDo) => toDos.remove(toDo.id))
    // Both times are texts of the same form and compare like times. An order made in the same
    // second as the notice counts as following it.
    if (orders.some((order) => order.createTime >= createTime)) return open
    orderNotices.remove(id)
    return told.filter(({ status }) => status !== toDoStatus.refused)
  })
  // The subject marks these to-dos as withdrawals, and refId ties them to the style whose number
  // the text contains.
  giveToDo(
    people.map(({ toUserId }) => toUserId),
    {
      userId: member!.id,
      type: toDoType.personal,
      subject: notOrdered,
      refId: style.id,
      title: '通知下单已取消',
      content1: `${style.categoryNum}不用下单`,
    },
  )
}

/**
 * The two calls differ only in the field that carries the JSON list. The notices are handled one
 * after another, so each sees what the earlier ones changed.
 */
const notifyAll = (json: string, caller: Caller) =>
  (JSON.parse(json) as SentNotice[]).forEach((each) => notify(each, caller))

/**
 * Telling people needs the same right as looking at the tab where the style ends up.
 */
const { right } = noticeTabOf(noticeStatuses.notified)!
answer(toDoCommonAddBatch, ({ jsonArray }, caller) => notifyAll(jsonArray, caller), right)
answer(toDoBatchAdd, ({ toDoStr }, caller) => notifyAll(toDoStr, caller), right)

const { administrator, merchandiser } = memberIds

/** Each the day before its first order. */
const told = { 'JY2031-C': 13, 'JY2044-Q': 46, 'JY2058-Q': 31, 'MS3007-A': 6 }

// Adds the sample notices once the styles exist, with 60 pieces of every SKU. They have no group
// of to-dos, so they stand at once and their styles show as notified.
story([orderNotices], () => {
  for (const [num, days] of Object.entries(told)) {
    const style = styles.find(({ categoryNum }) => categoryNum === num)!
    const lines = skusOf(style).map(({ id }) => ({ skuId: id, quantity: 60 }))
    const notice = {
      categoryId: style.id,
      userId: administrator,
      toUserIds: String(merchandiser),
      toGroupId: '' as const,
      lines,
    }
    // `add` stamps the notice with the current time, so it runs inside daysAgo to be dated back,
    // 13 days for JY2031-C. Its time then lies before the first order.
    daysAgo(days, () => add(notice))
  }
})
