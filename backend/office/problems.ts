// What went wrong in the company, as it was written down.
import * as api from '@/api/office/problemApi'
import { idsOf } from '@/domain/approvals/process'
import { problemStatus, urgency, verified, type Problem, type ProblemOrigin } from '@/domain/office/problems/problem'
import {
  blankOrigin,
  faultInLoss,
  type NewProblem,
  type OriginLine,
  type ProblemFields,
} from '@/domain/office/problems/problemForm'
import { isSameCode } from '@/domain/options'
import type { Upload } from '@/domain/uploads'
import { messages } from '../approvals/messages'
import { numberIn, picturesIn } from '../formFields'
import { nameOf } from '../people/accounts'
import { departments, posts } from '../people/organizations'
import type { Caller } from '../people/sessions'
import { numbered, Records } from '../records'
import { Refusal } from '../refusal'
import { answer, demand, type Sent } from '../server'
import { now } from '../time'
import { followsOf, setFollowers } from './problemFollowing'
import { goodsKept, goodsTold, type KeptGoods, type ToldGoods } from './problemGoods'
import { problemClasses, problemSteps, regulations, rootCauses } from './problemSteps'

export interface StoredProblem {
  id: number
  bizType: number
  /**
   * How urgent it is, as set from urgency when filing; the kind of business is bizType.
   */
  type: Problem['type']
  severity: Problem['severity']
  classId: number
  mark: string
  descr: string
  solution: string
  loss: string
  source: Problem['source']
  img: Upload[]
  /**
   * Kept with the ids of style and SKU, from which told works out the present codes anew each
   * time.
   */
  goods: KeptGoods[]
  status: Problem['status']
  checkStatus: Problem['checkStatus']
  createUser: number
  createTime: string
  /**
   * Empty until the problem is first edited; a change of status does not set it.
   */
  updateUser: number | ''
  updateTime: string
}

export const problems = new Records<StoredProblem>()

interface StoredOrigin extends OriginLine {
  id: number
  problemId: number
}

export const origins = new Records<StoredOrigin>()

const originsOf = (problemId: number) => origins.inOrder((each) => each.problemId === problemId)

/**
 * Derived from the id and not stored, so the list, the record and the messages agree on it.
 */
const numberOf = ({ id }: StoredProblem) => numbered('WT', id)

/**
 * Reason and rule are looked up by id at the time of telling, so a changed text shows in old
 * problems too. The reason written by hand is told when no listed cause matches. Ids are handed
 * out as text.
 */
function originTold({ id, problemReason, ...origin }: StoredOrigin): ProblemOrigin {
  const cause = rootCauses.find((each) => isSameCode(each.id, origin.problemReasonId))
  const rule = regulations.find((each) => isSameCode(each.id, origin.institutionId))
  return {
    detailId: id,
    organ: String(origin.organ),
    position: origin.position,
    positionName: idsOf(origin.position)
      .map((post) => posts.get(post).name)
      .join(),
    stepId: String(origin.stepId),
    stepName: origin.stepId ? problemSteps.get(origin.stepId).name : '',
    problemReasonId: String(origin.problemReasonId),
    reason: cause?.reason ?? problemReason,
    problemUser: origin.problemUser,
    problemUserIds: origin.problemUserIds,
    problemFactoryId: numberIn(String(origin.problemFactoryId)),
    institutionId: String(origin.institutionId),
    requirement: rule?.requirement ?? '',
    handle: origin.handle,
  }
}

/** What the list and the record itself both tell. */
export function told(problem: StoredProblem) {
  // The fields with an underscore are taken out just to keep them from fields. The list and the
  // record itself name them differently, so each adds its own afterwards.
  const {
    id,
    goods,
    bizType: _bizType,
    type: _type,
    classId: _classId,
    mark: _mark,
    createUser,
    updateUser,
    ...fields
  } = problem
  return {
    ...fields,
    problemId: id,
    num: numberOf(problem),
    problemCategory: goods.map(goodsTold),
    detail: originsOf(id).map(originTold),
    followList: followsOf(id),
    createUserId: createUser,
    createUserName: nameOf(createUser),
    updateUserName: nameOf(updateUser),
  }
}

answer(
  api.problemDetail,
  ({ id }) => {
    const problem = problems.get(id)
    const { bizType, type, classId, mark } = problem
    // Here type is the urgency again and bizType the kind, unlike in the list, where type carries
    // the kind.
    return { ...told(problem), bizType, type, problemClassId: classId, mark }
  },
  ['problemRegister', 'problemEntry'],
)

/** Lines that the phone knows by their ids are changed; those that it doesn't send are gone. */
function setOrigins(problemId: number, json: string) {
  // Nothing sent counts as an empty list, which removes the origins that the problem had.
  const lines: OriginLine[] = JSON.parse(json || '[]')
  const kept = new Set(lines.map(({ id }) => id))
  originsOf(problemId).forEach(({ id }) => kept.has(id) || origins.remove(id))
  for (const { id, ...line } of lines) {
    if (!line.organ) throw new Refusal('请选择部门')
    // The record found is not used; the lookup is there for the sake of an id that does not exist.
    // The same goes for posts and step below.
    departments.get(line.organ)
    idsOf(line.position).forEach((post) => posts.get(post))
    if (line.stepId) problemSteps.get(line.stepId)
    // Searched among this problem's own origins, so an id that belongs to another problem is
    // refused and not changed.
    const known = id && originsOf(problemId).find((each) => each.id === Number(id))
    if (id && !known) throw new Refusal('数据不存在')
    // A known row is changed in place and keeps the fields that were not sent. A new one gets
    // those from blankOrigin.
    if (known) Object.assign(known, line)
    else origins.add({ ...blankOrigin, ...line, problemId })
  }
}

/**
 * Shared by filing and editing. Both call it before they write, so a refusal here leaves the
 * problem as it was.
 */
function typedFields(sent: Sent<ProblemFields>) {
  if (!sent.descr?.trim()) throw new Refusal('请输入问题描述')
  if (!sent.classId) throw new Refusal('请选择问题分类')
  const fault = faultInLoss(sent.loss)
  if (fault) throw new Refusal(fault)
  // Goods lines with nothing filled in are dropped. The others go through goodsKept at each
  // saving, so style and SKU are found anew from the codes sent.
  return {
    classId: problemClasses.get(sent.classId).id,
    mark: sent.mark,
    descr: sent.descr,
    solution: sent.solution,
    loss: sent.loss,
    source: numberIn(sent.source),
    img: picturesIn(sent.img),
    goods: (JSON.parse(sent.problemCategory || '[]') as ToldGoods[])
      .filter((line) => [line.customer, line.code, line.skuCode, line.orderId].some(Boolean))
      .map(goodsKept),
  }
}

/**
 * Needs a stored problem, because origins and followers refer to its id and the message contains
 * its number.
 */
function keepRest(problem: StoredProblem, sent: Sent<ProblemFields>, caller: Caller) {
  setOrigins(problem.id, sent.detail)
  setFollowers(problem.id, sent.followers, caller)
  // The followers are told just when this was asked for, while groups are told whenever some are
  // named. With sendMessage '0' and one group, a message still goes out, with no users in it.
  const notifyUsers = sent.sendMessage === '1' ? sent.followers : ''
  const groups = sent.dingDingGroupRobotIds
  if (!notifyUsers && !groups) return
  messages.add({
    fromUserId: caller.member!.id,
    notifyUsers,
    groups,
    content: `${numberOf(problem)} ${problem.descr}`,
    img: problem.img.map(({ url }) => url).join(),
  })
}

/**
 * Returns the stored record itself, which the demonstration story goes on to change.
 */
export function file(sent: Sent<NewProblem>, caller: Caller) {
  // A kind that is empty or 0 is replaced by that of the class: class 6 with an empty bizType is
  // filed as kind 2. The status always starts as open and unchecked, whatever is sent.
  const problem = problems.add({
    ...typedFields(sent),
    bizType: Number(sent.bizType) || problemClasses.get(sent.classId).bizType,
    severity: numberIn(sent.severity),
    type: urgency.ordinary,
    status: problemStatus.open,
    checkStatus: verified.no,
    createUser: caller.member!.id,
    createTime: now(),
    updateUser: '',
    updateTime: '',
  })
  keepRest(problem, sent, caller)
  return problem
}

// void keeps the stored record out of the answer.
answer(api.addProblem, (sent, caller) => void file(sent, caller), 'problemAdd')

answer(
  api.updateProblem,
  (sent, caller) => {
    const problem = problems.get(sent.id)
    if (problem.status !== problemStatus.open) throw new Refusal('只有待处理的问题才能修改')
    // The one who filed it needs no further right; others must also have editProblem.
    if (problem.createUser !== caller.member!.id) demand(caller, 'editProblem')
    // Kind and severity are not among the typed fields, so they stay as they were filed.
    Object.assign(problem, typedFields(sent), { updateUser: caller.member!.id, updateTime: now() })
    keepRest(problem, sent, caller)
  },
  'problemUpdate',
)
