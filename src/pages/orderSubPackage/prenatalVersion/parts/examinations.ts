// The three examinations of a sample, in their order. The last one that was made can be taken back.
import * as api from '@/api/production/productionApi'
import type { PermissionCode } from '@/config/functions'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { anySample, type PreProductionSample } from '@/domain/production/preProductionSample'
import type { Upload } from '@/domain/uploads'
import { sendOnce } from '@/utils/sending/sendOnce'

/**
 * The names that the form uses for all three examinations; `told` and `send` translate them from
 * and to the sample's own fields.
 */
interface Findings {
  time: string
  reply: string
  pictures: Upload[]
}

/**
 * All that differs between the examinations is held here. The labels, `told` and `send` have to
 * agree: a finding without a label, such as the reply in the final one, is neither read nor sent.
 */
export interface Examination {
  title: string
  right: PermissionCode
  /** The codes of `examineStatuses` between which it lies. */
  from: number
  /**
   * Equals `from` of the next examination, which gives the chain 0, 2, 4, 6. `send` has to pass
   * the same number to `examine`.
   */
  to: number
  /** What the form asks for. */
  time: string
  reply?: string
  pictures?: string
  /** What the sample says of it already. */
  told: (sample: PreProductionSample) => Partial<Findings>
  send: (sample: PreProductionSample, findings: Findings) => Promise<null>
  says: string
  /**
   * Taking back goes straight to the API with the sample's id, without the check on the state that
   * `send` has.
   */
  undo: { text: string; right: PermissionCode; calls: (sent: { ids: string }) => Promise<null>; says: string }
}

/**
 * Reads the order's samples anew, without any other filter, and picks this one by its id. The
 * result is undefined if it is not among the first 100.
 */
export async function sampleNow({ id, orderId }: PreProductionSample) {
  const { data } = await api.preProductionCategoryList({ ...anySample, orderId, currentPage: 1, pageSize: 100 })
  return data.find((each) => isSameCode(each.id, id))
}

/** When no answer comes, the sample's state tells whether it was done. */
const examine = <Sent extends { ids: Id }>(
  action: { url: string; takes?: Sent } & ((sent: Sent) => Promise<null>),
  sent: Sent,
  sample: PreProductionSample,
  status: number,
) =>
  sendOnce(action, sent, async (asked) => {
    const now = await sampleNow(sample)
    // The state must be exactly the one that the examination leads to. After quality control, 2
    // counts as done; 0, or a sample that is not found, gives `[]`, meaning that nothing was done.
    return now && isSameCode(now.examineStatus, status) ? [asked] : []
  })

/**
 * The order matters: each entry starts from the state in which the one before it ends.
 */
export const examinations: readonly Examination[] = [
  {
    title: '品控审核',
    right: 'preProductionCategoryQcExamine',
    from: 0,
    to: 2,
    time: '首次批版时间',
    reply: '品控批复情况',
    pictures: '批复图片',
    told: ({ approveTime: time, replyInfo: reply, replyImgs: pictures }) => ({ time, reply, pictures }),
    send(sample, { time: approveTime, reply: replyInfo, pictures }) {
      // The list of names lets only `id` and `path` of each picture through, so `{ id: 1, path:
      // 'a', name: 'x' }` is sent as `{"id":1,"path":"a"}`. The result is a string, as the field
      // travels as text.
      const replyImgs = JSON.stringify(pictures, ['id', 'path'])
      return examine(api.productionQcExamine, { ids: sample.id, approveTime, replyInfo, replyImgs }, sample, 2)
    },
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
    // Reads the design's own time and reply, so what quality control wrote is not shown as the
    // designer's.
    told: ({ designApproveTime: time, designReplyMemo: reply }) => ({ time, reply }),
    send: (sample, { time: designApproveTime, reply: designReplyMemo }) =>
      examine(api.productionDesignExamine, { ids: sample.id, designApproveTime, designReplyMemo }, sample, 4),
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
    // Only a time is kept for the final examination, hence no labels for reply or pictures above.
    told: ({ confirmTime: time }) => ({ time }),
    send: (sample, { time: confirmTime }) =>
      examine(api.productionFinalExamine, { ids: sample.id, confirmTime }, sample, 6),
    says: '确认成功',
    undo: {
      text: '取消终审',
      right: 'preProductionCategoryCancelFinalExamine',
      calls: api.cancelFinalExamine,
      says: '取消终审确认成功',
    },
  },
]
