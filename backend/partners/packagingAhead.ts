// Packaging that factories got ahead of their orders. It goes down with the pieces that they cut and deliver.
import * as api from '@/api/partners/processingFactoryApi'
import { accAdd, accSub, sumBy } from '@/domain/arithmetic'
import { isUnsigned } from '@/domain/numberRules'
import type { CutLine, PackagingAhead, StockedPurchase } from '@/domain/partners/factoryDebts'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { cut, stocked, type PieceEvent } from '../deliveries/figures'
import { figureIn } from '../formFields'
import { numbered, pageOf, Records } from '../records'
import { containing, isAmong } from '../search'
import { answer } from '../server'
import { listedPackaging, packagings } from '../styles/materials/packaging'
import { classesFrom } from '../styles/materials/packagingClasses'
import { skus, styles } from '../styles/styles'
import { isWithin } from '../time'
import { isIssued, issuedLots, orderOf, outLines } from '../warehouse/outOrders/outOrders'
import { purchaseOrders } from '../warehouse/purchases/purchases'
import { factoryNamed } from './factories'

/** What somebody has typed, as far as it differs from what the warehouse has issued. */
const corrections = new Records<{ id: number; factoryId: number; packagingId: number; quantity: number }>(() => [
  { factoryId: 2, packagingId: 1, quantity: 300 },
])

/**
 * Advance papers carry the factory themselves, without a way through a production order. The "!"
 * relies on each of them naming one.
 */
const issuedAhead = () =>
  outLines
    .inOrder((line) => isIssued(line) && orderOf(line).type === outTypes.advance)
    .map((line) => ({
      factoryId: orderOf(line).factoryId!,
      packagingId: line.refId,
      quantity: sumBy(issuedLots(line), 'quantity'),
    }))

/** By factory and packaging: "2-1". */
function givenAhead() {
  // Adds up issues and corrections under one key. If 200 of packaging 1 were issued to factory 2,
  // the correction of 300 above makes it 500. A pair that has nothing but a correction appears
  // too.
  const given = new Map<string, number>()
  for (const { factoryId, packagingId, quantity } of [...issuedAhead(), ...corrections.inOrder()]) {
    const id = `${factoryId}-${packagingId}`
    given.set(id, accAdd(given.get(id), quantity))
  }
  return given
}

/**
 * Undoes the key of givenAhead: "2-1" becomes [2, 1]. The same text travels as the row's id, so
 * the later calls find factory and packaging from it alone.
 */
const partsOf = (id: string) => id.split('-').map(Number) as [factoryId: number, packagingId: number]

/** The pieces that a factory packs in it: those of the packaging's brands. */
function packed(figure: typeof cut, id: string) {
  // The figure is either cut or stocked, asked for one factory. Events with quantity 0 are
  // dropped, and the rest must belong to a style whose brand is among the packaging's brands.
  const [factoryId, packagingId] = partsOf(id)
  const { brandId } = packagings.get(packagingId)
  return figure({ factoryId }).filter(
    ({ skuId, quantity }) => quantity && isAmong(brandId, styles.get(skus.get(skuId).categoryId).brandId),
  )
}

/**
 * The number is what was given, corrections included. Cut and stocked pieces are told beside it
 * and not taken off here.
 */
const asListed = ([id, number]: [string, number]): PackagingAhead => {
  const [factoryId, packagingId] = partsOf(id)
  const { name, brandNameList, className, type, unit, img } = listedPackaging(packagings.get(packagingId))
  return {
    id,
    factoryId,
    factoryName: factoryNamed(factoryId),
    templateName: name,
    brandName: brandNameList.join('、'),
    className,
    type,
    unit,
    number,
    cutNum: sumBy(packed(cut, id), 'quantity'),
    storeNum: sumBy(packed(stocked, id), 'quantity'),
    img,
  }
}

const right = 'factoryMaterialList'

answer(
  api.factoryMaterialList,
  ({ templateName = '', ...sent }) => {
    // Filters on the bare keys and sums. The rows, which need all cut and stocked events of a
    // factory, are then made for one page only. A chosen class also finds the classes that
    // classesFrom gives for it.
    const found = [...givenAhead()].reverse().filter(([id]) => {
      const [factoryId, packagingId] = partsOf(id)
      const { name, brandId, classId, type } = packagings.get(packagingId)
      return (
        isAmong(sent.factoryIds, factoryId) &&
        name.includes(templateName) &&
        (!sent.brandId || brandId.split(',').includes(sent.brandId)) &&
        (!sent.classId || classesFrom(Number(sent.classId)).includes(classId)) &&
        isAmong(sent.type, type)
      )
    })
    return pageOf(found, sent).map(asListed)
  },
  right,
)

answer(
  api.factoryMaterialUpdate,
  ({ id, number }) => {
    const [factoryId, packagingId] = partsOf(id)
    const typed = figureIn(number, isUnsigned.message, isUnsigned)
    // Stores the difference and not the typed number. With 500 given and 450 typed, -50 is added
    // and the sum becomes 450. What the warehouse issues afterwards comes on top, and earlier
    // corrections stay in the records.
    corrections.add({ factoryId, packagingId, quantity: accSub(typed, givenAhead().get(id)) })
  },
  right,
)

const named = ({ purchaseOrderId, factoryId }: PieceEvent) => {
  const { orderId, categoryNum } = purchaseOrders.get(purchaseOrderId)
  return { factoryName: factoryNamed(factoryId), orderId, categoryNum }
}

/**
 * The filter in packed makes a new array, so reversing it here leaves the order of the figures
 * themselves alone.
 */
const cutLines = (id: string) =>
  packed(cut, id)
    .reverse()
    .map((event): CutLine => {
      const { outBatchId, skuId, createTime, quantity } = event
      const outBatchNum = numbered('WF', outBatchId)
      return { id: `${outBatchId}-${skuId}`, ...named(event), createTime, outBatchNum, cutNum: quantity }
    })

answer(
  api.outBatchSkuBatchList,
  ({ id, ...sent }) =>
    pageOf(
      cutLines(id)
        .filter(containing(sent, 'orderId', 'categoryNum', 'outBatchNum'))
        .filter(({ createTime }) => isWithin(createTime, sent.startTime, sent.endTime)),
      sent,
    ),
  right,
)
// Takes nothing but the id, so the sum covers all pieces whatever the list beside it is searched
// for. It equals cutNum in the main list.
answer(api.outBatchSkuBatchSum, ({ id }) => sumBy(packed(cut, id), 'quantity'), right)

function stockedPurchases(id: string) {
  const events = packed(stocked, id)
  // The Set keeps each purchase order once, in the order of its first event; reversed, the one
  // that turned up last leads.
  return [...new Set(events.map(({ purchaseOrderId }) => purchaseOrderId))].reverse().map((purchaseOrderId) => {
    const own = events.filter((event) => event.purchaseOrderId === purchaseOrderId)
    // There is at least one event, because the order ids were taken from these events, and all of
    // them are of one factory, so the first can name the row. Two events of 40 and 60 make one row
    // with 100.
    return { id: purchaseOrderId, ...named(own[0]), storeNum: sumBy(own, 'quantity') } satisfies StockedPurchase
  })
}

answer(
  api.jstPurchaseOrderList,
  ({ id, ...sent }) => pageOf(stockedPurchases(id).filter(containing(sent, 'orderId', 'categoryNum')), sent),
  right,
)
answer(api.jstPurchaseOrderSum, ({ id }) => sumBy(packed(stocked, id), 'quantity'), right)
