// Where problems are filed, the steps of the departments' work in which they arise, and the rules for these.
import type { Faults } from '../../faults'
import type { Id } from '../../id'
import { isTyped } from '../../numberRules'
import { optionTable, type Choice } from '../../options'

export interface ProblemClass {
  id: number
  name: string
  /** -1 at the top. */
  code: number
  /** Missing at the end of a branch. An empty one is a branch that nothing can be filed in yet. */
  list?: ProblemClass[]
}

interface ClassChoice {
  id: number
  name: string
  /** The class at the top and this one: "3-8". */
  mark: string
  notOptional: boolean
  children?: ClassChoice[]
}

/** Classes as pickers want them. */
export const classChoices = (classes: readonly ProblemClass[] | null, top?: number): ClassChoice[] =>
  (classes ?? []).map(({ id, name, list }) => ({
    id,
    name,
    mark: `${top ?? id}-${id}`,
    notOptional: list?.length === 0,
    children: list && classChoices(list, top ?? id),
  }))

/** Work of a department in which something can go wrong; no step of production. */
export interface ProblemStep {
  stepId: number
  name: string
  stepOrganId: number
  child: ProblemStep[]
}

export const stepKinds = optionTable([
  { value: 0, label: '临时' },
  { value: 2, label: '固定' },
  { value: 4, label: '偶发' },
  { value: 6, label: '其他' },
])

/** Stands for a step at the top, for all job posts and for all people. */
export const all = '-1'

export interface NewProblemStep {
  name: string
  organId: Id
  /** Job posts, or `all`. */
  positionId: string
  businessType: Choice
  seeUserId: string
  parentStepId: Id
}

export const blankStep = {
  /** Of one that lies below another. */
  parentStepId: '' as Id,
  organId: '' as Id,
  positionId: '',
  name: '',
  businessType: '' as Choice,
}

export const faultsInStep = (
  { parentStepId, organId, name, businessType }: typeof blankStep,
  isBelow: boolean,
): Faults => ({
  organId: !organId && '请选择部门',
  businessType: !isTyped(businessType) && '请填写工序类型',
  parentStepId: isBelow && !parentStepId && '请输入选择一级工序',
  name: !name.trim() && '请输入工序',
})

export const stepFields = (
  { parentStepId, positionId, ...step }: typeof blankStep,
  isBelow: boolean,
): NewProblemStep => ({
  ...step,
  positionId: positionId || all,
  seeUserId: all,
  parentStepId: isBelow ? parentStepId : all,
})

export interface RootCause {
  id: number
  reason: string
}

/** What a step has to meet, and what follows if it does not: formatted texts. */
export interface Regulation {
  id: number
  requirement: string
  /** The penalty. */
  institution: string
}

const regulationStatus = { draft: 0, inForce: 2 } as const

export const regulationStates = optionTable([
  { value: regulationStatus.draft, label: '草稿' },
  { value: regulationStatus.inForce, label: '实施中' },
])

export const frequencies = optionTable([
  { value: 0, label: '每天一次' },
  { value: 1, label: '每周一次' },
  { value: 2, label: '每月一次' },
])

export const blankRegulation = {
  stepId: '' as Id,
  requirement: '',
  detail: '',
  institution: '',
  /** Who supervises it: a member and his name. */
  instructor: '',
  process: '',
  exeFrequency: '' as Choice,
  superviseFrequency: '' as Choice,
  status: '' as Choice,
  userStr: '',
}

export type RegulationFields = typeof blankRegulation

export const faultsInRegulation = ({ stepId, status, requirement }: RegulationFields): Faults => ({
  stepId: !stepId && '请选择工序',
  status: status === '' && '请选择制度状态',
  requirement: !requirement && '请输入工序要求准则',
})
