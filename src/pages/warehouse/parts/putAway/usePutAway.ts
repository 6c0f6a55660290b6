import { reactive, shallowRef } from 'vue'
import { agrees } from '@/components/actions/agrees'
import type { Fact } from '@/components/records/factList.vue'
import type { Figure } from '@/components/records/figureStrip.vue'
import { useStation } from '@/components/scan/useStation'
import { isSameScan, type ScannedCode } from '@/domain/codes/scannedCode'
import { isSameCode } from '@/domain/options'
import type { GoodsFamily, GoodsKind } from '@/domain/warehouse/goods'
import { bookingsOf, type ChosenPosition, type PutAway, type Waiting } from '@/domain/warehouse/putAway'
import { stockUnit } from '@/domain/warehouse/units'
import { type Looks, showLoading, toast, toastSuccess } from '@/utils/messages'
import { areAsSeen } from '@/utils/sending/bookings'
import { orRefuse } from '../labelledGoods'
import { targetFor } from '../target'

/** All that is known of the scanned goods, and how just these are sent: two labels never mix. */
export interface WaitingGoods extends Waiting {
  name: string
  img?: string
  figures: Figure[]
  facts: Fact[]
  /** Where they lie already. */
  stored?: readonly { position: string; storedNum: number }[]
  /** How much the user is offered to put away. */
  quantity?: number
  /** Where they may go, if that depends on the goods. */
  positions?: readonly ChosenPosition[]
  /** Where they go, unless the user has scanned something else. */
  position?: ChosenPosition
  send: (putAway: PutAway) => Promise<unknown>
}

/** Nothing: the label isn't for this page, or the user has been told what is wrong, and all stays. Null: it has no goods. */
type Found = Promise<WaitingGoods | null | undefined>

type MaybePromise<Value> = Value | Promise<Value>

interface Settings {
  read: (text: string) => MaybePromise<ScannedCode>
  find: (label: ScannedCode) => Found
  /** Why it can't be sent like this. */
  fault: (putAway: PutAway, goods?: WaitingGoods) => string | undefined
  asks?: boolean
  /** What follows when it has been put away. */
  done?: () => unknown
}

/** Which positions are taken: all for these goods, or those that the page accepts. It tells the user why it refuses one. */
type Places =
  | { family: GoodsFamily; kind?: GoodsKind }
  | { accept: (scanned: ChosenPosition) => MaybePromise<ChosenPosition | undefined | void> }

const blank = (): PutAway => ({ strips: [], quantity: '', position: undefined })

function looksOf({ name, unit }: WaitingGoods, { strips, quantity, position }: PutAway): Looks {
  const goods = strips.length ? `${name} · ${strips.length}条` : name
  return { about: [[goods, quantity + (stockUnit(unit ?? -1) || '件')]], to: ['仓位', position?.position] }
}

/** What a `put-away-station` shows and does. */
export function usePutAway(settings: Settings & Places) {
  const { read, find, fault, asks = true, done } = settings
  const goods = shallowRef<WaitingGoods>()
  const positions = shallowRef<readonly ChosenPosition[]>([])
  const putAway = reactive(blank())
  let look: () => Found = async () => undefined
  let label: ScannedCode | undefined

  async function show(load: () => Found, scanned?: ScannedCode) {
    const found = await load()
    if (found === undefined) return
    look = load
    label = scanned
    goods.value = found ?? undefined
    Object.assign(putAway, { strips: [], quantity: found?.quantity ?? '' })
    if (found?.positions) positions.value = found.positions
    if (found && 'position' in found && !putAway.position?.scanned) putAway.position = found.position
  }

  async function place(code: ScannedCode) {
    const { depotDetailId = '', position = '' } = code
    const scanned = { id: depotDetailId, position, scanned: true }
    if ('accept' in settings) return void (putAway.position = (await settings.accept(scanned)) ?? putAway.position)
    putAway.position = undefined
    const target = await targetFor([{ depotType: settings.family, type: settings.kind }], code)
    putAway.position = target && { ...scanned, depotId: target.depotId }
  }

  function take(code: ScannedCode) {
    if (code.goodType === 'depot') return place(code)
    return goods.value && isSameScan(label, code) ? renew() : show(() => orRefuse(find(code)), code)
  }

  /** What was typed stays, as far as it is still there. */
  async function renew() {
    if (!goods.value) return
    const isTyped = !isSameCode(putAway.quantity, goods.value.quantity ?? '')
    goods.value = (await look()) ?? undefined
    if (!isTyped) putAway.quantity = goods.value?.quantity ?? ''
    const left = goods.value?.strips ?? []
    if (putAway.strips.some(({ id }) => !left.some((strip) => strip.id === id)))
      Object.assign(putAway, { strips: [], quantity: '' })
  }

  function clear() {
    goods.value = undefined
    Object.assign(putAway, blank())
  }

  const figures = { renew, books: () => bookingsOf(goods.value?.name, putAway, goods.value) }
  const { scan, confirm } = useStation({
    read,
    take,
    async send() {
      const refusal = fault(putAway, goods.value)
      if (refusal) return toast(refusal)
      const looks = () => looksOf(goods.value!, putAway)
      if (asks && !(await agrees('是否确认上架', { looks, renew: () => areAsSeen(figures) }))) return
      await goods.value!.send(putAway)
      toastSuccess('上架成功')
      clear()
      done?.()
    },
    ...figures,
  })

  return reactive({
    goods,
    positions,
    putAway,
    scan,
    confirm,
    clear,
    /** Shows goods that the user has chosen without a label. */
    show: (load: () => Found) => show(load).finally(showLoading()),
  })
}

export type PutAwayWork = ReturnType<typeof usePutAway>
