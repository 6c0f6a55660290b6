// What moves between cutting and the workshop: cutting hands bundles over, the workshop receives them.
import type { Paging } from '@/api/action'
import { carNotReceiveList, handoverCarReceive, handoverCutAdd, transferList } from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import { sendOnce } from '@/utils/sending/sendOnce'
import type { BundleToMove, BundleToReceive } from '@/domain/production/feiTicket'

/** 0: still to be moved. 2: it has been. */
export type MoveStatus = 0 | 2
type Query = { categoryNum: string } & Paging

/** The pieces to move can be corrected. */
export interface Bundle extends Omit<BundleToMove, 'quantity' | 'handoverNumber'> {
  /**
   * The row's own id when receiving, but `feiId` when handing over. `whenGone` compares bundles by
   * it, so a load has to fill it the same way each time.
   */
  id: number
  /** The style's number. */
  categoryNum: string
  /**
   * Starts equal to `offered` and becomes a string once it is typed over; `offered` keeps the
   * number that the row came with.
   */
  quantity: number | string
  /** Pieces that there are to move. */
  offered: number
  /** Pieces that were moved. */
  moved: number
  checked: boolean
}

/** Bundles of one style. */
export interface BundlesOfStyle {
  id: string
  /**
   * Comes with the style when receiving, and is summed up from the bundles when handing over.
   */
  quantity: number
  bundles: Bundle[]
  open: boolean
}

const group = (id: string, quantity: number, bundles: Bundle[]): BundlesOfStyle => ({
  id,
  quantity,
  bundles,
  open: false,
})

async function toReceive(status: MoveStatus, query: Query) {
  const { data } = await carNotReceiveList({ ...query, receiveStatus: status })
  const bundle = (categoryNum: string) => (row: BundleToReceive) => ({
    ...row,
    categoryNum,
    offered: row.quantity,
    moved: row.receivedNumber,
    checked: true,
  })
  return data.map(({ categoryNum, quantity, detail }) =>
    group(categoryNum, quantity, (detail || []).map(bundle(categoryNum))),
  )
}

async function toHandOver(status: MoveStatus, query: Query) {
  const { data } = await transferList({ ...query, status })
  const bundle = (categoryNum: string) => (row: BundleToMove) => ({
    ...row,
    categoryNum,
    id: row.feiId,
    offered: row.quantity,
    moved: row.handoverNumber,
    checked: true,
  })
  return data.map(({ num, detail }) => {
    const rows = detail || []
    // Bundles still to be moved (status 0) count with all their pieces, those already moved
    // (status 2) with the pieces handed over. A style without details gives 0 and no bundles.
    return group(num, sumBy(rows, status ? 'handoverNumber' : 'quantity'), rows.map(bundle(num)))
  })
}

/** When no answer comes: what was moved does not wait any more. */
const whenGone =
  (load: typeof toReceive, groups: Bundle[][]) =>
  async <Sent>(asked: Sent) => {
    const moved = groups.flat()
    const styles = [...new Set(moved.map(({ categoryNum }) => categoryNum))]
    // Status 0 asks for what still waits. Each style is read once, however many of its bundles
    // were sent.
    const read = (categoryNum: string) => load(0, { categoryNum, currentPage: 1, pageSize: 1000 })
    const waiting = (await Promise.all(styles.map(read))).flat().flatMap(({ bundles }) => bundles)
    // One bundle still waiting is enough for the whole request to count as not done. If three were
    // sent and one is found again, the answer is `[]`; if none is found, it is the request itself.
    return waiting.some(({ id }) => moved.some((bundle) => bundle.id === id)) ? [] : [asked]
  }

/**
 * All groups go into one flat list, since a receipt needs no more than the id and the number of
 * each bundle.
 */
function receive(groups: Bundle[][]) {
  const feis = groups.flat().map(({ id, quantity }) => ({ id, number: quantity }))
  return sendOnce(handoverCarReceive, { feis: JSON.stringify(feis) }, whenGone(toReceive, groups))
}

/** One hand-over for each putting-out in a group. */
function handOver(groups: Bundle[][]) {
  // Bundles of one group with `outBatchId` 7, 7 and 9 become two hand-overs, with two lines and
  // one. The same batch in two groups gives two hand-overs, as each group is split by itself.
  const handovers = groups.flatMap((bundles) => {
    const batches = [...new Set(bundles.map(({ outBatchId }) => outBatchId))]
    return batches.map((outBatchId) => {
      const own = bundles.filter((bundle) => bundle.outBatchId === outBatchId)
      // There is at least one bundle here, because the batch was taken from these very bundles.
      // The order ids of the last one stand for the whole batch.
      const { productionOrderId, purchaseOrderId } = own.at(-1)!
      const detail = own.map(({ feiId, quantity }) => ({ refId: feiId, number: quantity }))
      return { outBatchId, productionOrderId, purchaseOrderId, detail }
    })
  })
  return sendOnce(handoverCutAdd, { handover: JSON.stringify(handovers) }, whenGone(toHandOver, groups))
}

/**
 * `load` and `post` belong together: after a lost answer, `post` checks with the same `load` that
 * filled the page, so the ids can be compared.
 */
export const bundleMoves = {
  1: { verb: '接收', load: toReceive, post: receive, leavesOutFaulty: true },
  2: { verb: '移交', load: toHandOver, post: handOver, leavesOutFaulty: false },
} as const
