// Where problems are filed; the steps of the departments' work, the rules for them and why they go wrong.
import * as api from '@/api/office/problemApi'
import { idsOf } from '@/domain/approvals/process'
import { firstFault } from '@/domain/faults'
import {
  all,
  faultsInRegulation,
  type NewProblemStep,
  type ProblemClass,
  type ProblemStep,
  type RegulationFields,
  type RootCause,
} from '@/domain/office/problems/problemStep'
import type { Choice } from '@/domain/options'
import type { Upload } from '@/domain/uploads'
import { uploadsIn } from '../files'
import { coded, numberIn } from '../formFields'
import { members } from '../people/accounts'
import { departments, posts } from '../people/organizations'
import { filesProblems } from '../readers'
import { pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { isAmong } from '../search'
import { answer, type Sent } from '../server'

interface StoredClass {
  id: number
  name: string
  /** 0 at the top. */
  parentId: number
  bizType: number
}

const classOf = (bizType: number, name: string, parentId = 0) => ({ name, parentId, bizType })

/**
 * Parent ids count the places in this list: 1, 4 and 7 are the top classes. A row put in between
 * would shift them, and the class ids used in the demonstration story as well.
 */
export const problemClasses = new Records<StoredClass>(() => [
  classOf(1, '车间与办公'),
  classOf(1, '设备照明', 1),
  classOf(1, '安全卫生', 1),
  classOf(2, '成衣品质'),
  classOf(2, '做工', 4),
  classOf(2, '尺寸', 4),
  classOf(3, '物料采购'),
  classOf(3, '色差', 7),
  classOf(3, '交期', 7),
])

/**
 * The kind is tested at each level on the way down, so a class is not reached if the one above it
 * is of another kind. Children should therefore carry their parent's bizType, as the rows above
 * do.
 */
function classesBelow(parentId: number, bizType: string): ProblemClass[] {
  const found = problemClasses.inOrder((each) => each.parentId === parentId && isAmong(bizType, each.bizType))
  return found.map(({ id, name }) => {
    const list = classesBelow(id, bizType)
    // Here code tells the parent, with -1 at the top. Class 4 gives code -1 and a list of 5 and 6;
    // class 5 gives code 4 and no list at all, because spreading a length of 0 adds nothing.
    return { id, name, code: parentId || -1, ...(list.length && { list }) }
  })
}

// The flag goes through Number because the text '0' would count as true. When it is set, the kind
// that was sent is ignored.
answer(api.problemNameList, ({ showAll, bizType = '' }) => classesBelow(0, Number(showAll) ? '' : bizType), [
  ...filesProblems,
  'problemRegister',
  'dataBoard',
])

/**
 * The fields left out come back below as numbers or under another name: the sent parentStepId is
 * kept as parentId.
 */
interface StoredStep extends Omit<Sent<NewProblemStep>, 'organId' | 'parentStepId' | 'businessType'> {
  id: number
  businessType: Choice
  organId: number
  /** 0 at the top. */
  parentId: number
}

const step = (name: string, organId: number, parentId = 0) => ({
  name,
  organId,
  parentId,
  positionId: all,
  businessType: 2,
  seeUserId: all,
})

/**
 * Ids of departments.
 */
const [warehouse, inspection] = [3, 7]

/**
 * Parent 1 is the first row here, so the second step stands below it. Regulations and root causes
 * further down refer to these places too.
 */
export const problemSteps = new Records<StoredStep>(() => [
  step('查货', inspection),
  step('剪线头', inspection, 1),
  step('验布', warehouse),
])

/** A step that fits stands below its own, also where these do not fit. */
const stepsBelow = (parentId: number, fits: (step: StoredStep) => boolean): ProblemStep[] =>
  problemSteps
    .inOrder((each) => each.parentId === parentId)
    .map((each) => ({ each, child: stepsBelow(each.id, fits) }))
    .filter(({ each, child }) => child.length || fits(each))
    .map(({ each: { id, name, organId }, child }) => ({ stepId: id, id, name, stepOrganId: organId, child }))

/**
 * Nothing asked fits, and so does a step meant for all posts. Otherwise one of the listed posts
 * has to be among those asked for.
 */
const isFor = (positionId: string, asked: string) =>
  !asked || positionId === all || idsOf(positionId).some((post) => isAmong(asked, post))

// stepId names the step whose children are wanted; that step itself is not in the answer. organIds
// falls back to organId just when it is not sent, since an empty text does not trigger the
// default.
answer(
  api.problemStep,
  ({ stepId = all, organId = '', organIds = organId, positionId = '' }) =>
    stepsBelow(
      stepId === all ? 0 : Number(stepId),
      (each) => isAmong(organIds, each.organId) && isFor(each.positionId, positionId),
    ),
  [...filesProblems, 'problemRegister', 'problemStep', 'problemRegulation'],
)

answer(
  api.addProblemStep,
  ({ name, organId, parentStepId, businessType, ...sent }) => {
    if (!name?.trim()) throw new Refusal('请输入工序')
    if (!businessType) throw new Refusal('请填写工序类型')
    // The marker for all stands for the top and becomes 0. Any other parent is looked up, and the
    // id of the record found is stored.
    const parentId = parentStepId === all ? 0 : problemSteps.get(parentStepId).id
    // The spread comes first, so the converted fields after it have the last word.
    problemSteps.add({
      ...sent,
      name,
      businessType: numberIn(businessType),
      parentId,
      organId: departments.get(organId).id,
    })
  },
  ['problemStep', 'problemAdd'],
)

/** The job posts that the people of these departments hold. */
answer(
  api.getposition,
  ({ organId = '', organIds = organId, ...paging }) => {
    // Posts are collected from the people, since a post itself names no department here. If no
    // department is asked for, this set is passed over and posts that nobody holds are listed too.
    const held = new Set(members.all(({ orgaId }) => isAmong(organIds, orgaId)).map(({ position }) => position))
    return pageOf(
      posts.inOrder(({ id }) => !organIds || held.has(id)),
      paging,
    )
  },
  [...filesProblems, 'problemRegister', 'problemStep'],
)

/**
 * stepId and status are declared anew, because they are sent as text and kept in another form.
 */
interface StoredRegulation extends Omit<Sent<RegulationFields>, 'stepId' | 'status'> {
  id: number
  status: Choice
  stepId: number
  attach: Upload[]
}

/**
 * Fills in what a regulation of the demonstration does not care about, so that the rows below are
 * complete records.
 */
const regulation = (stepId: number, requirement: string, institution: string) => ({
  stepId,
  requirement,
  institution,
  detail: '',
  instructor: '',
  userStr: '',
  process: '',
  exeFrequency: '0',
  superviseFrequency: '1',
  status: 2,
  attach: [],
})

export const regulations = new Records<StoredRegulation>(() => [
  regulation(1, '<p>每件都要查<b>领口、袖口和下摆</b></p>', '<p>漏查一件扣 <b>2 元</b></p>'),
  regulation(
    2,
    '<p>线头不超过 <b>0.5 厘米</b></p><ul><li>里外都要剪</li><li>不可剪到面料</li></ul>',
    '<p>每件扣 <b>1 元</b></p>',
  ),
  regulation(3, '<p>每卷布头尾对色，<b>色差超过 4 级</b>不收</p>', '<p>漏验一卷扣 <b>20 元</b></p>'),
])

// A stepId that was not sent becomes NaN, which equals nothing, so the page is empty rather than
// full.
answer(
  api.problemInstitutionSimpleList,
  ({ stepId, ...paging }) =>
    pageOf(
      regulations.inOrder((each) => each.stepId === Number(stepId)),
      paging,
    ).map(({ id, requirement, institution }) => ({ id, requirement, institution })),
  [...filesProblems, 'problemRegulation'],
)

answer(
  api.addProblemInstitution,
  ({ attach, ...sent }) => {
    // The fields are checked in the same coded form in which they are then stored.
    const fault = firstFault(faultsInRegulation(coded(sent) as RegulationFields))
    if (fault) throw new Refusal(fault)
    // stepId is set after the spread and so replaces the sent value with the id of a step that was
    // found. The attachments were taken out of sent above, as they have a conversion of their own.
    regulations.add({ ...coded(sent), stepId: problemSteps.get(sent.stepId).id, attach: uploadsIn(attach) })
  },
  ['problemRegulation', 'problemAdd'],
)

/**
 * Origins refer to a cause by its place here: the third row is the first cause of step 2, which is
 * how the story's problem about threads uses it.
 */
export const rootCauses = new Records<RootCause & { stepId: number }>(() => [
  { stepId: 1, reason: '赶货，没有逐件查' },
  { stepId: 1, reason: '灯光太暗' },
  { stepId: 2, reason: '剪完没有复查' },
  { stepId: 2, reason: '纱剪钝了' },
  { stepId: 3, reason: '只看了第一卷' },
  { stepId: 3, reason: '没有留缸差样' },
])

// Causes belong to exactly one step; those of the steps above or below it are not added.
answer(
  api.problemReasonSimpleList,
  ({ stepId, ...paging }) =>
    pageOf(
      rootCauses.inOrder((each) => each.stepId === Number(stepId)),
      paging,
    ).map(({ id, reason }) => ({ id, reason })),
  filesProblems,
)
