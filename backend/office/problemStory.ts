// What has gone wrong before the demonstration starts.
import { followStatus, problemStatus, verified } from '@/domain/office/problems/problem'
import {
  blankNotice,
  blankOrigin,
  newProblem,
  problemFields,
  type ProblemForm,
} from '@/domain/office/problems/problemForm'
import { pictureAt } from '../formFields'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { story } from '../records'
import type { Sent } from '../server'
import { skus } from '../styles/styles'
import { daysAgo } from '../time'
import { comments, say, withdraw } from './problemComments'
import { follow, followsOf, followUps } from './problemFollowing'
import { setStatus } from './problemHandling'
import { file, origins, problems } from './problems'

const { keeper, inspector, merchandiser, foreman } = memberIds
/**
 * Ids of departments, used as the source of a problem and in its origins.
 */
const [warehouse, workshop, inspection] = [3, 4, 7]
/**
 * Places in problemClasses: 5 and 8 stand below 4 and 7, and 2 below 1. They must follow if that
 * list changes.
 */
const [sewing, shades, lights] = [5, 8, 2]
const smallShirt = 9

const picture = (colour: string) => {
  const path = `category/${colour}`
  return { id: 1, path, url: pictureAt(path), name: '现场照片' }
}

/**
 * Goes through the same file as a request from the phone, so the story's problems pass the same
 * checks and get their followers and messages. Kind and severity are sent beside the form's
 * fields; a kind left empty is taken from the class. The cast is needed because the form does not
 * have the type of a sent request.
 */
function tell(reporter: number, source: number, form: Partial<ProblemForm>) {
  const { bizType = '', severity = '', ...fields } = form
  const written = { ...newProblem(source), ...blankNotice, ...fields }
  const sent = { ...problemFields(written), id: '', bizType, severity }
  return file(sent as unknown as Sent<Parameters<typeof file>[0]>, acting(reporter))
}

const goods = (code: string, skuCode: string, orderId: string) => [{ customer: '', code, skuCode, orderId, id: '' }]

/**
 * The user must already follow the problem: the entry is looked up by person, and without one
 * there is no id to read. The report is then made in that person's name.
 */
const go = (problemId: number, userId: number, status: number, result: string) => {
  const { id } = followsOf(problemId).find((each) => each.userId === userId)!
  follow({ id: String(id), status: String(status), result, image: '' }, acting(userId))
}

/** On linen shirts of 远山制衣厂, seen in a spot check. */
const threads = () =>
  tell(inspector, inspection, {
    bizType: 2,
    classId: sewing,
    mark: '4-5',
    severity: 3,
    descr: '袖口内侧线头没有剪干净，抽检 5 件有 1 件',
    pictures: [picture('d9c7a8')],
    goods: goods('JY2044-Q', skus.get(smallShirt).code, 'CG1004'),
    followerIds: `${merchandiser},${inspector}`,
    origins: [
      {
        ...blankOrigin,
        organ: inspection,
        position: '5',
        stepId: 2,
        problemReasonId: 3,
        problemUser: '郑伟',
        problemUserIds: `${inspector}`,
        institutionId: 2,
      },
    ],
  })

/**
 * Takes the first problem in order, so threads has to run before this and denim and lamp after it.
 * Both people reporting here were named as followers there. The last comment is written just to be
 * withdrawn.
 */
function seeToThreads() {
  const [{ id }] = problems.inOrder()
  go(id, merchandiser, followStatus.solved, '已通知远山返工，下一批先自检再交')
  go(id, inspector, followStatus.underWay, '返回的 5 件正在复查')
  say(id, '<p>请在下一批交货前<b>逐件检查袖口</b></p>', acting(merchandiser))
  withdraw(say(id, '这批先放行', acting(inspector)))
}

/**
 * No SKU is given, so goodsKept finds the style by its number and, if several share it, by the
 * purchase order.
 */
function denim() {
  const problem = tell(keeper, warehouse, {
    bizType: 3,
    classId: shades,
    mark: '7-8',
    severity: 5,
    descr: '牛仔布两卷有色差，裁剪前要分开',
    solution: '先用同一缸的布',
    loss: '320',
    goods: goods('JY2058-Q', '', 'CG1003'),
    followerIds: `${merchandiser}`,
  })
  // Open to handled, so the merchandiser needs the right handleProblem.
  setStatus(problem, problemStatus.handled, acting(merchandiser))
}

function lamp() {
  const problem = tell(foreman, workshop, {
    bizType: 1,
    classId: lights,
    mark: '1-2',
    severity: 1,
    descr: '车间第三排的灯不亮',
    solution: '已换灯管',
  })
  // Goes from open straight to done, which rightTo allows with the finishing right alone.
  setStatus(problem, problemStatus.done, acting(foreman))
  // Set on the stored record itself, as the check has no function of its own outside its request.
  problem.checkStatus = verified.yes
}

// The steps run from the oldest to the newest because each builds on the records that the earlier
// ones left.
story([problems, origins, followUps, comments], () => {
  daysAgo(5, threads)
  daysAgo(4, seeToThreads)
  daysAgo(3, denim)
  daysAgo(2, lamp)
})
