// An order's own steps: copied from the style when it is put out, then kept by the workshop.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { isUnsigned } from '@/domain/numberRules'
import { stages, stepTypes } from '@/domain/production/order'
import type { HistoryOrder, HistoryOrderFilter, OrderStep, SentOrderStep } from '@/domain/production/orderSteps'
import { digitsOf } from '@/domain/styles/form/styleNumber'
import { numberBy } from '../../formFields'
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
import { isRegistered, removeShares } from '../pieceWork/shares'
import { orderLines } from './orderLines'
import { isCraftOrder, orders } from './orders'
import { orderSteps, type StepCopy } from './orderSteps'

type Kept = StepCopy & { id: number; orderId: number }

const sharesOf = ({ id }: Kept) => feiSteps.all(({ type, stepId }) => type !== stepTypes.rework && stepId === id)

const isWorkedOn = (step: Kept) => sharesOf(step).some(isRegistered)

const asStep = ({ craft: _craft, orderId, ...step }: Kept, caller: Caller): OrderStep => ({
  ...stepFor(caller, step),
  productionOrder: orderId,
  isRegister: isWorkedOn({ ...step, orderId }) ? 1 : 0,
})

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

/** All steps of the three stages come at once. Those on which work is registered stay, whatever is sent. */
answer(
  api.saveProductionStep,
  ({ steps }) => {
    const sent = (JSON.parse(steps) as SentOrderStep[]).map((step) => ({
      ...step,
      price: numberBy(isUnsigned, step.price) || 0,
      miPrice: numberBy(isUnsigned, step.miPrice),
    }))
    if (!sent.length) throw new Refusal('请新增工序')
    const { id: orderId } = orders.get(sent[0].productionOrder)
    if (sent.some(({ type, name }) => !name || !stages.some((stage) => stage === Number(type))))
      throw new Refusal('请填写工序名称')
    const kept = stepsOf(orderId, stages)
    const gone = kept.filter((step) => !sent.some(({ id }) => Number(id) === step.id) && !isWorkedOn(step))
    removeShares(gone.flatMap(sharesOf))
    gone.forEach(({ id }) => orderSteps.remove(id))
    for (const { id, type, name, price, miPrice, technical, sort, isOpen, isCount, time } of sent) {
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
      if (step) Object.assign(step, fields)
      else orderSteps.add({ ...fields, orderId })
    }
  },
  'productionStepSave',
)

answer(
  api.historyOrderStep,
  (sent: Partial<Sent<HistoryOrderFilter>> & Paging, caller) => {
    const { num = '', orderId = '', createTimeStart, createTimeEnd } = sent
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
    return pageOf(found, sent)
  },
  byRecord,
)
