// A problem as it is written down, and how that is sent.
import { faultsInLines, type Faults } from '../../faults'
import { fieldsIn } from '../../fields'
import type { Id } from '../../id'
import { faultInNumber, isAmount, isTyped } from '../../numberRules'
import type { Choice } from '../../options'
import { namedPictures, uploadsText, type Upload } from '../../uploads'
import { urgency, type Problem, type ProblemGoods } from './problem'

/** What is often done at once. */
export const usualSolutions = ['换货承担邮费', '退货承担邮费', '客户留下补偿', '重新补发一件']

/**
 * `id` is that of the goods' category, not of the line: `problemFormOf` fills it from
 * `categoryId`.
 */
export const blankGoods = { customer: '', code: '', skuCode: '', orderId: '', id: '' as Id }
export type GoodsLine = typeof blankGoods & Pick<ProblemGoods, 'categoryClass' | 'img'>

export const blankOrigin = {
  organ: '' as Id,
  position: '',
  stepId: '' as Id,
  problemReasonId: '' as Id,
  /** The root cause, chosen or typed. */
  problemReason: '',
  problemUser: '',
  problemUserIds: '',
  problemFactoryId: '' as Id,
  institutionId: '' as Id,
  handle: '',
}
/**
 * `id` is the `detailId` of an origin that was filed before; one added in the form has none. It is
 * sent along within `detail`.
 */
export type OriginLine = typeof blankOrigin & { id?: number }

/** What hangs on the step goes with it. */
export const withoutStep = { stepId: '', problemReasonId: '', problemReason: '', institutionId: '' }
/** Another job post has other people, too. */
export const withoutPost = { ...withoutStep, problemUser: '', problemUserIds: '', handle: '' }

/**
 * The lists are missing here on purpose of sharing nothing: `newProblem` makes them afresh, so
 * that no two forms hold the same array.
 */
const blankProblem = {
  bizType: '' as Choice,
  classId: '' as Id,
  mark: '',
  descr: '',
  solution: '',
  loss: '' as Id,
  severity: '' as Id,
  source: '' as Id,
  type: urgency.ordinary as Problem['type'],
  /** Who is to follow it up. */
  followerIds: '',
}

type WrittenProblem = typeof blankProblem & {
  pictures: Upload[]
  goods: GoodsLine[]
  origins: OriginLine[]
}

/** Whether those are told who follow it up, and which group chats. */
export const blankNotice = { sendMessage: 1, sendsToGroups: 0, groups: [] as number[] }

/**
 * `newProblem` and `problemFormOf` give only the written part; `blankNotice` has to be merged in
 * before the form can be checked or sent.
 */
export type ProblemForm = WrittenProblem & typeof blankNotice

export const newProblem = (source: Id): WrittenProblem => ({
  ...blankProblem,
  source,
  pictures: [],
  goods: [{ ...blankGoods }],
  origins: [],
})

/**
 * The category, its class and the picture do not count, so of two lines that differ only in these
 * the first one stays.
 */
const sameGoods = (one: GoodsLine, other: GoodsLine) =>
  (['customer', 'code', 'skuCode', 'orderId'] as const).every((field) => one[field] === other[field])

export function problemFormOf(problem: Problem): WrittenProblem {
  // A line stays only where it is the first of its like, which keeps the order: of A, B, A the
  // last finds its like at place 0 instead of 2 and goes. `id` is set after the spread, so the
  // category's id wins over any `id` of the goods themselves.
  const goods = (problem.problemCategory ?? [])
    .map(({ categoryId, categoryClass, img, ...each }) => ({
      ...fieldsIn({ ...each, id: categoryId }, blankGoods),
      categoryClass,
      img,
    }))
    .filter((line, place, lines) => lines.findIndex((other) => sameGoods(other, line)) === place)
  // The fields that are named differently in the form are set after the spread: the class, the
  // followers as "10,11", and each origin's `reason` as `problemReason`. Lists that are null or
  // missing count as empty, but the goods then get one blank line.
  return {
    ...fieldsIn(
      {
        ...problem,
        classId: problem.problemClassId,
        followerIds: (problem.followList ?? []).map(({ userId }) => userId).join(),
      },
      blankProblem,
    ),
    pictures: namedPictures(problem.img),
    goods: goods.length ? goods : [{ ...blankGoods }],
    origins: (problem.detail ?? []).map((origin) => ({
      ...fieldsIn({ ...origin, problemReason: origin.reason }, blankOrigin),
      id: origin.detailId,
    })),
  }
}

/** A chosen cause is known by its id alone. */
const sentOrigin = ({ problemReason, ...origin }: OriginLine) => ({
  ...origin,
  problemReason: origin.problemReasonId ? '' : problemReason,
})

/**
 * No lines give an empty text, not "[]".
 */
const textOf = (lines: readonly object[]) => (lines.length ? JSON.stringify(lines) : '')

/** What is sent of a new problem and of a changed one. */
export function problemFields(form: ProblemForm) {
  const { descr, loss, type, solution, source, followerIds, classId, mark, sendMessage } = form
  // Picks the fields one by one, so `categoryClass` and `img` stay behind in the form.
  const goods = form.goods.map(({ customer, skuCode, orderId, id, code }) => ({ customer, skuCode, orderId, id, code }))
  return {
    descr,
    loss,
    type,
    problemCategory: textOf(goods),
    img: uploadsText(form.pictures, 'id', 'name', 'path'),
    solution,
    source,
    detail: textOf(form.origins.map(sentOrigin)),
    followers: followerIds,
    classId,
    mark,
    sendMessage,
    dingDingGroupRobotIds: form.sendsToGroups === 1 ? form.groups.join() : '',
  }
}

export type ProblemFields = ReturnType<typeof problemFields>
/**
 * `problemFields` leaves out the kind and the severity, so whoever files a new problem has to add
 * both, with an empty `id`.
 */
export type NewProblem = ProblemFields & { id: ''; bizType: Id; severity: Id }

/**
 * An empty loss is no fault; "12.50" passes and "abc" does not.
 */
export const faultInLoss = (loss: Id) => isTyped(loss) && faultInNumber(isAmount, loss, '损失金额')

/**
 * False or undefined means that nothing is wrong with a field. A description of mere blanks counts
 * as missing. Origins may be absent altogether, but each one that is there needs its department.
 */
export const faultsInProblem = ({ descr, classId, loss, origins, sendsToGroups, groups }: ProblemForm): Faults => ({
  descr: !descr.trim() && '请输入问题描述',
  classId: !classId && '请选择问题分类',
  loss: faultInLoss(loss),
  groups: sendsToGroups === 1 && !groups.length && '请选择钉钉群',
  ...faultsInLines(origins, ({ organ }) => ({ organ: !organ && '请选择部门' })),
})

/** By what similar problems are found. */
export const comparedGoods = (goods: readonly GoodsLine[]) =>
  goods.filter(({ customer, skuCode }) => customer || skuCode).map(({ customer, skuCode }) => ({ customer, skuCode }))
