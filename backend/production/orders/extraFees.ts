// Fees that were added to the bills of factories, or taken off them: examined three times before they are paid.
import * as api from '@/api/production/productionApi'
import type { PermissionCode } from '@/config/functions'
import { sumBy } from '@/domain/arithmetic'
import { isPositiveWhole } from '@/domain/numberRules'
import {
  feeChecks,
  feeTypes,
  type ExtraFee,
  type ExtraFeeFilter,
  type FlowFee,
  type NewExtraFee,
} from '@/domain/production/extraFee'
import { endTurn, stations, tellNext } from '../../approvals/next'
import { billed, billedLinesOf } from '../../finance/bills'
import { picturesIn } from '../../formFields'
import { factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { pageOf, Records, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { carrying, containing } from '../../search'
import { answer, type Sent } from '../../server'
import { styles } from '../../styles/styles'
import { isWithin, now } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { orders } from './orders'

/**
 * Examination is kept as facts, not as one status: `nextFor` works out from `producers` and the
 * two flags whose turn it is. `paid`, or a line on a bill, closes the fee to every change made
 * through `openFee`.
 */
interface Fee {
  id: number
  /** The production order that it is charged to. */
  orderId: number
  source: number
  name: string
  /** Below 0 it is taken off. */
  amount: number
  img: string
  deliveryFlowId?: number
  problemId?: number
  /** The material that was sent once more. */
  outLineId?: number
  /** Who has examined it for production; several may. */
  producers: number[]
  personnelExamined: boolean
  financeExamined: boolean
  paid: boolean
  createUserId: number
  createTime: string
}

export const extraFees = new Records<Fee>()

/**
 * Amounts keep their sign, so 100 added and 30 deducted give 70. Fees that are not yet examined or
 * paid count as well.
 */
export const feesOf = (orderId: number) =>
  sumBy(
    extraFees.all((fee) => fee.orderId === orderId),
    'amount',
  )

/** Whoever has agreed to an amount has not agreed to another one. */
const unexamined = { producers: [] as number[], personnelExamined: false, financeExamined: false }

/**
 * The spread of `unexamined` is shallow: fees built here start with the very same empty
 * `producers` array. Replace that array, as the steps below do, and never push into it, or one
 * examiner would turn up on other fees too.
 */
export const newFee = (
  told: Pick<Fee, 'orderId' | 'source' | 'name' | 'amount' | 'createUserId'>,
  more: Partial<Fee> = {},
): Omit<Fee, 'id'> => ({
  ...told,
  img: '',
  ...unexamined,
  paid: false,
  createTime: now(),
  ...more,
})

const examined = (done: boolean) => (done ? feeChecks.examined : feeChecks.waiting)

/**
 * The sign decides the type: -30 is listed as deducted, 30 as added. One producer is enough for
 * the production check to count as done, however many names are listed.
 */
function asListed(fee: Fee): ExtraFee {
  const { batchNum, purchaseOrderId, categoryId, factoryId } = orders.get(fee.orderId)
  const { img, categoryNum } = styles.get(categoryId)
  return {
    extraFeeId: fee.id,
    source: fee.source,
    type: fee.amount < 0 ? feeTypes.deducted : feeTypes.added,
    name: fee.name,
    amount: fee.amount,
    img: picturesIn(fee.img),
    categoryImg: [{ url: img }],
    batchNum,
    orderId: purchaseOrders.get(purchaseOrderId).orderId,
    categoryNum,
    factoryName: factoryNamed(factoryId),
    produceExamine: examined(fee.producers.length > 0),
    produceExamineUser: fee.producers.map(nameOf).join(','),
    personnelExamine: examined(fee.personnelExamined),
    financeExamine: examined(fee.financeExamined),
    status: fee.paid ? 1 : 0,
    createUser: nameOf(fee.createUserId),
    createTime: fee.createTime,
  }
}

/** By one of these somebody charges a factory. */
const charging = ['inferiorExtraFeeAdd', 'qualityExtraFeeSingleAdd', 'problemExtraFeeAdd'] as const

/** Who only charges factories reads what he has charged himself; for problems, what others have, too. */
answer(
  api.followList,
  (sent: Partial<Sent<ExtraFeeFilter>> & Paging, { member, may }) => {
    // Dates, factory and creator are tested on the stored fee, before `asListed` looks up order,
    // style and names. The last two filters have to follow it, because `type`, `status` and the
    // three checks exist as codes only in the listed form, and `orderId` there is the number of
    // the purchase order, no longer the key of the production order.
    const { factoryId, createUser } = sent
    const found = extraFees
      .all(({ createTime }) => isWithin(createTime, sent.createTimeStart, sent.createTimeEnd))
      .filter(({ orderId }) => !factoryId || orders.get(orderId).factoryId === Number(factoryId))
      .filter(({ createUserId }) => !createUser || createUserId === Number(createUser))
      .filter(({ createUserId, problemId }) => {
        // Without the right to follow all fees, a caller gets his own and, if he may charge for
        // problems, those that carry a `problemId`. A fee without one stays hidden from him unless
        // he made it.
        return may('extraFeeFollow') || createUserId === member?.id || (!!problemId && may('problemExtraFeeAdd'))
      })
      .map(asListed)
      .filter(carrying(sent, 'type', 'produceExamine', 'personnelExamine', 'financeExamine', 'status'))
      .filter(containing(sent, 'orderId', 'categoryNum', 'batchNum', 'name'))
    // Paging comes last, so that pages are cut from what this caller may see.
    return pageOf(found, sent)
  },
  ['extraFeeFollow', 'processFinanceBill', ...charging],
)

/** What stands on a bill is paid as it stands there. */
export const isBilled = ({ id }: Fee) => billedLinesOf(billed.fee, id).length > 0

/** A fee that is still to be settled. */
function openFee(id: string | number) {
  // A fee that is both paid and billed is refused as paid, since that is tested first. Callers
  // write straight to the record that comes back, so every check has to be over by then.
  const fee = extraFees.get(id)
  if (fee.paid) throw new Refusal('该费用已支付，不能修改')
  if (isBilled(fee)) throw new Refusal('该费用已开财务单据，请先作废该单据')
  return fee
}

/** What the accountant has agreed to stays until he takes that back. */
function changeableFee(id: string | number) {
  // Editing and deleting come through here, the examinations through `openFee`: with this stricter
  // check the accountant could never take back his own consent.
  const fee = openFee(id)
  if (fee.financeExamined) throw new Refusal('该费用财务已审核，请先取消审核')
  return fee
}

/**
 * Production comes first, whatever the other two flags say. After that personnel and finance share
 * one station and may agree in either order; nothing is returned once all three are done.
 */
function nextFor({ producers, personnelExamined, financeExamined }: Fee) {
  if (!producers.length) return stations.newFee
  if (!personnelExamined || !financeExamined) return stations.producedFee
}

/** Whoever has to examine it now hears of that. */
function passOn(fee: Fee, caller: Caller) {
  const next = nextFor(fee)
  // The text carries name and amount, for instance "SC1001-1，返工-30元", which is why an edited fee
  // has to be passed on again.
  if (next) tellNext(next, fee.id, `${orders.get(fee.orderId).batchNum}，${fee.name}${fee.amount}元`, caller)
  else endTurn(stations.newFee, fee.id, caller)
}

/**
 * The fee has no id until it is stored, so it is added first and the stored record is passed on.
 */
export const charge = (fee: Omit<Fee, 'id'>, caller: Caller) => passOn(extraFees.add(fee), caller)

/**
 * Refuses nothing itself: whoever calls it must have made sure that the fee may still go, as
 * deletion does with `changeableFee`.
 */
export function takeBack({ id }: Fee, caller: Caller) {
  endTurn(stations.newFee, id, caller)
  extraFees.remove(id)
}

/**
 * Wraps a single change so that paid and billed fees are refused before it, and the next examiner
 * is told after it only if the turn has moved. With production done, the consent of personnel
 * leaves the turn at `producedFee` and sends nothing; that of finance then ends it.
 */
function examine(by: (fee: Fee, caller: Caller) => void) {
  return ({ extraFeeId }: { extraFeeId: string }, caller: Caller) => {
    const fee = openFee(extraFeeId)
    // Has to be read before `by` runs, because `by` changes this same fee.
    const before = nextFor(fee)
    by(fee, caller)
    if (nextFor(fee) !== before) passOn(fee, caller)
  }
}

/**
 * Each row holds the call, the right it takes and the change it makes. The Set keeps a producer
 * who examines twice from being listed twice.
 */
const steps = [
  [
    api.produceExamine,
    'extraFeeProduceExamine',
    (fee, { member }) => void (fee.producers = [...new Set([...fee.producers, member!.id])]),
  ],
  [
    api.cancelProduceExamine,
    'extraFeeCancelProduceExamine',
    (fee, { member }) => {
      // A producer withdraws only his own consent. With producers 3 and 5, the withdrawal of 3
      // leaves the fee examined; that of 5 as well sends it back to `newFee`.
      if (!fee.producers.includes(member!.id)) throw new Refusal('您没有审核过该费用')
      fee.producers = fee.producers.filter((id) => id !== member!.id)
    },
  ],
  [api.personnelExamine, 'extraFeePersonnelExamine', (fee) => void (fee.personnelExamined = true)],
  [api.cancelPersonnelExamine, 'extraFeeCancelPersonnelExamine', (fee) => void (fee.personnelExamined = false)],
  [api.financeExamine, 'extraFeePersonnelExamine', (fee) => void (fee.financeExamined = true)],
  [api.cancelFinanceExamine, 'extraFeeCancelPersonnelExamine', (fee) => void (fee.financeExamined = false)],
] satisfies [typeof api.produceExamine, PermissionCode, (fee: Fee, caller: Caller) => void][]

for (const [action, right, by] of steps) answer(action, examine(by), right)

/** What was typed, if it can be a fee. One for material may have cents, and keeps them. */
function typedFee({ name, amount, img }: Pick<Sent<NewExtraFee>, 'name' | 'amount' | 'img'>, known?: Fee) {
  // The minus sign is taken off before the test, so "-30" passes as 30. An amount equal to the
  // known one passes untested: a fee of 12.5 can be renamed, but not changed to 13.5. For a new
  // fee `known` is missing and the exception never applies.
  if (!isPositiveWhole(String(amount).replace('-', '')) && Number(amount) !== known?.amount)
    throw new Refusal('金额请输入正整数')
  if (!name) throw new Refusal('请输入费用名称')
  return { name, amount: Number(amount), img }
}

answer(
  api.extraFeeUpdate,
  ({ id, ...sent }, caller) => {
    const fee = changeableFee(id)
    const typed = typedFee(sent, fee)
    // The comparison is made before `Object.assign` writes, so it still sees the old amount. From
    // 100 to 120 clears the examinations; with the same amount it yields false, which
    // `Object.assign` ignores.
    Object.assign(fee, typed, typed.amount !== fee.amount && unexamined)
    passOn(fee, caller)
  },
  'productionExtraFeeUpdate',
)

answer(
  api.extraFeeDelete,
  ({ ids }, caller) => {
    // `map` checks the whole list before `forEach` removes anything: if 5 is locked in "4,5,6", 4
    // stays as well.
    ids
      .split(',')
      .map(changeableFee)
      .forEach((fee) => takeBack(fee, caller))
  },
  'extraFeeFollowDelete',
)

/**
 * Checks and builds a fee without storing it, so that a caller can build several before the first
 * is charged.
 */
function add(sent: NewExtraFee | Sent<NewExtraFee>, { member }: Caller) {
  const { productionId, purchaseOrderId, source, deliveryFlowId, problemId } = sent
  if (!productionId) throw new Refusal('请选择生产单')
  const order = orders.get(productionId)
  // The purchase order is optional, but if it is sent, the production order must belong to it.
  if (purchaseOrderId && order.purchaseOrderId !== Number(purchaseOrderId)) throw new Refusal('生产单不属于该采购单')
  // Keys without a value are left out altogether, so a fee with no delivery or problem behind it
  // does not carry an id of 0.
  const cause = {
    ...(deliveryFlowId && { deliveryFlowId: Number(deliveryFlowId) }),
    ...(problemId && { problemId: Number(problemId) }),
  }
  const told = { orderId: order.id, source: Number(source), createUserId: member!.id }
  return newFee({ ...told, ...typedFee(sent as Sent<NewExtraFee>) }, cause)
}

answer(
  api.productionExtraFeeAdd,
  ({ jsonStr }, caller) => {
    // All rows are built before the first is charged, so one bad row refuses the whole list and
    // nobody is told of half of it.
    const fees = (JSON.parse(jsonStr) as NewExtraFee[]).map((fee) => add(fee, caller))
    fees.forEach((fee) => charge(fee, caller))
  },
  'processFinanceBill',
)

answer(
  api.singleAdd,
  (sent, caller) => {
    charge(add(sent, caller), caller)
  },
  charging,
)

export const feesTold = (fits: (fee: Fee) => boolean): FlowFee[] =>
  extraFees.all(fits).map(({ name, amount, paid, createUserId, createTime }) => ({
    name,
    amount,
    status: paid ? 1 : 0,
    username: nameOf(createUserId),
    createTime,
  }))

// A missing id becomes NaN, which equals nothing, so fees that belong to no delivery are not
// returned by mistake.
answer(
  api.inferiorExtraFee,
  ({ deliveryFlowId }) => feesTold((fee) => fee.deliveryFlowId === Number(deliveryFlowId)),
  'inferiorExtraFeeDetail',
)
