// The materials of a new design as they are typed, part by part of the garment.
import type { Quantity } from '../../arithmetic'
import { firstFault } from '../../faults'
import { fieldsIn } from '../../fields'
import type { CodeOf } from '../../options'
import type { SentBillLine } from '../materials/billOfMaterials'
import { getTypes, type ListedMaterial } from '../materials/material'
import { faultInSpace } from '../materials/materialForm'

/** What a line takes over from its material. */
const blankMaterial = {
  templateId: '' as number | '',
  templateName: '',
  img: '',
  color: '',
  unit: '' as number | '',
  stripQuality: '' as Quantity,
  paperTube: '' as Quantity,
  spaceDifference: '' as Quantity,
  outNumber: '' as Quantity,
  price: '' as Quantity,
  width: '' as Quantity,
  consumption: '' as Quantity,
  minor: '',
  memo: '',
}

export const blankBillLine = {
  ...blankMaterial,
  supplierColor: '',
  isEnable: 0 as const,
  getType: getTypes.bought as CodeOf<typeof getTypes>,
  supplier: '' as number | '',
  supplierName: '',
  /** The crafts that the material needs, by their names. */
  stepId: [] as string[],
  isMinorPrint: false,
}

export type TypedBillLine = Omit<typeof blankBillLine, 'isEnable'> & { isEnable: 0 | 1 | 2 }

/** The materials for a part of the garment. */
export interface BillPart {
  part: string
  lines: TypedBillLine[]
}

export const dropMaterial = (line: TypedBillLine) => void Object.assign(line, blankMaterial)

export const fieldsOfMaterial = (material: ListedMaterial) =>
  fieldsIn({ ...material, templateId: material.id, price: material.price, memo: material.name }, blankMaterial)

/** What was found in the warehouse comes from its own supplier; else the user has chosen one. */
export function takeMaterial(line: TypedBillLine, material: ListedMaterial) {
  Object.assign(line, fieldsOfMaterial(material))
  if (line.getType !== getTypes.fromStock) return
  line.supplier = material.supplier
  line.supplierName = material.supplierName
}

const figures = ['paperTube', 'spaceDifference', 'outNumber', 'price', 'width'] as const

/** Of one of its figures, also while it is typed. */
export const faultInFigure = (name: (typeof figures)[number], typed: Quantity) =>
  (name === 'spaceDifference' && faultInSpace(typed)) || (Number(typed) < 0 && '数量不能小于0') || undefined

/** Nobody has begun with it. */
const isBlank = ({ supplier, templateId, supplierColor }: TypedBillLine) => !supplier && !templateId && !supplierColor

const faultInLine = (part: string, line: TypedBillLine, needsCraft: boolean) =>
  firstFault({
    part: !part && '请选择部位',
    supplierColor: !line.supplierColor && '请选择款式颜色',
    supplier: !line.supplier && '请选择供应商',
    templateId: !line.templateId && '请选择品名',
    figures: figures.map((name) => faultInFigure(name, line[name])).find(Boolean),
    stepId: needsCraft && !line.stepId.length && '请在有需要做面料工序的物料选择工序',
  })

/** Why the style can't be made of them. With crafts on fabric, each material is for one or more. */
export function faultInBill(bill: readonly BillPart[], needsCraft: boolean) {
  if (new Set(bill.map(({ part }) => part)).size < bill.length) return '部位不能相同'
  for (const { part, lines } of bill) {
    const used = lines.filter((line) => !isBlank(line))
    const fault = used.map((line) => faultInLine(part, line, needsCraft)).find(Boolean)
    if (fault) return fault
    const printed = used.filter(({ isMinorPrint }) => isMinorPrint)
    if (printed.length > 1) return '同一个部位只能勾选一个物料打印'
    if (printed.some(({ minor }) => !minor)) return '勾选打印的物料，其物料成分不能为空'
  }
}

export const sentBill = (bill: readonly BillPart[]) =>
  bill
    .flatMap(({ part, lines }) => lines.filter((line) => !isBlank(line)).map((line) => ({ ...line, part })))
    .map(({ stepId, isMinorPrint, ...line }, sort) => ({
      ...line,
      paperTube: line.paperTube || 0,
      spaceDifference: line.spaceDifference || 0,
      id: 0,
      sort,
      stepId: stepId.join(),
      isMinorPrint: isMinorPrint ? 1 : 0,
    })) as SentBillLine[]
