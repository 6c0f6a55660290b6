/*
 * Declares the calls for problems and for feedback: reporting, following up, commenting, checking
 * and counting, along with the classes, steps, regulations and root causes that forms choose from.
 * It also passes on three calls for purchase problem records from the style materials, so pages
 * can import them from here. Names ending in `List` mostly answer arrays, and several of them take
 * paging fields beside their filter.
 */
import type { Id } from '@/domain/id'
import type { Feedback, FeedbackClass, FeedbackFilter, NewFeedback } from '@/domain/office/feedback'
import type {
  ListedProblem,
  Problem,
  ProblemCounts,
  ProblemFilter,
  ProblemStatus,
  SkuFacts,
} from '@/domain/office/problems/problem'
import type { ProblemComment } from '@/domain/office/problems/problemComment'
import type { NewProblem, ProblemFields } from '@/domain/office/problems/problemForm'
import type {
  NewProblemStep,
  ProblemClass,
  ProblemStep,
  Regulation,
  RegulationFields,
  RootCause,
} from '@/domain/office/problems/problemStep'
import type { Choice } from '@/domain/options'
import type { MaterialWarning } from '@/domain/styles/materials/materialProblem'
import type {
  anyProblematic,
  MaterialOption,
  ProblematicFilter,
  ProblematicMaterial,
  RegisteredProblem,
} from '@/domain/styles/materials/materialProblem'
import { get, type Paging, post, query, queryWhole } from '../action'

export {
  purchaseProblemRecordAdd,
  purchaseProblemRecordDelete,
  purchaseProblemRecordUpdate,
} from '../styles/styleMaterialApi/materials'

/**
 * The filter's own `feedbackUserId` is removed first, because intersecting two types for one key
 * would demand both at once. Three lists share this question: `feedbackdealList`, `feedbackList`
 * and `waitAcceptList`.
 */
type FeedbackQuery = Omit<FeedbackFilter, 'feedbackUserId'> & { feedbackUserId?: string } & Paging

export const majorsProblemNotifyList = get<{ templateIds: string }, MaterialWarning[]>(
  'purchaseProblemRecord/notifyList',
  { isShowLoading: true },
)
export const addProblem = post<NewProblem, null>('problem/addProblem')
/**
 * `attach` is required as a string on top of the regulation's own fields.
 */
export const addProblemInstitution = post<RegulationFields & { attach: string }, null>('problem/addProblemInstitution')
export const addProblemStep = post<NewProblemStep, null>('problem/addProblemStep')
export const akuall = query<{ skuCode: string } & Paging, { code: string }[]>('problem/akuall')
export const commentDetail = query<{ problemId: Id } & Paging, ProblemComment[]>('problem/commentDetail')
/**
 * The literal type lets no other status than 2 through.
 */
export const commentWithdraw = post<{ commentId: number; status: 2 }, null>('problem/commentWithdraw')
/**
 * Only these three filter fields take part and each may be missing, so `{}` is a valid question.
 */
export const countByType = query<
  Partial<Pick<ProblemFilter, 'followUserId' | 'createUser' | 'sourceOrgans'>>,
  ProblemCounts
>('problem/countByType')
/**
 * Accepting, dealing with and finishing feedback take an `ids` string, while deleting and
 * evaluating take one `id`.
 */
export const feedbackaccept = post<{ isAccept: 0 | 1; ids: string }, null>('problem/feedbackaccept')
export const feedbackAdd = post<NewFeedback, null>('problem/feedbackAdd')
export const feedbackClassList = queryWhole<{ name: string }, FeedbackClass[]>('problem/feedbackClassList')
/**
 * Needs a `result` text along with the status, which `feedbackfinish` does not.
 */
export const feedbackdeal = post<{ status: 0 | 1; ids: string; result: string }, null>('problem/feedbackdeal')
export const feedbackdealList = queryWhole<FeedbackQuery, Feedback[]>('problem/feedbackdealList')
export const feedbackDelete = post<{ id: Id }, null>('problem/feedbackDelete')
export const feedbackevaluate = post<{ id: Id; satisfyRate: number; evaluation: string }, null>(
  'problem/feedbackevaluate',
)
export const feedbackfinish = post<{ status: 0 | 1; ids: string }, null>('problem/feedbackfinish')
export const feedbackList = queryWhole<FeedbackQuery, Feedback[]>('problem/feedbackList')
export const feedbackReply = post('problem/feedbackReply')
export const findBySkuCode = query<{ skuCode: string } & Paging, { orderId: string }[]>('problem/findBySkuCode')
export const follow = post<
  {
    /**
     * All seven fields are required, so a follow-up that notifies nobody still has to give the
     * three notify fields as strings.
     */
    id: number
    status: Id
    result: string
    image: string
    notifyUserIds: string
    notifyMessage: string
    notifyImage: string
  },
  null
>('problem/follow')
/**
 * `problemNum` is a string: convert it before adding, or "2" and "3" make "23".
 */
export const getCategoryInfo = query<{ problemCategory: string }, { problemNum: string }[]>('problem/getCategoryInfo')
export const getImgNum = query<{ code: string }, SkuFacts[]>('problem/getImgNum')
export const getMajors = query<{ purchaseCode?: string; name?: string }, MaterialOption[]>('problem/getMajors', {
  rows: true,
})
/**
 * `office/assetApi.ts` exports the same name for another path, so the import decides which tree a
 * page gets.
 */
export const getOrganizationTree = query('problem/getOrganizationTree')
export const getposition = query<{ organId?: Id; organIds?: Id } & Paging, { id: number; name: string }[]>(
  'problem/getposition',
)
/**
 * Any part of the filter may be left out here, while `majorsSumList` takes its `ProblematicFilter`
 * as it stands.
 */
export const majorsList = query<Partial<typeof anyProblematic> & Paging, RegisteredProblem[]>('problem/majorsList')
export const majorsSumList = query<ProblematicFilter & Paging, ProblematicMaterial[]>('problem/majorsSumList')
export const majorTestCommonList = query<object, { id: number; itemName: string }[]>('problem/majorTestCommonList')
/**
 * Hands several problems to several people in one call; both groups are single strings, the
 * organisation is one id.
 */
export const problemBatchHandle = post<
  { handle: string; organId: Id; problemUserIds: string; problemIds: string },
  null
>('problem/problemBatchHandle')
export const problemCheck = post<{ checkStatus: 0 | 1; ids: Id }, null>('problem/problemCheck')
export const problemComment = post<
  { problemId: Id; content: string; image: string; sendMessage: number; userIds: string },
  null
>('problem/problemComment')
export const problemDelete = post<{ id: Id }, null>('problem/problemDelete')
/**
 * Passes the same `lists` as `problemList`; keep the two in step, so a problem has one shape in
 * the list and on its own page.
 */
export const problemDetail = query<{ id: Id }, Problem>('problem/problemDetail', {
  lists: ['img', 'detail'],
})
/**
 * Regulations, like the root causes of `problemReasonSimpleList`, are asked for by step, so the
 * step has to be known first.
 */
export const problemInstitutionSimpleList = query<{ stepId: Id } & Paging, Regulation[]>(
  'problem/problemInstitutionSimpleList',
)
export const problemList = queryWhole<ProblemFilter & Paging, ListedProblem[]>('problem/problemList', {
  lists: ['img', 'detail'],
})
export const problemNameList = query<{ showAll: 0 | 1; bizType?: Choice }, ProblemClass[]>('problem/problemNameList')
export const problemReasonSimpleList = query<{ stepId: Id } & Paging, RootCause[]>('problem/problemReasonSimpleList')
/**
 * Every field is optional, so steps can be asked for by step, organisation or position.
 */
export const problemStep = query<{ stepId?: Id; organId?: Id; organIds?: Id; positionId?: string }, ProblemStep[]>(
  'problem/problemStep',
)
/**
 * Changes the status alone; `updateProblem` sends the problem's form fields instead.
 */
export const problemUpdateStatus = post<{ id: Id; status: ProblemStatus }, null>('problem/problemUpdateStatus')
export const updateProblem = post<ProblemFields & { id: Id }, null>('problem/updateProblem')
export const userValue = query('problem/userValue')
export const waitAcceptList = queryWhole<FeedbackQuery, Feedback[]>('problem/waitAcceptList')
