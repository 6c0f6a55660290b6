// Samples that the warehouse lends: what somebody asks for, what is handed out, and what has become of the pieces.
import type { FiledApplication } from '../approvals/application'
import { sumBy } from '../arithmetic'
import type { Id } from '../codes/scannedCode'
import { faultsInLines, type Faults } from '../faults'
import { isPositiveWhole } from '../numberRules'
import { stateLabel, type StateLabel } from '../states'
import type { SampleGarment } from './garment'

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

export const backStatuses = { out: '0', partly: '1', back: '2' } as const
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
  backStatus: string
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

/** Pieces of a SKU in a form. */
export interface SampleLine {
  /** Of a line that is stored and can still be changed. */
  id: number | ''
  categoryId: number | ''
  categoryNum: string
  skuId: number | ''
  skuCode: string
  quantity: string | number
}

export interface AskedLine extends SampleLine {
  detail: string
}

export const blankSampleLine: SampleLine = {
  id: '',
  categoryId: '',
  categoryNum: '',
  skuId: '',
  skuCode: '',
  quantity: '',
}
export const blankAskedLine: AskedLine = { ...blankSampleLine, detail: '' }

export const askedIn = (lines?: readonly AppliedSamples[]): AskedLine[] =>
  (lines ?? []).map((line) => ({
    id: '',
    categoryId: line.applyCategoryId,
    categoryNum: line.applyCategoryNum,
    skuId: line.applySkuId,
    skuCode: line.applySkuCode,
    quantity: line.applyNumber,
    detail: line.detail,
  }))

export const lentIn = (lines?: readonly HandedOut[]): SampleLine[] =>
  (lines ?? []).map((line) => ({
    id: line.id,
    categoryId: line.extCategoryId,
    categoryNum: line.extCategoryNum,
    skuId: '',
    skuCode: line.extSkuCode,
    quantity: line.extNumber,
  }))

export interface TypedBorrowing {
  applyReason: string
  brandId: number | ''
  returnDate: string
  asked: AskedLine[]
  lent: SampleLine[]
}

export const piecesOf = (lines: readonly Pick<SampleLine, 'quantity'>[]) => sumBy(lines, 'quantity')

const withSku = (lines: readonly SampleLine[], skuCode: string) => lines.filter((line) => line.skuCode === skuCode)

/** What is stored of a line's SKU, also where the answer to that got lost. */
export const handedOutOf = <Stored extends HandedOut>({ skuCode }: SampleLine, filed?: readonly Stored[]) =>
  filed?.find(({ extSkuCode }) => extSkuCode === skuCode)

/** Lines as they are sent. What is handed out of one SKU goes as one line. */
export const sentAsked = (lines: readonly AskedLine[]) =>
  lines.map((line) => ({
    applySkuCode: line.skuCode,
    applyNumber: line.quantity,
    applyCategoryId: line.categoryId,
    detail: line.detail,
    id: line.id,
  }))

export const sentLent = (lines: readonly SampleLine[], filed: readonly HandedOut[] = []) =>
  lines
    .filter((line) => withSku(lines, line.skuCode)[0] === line)
    .map((line) => ({
      extSkuCode: line.skuCode,
      extNumber: piecesOf(withSku(lines, line.skuCode)),
      extCategoryId: line.categoryId,
      id: line.id || (handedOutOf(line, filed)?.id ?? ''),
    }))

/** Answers nothing as long as the stock is not known. */
type StockOf = (line: AskedLine) => number | undefined

export const faultsInBorrowing = (
  { applyReason, brandId, returnDate, asked, lent }: TypedBorrowing,
  stockOf: StockOf,
): Faults => ({
  applyReason: !applyReason && '请填写申请原因',
  brandId: !brandId && '请选择店铺',
  returnDate: !returnDate && '请选择归还日期',
  lines: !asked.length && '请添加申请明细',
  ...faultsInLines(asked, (line) => ({
    skuCode: !line.skuCode && '请选择sku编码',
    quantity:
      (line.quantity === '' && '请填写数量') ||
      (!isPositiveWhole(line.quantity) && '数量必须为正整数') ||
      (Number(line.quantity) > (stockOf(line) ?? Infinity) && '填写的数量不可大于库存'),
  })),
  ...faultsInLent(lent, asked),
})

/** Those of what is handed out; what nobody has asked for is not. */
export const faultsInLent = (lent: readonly SampleLine[], asked: readonly SampleLine[]) =>
  faultsInLines(lent, ({ skuCode, quantity }) => ({
    lentSku: !skuCode && '请选择出库sku编码',
    lentQuantity:
      (Number(quantity) === 0 && '请填写出库数量') ||
      (!isPositiveWhole(quantity) && '下架数量必须为正整数') ||
      (piecesOf(withSku(lent, skuCode)) > piecesOf(withSku(asked, skuCode)) && '出库数量不能大于申请数量'),
  }))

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
  backStatus: string
}
