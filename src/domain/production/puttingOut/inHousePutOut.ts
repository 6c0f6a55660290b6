// A purchase order that is made in the company's own name: how many pieces its fabric allows, and the orders that the
// factories get for their parts of the work.
import { accAdd, accDiv, accSub, Mul, roundingFun, sumBy } from '../../arithmetic'
import { asId } from '../../id'
import { isSome } from '../../numberRules'
import { craftsOnly, stepTypes, type Stage } from '../order'
import { isCuttingOnly, stepsIn, type PutOutStep, type Share, type UsualRates } from './division'
import { piecePrice } from './outsourcedPutOut'
import { tickedCrafts, type CraftRow } from './putOutCrafts'
import type { PurchaseToPutOut, SentOrder, SkuToPutOut, UnsettledAmount } from './puttingOut'
import { coloursOf, type PutOutHead, type SkuRow } from './puttingOutForm'

type Fabrics = Pick<PurchaseToPutOut, 'categoryMajors' | 'doNumbers'>

const hasFabric = ({ categoryMajors }: Fabrics, color: string) =>
  !!categoryMajors?.some(({ supplierColor }) => supplierColor === color)

const ofColour = <Row extends { color: string }>(rows: Row[], color: string) =>
  rows.filter((row) => row.color === color)

/** How many pieces the fabric makes that was bought for a colour. */
const makeable = (order: Fabrics, color: string) =>
  hasFabric(order, color) ? sumBy(ofColour(order.doNumbers || [], color), 'doNumber') : 0

/** Pieces that somebody has cut, or is to cut. */
const givenToCut = ({ orderedNum, unsewnNum }: SkuToPutOut) => accAdd(orderedNum, unsewnNum)

/** Pieces that others have made, or will, up to the stage that is put out first. */
const waitingFor = ({ unsewnNum = 0, unfinishedNum = 0 }: SkuToPutOut, first: Stage) =>
  [0, unsewnNum, unfinishedNum][first]

/** The fabric of a colour is shared among its sizes as they were ordered, in whole pieces. Who doesn't cut gets what waits. */
export function advisedSkus(skus: SkuToPutOut[], order: Fabrics, first: Stage): SkuRow[] {
  return skus.map((sku, place) => {
    const ordered = (among: SkuToPutOut[]) => sumBy(ofColour(among, sku.color), 'skuNum')
    const upTo = (end: number) =>
      roundingFun(accDiv(Mul(ordered(skus.slice(0, end)), makeable(order, sku.color)), ordered(skus)))
    const adviseNum = upTo(place + 1) - upTo(place)
    const open = first ? waitingFor(sku, first) : accSub(adviseNum, givenToCut(sku))
    return { ...sku, adviseNum, number: open > 0 ? open : '', check: (first ? open : adviseNum) > 0 }
  })
}

/** Nobody puts out more than there is fabric for; but what is cut is there. */
export function faultInQuantity(skus: SkuRow[], color: string, order: Fabrics, first: Stage) {
  if (!order.categoryMajors?.length) return '该款式无主面料，不能外发'
  if (!hasFabric(order, color)) return
  const own = ofColour(skus, color)
  const cut = sumBy(own, givenToCut)
  const out = cut - sumBy(own, (sku) => waitingFor(sku, first))
  if (accAdd(sumBy(own, 'number'), out) > Math.max(makeable(order, color), cut))
    return `【外发${color}数量总数】+【已外发${color}数量总数】之和不能大于【采购面料${color}可做总数】`
}

export function faultInShares(shares: Share[]) {
  const factories = shares.map(({ factoryId }) => factoryId).filter(Boolean)
  if (new Set(factories).size < factories.length) return '分配的加工厂不能相同'
}

/** All factories of a colour together may not cost more than the style. */
export function faultInPrices(shares: Share[], colours: string[], { wages }: UsualRates) {
  if (!Number(wages)) return
  for (const color of colours) {
    const together = sumBy(shares, ({ prices }) => prices[color] ?? 0)
    if (together > Number(wages)) return `${color}外发工价之和【${together}】，不能大于总工价【${wages}】`
  }
}

export const isUnpriced = ({ prices }: Share, colours: string[]) => !colours.every((color) => isSome(prices[color]))

/** Whoever cuts himself begins before anybody else: the first that has to wait. */
export const tooEarly = (shares: Share[], cutsItself: (share: Share) => boolean) =>
  shares.some(cutsItself) ? shares.find((share) => !isCuttingOnly(share)) : undefined

/** The factories that would have more in work than is settled with them. */
export function aboveLimit(shares: Share[], skus: SkuRow[], known: UnsettledAmount[]) {
  const pieces = new Map(coloursOf(skus).map((color) => [color, sumBy(ofColour(skus, color), 'number')]))
  return shares.flatMap(({ factoryId, prices }) => {
    const { name, unsettledAmount, cooperationAmount } = known.find((each) => each.factoryId === factoryId) ?? {}
    if ((cooperationAmount ?? '') === '') return []
    const amount = sumBy([...pieces], ([color, quantity]) => Mul(prices[color], quantity))
    return accAdd(unsettledAmount, amount) > Number(cooperationAmount) ? name! : []
  })
}

type InHouseOrder = SentOrder & { type: 1; orderId: string; quantity: number | string }

/** First what the factories do of the steps, then the crafts: one order for each factory. */
export function inHouseOrders(
  { id: purchaseOrderId, orderId, categoryId }: PurchaseToPutOut,
  { selfMerchandiser, deliveryDate, memo: batchMemo }: PutOutHead,
  { shares, crafts, skus }: { shares: Share[]; crafts: CraftRow[]; skus: SkuRow[] },
): InHouseOrder[] {
  const colours = coloursOf(skus)
  const same = {
    type: 1 as const,
    orderId,
    purchaseOrderId,
    deliveryDate,
    batchMemo,
    selfMerchandiser: Number(selfMerchandiser),
    skuInfo: skus.filter(({ check }) => check).map(({ skuId, number }) => ({ skuId, skuNum: number })),
  }
  const ofShares = shares.map(({ factoryId, steps, prices, memo }) => {
    const colorPirce = colours.map((color) => ({ color, price: Number(prices[color]) || 0, categoryId }))
    return {
      ...same,
      quantity: '',
      categoryStepIds: steps.map(({ id }) => id).join(),
      memo,
      wages: piecePrice(colorPirce),
      tenantId: asId(factoryId),
      productionType: [...new Set(steps.map(({ type }) => type))].join(),
      colorPirce,
    }
  })
  const chosen = tickedCrafts(crafts)
  const ofCrafts = [...new Set(chosen.map(({ factoryId }) => factoryId))].map((factoryId) => {
    const own = chosen.filter((craft) => craft.factoryId === factoryId)
    const [{ id, quantity, technical, price }] = own
    return {
      ...same,
      quantity,
      categoryStepIds: String(id),
      memo: technical,
      wages: Number(price),
      tenantId: factoryId,
      productionType: craftsOnly,
      colorPirce: colours.map((color) => ({ color, price: Number(price), categoryId })),
      categoryStepInfo: own.map((craft) => ({
        stepId: craft.id,
        quantity: craft.quantity || undefined,
        part: craft.part,
        categoryColor: craft.categoryColor,
        memo: craft.technical,
      })),
    }
  })
  return [...ofShares, ...ofCrafts]
}

/** The tail's steps that the company does itself. */
export const unusedTail = (steps: PutOutStep[], shares: Share[]) => {
  const given = new Set(shares.flatMap((share) => share.steps.map(({ id }) => id)))
  return stepsIn(steps, [stepTypes.tail])
    .filter(({ id }) => !given.has(id))
    .map(({ id }) => id)
    .join()
}

/** What the fabric allows of each colour, beside what is put out. */
export const quantitiesOfColours = (purchaseOrderId: number, skus: SkuRow[]) =>
  coloursOf(skus).map((color) => {
    const own = ofColour(skus, color)
    return { purchaseOrderId, color, doNumber: sumBy(own, 'adviseNum'), number: sumBy(own, 'number') }
  })
