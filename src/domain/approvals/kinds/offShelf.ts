// The application to take finished garments off the shelf, and what is then taken off.
import { sumBy } from '../../arithmetic'
import { faultsInLines, firstFault, type Faults } from '../../faults'
import { isPositiveWhole, isTyped } from '../../numberRules'
import { optionTable, type Choice } from '../../options'
import type { Upload } from '../../uploads'
import type { applicationStatus, FiledApplication } from '../application'
import { offShelfTable } from '../options'

/** As their list calls them. */
export const shortOffShelfWays = optionTable(offShelfTable)

/** As their form does. */
export const offShelfWays = optionTable([
  ...offShelfTable.slice(0, 5),
  { value: 6, label: '下架到通用库存(不影响正常销售)' },
])

/** What happens to the garments afterwards. */
export const handlingPlans = optionTable([
  { value: 1, label: '下架后返工，确认ok后进行2次入库' },
  { value: 2, label: '下架报废处理，与工厂沟通好处理方案（备注好处理方案）' },
])

/** Garments of one SKU that were bought with one purchase order. */
export interface GarmentLine {
  /** Of a stored line. */
  id: number | ''
  orderId: string
  categoryId: number | ''
  categoryNum: string
  skuId: number | ''
  skuCode: string
  quantity: string | number
  img?: Upload[]
}

export const blankGarmentLine: GarmentLine = {
  id: '',
  orderId: '',
  categoryId: '',
  categoryNum: '',
  skuId: '',
  skuCode: '',
  quantity: '',
}

export interface AppliedLine {
  id: number
  applyOrderId: string
  applyCategoryId: number
  applyCategoryNum: string
  applySkuId: number
  applySkuCode: string
  applyNumber: number
  img?: Upload[]
}

export interface TakenLine {
  id: number
  banOrderId: string
  banCategoryId: number
  banCategoryNum: string
  banSkuId: number
  banSkuCode: string
  banNumber: number
  img?: Upload[]
}

export interface OffShelfApplication extends FiledApplication {
  /** A code of `offShelfWays`. */
  banType: Choice
  /** A code of `handlingPlans`. */
  dealType: Choice
  reworkFactoryId: number | ''
  reworkFactoryName: string
  applyReason: string
  applyDetailList: AppliedLine[]
  banDetailList: TakenLine[]
}

export const appliedIn = (lines: readonly AppliedLine[] = []): GarmentLine[] =>
  lines.map((line) => ({
    id: line.id,
    orderId: line.applyOrderId,
    categoryId: line.applyCategoryId,
    categoryNum: line.applyCategoryNum,
    skuId: line.applySkuId,
    skuCode: line.applySkuCode,
    quantity: line.applyNumber,
    img: line.img,
  }))

export const takenIn = (lines: readonly TakenLine[] = []): GarmentLine[] =>
  lines.map((line) => ({
    id: line.id,
    orderId: line.banOrderId,
    categoryId: line.banCategoryId,
    categoryNum: line.banCategoryNum,
    skuId: line.banSkuId,
    skuCode: line.banSkuCode,
    quantity: line.banNumber,
    img: line.img,
  }))

const isSameGarment = (one: GarmentLine, other: GarmentLine) =>
  one.orderId === other.orderId && one.skuCode === other.skuCode

export const piecesOf = (lines: readonly GarmentLine[]) => sumBy(lines, 'quantity')

/** Lines as they are sent. What is taken off of the same garments goes as one line. */
export function sentLines(applied: readonly GarmentLine[], taken: readonly GarmentLine[]) {
  const sameAs = (line: GarmentLine) => taken.filter((each) => isSameGarment(each, line))
  return [
    ...applied.map((line) => ({
      applyOrderId: line.orderId,
      applySkuCode: line.skuCode,
      applyNumber: line.quantity,
      applyCategoryId: line.categoryId,
      id: line.id,
    })),
    ...taken
      .filter((line) => sameAs(line)[0] === line)
      .map((line) => ({
        banOrderId: line.orderId,
        banSkuCode: line.skuCode,
        banNumber: sameAs(line).length > 1 ? piecesOf(sameAs(line)) : line.quantity,
        banCategoryId: line.categoryId,
        id: line.id,
      })),
  ]
}

/** What was applied for beside what was taken off; garments that nobody applied for stand at the end. */
export function appliedAndTaken(application: Pick<OffShelfApplication, 'applyDetailList' | 'banDetailList'>) {
  const [applied, taken] = [appliedIn(application.applyDetailList), takenIn(application.banDetailList)]
  const others = taken.filter((line) => !applied.some((each) => isSameGarment(each, line)))
  return [
    ...applied.map((line, place) => {
      const isFirst = applied.findIndex((each) => isSameGarment(each, line)) === place
      const own = isFirst ? taken.filter((each) => isSameGarment(each, line)) : []
      return { ...line, applyNumber: Number(line.quantity), banNumber: piecesOf(own) }
    }),
    ...others.map((line) => ({ ...line, applyNumber: 0, banNumber: Number(line.quantity) })),
  ]
}

export interface TypedOffShelf {
  reworkFactoryId: number | ''
  banType: Choice
  dealType: Choice
  applyReason: string
  applied: GarmentLine[]
  /** In a new application only those of the one that it copies. */
  taken: GarmentLine[]
}

/** Answers nothing as long as the stock is not known. */
type StockOf = (line: GarmentLine) => number | undefined

/** All lines with a SKU draw on the same stock. */
const isOverStock = (line: GarmentLine, lines: readonly GarmentLine[], stockOf: StockOf) =>
  piecesOf(lines.filter(({ skuCode }) => skuCode === line.skuCode)) > (stockOf(line) ?? Infinity)

export const faultsInOffShelf = (
  { banType, dealType, applyReason, applied, taken }: TypedOffShelf,
  stockOf: StockOf,
): Faults => ({
  banType: !isTyped(banType) && '请选择下架类型',
  dealType: !isTyped(dealType) && '请选择下架后处理方案',
  applyReason: !applyReason && '请填写申请原因',
  lines: !applied.length && '请添加申请明细',
  ...faultsInLines(applied, (line) => ({
    orderId: !line.orderId && '请选择采购单号',
    skuCode: !line.skuCode && '请选择sku编码',
    quantity:
      (line.quantity === '' && '请填写数量') ||
      (!isPositiveWhole(line.quantity) && '数量必须为正整数') ||
      (isOverStock(line, applied, stockOf) && '填写的数量不可大于库存'),
  })),
  taken: firstFault(faultsInTaken(taken, () => undefined)), // nobody sees these, nor can lower them
})

/** Those of the lines that approvers fill in. */
export const faultsInTaken = (lines: readonly GarmentLine[], stockOf: StockOf): Faults =>
  faultsInLines(lines, (line) => ({
    orderId: !line.orderId && '请选择下架采购单号',
    skuCode: !line.skuCode && '请选择下架sku编码',
    quantity:
      (Number(line.quantity) === 0 && '请填写下架数量') ||
      (!isPositiveWhole(line.quantity) && '下架数量必须为正整数') ||
      (isOverStock(line, lines, stockOf) && '下架数量不可大于库存'),
  }))

/** An application in their statistics. */
export interface OffShelfStatistic {
  id: number
  banType: Choice
  username: string
  status: typeof applicationStatus.underReview | typeof applicationStatus.approved
  reworkFactoryName: string
  dealType: Choice
  applyReason: string
  imageList: Upload[]
  banTotalQuantity: number
  createTime: string
  detailVoList: { id: number; orderId: string; skuCode: string; applyNumber: number; banNumber: number }[]
}

export const anyStatistic = {
  banType: '' as Choice,
  reworkFactoryId: '',
  applyReason: '',
  orderId: '',
  categoryNum: '',
  status: '' as Choice,
  createTimeStart: '',
  createTimeEnd: '',
  userId: '',
  dealType: '' as Choice,
}
