import type { MaterialWarning } from '@/domain/styles/materialProblem'
import type { Id } from '@/domain/codes/scannedCode'
import type {
  anyProblematic,
  MaterialOption,
  MaterialProblemFields,
  ProblematicFilter,
  ProblematicMaterial,
  RegisteredProblem,
} from '@/domain/styles/materialProblem'
import { get, post, type Paging } from './action'

export const majorsProblemNotifyList = get<{ templateIds: string }, MaterialWarning[]>(
  'purchaseProblemRecord/notifyList',
  { isShowLoading: true },
)
export const addProblem = post('problem/addProblem')
export const addProblemInstitution = post('problem/addProblemInstitution')
export const addProblemStep = post('problem/addProblemStep')
export const akuall = post('problem/akuall')
export const commentDetail = post('problem/commentDetail')
export const commentWithdraw = post('problem/commentWithdraw')
export const countByType = post('problem/countByType')
export const feedbackaccept = post('problem/feedbackaccept')
export const feedbackAdd = post('problem/feedbackAdd')
export const feedbackClassList = post('problem/feedbackClassList')
export const feedbackdeal = post('problem/feedbackdeal')
export const feedbackdealList = post('problem/feedbackdealList')
export const feedbackDelete = post('problem/feedbackDelete')
export const feedbackevaluate = post('problem/feedbackevaluate')
export const feedbackfinish = post('problem/feedbackfinish')
export const feedbackList = post('problem/feedbackList')
export const feedbackReply = post('problem/feedbackReply')
export const findBySkuCode = post('problem/findBySkuCode')
export const follow = post('problem/follow')
export const getCategoryInfo = post('problem/getCategoryInfo')
export const getImgNum = post('problem/getImgNum')
export const getMajors = post<{ purchaseCode?: string; name?: string }, MaterialOption[]>('problem/getMajors', {
  rows: true,
})
export const getOrganizationTree = post('problem/getOrganizationTree')
export const getposition = post('problem/getposition')
export const majorsList = post<Partial<typeof anyProblematic> & Paging, RegisteredProblem[]>('problem/majorsList')
export const majorsSumList = post<ProblematicFilter & Paging, ProblematicMaterial[]>('problem/majorsSumList')
export const majorTestCommonList = post<object, { id: number; itemName: string }[]>('problem/majorTestCommonList')
export const problemBatchHandle = post('problem/problemBatchHandle')
export const problemCheck = post('problem/problemCheck')
export const problemComment = post('problem/problemComment')
export const problemDelete = post('problem/problemDelete')
export const problemDetail = post('problem/problemDetail')
export const problemInstitutionSimpleList = post('problem/problemInstitutionSimpleList')
export const problemList = post('problem/problemList')
export const problemNameList = post('problem/problemNameList')
export const problemReasonSimpleList = post('problem/problemReasonSimpleList')
export const problemStep = post('problem/problemStep')
export const problemUpdateStatus = post('problem/problemUpdateStatus')
export const purchaseProblemRecordAdd = post<MaterialProblemFields, null>('problem/purchaseProblemRecordAdd')
export const purchaseProblemRecordDelete = post<{ id: Id }, null>('problem/purchaseProblemRecordDelete')
export const purchaseProblemRecordUpdate = post<MaterialProblemFields & { id: Id }, null>(
  'problem/purchaseProblemRecordUpdate',
)
export const updateProblem = post('problem/updateProblem')
export const userValue = post('problem/userValue')
export const waitAcceptList = post('problem/waitAcceptList')
