import type { Id } from '@/domain/id'
import type { CutInfo } from '@/domain/production/cutInfo'
import type { CutFinish, CutTask, CutTaskFilter, Cutter, CutterAssignment } from '@/domain/production/cutting'
import type {
  BundleAtWork,
  BundleGroup,
  BundleToMove,
  ComingGroup,
  FeiTicket,
  LabelledTicket,
  ScannedBundle,
} from '@/domain/production/feiTicket'
import { get, type Paging, post, query, queryWhole } from '../../action'

export const cutDistrInfo = get<{ productionOrderId: Id }, CutterAssignment[]>('/productionFeiStep/cutDistrInfo', {
  rows: true,
})
export const mobileCutWork = get<CutTaskFilter & Paging, CutTask[]>('/productionFeiStep/mobileCutWork', { rows: true })
export const bedAdd = post<{ register: string }, null>('/productionRegister/bedAdd')
export const bedCancelFinish = post<{ id: Id }, null>('production/bedCancelFinish')
export const bedConfirm = post<CutFinish, null>('production/bedConfirm')
export const bedDistributeStep = post<{ feiSteps: string; productionOrder: Id; productionStepId: '' }, null>(
  'production/bedDistributeStep',
)
export const bedFeiStep = query<{ productionOrderId: Id }, Cutter[]>('production/bedFeiStep', { rows: true })
export const carBatchDistributeDetail = query<
  { productionOrderId: Id; userId: Id },
  { step: { id: number; name: string }[]; feiDetail: BundleAtWork[] } | null
>('production/carBatchDistributeDetail')
export const carNotReceiveList = queryWhole<{ receiveStatus: Id; categoryNum: string } & Paging, ComingGroup[]>(
  'production/carNotReceiveList',
  { lists: ['detail'] },
)
export const clearFelList = post<{ productionOrder: Id }, null>('production/clearFelList')
export const feiClear = post<{ productionOrder: Id }, null>('production/feiClear')
export const felList = query<{ productionOrder: Id }, FeiTicket[]>('production/felList')
export const felSave = post<{ feis: string }, null>('production/felSave')
export const findByNum = query<{ num: string }, (ScannedBundle & { orderId: string }) | null>('production/findByNum')
export const outBatchGetCutInfo = query<{ id: Id }, CutInfo | null>('production/outBatchGetCutInfo')
export const outBatchUpdateCutInfo = post<{ id: Id } & CutInfo, null>('production/outBatchUpdateCutInfo')
export const saveFei = post<{ productionOrder: Id }, null>('production/saveFei')
export const searchEditFeiDetail = query<{ productionOrder: Id }, LabelledTicket[]>('production/searchEditFeiDetail', {
  rows: true,
})
export const transferList = queryWhole<{ status: Id; categoryNum: string } & Paging, BundleGroup<BundleToMove>[]>(
  'production/transferList',
  { lists: ['detail'] },
)
