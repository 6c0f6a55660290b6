// What waits for the members of a company.
import type { Choice, CodeOf } from '../options'
import type { Upload } from '../uploads'

export const toDoStatus = { open: 0, done: 1, refused: 2 } as const
export type ToDoStatus = CodeOf<typeof toDoStatus>

/** Those businesses of to-dos that the app treats in their own way. */
export const toDoType = {
  reimbursement: 0,
  joining: 1,
  orderNotice: 2,
  followedStyle: 3,
  personal: 4,
  payment: 5,
  newListing: 6,
  puttingOut: 7,
  offShelf: 10,
  assets: 11,
  borrowing: 12,
  wages: 13,
  returning: 14,
  material: 20,
  style: 24,
  /** Material for a sample is to be laid out; its production order tells which. */
  preProduction: 30,
} as const

/** Whether one handles it for all. */
export const handling = { oneForAll: 0, everybody: 1 } as const

export const suspension = { none: 0, suspended: 1 } as const

export interface ToDo {
  id: number
  /** The member who has to do it. */
  toUserId: number
  title: string
  /** What it is about, by the table of businesses. */
  type: number
  content1?: string
  /** What kind of reminder it is, where it is one. */
  content2?: string
  /** Addresses of its pictures, joined by ",". */
  content3?: string
  /** What is decided: a join request, or the process of an approval. */
  refId?: number
  status: ToDoStatus
  createTime: string
  /** Who started it. */
  userId?: number
  userName?: string
  toUserNameList?: string[]
  /** A code of `handling`; without one, one does it for all. */
  handleType?: number
  handlerStatusList?: { userName: string; handleStatus: ToDoStatus }[]
  finishUserName?: string
  suspendReason?: string
  /** Who has ended the approval, and when. */
  businessFinishUser?: number
  businessFinishTime?: string
  imgList?: Upload[]
  attachmentList?: Upload[]
}

/** What to-dos are searched by. Codes can be several, joined by ",". */
export interface ToDoSearch {
  title?: string
  content1?: string
  type?: string | number
  status?: string | number
  /** Whose they are: handled by, started by, dealt with by. */
  toUserId?: number | ''
  userId?: number | ''
  refUserId?: number | ''
  sentUserId?: number | ''
  finishUser?: number | ''
  businessFinishUser?: number | ''
  suspendStatus?: CodeOf<typeof suspension>
  startTime?: string
  endTime?: string
  finishStartTime?: string
  finishEndTime?: string
  businessStartTime?: string
  businessEndTime?: string
  getData?: boolean
}

/** A to-do that somebody gives to colleagues; its ways of notice are those of the to-do set. */
export interface PersonalToDo {
  title: string
  content1: string
  toUserId: string
  handleType: Choice
  notifyWay: string
  dingDingGroupRobotIds: string
  img: string
  attachment: string
}
