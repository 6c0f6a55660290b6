import type { Choice, CodeOf } from '../../options'
import type { TaxRecipe } from '../../partners/taxRecipe'
import { stateLabel, type StateLabel } from '../../states'
import type { Upload } from '../../uploads'

/** Typed by hand, and often not known. */
export type Measure = number | ''

/** How a material is used up; the warehouse and the purchases compute with it. */
export interface MaterialMeasures {
  /** What each strip weighs too much, or the part of each metre that can be used. */
  spaceDifference: Measure
  paperTube: Measure
  /** Metres in one kilogram. */
  outNumber: Measure
  /** What one garment takes. */
  consumption: Measure
  width: Measure
  /** Percent lost in the wash, lengthwise and crosswise. */
  shrinkRate: Measure
  shrinkRateH: Measure
  /** The same under steam. */
  steamShrinkRateV: Measure
  steamShrinkRateH: Measure
}

export const unmeasured: MaterialMeasures = {
  spaceDifference: '',
  paperTube: '',
  outNumber: '',
  consumption: '',
  width: '',
  shrinkRate: '',
  shrinkRateH: '',
  steamShrinkRateV: '',
  steamShrinkRateH: '',
}

export const materialTypes = { fabric: 1, trim: 2 } as const

/** By strips, that is rolls or pieces with a number and a label each, or by quantity. */
export const receiveWays = { strips: 0, quantity: 1 } as const

/** What tells a fabric or trim apart, and how it is handled. */
interface MaterialTraits extends MaterialMeasures {
  /** Its name and code. */
  templateName: string
  type: CodeOf<typeof materialTypes>
  /** The garment parts it serves, joined by ",". */
  part: string
  color: string
  supplier: number
  unit: number
  receiveWay: CodeOf<typeof receiveWays>
  img: string
  /** A remark. */
  name: string
  /** What it is made of, joined by ",". */
  minor: string
  consultPriceStatus: Choice
}

/**
 * A fabric or trim, as the company keeps it once for all purchases, stock and styles: a material template.
 * What it costs is kept apart, for not everybody who handles it may know.
 */
export interface Material extends MaterialTraits {
  id: number
  isEnable: 0 | 1
  /** 1: often used. */
  commonStatus: 0 | 1
  creatorId: number
  createTime: string
  /** Old purchases still name it. */
  deleted?: boolean
  /** Only of what was found to replace another material. */
  status?: ReplacementStatus
  replaceableTemplateId?: number
  findTemplateUser?: number
  cancelUserName?: string
  cancelTime?: string
}

/** What was found to replace another material can be bought and used once it is converted. */
export const replacementStatuses = { converted: 0, candidate: 2, cancelled: 3 } as const
type ReplacementStatus = CodeOf<typeof replacementStatuses>

export const replacementStates: Record<ReplacementStatus, StateLabel> = {
  [replacementStatuses.candidate]: stateLabel('未转'),
  [replacementStatuses.converted]: stateLabel('已转'),
  [replacementStatuses.cancelled]: stateLabel('作废'),
}

/** Whether it has a test card, and whether it is often used. */
export const testStates: Record<string, StateLabel> = { 0: stateLabel('未测试'), 1: stateLabel('已测试') }
export const commonStates: Record<string, StateLabel> = { 1: stateLabel('常用'), 0: stateLabel('不常用') }

/** A candidate for a replacement, or a deleted one, is no material that anybody could buy or use. */
export const isInUse = ({ deleted, status = replacementStatuses.converted }: Pick<Material, 'deleted' | 'status'>) =>
  !deleted && status === replacementStatuses.converted

interface MaterialPrice {
  price: Measure
  priceImg: Upload[]
}

/** What its form sends: pictures by their paths, those of the price as JSON text. */
export interface MaterialFields extends Omit<MaterialTraits, 'consumption'> {
  id?: number | ''
  /** The form of a replacement doesn't send these two. */
  consumption?: Measure
  isEnable?: 0 | 1
  price: Measure
  priceImg: string
  replaceableTemplateId: number | ''
  findTemplateUser: number | ''
}

/** Changed values that the styles' bills of materials take over as well. */
export type MaterialPush = Partial<
  Pick<MaterialFields, 'color' | 'unit' | 'paperTube' | 'spaceDifference' | 'outNumber' | 'price' | 'width'>
>

/** Where a material is used. */
export interface MaterialUse {
  id: number
  /** The styles, by their numbers, joined by ",". */
  usedCategoryNum: string
  /** The purchase orders that name it, and how much they bought. */
  purchaseOrderNum: number
  purchaseTotalQuantity: number
}

/** As lists show it, with what styles, purchases and the warehouse know of it. */
export interface ListedMaterial extends Omit<Material, 'creatorId' | 'deleted'>, Partial<MaterialPrice> {
  supplierName: string
  createUser: string
  /** 1: a style or a purchase names it. */
  isUsed: 0 | 1
  /** 1: it has a test card. */
  isMajorTest: 0 | 1
  usedCategoryNum: string
  /** What is in stock. */
  number: number
  /** What its latest strip held. */
  stripQuality: Measure
  replaceableTemplateName: string
  findTemplateUserName: string
  taxRecipeParam: TaxRecipe | null
}

/** Where a style's material comes from. */
export const getTypes = { bought: 0, fromStock: 1 } as const

/** Empty fields let everything through. */
export const anyMaterial = {
  templateName: '',
  supplier: '' as number | '',
  type: '' as Choice,
  color: '',
  part: '',
  usedCategoryNum: '',
  /** Ids of style classes, joined by ",". */
  usedClassId: '',
  isEnable: '' as Choice,
  commonStatus: '' as Choice,
  consultPriceStatus: '' as Choice,
  isMajorTest: '' as Choice,
  createUser: '' as number | '',
  createTimeStart: '',
  createTimeEnd: '',
  unit: '' as number | '',
  getType: '' as CodeOf<typeof getTypes> | '',
}

export type MaterialFilter = typeof anyMaterial

export const anyReplacement = {
  templateName: '',
  supplier: '' as number | '',
  type: '' as Choice,
  part: '',
  status: '' as Choice,
  isMajorTest: '' as Choice,
  createUser: '' as number | '',
  createTimeStart: '',
  createTimeEnd: '',
  replaceableTemplateName: '',
  findTemplateUserId: '' as number | '',
}

export type ReplacementFilter = typeof anyReplacement
