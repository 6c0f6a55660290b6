// What colleagues say about a problem.
import * as api from '@/api/office/problemApi'
import { canWithdraw, commentStatus, type ProblemComment } from '@/domain/office/problems/problemComment'
import type { Upload } from '@/domain/uploads'
import { messages } from '../approvals/messages'
import { picturesIn } from '../formFields'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { answer, byRecord } from '../server'
import { now } from '../time'
import { problems } from './problems'

/**
 * Stores comments on problems and tells them page by page, with the writer's name looked up each
 * time. Withdrawing only marks a comment; commentTold then leaves out its text and pictures. A new
 * comment can also go out as a message to chosen colleagues.
 */
interface StoredComment extends Omit<ProblemComment, 'userId' | 'username'> {
  problemId: number
  userId: number
}

export const comments = new Records<StoredComment>()

/**
 * Takes the writer from the caller and trusts the content as given; the handler below refuses
 * blank text first.
 */
export const say = (problemId: number, content: string, { member }: Caller, images: Upload[] = []) =>
  comments.add({
    problemId,
    content,
    images,
    userId: member!.id,
    status: commentStatus.shown,
    createTime: now(),
    withdrawTime: '',
  })

/**
 * Changes the stored record itself and keeps its content, so everything that goes out has to pass
 * through commentTold.
 */
export const withdraw = (comment: StoredComment) =>
  Object.assign(comment, { status: commentStatus.withdrawn, withdrawTime: now() })

/** What a withdrawn comment said is nobody's business any more. */
const commentTold = ({ problemId: _problemId, ...comment }: StoredComment): ProblemComment => ({
  ...comment,
  username: nameOf(comment.userId),
  ...(comment.status === commentStatus.withdrawn && { content: '', images: [] }),
})

answer(
  api.commentDetail,
  ({ problemId, ...paging }) =>
    pageOf(
      comments.inOrder((each) => each.problemId === Number(problemId)),
      paging,
    ).map(commentTold),
  'problemRegister',
)

answer(
  api.problemComment,
  ({ problemId, content, image, sendMessage, userIds }, caller) => {
    if (!content.trim()) throw new Refusal('请填写内容')
    const comment = say(problems.get(problemId).id, content, caller, picturesIn(image))
    // The comment is already stored here; without '1' or without recipients only the message is
    // left out.
    if (sendMessage !== '1' || !userIds) return
    const img = comment.images.map(({ url }) => url).join()
    messages.add({ fromUserId: caller.member!.id, notifyUsers: userIds, content, img })
  },
  'problemRegister',
)

answer(
  api.commentWithdraw,
  ({ commentId }, { member, account }) => {
    const comment = comments.get(commentId)
    // The check gets the comment as it is told, together with the caller's id and name, so it
    // decides on the same form that colleagues receive.
    if (!canWithdraw(commentTold(comment), { userId: member!.id, username: account.username }))
      throw new Refusal('只能撤回3分钟内自己发表的评论')
    withdraw(comment)
  },
  byRecord,
)
