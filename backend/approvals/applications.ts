// Everything that the company's people apply for, and who has to do with it.
import type { PermissionCode } from '@/config/functions'
import {
  applicationStatus,
  applicationType,
  stands,
  type ApplicationType,
  type ById,
  type payment,
  type ProcessStatus,
} from '@/domain/approvals/application'
import type { Examination, nodeStatus, Passing } from '@/domain/approvals/process'
import { toDoTypes } from '@/domain/approvals/toDoCard'
import { billType, payStatus } from '@/domain/finance/bill'
import { type CodeOf } from '@/domain/options'
import type { Upload } from '@/domain/uploads'
import { financeBills } from '../finance/bills'
import type { Caller } from '../people/sessions'
import { successorsOf } from '../people/users'
import { Records } from '../records'
import { Refusal } from '../refusal'
import type { Sent } from '../server'
import { holdersOf, openTurns, stations, type Station } from './next'
import { templates } from './templates'
import { toDos } from './toDos'

/** A node of one application's process. */
export interface StoredNode {
  id: number
  /** That of the template. */
  nodeId: number
  name: string
  people: number[]
  isAddSign?: boolean
  status?: CodeOf<typeof nodeStatus>
  log: Examination[]
  passings: Passing[]
}

type Fields = Record<string, any>

export interface StoredApplication {
  id: number
  tenantId: number
  type: ApplicationType
  status: ProcessStatus
  userId: number
  createTime: string
  templateId: number
  /** The one that it copies. */
  oldId?: number
  /** In their order, by which the phone names them. */
  nodes: StoredNode[]
  /** Where it stands, or was refused; nowhere once it is approved or revoked. */
  at?: StoredNode
  copied: number[]
  /** Everybody who has ever reviewed it, even if it came back afterwards. */
  reviewers: number[]
  img: Upload[]
  attachment: Upload[]
  brandId?: number
  payAccountId?: number
  isNeedPay: CodeOf<typeof payment>
  actualPayTime: string
  /** Who has paid it outside of the system. */
  paidBy?: number
  /** What only its kind has. */
  fields: Fields
}

export const applications = new Records<StoredApplication>()

/** Who files it (one of these will do), revokes it, starts it again, and sees everybody's. */
interface Rights {
  file: readonly PermissionCode[]
  revoke?: PermissionCode
  relaunch?: PermissionCode
  everybody?: PermissionCode
  /** Whose statistics tell of everybody's, so that he can open them. */
  statistics?: PermissionCode
}

/** What is to be done once an application is approved. */
export interface ApprovedWork {
  /** It ends the title of the to-do: "请付款". */
  asks: string
  /** Without any, what the application is about. */
  lines?: string[]
  /** Whoever of its doers holds it does this. */
  right?: PermissionCode
  /** Whose turn it is when it is done. */
  next?: { station: Station; right: PermissionCode }
}

/** What one kind of application has of its own. */
interface Kind {
  /** They can differ by what is applied for. */
  rights: Rights | ((fields: Fields) => Rights)
  /** Nothing in it changes once it is approved. */
  isFixed?: boolean
  /** Reads its fields from what the phone has sent. */
  read?(sent: Sent<Fields>, caller: Caller): Fields
  /** Drops what the caller has begun, where that lies here: he has filed it. */
  dropBegun?(caller: Caller): void
  /** What is added up or looked up whenever it is read. */
  told?(application: StoredApplication): Fields
  /** What it is about, line by line, as to-dos tell it. Without it, what its lists show. */
  summary?(fields: Fields): string[]
  work?(fields: Fields): ApprovedWork[]
  /** Its lines as approvers read them. */
  lines?(fields: Fields): Fields[]
  isSought?(fields: Fields, sent: Sent<Fields>): boolean
  /** What has to be done before an approver can agree, or it is paid. */
  missing?(application: StoredApplication, caller: Caller): string | undefined
  /** Reads what approvers have changed in a filed one. */
  change?(fields: Fields, sent: Sent<Fields>, caller: Caller): Fields
  /** What follows when they have changed it. */
  changed?(application: StoredApplication): void
  /** The field with the lines that approvers can take out; for one that has to stay `leave` refuses. */
  removable?: { lines: string; leave?(line: Fields): void }
  /** What follows when it has been filed, approved, refused or revoked, as its status tells. */
  moved?(application: StoredApplication): void
}

export const kinds: Partial<Record<ApplicationType, Kind>> = {}

/** Lines that can be taken out have an id of their own, whatever application they belong to. */
export const lineIds = new Records<{ id: number }>()

export function rightsOf({ type, fields }: Pick<StoredApplication, 'type' | 'fields'>): Rights {
  const rights = kinds[type]?.rights ?? { file: [] }
  return typeof rights === 'function' ? rights(fields) : rights
}

/** What finance calls the bill that a request for money becomes. */
export const billTypes: Partial<Record<ApplicationType, number>> = {
  [applicationType.reimbursement]: billType.reimbursement,
  [applicationType.payment]: billType.payment,
  [applicationType.wages]: billType.wages,
}

export const billOf = ({ id, type }: StoredApplication) =>
  financeBills.find(
    (bill) =>
      bill.businessType === billTypes[type] && bill.refId === id && (!bill.isVoid || bill.payStatus === payStatus.paid),
  )

/** By its bill, or outside of the system. */
export const isPaid = (application: StoredApplication) =>
  !!application.actualPayTime || billOf(application)?.payStatus === payStatus.paid

/** It is under review, approved, or paid already. */
export const isRunning = (application: StoredApplication) => stands(application) || isPaid(application)

/** A process has an id of its own. */
export const processIdOf = ({ id }: { id: number }) => 5000 + id

export const isOf = (application: StoredApplication, memberId?: number) =>
  application.userId === memberId || application.fields.employUserId === memberId

/** What was approved may not hold any more when it is paid. */
export function demandComplete(application: StoredApplication, caller: Caller) {
  const missing = kinds[application.type]?.missing?.(application, caller)
  if (missing) throw new Refusal(missing)
}

export function refuseOwnPayment(application: StoredApplication, { member }: Caller) {
  if (isOf(application, member!.id)) throw new Refusal('不能支付自己的申请')
}

/** Whose turn it is once it has been approved. Nobody pays himself: then it is that of all others who pay. */
export function doersOf(application: StoredApplication) {
  const { status, type, templateId } = application
  if (status !== applicationStatus.approved) return []
  const doers = successorsOf(templates.get(templateId).doers)
  if (!billTypes[type]) return doers
  const isOther = (id: number) => !isOf(application, id)
  const payers = doers.filter(isOther)
  return payers.length ? payers : holdersOf('financeBillConfirmPay').filter(isOther)
}

/** He applies, gets a copy, does what was approved, or has to do with the review, even if he has handed that on. */
export const concerns = (application: StoredApplication, memberId = 0) =>
  isOf(application, memberId) ||
  doersOf(application).includes(memberId) ||
  [application.copied, ...application.nodes.map(({ people }) => people)].some((people) => people.includes(memberId)) ||
  toDosAbout(application).some(({ toUserId }) => toUserId === memberId) ||
  openTurns(stations.newAssets, application.id).some(({ toUserId }) => toUserId === memberId) ||
  !!toDos.find(({ toUserId, work, refId }) => toUserId === memberId && !!work && refId === processIdOf(application))

/** All that have ever been given to its approvers. */
export const toDosAbout = (application: StoredApplication) =>
  toDos.all(
    ({ type, refId, content2 }) =>
      type === toDoTypes[application.type] && refId === processIdOf(application) && !content2,
  )

const holdsFor =
  (right: 'everybody' | 'statistics') =>
  ({ member, may }: Caller) =>
  (application: StoredApplication) => {
    const code = rightsOf(application)[right]
    return application.tenantId === member?.tenantId && !!code && may(code)
  }

/** He holds the right to everybody's of its kind. */
export const seesKind = holdsFor('everybody')
const seesStatistics = holdsFor('statistics')

export const mayRead = (caller: Caller) => (application: StoredApplication) =>
  concerns(application, caller.member?.id) || seesKind(caller)(application) || seesStatistics(caller)(application)

export function applicationOf({ id = 0, processId }: ById, caller: Caller) {
  const application = applications.get(processId ? Number(processId) - processIdOf({ id: 0 }) : id)
  if (!mayRead(caller)(application)) throw new Refusal('数据不存在')
  return application
}

/** It waits for him, or he has reviewed it. */
export const reviews = ({ at, reviewers }: StoredApplication, memberId = 0) =>
  [...(at?.people ?? []), ...reviewers].includes(memberId)

/** An application in which its approvers correct something; for some of that another right will do. */
export function reviewedOne(asked: ById, caller: Caller, ...others: PermissionCode[]) {
  const application = applicationOf(asked, caller)
  if (!reviews(application, caller.member?.id) && !others.some((right) => caller.may(right)))
    throw new Refusal('您不是该申请的审批人')
  return application
}

export const sortOf = ({ nodes }: StoredApplication, node: StoredNode) => nodes.indexOf(node) + 1
