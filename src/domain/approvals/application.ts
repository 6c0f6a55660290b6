// What people apply for: money, goods, garments, assets.
import { isSameCode, type Choice, type Code, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'
import type { Upload } from '../uploads'
import type { ExpenseLine } from './kinds/expense'
import { waitingAt, type Examination } from './process'

/** There is no 1 and no 3. */
export const applicationType = {
  reimbursement: 0,
  payment: 2,
  offShelf: 4,
  assets: 5,
  borrowing: 6,
  wages: 7,
  returning: 8,
  material: 9,
  style: 10,
} as const
export type ApplicationType = CodeOf<typeof applicationType>

export const applicationStatus = { underReview: 0, approved: 1, refused: 2, revoked: 3 } as const
export type ProcessStatus = CodeOf<typeof applicationStatus>

/** Whether the form of an application can be changed, by its `etype`; pages tell it by `type`. */
export const formMode = { edit: 0, show: 1 } as const

/** Neither refused nor revoked. */
export const stands = ({ status }: { status: ProcessStatus }) =>
  status === applicationStatus.underReview || status === applicationStatus.approved

/** A row without a state is under review. */
export const withStatus = <Row extends { processStatus?: ProcessStatus }>(row: Row) => ({
  ...row,
  processStatus: row.processStatus || applicationStatus.underReview,
})

export type ProcessStates = Record<ProcessStatus, StateLabel>

export const processStatuses: ProcessStates = {
  [applicationStatus.underReview]: stateLabel('审核中'),
  [applicationStatus.approved]: stateLabel('审批通过'),
  [applicationStatus.refused]: stateLabel('审批不通过'),
  [applicationStatus.revoked]: stateLabel('已撤销'),
}

/** Whether an application has to be paid at all. */
export const payment = { free: 0, needed: 1 } as const

/** What every application tells of itself, wherever it is read. */
export interface Application {
  id: number
  /** Its way through the approvers, an id of its own. */
  processId: number
  type: ApplicationType
  /** The same under the names that approvers' and applicants' pages know. */
  status: ProcessStatus
  processStatus: ProcessStatus
  /** Who applies; his id comes with the progress of the process. */
  username: string
  createTime: string
}

/** An application as those read it who review it. */
export interface ListedApplication extends Application {
  /** The node where it stands: the template's, its place in the order, and the process's own. */
  nodeId: number | ''
  sort: number | ''
  nowProcessNodeId: number | ''
  /** Who reviews there: ids, joined by ",". */
  nowUserId: string
  nowNodeLog: Examination[]
  /** What it is about; of some kinds the reason. */
  belongTitle: string
  brand: string
  brandId: number | ''
  totalAmount: string | number
  /** 0 not paid. */
  isPay: number
  /** It has become a bill, which pays it. */
  isBilled?: boolean
  /** A code of `payment`. */
  isNeedPay: number
  /** The company's account that pays. */
  accountSpeVo?: { id: number; shortName: string }
  actualPayTime: string
  img: Upload[]
  /** Its lines, with the fields of their kind. */
  detail: Record<string, any>[]
  banType?: number
  /** Of a style process; a cancelled order has none. */
  businessType?: number
  employUserName?: string
  orgAbr?: string
  salarySettlementType?: number
  salaryCalculateType?: number
}

/** Whether somebody has still to review it. Where that isn't told, the server decides. */
export const waitsFor = ({ nowUserId, nowNodeLog }: Partial<ListedApplication>, userId: Code) =>
  nowUserId === undefined ||
  waitingAt({ nodePerson: nowUserId, log: nowNodeLog }).some((each) => isSameCode(each, userId))

/** The same, opened; a request for money also tells who is paid. */
export interface ApplicationDetail extends ListedApplication {
  /** Of a request for money. */
  detail: ExpenseLine[]
  processName: string
  attachment: Upload[]
  memo?: string
  payee?: string
  bank?: string
  account?: string
  payAccountName?: string
}

/** An application as its own form and list know it, where the fields of its kind join these. */
export interface FiledApplication extends Application {
  processName: string
  templateId: number
  imageList: Upload[]
  /** Where its kind has files; some actions answer them as JSON. */
  attachment?: Upload[] | string
}

/** Actions that read one application take either id. */
export type ById = { id?: number | string; processId?: number | string }

/** What approvers look for applications by; each list sends what it offers. */
export interface ApprovalSearch {
  belongTitle?: string
  type?: string | number
  /** Filed from this day on, and before that one. */
  startTime?: string
  endTime?: string
  /** Paid from this day on, until that one. */
  payStartTime?: string
  payEndTime?: string
  createUserId?: string | number
  employUserId?: string | number
  examineUserId?: string | number
  reimbursementType?: string[]
  reimbursementDetail?: string
  brandId?: string | number
  payee?: string
  processStatus?: string | number
  isPay?: string | number
  minTotalAmount?: string
  maxTotalAmount?: string
  /** 1: everybody's. */
  display?: 0 | 1
}

/** What applicants look for theirs by; every kind has some fields of its own. */
export interface ApplicationSearch {
  type: Choice
  /** Several, or one. */
  processStatus: Choice | number[]
  createTimeStart: string
  createTimeEnd: string
  /** 1: everybody's. */
  display: 0 | 1
  userId: string
}

/** With what every application is sent on its way. */
export interface Filing {
  /** Its approvers and who gets a copy, as JSON. */
  wfExamineVos: string
  templateId: number | ''
  version: string
  /** 1: who gets a copy also gets a message. */
  sendMessage: 0 | 1
  /** The application that this one copies. */
  oldId: number | ''
  img: string
  /** Only of kinds that have files. */
  attachment?: string
  /** Of kinds that can be begun. 1: this is another one than its user has begun; else the server drops that. */
  keepTemp?: 0 | 1
}
