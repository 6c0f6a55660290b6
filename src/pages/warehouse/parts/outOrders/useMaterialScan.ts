/*
 * Turns a scanned label into the material and purchase order that it stands for and hands both to
 * `take`; a label that yields neither ends in a message.
 */
import { handleGoodCode } from '@/api/scannedCodes'
import { purchaseRecordGetScanInfo } from '@/api/warehouse/materialPurchaseApi'
import { useScan } from '@/components/scan/useScan'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import { toast } from '@/utils/messages'

/** What a material's label narrows the out orders to. */
export interface ScannedMaterial {
  templateId: Id
  purchaseOrderNum: string
}

export const useMaterialScan = (take: (found: ScannedMaterial) => unknown) =>
  useScan(async (label: ScannedCode) => {
    const { goodType, goodsId, recordId } = label
    const templateId = goodType === 'ML' ? goodsId : label.templateId
    if (!templateId && goodType !== 'PML') return toast('请扫描物料二维码')
    // A request is made only when the label has a record but no order; its answer then wins over
    // what the label says.
    const purchase = recordId && !label.orderId ? await purchaseRecordGetScanInfo({ recordId }) : undefined
    const found = {
      templateId: purchase?.templateId ?? templateId ?? '',
      purchaseOrderNum: purchase?.orderId ?? label.orderId ?? '',
    }
    return found.templateId || found.purchaseOrderNum ? take(found) : toast('未查询到相关数据')
  }, handleGoodCode)
