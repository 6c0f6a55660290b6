// Sample garments that are lent: each piece has to be known before its application can be agreed to.
import { generate } from '@/api/applicationApi'
import { notGenerateList } from '@/api/reviewApi'
import { applicationType } from '@/domain/approvals/application'
import { answer, byRecord } from '../server'
import { applicationOf, kinds, type StoredApplication } from './applications'
import { placeOf } from './process'

interface LentLine {
  extCategoryNum: string
  extSkuCode: string
  extNumber: number
  generatedSampleQuantity: number
}

/**
 * A line is short as long as fewer pieces are generated than are lent: 5 lent with 2 generated
 * leaves 3, while 5 with 5 leaves 0 and is dropped. An empty list has nothing missing.
 */
const missingPieces = ({ fields }: StoredApplication) =>
  (fields.extList as LentLine[])
    .map((line) => ({ skuCode: line.extSkuCode, quantity: line.extNumber - line.generatedSampleQuantity }))
    .filter(({ quantity }) => quantity > 0)

const rights = {
  file: ['sampleClothesApply'],
  revoke: 'cancelReimbursement',
  relaunch: 'reimbursementRelaunch',
  everybody: 'sampleClothesDisplay',
} as const

// Registered without `missing`, so the check for generated pieces belongs to borrowing alone.
kinds[applicationType.returning] = { rights }

kinds[applicationType.borrowing] = {
  rights,
  // The two lists are matched by position, not by a code, so both must keep the same order. A line
  // without a counterpart shows an empty quantity.
  lines: ({ applyDetailList, extList }) =>
    applyDetailList.map(({ applyCategoryNum, applyNumber }: Record<string, any>, index: number) => ({
      categoryNum: applyCategoryNum,
      applyQuantity: applyNumber,
      outStockQuantity: extList[index]?.extNumber ?? '',
    })),
  missing: (application) => (missingPieces(application).length ? '请先生成样衣' : undefined),
}

answer(notGenerateList, ({ id }, caller) => missingPieces(applicationOf({ id }, caller)))

answer(
  generate,
  ({ id }, caller) => {
    const application = applicationOf({ id }, caller)
    // Its result is not used. It runs before any quantity is written, so if it throws, the lines
    // stay as they were.
    placeOf(application, caller)
    const lines: LentLine[] = application.fields.extList
    // Written into the same lines that `missingPieces` subtracts from: 5 lent and 5 generated
    // gives 0. Repeating the request changes nothing more.
    lines.forEach((line) => (line.generatedSampleQuantity = line.extNumber))
    return lines.map(({ extCategoryNum, extSkuCode, generatedSampleQuantity }) => ({
      extCategoryNum,
      extSkuCode,
      generatedSampleQuantity,
    }))
  },
  byRecord,
)
