// Sequence codes, and the purchase that one of them leads to.
import type { SequencedStrip } from '../warehouse/purchases/strip'
import { labelJob, type LabelPaper } from './labelWriter'

/** One label for each code: stuck on a strip when it is received. */
export const sequenceLabelJob = (codes: readonly string[]) =>
  labelJob(
    { width: 30, height: 70 },
    codes.map((code) => (label) => {
      label.code(code, { indent: 0, cell: 12, codeHeight: 270 })
      label.line(code, { indent: 47 })
    }),
    { left: 3 },
  )

export const purchaseLabelJob = (strip: SequencedStrip, { left, top, ...size }: LabelPaper) =>
  labelJob(
    size,
    [
      (label) => {
        label.field('采购单号', strip.orderId)
        label.field('款式编号', strip.categoryNum)
        label.field('供应商', strip.supplierName)
        label.field('部位', strip.part)
        label.field('品名', strip.templateName)
        label.field('颜色', strip.color)
        label.field('幅宽', strip.stockWidth)
        label.field('数量', strip.stockQuantity)
      },
    ],
    { left, top },
  )
