// What factories get for a whole garment of a style, colour by colour.
import * as api from '@/api/styles/styleMaterialApi'
import { sumBy } from '@/domain/arithmetic'
import { isSameCode } from '@/domain/options'
import { digitsOf } from '@/domain/styles/form/styleNumber'
import {
  anyColour,
  colourName,
  priceColours,
  priceStatuses,
  priceTypes,
  reminding,
  type OutsourcedPrice,
  type SentOutsourcedPrice,
  type ShownOutsourcedPrice,
} from '@/domain/styles/prices/factoryPrices'
import type { OutsourcedStyleFilter } from '@/domain/styles/prices/pricedStyle'
import { numberIn, picturesIn } from '../../formFields'
import { factories, factoryNamed } from '../../partners/factories'
import type { Caller } from '../../people/sessions'
import { orderLines } from '../../production/orders/orderLines'
import { orders } from '../../production/orders/orders'
import { pageOf, Records, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent } from '../../server'
import { seesOutsourcedPrices } from '../rights'
import { numberedLike } from '../styleLookups'
import { styles } from '../styles'
import { fitsPricing, pricedStyle } from './pricedStyles'

/**
 * Pictures are kept as the text that was sent, and shown turns them into the form for the lists.
 */
type Kept = Omit<OutsourcedPrice, 'img'> & { img: string }

/**
 * An empty text stands for a price that was not given, which differs from a price of 0. The taxed
 * prices can stay empty here because each has its untaxed partner filled in.
 */
const price = (color: string, first: number, later: number): Omit<Kept, 'id'> => ({
  categoryId: 2,
  factoryId: 2,
  color,
  isDefault: color === anyColour ? priceColours.any : priceColours.one,
  type: priceTypes.garment,
  firstPrice: first,
  firstTaxedPrice: '',
  commonPrice: later,
  commonTaxedPrice: '',
  img: '',
  remark: '',
  isEnable: priceStatuses.inForce,
  isEnableFactory: 1,
  priceRemindStatus: reminding,
})

export const outsourcedPrices = new Records<Kept>(() => [price(anyColour, 32, 30), price('卡其', 33, 31)])

/** Pieces of a style that were put out to a factory. */
function outQuantity(style: number, factory: number) {
  // Order lines know only their order, so the orders of this style and factory are collected first
  // and the lines matched by order id.
  const own = orders.all((order) => order.categoryId === style && order.factoryId === factory).map(({ id }) => id)
  return sumBy(
    orderLines.all(({ orderId }) => own.includes(orderId)),
    'quantity',
  )
}

/**
 * The quantity depends on style and factory alone, so the rows for different colours of one
 * factory show the same figure.
 */
const shown = (each: Kept): ShownOutsourcedPrice => ({
  ...each,
  img: picturesIn(each.img),
  factoryName: factoryNamed(each.factoryId),
  outQuantity: outQuantity(each.categoryId, each.factoryId),
})

/**
 * The factory comes as text, as requests send it; left out or empty, it means the prices of all
 * factories.
 */
const pricesOf = (style: number, factory?: string) =>
  outsourcedPrices.inOrder(
    ({ categoryId, factoryId }) => categoryId === style && (!factory || factoryId === Number(factory)),
  )

/** 0 no factory counts for the reminder, 1 some do, 2 all. */
function remindedBy(style: number) {
  // No prices, or none ticked, gives 0; ticks of true and false give 1; true and true give 2. Rows
  // are counted here, which matches the factories because setting the reminder changes all rows of
  // a factory together.
  const ticks = pricesOf(style).map(({ priceRemindStatus }) => priceRemindStatus === reminding)
  return ticks.includes(true) ? (ticks.includes(false) ? 1 : 2) : 0
}

/**
 * Two switches have to be on: the price's own and the one for its factory.
 */
const isInForce = (each: Kept) => each.isEnable === priceStatuses.inForce && each.isEnableFactory === 1

answer(
  api.categoryPriceList,
  (sent: Partial<Sent<OutsourcedStyleFilter>> & Paging, caller) => {
    const { categoryId, type, priceRemindStatus, isEnable } = sent
    const kind = type === '1' ? 'purchased' : type === '2' ? 'design' : undefined
    // The reminder is judged over all factories of the style, even if the request names one
    // factory. It comes last because it has to go through the prices of each style.
    const found = styles
      .all((style) => (!categoryId || style.id === Number(categoryId)) && fitsPricing(sent, style))
      .filter((style) => !kind || style.kind === kind)
      .filter(({ id }) => !priceRemindStatus || isSameCode(priceRemindStatus, remindedBy(id)))
    // Without the right the styles are still listed, but with an empty detail. Asking for prices
    // in force keeps rows with both switches on, and another status keeps all the rest: a row that
    // is in force itself but whose factory is switched off shows up only in the second case.
    const prices = (style: number) =>
      seesOutsourcedPrices(caller)
        ? pricesOf(style, sent.factoryId).filter(
            (each) => !isEnable || isInForce(each) === isSameCode(isEnable, priceStatuses.inForce),
          )
        : []
    return pageOf(found, sent).map((style) => ({
      ...pricedStyle(style),
      numDigit: digitsOf(style.categoryNum),
      detail: prices(style.id).map(shown),
    }))
  },
  byRecord,
)

/** Prices of other styles, to be taken over. */
answer(
  api.outAppointList,
  (sent) => {
    const { num = '', factoryId } = sent
    // Pairs each style found with each factory asked for, whether or not there are prices between
    // them.
    const found = numberedLike(num).flatMap((style) =>
      factories
        .all((factory) => !factoryId || factory.factoryId === Number(factoryId))
        .map((factory) => ({
          factoryId: factory.factoryId,
          factoryName: factory.name,
          img: style.img,
          num: style.categoryNum,
          detail: pricesOf(style.id, String(factory.factoryId)).map(shown),
        })),
    )
    // Pairs without prices are dropped before paging, so that they take up no places on a page.
    return pageOf(
      found.filter(({ detail }) => detail.length),
      sent,
    )
  },
  'categoryPriceList',
)

const highestPrice = 999999.99

/**
 * An empty price passes as not given, and null or undefined are treated as empty. The range is
 * tested in the negative on purpose: NaN fails both comparisons and is refused too, whereas asking
 * for below 0 or above the highest would let it through.
 */
function amount(typed: unknown) {
  const price = numberIn(String(typed ?? ''))
  if (price !== '' && !(price >= 0 && price <= highestPrice)) throw new Refusal('价格不正确')
  return price
}

/**
 * Leaves out isEnable and priceRemindStatus, so saving over an existing price cannot change them;
 * savePrices sets both for new rows only.
 */
function fieldsOf(sent: SentOutsourcedPrice): Omit<Kept, 'id' | 'isEnable' | 'priceRemindStatus'> {
  const fields = {
    categoryId: styles.get(sent.categoryId).id,
    factoryId: Number(sent.factoryId),
    color: String(sent.color),
    isDefault: Number(sent.isDefault) as 0 | 2,
    type: priceTypes.garment,
    firstPrice: amount(sent.firstPrice),
    firstTaxedPrice: amount(sent.firstTaxedPrice),
    commonPrice: amount(sent.commonPrice),
    commonTaxedPrice: amount(sent.commonTaxedPrice),
    img: sent.img ?? '',
    remark: sent.remark ?? '',
    isEnableFactory: Number(sent.isEnableFactory) as 0 | 1,
  } as const
  // Compares with the empty text and not for falsiness, so a price of 0 counts as entered. One of
  // each pair, with or without tax, is enough.
  const isMissing = (...prices: unknown[]) => prices.every((each) => each === '')
  if (isMissing(fields.firstPrice, fields.firstTaxedPrice)) throw new Refusal('首次原价/首次含税价 必须输入其中一个')
  if (isMissing(fields.commonPrice, fields.commonTaxedPrice)) throw new Refusal('日常原价/日常含税价 必须输入其中一个')
  return fields
}

/**
 * Which right is needed depends on whether lines carry an id, so it is demanded here, after
 * parsing, and not named where the answer is registered.
 */
function savePrices(sent: { price: string }, caller: Caller) {
  const lines = (JSON.parse(sent.price) as SentOutsourcedPrice[]).map((each) => ({ ...fieldsOf(each), id: each.id }))
  demand(caller, lines.some(({ id }) => id) ? 'categoryPriceUpdate' : 'categoryPriceAdd')
  for (const { id, ...fields } of lines) {
    const inForce = pricesOf(fields.categoryId, String(fields.factoryId)).filter(
      ({ isEnable }) => isEnable === priceStatuses.inForce,
    )
    // Another row in force with the same colour blocks a new line, and blocks a change to a row
    // that is itself in force. A row that is not in force may share its colour, since saving does
    // not put it in force. Ids are compared strictly, so they have to come back as the numbers
    // that the list gave out.
    const taken = inForce.some((each) => each.color === fields.color && each.id !== id)
    if (taken && (!id || outsourcedPrices.get(id).isEnable === priceStatuses.inForce))
      throw new Refusal(`${colourName(fields.color)}的价格已存在`)
  }
  // Writing waits for a second loop, so one colour already taken refuses the whole request before
  // a row has changed.
  for (const { id, ...fields } of lines) {
    // Read before the line is stored, so a new row takes its reminder from the factory's existing
    // rows and not from itself. A factory without prices for the style starts with 0.
    const ofFactory = pricesOf(fields.categoryId, String(fields.factoryId))
    const { priceRemindStatus = 0 } = ofFactory[0] ?? {}
    if (id) Object.assign(outsourcedPrices.get(id), fields)
    else outsourcedPrices.add({ ...fields, priceRemindStatus, isEnable: priceStatuses.inForce })
    // The factory's switch is held on each of its rows, so it is copied to the other colours to
    // keep them alike.
    for (const each of ofFactory) each.isEnableFactory = fields.isEnableFactory
  }
}

answer(api.categoryPriceSave, savePrices, byRecord)

answer(
  api.enableFactory,
  ({ ids, enableFactory }) => {
    // The ids are those of prices, joined by commas, not of factories. Anything other than '1'
    // switches off.
    for (const id of ids.split(',')) outsourcedPrices.get(id).isEnableFactory = enableFactory === '1' ? 1 : 0
  },
  'categoryPriceEnableFactory',
)

answer(api.categoryPriceDelete, ({ id }) => outsourcedPrices.remove(id), 'categoryPriceDelete')

answer(
  api.deleteFactory,
  ({ categoryId, factoryId }) =>
    pricesOf(Number(categoryId), factoryId).forEach(({ id }) => outsourcedPrices.remove(id)),
  'categoryPriceDelete',
)

answer(
  api.setRemindStatus,
  ({ categoryId, factoryId, priceRemindStatus }) => {
    // Set on all colours of the factory, so that remindedBy finds no factory half ticked.
    for (const each of pricesOf(Number(categoryId), factoryId))
      each.priceRemindStatus = isSameCode(priceRemindStatus, reminding) ? reminding : 0
  },
  ['CategoryRemindSet', 'categoryPriceAdd', 'categoryPriceUpdate'],
)
