import type { Id } from '@/domain/id'
import type { RunFilter, StyleToSample, SampleRun, WorkItem } from '@/domain/samples/runs/run'
import type { ScoredItem } from '@/domain/samples/runs/runReturn'
import type {
  ClassFigures,
  OpenRuns,
  Period,
  ScoreDetail,
  TimeCells,
  WorkFigures,
} from '@/domain/samples/runs/workStatistics'
import { type Paging, post, query, queryWhole } from '../../action'

interface Person {
  /** One id, or several joined by ",". */
  userId: Id
}

interface ScoreFilter extends Person {
  startTime: string
  endTime: string
  classId: Id
  /** One of `scorePresets`. */
  dateType?: number | ''
}

export const categoryClassStatList = query<Person & { month: number; examineStatus: number | '' }, ClassFigures[]>(
  'styleMaterial/categoryClassStatList',
)
export const categoryInfoForProgress = query<{ num: string }, StyleToSample[]>(
  'styleMaterial/categoryInfoForProgress',
  {
    rows: true,
    lists: ['sizes'],
  },
)
export const categoryProgressAdd = post<
  { categoryId: Id; num: string; color: string; size: string; progressNode: Id },
  null
>('styleMaterial/categoryProgressAdd')
export const categoryProgressNodeReturn = post<
  { progressNode: number; memo: string; categoryProgressId: number; items: string },
  null
>('styleMaterial/categoryProgressNodeReturn')
export const categoryProgressPersonalList = queryWhole<
  { num: string; userId: Id; userType: number; progressNode: number } & Paging,
  SampleRun[]
>('styleMaterial/categoryProgressPersonalList')
export const categoryProgressSign = post<{ ids: string }, null>('styleMaterial/categoryProgressSign')
export const categoryProgressSubmit = post<{ progressNode: number; categoryProgressId: number }, null>(
  'styleMaterial/categoryProgressSubmit',
)
export const categoryProgressTypographerList = queryWhole<Partial<RunFilter> & Paging, SampleRun[]>(
  'styleMaterial/categoryProgressTypographerList',
)
export const categoryScoreRuList = query<object, ScoredItem[]>('styleMaterial/categoryScoreRuList')
export const personalScoreDetailList = queryWhole<ScoreFilter & Paging, ScoreDetail[]>(
  'styleMaterial/personalScoreDetailList',
)
export const personalScoreDetailStat = query<ScoreFilter, WorkFigures>('styleMaterial/personalScoreDetailStat')
export const personalWorkStatByDate = query<Person, Partial<Record<Period, WorkFigures>>[]>(
  'styleMaterial/personalWorkStatByDate',
  { rows: true },
)
export const timeStatistics = query<Person, OpenRuns>('styleMaterial/timeStatistics')
export const timeStatisticsDetail = query<Person & { progressNode: number }, Partial<TimeCells>>(
  'styleMaterial/timeStatisticsDetail',
)
export const timeStatisticsFinished = query<Person & { time: string }, Partial<TimeCells>>(
  'styleMaterial/timeStatisticsFinished',
)
export const userCurrentWorkingSituation = query<Person, WorkItem[]>('styleMaterial/userCurrentWorkingSituation', {
  rows: true,
})
