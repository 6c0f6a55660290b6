// The stock of finished goods, of defects and of packaging, as lists and choices ask for it.
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { accAdd, sumBy } from '@/domain/arithmetic'
import { enabling } from '@/domain/states'
import { goodsFamilies, goodsKinds, type DefectKind } from '@/domain/warehouse/goods'
import type { PackagingStock, PackagingStockFilter, ProductStock, ProductStockFilter } from '@/domain/warehouse/stock'
import { takesOtherStock } from '../../readers'
import { pageOf, type Paging } from '../../records'
import { answer, type Sent } from '../../server'
import { listedPackaging, packagings } from '../../styles/materials/packaging'
import { classesFrom } from '../../styles/materials/packagingClasses'
import { thingOf } from '../things'
import { bookings, byGoods, comes, goods, lying, type Goods, type Lot } from './stock'

/**
 * Splits the lots by whether they have a position: 500 without one and 3000 with one give 500
 * incoming, 3000 shelved and 3500 in all.
 */
function figuresOf(lots: Lot[]) {
  const incoming = lots.filter(({ depotDetailId }) => !depotDetailId)
  const shelved = lots.filter(({ depotDetailId }) => depotDetailId)
  return { incoming: sumBy(incoming, 'quantity'), shelved: sumBy(shelved, 'quantity'), all: sumBy(lots, 'quantity') }
}

/** Whether some of it has come in for an order. */
const cameFor = (goodsStockId: number, orderId = '') =>
  !orderId ||
  !!bookings.find((each) => {
    // One and the same booking must name the order and bring in these goods; goods going out for
    // an order do not count. Part of an order number is enough.
    return (
      !!each.orderId?.includes(orderId) &&
      each.changes.some((change) => change.goodsStockId === goodsStockId && comes(change))
    )
  })

/**
 * Here number is the incoming part alone and shelvesNumber what lies on positions; the two never
 * overlap, so available may add them.
 */
function productStock({ id, refId }: Goods, lots: Lot[]): ProductStock {
  const { img, categoryNum, code, unit } = thingOf(id)
  const { incoming, shelved } = figuresOf(lots)
  // The code of the thing is told as num, which is also what the num filter compares.
  const thing = { id, refId, img, categoryNum: categoryNum!, num: code, unit }
  return { ...thing, number: incoming, shelvesNumber: shelved, lockNumber: 0 }
}

/**
 * For example, 120 incoming and 80 on positions make 200.
 */
const available = ({ number, shelvesNumber }: ProductStock) => accAdd(number, shelvesNumber)

/**
 * Starts from the stock items and not from the lots, so goods of which nothing is left are listed
 * too, unless notIncludeZero is '1'.
 */
function products(kinds: Goods['kind'][], filter: Sent<ProductStockFilter>) {
  const { num = '', categoryNum = '', orderId, availableStart, availableEnd, notIncludeZero } = filter
  // The stock is grouped once and then asked for each item, instead of being searched again for
  // every row.
  const lots = byGoods(lying({}))
  return goods
    .all(
      ({ id, depotType, kind }) => depotType === goodsFamilies.garments && kinds.includes(kind) && cameFor(id, orderId),
    )
    .map((item) => productStock(item, lots(item.id)))
    .filter((each) => each.num.includes(num) && each.categoryNum.includes(categoryNum))
    .filter((each) => available(each) >= Number(availableStart || 0))
    .filter((each) => available(each) <= Number(availableEnd || Infinity))
    .filter((each) => notIncludeZero !== '1' || available(each))
}

// Sound garments only; defects have their own list below, with a row for each SKU.
answer(stock.goodsStockProductList, (sent) => pageOf(products([goodsKinds.sound], sent), sent), [
  'productStock',
  ...takesOtherStock,
])

// The three fields taken out here apply to a SKU as a whole. Left in sent, notIncludeZero would
// reach products and drop a kind with 0 from the details.
answer(
  stock.inferiorProductList,
  ({ totalStart, totalEnd, notIncludeZero, ...sent }) => {
    const found = products([goodsKinds.sampleDefects, goodsKinds.tailDefects], sent)
    // Gathers both kinds of defect under their SKU: 0 sample defects and 5 tail defects give one
    // row with two details and a total of 5.
    const rows = [...new Set(found.map(({ refId }) => refId))].map((skuId) => {
      const own = found.filter(({ refId }) => refId === skuId)
      // The first entry speaks for the SKU. There is one, because the ids were taken from the same
      // list.
      const { img, categoryNum, num, unit } = own[0]
      const detailList = own.map(({ id, number, shelvesNumber }) => {
        return { id, type: goods.get(id).kind as DefectKind, number, shelvesNumber }
      })
      // The total travels beside the row for the filter and is left out of the answer.
      return { total: sumBy(own, available), row: { img, categoryNum, num, unit, detailList } }
    })
    // Without limits everything from 0 upwards fits.
    const fits = ({ total }: { total: number }) =>
      total >= Number(totalStart || 0) && total <= Number(totalEnd || Infinity) && (notIncludeZero !== '1' || total > 0)
    // The filter runs before paging, so pages are cut from the rows that remain.
    return pageOf(
      rows.filter(fits).map(({ row }) => row),
      sent,
    )
  },
  'productStock',
)

/** What an out order may take: of each SKU all that is there. */
const toChoose =
  (kind: Goods['kind']) =>
  ({ categoryNum, ...paging }: { categoryNum: string } & Paging) =>
    pageOf(
      products([kind], { categoryNum, notIncludeZero: '1' }).map((each) => ({ ...each, number: available(each) })),
      paging,
    )

// The three choices differ in the kind of goods alone. Their number is incoming and shelved
// together, unlike in the stock list, where it is the incoming part.
answer(depot.productListStock, toChoose(goodsKinds.sound), 'productCheckout')
answer(depot.productInferiorListStock, toChoose(goodsKinds.sampleDefects), 'productCheckout')
answer(depot.productWeibuListStock, toChoose(goodsKinds.tailDefects), 'productCheckout')

/**
 * Name, class and unit come from the packaging that refId points to, the quantities from the lots.
 */
function packagingStock({ id, refId }: Goods, lots: Lot[]): PackagingStock {
  const { name, img, type, classId, className, brandNameList, unit } = listedPackaging(packagings.get(refId))
  // The same three figures as for garments under other names; useableNumber already is the sum of
  // the other two.
  const { incoming: number, shelved: shelveNumber, all: useableNumber } = figuresOf(lots)
  const thing = { id, refId, name, img, type, classId, className, brandNameList, unit }
  return { ...thing, number, shelveNumber, useableNumber }
}

/**
 * A ticked box may arrive as '1' or as 'true'; anything else counts as not ticked.
 */
const isTicked = (sent?: string) => sent === '1' || sent === 'true'

/**
 * The filters that are not picked out stay in sent, among them the flag for hiding goods with no
 * stock.
 */
function packagingStocks({ refId, name = '', materialType, classId, orderId, ...sent }: Sent<PackagingStockFilter>) {
  const lots = byGoods(lying({}))
  // Items without lots are kept at this point, so packaging that has run out is listed unless the
  // flag hides it.
  return goods
    .all(({ id, depotType }) => depotType === goodsFamilies.packaging && cameFor(id, orderId))
    .map((item) => packagingStock(item, lots(item.id)))
    .filter((each) => (!refId || each.refId === Number(refId)) && each.name.includes(name))
    .filter(
      (each) =>
        (!materialType || each.type === Number(materialType)) &&
        (!classId || classesFrom(Number(classId)).includes(each.classId)),
    )
    .filter((each) => !isTicked(sent.notIncludeZeroCheck) || each.useableNumber)
}

// Two calls give the same list and differ in who may ask for it.
answer(stock.stockMaterialList, (sent) => pageOf(packagingStocks(sent), sent), 'packingStock')
answer(depot.stockMaterialList, (sent) => pageOf(packagingStocks(sent), sent), [
  ...takesOtherStock,
  'inferiorWeibuEntry',
  'goodsStockDepotMaterialInfo',
  'majorsOut',
  'materielCheckout',
  'inferiorSampleEntry',
])

// The name goes by templateName in both directions, in the request and in the answer. There is no
// paging, and packaging without stock is included.
answer(
  depot.goodsStockListMaterialGoods,
  ({ templateName: name, refId }) =>
    packagingStocks({ name, refId }).map(({ id, name: templateName, unit }) => ({ id, templateName, unit })),
  'goodsStockListDepots',
)

/** Packaging that can come in, whether there is some or not. */
answer(
  stock.materialCommonList,
  ({ name = '', supplier: classId, type, brandId, ...paging }) =>
    pageOf(
      packagings
        .all(
          (each) => each.isEnable === enabling.on && each.name.includes(name) && (!type || each.type === Number(type)),
        )
        .filter((each) => !classId || classesFrom(Number(classId)).includes(each.classId))
        .filter((each) => !brandId || each.brandId.split(',').includes(brandId))
        .map(listedPackaging),
      paging,
    ),
  'otherStockAddBag',
)
