// Where the figures come from: what workshop and tail have done, or one worker alone.
import type { Paging } from '@/api/action'
import {
  personalRegisterStatistics,
  personalStatistics,
  personalStepStatistics,
  productionRegisterStatistics,
  productionRegisterStatisticsDetail,
  productionStatistics,
  productionStepStatistics,
} from '@/api/production/productionOrderApi'
import type { Fact } from '@/components/records/factList.vue'
import type { PermissionCode } from '@/config/functions'
import type { Id } from '@/domain/id'
import type {
  StepSummary,
  WorkDone,
  WorkQuery,
  WorkSummary,
  WorkTotals,
} from '@/domain/production/pieceWork/workStatistics'

export interface WorkSource {
  summary: (of: { userId: Id }) => Promise<WorkSummary | null>
  steps: (of: { userId: Id }) => Promise<StepSummary[] | null>
  works: (query: WorkQuery & Paging) => Promise<{ data: WorkDone[]; total: number; totals?: WorkTotals }>
  /** Where the sums don't come with the works. */
  totals?: (query: WorkQuery) => Promise<WorkTotals>
  /** What the pieces belonged to. */
  goods: (work: WorkDone) => Fact
  /** Who holds it may look at one worker's figures. */
  switches: PermissionCode
}

export const floorWork: WorkSource = {
  summary: productionStatistics,
  steps: productionStepStatistics,
  works: productionRegisterStatisticsDetail,
  totals: productionRegisterStatistics,
  goods: ({ productionBatchNum }) => ['生产单号', productionBatchNum || '暂无'],
  switches: 'carAndTailStatisticsSwitch',
}

export const ownWork: WorkSource = {
  summary: personalStatistics,
  steps: personalStepStatistics,
  async works(query) {
    const { data, total } = await personalRegisterStatistics(query)
    return { data: data.detail, total, totals: data }
  },
  goods: ({ deliveryNum }) => ['交货单号', deliveryNum || '暂无'],
  switches: 'personalStatisticsSwitch',
}
