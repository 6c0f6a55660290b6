// The sheet that tells the makers of an order all that it asks of them: of what the company has made in its own name, and
// of what one factory makes as a whole.
import type { ShownCraft } from '../../styles/steps'
import type { PrintedMaterial, UsedLogo } from '../../styles/styleDetail'

export interface SheetMaterial {
  part: string
  orderColor: string
  templateName: string
  majorColor: string
  color: string
  unit: number
  outNumber: number | ''
  consumption: number | ''
  /** Joined by ",". */
  stepName: string
  memo: string
  supplierName?: string
}

export interface AnySheet {
  brand: string
  createTime: string
  categoryNum: string
  /** The purchase order's number. */
  orderId: string
  deliveryDate: string
  /** Codes of `packingMethod`, joined by ",". */
  packingMethod: string
  factoryVoList: { factoryName: string; productionType: string | number }[]
  img: string
  categoryMemo: string
  /** Pieces by colour and size. */
  producOrderDetailList: Record<string, Record<string, number>>
  orderMemo: string
  purchaseMemo: string
  /** Those of the style's size group. */
  sizeGroup: string[]
  /** JSON: see `StyleExtension`. */
  sizes: string
  majorList: SheetMaterial[]
  minor: string
  ingredients: string
  crafts: string
  pointToNote: string
  categoryId: number
  /** The style that this one was copied from. */
  sourceCategoryId: number | ''
  classId: number | ''
  brandId: number | ''
}

export interface OrderSheet extends AnySheet {
  /** The order's own sizes, joined by ",". */
  size: string
  /** JSON lists of codes. */
  shrinkageProduction: string
  cuttingBed: string
  /** Codes, joined by ",". */
  fabricResilience: string
  remainClothMemo: string
  productionUserVo: { createUser: string; typographer: string; designer: string }
}

export interface BatchSheet extends AnySheet {
  outBatchNum: string
  factoryName: string
  selfMerchandiser: string
  /** Grams. */
  netWeight: number | string
  measureMethodImg: string
  /** What was bought for the order. */
  listMemo: { part: string; categoryColor: string; specInfo: string; unit: number; memo: string }[]
  recentDeliveryDate: string
}

/** What the style itself tells. */
export interface SheetStyle {
  crafts: ShownCraft[]
  /** With markup; it goes before the order's. */
  demands: string
  materials: PrintedMaterial[]
}

export const coloursIn = ({ producOrderDetailList }: AnySheet) => Object.keys(producOrderDetailList ?? {})

/** The colours that are ordered, or that material was ordered for. */
export const sheetColours = (sheet: AnySheet) => [
  ...new Set([...(sheet.majorList ?? []).map(({ orderColor }) => orderColor), ...coloursIn(sheet)]),
]

/** Each logo once, with all its colours. */
export function logosFor(colours: string[], used: UsedLogo[]) {
  const own = used.filter(({ color }) => colours.includes(color))
  return [...new Set(own.map(({ refId }) => refId))].map((id) => {
    const same = own.filter(({ refId }) => refId === id)
    const [{ logoName, logoImg }] = same
    return { id, logoName, logoImg, colors: same.map(({ color }) => color) }
  })
}
