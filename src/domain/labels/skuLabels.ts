// The labels that go with delivered garments, one for each SKU.
import { skuLineCode } from '../codes/garmentCodes'
import type { Id } from '../id'
import type { Measure } from './jpPrinter'
import { labelJob } from './labelWriter'

interface LabelledSku {
  /** Its number in the delivery. */
  num: Id
  skuId: Id
  code: string
  categoryNum: string
  color: string
  size: string
  quantity: Id
  deliveryNum: string
}

export interface LabelledNote {
  orderId: string
  factoryName: string
  skuInfo: readonly LabelledSku[]
}

interface SkuLabel {
  code: string
  /** What stands below the code; two texts stand side by side. */
  lines: string[][]
}

/** `type` tells who has printed them: one of `garmentCodes`. */
export const skuLabels = ({ orderId, factoryName, skuInfo }: LabelledNote, type: Id) =>
  skuInfo.map((sku): SkuLabel => ({
    code: skuLineCode({ ...sku, type, orderId }),
    lines: [
      [`交货单号:${sku.deliveryNum}`],
      [`采购单号:${orderId}`],
      [`款式编号:${sku.categoryNum || sku.code || ''}`],
      [`颜色:${sku.color ?? ''}`, `尺码:${sku.size ?? ''}`],
      [`加工厂:${factoryName ?? ''}`],
      [`交货数量:${sku.quantity}`],
    ],
  }))

/** In dots. The offset from the top moves the texts only. */
export const skuLabelJob = (labels: readonly SkuLabel[], { left, top }: { left: Measure; top: Measure }) =>
  labelJob(
    { width: 35, height: 70 },
    labels.map(({ code, lines }) => (label) => {
      label.code(code, { codeHeight: 240 })
      label.skip(Number(top))
      lines.forEach((texts) => label.row(texts))
    }),
    { left, plain: true },
  )
