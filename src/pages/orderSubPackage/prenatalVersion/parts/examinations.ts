// The three examinations of a sample, in their order. The last one that was made can be taken back.
import * as api from '@/api/production/productionApi'
import type { PermissionCode } from '@/config/functions'
import type { Upload } from '@/domain/uploads'

interface Findings {
  time: string
  reply: string
  pictures: Upload[]
}

export interface Examination {
  title: string
  right: PermissionCode
  /** The codes of `examineStatuses` between which it lies. */
  from: number
  to: number
  /** What the form asks for. */
  time: string
  reply?: string
  pictures?: string
  send: (ids: number, findings: Findings) => Promise<null>
  says: string
  undo: { text: string; right: PermissionCode; calls: (sent: { ids: string }) => Promise<null>; says: string }
}

export const examinations: readonly Examination[] = [
  {
    title: '品控审核',
    right: 'preProductionCategoryQcExamine',
    from: 0,
    to: 2,
    time: '首次批版时间',
    reply: '品控批复情况',
    pictures: '批复图片',
    send: (ids, { time: approveTime, reply: replyInfo, pictures }) =>
      api.productionQcExamine({ ids, approveTime, replyInfo, replyImgs: JSON.stringify(pictures, ['id', 'path']) }),
    says: '审核成功',
    undo: {
      text: '取消品控审核',
      right: 'preProductionCategoryCancelQcExamine',
      calls: api.productionCancelQcExamine,
      says: '取消品控审核成功',
    },
  },
  {
    title: '设计审核',
    right: 'preProductionCategoryDesignExamine',
    from: 2,
    to: 4,
    time: '设计批版时间',
    reply: '设计批复情况',
    send: (ids, { time: designApproveTime, reply: designReplyMemo }) =>
      api.productionDesignExamine({ ids, designApproveTime, designReplyMemo }),
    says: '审核成功',
    undo: {
      text: '取消设计审核',
      right: 'preProductionCategoryCancelDesignExamine',
      calls: api.cancelDesignExamine,
      says: '取消设计审核成功',
    },
  },
  {
    title: '终审确认',
    right: 'preProductionCategoryFinalExamine',
    from: 4,
    to: 6,
    time: '确认版时间',
    send: (ids, { time: confirmTime }) => api.productionFinalExamine({ ids, confirmTime }),
    says: '确认成功',
    undo: {
      text: '取消终审',
      right: 'preProductionCategoryCancelFinalExamine',
      calls: api.cancelFinalExamine,
      says: '取消终审确认成功',
    },
  },
]
