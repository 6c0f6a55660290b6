import { shallowRef } from 'vue'
import { felList, type saveFei } from '@/api/production/productionApi'
import { agrees } from '@/components/actions/agrees'
import type { FeiTicket } from '@/domain/production/feiTicket'
import { sendOnce } from '@/utils/sending/sendOnce'

const isHere = ({ flowId }: FeiTicket) => !flowId

/** The fei tickets of an order, and what is done with all that have not left cutting. */
export function useTickets(productionOrder: number) {
  const tickets = shallowRef<FeiTicket[]>()
  const read = async () => void (tickets.value = await felList({ productionOrder }))

  return {
    tickets,
    read,

    /** When no answer comes, the tickets tell whether it was done. */
    turn: (action: typeof saveFei, isDone: (ticket: FeiTicket) => boolean) =>
      sendOnce(action, { productionOrder }, async (asked) =>
        (await felList(asked)).filter(isHere).every(isDone) ? [asked] : [],
      ),

    /** A colleague may have laid out more meanwhile. */
    agrees: (question: string, title?: string) =>
      agrees(question, {
        title,
        looks: () => ({ about: [['未交货', `${tickets.value!.filter(isHere).length}扎`]] }),
        renew: read,
      }),
  }
}
