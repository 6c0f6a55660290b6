import { reactive, watch } from 'vue'
import { mobileDeliveryList } from '@/api/production/productionApi'
import { useDraft } from '@/components/forms/useDraft'
import { countsOf, isSameCounts, type TypedCounts } from '@/domain/deliveries/receiving/counting'
import { signStatuses, type DeliverySku, type ReceivingFlow } from '@/domain/deliveries/receiving/receivingFlow'

const isOpen = ({ signStatus }: DeliverySku) => signStatus !== signStatuses.received

const keyOf = ({ flowId, skuId }: DeliverySku) => `${flowId} ${skuId}`

const knownIn = (deliveries: readonly ReceivingFlow[]): Record<string, TypedCounts> =>
  Object.fromEntries(
    deliveries.flatMap(({ detail, type }) =>
      detail.filter(isOpen).map((sku) => [keyOf(sku), countsOf(sku, type)] as const),
    ),
  )

/** What the receiver has counted of the listed deliveries, over what their records say. */
export function useTypedCounts(listed: () => readonly ReceivingFlow[], name = 'counts') {
  const typed = reactive<Record<string, TypedCounts>>({})
  const draft = useDraft(typed, name)

  /** They are received, or sent back. */
  function forget(skus: readonly DeliverySku[]) {
    const clear = () => skus.forEach((sku) => delete typed[keyOf(sku)])
    clear()
    draft.refill(clear)
  }

  watch(
    () => [...listed()],
    (deliveries) => {
      forget(deliveries.flatMap(({ detail }) => detail.filter((sku) => !isOpen(sku))))
      draft.refill(() => Object.assign(typed, knownIn(deliveries)))
    },
  )

  const of = (sku: DeliverySku, { type }: ReceivingFlow) => (isOpen(sku) && typed[keyOf(sku)]) || countsOf(sku, type)

  /** The server has them as they were typed; the list tells that a moment later. */
  function settle(skus: readonly DeliverySku[], delivery: ReceivingFlow) {
    const sent = skus.map((sku) => [keyOf(sku), { ...of(sku, delivery) }])
    draft.refill(() => Object.assign(typed, Object.fromEntries(sent)))
  }

  return {
    draft,
    knownIn,
    of,
    forget,
    settle,
    type: (sku: DeliverySku, counts: TypedCounts) => void (typed[keyOf(sku)] = counts),

    /** Some SKU was counted otherwise than the record says. */
    differ: (delivery: ReceivingFlow) =>
      delivery.detail.some((sku) => !isSameCounts(of(sku, delivery), countsOf(sku, delivery.type))),

    /** Before they are booked: what a colleague has counted meanwhile stays. */
    join: ({ id }: ReceivingFlow) =>
      draft.join(async () => knownIn((await mobileDeliveryList({ flowId: id, currentPage: 1, pageSize: 1 })).data)),
  }
}

export type ReceiverCounts = ReturnType<typeof useTypedCounts>
