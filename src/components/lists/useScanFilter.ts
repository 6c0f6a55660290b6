import { garmentFilter, getSkuCodeInfo, handleCode, type GarmentFilter } from '@/api/scannedCodes'
import { garmentCodes } from '@/domain/codes/garmentCodes'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { PagedList } from './usePagedList'
import { useScan } from '@/components/scan/useScan'
import { toast } from '@/utils/messages'

/** Scanned garments search a list, beside what is typed. Answers how to scan with the camera. */
export const useScanFilter = (list: PagedList<object, GarmentFilter>, hear?: (code: ScannedCode) => void) =>
  useScan(async (code: ScannedCode) => {
    hear?.(code)
    Object.assign(list.filter, await garmentFilter(code))
    await list.search()
    const isFlow = code.type === garmentCodes.flow || code.type === garmentCodes.tag
    if (!isFlow || !code.skuCode || list.rows.length || list.status !== 'nomore') return

    // Its flow is not there: the user sees where else the SKU is.
    const sku = await getSkuCodeInfo(code.skuCode)
    for (const name in list.filter) delete list.filter[name as keyof GarmentFilter]
    list.filter.skuId = sku?.skuId ?? ''
    await list.search()
    if (list.rows.length) toast('没有扫描的交货单，已列出该SKU的其他交货单', 3000)
  }, handleCode)
