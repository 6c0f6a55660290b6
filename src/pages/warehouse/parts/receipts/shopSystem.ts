// Garments are booked into the shop system outside, too: what it lacks, and what it says against a stock-in.
import { shallowRef, watch } from 'vue'
import { findByOrderSku, findOrderDetail, jstBusiness, jstInfo, orderStatus } from '@/api/warehouse/depotApi'
import type { Fact } from '@/components/records/factList.vue'
import { accSub } from '@/domain/arithmetic'
import { shopOrderRefusal, type ShopQuantity } from '@/domain/deliveries/inspection/stockIn'
import type { Id } from '@/domain/id'
import { playSound } from '@/platform/sound'
import { ask, toast } from '@/utils/messages'

/** A scan or booking that can't be. */
export function refuse(message: string, least?: number) {
  playSound('wrong')
  toast(message, least)
}

interface Ordered {
  purchaseOrderId: Id
  orderId: string
  /** Under which the shop sells it. */
  code: string
}

const distinct = (values: Id[]) => [...new Set(values)].filter(Boolean).join()
const quantityOf = (rows: ShopQuantity[], code: string) => rows.find((row) => row.code === code)?.qty

/** Answers how many pieces of a code are ordered there beyond those that it has. */
export async function shopDifferences(goods: readonly Ordered[]) {
  const ids = distinct(goods.map(({ purchaseOrderId }) => purchaseOrderId))
  const orderIds = distinct(goods.map(({ orderId }) => orderId))
  const lineGoodsNums = distinct(goods.map(({ code }) => code))
  const [ordered, there] = await Promise.all([
    ids ? findOrderDetail({ ids }) : [],
    lineGoodsNums ? findByOrderSku({ orderIds, lineGoodsNums }) : [],
  ])
  return (code: string) => accSub(quantityOf(ordered, code), quantityOf(there, code))
}

/** The same for goods on the screen, read again when others come. While they are unknown there are none. */
export function useShopDifferences(goods: () => readonly Ordered[]) {
  const known = shallowRef<Awaited<ReturnType<typeof shopDifferences>>>()
  let asked = 0
  async function read() {
    const mine = ++asked
    const answer = await shopDifferences(goods()).catch(() => undefined)
    if (mine === asked && answer) known.value = answer
  }
  watch(() => JSON.stringify(goods()), read, { immediate: true })
  return (code: string) => known.value?.(code) ?? 0
}

export const shopDifferenceFact = (difference: number): Fact => [
  '聚水潭差异数',
  difference ? `${Math.abs(difference)} ${difference > 0 ? '差' : '超'}` : '',
  'refused',
]

/** The first stock-in line for whose factory or goods nobody has entered the shop's code. */
export async function unknownToShop(lineIds: Id[]) {
  if (Number(await jstBusiness()) !== 0) return
  const row = (await jstInfo({ ids: lineIds.join() })).find(({ jstCode, lineGoodsNum }) => !jstCode || !lineGoodsNum)
  return row && ({ num: row.num, lacks: row.jstCode ? 'goods' : 'factory' } as const)
}

/** The server's codes when the shop system was in the way. The user has been told of the first one already. */
const troubles = { unreachable: 10004, refused: 10005, noAnswer: 10006 }

interface Refused {
  code?: number
  msg?: string
  errMsg?: string
}

/**
 * Sends a stock-in. False when the shop system was in its way, or no answer came in time: the user has been told, and
 * begins anew with what is in stock then.
 */
export async function sendThroughShop(send: () => Promise<unknown>, purchaseOrderId?: Id) {
  try {
    await send()
    return true
  } catch (reason) {
    const { code, msg = '', errMsg = '' } = (reason ?? {}) as Refused
    if (code === troubles.refused || code === troubles.noAnswer) await tell(code, msg, purchaseOrderId)
    else if (code !== troubles.unreachable && !errMsg.includes('timeout')) throw reason
    return false
  }
}

async function tell(code: number, message: string, purchaseOrderId?: Id) {
  playSound('wrong')
  if (code === troubles.noAnswer) message = '网络不稳定或未找到提交数据，请稍后再试！'
  else if (message === '采购单状态不允许入库' && purchaseOrderId) {
    const order = await orderStatus({ purchaseOrderId }).catch(() => null)
    if (order) message = shopOrderRefusal(order)
  }
  await ask(message, '提示', { no: false, yes: '关闭' })
}
