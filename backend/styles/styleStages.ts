// Styles by how far they have come on their way from the draft to the shop.
import { categoryQuery3List } from '@/api/sampleApi'
import { categoryQuery2List, categoryQueryList, orderedCategoryList } from '@/api/styles/styleMaterialApi'
import { draftStatuses, goneStyle, styleStatuses, type Style } from '@/domain/styles/style'
import type { ColourFilter, ColourRow, StageFacts, StageFilter, StageRow } from '@/domain/styles/styleStages'
import { goodsFamilies } from '@/domain/warehouse/goods'
import { brands } from '../brands'
import { pageOf, type Paging } from '../records'
import { runsOf } from '../samples/runs/runs'
import { newTerms } from '../samples/shoots/newTerms'
import { shotsOf } from '../samples/shoots/shots'
import { answer, type Sent } from '../server'
import { isWithin, now } from '../time'
import { purchaseSkus } from '../warehouse/purchases/purchases'
import { freeStock } from '../warehouse/stock/stock'
import { ordersOf } from './styleLists'
import { skus, styles } from './styles'

/**
 * Times are compared as text, which works as long as both are written in the same order from year
 * to second. An empty time means not on sale, and a time still ahead isn't on sale yet.
 */
const isOnSale = ({ onShelveTime }: { onShelveTime: string }) => !!onShelveTime && onShelveTime <= now()

/** What shoots, stock and shops tell of a style; 1 asks for those of which it is true. */
const facts: Record<keyof StageFacts, (style: Style) => boolean> = {
  // A shot record is enough here, even if nothing is photographed yet; the next entry asks for
  // colours that were.
  shotedStatus: ({ id }) => shotsOf(id).length > 0,
  isShoted: ({ id }) => shotsOf(id).some(({ shotedKsys }) => shotedKsys),
  // Any time counts, also one that lies ahead; isOnShelf needs it to have come.
  isSetShelveTime: ({ id }) => shotsOf(id).some(({ onShelveTime }) => onShelveTime),
  isOnShelf: ({ id }) => shotsOf(id).some(isOnSale),
  haveStock: (style) => stockedColours(style).length > 0,
}

export const isAt = (style: Style, sent: Partial<Sent<StageFacts>>) =>
  Object.entries(facts).every(([name, holds]) => {
    const asked = sent[name as keyof StageFacts]
    // A fact that wasn't asked for passes. '1' wants it true, another value such as '2' wants it
    // false. demandUnused asks the same way, with haveStock '1', to learn whether pieces are left.
    return !asked || (asked === '1') === holds(style)
  })

/**
 * Goes by SKU, so a colour in stock in three sizes comes three times. That does no harm to the
 * callers, which test for presence.
 */
const stockedColours = (style: Style) =>
  skus
    .all(({ id, categoryId }) => categoryId === style.id && freeStock(goodsFamilies.garments, id) > 0)
    .map(({ color }) => color)

function orderedColours(style: Style) {
  const orders = ordersOf(style).map(({ id }) => id)
  // Lines with quantity 0 are left out, so a colour that stands on an order without pieces doesn't
  // count as ordered.
  return purchaseSkus
    .all(({ purchaseOrderId, quantity }) => orders.includes(purchaseOrderId) && quantity > 0)
    .map(({ skuId }) => skus.get(skuId).color)
}

type Query = Partial<Sent<StageFilter & StageFacts>> & Paging

function fits(sent: Query, style: Style) {
  const { num = '', classId, brandId, orderStatus, status, isNew, isProgress } = sent
  const orders = ordersOf(style)
  const own = shotsOf(style.id)
  // Without bounds it passes, even for a style that has no times at all. With a bound at least one
  // time must fit, so a style without orders drops out once order times are asked for.
  const isAnyWithin = (times: string[], start?: string, end?: string) =>
    !(start || end) || times.some((time) => isWithin(time, start, end))
  // Most choices here have two sides, with '1' for yes. An orderStatus of '0' counts as not asked.
  // A status other than final finds all that aren't final, whichever they are at. isNew means
  // fewer than two orders, so a style with its first order is still new.
  return (
    style.kind === 'design' &&
    style.status !== goneStyle &&
    style.categoryNum.includes(num) &&
    isWithin(style.createTime, sent.startTime, sent.endTime) &&
    isWithin(style.finalExamineTime ?? '', sent.finalExamineTimeStart, sent.finalExamineTimeEnd) &&
    isAnyWithin(
      orders.map(({ createTime }) => createTime),
      sent.orderStartTime,
      sent.orderEndTime,
    ) &&
    isAnyWithin(
      own.map(({ createTime }) => createTime),
      sent.shotCreateTimeStart,
      sent.shotCreateTimeEnd,
    ) &&
    isAnyWithin(
      own.map(({ termId }) => newTerms.get(termId).startTime),
      sent.shotTimeStart,
      sent.shotTimeEnd,
    ) &&
    (!classId || style.classes.includes(Number(classId))) &&
    (!brandId || style.brandId === Number(brandId)) &&
    (!Number(orderStatus) || (orderStatus === '1') === orders.length > 0) &&
    (!status || (Number(status) === styleStatuses.final) === (style.status === styleStatuses.final)) &&
    (!isNew || (isNew === '1') === orders.length < 2) &&
    (!isProgress || (isProgress === '1') === runsOf(style).length > 0) &&
    isAt(style, sent)
  )
}

const asRow = ({ id, img, categoryNum, createTime, colors, brandId }: Style): StageRow => ({
  id,
  img,
  createTime,
  brandId,
  num: categoryNum,
  colors: colors.join(','),
  brandName: brands.get(brandId).name,
})

/** With the colours that samples were begun in. */
function asSampled(style: Style): StageRow {
  const begun = runsOf(style)
  // Colours are listed once, but progressNum counts every run: runs in red, red and blue give two
  // colours and 3.
  return { ...asRow(style), colors: [...new Set(begun.map(({ color }) => color))].join(), progressNum: begun.length }
}

/**
 * The keys are the values of queryType. Stage 3 needs a sample run, and 4 sets no condition of its
 * own; fits still leaves out gone styles in all of them.
 */
const stages: Record<string, (style: Style) => boolean> = {
  1: ({ isDraft }) => isDraft === draftStatuses.draft,
  2: ({ isDraft }) => isDraft === draftStatuses.submitted,
  3: (style) => runsOf(style).length > 0,
  4: () => true,
}

// A queryType without an entry finds no test, which counts as false, so the list is empty. Stage 3
// alone has rows with sample colours and their count.
answer(
  categoryQueryList,
  (sent: Query & { queryType: string }) =>
    styles
      .page(sent, (style) => !!stages[sent.queryType]?.(style) && fits(sent, style))
      .map(sent.queryType === '3' ? asSampled : asRow),
  'designLook',
)

answer(
  orderedCategoryList,
  (sent: Query) => styles.page(sent, (style) => ordersOf(style).length > 0 && fits(sent, style)).map(asRow),
  'orderedCategory',
)

// No stage is asked for here; the filters in fits are all that narrows it.
answer(categoryQuery2List, (sent: Query) => styles.page(sent, (style) => fits(sent, style)).map(asRow), 'designLook')

/** The colours of a style that lack what is asked for. Only what is on sale is asked of styles outside the terms, too. */
function coloursFor(style: Style, sent: Partial<Sent<ColourFilter>>) {
  const own = shotsOf(style.id)
  if (!own.length && !sent.isColorOnShelf) return []
  // A shot without photographed colours adds an empty text, which equals no named colour and so
  // changes nothing below.
  const photographed = own.flatMap(({ shotedKsys }) => shotedKsys.split(','))
  const onSale = own.filter(isOnSale).flatMap(({ shotedKsys }) => shotedKsys.split(','))
  // When neither orders, stock nor sale is asked about, the list falls back to colours that were
  // not ordered, by way of the '2' further down.
  const isBare = !sent.orderColorStatus && !sent.colorHaveStock && !sent.isColorOnShelf
  const among = (asked: string | undefined, colours: string[], color: string) =>
    !asked || (asked === '1') === colours.includes(color)
  // Stock is looked up just when asked for; the empty list in its place is harmless, since among
  // passes everything without a question.
  const [ordered, stocked] = [orderedColours(style), sent.colorHaveStock ? stockedColours(style) : []]
  // Each colour is tested on its own. For a style with shots in red and blue, of which red was
  // ordered, a search without further questions gives blue. A colorType of '3' keeps photographed
  // colours and a colorLackType of '3' those that aren't, so both together leave none.
  return style.colors.filter(
    (color) =>
      (sent.colorType !== '3' || photographed.includes(color)) &&
      (sent.colorLackType !== '3' || !photographed.includes(color)) &&
      among(isBare ? '2' : sent.orderColorStatus, ordered, color) &&
      among(sent.colorHaveStock, stocked, color) &&
      among(sent.isColorOnShelf, onSale, color),
  )
}

answer(
  categoryQuery3List,
  (sent: Query & Partial<Sent<ColourFilter>>) => {
    // Each fitting colour makes a row of its own, so all styles are gone through before paging: a
    // style with three such colours fills three rows, and one without any fills none.
    const rows = styles
      .all((style) => fits(sent, style))
      .flatMap((style) => coloursFor(style, sent).map((color): ColourRow => ({ ...asRow(style), color })))
    return pageOf(rows, sent)
  },
  'designLook',
)
