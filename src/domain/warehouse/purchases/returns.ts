// What can go back to a supplier of a purchase order.
import type { ReturnableMaterial, ReturnablePackaging } from './purchaseReturn'

/** A line as it is offered, whatever its goods. */
export interface ReturnableGoods {
  id: number
  goodsId: number
  name: string
  /** In the unit in which it was bought. */
  number: number
  refundNumber: number
  unit: number
  supplierName: string
  part?: string
  /** Of the garments, and of the material itself. */
  color?: string
  majorColor?: string
  img?: string
  /** What packaging is for. */
  type?: number
  addNumber?: number | ''
}

type Parts = readonly { colorList: readonly { childMajors: readonly ReturnableMaterial[] }[] }[]

const byText = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0)

/** The received lines: part by part, and within each of its entries by colour. */
export const returnableMaterials = (parts: Parts): ReturnableGoods[] =>
  parts
    .flatMap(({ colorList }) => colorList)
    .flatMap(({ childMajors }) =>
      [...childMajors].sort((one, other) => byText(one.color, other.color) || one.detailId - other.detailId),
    )
    .filter(({ number }) => number > 0)
    .map(({ templateId: goodsId, templateName: name, ...line }) => ({ ...line, goodsId, name }))

export const returnablePackaging = (lines: readonly ReturnablePackaging[]): ReturnableGoods[] =>
  lines.map(({ materialId: goodsId, materialName: name, ...line }) => ({ ...line, goodsId, name }))
