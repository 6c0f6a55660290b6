// The application to buy things that the company keeps or uses up.
import { faultsInLines, type Faults } from '../../faults'
import { faultInNumber, isAmount, isSome, isTyped } from '../../numberRules'
import type { Code } from '../../options'
import type { FiledApplication } from '../application'

export const assetKind = { fixed: '0', usedUp: '1' } as const

export const assetTypes: Record<string, string> = { [assetKind.fixed]: '固定资产', [assetKind.usedUp]: '消耗品' }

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
export const faultsInPurchase = (reason: string, lines: readonly AssetLine[]): Faults => ({
  applyReason: !reason && '请输入申请原因',
  lines: !lines.length && '请添加购买信息 ',
  ...faultsInLines(lines, faultsInLine),
})

const faultsInLine = ({ assetType, assetClassId, assetName, quantity, amount }: AssetLine) => ({
  assetType: !assetType && '请选择资产类型',
  assetClassId: isEmpty(assetClassId) && '请选择资产分类',
  assetName: !assetName && '请输入资产名称',
  quantity: isEmpty(quantity) ? '请输入数量' : !isSome(quantity) && '数量不能小于等于0',
  amount: isTyped(amount) && faultInNumber(isAmount, amount),
})

const isEmpty = (value: Code) => (value ?? '') === ''
