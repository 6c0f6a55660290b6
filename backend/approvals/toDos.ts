import { handleList } from '@/api/userApi'
import { Records } from '../records'
import { answer } from '../server'
import { now } from '../time'

export interface ToDo {
  id: number
  /** The member who has to do it. */
  toUserId: number
  title: string
  type: number
  content1?: string
  /** What is decided: a join request, or the process of an approval. */
  refId?: number
  /** 0 open, 1 done, 2 refused. */
  status: 0 | 1 | 2
  createTime: string
}

export const toDos = new Records<ToDo>(() =>
  ['核对本月面料盘点', '确认新款打样进度', '回复工厂交期'].map((title) => ({
    toUserId: 1,
    title,
    type: 11,
    status: 0 as const,
    createTime: now(),
  })),
)

answer(handleList, ({ status, ...paging }, { member }) =>
  toDos.page(paging, (each) => each.toUserId === member?.id && each.status === Number(status)),
)
