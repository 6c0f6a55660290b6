// What can be done with problems of the register.
import { problemCheck, problemDelete, problemDetail, problemUpdateStatus } from '@/api/office/problemApi'
import { rowActions, type RowAction } from '@/components/actions/actions'
import type { PagedList } from '@/components/lists/usePagedList'
import type { PermissionCode } from '@/config/functions'
import {
  followStatus,
  followUpOf,
  isOpen,
  problemStatus,
  verified,
  type FollowUp,
  type ListedProblem,
  type ProblemStatus,
} from '@/domain/office/problems/problem'
import { isSameCode } from '@/domain/options'
import { openPage } from '@/platform/pages/navigation'
import { store } from '@/store'
import type { Subject } from '@/utils/messages'
import { existence } from '@/utils/permission'

type ProblemAction = RowAction<ListedProblem>

/**
 * Makes a test for rows out of a status. Number() lets a status that arrives as text match under
 * the strict comparison.
 */
const isAt = (status: ProblemStatus) => (problem: ListedProblem) => Number(problem.status) === status
const isHandled = isAt(problemStatus.handled)
const isVerified = ({ checkStatus }: ListedProblem) => Number(checkStatus) === verified.yes

/** Only while nobody has dealt with it: by who has written it down, or may change those of others. */
export const mayEdit = (problem: Pick<ListedProblem, 'status' | 'createUserId'>) =>
  isOpen(problem) &&
  existence('problemUpdate') &&
  (existence('editProblem') || isSameCode(problem.createUserId, store.user?.userId))

/**
 * Hands over the id alone, unlike following below, which gives its page the whole problem.
 */
export const openEditor = ({ problemId }: ListedProblem) =>
  openPage('pages/problemManagement/addProblem', { id: problemId })

/**
 * The follow-up of the user who is logged in, or nothing if he has none in this problem.
 */
const ownFollowUp = (problem: ListedProblem) => followUpOf(problem, store.user?.userId)
/**
 * True while the problem is open and his own follow-up isn't solved yet.
 */
const isToFollow = (problem: ListedProblem) => isOpen(problem) && !isSolved(ownFollowUp(problem))
/**
 * Having no follow-up counts as solved. Without that, isToFollow would be true of each open
 * problem for people who were not asked to follow it.
 */
const isSolved = (followUp?: FollowUp) => !followUp || Number(followUp.status) === followStatus.solved

const following: ProblemAction = {
  text: '跟进',
  right: 'problemFollow',
  opens: ([problem]) => void openPage('pages/problemManagement/fllow', { problem }),
}

/**
 * One change of status for one problem. The entries below spread it and add when it fits, and some
 * add fault to look at the server's status first.
 */
const setting = (text: string, right: PermissionCode, status: ProblemStatus): ProblemAction => ({
  text,
  right,
  calls: ([{ problemId }]) => problemUpdateStatus({ id: problemId, status }),
  says: '操作成功',
})
const finishing = setting('已完成', 'finishProblem', problemStatus.done)

/**
 * Checking is kept apart from status: it has its own field, checkStatus, and goes by the row's id
 * where the other calls take problemId.
 */
const checking = (text: string, checkStatus: 0 | 1, says: string): ProblemAction => ({
  text,
  right: 'problemCheck',
  calls: ([{ id }]) => problemCheck({ checkStatus, ids: id }),
  says,
})

export function useProblemActions(list: PagedList<ListedProblem>) {
  /** A colleague may have gone further meanwhile: that isn't taken back. */
  async function fault([{ problemId, status }]: ListedProblem[]) {
    // The row may be older than the server's record. An equal status returns nothing; a different
    // one renews the list, without waiting for it, and returns the text to show.
    const now = await problemDetail({ id: problemId })
    if (isSameCode(now.status, status)) return
    void list.renew()
    return '该问题的状态已变化，请核对'
  }

  // Some steps stand here twice with tests that exclude each other, so a row gets one of the two.
  // For 跟进 the first fits a follow-up still to be solved and carries due; the second fits whoever
  // has a follow-up that needs nothing more. 已完成 is split in the same way by isHandled. The entry
  // for editing names no right, because mayEdit checks the rights itself.
  return rowActions<ListedProblem>(list, [
    { text: '编辑', fits: mayEdit, opens: ([problem]) => void openEditor(problem) },
    { ...following, fits: isToFollow, due: true },
    { ...following, fits: (problem) => !!ownFollowUp(problem) && !isToFollow(problem) },
    { text: '评论', opens: ([{ problemId }]) => void openPage('pages/problemManagement/comment', { id: problemId }) },
    { ...setting('已处理', 'handleProblem', problemStatus.handled), fits: isOpen, fault, due: true },
    { ...setting('取消处理', 'unHandleProblem', problemStatus.open), undoes: 'takesBack', fits: isHandled, fault },
    { ...finishing, fits: isHandled, due: true },
    { ...finishing, fits: (problem) => !isHandled(problem) },
    {
      ...setting('取消完成', 'unfinishProblem', problemStatus.handled),
      undoes: 'takesBack',
      fits: isAt(problemStatus.done),
      fault,
    },
    { ...checking('已核实', verified.yes, '已核实'), fits: (problem) => !isVerified(problem), due: true },
    { ...checking('取消核实', verified.no, '已取消核实'), undoes: 'takesBack', fits: isVerified },
    {
      text: '删除',
      undoes: 'deletes',
      right: 'problemDelete',
      asks: '是否删除该数据',
      // Shows what would go with the problem: its number, each factory fee and each follow-up that
      // has a result. A fee named 纽扣 of 30 becomes ['工厂费用纽扣', 30]. extraFeeList may be undefined,
      // but followList has to be an array.
      about: ([{ num, followList, extraFeeList = [] }]) => [
        [num, ''],
        ...extraFeeList.map(({ name, amount }): Subject => [`工厂费用${name}`, amount]),
        ...followList.filter(({ result }) => result).map(({ follower, result }): Subject => [follower, result]),
      ],
      calls: ([{ problemId }]) => problemDelete({ id: problemId }),
      says: '删除问题成功',
    },
  ])
}
