// The labels of positions, materials, packaging and assets: "key=value" fields joined by "#", the kind last.
// Purchased goods carry a short form of bare values that names their purchase record.
import type { Id } from '../id'
import type { ScannedCode } from './scannedCode'

/** A name with the label's own marks in it would be read as further fields. */
const plain = (name: string) => name.replace(/#/g, '＃').replace(/=/g, '＝')

export const positionCode = ({ depotDetailId, position }: { depotDetailId: Id; position: string }) =>
  `id=${depotDetailId}#position=${plain(position)}#type=depot`
export const materialCode = (templateId: Id) => `id=${templateId}#type=ML`
export const packagingCode = (materialId: Id) => `id=${materialId}#type=BCL`
export const assetCode = (code: string) => `code=${code}#type=ASS`
export const purchasedMaterialCode = (recordId: Id, purchaseType: Id) => `${recordId}#${purchaseType}#PML`
export const purchasedStripCode = (recordId: Id, stripNum: Id, purchaseType: Id) =>
  `${recordId}#${stripNum}#${purchaseType}#STL`

// Printed by the office.
export const purchasedPackagingCode = (recordId: Id) => `${recordId}#PPL`
/** The long form, which the packaging's receipt and put-away ask for. */
export const fullPackagingCode = (purchase: { detailId: Id; purchaseOrderId: Id; recordId: Id }) =>
  `detailId=${purchase.detailId}#purchaseOrderId=${purchase.purchaseOrderId}#recordId=${purchase.recordId}#type=PPL`
export const assetAreaCode = (areaId: Id) => `id=${areaId}#type=ASL`

const packagingType = 3
const shortForm = /#(STL|PML|PPL)$/

export const isWarehouseLabel = (text: string) => text.includes('type=') || shortForm.test(text.trimEnd())

/** A short form still lacks what its purchase record knows. */
export function readWarehouseLabel(scanned: string): ScannedCode {
  const result = scanned.trimEnd()
  const [first, second, third] = result.split('#')
  switch (shortForm.exec(result)?.[1]) {
    case 'STL':
      return { result, goodType: 'STL', recordId: first, stripNum: second, goodsType: third }
    case 'PML':
      return { result, goodType: 'PML', recordId: first, goodsType: second }
    case 'PPL':
      return { result, goodType: 'PPL', recordId: first, goodsType: packagingType }
  }
  const goodType = result.split('#type=')[1] ?? 'not'
  return { result, goodType, ...readFields(goodType, result) }
}

function readFields(goodType: string, text: string): ScannedCode {
  const fields = Object.fromEntries(text.split('#').map((field) => field.split('=')))
  const { detailId, purchaseOrderId, recordId } = fields
  switch (goodType) {
    case 'depot':
      return { depotDetailId: fields.id, position: fields.position }
    case 'PML':
      return { detailId, purchaseOrderId, recordId, goodsType: fields.pt }
    case 'PPL':
      return { detailId, purchaseOrderId, recordId, goodsType: packagingType }
    case 'STL':
      return {
        detailId: fields.dId,
        purchaseOrderId: fields.pId,
        templateId: fields.mId,
        recordId: fields.rId,
        stripNum: fields.sp,
        goodsType: fields.pt,
      }
    case 'ASS':
      return { goodsId: fields.code }
    case 'ASL':
      return { goodsId: fields.id }
    default:
      return { goodsId: /=(.*?)(?:#type=|$)/.exec(text)?.[1] }
  }
}
