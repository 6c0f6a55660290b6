// The few pieces of one SKU that a factory makes before bulk production.
import { fieldsIn } from '../fields'
import { optionTable, type Choice } from '../options'
import type { Upload } from '../uploads'

/** How far its three examinations have come. */
export const sampleExamineStatuses = optionTable([
  { value: 0, label: '待品控审核' },
  { value: 2, label: '待设计审核' },
  { value: 4, label: '待终审确认' },
  { value: 6, label: '已终审确认' },
])

/** What has become of it. */
export const sampleFates = { open: 0, sampleRoom: 2, stocked: 4, defective: 6, lost: 8 } as const

export const handleStatuses = optionTable([
  { value: sampleFates.open, label: '未处理' },
  { value: sampleFates.sampleRoom, label: '已转样衣' },
  { value: sampleFates.stocked, label: '已入库' },
  { value: sampleFates.defective, label: '已转次品' },
  { value: sampleFates.lost, label: '已丢失' },
])

/** What people write down on the way; empty until then. */
export interface SampleNotes {
  memo: string
  /** When the factory got the fabric and delivered the sample, and when the company had it. */
  materialToFactoryTime: string
  factoryDeliveryTime: string
  receiveTime: string
  /** What quality control, the designer and the last examiner say. */
  approveTime: string
  lastApproveTime: string
  replyInfo: string
  designApproveTime: string
  designReplyMemo: string
  confirmTime: string
}

export const noNotes: SampleNotes = {
  memo: '',
  materialToFactoryTime: '',
  factoryDeliveryTime: '',
  receiveTime: '',
  approveTime: '',
  lastApproveTime: '',
  replyInfo: '',
  designApproveTime: '',
  designReplyMemo: '',
  confirmTime: '',
}

export interface PreProductionSample extends SampleNotes {
  id: number
  name: string
  categoryImg: string
  batchNum: string
  type: number
  factoryId: number
  orderId: string
  categoryNum: string
  skuCode: string
  color: string
  size: string
  merchandiser: string
  examineStatus: number
  handleStatus: number
  handleUserName: string
  handleTime: string
  createUserName: string
  createTime: string
  replyImgs: Upload[]
  /** Who was reminded of its material, joined by ",". */
  toUserIds?: string
  qcExamineUserName: string
  qcExamineTime: string
  designExamineUserName: string
  designExamineTime: string
  finalExamineUserName: string
  finalExamineTime: string
}

export const anySample = {
  orderId: '',
  categoryNum: '',
  batchNum: '',
  factoryId: '' as number | string,
  skuCode: '',
  handleUser: '' as number | string,
  createUser: '' as number | string,
  handleStatus: '' as Choice,
  examineStatus: '' as Choice,
  handleStartTime: '',
  handleEndTime: '',
  createStartTime: '',
  createEndTime: '',
  type: '' as Choice,
  merchandiser: '' as number | string,
  /** Days that the factory took. */
  factoryConsumedDayStart: '',
  factoryConsumedDayEnd: '',
}

export type SampleFilter = typeof anySample

export function faultInDays({ factoryConsumedDayStart: least, factoryConsumedDayEnd: most }: SampleFilter) {
  if (Number(least) < 0 || Number(most) < 0) return '请输入大于0的天数'
  if (most && Number(least) > Number(most)) return '工厂做版耗时最小天数不能大于最大天数'
}

const longest = 256
export const faultInText = (text: string, field = '文字') =>
  text.length > longest ? `${field}不能超过${longest}个字` : undefined

/** The record goes back whole, with what has changed. */
export const sentNotes = (sample: PreProductionSample, changed: Partial<SampleNotes & { replyImgs: Upload[] }>) => {
  const notes = fieldsIn({ ...sample, ...changed }, noNotes)
  const replyImgs = JSON.stringify(changed.replyImgs ?? sample.replyImgs ?? [], ['id', 'name', 'path'])
  return { ...notes, id: sample.id, replyImgs }
}

/** A SKU with the pieces that are to be made of it; none while the quantity is empty. */
export interface SampleSku {
  skuId: number | ''
  code: string
  color?: string
  size?: string
  quantity?: number | string
}

export function faultInSamples(rows: readonly SampleSku[]) {
  const typed = rows.filter(({ quantity }) => String(quantity ?? ''))
  if (typed.some(({ quantity }) => !/^[1-5]$/.test(String(quantity)))) return '产前版不能大于5件，且只能是正整数'
  if (new Set(typed.map(({ skuId }) => skuId)).size < typed.length) return '不能重复选择SKU'
}

export interface NewSample {
  categoryId: number
  skuId: number
  quantity: number | string
  purchaseOrderId: number
  factoryId: number
  /** A production order or a putting-out, where there is one. */
  productionOrderId?: number
}

/** Links earlier samples to a putting-out (0), or takes the links back (1). */
export interface SampleLink {
  outBatchId: number | string
  handleType: 0 | 1
  purchaseOrderId?: number | string
  skuIds?: string
  factoryIds?: string
}
