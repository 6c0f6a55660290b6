/*
 * Lists the notes of a sample, how each is entered and which permission code writing it takes. A
 * line's `right` is handed to `mayWrite`, so this table alone settles who may change which note.
 */
import type { PermissionCode } from '@/config/functions'
import type { SampleNotes } from '@/domain/production/preProductionSample'
import { existence } from '@/utils/permission'

export interface NoteLine {
  name: keyof SampleNotes
  label: string
  /** A time otherwise. */
  isText?: boolean
  /** Who may write it; without one everybody. */
  right?: PermissionCode
}

const control = 'preProductionCategoryUpdateQcInfo'
const design = 'preProductionCategoryUpdateDesignInfo'

export const noteLines: readonly NoteLine[] = [
  { name: 'memo', label: '备注', isText: true },
  { name: 'materialToFactoryTime', label: '给工厂布料时间' },
  { name: 'factoryDeliveryTime', label: '工厂交版时间' },
  { name: 'receiveTime', label: '公司接版时间' },
  { name: 'approveTime', label: '首次批版时间', right: control },
  { name: 'lastApproveTime', label: '最后批版时间', right: control },
  { name: 'replyInfo', label: '品控批复情况', isText: true, right: control },
  { name: 'designApproveTime', label: '设计批版时间', right: design },
  { name: 'designReplyMemo', label: '设计批复情况', isText: true, right: design },
  { name: 'confirmTime', label: '确认版时间', right: 'preProductionCategoryUpdateFinalInfo' },
]

/**
 * Without a `right` the answer is true before `existence` is asked, so 备注 is open to everybody,
 * while 确认版时间 depends on a code of its own.
 */
export const mayWrite = ({ right }: Pick<NoteLine, 'right'>) => !right || existence(right)
