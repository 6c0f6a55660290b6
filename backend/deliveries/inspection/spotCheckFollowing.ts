// What becomes of spot checks.
import * as api from '@/api/production/productionOrderApi'
import { accDiv, Mul, sumBy } from '@/domain/arithmetic'
import {
  bulkStatuses,
  faultInWithdrawal,
  type ListedSpotCheck,
} from '@/domain/deliveries/inspection/spotCheckFollowing'
import { isAmount } from '@/domain/numberRules'
import { stepTypes } from '@/domain/production/order'
import { codeType } from '@/domain/styles/commonCode'
import { messages } from '../../approvals/messages'
import { commonCodes } from '../../commonCodes'
import { numberBy, picturesIn } from '../../formFields'
import { factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import { piecesOf } from '../../production/orders/orderLines'
import { sharesOfFlow } from '../../production/pieceWork/deliveredWork'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { containing, isAmong, isInRange } from '../../search'
import { answer } from '../../server'
import { styleClasses } from '../../styles/styleClasses'
import { skus, styles } from '../../styles/styles'
import { isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { deliveries, orderOf } from '../deliveries'
import { ordered } from '../figures'
import { namesProblem, spotChecks, toReporters, type SpotCheck } from './spotChecks'

/**
 * Splitting an empty text gives one empty part; the filter removes it, so no codes means an empty
 * list.
 */
const codesIn = (codes: string) => codes.split(',').filter(Boolean)

/** A check as it is searched; how many pieces were ordered is counted for those that are shown. */
function listed(check: SpotCheck) {
  // Gathers a row from the SKU, the style, the purchase and, if there is one, the delivery. The
  // values that only the search needs are returned beside the row and not in it.
  const { id, type, skuId, purchaseOrderId, quantity, resultType, problemQuantity, problemDetail, createTime } = check
  const { code, categoryId } = skus.get(skuId)
  const { categoryNum, img, classes } = styles.get(categoryId)
  const { orderId, createTime: purchaseTime } = purchaseOrders.get(purchaseOrderId)
  // A check need not belong to a delivery. Then order is undefined as well, and the delivery
  // number, the factory and the inspector stay empty.
  const flow = check.flowId ? deliveries.get(check.flowId) : undefined
  const order = flow && orderOf(flow)
  // The shares of the inspection that belong to this SKU. Only the first one counts: its worker is
  // shown as the inspector and is the one that the search compares.
  const checkers = flow ? sharesOfFlow(stepTypes.inspection, flow.id).filter(({ refId }) => refId === skuId) : []
  // The two figures left out of the type are added by the list once the page is cut.
  const row: Omit<ListedSpotCheck, 'orderQuantity' | 'totalQuantity'> = {
    id,
    type,
    img,
    orderId,
    categoryNum,
    code,
    quantity,
    resultType: String(resultType),
    resultIds: check.problems.join(),
    resultName: check.problemNames,
    problemQuantity,
    problemDetail,
    problemImg: picturesIn(check.img),
    deliveryNum: flow ? numbered('SH', flow.id) : '',
    outBatchId: order?.outBatchId,
    className: classes.map((each) => styleClasses.get(each).name).join('/'),
    factoryName: order ? factoryNamed(order.factoryId) : '',
    username: nameOf(check.userId),
    createTime,
    tailCheckUserName: [...new Set(checkers.slice(0, 1).map(({ userId }) => nameOf(userId)))].join(),
    dealResult: check.dealResult ?? '',
    fine: check.fine ?? '',
    massStatus: check.bulkStatus ?? bulkStatuses.open,
    massDealResult: check.bulkResults ?? '',
    massDealResultStr: codesIn(check.bulkResults ?? '')
      .flatMap((code) => commonCodes.find(({ id }) => id === Number(code))?.value ?? [])
      .join(),
  }
  // The search drops everything but row again after it has compared the class, the factory and the
  // inspector.
  return { row, check, purchaseTime, classes, factoryId: order?.factoryId, checker: checkers[0]?.userId }
}

/**
 * True if nothing is asked, or if at least one code of the row is among those asked. A row with
 * the codes "4,9" passes when 9 is asked; a row without codes passes only when nothing is asked.
 */
const shares = (asked: string | undefined, codes: string) =>
  !asked || codesIn(codes).some((each) => isAmong(asked, each))

// The filters run from the stored check to the finished row, and paging comes last. The problem
// rate is a percentage of the sample: 3 problem pieces in 20 make 15. foundIn refuses a sample of
// 0, which keeps the division sound.
answer(
  api.productionSpotCheckList,
  (sent) => {
    // Problems and creation time are compared on the stored check, before listed looks up all the
    // related records.
    const found = spotChecks
      .all(namesProblem(sent.resultIds))
      .filter(({ createTime }) => isWithin(createTime, sent.createTimeStart, sent.createTimeEnd))
      .map(listed)
      .filter(({ purchaseTime }) => isWithin(purchaseTime, sent.purchaseTimeStart, sent.purchaseTimeEnd))
      .filter(({ check, factoryId, classes, checker }) => {
        const isOfClass = !sent.classIds || classes.some((each) => isAmong(sent.classIds, each))
        // A check without a known inspector is compared as 0, so that there is a value to compare
        // when an inspector is asked for.
        const isBy =
          isAmong(sent.userId, check.userId) && (!sent.tailCheckUser || isAmong(sent.tailCheckUser, checker ?? 0))
        // Without a delivery factoryId is undefined and equals no number, so such checks drop out
        // as soon as a factory is asked.
        return isOfClass && isBy && (!sent.factoryId || factoryId === Number(sent.factoryId))
      })
      .map(({ row }) => row)
      .filter(containing(sent, 'orderId', 'categoryNum', 'deliveryNum'))
      .filter(({ categoryNum, code }) => !sent.num || `${categoryNum} ${code}`.includes(sent.num))
      .filter(
        (row) =>
          isAmong(sent.type, row.type) &&
          isAmong(sent.resultType, String(row.resultType)) &&
          isAmong(sent.massStatus, row.massStatus) &&
          shares(sent.massDealResult, row.massDealResult) &&
          shares(sent.dealResult, row.dealResult),
      )
      .filter(({ problemQuantity, quantity }) =>
        isInRange(Mul(accDiv(problemQuantity, quantity), 100), sent.problemRateStart, sent.problemRateEnd),
      )
    // Ordered pieces are counted here because only the rows of one page are left by now.
    return pageOf(found, sent).map((row): ListedSpotCheck => {
      // The row has no purchase or SKU id, so both are read again from the check. Without a batch
      // totalQuantity is 0.
      const { purchaseOrderId, skuId } = spotChecks.get(row.id)
      return {
        ...row,
        orderQuantity: sumBy(ordered({ purchaseOrderId, skuId }), 'quantity'),
        totalQuantity: row.outBatchId ? piecesOf(Number(row.outBatchId), skuId) : 0,
      }
    })
  },
  ['spotCheckList', ...toReporters],
)

// The amount must pass isAmount and is kept as a number. The void keeps the assigned value from
// being sent back as the answer.
answer(
  api.updateFine,
  ({ spotCheckId, fine }) => void (spotChecks.get(spotCheckId).fine = Number(numberBy(isAmount, fine))),
  'productionSpotCheckUpdate',
)
// Kept as the text that was sent; the search splits it at the commas later.
answer(
  api.updateDealResult,
  ({ id, dealResult }) => void (spotChecks.get(id).dealResult = dealResult),
  'productionSpotCheckUpdate',
)

/** With a result a submitted check is handled. */
answer(
  api.saveMassResult,
  ({ spotCheckId, massDealResult }) => {
    // All codes must be common codes of the bulk result type. This is tested before anything is
    // written, so one wrong code leaves the check as it was. An empty text has no codes and
    // passes, which clears the result.
    const check = spotChecks.get(spotCheckId)
    const isOurs = (id: string) => commonCodes.get(id).type === codeType.bulkResult
    if (!codesIn(massDealResult).every(isOurs)) throw new Refusal('数据不存在')
    check.bulkResults = massDealResult
    // Taking the result away sets a handled check back to submitted. A check that was never
    // submitted gets no status from this, whatever result is saved.
    if (check.bulkStatus) check.bulkStatus = massDealResult ? bulkStatuses.handled : bulkStatuses.submitted
  },
  'productionSpotCheckUpdate',
)

// Gives the checks a status of their own; until then they have none and are listed as open.
answer(
  api.submitMass,
  ({ ids }) => spotChecks.named(ids).forEach((check) => (check.bulkStatus = bulkStatuses.submitted)),
  'spotCheckSubmitMass',
)
answer(
  api.cancelSubmitMass,
  ({ ids }) => {
    const checks = spotChecks.named(ids)
    // The rule looks at all named checks together, with a missing status read as open, before the
    // first one is changed. One fault therefore stops the whole withdrawal.
    const fault = faultInWithdrawal(checks.map(({ bulkStatus }) => ({ massStatus: bulkStatus ?? bulkStatuses.open })))
    if (fault) throw new Refusal(fault)
    // The status is removed and not set to open: the list shows a missing one as open anyway, and
    // saveMassResult moves a status only where there is one.
    checks.forEach((check) => (check.bulkStatus = undefined))
  },
  'spotCheckCancelSubmitMass',
)
answer(api.productionSpotCheckDelete, ({ id }) => spotChecks.remove(id), 'productionSpotCheckDelete')

answer(
  api.sendMassMsg,
  ({ notifyUsers, content, img, dingDingGroupRobotIds: groups }, { member }) => {
    // The message is stored under the sender's id, which lastNotifyUser searches by. A caller
    // without a member can't send one.
    messages.add({ fromUserId: member!.id, notifyUsers, content, img, groups })
  },
  'sendCheckMassMsg',
)
// Offers the recipients of a message that this member sent before, or null if there is none.
// Messages that tell adds for a spot check carry the sender too and so count as well.
answer(
  api.lastNotifyUser,
  (_sent, { member }) => messages.find(({ fromUserId }) => fromUserId === member!.id)?.notifyUsers ?? null,
  'sendCheckMassMsg',
)
