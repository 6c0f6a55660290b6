// What becomes of a spot check: fines, handling, and what is done with the whole order's goods.
import type { Id } from '../../id'
import { allOr, isSameCode, type Choice, type Code } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import type { Upload } from '../../uploads'
import { spotCheckTypes, type EditedSpotCheck } from './spotCheck'

export const bulkStatuses = { open: 0, submitted: 2, handled: 3 } as const

export interface ListedSpotCheck extends EditedSpotCheck {
  /** The garment; what is wrong with it lies in `problemImg`. */
  img: string
  type: number
  className: string
  factoryName: string
  orderQuantity: number
  totalQuantity: number
  resultName: string
  username: string
  createTime: string
  /** Who had inspected the pieces first. */
  tailCheckUserName: string
  /** Codes of `handlings`, joined by ",". */
  dealResult: string
  fine: number | string
  massStatus: number
  /** Common codes, joined by ",", and what they say. */
  massDealResult: string
  massDealResultStr: string
  problemImg: Upload[]
}

const places: Record<number, string> = {
  [spotCheckTypes.receipt]: '收货抽检',
  [spotCheckTypes.inspection]: '质检抽检',
  [spotCheckTypes.patrol]: '巡逻抽检',
  [spotCheckTypes.batch]: '批量抽检',
}
export const placeOf = (type: Code) => places[Number(type)] ?? String(type ?? '')
export const placeChoices = Object.entries(places).map(([value, label]) => ({ value, label }))

export const handlings = [
  { value: 1, label: '扣款处理' },
  { value: 2, label: '警告处理' },
  { value: 3, label: '其他' },
]

export const bulkStates: Record<number, StateLabel> = {
  [bulkStatuses.open]: ['未提交', 'idle'],
  [bulkStatuses.submitted]: stateLabel('已提交'),
  [bulkStatuses.handled]: stateLabel('已处理'),
}
export const bulkState = (status: Code): StateLabel => bulkStates[Number(status)] ?? bulkStates[bulkStatuses.open]

export const isSubmitted = ({ massStatus }: Pick<ListedSpotCheck, 'massStatus'>) =>
  isSameCode(massStatus, bulkStatuses.submitted)

/** Why the submission of some can't be taken back. */
export function faultInWithdrawal(checks: readonly Pick<ListedSpotCheck, 'massStatus'>[]) {
  const wrong = checks.find((check) => !isSubmitted(check))
  if (!wrong) return
  return isSameCode(wrong.massStatus, bulkStatuses.handled) ? '已处理状态的数据不能点击取消提交' : '请选择已提交的数据'
}

/** What colleagues read about some checks. */
export const reminderText = (checks: readonly ListedSpotCheck[]) =>
  checks
    .map(
      ({ categoryNum, orderId, factoryName, code, resultName, massDealResultStr }) =>
        `${categoryNum}（${orderId}）${factoryName ?? ''}，${code}\n` +
        `问题：${resultName || '无问题'}\n处理方案：${massDealResultStr ?? ''}`,
    )
    .join('\n\n')

export const anySpotCheck = {
  num: '',
  orderId: '',
  categoryNum: '',
  deliveryNum: '',
  createTimeStart: '',
  createTimeEnd: '',
  purchaseTimeStart: '',
  purchaseTimeEnd: '',
  resultIds: '',
  userId: '',
  tailCheckUser: '',
  factoryId: '' as Id,
  classIds: '',
  problemRateStart: '',
  problemRateEnd: '',
  type: '',
  resultType: 0 as Choice,
  massStatus: '' as Choice,
  massDealResult: '',
  dealResult: '',
}

export const resultChoices = allOr([0, '有问题'], [2, '无问题'])
