import type { sentToDoReminder } from '@/domain/approvals/toDoReminder'
import type { Id } from '@/domain/id'
import { post, query } from '../../action'

export const groupChatList = query<object, { id: number; groupChat: string }[]>('production/groupChatList')
export const reimbursementDetailRepeat = query<{ type: Id; detail: string; employUserId?: Id }, { id: number }[]>(
  'production/reimbursementDetailRepeat',
  { rows: true },
)
export const reimbursementDetailRepeatById = query<{ id: Id }, { id: number }[]>(
  'production/reimbursementDetailRepeatById',
  { rows: true },
)
/** `toDoStr`, `jsonArray`: order notices. */
export const toDoBatchAdd = post<{ toDoStr: string }, null>('production/toDoBatchAdd')
export const toDoCommonAdd = post<
  ReturnType<typeof sentToDoReminder> & { refId: Id; title: string; type: Id; content3: string },
  null
>('production/toDoCommonAdd')
export const toDoCommonAddBatch = post<{ jsonArray: string }, null>('production/toDoCommonAddBatch')
