// What is typed of a borrowing: the pieces that are asked for, and those that are handed out.
import { sumBy } from '../../arithmetic'
import { faultsInLines, type Faults } from '../../faults'
import { isPositiveWhole } from '../../numberRules'
import type { AppliedSamples, HandedOut } from './borrowing'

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
  today: string,
): Faults => ({
  applyReason: !applyReason && '请填写申请原因',
  brandId: !brandId && '请选择店铺',
  returnDate: (!returnDate && '请选择归还日期') || (returnDate.slice(0, 10) < today && '归还日期不能早于今天'),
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
