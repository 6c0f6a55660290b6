import { isSameCode, type CodeOf } from '../../options'
import type { Upload } from '../../uploads'
import type { getTypes, MaterialMeasures, Measure } from './material'

const billLineUse = { inUse: 0, off: 1, spare: 2 } as const

/** One material of a style, for a garment part in one of the style's colours. */
export interface BillLine extends Pick<
  MaterialMeasures,
  'paperTube' | 'spaceDifference' | 'outNumber' | 'consumption' | 'width'
> {
  id: number
  categoryId: number
  part: string
  supplierColor: string
  templateId: number
  getType: CodeOf<typeof getTypes>
  /** One of `billLineStatuses`. */
  isEnable: number | number
  /** -1 is the company's own warehouse. */
  supplier: number
  color: string
  unit: number
  price: Measure
  minor: string
  memo: string
  /** The crafts that it needs: their ids, joined by ",". */
  stepId: string
  /** 1: its composition is printed on the style's label. */
  isMinorPrint: 0 | 1
  sort: number
}

/** With what the material itself tells. */
export interface ShownBillLine extends BillLine {
  templateName: string
  img: string
  priceImg: Upload[]
  phone: string
  address: string
  actualWidth?: Measure
  /** 1: on the label its colour stands before its composition. */
  printType?: 0 | 1
  /** JSON: what else the company keeps of its materials, by name. */
  majorsDetail?: string
}

/** As the form of a style sends it: crafts by their names, whose ids it doesn't know yet. */
export type SentBillLine = Partial<Omit<BillLine, 'isMinorPrint'>> & {
  part: string
  supplierColor: string
  templateId: number | string
  supplierName: string
  isMinorPrint: 0 | 1
}

export const billLineStatuses = [
  { value: billLineUse.inUse, label: '启用' },
  { value: billLineUse.off, label: '禁用' },
  { value: billLineUse.spare, label: '备用' },
]

/** The parts for which no material is in use. */
export function partsWithoutMaterial(lines: Partial<Pick<BillLine, 'part' | 'isEnable'>>[]) {
  const supplied = new Set(
    lines.filter(({ isEnable }) => isSameCode(isEnable, billLineUse.inUse)).map(({ part }) => part),
  )
  return [...new Set(lines.map(({ part }) => part))].filter((part) => !supplied.has(part))
}
