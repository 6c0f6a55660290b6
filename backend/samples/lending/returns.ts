// Lent samples on their way back: the warehouse confirms each piece, and the approval makes them goods again.
import * as api from '@/api/approvals/applicationApi'
import { applicationStatus, applicationType } from '@/domain/approvals/application'
import { firstFault } from '@/domain/faults'
import {
  faultInReturned,
  faultsInReturn,
  returnedIn,
  type ReturnedSamples,
} from '@/domain/samples/lending/sampleReturn'
import {
  applicationOf,
  applications,
  kinds,
  lineIds,
  reviewedOne,
  type StoredApplication,
} from '../../approvals/applications'
import { holdersOf, nobody, stations, tellNext } from '../../approvals/next'
import { asFiled } from '../../approvals/shownApplications'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, byRecord } from '../../server'
import { skus, styles } from '../../styles/styles'
import { now } from '../../time'
import {
  endRecord,
  garmentRow,
  garments,
  isHolder,
  openRecordOf,
  person,
  sampleNumOf,
  type KeptGarment,
} from '../garments'
import { lendingRights, shopOf } from './borrowings'
import { summary, worded } from './lendable'
import {
  countsOf,
  endReminder,
  garmentsOf,
  isOut,
  isToIssue,
  lentLinesOf,
  returningPieces,
  type ReturningPiece,
} from './pieces'

/**
 * The confirmed count is not stored with the line. It is worked out from the pieces whenever it is
 * shown, so the two can't drift apart.
 */
type KeptLine = Omit<ReturnedSamples, 'extNumber'>
const linesOf = ({ fields }: Pick<StoredApplication, 'fields'>) => fields.applyDetailList as KeptLine[]

/**
 * The line id is enough to find the pieces, without the application: read takes the ids of all
 * return lines from the shared lineIds.
 */
const piecesOf = ({ id }: { id: number }) => returningPieces.inOrder(({ lineId }) => lineId === id)
/**
 * An empty confirmTime means that the piece is still awaited. Cancelling a confirmation writes the
 * empty string back.
 */
const isConfirmed = ({ confirmTime }: ReturningPiece) => !!confirmTime
const confirmedOf = (line: { id: number }) => piecesOf(line).filter(isConfirmed).length

/** A copy names the return that it copies. */
function borrowingFor({ refId, oldId }: { refId?: string; oldId?: string }, caller: Caller) {
  // A refId that was sent wins. If it is missing or empty, the caller must be able to read the
  // copied return, and then the borrowing that it names.
  const borrowing = applicationOf({ id: refId || applicationOf({ id: oldId }, caller).fields.refId }, caller)
  if (borrowing.type !== applicationType.borrowing || borrowing.status !== applicationStatus.approved)
    throw new Refusal('只能归还审批通过的借用申请')
  // An approved loan still counts as lying in the warehouse until each line of its out order is
  // issued.
  if (isToIssue(borrowing)) throw new Refusal('样衣还没有出库，不用归还；不再需要时请联系仓库删除出库单')
  return borrowing
}

/** Says which garments are to come back: first those that the applicant has himself. */
function bind(application: StoredApplication) {
  const lent = lentLinesOf(applications.get(application.fields.refId))
  // The holder is compared with the applicant of the return, not with whoever is calling.
  const isElsewhere = (garment: KeptGarment) => !isHolder(person(application.userId), openRecordOf(garment)?.holder)
  for (const line of linesOf(application)) {
    // The return's own earlier pieces must go before anything is counted. While it is under
    // review, returnOf takes them as on their way: a return of all 4 lent pieces would find 0 left
    // to bring back when bound again.
    piecesOf(line).forEach(({ id }) => returningPieces.remove(id))
    const handedOut = lent.find(({ extSkuCode }) => extSkuCode === line.applySkuCode)
    // A SKU that was not lent in this borrowing gets a limit of 0. The handedOut! further down
    // relies on faultInReturned turning such a line down.
    const limit = handedOut ? { ...handedOut, ...countsOf(handedOut) } : { unBackNumber: 0 }
    const [returned] = returnedIn([line])
    const fault = faultInReturned(returned, limit)
    if (fault) throw new Refusal(fault)
    // Leaves out garments marked as kept and those that another return already has.
    const out = garmentsOf(handedOut!).filter(isOut)
    // False sorts as 0 and so comes first, and equal garments keep their order. If the applicant
    // holds the second and fourth of four and returns 3, the second, the fourth and the first are
    // chosen.
    const chosen = out.sort((one, other) => Number(isElsewhere(one)) - Number(isElsewhere(other)))
    for (const { id: garmentId } of chosen.slice(0, line.applyNumber))
      returningPieces.add({ applicationId: application.id, lineId: line.id, garmentId, confirmTime: '' })
  }
}

// Registered as a side effect of loading this module, so it has to be imported somewhere before a
// return can be filed.
kinds[applicationType.returning] = {
  rights: lendingRights,
  isFixed: true,
  read(sent, caller) {
    const { applyReason, details } = sent
    // Kept as the borrowing's own id and not as the text that was sent: the search for the returns
    // of a borrowing compares it with a number.
    const refId = borrowingFor(sent, caller).id
    // Only the SKU code and the quantity are taken from what was sent. The style is looked up from
    // the SKU, and each line gets a fresh id, to which its pieces are tied later.
    const applyDetailList = (JSON.parse(details || '[]') as KeptLine[]).map(({ applySkuCode, applyNumber }) => {
      const { categoryId = 0 } = skus.find(({ code }) => code === applySkuCode) ?? {}
      return {
        id: lineIds.add({}).id,
        applyCategoryId: categoryId,
        applyCategoryNum: styles.get(categoryId).categoryNum,
        applySkuCode,
        applyNumber: Number(applyNumber),
      }
    })
    // Whether that many pieces are still out is not settled here. The bind function tests it
    // against the current counts when the return comes under review.
    const fault = firstFault(faultsInReturn(applyReason, returnedIn(applyDetailList), () => undefined))
    if (fault) throw new Refusal(fault)
    return { applyReason, refId, applyDetailList }
  },
  told: (application) => ({
    ...shopOf(application),
    applyDetailList: linesOf(application).map((line) => ({ ...line, extNumber: confirmedOf(line) })),
  }),
  summary,
  work(fields) {
    // A line without a confirmed piece gives 0 and drops out. The others ask for what was counted
    // in, not for what was announced: of 3 announced and 2 confirmed, 2 are to be put into stock.
    const back = linesOf({ fields }).filter(confirmedOf)
    const lines = back.map((line) => worded(line.applySkuCode, confirmedOf(line)))
    return [{ asks: '请入库', right: 'otherStockAddProduct', lines }]
  },
  // For a return, outStockQuantity carries the pieces that were counted in.
  lines: ({ applyDetailList }) =>
    (applyDetailList as KeptLine[]).map((line) => ({
      categoryNum: line.applyCategoryNum,
      applyQuantity: line.applyNumber,
      outStockQuantity: confirmedOf(line),
    })),
  isSought: (application, { applyReason = '', applyCategoryNum = '', brandId }) =>
    application.applyReason.includes(applyReason) &&
    (!brandId || application.brandId === Number(brandId)) &&
    linesOf({ fields: application }).some((line) => line.applyCategoryNum.includes(applyCategoryNum)),
  /** Whoever counts in does so at his turn: nobody calls him again. */
  missing(application, caller) {
    const counts = caller.may('reimbursementSampleClothesCheck')
    // An approver who can't count is held up only at the last node; before that he may agree while
    // nothing has arrived.
    const isDue = counts || application.at === application.nodes.at(-1)
    // One confirmed piece in one line is enough. Of 3 announced pieces with 1 confirmed, the other
    // 2 count as out again after the approval and can be asked back by a new return.
    if (!isDue || linesOf(application).some(confirmedOf)) return undefined
    return counts ? '请先点击“编辑”，在“入库信息”中确认收到的样衣' : '仓库尚未确认归还的样衣，请先由仓库确认'
  },
  /** What was counted in stands in the pieces: the counts that are sent only say so once more. */
  change: () => ({}),
  removable: {
    lines: 'applyDetailList',
    // Without this the pieces would outlive their line, and their garments would still count as on
    // their way back.
    leave: (line) => piecesOf(line as KeptLine).forEach(({ id }) => returningPieces.remove(id)),
  },
  moved(application) {
    const { status, userId, fields } = application
    // The garments are chosen when the review begins. The steps below deal with a return whose
    // review has ended.
    if (status === applicationStatus.underReview) return bind(application)
    const back = linesOf(application)
      .flatMap(piecesOf)
      .filter(isConfirmed)
      .map(({ garmentId }) => garments.get(garmentId))
    // Only confirmed garments become goods. The unconfirmed ones keep their open record, and
    // returnOf stops finding them because the review is over.
    if (status === applicationStatus.approved) {
      for (const garment of back) {
        endRecord(garment)
        garment.isGoods = true
      }
      // The loan may have other pieces out, so endReminder counts all its lines before it ends
      // anything.
      return endReminder(applications.get(fields.refId))
    }
    // Nothing reached the warehouse, so there is nothing to hand back.
    if (!back.length) return
    if (status === applicationStatus.revoked) throw new Refusal('仓库已确认收到样衣，不能撤销')
    // The return ended without approval although the warehouse has pieces of it. Those who may
    // count in are told whose they are and which.
    const told = `${nameOf(userId)}：${back.map(sampleNumOf).join('、')}`
    tellNext(stations.samplesToHandBack, application.id, told, nobody, holdersOf('reimbursementSampleClothesCheck'))
  },
}

answer(
  api.backSampleClothes,
  ({ id }, caller) => {
    // Its result is not used: it makes sure that the caller may read the borrowing, which the
    // search below doesn't ask.
    applicationOf({ id }, caller)
    const newest = applications.find(
      ({ type, fields }) => type === applicationType.returning && fields.refId === Number(id),
    )
    return newest ? asFiled(newest) : null
  },
  'sampleClothesApply',
)

/**
 * Builds both lists, so that each piece of a return is either in the unchecked or in the checked
 * one. The search text matches a part of the style number.
 */
const listOf =
  (confirmed: boolean) =>
  ({ applyId, categoryNum = '' }: { applyId: string; categoryNum?: string }, caller: Caller) =>
    linesOf(applicationOf({ id: applyId }, caller))
      .filter(({ applyCategoryNum }) => applyCategoryNum.includes(categoryNum))
      .flatMap((line) =>
        piecesOf(line)
          .filter((piece) => isConfirmed(piece) === confirmed)
          .map(({ garmentId }) => {
            const { sampleNum, color, size, currentUser } = garmentRow(garments.get(garmentId))
            const { id, applyCategoryNum: categoryNum, applySkuCode: skuCode } = line
            // Here id is the line and sampleClothesId the garment. The check and cancel calls send
            // this pair back, and pieceIn finds the piece by it.
            return { id, sampleClothesId: garmentId, sampleNum, categoryNum, color, size, skuCode, currentUser }
          }),
      )

answer(api.uncheckList, listOf(false), byRecord)
answer(api.checkedList, listOf(true), byRecord)

/** Only approvers count pieces in, and only until the end of the review. */
function openReturn(id: number | undefined, caller: Caller) {
  const application = reviewedOne({ id }, caller)
  if (application.type !== applicationType.returning) throw new Refusal('数据不存在')
  // The end of the review has already used the confirmations to close records and make goods.
  // Changing one afterwards would leave the garment and its piece telling different stories.
  if (application.status !== applicationStatus.underReview) throw new Refusal('该申请已审批结束')
  return application
}

/**
 * The application comes from the piece, not from the request. If no piece fits, openReturn gets
 * undefined, and the piece! relies on it to refuse that.
 */
const pieceIn = ({ id, sampleClothesId }: { id: string; sampleClothesId: string }, caller: Caller) => {
  const piece = piecesOf({ id: Number(id) }).find(({ garmentId }) => garmentId === Number(sampleClothesId))
  openReturn(piece?.applicationId, caller)
  return piece!
}

answer(
  api.reimbursementSampleClothesCheck,
  (sent, caller) => {
    const piece = pieceIn(sent, caller)
    if (isConfirmed(piece)) throw new Refusal('该样衣已确认归还')
    piece.confirmTime = now()
    return null
  },
  'reimbursementSampleClothesCheck',
)

answer(
  api.reimbursementSampleClothesCancel,
  (sent, caller) => {
    const piece = pieceIn(sent, caller)
    if (!isConfirmed(piece)) throw new Refusal('该样衣尚未确认归还')
    piece.confirmTime = ''
    return null
  },
  'reimbursementSampleClothesCheck',
)

/**
 * Pieces that were confirmed one by one before keep their time; only empty ones are filled.
 */
const confirmAll = (pieces: ReturningPiece[]) => pieces.forEach((piece) => (piece.confirmTime ||= now()))

answer(
  api.forceCheck,
  ({ detailId }, caller) => {
    const pieces = piecesOf({ id: Number(detailId) })
    // Pieces of one line share their application, as bind adds them, so the first speaks for all.
    // A line without pieces passes undefined.
    openReturn(pieces[0]?.applicationId, caller)
    confirmAll(pieces)
    return null
  },
  'reimbursementSampleClothesForceCheck',
)

answer(
  api.batchForceCheck,
  ({ id }, caller) => {
    // openReturn runs before the pieces are gathered, so a refusal leaves all of them as they
    // were.
    confirmAll(linesOf(openReturn(Number(id), caller)).flatMap(piecesOf))
    return null
  },
  'reimbursementSampleClothesBatchForceCheck',
)
