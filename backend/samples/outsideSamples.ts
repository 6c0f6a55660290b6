// What outside factories sample for the company, and what its buyers fetch from markets.
import type { FactoryRecord, ProgressLine, SampledStyle, SamplingPeriod } from '@/domain/samples/factorySampling'
import type { ProcurementFields } from '@/domain/samples/procurement'
import type { Upload } from '@/domain/uploads'
import { Records } from '../records'
import { styles } from '../styles/styles'
import { day } from '../time'

export interface Period extends SamplingPeriod {
  kind: 'sampling' | 'procurement'
}

/**
 * The order matters: the sampled style below belongs to period 1, the sampling one, and the
 * procurements to period 2.
 */
export const periods = new Records<Period>(() => [
  { kind: 'sampling', title: '秋季打版第1期' },
  { kind: 'procurement', title: '沙河拿货第1期' },
])

export interface KeptStyle extends Pick<SampledStyle, 'id' | 'categoryId' | 'img' | 'detailImg' | 'memo'> {
  periodId: number
}

/** Uploads are numbered from 1. */
const picture = (name: string, place: number): Upload => ({
  id: -1 - place,
  path: `category/${name}`,
  url: `/static/category/${name}`,
  name: '',
})

/**
 * The map hands each picture its index as place, so the two get the ids -1 and -2 and can't clash
 * with real uploads. The style is looked up by its number and must exist among the styles,
 * otherwise reading its id throws.
 */
export const sampledStyles = new Records<KeptStyle>(() => [
  {
    periodId: 1,
    categoryId: styles.find(({ categoryNum }) => categoryNum === 'JY2065-Q')!.id,
    img: '/static/category/34527a',
    detailImg: ['2f4a6d', '55606b'].map(picture),
    memo: '短款，下摆按原版放1厘米',
  },
])

export interface KeptSampling extends Omit<FactoryRecord, 'factoryName' | 'progressList'> {
  /** The sampled style. */
  pcId: number
}

/**
 * Here pcId 1 means the sampled style above, not a style of the catalogue.
 */
export const factoryRecords = new Records<KeptSampling>(() => [
  { pcId: 1, factoryId: 2, sentTime: day(-9), factoryRequirePrice: '68' },
])

/**
 * All three belong to factory record 1 and stand in the order in which they happened.
 */
export const progressLines = new Records<ProgressLine & { recordId: number }>(() =>
  ['已收到纸样和面料', '头版已寄回', '肩宽偏大，改小后寄二版'].map((pgDesc) => ({ recordId: 1, pgDesc })),
)

export interface KeptProcurement extends Omit<ProcurementFields, 'num'> {
  id: number
  periodId: number
  /** The style that it became. */
  categoryId?: number
}

/**
 * The first has become a style and points to it. The second has no categoryId, which is how a find
 * that is not yet a style is kept.
 */
export const procurements = new Records<KeptProcurement>(() => [
  {
    periodId: 2,
    fetchTime: day(-7),
    supplier: '沙河新金马A区12档',
    fetchNum: '8061',
    categoryId: styles.find(({ categoryNum }) => categoryNum === 'MS3007-A')!.id,
    memo: '',
  },
  {
    periodId: 2,
    fetchTime: day(-6),
    supplier: '沙河新金马B区3档',
    fetchNum: '2217',
    memo: '面料手感好，等设计师看',
  },
])
