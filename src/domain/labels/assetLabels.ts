// The labels that stick on machines, terminals and boxes of scissors.
import { assetCode } from '../codes/warehouseLabels'
import type { Asset } from '../office/asset'
import { codeInPlace, labelJob, type LabelPaper } from './labelWriter'

/** Each text as it is to be read. */
export interface AssetLabel {
  qrcode: string
  code: string
  name: string
  model: string
  usingCompanyName: string
}

/**
 * A missing model or company leaves a bare caption, so the label keeps its four lines.
 */
export const assetLabel = (
  { code, name, model }: Pick<Asset, 'code' | 'name' | 'model'>,
  usingCompanyName: string,
): AssetLabel => ({
  qrcode: assetCode(code),
  code: `资产编码:${code}`,
  name: `资产名称:${name}`,
  model: `规格型号:${model ?? ''}`,
  usingCompanyName: `使用部门:${usingCompanyName ?? ''}`,
})

export const linesOn = ({ code, name, model, usingCompanyName }: AssetLabel) => [code, name, model, usingCompanyName]

/**
 * `plain` keeps the narrow type even on paper wider than 60 mm.
 */
export const assetLabelJob = (labels: readonly AssetLabel[], { left, top, ...size }: LabelPaper) =>
  labelJob(
    size,
    labels.map((asset) => (label) => {
      // The left margin is taken off again here: with left 20 the indent is 7 - 20 = -13, so the
      // code begins at dot 7.
      codeInPlace(label, asset.qrcode, { left, top }, { x: 7, cell: 11, codeHeight: 320 })
      linesOn(asset).forEach((line) => label.line(line))
    }),
    { left, top, plain: true },
  )
