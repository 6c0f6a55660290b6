import { fieldsIn } from '../../fields'
import type { Choice } from '../../options'
import { uploadsText, type Upload } from '../../uploads'

/** Something that was found wrong with a material, as such or on one of its purchases. */
export interface MaterialProblem {
  id: number
  refId: number
  content: string
  imgList: Upload[]
  purchaseOrderId?: number
  detailId?: number
}

/** Pictures travel as JSON text of their ids and paths, empty for none. */
export interface MaterialProblemFields {
  id?: number
  type: 1
  refId: number | ''
  content: string
  img: string
  /** Where it was found on a purchase. */
  purchaseOrderId?: number | ''
  detailId?: number | ''
  name?: string
  /** The purchase order's number, changed in the register or written down on a page of its own. */
  orderId?: string
  purchaseCode?: string
}

/** A problem as it is typed, with the purchase on which it was found. */
const blankProblem = {
  name: '',
  purchaseOrderId: '' as number | '',
  detailId: '' as number | '',
  refId: '' as number | '',
  content: '',
}

export type MaterialProblemForm = typeof blankProblem & { orderNumber?: string; pictures: Upload[] }

export const materialProblemForm = ({
  name,
  purchaseOrderId,
  detailId,
  refId,
  content,
  orderId,
  imgList,
}: Partial<RegisteredProblem>): MaterialProblemForm => ({
  ...fieldsIn({ name, purchaseOrderId, detailId, refId, content }, blankProblem),
  orderNumber: orderId,
  pictures: imgList ?? [],
})

/** One that was found with the material as such names no purchase. */
export function faultInMaterialProblem(
  { purchaseOrderId, detailId, refId, content }: MaterialProblemForm,
  isOfMaterial: boolean,
) {
  if (!refId || !(isOfMaterial || (purchaseOrderId && detailId))) return '请选择正确的品名/编码'
  if (!content.trim()) return '请输入内容'
}

/** What is sent of it. Without a name for the order's number it is a problem of the material as such. */
export function sentMaterialProblem(
  form: MaterialProblemForm,
  orderField?: 'orderId' | 'purchaseCode',
): MaterialProblemFields {
  const { orderNumber, pictures, refId, content, ...purchase } = form
  const fields = { type: 1, refId, content } as const
  if (!orderField) return { ...fields, img: uploadsText(pictures, 'id', 'path') }
  return { ...fields, ...purchase, [orderField]: orderNumber, img: JSON.stringify(pictures, ['id', 'path']) }
}

/** What the register's filters know. Empty fields let everything through. */
export const anyProblematic = {
  /** The material's name and code. */
  name: '',
  part: '',
  supplierId: '' as number | '',
  usedCategoryNum: '',
  purchaseCode: '',
  majorsType: '' as Choice,
}

/** A problem with what its material tells. */
export interface RegisteredProblem extends MaterialProblem {
  code: string
  name: string
  part: string
  supplier: string
  unit: number
  majorsImg: string
  /** The styles that use it, and the purchase orders that name it, joined by ",". */
  usedCategoryNum: string
  purchaseCode: string
  /** The order on which it was found. */
  orderId: string
}

/** A material as it was bought on an order. */
export interface MaterialOption {
  name: string
  purchaseOrderId: number
  detailId: number
  majorsTemplateId: number
}

/** What is known against a material, before it goes into a reviewed style or an order. */
export interface MaterialWarning {
  templateName: string
  supplier: string
  majorsImg: string
  /** The tests that it failed, with the designers and in the warehouse. */
  designItemList: string[]
  materialItemList: string[]
  /** Pictures as JSON text. */
  problemList: { content: string; img: string }[]
}

export interface ProblematicMaterial extends MaterialWarning {
  part: string
  usedCategoryNum: string
  usedOrderId: string
}

/** Where a problem came up: in the designers' tests, in those of the warehouse, or otherwise. */
export const problemSources = [
  { value: 0, title: '设计测试问题' },
  { value: 1, title: '面料仓测试问题' },
  { value: 2, title: '登记问题' },
]

export interface ProblematicFilter extends Partial<typeof anyProblematic> {
  problemType?: 0 | 1 | 2 | ''
  testItemIds?: number[]
  content?: string
}
