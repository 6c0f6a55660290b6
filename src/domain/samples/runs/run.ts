// Sample-making runs: each makes the first garment of one colour and size of a style, from trade to trade.
import type { PermissionCode } from '@/config/functions'
import type { Faults } from '../../faults'
import type { Id } from '../../id'
import { isSameCode, type Choice, type CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import { startStpes } from '../options'

export const runNodes = { design: 0, pattern: 2, sewing: 4, firstReview: 6, finalReview: 8 } as const
export type RunNode = CodeOf<typeof runNodes>

/** The next one first. */
export const laterNodes = (node: number) => startStpes().filter(({ key }) => key > node)
/** The nearest one first. */
export const earlierNodes = (node: number) =>
  startStpes()
    .filter(({ key }) => key < node)
    .reverse()

export const runStatuses = { waiting: 0, reviewed: 2 } as const

export interface SampleRun {
  id: number
  categoryId: number
  categoryNum: string
  categoryName: string
  brand: string
  img: string
  color: string
  size: string
  /** One of the kinds of samples that the company keeps. */
  typeId: number
  status: CodeOf<typeof runStatuses>
  createTime: string
  /** When the order sheet was signed for, the pattern maker got it, and the sewing was done. */
  signProgressTime: string
  patternDistributionTime: string
  carTime: string
  /** Names. */
  designer: string
  typographer: string
  carTypographer: string
  /** Everybody who sews samples of this style. */
  carerList: { userId: number; userName: string }[]
  materialRecStatus: number
  /** Why it went back. */
  memo: string
  /** The garment that came of it. */
  sampleClotheId: number | ''
  sampleNum: string
}

export interface SampleType {
  id: number
  name: string
}

export const isReviewed = ({ status }: SampleRun) => isSameCode(status, runStatuses.reviewed)
export const isSigned = ({ signProgressTime }: SampleRun) => !!signProgressTime
export const hasGarment = ({ sampleClotheId }: SampleRun) => !!sampleClotheId

/** What one of the trades does with the runs at its node: sends its own on, or gives those that nobody has to somebody. */
export interface RunTask {
  node: RunNode
  submit?: PermissionCode
  give?: PermissionCode
  /** The picker that offers whoever can get one, by its name in the settings. */
  giveTo?: string
}

export const runTasks = {
  design: { node: runNodes.design, submit: 'categoryProgressDesignSubmit' },
  givePatterns: { node: runNodes.pattern, give: 'categoryProgressTypographerDistrubute', giveTo: '起版管理纸样师' },
  pattern: { node: runNodes.pattern, submit: 'categoryProgressPatternSubmit' },
  giveSewing: { node: runNodes.sewing, give: 'categoryPatternTaskDistrubute', giveTo: '起版管理车版师' },
  sewing: { node: runNodes.sewing, submit: 'categoryProgressCarSubmit' },
  firstReview: { node: runNodes.firstReview, submit: 'categoryProgressPreExameSubmit' },
  finalReview: { node: runNodes.finalReview },
} as const satisfies Record<string, RunTask>

export const isReview = ({ node }: RunTask) => node >= runNodes.firstReview

/** Only patterns wait for a signature. */
export function stateOf(run: SampleRun, task: RunTask): StateLabel | undefined {
  if (isReviewed(run)) return stateLabel('已审核')
  if (task !== runTasks.givePatterns) return
  return isSigned(run) ? stateLabel('已签收') : stateLabel('待签收')
}

/** The setting by which only signed runs are given to pattern makers. */
export const signFirst = '1502'

export interface GivenRun {
  progressId: number
  categoryId: number
  color: string
  size: string
  userId: Id
}

export const givenTo = (userId: Id, runs: readonly SampleRun[]): GivenRun[] =>
  runs.map(({ id, categoryId, color, size }) => ({ progressId: id, categoryId, color, size, userId }))

/** Empty fields let everything through. */
export const anyRun = {
  type: 4,
  revision: 1,
  num: '',
  classIds: '',
  brandId: '',
  typeId: '',
  status: '' as Choice,
  designer: '',
  typographer: '',
  /** When it was started: the trades are asked by the second name. */
  startTime: '',
  endTime: '',
  versionStartTime: '',
  versionEndTime: '',
  carTimeStart: '',
  carTimeEnd: '',
}

export type RunFilter = typeof anyRun

/** Whose own runs are asked for. */
export const ownRuns = { designer: 0, sewer: 2 } as const

/** A run that somebody has now. */
export interface WorkItem {
  typeId: number
  type: string
  userName: string
  img: string
  categoryNum: string
}

/** By kind of sample, in the order in which they come. */
export function workByType(items: readonly WorkItem[]) {
  const groups = new Map<number, WorkItem[]>()
  for (const item of items) groups.set(item.typeId, [...(groups.get(item.typeId) ?? []), item])
  return [...groups.values()]
}

/** A style that samples can be made of. */
export interface StyleToSample {
  id: number
  num: string
  ksxxKsys: string
  sizes: string[]
}

interface RunStart {
  style: StyleToSample | null
  color: string
  size: string
  /** Any of `runNodes`. */
  progressNode: number | ''
}

export const blankStart = (): RunStart => ({ style: null, color: '', size: '', progressNode: '' })

export const faultsInStart = ({ style, color, size, progressNode }: RunStart): Faults<keyof RunStart> => ({
  style: !style && '请填写起版款式',
  color: !color && '请选择起版颜色',
  size: !size && '请选择起版尺码',
  progressNode: progressNode === '' && '请选择起版开始',
})
