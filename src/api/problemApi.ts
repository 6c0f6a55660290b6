/*
 * Callers for quality problems, the feedback on them and the problem records of purchased
 * materials. Only the material calls carry type arguments; the others leave fields and replies
 * undescribed, so their callers have to know the shapes. Reads go through `query` or `get` and
 * changes through `post`. Id comes from the scanned code module here, not from the general id
 * module that other API files use.
 */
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
import { get, type Paging, post, query } from './action'

/**
 * The template ids go in as one string, so a list has to be joined first. The path lies under
 * purchaseProblemRecord, unlike the others, which start with problem.
 */
export const majorsProblemNotifyList = get<{ templateIds: string }, MaterialWarning[]>(
  'purchaseProblemRecord/notifyList',
  { isShowLoading: true },
)
/**
 * From here on most exports are named after the last part of their path. The path is a separate
 * string, so renaming an export doesn't change the request.
 */
export const addProblem = post('problem/addProblem')
export const addProblemInstitution = post('problem/addProblemInstitution')
export const addProblemStep = post('problem/addProblemStep')
export const akuall = query('problem/akuall')
export const commentDetail = query('problem/commentDetail')
export const commentWithdraw = post('problem/commentWithdraw')
export const countByType = query('problem/countByType')
/**
 * The feedback calls cover separate steps, each with its own endpoint: adding, accepting, dealing,
 * evaluating, finishing and replying. None of them checks here that an earlier step has been done.
 */
export const feedbackaccept = post('problem/feedbackaccept')
export const feedbackAdd = post('problem/feedbackAdd')
export const feedbackClassList = query('problem/feedbackClassList')
export const feedbackdeal = post('problem/feedbackdeal')
export const feedbackdealList = query('problem/feedbackdealList')
export const feedbackDelete = post('problem/feedbackDelete')
export const feedbackevaluate = post('problem/feedbackevaluate')
export const feedbackfinish = post('problem/feedbackfinish')
export const feedbackList = query('problem/feedbackList')
export const feedbackReply = post('problem/feedbackReply')
export const findBySkuCode = query('problem/findBySkuCode')
export const follow = post('problem/follow')
export const getCategoryInfo = query('problem/getCategoryInfo')
export const getImgNum = query('problem/getImgNum')
/**
 * Both search fields are optional, so a material can be looked up by purchase code, by name, by
 * both or with no filter.
 */
export const getMajors = query<{ purchaseCode?: string; name?: string }, MaterialOption[]>('problem/getMajors', {
  rows: true,
})
/**
 * Asks the path under problem, while the getOrganizationTree of the people module asks the one
 * under organization; the import decides which tree is read.
 */
export const getOrganizationTree = query('problem/getOrganizationTree')
export const getposition = query('problem/getposition')
/**
 * Lists registered problems one by one, with each filter field optional.
 */
export const majorsList = query<Partial<typeof anyProblematic> & Paging, RegisteredProblem[]>('problem/majorsList')
/**
 * Returns ProblematicMaterial rows, not the RegisteredProblem rows of majorsList. Its
 * ProblematicFilter is used without Partial, so fields that type requires must be given.
 */
export const majorsSumList = query<ProblematicFilter & Paging, ProblematicMaterial[]>('problem/majorsSumList')
export const majorTestCommonList = query<object, { id: number; itemName: string }[]>('problem/majorTestCommonList')
export const problemBatchHandle = post('problem/problemBatchHandle')
export const problemCheck = post('problem/problemCheck')
export const problemComment = post('problem/problemComment')
export const problemDelete = post('problem/problemDelete')
export const problemDetail = query('problem/problemDetail')
export const problemInstitutionSimpleList = query('problem/problemInstitutionSimpleList')
export const problemList = query('problem/problemList')
export const problemNameList = query('problem/problemNameList')
export const problemReasonSimpleList = query('problem/problemReasonSimpleList')
export const problemStep = post('problem/problemStep')
export const problemUpdateStatus = post('problem/problemUpdateStatus')
/**
 * Takes the fields without an id, since the record doesn't exist yet. The update takes the same
 * fields plus the id, and the delete takes the id alone.
 */
export const purchaseProblemRecordAdd = post<MaterialProblemFields, null>('problem/purchaseProblemRecordAdd')
export const purchaseProblemRecordDelete = post<{ id: Id }, null>('problem/purchaseProblemRecordDelete')
export const purchaseProblemRecordUpdate = post<MaterialProblemFields & { id: Id }, null>(
  'problem/purchaseProblemRecordUpdate',
)
export const updateProblem = post('problem/updateProblem')
/**
 * Shares its name with a caller in the user module but asks a different path, so check the import
 * before changing either.
 */
export const userValue = query('problem/userValue')
export const waitAcceptList = query('problem/waitAcceptList')
