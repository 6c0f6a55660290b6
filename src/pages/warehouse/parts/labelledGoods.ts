// Which goods a label names, where a station takes all that lies of them.
import { productionEditFei } from '@/api/production/feiApi'
import {
  getPurchaseMajorsList,
  getPurchaseOrderDetailListNew,
  queryMaterialId,
} from '@/api/warehouse/materialPurchaseApi'
import { refuseCode } from '@/components/scan/useScan'
import { garmentCodes } from '@/domain/codes/garmentCodes'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { purchaseKinds } from '@/domain/warehouse/purchases/purchaseOrder'
import { message, toast } from '@/utils/messages'

/** For what a scanned code names: one that has nothing to do with the page is refused, unless the user has heard more. */
export async function orRefuse<Found>(named: Promise<Found>) {
  const found = await named
  if (!found && !message.value) refuseCode()
  return found
}

const firstPage = { currentPage: 1, pageSize: 200 }

/** The purchase line of a fabric or trim. */
async function purchaseLine(purchaseOrderId: Id, detailId: Id, purchaseType: Id = '') {
  const order = { purchaseOrderId, ...firstPage }
  if (isSameCode(purchaseType, purchaseKinds.ownProduction)) {
    const lines = Object.values(await getPurchaseOrderDetailListNew(order)).flat()
    return lines.find((line) => isSameCode(line.detailId, detailId))
  }
  const lines = (await getPurchaseMajorsList(order)).flatMap(({ colorList }) => colorList)
  return lines.flatMap(({ childMajors }) => childMajors).find(({ id }) => isSameCode(id, detailId))
}

/** The fabric or trim; nothing for other labels. */
export async function materialOn(label: ScannedCode): Promise<Id | undefined> {
  const { goodType, goodsId, templateId, purchaseOrderId, detailId, goodsType } = label
  if (goodType === 'ML') return goodsId
  if (goodType !== 'STL' && goodType !== 'PML') return
  if (templateId || !purchaseOrderId || !detailId) return templateId
  return (await purchaseLine(purchaseOrderId, detailId, goodsType))?.templateId
}

/** The packaging; nothing for other labels. */
export async function packagingOn(label: ScannedCode): Promise<Id | undefined> {
  const { goodType, goodsId, purchaseOrderId, detailId } = label
  if (goodType === 'BCL') return goodsId || void toast('没有仓位Id')
  if (goodType !== 'PPL' || !purchaseOrderId || !detailId) return
  const line = (await queryMaterialId({ id: purchaseOrderId })).find(({ id }) => isSameCode(id, detailId))
  return line?.materialId ?? void toast('没找到相关包材')
}

/** The garment's SKU; nothing for other labels. */
export async function garmentOn({ goodType, type, skuId, feiNumber }: ScannedCode): Promise<Id | undefined> {
  if (goodType) return
  return type === garmentCodes.feiTicket ? (await productionEditFei({ num: feiNumber }))?.skuId : skuId
}
