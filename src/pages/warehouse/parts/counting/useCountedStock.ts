// Where some goods are counted: what was booked there, and what is found.
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import {
  checkByQuantity,
  checkByStrip,
  getStoredQuantity,
  goodsStockListDepotDetail,
  goodsStockListDepots,
  listStoredStrip,
} from '@/api/warehouse/depotApi'
import { accSub } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { receiveWays } from '@/domain/styles/materials/material'
import { goodsFamilies, type GoodsFamily } from '@/domain/warehouse/goods'
import { incomingStock, type Place, type Position } from '@/domain/warehouse/positions'
import {
  checkCauses,
  checkedGoods,
  countedStrips,
  faultInCount,
  faultInCountedStrips,
  stripsToCount,
  type StripToCount,
} from '@/domain/warehouse/stockCheck'
import { toast, type Looks } from '@/utils/messages'
import type { Bookings } from '@/utils/sending/bookings'

/**
 * `book` sends whatever isn't materials as packaging, so a family added here needs a branch of its
 * own there.
 */
export type CountedFamily = Exclude<GoodsFamily, typeof goodsFamilies.garments>

export interface StockToCount {
  id: number
  templateName: string
  unit?: number
  /** 0: each strip is counted. */
  receiveWay?: 0 | 1
}

export const notHere = '在当前仓位中未找到该商品'
export const movedMeanwhile = '盘点期间库存有变动，请核对实物后确认'

/**
 * Shaped like the depots of the list, where it always comes first.
 */
const incoming = { id: incomingStock.depotId, name: incomingStock.depotName }

const isCounted = ({ edited, gone }: StripToCount) => edited || gone
/**
 * A strip that wasn't listed before counts as moved, too, since there is no earlier quantity to
 * equal.
 */
const hasMoved = ({ id, beforeQuantity }: StripToCount, before: readonly StripToCount[]) =>
  before.find((each) => each.id === id)?.beforeQuantity !== beforeQuantity

/**
 * Choosing goods, a depot or a position ends in `showStock`, which sets the place and loads what
 * is booked there. `fault`, `looks`, `book` and `books` then read that same state; all but `fault`
 * expect goods to be chosen, so `fault` has to come first.
 */
export function useCountedStock(family: CountedFamily) {
  const goods = shallowRef<StockToCount>()
  const depots = shallowRef([incoming])
  const positions = shallowRef<Pick<Position, 'id' | 'position'>[]>([])
  // Empty means not chosen, except that the incoming depot has no positions and keeps an empty
  // `depotDetailId`.
  const place = reactive<{ depotId: Id; depotDetailId: Id }>({ depotId: '', depotDetailId: '' })
  const stored = ref(0)
  const counted = ref<Id>('')
  const strips = ref<StripToCount[]>([])
  /** Somebody has moved the goods since they were counted. */
  const isStale = ref(false)
  // Typing a new count answers the warning. Strips don't touch `counted`, so their warning stays
  // until the place is left or the caller resets it.
  watch(counted, () => (isStale.value = false))

  const byStrips = computed(() => goods.value?.receiveWay === receiveWays.strips)
  const isIncoming = computed(() => isSameCode(place.depotId, incoming.id))
  const isHere = computed(() => (byStrips.value ? strips.value.length > 0 : stored.value !== 0))

  /** Begins with the first position that holds them. */
  async function showGoods(found: StockToCount) {
    // Clears before the request, so that a failed one doesn't leave the former goods on show.
    startOver()
    const holding = await goodsStockListDepots({ goodStockId: found.id })
    goods.value = found
    depots.value = [incoming, ...holding]
    await showDepot((holding[0] ?? incoming).id)
  }

  async function showDepot(depotId: Id) {
    const isReal = !isSameCode(depotId, incoming.id)
    positions.value = isReal ? await goodsStockListDepotDetail({ depotId, goodStockId: goods.value!.id }) : []
    await showStock(depotId, positions.value[0]?.id ?? '')
  }

  /** A position that was scanned: the goods need not lie there. */
  async function showPosition({ depotId, depotName: name, depotDetailId, position }: Place) {
    // The depot may hold none of the goods and so be missing from the list; it is added to be
    // selectable.
    if (!depots.value.some(({ id }) => id === depotId)) depots.value = [...depots.value, { id: depotId, name }]
    positions.value = [{ id: depotDetailId, position }]
    await showStock(depotId, depotDetailId)
  }

  async function showStock(depotId: Id, depotDetailId: Id) {
    // Showing the same place again is a reload and keeps the count. Another place is cleared
    // first, or the old count would be taken for one made there.
    const isShown = isSameCode(place.depotId, depotId) && isSameCode(place.depotDetailId, depotDetailId)
    if (!isShown) leavePlace()
    Object.assign(place, { depotId, depotDetailId })
    // A real depot without a position has nothing to load; `fault` asks for the position later.
    if (!isIncoming.value && !depotDetailId) return
    try {
      await load()
    } catch (reason) {
      // A reload that fails keeps the count and the figures it was made against.
      if (!isShown) {
        positions.value = []
        leavePlace() // what lies there isn't known
      }
      throw reason
    }
    if (!isHere.value) toast(notHere)
  }

  /** What was typed stays. */
  async function load() {
    if (!goods.value || !place.depotId) return
    const at = { id: goods.value.id, ...place }
    if (byStrips.value) {
      // Held back because the merged list replaces it, and the quantities from before are needed
      // to see what moved.
      const before = strips.value
      strips.value = stripsToCount(await listStoredStrip(at), before)
      // Strips nobody has counted may change without a warning. Once raised, the warning survives
      // later loads.
      isStale.value ||= strips.value.some((strip) => isCounted(strip) && hasMoved(strip, before))
      return
    }
    // Has to be settled before `stored` is overwritten. With 50 stored and 50 in the field, a new
    // 45 simply replaces both; with 48 typed, the 48 stays and the change from 50 to 45 raises the
    // warning. An empty field equals a stock of 0 and so isn't typed.
    const [isTyped, before] = [Number(counted.value) !== stored.value, stored.value]
    stored.value = await getStoredQuantity(at)
    // A stock of 0 leaves the field empty rather than showing a zero.
    if (!isTyped) counted.value = stored.value || ''
    else if (stored.value !== before) isStale.value = true
  }

  /** Why it can't be booked like this. */
  function fault() {
    if (!goods.value) return '请选择商品编码'
    if (!place.depotId) return '请选择仓库'
    if (!isIncoming.value && !place.depotDetailId) return '请选择仓位'
    // Only the incoming depot can be counted where nothing is booked.
    if (!isIncoming.value && !isHere.value) return notHere
    return byStrips.value
      ? faultInCountedStrips(strips.value, goods.value.unit)
      : faultInCount(counted.value, stored.value, goods.value.unit)
  }

  /** What the count makes of the stock. */
  function looks(): Looks {
    // The incoming depot has no position, so the goods' name stands alone there.
    const position = positions.value.find(({ id }) => isSameCode(id, place.depotDetailId))?.position
    const subject = [goods.value!.templateName, position].filter(Boolean).join(' · ')
    if (!byStrips.value) return { about: [[subject, stored.value]], to: ['盘点数量', counted.value] }
    return {
      about: strips.value
        .filter(isCounted)
        .map(({ num, beforeQuantity, number, gone }) => [
          `${subject} · ${num}`,
          `${beforeQuantity} → ${gone ? '删除' : number}`,
        ]),
    }
  }

  function book() {
    const at = { ...place, goodsStockId: goods.value!.id, source: checkCauses.counted } as const
    if (byStrips.value) return checkByStrip({ ...at, listStripStr: JSON.stringify(countedStrips(strips.value)) })
    const type = family === goodsFamilies.materials ? checkedGoods.materials : checkedGoods.packaging
    // The quantity the count was made against goes along with the count: 50 and 48, not the
    // difference of -2 that `books` works out.
    return checkByQuantity({ ...at, beforeQuantity: stored.value, afterQuantity: counted.value, type })
  }

  /** What was counted becomes the stock. */
  const books = (): Bookings =>
    byStrips.value
      ? Object.fromEntries(
          strips.value
            .filter(isCounted)
            .map(({ id, beforeQuantity, number, gone }) => [
              id,
              [beforeQuantity, accSub(gone ? 0 : number, beforeQuantity)],
            ]),
        )
      : { [`${goods.value?.id} ${place.depotDetailId}`]: [stored.value, accSub(counted.value, stored.value)] }

  // Zero stock and an empty count make the next `load` see an untyped field and fill it with what
  // it finds.
  function leavePlace() {
    Object.assign(place, { depotId: '', depotDetailId: '' })
    stored.value = 0
    counted.value = ''
    strips.value = []
    isStale.value = false
  }

  function startOver() {
    goods.value = undefined
    depots.value = [incoming]
    positions.value = []
    leavePlace()
  }

  return {
    goods,
    depots,
    positions,
    place,
    stored,
    counted,
    strips,
    byStrips,
    isIncoming,
    isStale,
    showGoods,
    showDepot,
    showPosition,
    showStock,
    load,
    fault,
    looks,
    book,
    books,
    startOver,
  }
}

export type CountedStock = ReturnType<typeof useCountedStock>
