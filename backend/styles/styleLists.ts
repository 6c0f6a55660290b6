// The lists of styles and of their drafts.
import * as sampleApi from '@/api/sampleApi'
import * as purchasedStyleApi from '@/api/styles/purchasedStyleApi'
import { getCategoryList } from '@/api/styles/styleApi'
import * as styleDraftApi from '@/api/styles/styleDraftApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { sumBy } from '@/domain/arithmetic'
import { poolKinds } from '@/domain/styles/notices/orderNotice'
import { coloursText, draftStatuses, goneStyle, type Style } from '@/domain/styles/style'
import type { StyleFilter, StyleRow } from '@/domain/styles/styleList'
import { stations, wasRefused } from '../approvals/next'
import { brands } from '../brands'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import type { Paging } from '../records'
import { runsOf } from '../samples/runs/runs'
import { isAmong } from '../search'
import { answer, type Sent } from '../server'
import { isWithin } from '../time'
import { purchaseOrders, purchaseSkus } from '../warehouse/purchases/purchases'
import { templateIdsOf } from './materials/billsOfMaterials'
import { editsStyles } from './rights'
import { tagsOf } from './styleMarks'
import { styles } from './styles'

/**
 * Orders are found by style alone, without regard to their state or quantity. Reviews and stages
 * rely on this as well to tell whether a style was ordered.
 */
export const ordersOf = ({ id }: Style) => purchaseOrders.all(({ categoryId }) => categoryId === id)

function orderedPieces(style: Style) {
  // Order lines know their order but are not matched by style here, so the ids of the style's
  // orders are gathered first and the lines picked by them. Two orders with lines of 30 and 20,
  // and of 50 pieces, give 100.
  const orders = ordersOf(style).map(({ id }) => id)
  return sumBy(
    purchaseSkus.all(({ purchaseOrderId }) => orders.includes(purchaseOrderId)),
    'quantity',
  )
}

/**
 * Rows and filters hold yes and no as 1 and 0, so a truth value has to pass through here before it
 * is sent or compared.
 */
const flag = (set: boolean) => (set ? 1 : 0)

/**
 * The same style gives different rows to different people: followStatus, collectStatus, isMine and
 * tagNames depend on who asks.
 */
function rowFor(style: Style, { member }: Caller): StyleRow {
  const { id, name, img, brandId, isDraft, status, isEnable } = style
  const { documentExamineStatus, materialExamineStatus, isTemplate, isCover, createTime, updateTime } = style
  // A signed-in member is taken for granted; without one this line throws.
  const user = member!.id
  // When wasRefused holds for the purchase station, designTransfer is shown as 0, while the style
  // itself keeps the value it had. Pieces, tags and templates are worked out anew for each row.
  return {
    id,
    name,
    img,
    brandId,
    isDraft,
    status,
    isEnable,
    designTransfer: wasRefused(stations.purchase, id) ? 0 : style.designTransfer,
    documentExamineStatus,
    materialExamineStatus,
    isTemplate,
    isCover,
    createTime,
    updateTime,
    num: style.categoryNum,
    type: poolKinds[style.kind],
    remark: style.notes.remark,
    size: style.sizes.join(','),
    ksxxKsys: coloursText(style.colors),
    brandName: brands.get(brandId).name,
    followStatus: flag(style.followers.includes(user)),
    collectStatus: flag(style.collectors.includes(user)),
    isMine: flag(style.creatorId === user),
    tagNames: tagsOf(user, id).join(','),
    orderNum: orderedPieces(style),
    templateIds: templateIdsOf(id),
    username: nameOf(style.creatorId),
  }
}

type Query = Partial<Sent<StyleFilter>> & Paging

function fits(sent: Query, style: Style, { member }: Caller) {
  // The text filters default to an empty string, which every text includes, so a filter that
  // wasn't sent lets all styles through.
  const { num = '', name = '', orderMemo = '', classIds, tagName, gtNum, ltNum } = sent
  // All conditions must hold together. Of several classIds one is enough: '3,7' finds a style that
  // has 3 or 7, matched by the id itself. The bounds on ordered pieces are exclusive, so gtNum 100
  // with ltNum 200 keeps 101 to 199, and a gtNum of '0' leaves out styles without ordered pieces.
  // Tags are those of the asking user, so the same tagName can find different styles for two
  // people.
  return (
    style.categoryNum.includes(num) &&
    style.name.includes(name) &&
    style.notes.orderMemo.includes(orderMemo) &&
    isAmong(sent.status, style.status) &&
    isAmong(sent.isEnable, style.isEnable) &&
    isAmong(sent.designer, style.notes.designer) &&
    isAmong(sent.designAssistant, style.notes.designAssistant) &&
    isAmong(sent.typographer, style.notes.typographer) &&
    isAmong(sent.designDocumenter, style.extension.designDocumenter) &&
    isAmong(sent.isProgress, flag(runsOf(style).length > 0)) &&
    isAmong(sent.realCreateUser, style.creatorId) &&
    isAmong(sent.finalExamineUser, style.finalExamineUser) &&
    isAmong(sent.brandId, style.brandId) &&
    isAmong(sent.documentExamineStatus, style.documentExamineStatus) &&
    isAmong(sent.materialExamineStatus, style.materialExamineStatus) &&
    isWithin(style.createTime, sent.startTime, sent.endTime) &&
    isWithin(style.finalExamineTime ?? '', sent.finalExamineTimeStart, sent.finalExamineTimeEnd) &&
    (!classIds || classIds.split(',').some((id) => style.classes.includes(Number(id)))) &&
    (!tagName || tagsOf(member!.id, style.id).includes(tagName)) &&
    (!gtNum || orderedPieces(style) > Number(gtNum)) &&
    (!ltNum || orderedPieces(style) < Number(ltNum))
  )
}

/**
 * Builds the handler of a list from one test. What belongs to the list is decided by belongs, what
 * the user narrowed it to by fits; both run in the filter given to page, and rows are made from
 * its result.
 */
const list = (belongs: (style: Style, user: number) => boolean) => (sent: Query, caller: Caller) =>
  styles
    .page(sent, (style) => belongs(style, caller.member!.id) && fits(sent, style, caller))
    .map((style) => rowFor(style, caller))

/**
 * Takes the kind and, if wanted, one more condition, which receives the user too. Whether a style
 * is disabled isn't asked here, so disabled ones stay listed unless the isEnable filter leaves
 * them out.
 */
const submitted =
  (kind: Style['kind'], belongs: (style: Style, user: number) => boolean = () => true) =>
  (style: Style, user: number) =>
    style.kind === kind &&
    style.isDraft === draftStatuses.submitted &&
    style.status !== goneStyle &&
    belongs(style, user)

/**
 * Drafts pass as well, since isDraft isn't looked at; gone styles don't.
 */
const whole = (kind: Style['kind']) => (style: Style) => style.kind === kind && style.status !== goneStyle
/**
 * One order is enough, even if its lines add up to no pieces.
 */
const isOrdered = (style: Style) => ordersOf(style).length > 0
const isTemplate = (style: Style) => style.isTemplate === 1
const isCover = (style: Style) => style.isCover === 1
/**
 * Unlike the template and cover marks, this one depends on the user, so everybody sees a
 * collection of their own.
 */
const isCollected = ({ collectors }: Style, user: number) => collectors.includes(user)

// The last argument names the right that goes with the list. The purchased lists further down
// repeat the same tests with the other kind and rights of their own.
answer(getCategoryList, list(submitted('design')), 'categoryList')
answer(styleMaterialApi.categoryGetTemplateList, list(submitted('design', isTemplate)), 'categoryTemplateList')
answer(styleMaterialApi.categoryOrderedList, list(submitted('design', isOrdered)), 'categoryOrderedList')
answer(styleMaterialApi.categoryCollectList, list(submitted('design', isCollected)), 'categoryCollectListForCategory')
answer(styleMaterialApi.categoryCoverList, list(submitted('design', isCover)), 'categoryCoverList')
// Shares its right with the list of submitted designs above, but shows the drafts among them.
answer(styleMaterialApi.categoryDraftListPlusPurchase, list(whole('design')), 'categoryList')

answer(purchasedStyleApi.purchasedCategoryList, list(submitted('purchased')), 'purchasedCategoryList')
answer(
  styleMaterialApi.purchasedCategoryGetTemplateList,
  list(submitted('purchased', isTemplate)),
  'purchasedCategoryTemplateList',
)
answer(
  styleMaterialApi.purchasedCategoryOrderedList,
  list(submitted('purchased', isOrdered)),
  'purchasedCategoryOrderedList',
)
answer(
  styleMaterialApi.purchasedCategoryCollectList,
  list(submitted('purchased', isCollected)),
  'purchasedCategoryCollectList',
)
answer(styleMaterialApi.purchasedCategoryCoverList, list(submitted('purchased', isCover)), 'purchasedCategoryCoverList')
answer(styleMaterialApi.purchasedCategoryDraftListPlusPurchase, list(whole('purchased')), 'purchasedCategoryList')

/** A draft stays listed, also when it was submitted or deleted, until the style is final. */
const draft = (kind?: Style['kind']) => (style: Style) => !style.finalExamineTime && (!kind || style.kind === kind)
/**
 * Narrows the draft list of a kind to what the asking user created, so a style leaves both lists
 * at the same moment, when finalReview sets finalExamineTime.
 */
const ownDraft = (kind: Style['kind']) => (style: Style, user: number) => draft(kind)(style) && style.creatorId === user

// Those who edit styles have a list of rights already; it is spread here and extended by the right
// for this list.
answer(sampleApi.myselfDraftList, list(ownDraft('design')), [...editsStyles, 'categoryMyselfDraft'])
answer(sampleApi.draftList, list(draft('design')), 'categoryDraftList')
// Without a kind, draft lets designs and purchased styles through together. The same right is
// asked for by submit when a purchased draft is handed in from the design side.
answer(sampleApi.draftListPlusPurchase, list(draft()), 'categoryDraftListPlusPurchase')
answer(styleDraftApi.myselfDraftList, list(ownDraft('purchased')), 'purchasedCategoryMyselfDraftList')
answer(styleDraftApi.purchasedCategoryDraftList, list(draft('purchased')), 'purchasedCategoryDraftList')
// The rows are the same as in the mixed list above; just the right differs, and it is the one
// submit asks for in the opposite direction.
answer(styleDraftApi.draftListPlusDesign, list(draft()), 'purchasedCategoryDraftListPlusDesign')
