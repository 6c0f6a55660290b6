// The way of an application through its approvers, node by node.
import { isSameCode, type Code, type CodeOf } from '../options'
import type { StateColour, StateLabel } from '../states'
import type { Upload } from '../uploads'

/** The node of those who only get a copy. */
export const copyNode = -1

/** A node of a workflow template. */
export interface TemplateNode {
  nodeId: number
  nodeName: string
  /** Who reviews there: ids, joined by ",". */
  nodePerson: string
  sort: number
  version: string
}

/** What an approver says. Records hold it as text. */
export const verdict = { agreed: 0, refused: 2 } as const

export interface Examination {
  examineUserId: number
  examineUserName: string
  /** A code of `verdict`. */
  examineResult: number
  examineDate: string
  opinion: string
  img?: Upload[]
  attachment?: Upload[]
}

export const commentStatus = { shown: 0, withdrawn: 2 } as const

export interface Comment {
  commentId: number
  username: string
  createTime: string
  content: string
  status: CodeOf<typeof commentStatus>
  withdrawTime?: string
  img?: Upload[]
  attachment?: Upload[]
}

/** The application came back from a later node, or an approver has handed it on. */
export const passing = { returned: 1, handedOn: 2 } as const

export interface Passing {
  type: CodeOf<typeof passing>
  launchProcessNodeName?: string
  transferFromUserName?: string
  createTime: string
  content?: string
}

export const nodeStatus = { passed: 1, refused: 2 } as const

/** A node that an application passes. All of them tell where it stands: nowhere once that has ended. */
export interface ProcessNode {
  templateId: number
  version?: string
  name: string
  nodeId: number
  processNodeId: number
  nowNodeId: Code
  nowProcessNodeId: Code
  nodePerson: string
  sort: number
  /** An approver has added it. */
  isAddSign?: boolean
  status?: CodeOf<typeof nodeStatus>
  log?: Examination[]
  comment?: Comment[]
  processNodeRecordList?: Passing[]
}

export interface ApprovalStep extends ProcessNode {
  /** Who has still to review it. */
  username: string[]
  text: '' | '同意' | '审核中' | '审批通过' | '审批不通过'
}

type HistoryEntry = ({ kind: 'review' } & Examination) | ({ kind: 'comment' } & Comment)
export type Opinion = HistoryEntry & { time: string; name: string }

export const idsOf = (joined?: Code | null) =>
  String(joined ?? '')
    .split(',')
    .filter(Boolean)

const results: Record<number, ApprovalStep['text']> = {
  [nodeStatus.passed]: '审批通过',
  [nodeStatus.refused]: '审批不通过',
}

/** What the nodes of a process say: its steps, who gets a copy, where it stands, and what has been said about it. */
export function readProcess(nodes: ProcessNode[], nameOf: (userId: string) => string) {
  const current = nodes.find(({ nowNodeId, nodeId }) => isSameCode(nowNodeId, nodeId))
  const place = current ? nodes.indexOf(current) : 0
  const steps = nodes.map((node, index): ApprovalStep => {
    const text = index < place ? '同意' : node === current ? (results[node.status ?? 0] ?? '审核中') : ''
    return { ...node, text, username: node.nodeId === copyNode ? [] : waitingAt(node).map(nameOf) }
  })
  const approval = steps.filter(({ nodeId }) => nodeId !== copyNode)
  return {
    steps: approval,
    copied: steps.filter(({ nodeId }) => nodeId === copyNode),
    opinions: opinionsOf(approval),
    current,
    /** The node that comments are written to: the last one at which something has happened. */
    nodeId: nodes.findLast((node) => node === current || node.log?.length)?.nodeId,
    sort: nodes.find(({ nowProcessNodeId, processNodeId }) => isSameCode(nowProcessNodeId, processNodeId))?.sort,
  }
}

export type Process = ReturnType<typeof readProcess>

export const waitingAt = ({ nodePerson, log = [] }: Pick<ProcessNode, 'nodePerson' | 'log'>) =>
  idsOf(nodePerson).filter((id) => !log.some(({ examineUserId }) => isSameCode(examineUserId, id)))

/** Whether it is somebody's turn, or he has reviewed it. */
export const hasSay = (steps: readonly ApprovalStep[], userId: Code) =>
  steps.some(
    ({ text, nodePerson, log = [] }) =>
      log.some(({ examineUserId }) => isSameCode(examineUserId, userId)) ||
      (text === '审核中' && idsOf(nodePerson).some((id) => isSameCode(id, userId))),
  )

/** Whether a step is behind the application, holds it now, has ended it, or is still to come. */
export function stepColour({ text, status, log = [], username }: ApprovalStep): StateColour {
  const isRefused = log.some(({ examineResult }) => isSameCode(examineResult, verdict.refused))
  if (isRefused || status === nodeStatus.refused) return 'refused'
  if (text === '审核中') return 'attention'
  return text || (log.length && !username.length) ? 'done' : 'idle'
}

/** Reviews and comments of a node, the oldest first. */
export function historyOf({ name, log, comment }: ProcessNode): Opinion[] {
  const reviews = (log ?? []).map((each) => ({ ...each, kind: 'review' as const, time: each.examineDate, name }))
  const comments = (comment ?? []).map((each) => ({ ...each, kind: 'comment' as const, time: each.createTime, name }))
  return byTime([...reviews, ...comments])
}

const opinionsOf = (steps: ProcessNode[]) =>
  byTime(steps.flatMap(historyOf).filter((entry) => entry.kind === 'comment' || entry.opinion))

const byTime = (entries: Opinion[]) => entries.sort((one, other) => one.time.localeCompare(other.time))

/** An author can take his comment back for three minutes. */
export const canWithdraw = ({ status, username, createTime }: Comment, me?: string, now = Date.now()) =>
  status === commentStatus.shown && username === me && now - new Date(createTime.replace(' ', 'T')).getTime() < 180_000

/** How far a process is, as lists ask for it. */
export interface Progress {
  /** The process. */
  refId: number
  /** Who applies. */
  userId: number
  /** Who reviews it now: ids, joined by ",". */
  nowUserId: string
  examinedUser: { examineUserId: number; examineResult: Code }[]
}

/** Whoever has still to review it is waited for while nobody has done so, and then has no state. */
const course = { waiting: 0, agreed: 1, refused: 2, none: '' } as const

/** Who has reviewed it and who has still to. */
export interface CourseEntry {
  id: Code
  status: CodeOf<typeof course>
}

export function courseOf({ examinedUser, nowUserId }: Progress): CourseEntry[] {
  const reviewed = examinedUser.map(({ examineUserId, examineResult }) => ({
    id: examineUserId,
    status: isSameCode(examineResult, verdict.agreed) ? course.agreed : course.refused,
  }))
  const waiting = idsOf(nowUserId).filter((id) => !reviewed.some((each) => isSameCode(each.id, id)))
  return [...reviewed, ...waiting.map((id) => ({ id, status: reviewed.length ? course.none : course.waiting }))]
}

/** As it stands behind his name. */
export const courseStates: Record<CourseEntry['status'], StateLabel> = {
  [course.waiting]: ['|审核中', 'attention'],
  [course.agreed]: ['|已通过', 'done'],
  [course.refused]: ['|不通过', 'refused'],
  [course.none]: ['', 'attention'],
}

/** What stops an application that would go through these nodes. */
export function faultInNodes(nodes: TemplateNode[]) {
  if (!nodes.length) return '审核流程出现问题,请联系管理员后稍后再试!'
  const empty = nodes.find(({ nodePerson }) => !nodePerson)
  return empty && `${empty.nodeName}没有审核人`
}

/** Everybody who reviews a new application, and who gets a copy. */
export const approverList = (nodes: TemplateNode[], copied: string) => [
  ...nodes.flatMap(({ nodeId, nodePerson, sort }) =>
    idsOf(nodePerson).map((examineUserId) => ({ nodeId, examineUserId, sort })),
  ),
  ...idsOf(copied).map((examineUserId) => ({ nodeId: copyNode, examineUserId })),
]
