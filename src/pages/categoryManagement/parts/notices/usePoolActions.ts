// What can be done with the styles that wait to be ordered.
import { computed } from 'vue'
import { dropOrderTemporary, transferToWaitOrder } from '@/api/production/productionApi'
import { categoryValidateNotifyOrder, transferToCancelOrder, transferToNextYear } from '@/api/sampleApi'
import { tickedActions, type RowAction } from '@/components/actions/actions'
import type { PagedList } from '@/components/lists/usePagedList'
import { faultInEntering } from '@/domain/samples/shoots/newTerm'
import { noticeTabOf, type PoolStyle } from '@/domain/styles/notices/orderNotice'
import { noticeStatuses, type NoticeStatus } from '@/domain/styles/style'
import { openPage } from '@/platform/pages/navigation'
import { joinIds } from '@/utils/lists'

interface Dialogs {
  /** Tells what is known against materials, before the user goes on. */
  remind(templateIds: string, goOn: () => unknown): void
  /** Enters styles in a term. */
  enter(styles: PoolStyle[]): void
}

/**
 * The right to the tab of notified styles is also the right to notify, for ticked styles and for a
 * single one alike.
 */
const { right } = noticeTabOf(noticeStatuses.notified)!

/**
 * Button and question both come from the tab's title. For 明年通知下单 the button reads 转明年通知, as 下单 is
 * cut out, while the question keeps the full title: 确定转明年通知下单？
 */
const move = (status: NoticeStatus, calls: typeof transferToWaitOrder): RowAction<PoolStyle> => {
  const tab = noticeTabOf(status)!
  return {
    text: `转${tab.title.replace('下单', '')}`,
    right: tab.right,
    asks: [`确定转${tab.title}？`, '注意!'],
    // Styles that have been ordered before are marked 已下单, so that the user notices them before
    // agreeing.
    about: (styles) => styles.map(({ num, firstOrderTime }) => [num, firstOrderTime && '已下单']),
    calls: (styles) => calls({ ids: joinIds(styles) }),
    says: '操作成功',
  }
}

/**
 * Notified is missing here because it is reached by writing a notice, not by a plain move. A
 * status added here gets its button by itself, but needs a tab in `noticeTabOf`.
 */
const moves = {
  [noticeStatuses.waiting]: transferToWaitOrder,
  [noticeStatuses.postponed]: dropOrderTemporary,
  [noticeStatuses.nextYear]: transferToNextYear,
  [noticeStatuses.cancelled]: transferToCancelOrder,
}

/** `status` is that of the styles that the list shows now. */
export function usePoolActions(list: PagedList<PoolStyle>, status: () => NoticeStatus | '', dialogs: Dialogs) {
  // The answer is dropped, so that it cannot be taken for a fault; a refusal comes as a rejection.
  const check = async (styles: PoolStyle[]) => void (await categoryValidateNotifyOrder({ ids: joinIds(styles) }))
  const compose = (styles: PoolStyle[]) => openPage('pages/categoryManagement/message', { TZXD: styles })

  function notify(styles: PoolStyle[]) {
    // Styles without templates add an empty array, which leaves no stray comma: '3,7', nothing and
    // '9' become '3,7,9'.
    const templateIds = styles.flatMap((style) => style.templateIds || []).join()
    // The check runs again after the reminder, since time may have passed while the user was
    // reading.
    if (templateIds) dialogs.remind(templateIds, () => check(styles).then(() => compose(styles)))
    else void compose(styles)
  }

  const forStyles = tickedActions<PoolStyle>(list, [
    { text: '通知下单', right, fault: check, opens: notify },
    { text: '加入上新表格', none: '请勾选数据', fault: faultInEntering, opens: dialogs.enter },
  ])
  const single = { text: '单款通知', right, run: () => openPage('pages/categoryManagement/noticeOrder') }
  // Object.entries turns the statuses into text, hence `Number`. The actions are built once; which
  // of them show is decided below.
  const moving = Object.entries(moves).map(([status, calls]) => {
    const to = Number(status) as NoticeStatus
    const [action] = tickedActions<PoolStyle>(list, [move(to, calls)])
    return { to, action }
  })

  // `status()` is read inside the computed, so the menu follows the tab. A move to the status
  // already shown is left out; with '' all four stay.
  return computed(() => [
    ...forStyles,
    single,
    ...moving.filter(({ to }) => to !== status()).map(({ action }) => action),
  ])
}
