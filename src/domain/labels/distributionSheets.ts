// The sheets that go with inspected garments, one for each SKU: what it is, and who does which step.
import { garmentCodes, skuLineCode } from '../codes/garmentCodes'
import type { InspectedGoods, QualityFlow } from '../deliveries/inspection/qualityFlow'
import type { Measure } from './jpPrinter'
import { labelJob } from './labelWriter'

export interface DistributionSheet {
  name: string
  code: string
  goods: string[]
  steps: string[]
}

type Inspection = Pick<QualityFlow, 'orderId' | 'factoryName'>

/**
 * A step without registered workers ends at its colon, and a missing factory, style, colour or
 * size leaves a bare caption.
 */
export const distributionSheets = ({ orderId, factoryName }: Inspection, skus: readonly InspectedGoods[]) =>
  skus.map((sku): DistributionSheet => ({
    name: sku.num,
    code: skuLineCode({ num: sku.deliverySkuNum, type: garmentCodes.distributed, skuId: '', orderId, code: sku.num }),
    goods: [
      `交货单号:${sku.deliveryNum}`,
      `采购单号:${sku.orderId}`,
      `加工厂:${factoryName ?? ''}`,
      `款式编号:${sku.categoryNum ?? ''}`,
      `颜色:${sku.color ?? ''}`,
      `尺码:${sku.size ?? ''}`,
    ],
    steps: sku.step.map(
      ({ name, registerUser }) => `${name}:${registerUser.map((work) => work.registerUserName).join('、')}`,
    ),
  }))

/** In dots. */
export const distributionJob = (sheets: readonly DistributionSheet[], { left, top }: { left: Measure; top: Measure }) =>
  labelJob(
    { width: 60, height: 92 },
    sheets.map(({ code, goods, steps }) => (label) => {
      // Texts wrap 4 dots before the code: the 256 dots left to them hold ten Chinese characters
      // of 24. The frame then starts below whichever reaches lower, code or texts.
      label.beside(code, 260, () => goods.forEach((text) => label.line(text)))
      // A label longer than 92 mm is drawn again in smaller type, so this callback can run up to
      // three times and must not change the sheet.
      label.framed(() => steps.forEach((step) => label.line(step, { indent: 10 })))
    }),
    { left, top },
  )
