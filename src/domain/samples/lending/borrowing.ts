// Samples that the warehouse lends: what somebody asks for, what is handed out, and what has become of the pieces.
import type { FiledApplication } from '../../approvals/application'
import type { Id } from '../../id'
import type { Choice } from '../../options'
import { stateLabel, type StateLabel } from '../../states'
import type { SampleGarment } from '../garment'

export interface AppliedSamples {
  id: number
  applyCategoryId: number
  applyCategoryNum: string
  applySkuId: number
  applySkuCode: string
  applyNumber: number
  /** The remark. */
  detail: string
}

/** The pieces of one SKU that are handed out. */
export interface HandedOut {
  id: number
  extCategoryId: number
  extCategoryNum: string
  extSkuCode: string
  extNumber: number
}

/** With what has become of them. */
export interface LentSamples extends HandedOut {
  /** Known as sample garments. */
  generatedSampleQuantity: number
  /** Came back, or asked back by a return that is under review. */
  actualBackNumber: number
  /** Will not come back. */
  notReturnQuantity: number
  /** What a new return can ask back. */
  unBackNumber: number
}

export const backStatuses = { out: 0, partly: 1, back: 2 } as const
export const backStates: Record<string, StateLabel> = {
  [backStatuses.out]: stateLabel('未归还'),
  [backStatuses.partly]: stateLabel('部分归还'),
  [backStatuses.back]: stateLabel('全部归还'),
}

export interface Borrowing extends FiledApplication {
  applyReason: string
  /** The shop that they are for. */
  brandId: number | ''
  brand: string
  /** The day by which they are to come back. */
  returnDate: string
  /** One of `backStatuses`. */
  backStatus: Choice
  applyDetailList: AppliedSamples[]
  extList: LentSamples[]
}

/** What has been asked for beside what was handed out: the second line of a SKU has the second that was handed out. */
export function askedAndLent({ applyDetailList, extList }: Pick<Borrowing, 'applyDetailList' | 'extList'>) {
  const left = [...(extList ?? [])]
  return (applyDetailList ?? []).map((line) => {
    const place = left.findIndex(({ extSkuCode }) => extSkuCode === line.applySkuCode)
    const [lent] = place < 0 ? [] : left.splice(place, 1)
    return { ...line, lentNumber: lent?.extNumber || ('' as const) }
  })
}

/** Whether a lent garment is expected back. */
export const returnPlans = { kept: 0, open: -1 } as const

/** A garment as those see it who look after what is lent. */
export interface LentGarment extends SampleGarment {
  /** One of `returnPlans`. */
  backStatus: number
}

export const planState = ({ backStatus }: Pick<LentGarment, 'backStatus'>): StateLabel | undefined =>
  Number(backStatus) === returnPlans.kept ? stateLabel('不归还') : undefined

/** What the lent garments of a borrowing are searched by. */
export interface LentFilter {
  num: string
  sampleClothesNum: string
  brandId: Id
  /** One of `returnPlans`, or all. */
  backStatus: Choice
}
