// What a scanned text means, with what only the backend knows of it.
// A code that leads nowhere rejects with nothing, like a refusal: the user has been told.
import { garmentCodes, isGarmentCode, readGarmentCode } from '@/domain/codes/garmentCodes'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { isWarehouseLabel, readWarehouseLabel } from '@/domain/codes/warehouseLabels'
import type { Id } from '@/domain/id'
import { toast } from '@/utils/messages'
import { nothingToTell } from '@/utils/nothingToTell'
import { productionEditFei } from './production/feiApi'
import { findSkuByLineNum, getFlowInfo, getIdByNum } from './production/productionApi'
import { purchaseRecordGetScanInfo } from './warehouse/materialPurchaseApi'

/** Any printed code. */
export const handleAnyCode = (text: string) => (isWarehouseLabel(text) ? handleGoodCode(text) : handleCode(text))

export async function handleGoodCode(text: string): Promise<ScannedCode> {
  const label = readWarehouseLabel(text)
  if (!label.recordId || label.purchaseOrderId) return label
  return { ...found(await purchaseRecordGetScanInfo({ recordId: label.recordId })), ...label }
}

/** Reads garment codes, and hands warehouse labels and numbers back unread in `result`. */
export async function handleCode(text: string): Promise<ScannedCode> {
  const result = text.trimEnd()
  if (/\bt=/.test(result)) {
    const num = result.split('&')[0].split('###')[0].split('#')[1]
    return { ...(await findByNum(num)), num }
  }
  if (result.includes('type=')) return { result, type: 1 }
  if (/^\d*$/.test(result)) return { result }
  if (isGarmentCode(result)) return completeGarmentCode(readGarmentCode(result))
  if (result.length > 25) throw nothingToTell
  const { skuId } = found(await getSkuCodeInfo(result))
  return { skuCode: result, skuId, type: garmentCodes.sku }
}

async function completeGarmentCode(code: ReturnType<typeof readGarmentCode>): Promise<ScannedCode> {
  const { reg, num, type, skuId, skuCode } = code
  if (reg === '$') {
    if (type === garmentCodes.detail) return { detailId: num, type, reg }
    const flow = num ? await getFlowInfo({ deliveryId: num }) : undefined
    const { flowId, skuId, orderId } = found(flow, '该二维码没有交货明细相关数据,请交货后进行扫码')
    return { flowId, skuId, num: flowId, orderId, deliveryId: num, type, skuCode, reg }
  }
  switch (type) {
    case garmentCodes.flow:
    case garmentCodes.tag:
      return { ...code, flowId: found(num), deliveryId: '' }
    case garmentCodes.feiTicket:
      return { type, skuCode, feiNumber: skuId, skuId, reg }
    case garmentCodes.packBatch:
      return { type, deliveryBatchId: num }
    case garmentCodes.detail:
      return { ...code, flowId: '', num: '', deliveryId: '' }
  }
  const record = await findByNum(num)
  return { ...record, ...code, skuId: record.skuId || skuId }
}

const findByNum = async (num: string) => found(await getIdByNum({ num }))

function found<Value>(value: Value, otherwise = '未查询到相关数据') {
  if (value) return value as NonNullable<Value>
  toast(otherwise)
  throw nothingToTell
}

export const getSkuCodeInfo = (code: string) => findSkuByLineNum({ lineGoodsNum: code })

/** By what a list finds a scanned garment: by its ticket's production order, its SKU or its delivery flow. */
export async function garmentFilter({ type, feiNumber, skuId, flowId = '' }: ScannedCode): Promise<ScannedGarments> {
  if (type === garmentCodes.sku) return { skuId }
  if (type !== garmentCodes.feiTicket) return { flowId }
  const ticket = await productionEditFei({ num: feiNumber })
  return { productionOrderId: ticket?.productionOrderId ?? '' }
}

export interface ScannedGarments {
  productionOrderId?: Id
  skuId?: Id
  flowId?: Id
}

/** The position that a scanned position label names. */
export function parsePosition({ result = '' }: ScannedCode) {
  const { depotDetailId, position } = readWarehouseLabel(result)
  return { id: depotDetailId, position }
}
