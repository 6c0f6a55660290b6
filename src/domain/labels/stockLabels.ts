import { labelJob } from './labelWriter'

/** The label of a material or packaging material in stock: its code and up to five lines, each as it is to be read. */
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

export const stockLabelJob = (labels: StockLabel[]) =>
  labelJob(
    { width: 40, height: 82 },
    labels.map((stock) => (label) => {
      label.code(stock.qrcode, { indent: -17, cell: 12, codeHeight: 280 })
      stockLines(stock).forEach((line) => label.line(line))
    }),
    { left: 20 },
  )
