// What the staff write to colleagues, and what becomes of it.
import type { Id } from '../id'
import { isSameCode, optionTable, type Choice, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import type { Upload } from '../uploads'

export const feedbackStatus = { sent: 1, refused: 2, accepted: 3, underWay: 4, done: 5 } as const
export type FeedbackStatus = CodeOf<typeof feedbackStatus>

export const feedbackStates: Record<string, StateLabel> = {
  [feedbackStatus.sent]: ['待受理', 'idle'],
  [feedbackStatus.refused]: ['不予受理', 'refused'],
  [feedbackStatus.accepted]: stateLabel('待处理'),
  [feedbackStatus.underWay]: stateLabel('处理中'),
  [feedbackStatus.done]: ['处理完成', 'done'],
}

/** Whether the writer was content: 1 to 9, 0 while nobody has said so. */
export const bestRate = 9

export const ratingStates = optionTable<{ value: Choice; label: string }>([
  { value: '', label: '全部' },
  { value: 0, label: '未评价' },
  { value: 1, label: '已评价' },
])

export interface Feedback {
  id: number
  num: string
  classId: number
  /** The writer's name. */
  createUser: string
  content: string
  createTime: string
  /** To whom it was written. */
  feedbackUserList: { id: number; username: string }[]
  imgList: Upload[]
  status: FeedbackStatus
  /** What was answered, the newest last. */
  detailVos: { userId: number; username: string; result: string }[]
  satisfyRate: number
  evaluation: string
}

export interface NewFeedback {
  classId: Id
  content: string
  /** JSON. */
  img: string
  /** Joined by ",". */
  userIds: string
}

/** A subject that feedback is filed under. */
export interface FeedbackClass {
  id: number
  name: string
  child: FeedbackClass[]
}

export const anyFeedback = {
  /** Several ids or codes are joined by ",". */
  classId: '',
  content: '',
  createUserId: '',
  createTimeStart: '',
  createTimeEnd: '',
  /** 1 shows that of others, too. */
  queryAll: 0 as 0 | 1,
  status: '' as Choice,
  evaluateType: '' as Choice,
  feedbackUserId: '',
}

export type FeedbackFilter = typeof anyFeedback

/** It was accepted, and can still be answered. */
export const canAnswer = ({ status }: Pick<Feedback, 'status'>) =>
  ([feedbackStatus.accepted, feedbackStatus.underWay] as number[]).includes(Number(status))

/** It was written to him. */
export const isFor = ({ feedbackUserList }: Feedback, userId?: Id) =>
  feedbackUserList?.some(({ id }) => isSameCode(id, userId))

export const lastAnswerOf = ({ detailVos }: Feedback, userId?: number | string) =>
  detailVos?.findLast((each) => String(each.userId) === String(userId))?.result ?? ''
