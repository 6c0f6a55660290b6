// What the merchandiser searches his putting-outs by: as the fields hold it, and as it is sent.
import { accDiv } from '../../arithmetic'
import type { Id } from '../../id'
import type { Choice, CodeOf } from '../../options'
import type { openOrDone } from '../../states'

/** Stands among the tags for putting-outs without any. */
export const untagged = '未标记'

/** Days and pieces go from one figure to another. */
export const anyFollowedBatch = {
  orderId: '',
  categoryNum: '',
  outBatchNum: '',
  selfMerchandiser: '' as Id,
  factoryId: '' as Id,
  /** Codes of `openOrDone`: whether one of the orders was examined. */
  orderExamineStatus: '' as Choice,
  startTime: '',
  endTime: '',
  finishTimeStart: undefined as string | undefined,
  finishTimeEnd: undefined as string | undefined,
  /** How it stands by the day of its delivery, and by the day of its finishing: see `lateness` and `endLateness`. */
  isExpire: '' as Choice,
  endExpireStatus: undefined as Choice | undefined,
  differenceStart: '',
  differenceEnd: '',
  /** Typed as percent. */
  differencePercentageStart: '',
  differencePercentageEnd: '',
  expireDayStart: '',
  expireDayEnd: '',
  endExpireDaysStart: '',
  endExpireDaysEnd: '',
  expireRemainDayStart: '',
  expireRemainDayEnd: '',
  /** Joined by ",", as are the two below. */
  purchaseType: '',
  classIds: '',
  overdueBlame: '',
  osStatus: undefined as Choice | undefined,
  isNew: undefined as Choice | undefined,
  tags: [] as string[],
}

export const lateness = { inTime: 0, late: 1, deliveredLate: 2 } as const
export const endLateness = { inTime: 1, late: 2 } as const

type Typed = typeof anyFollowedBatch

type Percentage = 'differencePercentageStart' | 'differencePercentageEnd'

export interface FollowUpFilter extends Omit<Typed, 'tags' | Percentage>, Record<Percentage, Id> {
  completeStatus: CodeOf<typeof openOrDone>
  tagName?: string
  unTagged?: 1
  /** The members that the list wants to know. */
  queryColumn: string
}

const columns = [
  'outBatchNum,orderId,categoryNum,categoryImg,quantity,cutNum,overNum,accumulateQuantity,accumulateNumber',
  'storageQuantity,inferiorQuantity,returnQuantity,deliveryTotal,confirmedTotal,receivingNumber,undeliveredNumber',
  'stockNum,purchaseLastStepQualified,differencesNumber,osQty,notConfirm,notReturn,notSign,expireStatus',
  'endExpireStatus,craftNames,selfMerchandiserName,outBatchMemo,createUser,createTime,status',
].join()

/** Whoever looks for those without tags looks for no tag. */
export const chosenTags = (tags: string[]) => (tags.includes(untagged) ? [untagged] : tags)

/** The lower figure first, whichever was typed first. */
const inOrder = (...range: string[]) =>
  range.every(Boolean) ? range.sort((one, other) => Number(one) - Number(other)) : range

export function sentFollowUp<Query extends Typed>(
  { tags, ...typed }: Query,
  completeStatus: FollowUpFilter['completeStatus'],
) {
  const percentages = [typed.differencePercentageStart, typed.differencePercentageEnd]
  const [least, most] = percentages.every((each) => Number(each) > 0)
    ? percentages.map((each) => accDiv(each, 100))
    : ['', '']
  const [expireDayStart, expireDayEnd] = inOrder(typed.expireDayStart, typed.expireDayEnd)
  const [endExpireDaysStart, endExpireDaysEnd] = inOrder(typed.endExpireDaysStart, typed.endExpireDaysEnd)
  const [expireRemainDayStart, expireRemainDayEnd] = inOrder(typed.expireRemainDayStart, typed.expireRemainDayEnd)
  return {
    ...typed,
    differencePercentageStart: least,
    differencePercentageEnd: most,
    expireDayStart,
    expireDayEnd,
    endExpireDaysStart,
    endExpireDaysEnd,
    expireRemainDayStart,
    expireRemainDayEnd,
    purchaseType: typed.purchaseType.includes(',') ? '' : typed.purchaseType,
    completeStatus,
    queryColumn: columns,
    ...(tags.includes(untagged) ? { unTagged: 1 as const } : { tagName: tags.join() }),
  } satisfies FollowUpFilter
}
