// Colleagues see to a problem.
import dayjs from 'dayjs'
import * as api from '@/api/office/problemApi'
import { followStatus, type FollowUp } from '@/domain/office/problems/problem'
import { messages } from '../approvals/messages'
import { picturesIn } from '../formFields'
import { members, nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { canFollowProblems, colleaguesIn } from '../people/users'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer, type Sent } from '../server'
import { now } from '../time'

/**
 * Holds one record for each colleague who sees to a problem, with his result and the time he took.
 * setFollowers makes the records match the chosen people, follow lets each fill in his own, and
 * followsOf tells them with names and time used.
 */
interface StoredFollowUp extends Pick<FollowUp, 'id' | 'userId' | 'result' | 'status' | 'imageList'> {
  problemId: number
  startTime: string
  solveTime: string
}

export const followUps = new Records<StoredFollowUp>()

const followedBy = (problemId: number) => followUps.inOrder((each) => each.problemId === problemId)

/** Who follows it already goes on with what he has written. */
export function setFollowers(problemId: number, userIds: string, caller: Caller) {
  // Compares the wanted people with the present ones. With 3 and 5 following and 5 and 8 wanted,
  // the record of 3 is removed with its result, 5 stays untouched and 8 gets a new waiting one.
  // The right to follow is checked only for newcomers.
  const wanted = colleaguesIn(userIds, caller)
  const known = followedBy(problemId)
  for (const { id, userId } of known) if (!wanted.includes(userId)) followUps.remove(id)
  for (const userId of wanted.filter((id) => !known.some((each) => each.userId === id))) {
    if (!canFollowProblems(members.get(userId)))
      throw new Refusal(`${nameOf(userId)}没有跟进问题的权限，请选择其他人员`)
    followUps.add({
      problemId,
      userId,
      result: '',
      imageList: [],
      solveTime: '',
      status: followStatus.waiting,
      startTime: now(),
    })
  }
}

function usedTime({ startTime, solveTime }: StoredFollowUp) {
  // Until the problem is solved the time runs on to now. Only whole hours count: 23 gives 23小时, 50
  // gives 2天2小时.
  const hours = dayjs(solveTime || now()).diff(startTime, 'hour')
  return hours < 24 ? `${hours}小时` : `${Math.floor(hours / 24)}天${hours % 24}小时`
}

export const followsOf = (problemId: number): FollowUp[] =>
  followedBy(problemId).map((each) => {
    const { id, userId, result, status, imageList } = each
    return { id, userId, follower: nameOf(userId), result, status, imageList, usedTime: usedTime(each) }
  })

type Told = Parameters<typeof api.follow>[0]

export function follow(sent: Pick<Sent<Told>, 'id' | 'status' | 'result' | 'image'>, { member }: Caller) {
  const own = followUps.get(sent.id)
  if (own.userId !== member!.id) throw new Refusal('只能填写自己的跟进')
  if (!sent.result?.trim()) throw new Refusal('请输入反馈结果')
  const status = Number(sent.status) as FollowUp['status']
  // Read before the assignment below overwrites the status. A solved follow-up can still have its
  // text and pictures changed, but its status stays.
  const wasSolved = own.status === followStatus.solved
  if (wasSolved && status !== followStatus.solved) throw new Refusal('已解决的问题不能更改状态')
  Object.assign(own, { status, result: sent.result, imageList: picturesIn(sent.image) })
  // Set only on the change to solved, so a later edit does not lengthen the time used.
  if (status === followStatus.solved && !wasSolved) own.solveTime = now()
}

answer(
  api.follow,
  ({ notifyUserIds, notifyMessage, notifyImage, ...sent }, caller) => {
    // Comes first, so that a refused follow-up sends no message.
    follow(sent, caller)
    if (!notifyUserIds) return
    const img = picturesIn(notifyImage).map(({ url }) => url)
    messages.add({ fromUserId: caller.member!.id, notifyUsers: notifyUserIds, content: notifyMessage, img: img.join() })
  },
  'problemFollow',
)
