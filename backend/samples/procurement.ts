// Goods that buyers have fetched from markets, with the style that they became and the order by which it was bought.
import * as api from '@/api/sampleApi'
import type { ProcurementFields, ProcurementRecord } from '@/domain/samples/procurement'
import { goneStyle, type Style } from '@/domain/styles/style'
import { brands } from '../brands'
import { pageOf } from '../records'
import { Refusal } from '../refusal'
import { isAmong } from '../search'
import { answer, demand, type Sent } from '../server'
import { styleClasses } from '../styles/styleClasses'
import { ordersOf } from '../styles/styleLists'
import { skus, styles } from '../styles/styles'
import { isWithin } from '../time'
import { purchaseSkus } from '../warehouse/purchases/purchases'
import { boughtReady } from '../warehouse/receipts/garmentReceipts'
import { bookings } from '../warehouse/stock/stock'
import { procurements, type KeptProcurement } from './outsideSamples'
import { periodOf } from './periods'

/**
 * An entry may stand without a style; then there is nothing to look up and row fills its columns
 * with blanks.
 */
const styleOf = ({ categoryId }: Pick<KeptProcurement, 'categoryId'>) =>
  categoryId ? styles.get(categoryId) : undefined

/**
 * Without an order the comparison is with undefined, which no line that belongs to an order meets,
 * so an entry not yet ordered has no lines and no receipts.
 */
const linesOf = (orderId?: number) => purchaseSkus.inOrder(({ purchaseOrderId }) => purchaseOrderId === orderId)

/** The newest order since the fetch; a style of the buyers' own is bought ready. */
const orderSince = (fetchTime: string, style: Style) =>
  ordersOf(style).find(({ type, createTime }) => boughtReady.includes(type) && createTime >= fetchTime)

/**
 * Joins an entry with its style, the order found for that style, and the bookings of that order's
 * lines. None of the order and receipt columns is stored: they are worked out anew for each
 * request.
 */
function row(record: KeptProcurement): ProcurementRecord {
  const style = styleOf(record)
  const order = style && orderSince(record.fetchTime, style)
  const lines = linesOf(order?.id).map(({ id }) => id)
  // Bookings that came from no purchase get 0 in place of a line id, so they match no line. The
  // first booking found gives deliveryTime and the last entryTime; with a single one both are the
  // same, with none both are blank.
  const receipts = bookings
    .inOrder(({ purchaseSkuId = 0 }) => lines.includes(purchaseSkuId))
    .map(({ createTime }) => createTime)
  // The record is spread first so that the columns below win: its optional categoryId becomes a
  // blank where there is no style.
  return {
    ...record,
    categoryId: style?.id ?? '',
    num: style?.categoryNum ?? '',
    name: style?.name ?? '',
    img: style?.img ?? '',
    brand: style ? brands.get(style.brandId).name : '',
    className: style ? styleClasses.get(style.classes.at(-1)!).name : '',
    purchaseOrderId: order?.id ?? '',
    orderId: order?.orderId ?? '',
    orderTime: order?.createTime ?? '',
    deliveryTime: receipts[0] ?? '',
    entryTime: receipts.at(-1) ?? '',
  }
}

answer(
  api.fetchGoodsRecordList,
  ({ periodId, brandIds, classIds, num = '', supplier = '', fetchNum = '', ...sent }) => {
    const { id } = periodOf(periodId, 'procurement')
    // Tests finished rows rather than records, since number, order time and receipt times exist
    // only there. With classIds sent, one matching class of the style is enough, and an entry
    // without a style drops out.
    const isFound = (record: ProcurementRecord) => {
      const style = record.categoryId ? styles.get(record.categoryId) : undefined
      return (
        record.num.includes(num) &&
        record.supplier.includes(supplier) &&
        record.fetchNum.includes(fetchNum) &&
        isAmong(brandIds, style?.brandId ?? '') &&
        (!classIds || !!style?.classes.some((each) => isAmong(classIds, each))) &&
        isWithin(record.fetchTime, sent.fetchTimeStart, sent.fetchTimeEnd) &&
        isWithin(record.orderTime, sent.orderTimeStart, sent.orderTimeEnd) &&
        isWithin(record.deliveryTime, sent.deliveryTimeStart, sent.deliveryTimeEnd) &&
        isWithin(record.entryTime, sent.entryTimeStart, sent.entryTimeEnd)
      )
    }
    // The inner periodId is the entry's own and hides the one that was sent. It is compared with
    // the id of the period that periodOf has checked.
    const rows = procurements.all(({ periodId }) => periodId === id).map(row)
    return pageOf(rows.filter(isFound), sent)
  },
  'marketProcurement',
)

/**
 * Turns the typed style number into a style's id for both adding and updating. The fields are
 * picked by name, so nothing else that was sent gets into the record.
 */
function fieldsIn({ num, ...sent }: Sent<ProcurementFields>, before?: KeptProcurement) {
  const { supplier, fetchNum, fetchTime, memo } = sent
  const own = before && styleOf(before)
  // If the number is unchanged, the entry keeps its style even when that is gone by now, so its
  // other fields can still be edited. A new number must belong to a style that is not gone.
  const style =
    own?.categoryNum === num
      ? own
      : styles.find(({ categoryNum, status }) => categoryNum === num && status !== goneStyle)
  // A blank number is allowed and means an entry without a style. On an update the undefined
  // categoryId then overwrites the old one and so undoes the link.
  if (num && !style) throw new Refusal('款式不存在')
  return { categoryId: style?.id, supplier, fetchNum, fetchTime, memo }
}

answer(
  api.fetchGoodsRecordAdd,
  ({ periodId, ...sent }, caller) => {
    demand(caller, 'marketProcurement') // factory sampling has a button of the same right
    procurements.add({ periodId: periodOf(periodId, 'procurement').id, ...fieldsIn(sent) })
  },
  'fetchGoodsRecordAdd',
)

answer(
  api.fetchGoodsRecordUpdate,
  ({ id, ...sent }) => {
    const record = procurements.get(id)
    // fieldsIn runs before anything is assigned, so a refused number leaves the record as it was.
    Object.assign(record, fieldsIn(sent, record))
  },
  'fetchGoodsRecordUpdate',
)

answer(api.fetchGoodsRecordDelete, ({ ids }) => procurements.remove(ids), 'fetchGoodsRecordDelete')

answer(
  api.findByPurchaseOrderId,
  ({ purchaseOrderId }) =>
    linesOf(Number(purchaseOrderId)).map(({ id, skuId, quantity }) => ({ id, code: skus.get(skuId).code, quantity })),
  'marketProcurement',
)
