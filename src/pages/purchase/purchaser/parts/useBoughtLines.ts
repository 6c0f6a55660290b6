// Purchase lines with what they give, what was paid for them and what they cost last.
import type { Paging } from '@/api/action'
import {
  boughtNumStatistic,
  getPurchasedMajorPriceBySemiProduct,
  purchaserMajorDetailList,
  purchaserSemiProductDetailList,
} from '@/api/warehouse/materialPurchaseApi'
import { usePagedList } from '@/components/lists/usePagedList'
import { asId } from '@/domain/id'
import type { Choice } from '@/domain/options'
import { ownStock } from '@/domain/partners/supplier'
import type { BoughtLine, BoughtLineFilter } from '@/domain/warehouse/purchases/boughtLine'
import { allocatedTo, suggestedFor, withoutRepeats, yieldOf } from '@/domain/warehouse/purchases/boughtYield'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { dueQuantity } from '@/domain/warehouse/purchases/receipt'
import { existence } from '@/utils/permission'

/**
 * A function, so that each list gets its own object and its own part array, and the right to see
 * all lines is asked for when the list is made.
 */
const anyLine = () => ({
  orderId: '',
  categoryNum: '',
  templateName: '',
  brand: '',
  supplier: '',
  supplierClass: '',
  majorType: '' as Choice,
  part: [] as string[],
  detailStatus: '',
  isCommit: '' as Choice,
  detailEntryStatus: '',
  settlementType: '' as Choice,
  recordEffctStatus: 2,
  recordPayStatus: 2,
  uploadStatus: 2,
  recordEffctStartTime: '',
  recordEffctEndTime: '',
  allData: existence('purchaserOrderListAll'),
  examineStatus: true,
  examineStatusFinish: false,
  onlyPurchase: '0',
})

/**
 * Also the size of the groups that pagesOf cuts, so the lines of one server page stay together.
 */
const pageSize = 10

/**
 * A line as the lists show it. due, metres and garments are worked out from the line, while
 * boughtNum and lastPrice are looked up by withPayments and stay undefined where nothing was
 * found.
 */
export interface ShownLine extends BoughtLine {
  /** What should come into stock. */
  due: number
  /** Of spare material nobody knows what it makes. */
  metres?: number | ''
  garments?: number
  boughtNum?: number
  lastPrice?: number
}

export type LineSearch = ReturnType<typeof anyLine>

/**
 * Turns the form's values into what the server takes. Parts become one text with commas, a ticked
 * examineStatusFinish becomes 2 and an empty one ''. allData isn't sent itself: true gives
 * watchType 0, false gives 1.
 */
const asked = ({ allData, ...typed }: LineSearch): BoughtLineFilter => ({
  ...typed,
  part: typed.part.join(),
  examineStatus: typed.examineStatus ? 1 : '',
  examineStatusFinish: typed.examineStatusFinish ? 2 : '',
  watchType: allData ? 0 : 1,
})

/** Lines are shared out among those of their page, also where several pages are read anew as one. */
const pagesOf = (lines: BoughtLine[]) =>
  lines.flatMap((_line, place) => (place % pageSize ? [] : [lines.slice(place, place + pageSize)]))

/** The garments that lines are for decide what there was to buy. */
const figuresForOrders = (line: BoughtLine, _place: number, lines: BoughtLine[]) => {
  // lines has to be the whole page without repeats, since the share of one line depends on the
  // others.
  const count = allocatedTo(line, lines)
  return { ...line, ...yieldOf(line), count, suggestNum: suggestedFor(line, count) }
}

/**
 * dueQuantity reads quantity and strips, so the line's actualNum and stripNum are handed over
 * under those names. The line returned keeps its own fields and gains due.
 */
const figuresOfSpare = (line: BoughtLine) => ({
  ...line,
  due: dueQuantity({ ...line, quantity: line.actualNum, strips: line.stripNum }),
})

async function withPayments(lines: ShownLine[], purchaseType: number): Promise<ShownLine[]> {
  // An empty page needs neither request.
  if (!lines.length) return []
  const jsonStr = JSON.stringify(
    lines.map(({ purchaseOrderId, detailId }) => ({ purchaseOrderId, detailId, purchaseType })),
  )
  // Both are asked at once. Without prices the lines still show, as a failure there gives an empty
  // list; a failure of the payments fails the whole load.
  const [paid, prices] = await Promise.all([
    boughtNumStatistic({ jsonStr }),
    getPurchasedMajorPriceBySemiProduct({ templateIds: lines.map(({ templateId }) => templateId).join() }).catch(
      () => [],
    ),
  ])
  // The ids of payments go through asId because the comparison with the line's detailId is strict.
  // Lines from the firm's own stock get its fixed name in place of supplierName.
  return lines.map((line) => ({
    ...line,
    supplierName: Number(line.supplier) === ownStock.id ? ownStock.name : line.supplierName,
    boughtNum: paid.find(({ detailId }) => asId(detailId) === line.detailId)?.mainFinanceBill,
    lastPrice: prices.find(({ templateId }) => templateId === line.templateId)?.lastPurchasedPrice,
  }))
}

export function useBoughtLines(isForOrders: boolean) {
  async function load({ currentPage, pageSize, ...typed }: LineSearch & Paging) {
    // onlyPurchase is taken out here because only the request for orders sends it.
    const { onlyPurchase, ...sought } = asked(typed)
    const paging = { currentPage, pageSize }
    if (isForOrders) {
      const { data, total } = await purchaserSemiProductDetailList({ ...sought, onlyPurchase, ...paging })
      // When three pages are read as one, 25 lines are cut into 10, 10 and 5. Repeats are dropped
      // within each group before the figures are shared out, so the result matches reading page by
      // page.
      const lines = pagesOf(data).flatMap((page) => withoutRepeats(page).map(figuresForOrders))
      return { data: await withPayments(lines, purchaseKinds.ownProduction), total }
    }
    const { data, total } = await purchaserMajorDetailList({ ...sought, ...paging })
    // Lines of spare material are known by their id. It is copied to detailId, which withPayments
    // sends and matches by.
    const lines = data.map((line) => ({ ...figuresOfSpare(line), detailId: line.id }))
    return { data: await withPayments(lines, purchaseKinds.spareMaterials), total }
  }
  return usePagedList(load, { filter: anyLine(), pageSize })
}
