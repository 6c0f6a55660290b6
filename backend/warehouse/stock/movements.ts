// The ledger of the whole stock, as the reports add it up.
import * as depot from '@/api/warehouse/depotApi'
import type { PermissionCode } from '@/config/functions'
import { sumBy } from '@/domain/arithmetic'
import { isAmong } from '@/domain/options'
import { ownStock } from '@/domain/partners/supplier'
import { goodsFamilies, type GoodsFamily } from '@/domain/warehouse/goods'
import { issueTypes, receiptTypes, type Movement, type MovementFilter } from '@/domain/warehouse/movements'
import { inspectionOf } from '../../deliveries/deliveries'
import { nameOf } from '../../people/accounts'
import { pageOf, type Paging } from '../../records'
import { answer, type Sent } from '../../server'
import { materials } from '../../styles/materials/materials'
import { classesFrom } from '../../styles/materials/packagingClasses'
import { skus } from '../../styles/styles'
import { isWithin, latestFirst } from '../../time'
import { purchaseOrders } from '../purchases/purchases'
import { thingOf } from '../things'
import { stripChange } from './ledger'
import { bookings, goods, type Booking } from './stock'

/**
 * Turns bookings into report rows, one for each of the goods a booking changed, and adds them up.
 * found filters first by what a booking itself tells, then by the goods, lets movement build the
 * rows, and last filters by texts of the finished row. rows cuts a page from that result, while
 * the totals add up the same result whole, so a sum covers all pages of its list. Locks are left
 * out of the figures.
 */
function movement(booking: Booking, goodsStockId: number) {
  const { type, createTime, userName, orderId = '', categoryNum = '', entryBillNum = '', outOrderNum = '' } = booking
  const changes = booking.changes.filter((lot) => lot.goodsStockId === goodsStockId && !lot.lockedFor)
  const { code, className, img, unit, skuId, categoryNum: style = '' } = thingOf(goodsStockId)
  // Signs are kept: what was added counts above 0, what was taken below, and a receipt of rolls of
  // 92 and 88 gives 180.
  const number = sumBy(changes, 'quantity')
  const { opeDesc = '', flowId, registerUser } = booking
  return {
    createTime,
    userName,
    username: userName,
    createUser: userName,
    type,
    orderId,
    categoryNum: categoryNum || style,
    num: categoryNum || style,
    templateName: code,
    code,
    className,
    img,
    entryNum: entryBillNum,
    billNum: entryBillNum,
    outOrderNum,
    outNum: outOrderNum,
    unit,
    number,
    stripNumber: stripChange(changes, booking),
    memo: opeDesc,
    opeDesc,
    registerUser: nameOf(registerUser),
    flowId: flowId && inspectionOf(flowId)?.id,
    purchaseOrderId: purchaseOrders.find((order) => order.orderId === orderId)?.id,
    skuId,
    categoryId: skuId && skus.get(skuId).categoryId,
  } satisfies Movement
}

/** Ids as people's names, which are what bookings keep. */
const namesOf = (ids = '') =>
  ids
    .split(',')
    .filter(Boolean)
    .map((id) => nameOf(Number(id)))

function found(family: GoodsFamily, types: number[], filter: Sent<MovementFilter>) {
  const { orderId = '', part, majorType, supplier, classIds, type } = filter
  // Either field may carry the style; an empty text falls through to the other and at last matches
  // all rows.
  const categoryNum = filter.categoryNum || filter.num || ''
  // Own stock chosen as supplier asks for rows without an order, so isThing passes over the
  // supplier and the filter on orderId below does the work.
  const isUnordered = Number(supplier) === ownStock.id
  const people = namesOf(filter.createUser || filter.createUserIds)
  // Only the first name is used; without one, checker is undefined and its filter lets all rows
  // through.
  const [checker] = namesOf(filter.registerUser)
  const classes = classIds ? classesFrom(Number(classIds)) : undefined
  // A thing may have several parts joined by commas, and one equal to the part sought is enough.
  const isThing = (id: number) => {
    const { depotType, refId } = goods.get(id)
    if (depotType !== family) return false
    const thing = thingOf(id)
    return (
      thing.code.includes(filter.templateName || filter.code || '') &&
      (!part || !!thing.part?.split(',').includes(part)) &&
      (!majorType || thing.type === Number(majorType)) &&
      (!supplier || isUnordered || materials.get(refId).supplier === Number(supplier)) &&
      (!classes || classes.includes(thing.classId!))
    )
  }
  // filter makes new arrays, so the sort leaves the order of the ledger alone. The order, style
  // and bill filters follow the split into rows because movement fills missing numbers with '' and
  // a missing style from the goods.
  return bookings
    .all((booking) => types.includes(booking.type) && isAmong(type, booking.type))
    .filter(({ createTime }) => isWithin(createTime, filter.createTimeStart, filter.createTimeEnd))
    .filter(({ createTime }) => isWithin(createTime, filter.createStartTime, filter.createEndTime))
    .filter(({ userName }) => !people.length || people.includes(userName))
    .sort(latestFirst)
    .flatMap((booking) => {
      // Several lots of a booking can be of the same goods: rolls of 92 and 88 make one row of
      // 180, where going by changes would give that row twice.
      const things = new Set(booking.changes.map(({ goodsStockId }) => goodsStockId))
      return [...things].filter(isThing).map((id) => movement(booking, id))
    })
    .filter((each) => !isUnordered || !each.orderId)
    .filter((each) => each.orderId.includes(orderId) && each.categoryNum.includes(categoryNum))
    .filter((each) => each.billNum.includes(filter.billNum ?? ''))
    .filter((each) => each.outOrderNum.includes(filter.outOrderId || filter.outNum || ''))
    .filter((each) => !checker || each.registerUser === checker)
}

type Query = Sent<MovementFilter> & Paging

const rows = (family: GoodsFamily, types: number[]) => (sent: Query) => pageOf(found(family, types, sent), sent)

const total = (movements: Movement[]) => sumBy(movements, 'number')

const totalOf = (family: GoodsFamily, types: number[]) => (sent: Query) => total(found(family, types, sent))

/**
 * Each line ties an action to one family, the booking types it covers and the right it needs.
 * satisfies checks the lines but keeps each action's own type for answer.
 */
const reports = [
  [depot.majorStoreStatistic, goodsFamilies.materials, receiptTypes, 'goodsStockMajorStoreStatistic'],
  [depot.majorOutStatisticList, goodsFamilies.materials, issueTypes, 'goodsStockDetailMajorOutStatisticList'],
  [depot.materialEntryList, goodsFamilies.packaging, receiptTypes, 'goodsStockDetailMaterialEntryList'],
  [depot.materialOutStatisticList, goodsFamilies.packaging, issueTypes, 'goodsStockDetailMaterialOutStatisticList'],
  [depot.mobileProductEntryt, goodsFamilies.garments, receiptTypes, 'stockProductEntryList'],
  [depot.productOutStat, goodsFamilies.garments, issueTypes, 'productStockOutStat'],
] satisfies [unknown, GoodsFamily, number[], PermissionCode][]

for (const [action, family, types, right] of reports) answer(action, rows(family, types), right)

// Totals need the same right as the list they add up.
answer(depot.materialEntrySum, totalOf(goodsFamilies.packaging, receiptTypes), 'goodsStockDetailMaterialEntryList')
answer(
  depot.materialOutStatistic,
  totalOf(goodsFamilies.packaging, issueTypes),
  'goodsStockDetailMaterialOutStatisticList',
)
answer(depot.productOutStatSum, totalOf(goodsFamilies.garments, issueTypes), 'productStockOutStat')
answer(
  depot.majorOutStatistic,
  (sent) => {
    // found runs once for both sums, so they cover the same rows.
    const movements = found(goodsFamilies.materials, issueTypes, sent)
    return { number: total(movements), stripNumber: sumBy(movements, 'stripNumber') }
  },
  'goodsStockDetailMajorOutStatisticList',
)
