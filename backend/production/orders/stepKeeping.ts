// An order's own steps: copied from the style when it is put out, then kept by the workshop.
import * as api from '@/api/production/productionApi'
import { handling, toDoType } from '@/domain/approvals/toDo'
import { sumBy } from '@/domain/arithmetic'
import { isUnsigned } from '@/domain/numberRules'
import { stages, stepTypes, type LaterStage } from '@/domain/production/order'
import type { HistoryOrder, HistoryOrderFilter, OrderStep, SentOrderStep } from '@/domain/production/orderSteps'
import { digitsOf } from '@/domain/styles/form/styleNumber'
import { giveToDo } from '../../approvals/toDos'
import { numberBy } from '../../formFields'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { numbered, pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, type Sent } from '../../server'
import { stepFor } from '../../styles/rights'
import { styles } from '../../styles/styles'
import { isWithin } from '../../time'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { cutFor } from '../cutting/cutPieces'
import { feiSteps } from '../pieceWork/feiSteps'
import { tooLateFor } from '../pieceWork/gone'
import { isRegistered, removeShares } from '../pieceWork/shares'
import { orderLines } from './orderLines'
import { isCraftOrder, orders } from './orders'
import { orderSteps, type StoredStep } from './orderSteps'

/**
 * Rework shares are left out even where their stepId is the same, so rework alone neither keeps a
 * step nor makes anyone its receiver.
 */
const sharesOf = ({ id }: StoredStep) => feiSteps.all(({ type, stepId }) => type !== stepTypes.rework && stepId === id)

/**
 * One registered share is enough to keep the step.
 */
const isWorkedOn = (step: StoredStep) => sharesOf(step).some(isRegistered)
/**
 * The set names a worker with several shares once. A share of which nothing was received yields an
 * empty list, which flatMap drops.
 */
const receiversOf = (step: StoredStep) => [
  ...new Set(sharesOf(step).flatMap(({ userId, receiveQuantity }) => (receiveQuantity ? userId : []))),
]

/**
 * craft and gone stay on the server, and orderId goes out as productionOrder. It is put back for
 * the two helpers, which take a whole stored step.
 */
const asStep = ({ craft: _craft, gone: _gone, orderId, ...step }: StoredStep, caller: Caller): OrderStep => ({
  ...stepFor(caller, step),
  productionOrder: orderId,
  isRegister: isWorkedOn({ ...step, orderId }) ? 1 : 0,
  receivedBy: receiversOf({ ...step, orderId })
    .map(nameOf)
    .join(),
})

/**
 * Narrows the type for tooLateFor, so cutting steps never get a gone list on saving.
 */
const isLater = (type: number): type is LaterStage => type === stepTypes.workshop || type === stepTypes.tail

/**
 * Steps with the same sort keep the order in which the records return them.
 */
const stepsOf = (orderId: number, types: readonly number[]) =>
  orderSteps
    .all((step) => step.orderId === orderId && types.includes(step.type))
    .sort((one, other) => one.sort - other.sort)

answer(
  api.productionStepList,
  ({ productionOrder, type }, caller) =>
    stepsOf(Number(productionOrder), type.split(',').map(Number)).map((step) => asStep(step, caller)),
  byRecord,
)

/** Whoever has received pieces for it hears that he needn't do them. */
function tellReceivers(step: StoredStep, userId: number) {
  // The receivers are read from the shares, so this has to run before the shares are removed.
  giveToDo(receiversOf(step), {
    userId,
    title: `工序【${step.name}】已取消`,
    content1: `${orders.get(step.orderId).batchNum}不再做这道工序，您已接收的件数不用完成`,
    type: toDoType.personal,
    handleType: handling.everybody,
  })
}

/** All steps of the three stages come at once. Those on which work is registered stay, whatever is sent. */
answer(
  api.saveProductionStep,
  ({ steps }, { member }) => {
    // A price that gives no number becomes 0, while miPrice is stored as numberBy returns it.
    const sent = (JSON.parse(steps) as SentOrderStep[]).map((step) => ({
      ...step,
      price: numberBy(isUnsigned, step.price) || 0,
      miPrice: numberBy(isUnsigned, step.miPrice),
    }))
    // The order is known only from the first step sent, so an empty list can't be saved, not even
    // to remove the last step.
    if (!sent.length) throw new Refusal('请新增工序')
    const { id: orderId } = orders.get(sent[0].productionOrder)
    // One nameless step or unknown stage refuses the whole list before anything is changed. The
    // type may come as text, hence the conversion.
    if (sent.some(({ type, name }) => !name || !stages.some((stage) => stage === Number(type))))
      throw new Refusal('请填写工序名称')
    const kept = stepsOf(orderId, stages)
    // With steps 1, 2 and 3 stored and 1 and 3 sent, step 2 goes, unless work is registered on it.
    // In that case it stays unchanged.
    const gone = kept.filter((step) => !sent.some(({ id }) => Number(id) === step.id) && !isWorkedOn(step))
    // The order matters: first the receivers are told, then the shares go, then the steps. Shares
    // removed earlier would leave nobody to tell.
    gone.forEach((step) => tellReceivers(step, member!.id))
    removeShares(gone.flatMap(sharesOf))
    gone.forEach(({ id }) => orderSteps.remove(id))
    const added: StoredStep[] = []
    for (const { id, type, name, price, miPrice, technical, sort, isOpen, isCount, time } of sent) {
      // Only this order's steps are searched. An id that isn't among them adds a new step instead
      // of changing one elsewhere.
      const step = kept.find((each) => each.id === Number(id))
      const fields = {
        type: Number(type),
        name,
        price,
        miPrice,
        technical: technical ?? '',
        sort,
        time: time ?? '',
        isOpen: Number(isOpen) ? 1 : 0,
        isCount: Number(isCount) ? 1 : 0,
      } as const
      // Changed in place, so orderId, craft and an earlier gone list survive, as fields doesn't
      // contain them.
      if (step) Object.assign(step, fields)
      else added.push(orderSteps.add({ ...fields, orderId }))
    }
    // Done after the loop, when each sent step has its new sort, so that tooLateFor meets the
    // finished list. Only added steps get it: pieces already past that point count as through in
    // throughStep.
    for (const step of added) if (isLater(step.type)) step.gone = tooLateFor(step, step.type)
  },
  'productionStepSave',
)

answer(
  api.historyOrderStep,
  (sent: Partial<Sent<HistoryOrderFilter>> & Paging, caller) => {
    const { num = '', orderId = '', createTimeStart, createTimeEnd } = sent
    // Craft orders and those outside the period drop out first, before styles and cut pieces are
    // looked up for each row.
    const found = orders
      .all(
        ({ createTime, productionType }) =>
          !isCraftOrder({ productionType }) && isWithin(createTime, createTimeStart, createTimeEnd),
      )
      .map(({ id, createTime, batchNum, outBatchId, purchaseOrderId, categoryId }): HistoryOrder => {
        const { img, categoryNum } = styles.get(categoryId)
        const ordered = orderLines.all((line) => line.orderId === id)
        return {
          createTime,
          img,
          batchNum,
          outBatchNum: numbered('WF', outBatchId),
          num: categoryNum,
          orderId: purchaseOrders.get(purchaseOrderId).orderId,
          cutNum: sumBy(ordered, ({ skuId }) => cutFor({ id, outBatchId }, skuId)),
          stepList: stepsOf(id, stages).map((step) => asStep(step, caller)),
        }
      })
      .filter((row) => digitsOf(row.num).includes(digitsOf(num)) && row.orderId.includes(orderId))
    // Cut into pages last, because the style number and purchase number that are filtered by come
    // from other records and are known only once the rows are built.
    return pageOf(found, sent)
  },
  byRecord,
)
