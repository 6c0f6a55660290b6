// The application to buy things that the company keeps or uses up.
import type { Code } from '../options'
import type { FiledApplication } from './application'

export const assetTypes: Record<string, string> = { 0: '固定资产', 1: '消耗品' }

export const blankAssetLine = {
  /** By the table above. */
  assetType: '',
  assetClassId: '' as string | number,
  assetName: '',
  quantity: '',
  assetModel: '',
  assetUnit: '',
  /** The price of one. */
  amount: '',
  assetDeliveryDate: '',
  assetBuyUrl: '',
}

export type AssetLine = typeof blankAssetLine & { className?: string }

export interface AssetPurchase extends FiledApplication {
  applyReason: string
  assetBuyList: AssetLine[]
}

/** A class of assets with those below it. */
export interface AssetClass {
  id: number
  name: string
  child: AssetClass[]
}

/** What is still to be mended before it can be sent. */
export function faultInPurchase(reason: string, lines: readonly AssetLine[]) {
  if (!reason) return '请输入申请原因'
  if (!lines.length) return '请添加购买信息 '
  return lines.map(faultInLine).find(Boolean)
}

function faultInLine({ assetType, assetClassId, assetName, quantity }: AssetLine) {
  if (!assetType) return '请选择资产类型'
  if (isEmpty(assetClassId)) return '请选择资产分类'
  if (!assetName) return '请输入资产名称'
  if (isEmpty(quantity)) return '请输入数量'
  if (Number(quantity) <= 0) return '数量不能小于等于0'
}

const isEmpty = (value: Code) => (value ?? '') === ''
