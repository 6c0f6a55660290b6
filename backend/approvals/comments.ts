/*
 * Keeps what people write to the nodes of a process, and answers the requests to add a comment and
 * to withdraw one. The add request and direct callers of `say` end up in the same records, and
 * readers get them through `commentsAt`. A withdrawal changes only the status and the time in the
 * record; the text is blanked each time the comment is shown.
 */
import { wfCommentAdd, withdraw } from '@/api/approvals/reviewApi'
import { canWithdraw, commentStatus, type Comment } from '@/domain/approvals/process'
import type { Upload } from '@/domain/uploads'
import { uploadsIn } from '../files'
import { nameOf } from '../people/accounts'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer, byRecord } from '../server'
import { now } from '../time'
import { applicationOf } from './applications'

interface StoredComment extends Omit<Comment, 'commentId' | 'username'> {
  id: number
  /** The node of the process that it was written to. */
  processNodeId: number
  userId: number
}

export const comments = new Records<StoredComment>()

export const say = (processNodeId: number, userId: number, content: string, files?: Record<string, Upload[]>) =>
  comments.add({ processNodeId, userId, content, createTime: now(), status: commentStatus.shown, ...files })

/** What a withdrawn comment said is nobody's business any more. */
const shown = ({ id, userId, ...comment }: StoredComment): Comment => ({
  ...comment,
  ...(comment.status === commentStatus.withdrawn && { content: '', img: [], attachment: [] }),
  commentId: id,
  username: nameOf(userId),
})

export const commentsAt = (processNodeId: number) =>
  comments
    .all((each) => each.processNodeId === processNodeId)
    .reverse()
    .map(shown)

answer(
  wfCommentAdd,
  ({ processId, nodeId, processNodeId, content, img, attachment }, caller) => {
    if (!content) throw new Refusal('请输入评论')
    // An application that stands at no node takes the comment at its last one.
    const { nodes, at = nodes.at(-1)! } = applicationOf({ processId }, caller)
    // Either id will do, and the first node that matches one of them wins. An id left out becomes
    // NaN, which equals nothing, so without a match the comment goes to the current node.
    const node = nodes.find((each) => each.id === Number(processNodeId) || each.nodeId === Number(nodeId)) ?? at
    say(node.id, caller.member!.id, content, { img: uploadsIn(img), attachment: uploadsIn(attachment) })
    return null
  },
  byRecord,
)

answer(
  withdraw,
  ({ id }, { account, member }) => {
    const comment = comments.get(id)
    // The rule is asked about the shown form, since the stored one has a user id but no
    // `username`.
    if (comment.userId !== member!.id || !canWithdraw(shown(comment), account.username))
      throw new Refusal('只能撤回3分钟内自己发表的评论')
    Object.assign(comment, { status: commentStatus.withdrawn, withdrawTime: now() })
    return null
  },
  byRecord,
)
