/*
 * Loads the strips of one purchase order and lets their shrunk width and length be typed over the
 * stored figures. Typed values lie apart from the strips, by strip id, and `valueOf` lays them
 * over what is stored. Saving checks the input, joins it with a fresh reading of the order, and
 * only then sends. `search` sets the order that all later readings use, so it has to come before
 * `save`.
 */
import { reactive, shallowRef } from 'vue'
import { storageMajors, storageMajorsForMajor } from '@/api/warehouse/depotApi'
import { purchaseOrderAddShrunk } from '@/api/warehouse/materialPurchaseApi'
import { stockedStripQuery, updateShrunkBreadth } from '@/api/warehouse/stockApi'
import { useDraft } from '@/components/forms/useDraft'
import type { Quantity } from '@/domain/arithmetic'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { faultInNumber, isTyped, isUnsigned } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import type { ShrinkingStrip } from '@/domain/warehouse/purchases/strip'
import { difference } from '@/utils/changes/difference'
import { joinChanges } from '@/utils/changes/joinChanges'
import { toast, toastSuccess } from '@/utils/messages'
import { sendOnce } from '@/utils/sending/sendOnce'

export const measures = { shrunkBreadth: '缩水后幅宽', shrunkMeter: '缩水后米数' }
type Measure = keyof typeof measures

/** The strips of a purchase order in stock, with what has been measured of them and what is typed now. */
export function useShrinkage(name: string) {
  const strips = shallowRef<ShrinkingStrip[]>([])
  const form = reactive({ typed: {} as Record<number, Partial<Record<Measure, Quantity>>> })
  const draft = useDraft(form, name)
  let searches = 0
  let order = ''

  async function search(orderId: string) {
    // Each search takes a number, and an answer that is no longer the newest is dropped. Otherwise
    // a slow answer for an earlier order could replace the strips of a later one.
    const mine = ++searches
    const found = orderId ? await stockedStripQuery({ orderId }) : []
    if (mine !== searches) return
    // Set together with the strips, after the answer: `join` then reads the order that is on the
    // screen, not one still being searched.
    order = orderId
    strips.value = found
  }

  /** Answers the material on a label and its order; nothing for other labels. */
  async function find({ goodType, purchaseOrderId, detailId, goodsType = '' }: ScannedCode) {
    if (!['PML', 'STL'].includes(goodType!) || !purchaseOrderId || !detailId) return
    const line = { purchaseOrderId, detailId }
    const { templateName, orderId } = isSameCode(goodsType, 1)
      ? await storageMajors(line)
      : await storageMajorsForMajor({ ...line, type: goodsType })
    await search(orderId)
    return { templateName, orderId }
  }

  // Only null and undefined fall through, so an emptied field wins over the stored figure: stored
  // 150 and typed '' give ''.
  const valueOf = (strip: ShrinkingStrip, measure: Measure) => form.typed[strip.id]?.[measure] ?? strip[measure] ?? ''

  function type(strip: ShrinkingStrip, measure: Measure, value: Quantity) {
    form.typed[strip.id] = { ...form.typed[strip.id], [measure]: value }
  }

  /** Now or before: an emptied figure is sent, too. */
  const isMeasured = (strip: ShrinkingStrip) =>
    (Object.keys(measures) as Measure[]).some((measure) => Number(valueOf(strip, measure)) || Number(strip[measure]))

  // Gives the first message only. Fields that count as not typed are skipped, so one of the two
  // figures may be left empty.
  const faultIn = (strip: ShrinkingStrip) =>
    (Object.keys(measures) as Measure[])
      .filter((measure) => isTyped(valueOf(strip, measure)))
      .map((measure) => faultInNumber(isUnsigned, valueOf(strip, measure), strip.num + measures[measure]))
      .find(Boolean)

  /** Others may have measured some of the strips meanwhile: false when the user looks at that first. */
  async function join() {
    const figures = (of: ShrinkingStrip[], figure: typeof valueOf) =>
      Object.fromEntries(
        of.map((strip) => [
          strip.id,
          { shrunkBreadth: figure(strip, 'shrunkBreadth'), shrunkMeter: figure(strip, 'shrunkMeter') },
        ]),
      )
    const stored = (strip: ShrinkingStrip, measure: Measure) => strip[measure] ?? ''
    const now = await stockedStripQuery({ orderId: order })
    const known = figures(now, stored)
    // Three states are joined: what the user sees, what was stored when it was loaded, and what is
    // stored now.
    const { fields, agrees } = await joinChanges(figures(strips.value, valueOf), figures(strips.value, stored), known)
    // Replaced even when the user doesn't agree, so that he looks at the present figures, with
    // what is left of his input over them.
    strips.value = now
    form.typed = (difference(fields, known)?.typed as typeof form.typed | undefined) ?? {}
    return agrees
  }

  /** True when it is done. */
  async function save(asked: ShrinkingStrip[]) {
    const fault = asked.map(faultIn).find(Boolean)
    if (fault) return toast(fault)
    if (!(await join())) return
    // `join` has replaced the strips, so those asked for are found again by id; a strip that has
    // left the stock meanwhile drops out.
    const chosen = strips.value.filter(({ id }) => asked.some((strip) => strip.id === id))
    if (!chosen.length) return toast('该条物料已不在库存中')
    if (!chosen.some(isMeasured)) return toast('请输入缩水后幅宽')
    // An emptied figure goes out as 0: with 150 stored and '' typed, the stored 150 makes the
    // strip count as measured, and `Number('') || 0` is sent.
    const measured = chosen.filter(isMeasured).map((strip) => ({
      id: strip.id,
      shrunkBreadth: Number(valueOf(strip, 'shrunkBreadth')) || 0,
      shrunkMeter: Number(valueOf(strip, 'shrunkMeter')) || 0,
    }))
    await sendOnce(updateShrunkBreadth, { strips: JSON.stringify(measured) }, async () => {
      const now = await stockedStripQuery({ orderId: order })
      return [{ strips: JSON.stringify(now.filter(({ id }) => measured.some((strip) => strip.id === id))) }]
    })
    // Runs after the strips are stored. One order id is enough, since all strips come from the
    // search for one order; if this call fails, neither the success message nor true follows.
    await purchaseOrderAddShrunk({ id: chosen[0].purchaseOrderId })
    toastSuccess('修改成功')
    return true
  }

  function clear() {
    // Outdates a search that is still running; its answer would fill the emptied list again.
    searches++
    strips.value = []
    form.typed = {}
  }

  return { strips, draft, search, find, valueOf, type, save, clear }
}
