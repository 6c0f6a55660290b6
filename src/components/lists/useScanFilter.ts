import type { Ref } from 'vue'
import { garmentFilter, getSkuCodeInfo, handleCode, type ScannedGarments } from '@/api/scannedCodes'
import { refuseCode, useScan } from '@/components/scan/useScan'
import { garmentCodes } from '@/domain/codes/garmentCodes'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { wrongFigures } from '@/platform/figureFields'
import { toast, toastNote } from '@/utils/messages'
import { filled } from '@/utils/records'
import { tellWrong } from '@/utils/sending/telling'
import type { PagedList } from './usePagedList'

interface Options {
  /** By what else of the code the list is searched. */
  more?: (code: ScannedCode) => object
  /** Why what was scanned isn't in the list. */
  missing?: (code: ScannedCode) => Promise<string | undefined>
  /** The tabs that the list is shown under: what lies under another one is shown there. */
  tabs?: { current: Ref<number>; count: number }
}

/**
 * Scanned garments search a list, beside what is typed: each scan in place of the one before. Answers how to scan with
 * the camera.
 */
export function useScanFilter(list: PagedList<object, ScannedGarments>, { more, missing, tabs }: Options = {}) {
  const blank = JSON.stringify(list.filter)

  /** True when something is there. */
  async function isFound(name: string, fields: object) {
    list.chip = { name, fields }
    return !(await list.search()) || list.rows.length > 0
  }

  /** The list shows where else a SKU is, whatever was typed. */
  let elsewhere: typeof list.chip

  return useScan(async (code: ScannedCode) => {
    const [wrong] = wrongFigures(document.body)
    if (wrong) return tellWrong(wrong)
    const { type, skuCode, feiNumber, num } = code
    const name = String(feiNumber || skuCode || num || '已扫码')
    const fields = filled({ ...(await garmentFilter(code)), ...more?.(code) })
    if (!Object.keys(fields).length) return refuseCode()
    if (elsewhere && list.chip === elsewhere) list.clear()
    const isTyped = JSON.stringify(list.filter) !== blank
    if (await isFound(name, fields)) return

    // What was typed for something else, and the tab that was looked at, do not hide it.
    const own = tabs?.current.value ?? 0
    const others = Array.from({ length: tabs?.count ?? 1 }, (_, place) => place).filter((place) => place !== own)
    for (const place of isTyped ? [own, ...others] : others) {
      list.clear()
      if (tabs) tabs.current.value = place
      if (await isFound(name, fields)) return
    }
    if (tabs) tabs.current.value = own

    const reason = await missing?.(code)
    if (reason) return toast(reason)
    const isFlow = type === garmentCodes.flow || type === garmentCodes.tag
    const sku = isFlow && skuCode ? await getSkuCodeInfo(skuCode) : undefined
    if (!sku) return
    for (const field in list.filter) delete list.filter[field as keyof ScannedGarments]
    await isFound(skuCode!, { skuId: sku.skuId })
    elsewhere = list.chip
    if (list.rows.length) toastNote('没有扫描的交货单，已列出该SKU的其他交货单')
  }, handleCode)
}
