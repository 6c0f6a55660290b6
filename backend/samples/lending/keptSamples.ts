// Lent samples that the warehouse no longer expects back.
import { notReturnDetailList, notReturnStatList, notReturnStatSum } from '@/api/approvals/applicationApi'
import { sumBy } from '@/domain/arithmetic'
import type { anyKept, KeptStatistic } from '@/domain/samples/lending/statistics'
import { applicationOf } from '../../approvals/applications'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { pageOf } from '../../records'
import { isInRange } from '../../search'
import { answer, type Sent } from '../../server'
import { styles } from '../../styles/styles'
import { garmentRow, holderPlace, person } from '../garments'
import { shopOf } from './borrowings'
import { countsOf, garmentsOf, lentLinesOf } from './pieces'
import { borrowingsFor, isOnDays } from './statistics'

/**
 * Gives one row for each lent line with pieces given up, so a loan of several SKUs can appear
 * several times. List and sum both build on it and therefore agree on which rows count.
 */
function keptSamples(sent: Partial<Sent<typeof anyKept>>, caller: Caller) {
  const { brandId, applyCategoryNum = '', createTimeStart, createTimeEnd } = sent
  // borrowingsFor decides which loans the caller gets; the filters here only narrow that down. An
  // empty or zero brandId means all brands.
  const rows = borrowingsFor(sent, caller)
    .filter(
      (each) =>
        (!brandId || each.brandId === Number(brandId)) && isOnDays(each.createTime, createTimeStart, createTimeEnd),
    )
    .flatMap((application): KeptStatistic[] => {
      const { id, userId, createTime, fields } = application
      return lentLinesOf(application).map((line) => ({
        id,
        createUserName: nameOf(userId),
        createUserOrgan: holderPlace(person(userId)),
        brand: shopOf(application).brand,
        applyReason: fields.applyReason,
        createTime,
        applyCategoryNum: line.extCategoryNum,
        img: [{ url: styles.get(line.extCategoryId).img }],
        skuCode: line.extSkuCode,
        outStockQuantity: line.extNumber,
        notReturnQuantity: countsOf(line).notReturnQuantity,
      }))
    })
  // Filtered after the rows are built, since the quantity is worked out per line. The default
  // empty applyCategoryNum is contained in any string and so lets all rows through.
  return rows.filter(
    (row) =>
      row.notReturnQuantity > 0 &&
      row.applyCategoryNum.includes(applyCategoryNum) &&
      isInRange(row.notReturnQuantity, sent.notReturnQuantityMin, sent.notReturnQuantityMax),
  )
}

answer(notReturnStatList, (sent, caller) => pageOf(keptSamples(sent, caller), sent), 'sampleClothesApply')
// Adds up the unpaged rows, so the total covers the whole result and not just the page on show.
answer(
  notReturnStatSum,
  (sent, caller) => ({ notReturn: sumBy(keptSamples(sent, caller), 'notReturnQuantity') }),
  'sampleClothesApply',
)

/** Of one SKU: in one borrowing, or in all that the caller sees. */
answer(
  notReturnDetailList,
  ({ applyId, skuCode, isQueryAll, categoryNum = '', sampleClothesCode = '', ...paging }, caller) => {
    // Asking for everybody's is not enough: without the right, the query is passed on with '0' and
    // borrowingsFor narrows it accordingly.
    const everybodys = caller.may('isQueryAll') ? '1' : '0'
    // Only the string '1' spans several borrowings; anything else looks up the one application by
    // applyId, on behalf of the caller.
    const borrowings =
      isQueryAll === '1' ? borrowingsFor({ isQueryAll: everybodys }, caller) : [applicationOf({ id: applyId }, caller)]
    const rows = borrowings
      .flatMap(lentLinesOf)
      .filter(({ extSkuCode }) => extSkuCode === skuCode)
      .flatMap(garmentsOf)
      .flatMap((garment) => {
        const { sampleNum, img, categoryNum: num, color, size } = garmentRow(garment)
        // A garment still expected back has no notBack, so the reason is undefined and the garment
        // yields no row. An empty reason has the same effect.
        const { reason, img: notBackImgList } = garment.notBack ?? {}
        return reason
          ? [{ sampleClothesCode: sampleNum, img, categoryNum: num, color, size, reason, notBackImgList }]
          : []
      })
      .filter((row) => row.categoryNum.includes(categoryNum) && row.sampleClothesCode.includes(sampleClothesCode))
    // Pages are cut last, so both search texts apply to the whole result.
    return pageOf(rows, paging)
  },
  'sampleClothesApply',
)
