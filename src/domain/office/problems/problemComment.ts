// What colleagues say about a problem.
import { isSameCode, type Code, type CodeOf } from '../../options'
import type { Upload } from '../../uploads'

export const commentStatus = { shown: 1, withdrawn: 2 } as const

export interface ProblemComment {
  id: number
  /** Tells namesakes apart. */
  userId?: number
  username: string
  createTime: string
  status: CodeOf<typeof commentStatus>
  content: string
  withdrawTime: string
  images: Upload[]
}

const timeToWithdraw = 3 * 60_000

/** Its author can take back what he has just said. */
export function canWithdraw(comment: ProblemComment, me: { userId: Code; username: string }, now = Date.now()) {
  const isOwn = comment.userId ? isSameCode(comment.userId, me.userId) : comment.username === me.username
  const age = now - new Date((comment.createTime ?? '').replace(' ', 'T')).getTime()
  return isOwn && comment.status === commentStatus.shown && age < timeToWithdraw
}
