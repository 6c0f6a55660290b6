// The labels of packaging. They can be set to whatever paper lies in the printer.
import { packagingCode } from '../codes/warehouseLabels'
import { isSameCode } from '../options'
import type { ListedPackaging } from '../styles/materials/packaging'
import { materialTypeFun } from '../styles/options'
import { unitList } from '../warehouse/units'
import { codeInPlace, labelJob, type DrawLabel, type LabelPaper } from './labelWriter'

/** Each text as it is to be read. */
export interface PackagingLabel {
  qrcode: string
  name: string
  className: string
  typeName: string
  unitName: string
  brandNameList: string
}

/**
 * A missing value leaves its caption alone, so packaging without shops reads "店铺:", and a type
 * that is not among the options reads "用途:".
 */
export const packagingLabel = (packaging: ListedPackaging): PackagingLabel => ({
  qrcode: packagingCode(packaging.id),
  name: packaging.name,
  className: `分类:${packaging.className ?? ''}`,
  typeName: `用途:${materialTypeFun().find(({ value }) => isSameCode(value, packaging.type))?.name ?? ''}`,
  unitName: `单位:${unitList[packaging.unit] ?? ''}`,
  brandNameList: `店铺:${packaging.brandNameList?.join('、') ?? ''}`,
})

/**
 * The same order in which packagingLabelJob draws the texts; a change to one should be made to the
 * other. The code is left out.
 */
export const packagingLines = ({ name, className, typeName, unitName, brandNameList }: PackagingLabel) => [
  name,
  className,
  typeName,
  unitName,
  brandNameList,
]

/**
 * The offsets are split from the paper because labelJob takes them apart from the size.
 */
export function packagingLabelJob(labels: readonly PackagingLabel[], { left, top, ...size }: LabelPaper) {
  const draw =
    (packaging: PackagingLabel): DrawLabel =>
    (label) => {
      // Only codeInPlace is handed the offsets here; label.code gets none.
      if (label.isWide) label.code(packaging.qrcode)
      else codeInPlace(label, packaging.qrcode, { left, top })
      label.line(packaging.name)
      label.skip(10)
      label.line(packaging.className)
      label.line(packaging.typeName)
      label.line(packaging.unitName)
      // The shop names are the text that can grow long, so they alone get a line length and an
      // indent.
      label.line(packaging.brandNameList, { indent: 10, length: label.isWide ? 15 : 12 })
    }
  return labelJob(size, labels.map(draw), { left, top })
}
