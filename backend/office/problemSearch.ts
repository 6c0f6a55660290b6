// How problems are looked for.
import * as api from '@/api/office/problemApi'
import { idsOf } from '@/domain/approvals/process'
import { problemKinds, unhandled, type ListedProblem, type ProblemFilter } from '@/domain/office/problems/problem'
import { isWithinDepartment } from '../people/organizations'
import { feesTold } from '../production/orders/extraFees'
import { pageOf } from '../records'
import { containing, isAmong } from '../search'
import { answer, type Sent } from '../server'
import { styles } from '../styles/styles'
import { isWithin } from '../time'
import { problems, told, type StoredProblem } from './problems'
import { problemClasses } from './problemSteps'

/**
 * Any field may be missing, and a missing or empty one is meant not to narrow the search.
 */
type Search = Partial<Sent<ProblemFilter>>

/**
 * The class itself first, then those above it up to the top, where parentId 0 ends the recursion.
 * Class 5 below class 4 gives [5, 4], so asking for 4 also finds problems filed under 5.
 */
const pathOf = (classId: number): number[] =>
  classId ? [classId, ...pathOf(problemClasses.get(classId).parentId)] : []

/** One row has to fit in all that is asked of rows. */
const hasRow = <Row>(rows: Row[], asked: (string | undefined)[], fits: (row: Row) => boolean) =>
  !asked.some(Boolean) || rows.some(fits)

/**
 * The conditions have to meet in one origin. If department 3 stands in one row and the step asked
 * for in another, the problem is not found. When none of these fields is asked, problems without
 * origins pass as well.
 */
const arose = ({ detail }: ListedProblem, sent: Search) =>
  hasRow(
    detail,
    [sent.organ, sent.position, sent.stepName, sent.reason, sent.problemUser, sent.problemUsers, sent.requirement],
    (row) =>
      isAmong(sent.organ, row.organ) &&
      (!sent.position || idsOf(row.position).includes(sent.position)) &&
      (!sent.problemUsers || idsOf(row.problemUserIds).some((id) => isAmong(sent.problemUsers, id))) &&
      containing(sent, 'stepName', 'reason', 'problemUser', 'requirement')(row),
  )

/**
 * Goods and factories stand in different lists, so each gets its own hasRow: the factory may come
 * from any origin, whichever goods line fits. A goods line without a style has an empty categoryId
 * and must be stopped before styles.get.
 */
const concerns = ({ problemCategory, detail }: ListedProblem, sent: Search) =>
  hasRow(
    problemCategory,
    [sent.code, sent.skuCode, sent.orderId, sent.classId],
    (row) =>
      containing(sent, 'code', 'skuCode', 'orderId')(row) &&
      (!sent.classId || (!!row.categoryId && styles.get(row.categoryId).classes.includes(Number(sent.classId)))),
  ) && hasRow(detail, [sent.factoryId], (row) => isAmong(sent.factoryId, row.problemFactoryId))

/**
 * Follower and status must belong to the same entry: asking for one person's solved follow-ups
 * does not find a problem that somebody else solved.
 */
const isFollowed = ({ followList }: ListedProblem, { followUserId, status }: Search) =>
  hasRow(followList, [followUserId, status], (row) => isAmong(followUserId, row.userId) && isAmong(status, row.status))

/**
 * source and sourceOrgans look at the department that the problem was filed from. organs is wider
 * and also accepts a department named in one of the origins, where it is told as text and so is
 * turned into a number.
 */
const comesFrom = ({ source, detail }: ListedProblem, sent: Search) =>
  isWithinDepartment(sent.source, source) &&
  isWithinDepartment(sent.sourceOrgans, source) &&
  [source, ...detail.map(({ organ }) => Number(organ))].some((id) => isWithinDepartment(sent.organs, id))

/**
 * In the list, type means the stored bizType. The stored type, which is the urgency, is left out
 * by told. Mixing up the two breaks the filters in findProblems.
 */
const asListed = (problem: StoredProblem): ListedProblem => ({
  ...told(problem),
  id: problem.id,
  type: problem.bizType,
  problemName: problemClasses.get(problem.classId).name,
})

/**
 * The stored fields are tested first, so that origins, goods and follow-ups are gathered just for
 * the problems that remain. sent.type must be compared here, with the stored type; after asListed
 * that name carries bizType, which sent.bizType is compared with.
 */
export const findProblems = (sent: Search) =>
  problems
    .all(
      ({ type, classId, createUser, updateUser, createTime }) =>
        isAmong(sent.type, type) &&
        (!sent.problemClassIds || pathOf(classId).some((id) => isAmong(sent.problemClassIds, id))) &&
        isAmong(sent.createUser, createUser) &&
        isAmong(sent.createUsers, createUser) &&
        isAmong(sent.updateUser, updateUser) &&
        isWithin(createTime, sent.createTimeStart, sent.createTimeEnd),
    )
    .map(asListed)
    .filter(containing(sent, 'num', 'descr'))
    .filter(
      (problem) =>
        isAmong(sent.bizType, problem.type) &&
        isAmong(sent.problemStatus, problem.status) &&
        isAmong(sent.checkStatus, problem.checkStatus) &&
        isAmong(sent.severity, problem.severity) &&
        [arose, concerns, isFollowed, comesFrom].every((fits) => fits(problem, sent)),
    )

/** Who only files problems finds his own. What factories were charged for them is told to those who may charge them. */
answer(
  api.problemList,
  (sent, { may, member }) => {
    // Without the right to the register, the caller's own id replaces whatever createUser was
    // sent.
    const createUser = may('problemRegister') ? sent.createUser : String(member!.id)
    const feesFor = (id: number) => ({ extraFeeList: feesTold(({ problemId }) => problemId === id) })
    // Fees are added after paging, so they are gathered for the rows of one page and not for the
    // whole result.
    const found = pageOf(findProblems({ ...sent, createUser }), sent)
    return may('problemExtraFeeAdd') ? found.map((problem) => ({ ...problem, ...feesFor(problem.id) })) : found
  },
  ['problemRegister', 'problemEntry'],
)

/** What still waits; of the caller's own department, as the list opens with it, if nothing else is asked. */
answer(
  api.countByType,
  (sent, { member }) => {
    // A single filled field is enough to drop the caller's department from the question.
    const asked = Object.values(sent).some(Boolean) ? sent : { organs: String(member!.orgaId) }
    // What was asked is spread last, so a status in the request replaces the waiting one set here.
    const found = findProblems({
      problemStatus: unhandled.problemStatus,
      checkStatus: `${unhandled.checkStatus}`,
      ...asked,
    })
    // The type here is the listed one, the kind of business. With two problems of kind 1 and three
    // of kind 3 the answer holds total 5, 1: 2 and 3: 3, and 0 for the other kinds told.
    const kinds = problemKinds('', true).map(({ value }) => [value, found.filter(({ type }) => type === value).length])
    return { total: found.length, ...Object.fromEntries(kinds) }
  },
  'problemRegister',
)

/** Those that concern one of these customers or SKUs. */
answer(
  api.getCategoryInfo,
  ({ problemCategory }) => {
    const asked: { customer: string; skuCode: string }[] = JSON.parse(problemCategory)
    // Two empty values do not count as the same; otherwise lines without a customer would match
    // one another.
    const isSame = (one: string, other: string) => !!one && one === other
    return problems
      .all()
      .map(told)
      .filter(({ problemCategory: goods }) =>
        goods.some((line) =>
          asked.some((each) => isSame(each.customer, line.customer) || isSame(each.skuCode, line.skuCode)),
        ),
      )
      .map(({ num }) => ({ problemNum: num }))
  },
  'problemAdd',
)
