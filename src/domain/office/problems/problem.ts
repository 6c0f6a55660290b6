// What went wrong in the company: which goods it concerns, where it arose, who sees to it.
import type { Id } from '../../id'
import { optionTable, type Choice, type CodeOf } from '../../options'
import type { FlowFee } from '../../production/extraFee'
import { stateLabel, type StateLabel } from '../../states'
import type { Upload } from '../../uploads'

/** What a problem is about: the company's work, its goods or its purchases. */
export const problemKinds = optionTable([
  { value: 1, label: '公司日常问题' },
  { value: 2, label: '品质问题' },
  { value: 3, label: '采购问题' },
])

export const urgency = { typical: 0, ordinary: 1, important: 2, urgent: 3 } as const

export const urgencies = optionTable([
  { value: 3, label: '紧急' },
  { value: 2, label: '重要' },
  { value: 0, label: '典型' },
  { value: 1, label: '常规' },
])

/** The higher, the worse. */
export const severities = optionTable(
  [...'一二三四五六七八九十'].map((level, place) => ({ value: `${place + 1}`, label: `${level}级` })),
)

export const problemStatus = { open: 0, handled: 1, done: 2 } as const
export type ProblemStatus = CodeOf<typeof problemStatus>

export const problemStates: Record<string, StateLabel> = {
  [problemStatus.open]: stateLabel('待处理'),
  [problemStatus.handled]: stateLabel('已处理'),
  [problemStatus.done]: stateLabel('已完成'),
}

/** Whether somebody has seen that it was so. */
export const verified = { no: 0, yes: 1 } as const

/** How far a colleague has got with it. */
/** Names the picker in the settings that tell whom a picker offers. */
export const followerPicker = '问题跟进人员'

export const followStatus = { waiting: 0, underWay: 1, solved: 2, notNow: 3, unable: 4 } as const

export const followStates: Record<string, StateLabel> = {
  [followStatus.waiting]: ['未跟进', 'idle'],
  [followStatus.underWay]: ['跟进中', 'running'],
  [followStatus.solved]: ['已解决', 'done'],
  [followStatus.notNow]: ['暂时解决不了', 'attention'],
  [followStatus.unable]: ['我解决不了', 'refused'],
}

export interface FollowUp {
  id: number
  userId: number
  follower: string
  result: string
  status: CodeOf<typeof followStatus>
  usedTime: string
  imageList: Upload[]
}

/** Goods that a problem concerns. */
export interface ProblemGoods {
  customer: string
  /** The style's number. */
  code: string
  skuCode: string
  /** The purchase order's number. */
  orderId: string
  categoryId?: number | ''
  purchaseOrderId?: number | ''
  /** Who makes that order. */
  factory?: string
  categoryClass?: string
  img?: string
}

/** What is known of a SKU, whatever order it belongs to. */
export type SkuFacts = Pick<ProblemGoods, 'skuCode' | 'code' | 'categoryId' | 'categoryClass' | 'img'>

/** Where a problem arose, who answers for it, and what became of that. */
export interface ProblemOrigin {
  detailId: number
  /** A department. */
  organ: string
  /** Job posts, by their ids and names. */
  position: string
  positionName: string
  stepId: string
  stepName: string
  problemReasonId: string
  /** The root cause, chosen or typed. */
  reason: string
  /** Who answers for it, by name. */
  problemUser: string
  problemUserIds: string
  problemFactoryId: number | ''
  institutionId: string
  /** What the broken regulation asks for. */
  requirement: string
  handle: string
}

interface AnyProblem {
  problemId: number
  num: string
  severity: number | ''
  status: ProblemStatus
  checkStatus: CodeOf<typeof verified>
  descr: string
  solution: string
  loss: string
  source: number | ''
  img: Upload[]
  problemCategory: ProblemGoods[]
  detail: ProblemOrigin[]
  followList: FollowUp[]
  createUserId: number
  createUserName: string
  createTime: string
  updateUserName: string
  updateTime: string
}

export interface ListedProblem extends AnyProblem {
  id: number
  /** A code of `problemKinds`. */
  type: number
  /** Of its class. */
  problemName: string
  /** What factories were charged for it, for those who may charge them. */
  extraFeeList?: FlowFee[]
}

export interface Problem extends AnyProblem {
  /** A code of `problemKinds`. */
  bizType: number
  /** A code of `urgencies`. */
  type: CodeOf<typeof urgency>
  problemClassId: number
  mark: string
}

export interface ProblemCounts {
  total: number
  /** By the codes of `problemKinds`. */
  [kind: string]: number
}

export const anyProblem = {
  num: '',
  descr: '',
  code: '',
  skuCode: '',
  orderId: '',
  style: '',
  source: '',
  sourceOrgans: '' as Id,
  /** A code of `urgencies`. */
  type: '' as Choice,
  bizType: '' as Choice,
  createUser: '' as Id,
  createUsers: '',
  updateUser: '',
  createTimeStart: '',
  createTimeEnd: '',
  /** A department where it arose, with a job post and a step of it. */
  organ: '',
  position: '',
  stepName: '',
  /** Departments where it comes from or arose. */
  organs: '' as Id,
  reason: '',
  problemUser: '',
  problemUsers: '',
  requirement: '',
  institution: '',
  instructor: '',
  classId: '',
  followUserId: '' as Id,
  /** A code of `followStates`. */
  status: '' as Choice,
  problemStatus: '',
  problemClassIds: '',
  queryAll: '0',
  checkStatus: verified.no as Choice,
  factoryId: '',
  tagId: '',
  severity: '',
}

export type ProblemFilter = typeof anyProblem

/** Where a problem stands that nobody has dealt with yet. */
export const unhandled = { problemStatus: `${problemStatus.open}`, checkStatus: verified.no as Choice }

export const isOpen = ({ status }: Pick<ListedProblem, 'status'>) => Number(status) === problemStatus.open

export const followUpOf = ({ followList }: Pick<ListedProblem, 'followList'>, userId?: Id) =>
  (followList || []).find((each) => String(each.userId) === String(userId))
