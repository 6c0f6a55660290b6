import type { ListedApplication } from '@/domain/approvals/application'
import type { Id } from '@/domain/codes/scannedCode'
import { post, query } from '../action'

export const groupChatList = query<object, { id: number; groupChat: string }[]>('production/groupChatList')
export const reimbursementDetailRepeat = query<{ type: Id; detail: string; employUserId?: Id }, ListedApplication[]>(
  'production/reimbursementDetailRepeat',
  { rows: true },
)
export const reimbursementDetailRepeatById = query<{ id: Id }, ListedApplication[]>(
  'production/reimbursementDetailRepeatById',
  { rows: true },
)
export const toDoBatchAdd = post('production/toDoBatchAdd')
export const toDoCommonAdd = post('production/toDoCommonAdd')
export const toDoCommonAddBatch = post('production/toDoCommonAddBatch')
