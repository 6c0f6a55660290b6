// Lent samples on their way back: how many of which, and which pieces the warehouse has counted in.
import type { FiledApplication } from '../../approvals/application'
import { sumBy } from '../../arithmetic'
import { faultsInLines, type Faults } from '../../faults'
import { isPositiveWhole } from '../../numberRules'
import type { LentSamples } from './borrowing'

export interface ReturnedSamples {
  id: number
  applyCategoryId: number
  applyCategoryNum: string
  applySkuCode: string
  applyNumber: number
  /** Pieces that the warehouse has confirmed. */
  extNumber: number
}

export interface SampleReturn extends FiledApplication {
  applyReason: string
  brandId: number | ''
  /** The borrowing. */
  refId: number
  applyDetailList: ReturnedSamples[]
}

/** A single garment that is on its way back. */
export interface ReturnedPiece {
  /** Its line. */
  id: number
  sampleClothesId: number
  sampleNum: string
  categoryNum: string
  color: string
  size: string
  skuCode: string
  /** Who has it. */
  currentUser: string
}

export interface SampleToReturn {
  categoryId: number
  categoryNum: string
  skuCode: string
  quantity: number | string
}

/**
 * The line that handed them out, how much of it can be returned, and where the rest is. In a copy it is the line of the
 * return that was copied.
 */
export type Returnable = Pick<LentSamples, 'id' | 'unBackNumber'> &
  Partial<Pick<LentSamples, 'extNumber' | 'actualBackNumber' | 'notReturnQuantity'>>

/** Everything that is still out. */
export const returnable = (lines?: readonly LentSamples[]): SampleToReturn[] =>
  (lines ?? [])
    .filter(({ unBackNumber }) => Number(unBackNumber) !== 0)
    .map((line) => ({
      categoryId: line.extCategoryId,
      categoryNum: line.extCategoryNum,
      skuCode: line.extSkuCode,
      quantity: line.unBackNumber,
    }))

export const returnedIn = (lines?: readonly Omit<ReturnedSamples, 'extNumber'>[]): SampleToReturn[] =>
  (lines ?? []).map((line) => ({
    categoryId: line.applyCategoryId,
    categoryNum: line.applyCategoryNum,
    skuCode: line.applySkuCode,
    quantity: line.applyNumber,
  }))

type SourceOf = (line: SampleToReturn) => Returnable | undefined

export const sentReturn = (lines: readonly SampleToReturn[], sourceOf: SourceOf) =>
  lines.map((line) => ({
    applySkuCode: line.skuCode,
    applyNumber: line.quantity,
    applyCategoryId: line.categoryId,
    id: sourceOf(line)?.id,
  }))

/** What was counted in, as the warehouse saves it. */
export const sentCounts = (lines: readonly ReturnedSamples[]) =>
  lines.map(({ applySkuCode, applyNumber, applyCategoryId, id, extNumber }) => ({
    applySkuCode,
    applyNumber,
    applyCategoryId,
    id,
    extSkuCode: applySkuCode,
    extNumber: extNumber || 0,
    extCategoryId: applyCategoryId,
  }))

export const toConfirm = ({ applyNumber, extNumber }: ReturnedSamples) => applyNumber - (extNumber || 0)

export function faultInReturned({ skuCode, quantity }: SampleToReturn, limit?: Omit<Returnable, 'id'>) {
  if (!isPositiveWhole(quantity)) return '数量必须为正整数'
  if (!limit || Number(quantity) <= limit.unBackNumber) return
  const { extNumber, actualBackNumber = 0, notReturnQuantity = 0, unBackNumber } = limit
  const counts =
    extNumber === undefined
      ? '' // a copy knows only how many its original was for
      : `借出总数量为【${extNumber}】件，已申请归还数量为【${actualBackNumber}】件，已设置不归还数量为【${notReturnQuantity}】件，`
  return `当前SKU【${skuCode}】${counts}目前可申请归还的数量为【${unBackNumber}】件！`
}

export const faultsInReturn = (applyReason: string, lines: readonly SampleToReturn[], sourceOf: SourceOf): Faults => ({
  applyReason: !applyReason && '请填写申请原因',
  lines: !sumBy(lines, 'quantity') && '申请数量不能为0',
  ...faultsInLines(lines, (line) => ({ quantity: faultInReturned(line, sourceOf(line)) })),
})
