// How much somebody has done for the making of samples, how well, and what of it is late.
import dayjs from 'dayjs'
import { accAdd } from '../../arithmetic'
import type { StateColour } from '../../states'

/** Points, and for how many styles and runs. */
export interface WorkFigures {
  scores: number
  categoryNum: number
  sampleNum: number
}

const countsText = ({ categoryNum, sampleNum }: Omit<WorkFigures, 'scores'>) =>
  `${categoryNum || 0}款/${sampleNum || 0}版`

export const figuresText = (figures: WorkFigures) => `${figures.scores || 0}分 ${countsText(figures)}`

/** The same where they stand alone. */
export const sumText = ({ scores, categoryNum, sampleNum }: Partial<WorkFigures>) =>
  [`${scores || 0}分`, `${categoryNum || 0}款`, `${sampleNum || 0}版`].join('\u00a0\u00a0\u00a0')

/** In this order, each an entry of its own. */
const periods = ['thieWeek', 'lastWeek', 'thisMonth', 'lastMonth', 'lastMonthSameTerm'] as const
export type Period = (typeof periods)[number]

/** The figures of all periods by their names; nothing while some are missing. */
export function figuresIn(entries?: readonly Partial<Record<Period, WorkFigures>>[] | null) {
  const figures = Object.assign({}, ...(entries ?? [])) as Partial<Record<Period, WorkFigures>>
  return periods.every((period) => figures[period]) ? (figures as Record<Period, WorkFigures>) : undefined
}

export interface ClassFigures extends WorkFigures {
  classId: number
}

/** Unfinished runs of somebody by their node. */
export interface OpenRuns {
  design: number
  strike: number
  car: number
  preExamine: number
  examine: number
}

export const openNodes = [
  { title: '设计', count: 'design' },
  { title: '打版', count: 'strike' },
  { title: '车版', count: 'car' },
  { title: '初审', count: 'preExamine' },
  { title: '终审', count: 'examine' },
] as const satisfies { title: string; count: keyof OpenRuns }[]

/** Styles and runs, by how their time stands: `cell1Category`, `cell1Progress`, and so on. */
export type TimeCells = Record<`cell${number}${'Category' | 'Progress'}`, number>

type Bucket = readonly [label: string, colour: StateColour, note?: string]

/** In the order of the cells. */
export const openBuckets: readonly Bucket[] = [
  ['超期5天以上', 'refused'],
  ['超期5天以内', 'attention'],
  ['2天内到期', 'running'],
  ['2天以上才到期', 'idle'],
]
export const finishedBuckets: readonly Bucket[] = [
  ['快速完成', 'done', '5+'],
  ['提前完成', 'done', '3-5'],
  ['按期完成', 'done', '0-2'],
  ['延误2天内', 'attention'],
  ['延误2-5天', 'attention'],
  ['严重超期', 'refused'],
]

/** The cell for work that has so many days left, or had when it was finished. */
export const openCell = (daysLeft: number) => [-5, 0, 3].filter((start) => daysLeft >= start).length + 1
export const finishedCell = (daysLeft: number) => [6, 3, 0, -2, -5].filter((start) => daysLeft < start).length + 1

export const cellsIn = (buckets: readonly Bucket[], cells?: Partial<TimeCells> | null) =>
  buckets.map(([label, colour, note], place) => ({
    label,
    colour,
    note,
    styles: Number(cells?.[`cell${place + 1}Category`] ?? 0),
    runs: Number(cells?.[`cell${place + 1}Progress`] ?? 0),
  }))

export const barsOf = (...given: Parameters<typeof cellsIn>) =>
  cellsIn(...given).map(({ label, colour, note, styles, runs }) => ({
    label: note ? `${label} ${note}` : label,
    amount: runs,
    text: countsText({ categoryNum: styles, sampleNum: runs }),
    colour,
  }))

/** Which time the points are from: a preset, or days that the user chooses. */
export const scorePresets = [
  { value: 4, label: '最近3天' },
  { value: 0, label: '今日' },
  { value: 1, label: '昨日' },
  { value: 2, label: '本周' },
  { value: 3, label: '本月' },
  { value: 5, label: '过去30天' },
] as const

export interface ScoreDetail {
  className: string
  sample: string
  createTime: string
  base: number
  addScore: number
  minusScore: number
}

export const totalOf = ({ base, addScore, minusScore }: ScoreDetail) => accAdd(accAdd(base, addScore), minusScore)

export const monthText = (ago: number, today: string) => dayjs(today).subtract(ago, 'month').format('YYYY-MM')
