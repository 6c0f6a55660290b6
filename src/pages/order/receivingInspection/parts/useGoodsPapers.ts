/*
 * Gives a page the printed papers and samples of the garments it shows. `goods` is called anew at
 * each use, so the actions follow the row that is current then. Printing tags fills `tags`,
 * whereas the sheet and the samples open pages of their own.
 */
import { computed, shallowRef } from 'vue'
import { notOutTag } from '@/api/production/productionApi'
import type { DeliveryFlow } from '@/domain/deliveries/deliveryFlow'
import type { Tag } from '@/domain/labels/tagLabels'
import { openPage, openPath } from '@/platform/pages/navigation'
import { toast } from '@/utils/messages'

const sheetPages = {
  1: 'pages/orderSubPackage/printOrder/printOrder',
  4: 'pages/orderSubPackage/printOrder/bigPrintOrder',
} as const
/**
 * Narrows the number to a key of the table: 1 and 4 pass, 2 does not.
 */
const isSheetType = (type: number): type is keyof typeof sheetPages => type in sheetPages

type Goods = Pick<DeliveryFlow, 'outBatchId' | 'deliveryNum' | 'purchaseOrderType' | 'productionOrderId' | 'num'>

/** What belongs to delivered garments: their tags, the sheet that they were made by, the samples of their style. */
export function useGoodsPapers(goods: () => Goods & { deliveryFlowId: number }) {
  /** Shown by a `print-tag` while they are there. */
  const tags = shallowRef<Tag[]>()

  async function printTags() {
    // Read before the request, so the tags keep the delivery they were asked for even if the
    // current goods change meanwhile.
    const { outBatchId, deliveryNum, deliveryFlowId: flowId } = goods()
    if (!outBatchId) return toast('请选择生产单类型的数据')
    const rows = await notOutTag({ outBatchIds: outBatchId })
    tags.value = rows.map((row) => ({ ...row, deliveryNum, flowId }))
  }

  // Undefined for an order type without a sheet page; `openSheet` then shows a message instead.
  const sheet = computed(() => {
    const { purchaseOrderType } = goods()
    return isSheetType(purchaseOrderType) ? sheetPages[purchaseOrderType] : undefined
  })
  function openSheet() {
    if (!sheet.value) return toast('请选择类型为生产交货单的数据')
    void openPage(sheet.value, { id: goods().productionOrderId, printerType: 1 })
  }

  const openSamples = () => void openPath('pages/categoryManagement/sample/viewSample', { num: goods().num })

  return { tags, printTags, sheet, openSheet, openSamples }
}
