// A sample of one SKU that somebody looks at closely.
import type { WayRow } from '../../approvals/notifyWays'
import type { Id } from '../../id'
import { isPositiveWhole } from '../../numberRules'
import { isSameCode, type Choice } from '../../options'
import { namedPictures, uploadsText, type Upload } from '../../uploads'

export const spotCheckTypes = { receipt: 0, inspection: 2, patrol: 4, batch: 6 } as const

/** Under no other problem. */
export const topLevel = -1

/** A kind of problem; the company's problems form one tree. */
export interface SpotCheckProblem {
  id: number
  name: string
  parentId: number
  sort: number
  child: SpotCheckProblem[]
}

export interface SpotCheckFields {
  id?: Id
  type?: Id
  deliveryFlowId?: Id
  qualityFlowId?: Id
  purchaseOrderId?: Id
  orderId?: string
  categoryId?: Id
  skuId?: Id
  quantity: Id
  /** A code of `spotCheckResults`. */
  resultType: Id
  problemQuantity: Id
  /** Ids and full names of the problems, joined by ","; -1 without any. */
  resultIds: Id
  resultDetail: string
  /** JSON: the pictures. */
  img: string
  problemDetail: string
  isSend: Id
  notifyUser: string
  notifyWay: string
  dingNotifyWay: string
}

/** A problem with the names that it lies under. */
export interface NamedProblem {
  id: number
  findName: string
}

/** All problems of a tree. A name that comes twice on the way down stands only where it is deepest. */
export const namedProblems = (
  problems: readonly SpotCheckProblem[],
  above: string[] = [],
): (SpotCheckProblem & NamedProblem)[] =>
  problems.flatMap((problem) => {
    const names = [...above.filter((name) => name !== problem.name), problem.name]
    return [{ ...problem, findName: names.join('/') }, ...namedProblems(problem.child ?? [], names)]
  })

/** What was found, while it is typed. */
export interface Finding {
  quantity: Id
  /** A code of `spotCheckResults`. */
  resultType: Choice
  problemQuantity: Id
  pictures: Upload[]
  problems: NamedProblem[]
  problemDetail: string
  isSend?: 1
  notifyUser: string
  notifyWay: string[]
}

export const spotCheckResults = { problems: 0, noProblems: 2 } as const

export const spotCheckResultOptions = [
  { value: spotCheckResults.problems, label: '有问题' },
  { value: spotCheckResults.noProblems, label: '没问题' },
]

const dingTalk = '6'

export const spotCheckWays: readonly WayRow[] = [
  {
    title: '系统显示',
    ways: [
      { value: '4', label: '个人消息列表' },
      { value: '0', label: '个人待办列表' },
      { value: '1', label: '右下角弹框' },
      { value: '2', label: '中间弹框' },
    ],
  },
  { title: '钉钉通知', ways: [{ value: dingTalk, label: '普通消息' }] },
]

export const newFinding = (): Finding => ({
  quantity: '',
  resultType: spotCheckResults.problems,
  problemQuantity: '',
  pictures: [],
  problems: [],
  problemDetail: '',
  notifyUser: '',
  notifyWay: ['4', '1', dingTalk],
})

export const hasProblems = ({ resultType }: { resultType: Id }) => isSameCode(resultType, spotCheckResults.problems)

export function faultsInFinding(finding: Finding, skuId: Id) {
  const { quantity, problemQuantity, pictures, problems } = finding
  const found = hasProblems(finding)
  return {
    quantity: !isPositiveWhole(quantity) && '抽检件数请输入正整数',
    skuId: !skuId && '请选择SKU编码',
    problemQuantity: found && !isPositiveWhole(problemQuantity) && '问题数量请输入正整数',
    pictures: found && !pictures.length && '选择有问题的时候，至少选一张图片',
    problems: found && !problems.length && '选择有问题的时候，至少选一个问题',
  }
}

export function sentFinding(finding: Finding) {
  const { pictures, problems, notifyWay, problemQuantity, ...others } = finding
  const found = hasProblems(finding)
  const isDingTalk = (way: string) => way === dingTalk
  return {
    ...others,
    isSend: (found && others.isSend) || '',
    problemDetail: found ? others.problemDetail : '',
    problemQuantity: problemQuantity || 0,
    resultIds: found ? problems.map(({ id }) => id).join() : -1,
    resultDetail: found ? problems.map(({ findName }) => findName).join() : '',
    img: uploadsText(pictures, 'id', 'path'),
    notifyWay: [...notifyWay.filter((way) => !isDingTalk(way)), ...notifyWay.filter(isDingTalk)].join(),
    dingNotifyWay: notifyWay.filter(isDingTalk).join(),
  } satisfies SpotCheckFields
}

/** A stored record, as it is opened to be edited. */
export interface EditedSpotCheck {
  id: number
  orderId: string
  deliveryNum: string
  categoryNum: string
  code: string
  outBatchId?: Id
  quantity: Id
  resultType: Id
  resultIds: Id
  problemQuantity: Id
  problemDetail?: string
  problemImg?: Upload[]
}

/** `all`: the company's problems. Those that are gone from there are left out. */
export const findingIn = (record: EditedSpotCheck, all: readonly NamedProblem[]): Finding => ({
  ...newFinding(),
  quantity: record.quantity,
  resultType: Number(record.resultType),
  problemQuantity: record.problemQuantity,
  pictures: namedPictures(record.problemImg),
  problems: String(record.resultIds ?? '')
    .split(',')
    .flatMap((key) => all.find(({ id }) => isSameCode(id, key)) ?? [])
    .map(({ id, findName }) => ({ id, findName })),
  problemDetail: record.problemDetail ?? '',
})
