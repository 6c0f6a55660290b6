// Which strips go out with a line: what can be chosen, what is, and what somebody else has chosen already.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { amountRule, goodsFamilies } from '@/domain/warehouse/goods'
import type { OutLine } from '@/domain/warehouse/outOrders/outLine'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import {
  stripPlaces,
  stripUses,
  stripChoices,
  type OutStrip,
  type StripChange,
} from '@/domain/warehouse/outOrders/outStrips'
import type { Strip } from '@/domain/warehouse/purchases/strip'
import { isKilograms, isLength } from '@/domain/warehouse/units'
import { figureIn } from '../../formFields'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { materials } from '../../styles/materials/materials'
import { purchaseRecords } from '../purchases/purchases'
import { strips } from '../purchases/strips'
import { hasComeIn } from '../receipts/receipts'
import { lying, type Lot } from '../stock/stock'
import { placeOf } from '../things'
import { dueOf, isFromStock, isIssued, issuedLots, isWaiting, lotsFor, lyingOf, orderOf, outLines } from './outOrders'

/** The open line that a strip was chosen for. */
const choosing = (stripId: number) =>
  outLines.find((line) => isWaiting(line) && line.strips.some(({ id }) => id === stripId))

/** The line that a strip, or the last piece of it, went out with. */
const issuing = (stripId: number) => outLines.find((line) => issuedLots(line).some((lot) => lot.stripId === stripId))

/**
 * A lot that still lies there decides first: with a place it is on a position, without one it is
 * incoming. Only when nothing lies there does it matter whether the strip ever came in.
 */
function entryOf(strip: Strip, there?: Lot) {
  if (there) return there.depotDetailId ? stripPlaces.onPosition : stripPlaces.incoming
  return hasComeIn(strip) ? stripPlaces.gone : stripPlaces.toCome
}

function useWith(line?: OutLine) {
  if (!line) return stripUses.free
  return orderOf(line).type === outTypes.putOut ? stripUses.putOut : stripUses.gone
}

/**
 * Describes a strip as seen from the line that asks. Without such a line nothing counts as
 * selected, and `cutNum` stays empty.
 */
function outStrip(strip: Strip, asking?: OutLine): OutStrip {
  const issuedOf = (line: OutLine) => issuedLots(line).find(({ stripId }) => stripId === strip.id)
  // If the asking line itself issued the strip, it sees what it took, even when a rest of the
  // strip still lies in stock or was chosen by another line. That is why the next lines skip both
  // lookups.
  const isOut = !!asking && !!issuedOf(asking)
  const [there] = isOut ? [] : lying({ stripId: strip.id })
  const chosenBy = isOut ? undefined : choosing(strip.id)
  // Another line's issue counts only when nothing of the strip is left. While a rest lies there,
  // the strip can still be chosen.
  const issuedWith = isOut ? asking : there ? undefined : issuing(strip.id)
  const lot = there ?? (issuedWith && issuedOf(issuedWith))
  // A strip that neither lies there nor was issued has no lot, so the figures on the strip itself
  // stand in.
  const quantity = lot?.quantity ?? strip.stockQuantity ?? strip.quantity
  const { unit } = materials.get(strip.templateId)
  return {
    ...placeOf(lot?.depotDetailId ?? 0),
    id: strip.id,
    majorStripId: strip.id,
    num: strip.num,
    width: strip.stockWidth || strip.width,
    weight: isKilograms(unit) ? quantity : '',
    meter: isLength(unit) ? quantity : strip.stockMeter,
    quantity,
    refQuantity: quantity,
    cutNum: asking?.strips.find(({ id }) => id === strip.id)?.cutNum ?? '',
    entryStatus: entryOf(strip, there),
    outStatus: chosenBy ? stripUses.chosen : useWith(issuedWith),
    isSelected: chosenBy && chosenBy === asking ? 1 : 0,
    refId: (chosenBy ?? issuedWith)?.id ?? '',
  }
}

/** Whole strips for what is due, the oldest first. What was bought is shared: there half a strip may be missing. */
function offered(line: OutLine) {
  const lots = lotsFor(line).filter(({ stripId }) => stripId && !choosing(stripId))
  const due = dueOf(line, lots)
  // Starts with all free strips and goes from the last to the first, dropping each one the others
  // can do without; one strip is kept even if little is due. With three strips of 40 and 55 due,
  // bought goods need 55 - 20 = 35, so one strip is offered. From locked stock the full 55 must be
  // reached, so two are.
  return lots.reduceRight((taken, lot) => {
    const others = taken.filter((each) => each !== lot)
    const least = isFromStock(line) ? due : due - lot.quantity / 2
    return others.length && sumBy(others, 'quantity') >= least ? others : taken
  }, lots)
}

/** The strips of a line, chosen or issued. */
export function stripsOf(line: OutLine): OutStrip[] {
  const told = (ids: number[]) => ids.map((id) => outStrip(strips.get(id), line))
  // Lots without a strip fall away here; they show up among the places instead.
  if (isIssued(line)) return told(issuedLots(line).flatMap(({ stripId }) => stripId ?? []))
  if (orderOf(line).type !== outTypes.putOut) return told(line.strips.map(({ id }) => id))
  // A putting-out shows the proposal as already selected, although no line has recorded it.
  // `outStrip` alone would report these strips as free, hence the overwritten status.
  return told(offered(line).map(({ stripId }) => stripId!)).map((strip) => ({
    ...strip,
    outStatus: stripUses.chosen,
    isSelected: 1,
  }))
}

const ofLine = ({ refId }: { refId: string }) => stripsOf(outLines.get(refId))

answer(api.outingStripList, ofLine, ['majorsOut', 'materielCheckout'])
answer(api.outFinishStripList, ofLine, ['majorsOut', 'materielCheckout'])
answer(api.outOverStorageStripList, ofLine, ['majorsOut', 'materielCheckout'])

/** Of a return all that came with the purchase, gone or not. */
answer(
  api.outStorageStripList,
  ({ refId }) => {
    const line = outLines.get(refId)
    const records = purchaseRecords.all(({ detailId }) => detailId === line.detailId).map(({ id }) => id)
    // Strips still on their way are left out, since they cannot be returned yet.
    return strips
      .inOrder((strip) => records.includes(strip.purchaseRecordId!) && hasComeIn(strip))
      .map((strip) => outStrip(strip, line))
  },
  ['majorsOut', 'materielCheckout'],
)

// No line is passed on, so a strip chosen by any open line shows as chosen but not selected. Loose
// lots are skipped.
answer(
  api.getUseableStockStripList,
  ({ majorId }) =>
    lyingOf(goodsFamilies.materials, majorId).flatMap(({ stripId }) => (stripId ? outStrip(strips.get(stripId)) : [])),
  ['majorsOut', 'materielCheckout'],
)

/** A strip stands on one open line only. What is cut off the strips is what the line issues. */
answer(
  api.majorsStripRefBatchUpdate,
  ({ strips: sent, refId }) => {
    const line = outLines.get(refId)
    if (isIssued(line)) throw new Refusal('已出库的条数不能操作')
    const changes = JSON.parse(sent) as { id: Id; outStatus: StripChange['outStatus']; cutNum?: Id }[]
    const rule = amountRule(materials.get(line.refId).unit)
    // Entries with another status only release their strip, so the checks below do not apply to
    // them.
    const chosen = changes.filter(({ outStatus }) => Number(outStatus) === stripChoices.taken)
    // All strips are checked before the line is touched, so one refusal leaves the earlier choice
    // as it was.
    for (const { id, cutNum } of chosen) {
      const { entryStatus, outStatus, isSelected, quantity } = outStrip(strips.get(id), line)
      if (entryStatus === stripPlaces.gone) throw new Refusal('已出库的条数不能操作')
      if (!lotsFor(line).some(({ stripId }) => stripId === Number(id))) throw new Refusal('所选条数不是该明细的物料')
      // Chosen but not selected means that another open line holds the strip. Choosing it again on
      // the same line passes, which lets its cut be changed.
      if (outStatus === stripUses.chosen && !isSelected) throw new Refusal('勾选的条数已被其他出库单调用')
      // An empty or zero cut skips this check and is stored as 0.
      if (cutNum && figureIn(cutNum, rule.message, rule) > quantity) throw new Refusal('裁剪数量不能大于该条的库存数')
    }
    const changed = changes.map(({ id }) => Number(id))
    // Only the strips that were sent change. If the line holds 1 and 2, and 2 is released while 3
    // is taken, it ends up with 1 and 3. Removing all sent ids first also keeps a strip that is
    // taken again from standing there twice.
    line.strips = [
      ...line.strips.filter(({ id }) => !changed.includes(id)),
      ...chosen.map(({ id, cutNum }) => ({ id: Number(id), cutNum: Number(cutNum) || 0 })),
    ]
    // The cuts make up the line's quantity, so a strip without a cut adds nothing: cuts of 12, 8
    // and 0 give 20. A material return keeps the quantity it had.
    if (orderOf(line).type !== outTypes.materialReturn) line.quantity = sumBy(line.strips, 'cutNum')
  },
  'majorsOut',
)
