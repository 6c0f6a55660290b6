// Styles of which outside factories sew samples, and how each factory gets on.
import type { Faults } from '../faults'
import { picturePath, uploadsOf, uploadsText, type Upload } from '../uploads'

/** What factories sample, and what is fetched from markets, is kept by periods. */
export interface SamplingPeriod {
  id: number
  title: string
}

export interface ProgressLine {
  id: number
  pgDesc: string
}

/** One factory's work at a sample. */
export interface FactoryRecord {
  id: number
  factoryId: number
  factoryName: string
  /** The day on which it was given the pattern. */
  sentTime: string
  /** What it asks for a garment. */
  factoryRequirePrice: string
  progressList: ProgressLine[]
}

/** What the user decides of a sampled style. */
export interface SampledStyleFields {
  categoryId: number | ''
  num: string
  /** The main picture's address. */
  img: string
  detailImg: Upload[]
  memo: string
}

export interface SampledStyle extends SampledStyleFields {
  id: number
  /** Of the style itself: colours in JSON, sizes joined by ",". */
  categoryColor: string
  categorySize: string
  /** Of its newest purchase order. */
  orderTime: string
  orderSkuList: { code: string; quantity: number }[]
  recordList: FactoryRecord[]
}

export const mostPictures = 10
export const longestNote = 200

/** Empty fields let everything through. */
export const anySampledStyle = {
  /** A part of the style's number, or of what was written about its progress. */
  pgDesc: '',
  factoryId: undefined as number | undefined,
  sentTimeStart: '',
  sentTimeEnd: '',
  factoryRequiePrice: '',
  orderTimeStart: '',
  orderTimeEnd: '',
  memo: '',
}

export const sampledStyleFields = (style?: Partial<SampledStyle>): SampledStyleFields => ({
  categoryId: style?.categoryId ?? '',
  num: style?.num ?? '',
  img: style?.img ?? '',
  detailImg: uploadsOf(style?.detailImg).map(({ id, path, url, name = '' }) => ({ id, path, url, name })),
  memo: style?.memo ?? '',
})

/** A style as it is saved; without an id it is new. */
export const sentStyle = (
  { img, detailImg, ...fields }: SampledStyleFields,
  periodId: string,
  id: number | '' = '',
) => ({
  ...fields,
  id,
  img: picturePath(img) ?? img,
  detailImg: uploadsText(detailImg, 'id', 'path', 'name'),
  periodId,
})

// What is typed of a factory's work

interface TypedLine {
  key: string
  id: number | ''
  pgDesc: string
  /** 1: it is taken away when the record is saved. */
  status: 0 | 1
}

interface FactoryRecordFields {
  factoryId: number | ''
  sentTime: string
  factoryRequirePrice: string
  lines: TypedLine[]
}

/** The first line that somebody adds has the key "new 1". */
export const newLine = (lines: readonly TypedLine[]): TypedLine => ({
  key: `new ${lines.filter(({ id }) => !id).length + 1}`,
  id: '',
  pgDesc: '',
  status: 0,
})

export function factoryRecordFields(record?: FactoryRecord): FactoryRecordFields {
  const lines = (record?.progressList || []).map(({ id, pgDesc }): TypedLine => ({
    key: String(id),
    id,
    pgDesc,
    status: 0,
  }))
  return {
    factoryId: record?.factoryId ?? '',
    sentTime: record?.sentTime ?? '',
    factoryRequirePrice: record?.factoryRequirePrice ?? '',
    lines: lines.length ? lines : [newLine([])],
  }
}

export const faultsInFactoryRecord = ({ factoryId, sentTime }: FactoryRecordFields) =>
  ({
    factoryId: !factoryId && '请选择加工厂',
    sentTime: !sentTime && '请选择给版时间',
  }) satisfies Faults

/** The lines of a new record are joined by ",", so none may contain one. */
export const newProgress = (lines: readonly TypedLine[]) =>
  lines
    .filter(({ pgDesc, status }) => pgDesc.trim() && !status)
    .map(({ pgDesc }) => pgDesc.replaceAll(',', '，'))
    .join()

/** A stored line that was emptied is taken away. */
export const changedProgress = (lines: readonly TypedLine[]) =>
  JSON.stringify(
    lines
      .filter(({ id, pgDesc }) => id || pgDesc.trim())
      .map(({ id, pgDesc, status }) => ({ id, pgDesc, ...((status || !pgDesc.trim()) && { status: 1 }) })),
  )
