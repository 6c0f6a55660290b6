import { jpPrinter } from './jpPrinter'

/** The label of a material or packaging material in stock: its code and up to five lines, each as it is to be read. */
export interface StockLabel {
  qrcode: string
  brand: string
  sampleNum: string
  categoryNum: string
  color: string
  size?: string
}

export const stockLines = ({ brand, sampleNum, categoryNum, color, size }: StockLabel) => [
  brand,
  sampleNum,
  categoryNum,
  color,
  size,
]

export function stockLabelJob(labels: StockLabel[]) {
  const job = jpPrinter.createNew()
  job.init()
  job.setSize(40, 82)
  for (const label of labels) {
    job.setCls()
    job.setQR(3, 20, 'L', 12, 'A', label.qrcode)
    stockLines(label).forEach((line, place) => job.setText(20, 300 + 30 * place, 'TSS24.BF2', 1, 1, line))
    job.setPagePrint()
  }
  return job
}
