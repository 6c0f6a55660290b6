// A style's way from the draft to the final review, and out of use.
import { confirmedCategory } from '@/api/sampleApi'
import * as purchasedStyleApi from '@/api/styles/purchasedStyleApi'
import * as styleApi from '@/api/styles/styleApi'
import { confirmed } from '@/api/styles/styleDraftApi'
import { confirmMaterial, updateDocumentExamineInfo } from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import {
  draftStatuses,
  goneStyle,
  noticeStatuses,
  styleStatuses,
  type Style,
  type StyleKind,
} from '@/domain/styles/style'
import * as next from '../approvals/next'
import { brands } from '../brands'
import type { Caller } from '../people/sessions'
import { Refusal } from '../refusal'
import { isInLending } from '../samples/lending/lendable'
import { runsOf } from '../samples/runs/runs'
import { tellNext } from '../samples/runs/waiting'
import { answer, byRecord, demand, type Sent } from '../server'
import { now } from '../time'
import { noticeStatusOf, skusOf, withdrawNotices } from './orderNotices'
import { tellNumber, tellReviewers } from './reviewTurns'
import { demandFreeNumber, relabel } from './styleForm'
import { ordersOf } from './styleLists'
import { codeFor, makeSkus, styles } from './styles'
import { isAt } from './styleStages'

/** A style that still is one. */
function liveStyle(id: string | number, kind?: StyleKind) {
  const style = styles.get(id)
  // A style of the wrong kind gets the same answer as a gone one. Without a kind both kinds pass,
  // and the caller has to ask for the right that fits.
  if (style.status === goneStyle || (kind && style.kind !== kind)) throw new Refusal('该款式不存在或已删除')
  return style
}

function change(style: Style, changes: Partial<Style>) {
  // The new updateTime comes last and wins over one in changes. Nothing is returned, so handlers
  // that return change(...) answer without data.
  Object.assign(style, changes, { updateTime: now() })
}

/** Drafts of the other kind are handed in by whoever has them all in one list. */
const submit =
  (kind: StyleKind, others: PermissionCode, both: PermissionCode) =>
  ({ id }: { id: string }, caller: Caller) => {
    // Taken without a kind on purpose of the next check: a draft of the other kind is let in, but
    // needs a further right.
    const style = liveStyle(id)
    if (style.kind !== kind) demand(caller, both)
    // This adds to the check of the kind: somebody else's draft of the other kind needs both
    // rights.
    if (style.creatorId !== caller.member?.id) demand(caller, others)
    if (style.isDraft === draftStatuses.submitted) throw new Refusal('该初稿已提交')
    // The draft flag is set before the reviewers are told, so tellReviewers receives the style as
    // submitted.
    change(style, { isDraft: draftStatuses.submitted })
    tellReviewers(style, caller)
  }

answer(
  confirmedCategory,
  submit('design', 'enableEditOthersCategory', 'categoryDraftListPlusPurchase'),
  'categoryConfirmed',
)
answer(
  confirmed,
  submit('purchased', 'enbalEditOthers', 'purchasedCategoryDraftListPlusDesign'),
  'purchasedCategoryConfirmed',
)

const firstReview =
  (kind: StyleKind) =>
  ({ id }: { id: string }, caller: Caller) => {
    const style = liveStyle(id, kind)
    // The status alone isn't enough: a style that is still a draft is refused even when its status
    // says first review.
    if (style.isDraft === draftStatuses.draft || style.status !== styleStatuses.firstReview)
      throw new Refusal('该款式不是待初审状态，请刷新后重试')
    change(style, { status: styleStatuses.finalReview })
    tellReviewers(style, caller)
  }

answer(styleApi.checkCategory, firstReview('design'), 'categoryCheck')
answer(purchasedStyleApi.checkCategory, firstReview('purchased'), 'purchasedCategoryCheckCategory')

const finalReview =
  (kind: StyleKind) =>
  ({ id }: { id: string }, caller: Caller) => {
    const style = liveStyle(id, kind)
    // A second click, or a colleague who was faster, ends here, so SKUs aren't made twice for one
    // review.
    if (style.status !== styleStatuses.finalReview) throw new Refusal('该款式不是待终审状态，请刷新后重试')
    // SKUs come before the status: if making them throws, the style still waits for its final
    // review and can be tried again.
    makeSkus(style)
    // Setting finalExamineTime also takes the style off the draft lists, which keep a style until
    // it has one.
    change(style, { status: styleStatuses.final, finalExamineUser: caller.member!.id, finalExamineTime: now() })
    tellReviewers(style, caller)
  }

answer(styleApi.finalCheckCategory, finalReview('design'), 'categoryFinalCheck')
answer(purchasedStyleApi.finalCheck, finalReview('purchased'), 'purchasedCategoryFinalCheck')

/** Where one action serves both kinds, each has its right. */
function demandFor(style: Style, caller: Caller, design: PermissionCode, purchased: PermissionCode) {
  demand(caller, style.kind === 'design' ? design : purchased)
  // Handing the style back lets a caller check the right and go on with the style in one
  // expression.
  return style
}

answer(
  styleApi.categoryExtendForbidOrder,
  ({ id }, caller) => {
    // Forbidding orders has no right of its own; it goes with the final review of the kind.
    const style = demandFor(liveStyle(id), caller, 'categoryFinalCheck', 'purchasedCategoryFinalCheck')
    return change(style, { orderForbidden: true })
  },
  byRecord,
)

answer(
  updateDocumentExamineInfo,
  ({ categoryId }, caller) => {
    const style = liveStyle(categoryId)
    // The design right comes first and the purchased one second, as demandFor expects. With as
    // const the pair has a fixed length and can be spread into the two parameters.
    const rights = [
      'categoryExtend2UpdateDocumentExamineInfo',
      'categoryExtend2UpdateDocumentExamineInfoPurchase',
    ] as const
    return change(demandFor(style, caller, ...rights), { documentExamineStatus: 1 })
  },
  byRecord,
)

answer(
  confirmMaterial,
  ({ categoryId }, caller) => {
    const rights = ['categoryExtend2ConfirmMaterialCa', 'categoryExtend2ConfirmMaterialPa'] as const
    return change(demandFor(liveStyle(categoryId), caller, ...rights), { materialExamineStatus: 1 })
  },
  byRecord,
)

answer(
  styleApi.commitPurchase,
  ({ categoryId }, caller) => {
    const style = liveStyle(categoryId, 'design')
    const told = `${style.categoryNum} ${style.name}`
    // Opens a turn at the purchase station for those who may see purchase orders, with number and
    // name as the text. callOff ends this turn again.
    next.tellNext(next.stations.purchase, style.id, told, caller, next.holdersOf('purchaserOrderList'))
    // The style keeps 2 until callOff sets it back to 0; rows show 0 earlier if purchasing
    // refused.
    return change(style, { designTransfer: 2 })
  },
  'categoryCommitPurchase',
)

/** Nobody has to buy for it any more, or to order it, until it is handed to them again. */
function callOff(style: Style, caller: Caller) {
  // This is set directly, without a new updateTime; both callers go through change themselves.
  style.designTransfer = 0
  next.endTurn(next.stations.purchase, style.id, caller)
  withdrawNotices(style, caller)
}

/**
 * The values run against the name: isEnable 0 means in use and 1 means disabled, as setEnable and
 * setUnable below pass them.
 */
const use =
  (kind: StyleKind, isEnable: 0 | 1) =>
  ({ id }: { id: string }, caller: Caller) => {
    const style = liveStyle(id, kind)
    // Disabling withdraws what others were asked to do. Enabling brings none of it back; the style
    // has to be handed over again.
    if (isEnable) callOff(style, caller)
    return change(style, { isEnable })
  }

answer(styleApi.setEnable, use('design', 0), 'categorySetEnable')
answer(styleApi.setUnable, use('design', 1), 'categorySetUnable')
answer(purchasedStyleApi.setEnable, use('purchased', 0), 'purchasedCategorySetEnable')
answer(purchasedStyleApi.setUnable, use('purchased', 1), 'purchasedCategorySetUnable')

/** Others know it by its number: on orders and to-dos, on tags and shelves. */
function demandUnused(style: Style, plan: string) {
  // Each entry pairs a finding with the start of a sentence, which plan completes: '该款式已有采购单，不能'
  // and '修改款号' make one message.
  const uses = [
    [ordersOf(style).length > 0, '该款式已有采购单，不能'],
    [noticeStatusOf(style) === noticeStatuses.notified, '该款式已通知下单，取消通知前不能'],
    [isAt(style, { haveStock: '1' }), '该款式还有库存，不能'],
    [isInLending(style), '该款式还有申请借用或未归还的样衣，不能'],
  ] as const
  // All four are worked out beforehand, but the first that holds gives the message, so an order is
  // named before a notice, stock or a loan.
  const use = uses.find(([holds]) => holds)
  if (use) throw new Refusal(use[1] + plan)
}

/** Its number is free again, and nobody has to make samples of it. */
function annul(style: Style, caller: Caller) {
  // Comes before any change, so a refused style keeps its codes, status and notices untouched.
  demandUnused(style, '作废或删除，可以禁用')
  // The ending makes the old code free for another SKU, while the voided one can still be told
  // apart where it is listed.
  for (const sku of skusOf(style)) sku.code += '（作废）'
  // The gone status is what makes numberTaken pass over the style. Reviewers and sample runs are
  // told afterwards, when the style is already gone.
  change(style, { status: goneStyle })
  callOff(style, caller)
  tellReviewers(style, caller)
  runsOf(style).forEach((run) => tellNext(run, caller))
}

// Voids the style in the same way as deleting does, with one right for designs and another for
// purchased styles.
answer(
  styleApi.verifyPurchased,
  ({ id }, caller) => annul(demandFor(liveStyle(id), caller, 'categoryDiable', 'purchasedCategoryInvalid'), caller),
  byRecord,
)

/** Whoever voids a style deletes it in the same breath. */
const remove =
  (kind: StyleKind, ofStyles: PermissionCode, ofDrafts: PermissionCode) =>
  ({ id }: { id: string }, caller: Caller) => {
    // Read without liveStyle, which would refuse a style that has just been voided.
    const style = styles.get(id)
    // Already gone counts as done, so the deletion that follows a voiding is answered quietly with
    // null.
    if (style.status === goneStyle) return null
    // A draft and a submitted style are deleted under different rights, so isDraft has to be
    // looked at first.
    demand(caller, style.isDraft === draftStatuses.submitted ? ofStyles : ofDrafts)
    return annul(liveStyle(id, kind), caller)
  }

answer(styleApi.categoryDel, remove('design', 'categoryDelete', 'categoryDraftDelete'), byRecord)
answer(purchasedStyleApi.del, remove('purchased', 'purchasedCategoryDelete', 'purchasedDraftDelete'), byRecord)

function renumber({ id, num, oldNum, brandId }: Sent<styleApi.NewNumber>, caller: Caller) {
  const style = demandFor(liveStyle(id), caller, 'categoryCategoryNumUpdate', 'outCategoryNumUpdate')
  // The caller sends the number they saw. If two people change it at once, the second no longer
  // matches and is refused, and the first change isn't overwritten.
  if (style.categoryNum !== oldNum) throw new Refusal('该款号已被修改，请刷新后重试')
  demandUnused(style, '修改款号')
  const store = brands.get(brandId).id
  // The style's own id is left out of the search, so moving a number within its own store isn't
  // held against it.
  demandFreeNumber(num, store, style.id)
  // Labels belong to the store, so they are replaced just when the store changes; a new number
  // alone leaves them.
  if (store !== style.brandId) relabel(style, store)
  // The new number and store must be on the style before the next line, because codeFor works from
  // the style it is given.
  change(style, { categoryNum: num, brandId: store })
  for (const sku of skusOf(style)) sku.code = codeFor(style, sku)
  // The old number is passed along, as the style no longer holds it at this point.
  tellNumber(style, oldNum)
}

answer(styleApi.categoryNumUpdate, renumber, byRecord)
