// What the staff write to colleagues, and what becomes of it.
import * as api from '@/api/office/problemApi'
import {
  bestRate,
  canAnswer,
  feedbackStatus,
  type Feedback,
  type FeedbackClass,
  type FeedbackFilter,
  type FeedbackStatus,
  type NewFeedback,
} from '@/domain/office/feedback'
import type { Upload } from '@/domain/uploads'
import { messages } from '../approvals/messages'
import { picturesIn } from '../formFields'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { colleaguesIn, takerOf } from '../people/users'
import { numbered, Records } from '../records'
import { Refusal } from '../refusal'
import { isAmong } from '../search'
import { answer, type Sent } from '../server'
import { isWithin, now } from '../time'

/**
 * Takes feedback from its writer to chosen readers and leads it through a fixed course: sent, then
 * accepted or refused, under way once answered, done, and finally rated. Every step after writing
 * goes through change, which checks the present status of all chosen records before it touches
 * one. The lists share one filter and differ in which records concern the caller. Handlers check
 * who is asking where a step depends on it; the exported functions do not, so another module can
 * call them directly.
 */
const feedbackClasses = new Records<{ id: number; name: string; parentId: number }>(() => [
  { name: '生活后勤', parentId: 0 },
  { name: '食堂', parentId: 1 },
  { name: '宿舍', parentId: 1 },
  { name: '工作建议', parentId: 0 },
  { name: '工价与考勤', parentId: 4 },
  { name: '设备工具', parentId: 4 },
])

/**
 * Builds the tree from parentId, starting at 0 for the top. Class 1 gets 2 and 3 as children,
 * class 4 gets 5 and 6, and a class with nothing below it gets an empty list.
 */
const classesBelow = (parentId: number): FeedbackClass[] =>
  feedbackClasses
    .inOrder((each) => each.parentId === parentId)
    .map(({ id, name }) => ({ id, name, child: classesBelow(id) }))

answer(api.feedbackClassList, () => classesBelow(0), 'staffFeedback')

interface StoredFeedback {
  id: number
  writer: number
  /** To whom it was written. */
  readers: number[]
  classId: number
  content: string
  pictures: Upload[]
  createTime: string
  status: FeedbackStatus
  answers: { userId: number; result: string }[]
  /**
   * 0 together with an empty evaluation means not rated yet.
   */
  satisfyRate: number
  evaluation: string
}

export const feedbacks = new Records<StoredFeedback>()

/**
 * Refuses a missing class, text or reader before anything is stored. What passes is sent as a
 * message too, so the readers hear of it. The record is returned for callers that go on with its
 * id.
 */
export function write({ classId, content, img, userIds }: Sent<NewFeedback>, caller: Caller) {
  const writer = caller.member!.id
  if (!classId) throw new Refusal('请选择问题分类')
  if (!content?.trim()) throw new Refusal('请输入反馈内容')
  if (!userIds) throw new Refusal('请选择反馈对象')
  const readers = colleaguesIn(userIds, caller, takerOf)
  const pictures = picturesIn(img)
  // A message holds its pictures as one text of urls joined by commas, while the feedback keeps
  // the uploads themselves.
  messages.add({ fromUserId: writer, notifyUsers: userIds, content, img: pictures.map(({ url }) => url).join() })
  return feedbacks.add({
    writer,
    readers,
    classId: feedbackClasses.get(classId).id,
    content,
    pictures,
    createTime: now(),
    status: feedbackStatus.sent,
    answers: [],
    satisfyRate: 0,
    evaluation: '',
  })
}

answer(api.feedbackAdd, (sent, caller) => void write(sent, caller), 'feedbackClassList')
answer(api.feedbackDelete, ({ id }) => feedbacks.remove(id), 'feedbackDelete')

/**
 * Ids of people become names at the time of telling, and the number is formed from the record's
 * id, so neither is stored.
 */
const told = ({ writer, readers, pictures, answers, ...feedback }: StoredFeedback): Feedback => ({
  ...feedback,
  num: numbered('YJ', feedback.id),
  createUser: nameOf(writer),
  feedbackUserList: readers.map((id) => ({ id, username: nameOf(id) })),
  imgList: pictures,
  detailVos: answers.map((each) => ({ ...each, username: nameOf(each.userId) })),
})

/**
 * All conditions must hold together. evaluateType is compared with 1 for rated and 0 for not; a
 * rating of 0 with some text still counts as 1. A feedback has several readers, and one match
 * among them is enough.
 */
const isFound = (sent: Sent<FeedbackFilter>) => (feedback: StoredFeedback) =>
  isAmong(sent.classId, feedback.classId) &&
  feedback.content.includes(sent.content ?? '') &&
  isAmong(sent.createUserId, feedback.writer) &&
  isWithin(feedback.createTime, sent.createTimeStart, sent.createTimeEnd) &&
  isAmong(sent.evaluateType, feedback.satisfyRate || feedback.evaluation ? 1 : 0) &&
  (!sent.feedbackUserId || feedback.readers.some((id) => isAmong(sent.feedbackUserId, id)))

/**
 * Decides whether a feedback belongs in a certain list for this user; list combines it with the
 * common filter.
 */
type Concerns = (feedback: StoredFeedback, userId: number, sent: Sent<FeedbackFilter>) => boolean

const list = (action: typeof api.feedbackList, concerns: Concerns) =>
  answer(
    action,
    (sent, { member }) => {
      const filter = sent as Sent<FeedbackFilter>
      return feedbacks.page(sent, (each) => isFound(filter)(each) && concerns(each, member!.id, filter)).map(told)
    },
    'staffFeedback',
  )

const isWriter = ({ writer }: StoredFeedback, userId: number) => writer === userId
const isReader = ({ readers }: StoredFeedback, userId: number) => readers.includes(userId)
const hasAnswered = ({ answers }: StoredFeedback, userId: number) => answers.some((each) => each.userId === userId)

list(
  api.feedbackList,
  (feedback, userId, { status, queryAll }) =>
    isAmong(status, feedback.status) && (queryAll === '1' || isWriter(feedback, userId) || isReader(feedback, userId)),
)

list(
  api.waitAcceptList,
  (feedback, userId, { queryAll }) =>
    feedback.status === feedbackStatus.sent && (queryAll === '1' || isReader(feedback, userId)),
)

/** What he has answered, or still has to. */
list(api.feedbackdealList, (feedback, userId, { status }) =>
  Number(status) === feedbackStatus.done
    ? hasAnswered(feedback, userId)
    : canAnswer(feedback) && isReader(feedback, userId) && !hasAnswered(feedback, userId),
)

/** Others may read it and no more, but for those who may delete it. */
function demandPart(ids: string, { member, may }: Caller, ...parts: (typeof isReader)[]) {
  // One fitting part is enough, but line by line each chosen feedback needs it: a single foreign
  // one refuses the whole selection.
  const hasPart = (feedback: StoredFeedback) => parts.some((fits) => fits(feedback, member!.id))
  if (!may('feedbackDelete') && !feedbacks.named(ids).every(hasPart)) throw new Refusal('只能处理反馈给自己的内容')
}

/** Changes all of them, or none when one is elsewhere by now. */
function change(ids: string, fits: (feedback: StoredFeedback) => boolean, fields: (each: StoredFeedback) => object) {
  // Finding and checking come before the first assignment; with checks inside the loop, a refusal
  // could leave half the selection changed.
  const found = feedbacks.named(ids)
  if (!found.every(fits)) throw new Refusal('所选反馈的状态已变化，请刷新后重试')
  found.forEach((each) => Object.assign(each, fields(each)))
}

const isAt = (status: FeedbackStatus) => (feedback: StoredFeedback) => feedback.status === status

/**
 * Possible only while the feedback is in the sent status. Any isAccept other than '1' refuses it.
 */
export const accept = (ids: string, isAccept = '1') =>
  change(ids, isAt(feedbackStatus.sent), () => ({
    status: isAccept === '1' ? feedbackStatus.accepted : feedbackStatus.refused,
  }))

answer(
  api.feedbackaccept,
  ({ isAccept, ids }, caller) => {
    demandPart(ids, caller, isReader)
    accept(ids, isAccept)
  },
  'staffFeedback',
)

/**
 * Adds to the earlier answers instead of replacing them, so several readers can answer one
 * feedback, and puts it under way.
 */
export const reply = (ids: string, result: string, { member }: Caller) =>
  change(ids, canAnswer, ({ answers }) => ({
    answers: [...answers, { userId: member!.id, result }],
    status: feedbackStatus.underWay,
  }))

const takeBack = (ids: string, { member }: Caller) =>
  change(
    ids,
    (feedback) => canAnswer(feedback) && hasAnswered(feedback, member!.id),
    (feedback) => {
      // Removes all answers of this user. If A and B answered and A takes his back, B's remains
      // and the feedback is under way; with no answer left it returns to accepted.
      const answers = feedback.answers.filter(({ userId }) => userId !== member!.id)
      return { answers, status: answers.length ? feedbackStatus.underWay : feedbackStatus.accepted }
    },
  )

answer(
  api.feedbackdeal,
  ({ status, ids, result }, caller) => {
    demandPart(ids, caller, isReader)
    if (status === '1') reply(ids, result, caller)
    else takeBack(ids, caller)
  },
  'staffFeedback',
)

export const finish = (ids: string, isDone = '1') => {
  // Works both ways: '1' leads from under way to done, anything else from done back to under way.
  // The status it starts from is checked each time.
  const [from, status] = [feedbackStatus.underWay, feedbackStatus.done]
  change(ids, isAt(isDone === '1' ? from : status), () => ({ status: isDone === '1' ? status : from }))
}

answer(
  api.feedbackfinish,
  ({ status, ids }, caller) => {
    demandPart(ids, caller, isReader, isWriter)
    finish(ids, status)
  },
  'staffFeedback',
)

export const rate = (id: string, satisfyRate: number, evaluation: string) => {
  // Written as a negated range so that NaN is refused too: a rate that is not a number fails both
  // comparisons. The limits 0 and bestRate are allowed.
  if (!(satisfyRate >= 0 && satisfyRate <= bestRate)) throw new Refusal('请选择满意度')
  change(id, isAt(feedbackStatus.done), () => ({ satisfyRate, evaluation }))
}

answer(
  api.feedbackevaluate,
  ({ id, satisfyRate, evaluation }) => rate(id, Number(satisfyRate), evaluation),
  'staffFeedback',
)
