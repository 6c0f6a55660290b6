// Registered work is put right: pieces are taken back, turn out to be something else, or come later. Later steps follow.
import { sumBy } from '@/domain/arithmetic'
import type { Counts } from '@/domain/deliveries/receiving/receipt'
import { Refusal } from '../../refusal'
import { feiSteps, type FeiStep } from './feiSteps'
import { doneAt, total } from './registers'
import { addRegister, freePieces, isAfterDelivery, neighbours, sharesAt, stockedOf, type Place } from './shares'

/** How many pieces can still be taken away from a step: those that it hasn't passed on for good. */
export const removable = (place: Place): number =>
  freePieces(place) + sumBy(sharesAt(place), (share) => share.receiveQuantity - total(doneAt(share)) + losable(share))

/** How many of its good pieces a share can still lose. */
function losable(share: FeiStep) {
  const good = doneAt(share).quantity
  const { after } = neighbours(share)
  return after ? Math.min(good, removable(after)) : good - stockedOf(share)
}

/** Takes pieces away from a step: first those that nobody has received, then unfinished ones, then good ones. */
function takeAway(place: Place, pieces: number) {
  let missing = pieces - freePieces(place)
  function take(share: FeiStep, most: number, isGood: boolean) {
    const taken = Math.max(Math.min(missing, most), 0)
    if (taken && isGood) loseGood(share, taken)
    share.receiveQuantity -= taken
    missing -= taken
    if (taken && !share.receiveQuantity) reopen(share)
  }
  for (const share of sharesAt(place)) take(share, share.receiveQuantity - total(doneAt(share)), false)
  for (const share of sharesAt(place)) take(share, losable(share), true)
}

function loseGood(share: FeiStep, pieces: number, to: Partial<Counts> = {}) {
  const { after } = neighbours(share)
  if (after) takeAway(after, pieces)
  addRegister(share, { quantity: -pieces, ...to })
}

function tooMany(most: number, registered = most) {
  const gone = registered > most ? `其中${registered - most}件已由后道处理或入库，` : ''
  return new Refusal(`${gone}数量不能大于${most}`)
}

/** Pieces of finishing or inspection turn out to be something else than was registered. Later steps follow. */
export function turn(share: FeiStep, from: keyof Counts, to: keyof Counts, pieces: number) {
  const most = from === 'quantity' ? losable(share) : doneAt(share)[from]
  if (pieces > most) throw tooMany(most, doneAt(share)[from])
  if (from === 'quantity') return loseGood(share, pieces, { [to]: pieces })
  addRegister(share, { [from]: -pieces, [to]: pieces })
}

export const clearWork = (share: FeiStep) => unregister(share, doneAt(share))

/** Takes back some of what a worker has registered. He holds the pieces still. */
export function unregister(share: FeiStep, { quantity, inferiorQuantity, reworkQuantity }: Counts) {
  if (isAfterDelivery(share) && quantity > losable(share)) throw tooMany(losable(share), doneAt(share).quantity)
  if (isAfterDelivery(share) && quantity) loseGood(share, quantity)
  else if (quantity) addRegister(share, { quantity: -quantity })
  if (inferiorQuantity || reworkQuantity)
    addRegister(share, { inferiorQuantity: -inferiorQuantity, reworkQuantity: -reworkQuantity })
  reopen(share)
}

function reopen(share: FeiStep) {
  share.finished = false
}

/** More pieces have come to those who work on some goods: what was finished goes on. Or fewer (below 0). */
export function bringMore({ type, flowId, refId }: Pick<FeiStep, 'type' | 'flowId' | 'refId'>, pieces: number) {
  const shares = feiSteps.inOrder((each) => each.type === type && each.flowId === flowId && each.refId === refId)
  const [first] = shares
  if (!first) return
  if (pieces < 0 && isAfterDelivery(first)) {
    const most = removable(first)
    if (-pieces > most) throw tooMany(most)
    takeAway(first, -pieces)
  }
  for (const share of shares) {
    share.distributQuantity = Math.max(share.distributQuantity + pieces, share.receiveQuantity)
    if (pieces > 0) reopen(share)
  }
}
