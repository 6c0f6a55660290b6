// The application to buy things that the company keeps or uses up.
import { faultsInLines, type Faults } from '../../faults'
import { faultInNumber, isPositiveDigits, isSome, isTyped, isUnsigned } from '../../numberRules'
import type { Choice, Code } from '../../options'
import type { FiledApplication } from '../application'

export const assetKind = { fixed: 0, usedUp: 1 } as const

export const assetTypes: Record<string, string> = { [assetKind.fixed]: '固定资产', [assetKind.usedUp]: '消耗品' }

export const blankAssetLine = {
  /** By the table above. */
  assetType: '' as Choice,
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

/** As people read it: 办公椅 3把. */
export const lineText = ({ assetName, quantity, assetUnit }: AssetLine) =>
  `${assetName} ${quantity}${assetUnit || '件'}`

/** The lines that a text still names, with the quantities that it tells. */
export function linesNamedIn(text: string, lines: readonly AssetLine[]): AssetLine[] {
  const named = text.split('\n')
  return lines.flatMap((line) => {
    const place = named.findIndex((each) => each.startsWith(`${line.assetName} `))
    const [found] = place < 0 ? [] : named.splice(place, 1)
    return found ? { ...line, quantity: String(parseFloat(found.slice(line.assetName.length))) } : []
  })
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
  assetType: !isTyped(assetType) && '请选择资产类型',
  assetClassId: isEmpty(assetClassId) && '请选择资产分类',
  assetName: !assetName && '请输入资产名称',
  quantity:
    (isEmpty(quantity) && '请输入数量') ||
    (!isSome(quantity) && '数量不能小于等于0') ||
    faultInNumber(isPositiveDigits, quantity),
  amount: isTyped(amount) && faultInNumber(isUnsigned, amount),
})

const isEmpty = (value: Code) => (value ?? '') === ''
