// What waits for the members of a company.
import type { Upload } from '../uploads'
import type { ApplicationType } from './application'

/** 0 open, 1 done, 2 refused. */
export type ToDoStatus = 0 | 1 | 2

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
  /** What is decided: a join request, or the process of an approval. */
  refId?: number
  status: ToDoStatus
  createTime: string
  /** Who started it. */
  userId?: number
  userName?: string
  toUserNameList?: string[]
  /** "1": everybody has to do it for himself; else one does it for all. */
  handleType?: string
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
  /** 0 not suspended, 1 suspended. */
  suspendStatus?: 0 | 1
  startTime?: string
  endTime?: string
  finishStartTime?: string
  finishEndTime?: string
  businessStartTime?: string
  businessEndTime?: string
  getData?: boolean
}

/** The to-do by which an approver hears of an application. */
export const toDoTypes: Record<ApplicationType, number> = {
  0: 0,
  2: 5,
  4: 10,
  5: 11,
  6: 12,
  7: 13,
  8: 14,
  9: 20,
  10: 24,
}

/** What a to-do asks to approve; nothing where it is no approval. */
export function applicationTypeOf(toDoType: number) {
  const found = Object.entries(toDoTypes).find(([, type]) => type === toDoType)
  return found && (Number(found[0]) as ApplicationType)
}

/** A to-do that somebody gives to colleagues; its ways of notice are those of the to-do set. */
export interface PersonalToDo {
  title: string
  content1: string
  toUserId: string
  handleType: string
  notifyWay: string
  dingDingGroupRobotIds: string
  img: string
  attachment: string
}
