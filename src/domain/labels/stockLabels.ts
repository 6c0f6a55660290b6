import { codeInPlace, labelJob, usualPaper } from './labelWriter'

/** The label of a single thing in stock: its code and up to five lines, each as it is to be read. */
export interface StockLabel {
  qrcode: string
  brand: string
  sampleNum: string
  categoryNum: string
  color: string
  size?: string
}

export const stockLines = ({ brand, sampleNum, categoryNum, color, size = '' }: StockLabel) => [
  brand,
  sampleNum,
  categoryNum,
  color,
  size,
]

export const stockLabelJob = (labels: readonly StockLabel[], { left, top, ...size } = usualPaper) =>
  labelJob(
    size,
    labels.map((stock) => (label) => {
      codeInPlace(label, stock.qrcode, { left, top })
      stockLines(stock).forEach((line) => label.line(line))
    }),
    { left, top, plain: true },
  )
