// Sample-making runs, who has had them, and what points these got. How runs move stands in moves.ts.
import { progressTypeCommonList } from '@/api/sampleApi'
import { categoryScoreRuList } from '@/api/styles/styleMaterialApi'
import { isSameCode } from '@/domain/options'
import { runNodes, runStatuses, type RunNode, type SampleRun, type SampleType } from '@/domain/samples/runs/run'
import { scoredTrades, type ScoredItem } from '@/domain/samples/runs/runReturn'
import { goneStyle, type Style } from '@/domain/styles/style'
import { brands } from '../../brands'
import { nameOf } from '../../people/accounts'
import { Records } from '../../records'
import { answer } from '../../server'
import { styles } from '../../styles/styles'
import { garments, sampleNumOf } from '../garments'

export interface KeptRun {
  id: number
  categoryId: number
  color: string
  size: string
  typeId: number
  progressNode: RunNode
  status: SampleRun['status']
  createTime: string
  signProgressTime: string
  patternDistributionTime: string
  carTime: string
  /** Members: whoever had it keeps it when it comes back to his node. */
  patternMaker?: number
  sewer?: number
  materialRecStatus: number
  /** Why it went back last, until it passes a review. */
  memo: string
}

/** One person's time with a run at a node. What waits for a review is everybody's who may review, until one does; so is a design that nobody has. */
export interface RunWork {
  id: number
  runId: number
  node: RunNode
  userId?: number
  startTime: string
  endTime?: string
}

/** Points that a run has brought somebody: for a return by an item, or for its first final review. */
export interface RunScore {
  id: number
  runId: number
  userId: number
  itemId?: number
  score: number
  createTime: string
}

export const runs = new Records<KeptRun>()
export const works = new Records<RunWork>()
export const scores = new Records<RunScore>()

export const sampleTypes = new Records<SampleType>(() => ['头版', '改版', '拍照版'].map((name) => ({ name })))
answer(progressTypeCommonList, (paging) => sampleTypes.page(paging).map((type) => type), [
  'sampleProgress',
  'madeVersion',
  'dataBoard',
])

const { designer, patternMaker, sewer } = scoredTrades
export const scoredItems = new Records<ScoredItem>(() => [
  { name: '设计稿清晰完整', score: 2, type: designer },
  { name: '设计稿漏标尺寸', score: -2, type: designer },
  { name: '纸样一次通过', score: 3, type: patternMaker },
  { name: '纸样尺寸不准', score: -5, type: patternMaker },
  { name: '做工精细', score: 2, type: sewer },
  { name: '车线不直', score: -3, type: sewer },
])
answer(categoryScoreRuList, () => scoredItems.inOrder(), 'sampleProgress')

export const runsOf = ({ id }: Pick<Style, 'id'>) => runs.inOrder(({ categoryId }) => categoryId === id)

/** Whoever designed a style; of one that names nobody, who entered it. */
export const designerOf = ({ notes, creatorId }: Style) => Number(notes.designer) || creatorId

/** Whose a run is at a node; nobody's at a review. */
export function personAt(run: KeptRun, node: RunNode) {
  if (node === runNodes.design) return designerOf(styles.get(run.categoryId))
  return { [runNodes.pattern]: run.patternMaker, [runNodes.sewing]: run.sewer }[node as number]
}

export const garmentOf = ({ id }: KeptRun) => garments.find(({ runId }) => runId === id)

function sewersOf(style: Style) {
  const sewers = runsOf(style).flatMap(({ sewer: id }) => id ?? [])
  return [...new Set(sewers)].map((userId) => ({ userId, userName: nameOf(userId) }))
}

export function runRow(run: KeptRun): SampleRun {
  const { id, categoryId, color, size, typeId, status, createTime, signProgressTime } = run
  const { patternDistributionTime, carTime, materialRecStatus, memo } = run
  const style = styles.get(categoryId)
  const garment = garmentOf(run)
  return {
    id,
    categoryId,
    categoryNum: style.categoryNum,
    categoryName: style.name,
    brand: brands.get(style.brandId).name,
    img: style.img,
    color,
    size,
    typeId,
    status,
    createTime,
    signProgressTime,
    patternDistributionTime,
    carTime,
    designer: nameOf(designerOf(style)),
    typographer: nameOf(run.patternMaker),
    carTypographer: nameOf(run.sewer),
    carerList: sewersOf(style),
    materialRecStatus,
    memo,
    sampleClotheId: garment?.id ?? '',
    sampleNum: garment ? sampleNumOf(garment) : '',
  }
}

export const isReviewed = ({ status }: KeptRun) => isSameCode(status, runStatuses.reviewed)

/** Nobody goes on with a style that was deleted. */
export const isDropped = (run: KeptRun) => !isReviewed(run) && styles.get(run.categoryId).status === goneStyle

export const titleOf = ({ categoryId, color, size }: KeptRun) =>
  `${styles.get(categoryId).categoryNum} ${color} ${size}`
