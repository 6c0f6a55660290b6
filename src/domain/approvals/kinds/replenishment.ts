// The application to send a factory more material for orders that it makes.
import { sumBy } from '../../arithmetic'
import type { Faults } from '../../faults'
import { isSome, isTyped } from '../../numberRules'
import { optionTable, type Choice } from '../../options'
import type { ApplicationSearch, FiledApplication } from '../application'

/** Who pays for it. */
export const payers = optionTable([
  { value: 1, label: '我们出钱' },
  { value: 2, label: '工厂出钱' },
])

/** Where it comes from; an approver decides. */
export const boughtOutside = 2
export const materialSources = optionTable([
  { value: 1, label: '仓库库存' },
  { value: boughtOutside, label: '外面采购' },
])

/** A material of a purchase order, as it can be asked for. */
export interface OrderedMaterial {
  id: number
  name: string
  unit: string
  /** In stock. */
  number: number
  part: string
  refId: number
  /** For one garment. */
  consumption: number | ''
  /** What has been bought of it. */
  actualNum: number
}

export interface CutPieces {
  color: string
  size: string
  quantity: number
}

/** What is known of a purchase order that lacks material. */
export interface ShortOrder {
  categoryNum: string
  orderNumber: number
  cutNumber: number
  cutDetailList: CutPieces[]
  distributePurchaser: string
}

export interface SupplyableOrder extends ShortOrder {
  majorsList: OrderedMaterial[]
}

export interface ReplenishedLine extends Omit<OrderedMaterial, 'unit'> {
  /** The material; the line has an id of its own. */
  majorsId: number
  /** Its place in `unitList`. */
  unit: number
  quantity: string
  reason: string
  /** A code of `dutylist`. */
  dutyType: Choice
  /** A code of `materialSources`. */
  access: Choice
}

export interface ReplenishedBatch extends ShortOrder {
  purchaseCode: string
  majorsDetailVos: ReplenishedLine[]
}

export interface Replenishment extends FiledApplication {
  factoryId: number
  factoryName: string
  /** A code of `payers`. */
  outOrderType: number
  batchVos: ReplenishedBatch[]
}

export const anyReplenishment = { factoryId: '', purchaseCode: '', name: '', categoryNum: '', dutyType: '' as Choice }

export type ReplenishmentSearch = typeof anyReplenishment & Omit<ApplicationSearch, 'type'>

/** The same in its list. */
export interface ListedReplenishment extends Pick<Replenishment, 'processId' | 'processStatus' | 'createTime'> {
  reimbursementId: number
  userName: string
  factoryName: string
  batchVos: { purchaseCode: string; categoryNum: string; detailVos: { name: string }[] }[]
}

export const blankMaterialLine = {
  /** The material. */
  id: '' as number | '',
  /** How it is called, and the order that it was chosen for. */
  name: '',
  orderedWith: '',
  refId: '' as number | '',
  quantity: '',
  reason: '',
  dutyType: '' as Choice,
  access: '' as Choice,
}

export type MaterialLine = typeof blankMaterialLine

export const blankBatch = { purchaseCode: '', list: [{ ...blankMaterialLine }] }

type MaterialBatch = typeof blankBatch

export interface TypedReplenishment {
  factoryId: number | ''
  /** A code of `payers`. */
  type: Choice
  batches: MaterialBatch[]
}

/** What a stored batch asked for, to ask for it again. */
export const materialsIn = ({ purchaseCode, majorsDetailVos }: ReplenishedBatch): MaterialBatch => ({
  purchaseCode,
  list: majorsDetailVos.map(({ majorsId, name, refId, quantity, reason, dutyType, access }) => ({
    id: majorsId,
    name,
    orderedWith: purchaseCode,
    refId,
    quantity,
    reason,
    dutyType,
    access: access ?? '',
  })),
})

export const sentBatch = ({ purchaseCode, list }: MaterialBatch) => ({
  purchaseCode,
  list: list.map(({ id, quantity, reason, dutyType, refId, access }) => ({
    id,
    quantity,
    reason,
    dutyType,
    refId,
    access,
  })),
})

/** A material counts only for the order that it was chosen for. */
export const isChosenFor = (purchaseCode: string, { id, orderedWith }: MaterialLine) =>
  !!id && orderedWith === purchaseCode

/** What is wrong with the second line of the first batch is called "quantity 0 1". */
export const faultsInReplenishment = ({ factoryId, batches }: TypedReplenishment): Faults => ({
  factoryId: !factoryId && '请选择加工厂',
  batches: !batches.length && '请添加批次数据',
  ...Object.fromEntries(
    batches.flatMap(({ purchaseCode, list }, batch) => [
      [`list ${batch}`, !list.length && '请添加物料'],
      ...list.flatMap((line, place) => [
        [`id ${batch} ${place}`, !isChosenFor(purchaseCode, line) && '请选择品名/编码'],
        [`quantity ${batch} ${place}`, !isSome(line.quantity) && '请填写数量'],
        [`reason ${batch} ${place}`, !line.reason && '请输入原因'],
        [`dutyType ${batch} ${place}`, !isTyped(line.dutyType) && '请选择责任类型'],
      ]),
    ]),
  ),
})

/** Colours below each other, sizes beside each other. */
export function cutTable(pieces: readonly CutPieces[]) {
  const sizes = [...new Set(pieces.map(({ size }) => size))]
  const rows = [...new Set(pieces.map(({ color }) => color))].map((color) => {
    const own = pieces.filter((each) => each.color === color)
    return {
      color,
      quantities: sizes.map((size) => own.findLast((each) => each.size === size)?.quantity ?? ''),
      all: sumBy(own, 'quantity'),
    }
  })
  return { sizes, rows }
}
