// What can go back to a supplier, or after a style to its factory.
import type { Quantity } from '../../arithmetic'
import { isTyped } from '../../numberRules'
import type { CodeOf } from '../../options'
import type { receiveWays } from '../../styles/materials/material'
import { faultInAmount } from '../goods'
import type { PurchaseOrder } from './purchaseOrder'

export const storageStatuses = { nothing: 0, part: 1, all: 2 } as const

/** A purchase order from which something can go back to its supplier. */
export interface ReturnableOrder extends Pick<
  PurchaseOrder,
  'id' | 'orderId' | 'type' | 'categoryNum' | 'examineStatus' | 'buyerName' | 'memo'
> {
  purchaseTime: string
  /** The style's picture, under both names. */
  img: string
  image: string
  /** Ordered pieces. */
  skuNum: number
  /** How much of it has come in. */
  storageStatus: CodeOf<typeof storageStatuses>
}

/** A bought line with what came in of it and what went back. */
interface ReturnableLine {
  id: number
  unit: number
  supplierName: string
  number: number
  refundNumber: number
}

export interface ReturnableMaterial extends ReturnableLine {
  detailId: number
  templateId: number
  templateName: string
  part: string
  color: string
  majorColor: string
  receiveWay: CodeOf<typeof receiveWays>
  img: string
}

export interface ReturnablePackaging extends ReturnableLine {
  materialId: number
  materialName: string
  type: number
  addNumber: number | ''
}

export interface ReturnableSku extends ReturnableLine {
  skuId: number
  categoryNum: string
  skuCode: string
}

/** A style in work at a factory, which may need more material. */
export interface FactoryStyle {
  purchaseOrderId: number
  orderId: string
  categoryNum: string
  img: string
  cutNum: number
  factoryName: string
  outBatchNum: string
  /** The production order's number. */
  batchNum: string
}

export interface FactoryMaterial {
  id: number
  part: string
  templateId: number
  templateName: string
  color: string
  unit: number
  /** What is in stock and not locked for other orders. */
  number: number
  quantity: number | ''
  memo: string
}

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

/** Why so much of it can't go back. Nothing typed: the strips or places that are chosen later tell. */
export function faultInReturn({ number, unit }: ReturnableGoods, quantity: Quantity) {
  if (!isTyped(quantity)) return
  if (Number(quantity) < 0) return '退货数不能小于0'
  const fault = faultInAmount(quantity, '请填写退货数', unit)
  if (fault) return fault
  if (Number(quantity) > number) return '退货数不能大于采购入库数'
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
