// What can be done with feedback, on its card and with all that is ticked.
import { feedbackaccept, feedbackdeal, feedbackDelete, feedbackfinish } from '@/api/office/problemApi'
import { offered, rowActions, tickedActions, type RowAction } from '@/components/actions/actions'
import type { PagedList } from '@/components/lists/usePagedList'
import { canAnswer, feedbackStatus, isFor, type Feedback, type FeedbackStatus } from '@/domain/office/feedback'
import { openPage } from '@/platform/pages/navigation'
import { store } from '@/store'
import { joinIds } from '@/utils/lists'
import { existence } from '@/utils/permission'

/**
 * Whoever holds the right 'feedbackDelete' may answer any feedback; everybody else needs isFor to
 * match it with the user who is logged in. The user is read from the store at each call, so a
 * later login counts.
 */
const mayDeal = (feedback: Feedback) => existence('feedbackDelete') || isFor(feedback, store.user?.userId)

/**
 * Turns a status into a test for rows. The comparison is strict, so Number() is what lets a status
 * that arrives as "1" match 1.
 */
const isAt = (status: FeedbackStatus) => (feedback: Feedback) => Number(feedback.status) === status

/**
 * Both ways out of the status sent: isAccept 1 takes the feedback on, 0 turns it down. The text in
 * next completes the question, so 待处理 asks 是否将当前状态改为待处理?.
 */
const accepting = (text: string, isAccept: 0 | 1, next: string, says: string): RowAction<Feedback> => ({
  text,
  fits: isAt(feedbackStatus.sent),
  misfit: '请选择待受理状态的数据',
  asks: `是否将当前状态改为${next}?`,
  calls: (rows) => feedbackaccept({ isAccept, ids: joinIds(rows) }),
  says,
})

/**
 * Here status is the flag for the server, 1 to finish and 0 to take that back, while from is where
 * the row has to stand. Only 0 is marked as undoing something.
 */
const finishing = (text: string, status: 0 | 1, from: FeedbackStatus, misfit: string): RowAction<Feedback> => ({
  text,
  undoes: status ? undefined : 'takesBack',
  fits: isAt(from),
  misfit,
  calls: (rows) => feedbackfinish({ status, ids: joinIds(rows) }),
  says: status ? '已完成' : '已取消完成',
})

const acceptance = [accepting('受理', 1, '待处理', '受理成功'), accepting('不予受理', 0, '不予受理', '取消受理成功')]

const ending = [
  finishing('已完成', 1, feedbackStatus.underWay, '请选择处理中的数据'),
  finishing('取消完成', 0, feedbackStatus.done, '请选择处理完成的数据'),
]

interface Steps {
  /** Where the list keeps to one: only what leads on from there is offered. */
  status: '' | 1 | 3 | 5
  answer: (feedback: Feedback[]) => unknown
  rate: (feedback: Feedback) => unknown
}

export function useFeedbackActions(list: PagedList<Feedback>, { status, answer, rate }: Steps) {
  // Shared by card and bar. The card spreads it and puts a narrower fits in place of canAnswer.
  const answering = { text: '处理', fits: canAnswer, misfit: '请选择待处理或处理中的数据', opens: answer }

  const actionsOf = rowActions<Feedback>(list, [
    { ...answering, fits: (feedback) => status !== 5 && canAnswer(feedback) && mayDeal(feedback) },
    { text: '评价', fits: isAt(feedbackStatus.done), opens: ([feedback]) => rate(feedback) },
    {
      text: '删除',
      undoes: 'deletes',
      right: 'feedbackDelete',
      // Deleting is offered in the list of all statuses, where status is ''; a list that keeps to
      // 1, 3 or 5 leaves it out.
      fits: () => !status,
      asks: '确定删除吗?',
      calls: ([{ id }]) => feedbackDelete({ id }),
      says: '删除成功',
    },
  ])

  const answers: RowAction<Feedback>[] = [
    answering,
    {
      text: '取消处理',
      undoes: 'takesBack',
      fits: canAnswer,
      misfit: answering.misfit,
      // Several rows go in one call, their ids joined; the empty result goes with status 0.
      calls: (rows) => feedbackdeal({ status: 0, ids: joinIds(rows), result: '' }),
      says: '取消处理成功',
    },
  ]
  // What waits for his answer has none that he could take back.
  const steps = { '': [...acceptance, ...answers, ...ending], 1: acceptance, 3: [answering], 5: [] }[status]

  const writing = {
    text: '新增',
    right: 'feedbackClassList' as const,
    fits: !status,
    run: () => openPage('pages/problemManagement/feedbackList/addFeedback'),
  }
  return { actionsOf, bar: offered([writing, ...tickedActions(list, steps)]) }
}
