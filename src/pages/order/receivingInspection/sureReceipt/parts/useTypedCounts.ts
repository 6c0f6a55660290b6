import { reactive } from 'vue'
import { useDraft } from '@/components/forms/useDraft'
import { countsOf, isSameCounts, type TypedCounts } from '@/domain/deliveries/receiving/counting'
import { signStatuses, type DeliverySku, type ReceivingFlow } from '@/domain/deliveries/receiving/receivingFlow'

/** What the receiver has counted of the listed deliveries. Only what differs from the record is kept. */
export function useTypedCounts() {
  const typed = reactive<Record<number, TypedCounts>>({})
  useDraft(typed, 'counts')

  const isOpen = ({ signStatus }: DeliverySku) => signStatus !== signStatuses.received
  const loaded = (sku: DeliverySku, { type }: ReceivingFlow) => countsOf(sku, type)

  const forget = (skus: DeliverySku[]) => skus.forEach(({ deliveryId }) => delete typed[deliveryId])

  return {
    of: (sku: DeliverySku, delivery: ReceivingFlow) => (isOpen(sku) && typed[sku.deliveryId]) || loaded(sku, delivery),

    type(sku: DeliverySku, delivery: ReceivingFlow, counts: TypedCounts) {
      if (isSameCounts(counts, loaded(sku, delivery))) delete typed[sku.deliveryId]
      else typed[sku.deliveryId] = counts
    },

    /** Some SKU was counted otherwise than the record says. */
    differ: ({ detail }: ReceivingFlow) => detail.some((sku) => isOpen(sku) && typed[sku.deliveryId]),

    /** What the record says by now need not be kept. */
    settle: (deliveries: ReceivingFlow[]) =>
      deliveries.forEach((delivery) =>
        delivery.detail.forEach((sku) => {
          const counts = typed[sku.deliveryId]
          if (counts && isSameCounts(counts, loaded(sku, delivery))) delete typed[sku.deliveryId]
        }),
      ),

    /** They are received, or sent back. */
    forget,
  }
}

export type ReceiverCounts = ReturnType<typeof useTypedCounts>
