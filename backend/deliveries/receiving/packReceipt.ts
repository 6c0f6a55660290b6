// Deliveries that were booked together are received together.
import * as api from '@/api/production/productionApi'
import { awaitsFactory, isAgreed, notAgreed } from '@/domain/deliveries/receiving/receipt'
import { signStatuses, type ReceiptLine } from '@/domain/deliveries/receiving/receivingFlow'
import type { Caller } from '../../people/sessions'
import { total } from '../../production/pieceWork/registers'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { deliveredOf, deliveries, packBatches } from '../deliveries'
import { asReceived, once, receive, type Received } from './receiving'
import { isAgreement } from './recounts'

/** More than the factory has delivered, or agreed to. */
function isTooMuch({ line, counts }: Received) {
  // A held count raises the limit only when it has been agreed. With 50 delivered and 53 agreed,
  // 53 pieces pass and 54 are too much; without the agreement, 51 already are. Deliveries for
  // which isAgreement holds have no such limit.
  const agreed = line.held && isAgreed(line.confirmStatus) ? total(line.held) : 0
  return total(counts) > Math.max(deliveredOf([line]), agreed) && !isAgreement(deliveries.get(line.flowId))
}

/** A pack batch is received whole, as it was counted: what is missing in it counts 0. */
function receiveBatch(groups: ReceiptLine[][], deliveryBatchId: string | number, caller: Caller) {
  // The groups are flattened first, so the checks below see the batch as one list. They all come
  // before receive(), and one line that fails keeps the whole batch from being received.
  const received = once(groups.flat().map(asReceived))
  const { id } = packBatches.get(deliveryBatchId)
  if (received.some(({ line }) => deliveries.get(line.flowId).packBatchId !== id)) throw new Refusal('数据不存在')
  if (received.some(({ line }) => line.signStatus === signStatuses.received))
    throw new Refusal('已收货的数据,不能继续收货')
  if (received.some(({ line }) => awaitsFactory(line, isAgreement(deliveries.get(line.flowId)))))
    throw new Refusal(notAgreed)
  // Only the first SKU with too many pieces is named in the refusal; others show up when the
  // request is repeated.
  const surplus = received.find(isTooMuch)?.line
  if (surplus)
    throw new Refusal(
      `${skus.get(surplus.skuId).code}交货${deliveredOf([surplus])}件，多出的请先在交货单收货中差异挂起`,
    )
  receive(received, caller)
}

answer(
  api.addByBatch,
  ({ jsonStr, deliveryBatchId }, caller) => receiveBatch(JSON.parse(jsonStr), deliveryBatchId, caller),
  'batchQualityConfirm',
)

answer(
  api.deliveryBatchList,
  ({ num, deliveryBatchId, flowId, ...paging }) => {
    // A batch id goes before a delivery id. A delivery that was booked alone leads to no batch,
    // and then the list stays empty instead of showing everything. Only when neither is given do
    // all batches count.
    const wanted = deliveryBatchId || (flowId && deliveries.get(flowId).packBatchId)
    const isAsked = ({ id }: { id: number }) => (wanted ? id === Number(wanted) : !flowId)
    const rows = packBatches.all(isAsked).map(({ id }) => ({ id, num: numbered('DB', id) }))
    return pageOf(
      rows.filter((each) => each.num.includes(num ?? '')),
      paging,
    )
  },
  ['deliveryReceiveWorkbench', 'packCheck'],
)
