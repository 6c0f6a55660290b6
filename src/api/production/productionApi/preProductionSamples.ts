import type { Id } from '@/domain/id'
import type {
  PreProductionSample,
  SampleFilter,
  SampleLink,
  SampleNotes,
} from '@/domain/production/preProductionSample'
import { get, getWhole, post, type Paging } from '../../action'

export const preProductionCategoryAdd = post<{ jsonArr: string }, null>('preProductionCategory/add')
export const preProductionCategoryList = getWhole<SampleFilter & Paging, PreProductionSample[]>(
  'preProductionCategory/list',
)
export const preProductionCategoryDelete = post<{ ids: Id }, null>('preProductionCategory/delete')
export const divertToSampleCloth = post<{ ids: Id }, null>('preProductionCategory/divertToSampleCloth')
export const divertToEntry = post<{ ids: Id }, null>('preProductionCategory/divertToEntry')
export const preProductionCategorSetLost = post<{ ids: Id }, null>('preProductionCategory/setLost')
export const preProductionCategorCancelLost = post<{ ids: Id }, null>('preProductionCategory/cancelLost')
export const preTransferInferior = post<{ ids: Id }, null>('productionDeliveryFlow/preTransferInferior')
export const preProductionCategoryUpdate = post<{ id: Id; replyImgs: string } & Partial<SampleNotes>, null>(
  'preProductionCategory/update',
)
export const maintainProductionId = post<SampleLink, null>('preProductionCategory/maintainProductionId')
export const productionQcExamine = post<
  { ids: Id; replyImgs: string } & Pick<SampleNotes, 'approveTime' | 'replyInfo'>,
  null
>('preProductionCategory/qcExamine')
export const productionCancelQcExamine = post<{ ids: Id }, null>('preProductionCategory/cancelQcExamine')
export const productionDesignExamine = post<
  { ids: Id } & Pick<SampleNotes, 'designApproveTime' | 'designReplyMemo'>,
  null
>('preProductionCategory/designExamine')
export const cancelDesignExamine = post<{ ids: Id }, null>('preProductionCategory/cancelDesignExamine')
export const productionFinalExamine = post<{ ids: Id } & Pick<SampleNotes, 'confirmTime'>, null>(
  'preProductionCategory/finalExamine',
)
export const cancelFinalExamine = post<{ ids: Id }, null>('preProductionCategory/cancelFinalExamine')
export const updateDesignInfo = post<{ id: Id } & Pick<SampleNotes, 'designApproveTime' | 'designReplyMemo'>, null>(
  'preProductionCategory/updateDesignInfo',
)
export const getPurchaseOrderId = get<{ id: Id }, { type: number; id: Id }>('preProductionCategory/getPurchaseOrderId')
