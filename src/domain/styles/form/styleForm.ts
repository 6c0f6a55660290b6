// A new design as it is typed: what it still lacks, and how it is sent.
import type { Quantity } from '../../arithmetic'
import { firstFault, type Faults } from '../../faults'
import { faultInNumber, isAmount, isTyped } from '../../numberRules'
import { uploadsText, type Upload } from '../../uploads'
import { unitList } from '../../warehouse/units'
import { mainFabric } from '../commonCode'
import type { SentBillLine } from '../materials/billOfMaterials'
import type { ListedMaterial } from '../materials/material'
import type { SentCraft } from '../steps'
import { coloursText, type StyleNotes } from '../style'
import type { StyleFields } from '../styleDetail'

export interface TypedCraft {
  type: number | ''
  name: string
  factoryId: number | ''
  unit: number | ''
  price: Quantity
  technical: string
}

export const blankCraft: TypedCraft = { type: '', name: '', factoryId: '', unit: '', price: '', technical: '' }

/** Of a craft on fabric; the others are done on cut pieces and garments, which are counted. */
const fabricCraft = 4
const pieces = unitList.indexOf('件')

/** A craft of another kind has another name. */
export function changeKind(craft: TypedCraft, type: number) {
  Object.assign(craft, { type, name: '' })
  if (type !== fabricCraft) craft.unit = pieces
}

/** The crafts that materials can need. */
export const fabricCrafts = (crafts: readonly TypedCraft[]) =>
  crafts.filter(({ type, name }) => Number(type) === fabricCraft && name).map(({ name }) => name)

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
  isEnable: '0' as const,
  getType: '0' as '0' | '1',
  supplier: '' as number | '',
  /** The crafts that the material needs, by their names. */
  stepId: [] as string[],
  isMinorPrint: false,
}

export type TypedBillLine = Omit<typeof blankBillLine, 'isEnable'> & { isEnable: '0' | '1' | '2' }

/** The materials for a part of the garment. */
export interface BillPart {
  part: string
  lines: TypedBillLine[]
}

export const dropMaterial = (line: TypedBillLine) => void Object.assign(line, blankMaterial)

export function takeMaterial(line: TypedBillLine, material: ListedMaterial) {
  const names = Object.keys(blankMaterial) as (keyof typeof blankMaterial)[]
  const taken = names.map((name) => [name, material[name as keyof ListedMaterial] ?? ''])
  Object.assign(line, Object.fromEntries(taken), {
    templateId: material.id,
    supplier: material.supplier,
    memo: material.name,
  })
}

/** Anything that was not chosen is an empty text, or an empty list. */
export const blankStyle = {
  img: [] as Upload[],
  detailImg: [] as Upload[],
  attach: [] as Upload[],
  /** The id of its class. */
  categoryClass: '',
  num: '',
  name: '',
  brandId: '' as number | '',
  gender: '',
  categoryYear: '',
  /** Joined by ",", as the ways of packing. */
  season: '',
  packingMethod: '',
  categoryCharacter: '',
  ksxxKsys: [] as string[],
  size: [] as string[],
  sample: [] as string[],
  sizeGroupId: '',
  minorName: '',
  minor: [] as string[],
  ingredients: [] as string[],
  designer: '',
  designAssistant: '',
  typographer: '',
  carTypographer: '',
  netWeight: '',
  additionalWeight: '',
  remark: '',
  orderMemo: '',
  crafts: [] as TypedCraft[],
  bill: [{ part: mainFabric, lines: [blankBillLine] }] as BillPart[],
}

export type StyleForm = typeof blankStyle

export const genders = ['男款', '女款', '情侣款', '童装', '中年装', '老年装', '婴儿装']

/** Compositions of single colours take the place of those for the same colours, any others that of all. */
export function mergedComposition(before: readonly string[], chosen: readonly string[]) {
  const colourOf = (text?: string) => (text?.includes('：') ? text.split('：')[0] : undefined)
  if (!colourOf(chosen[0]) || !colourOf(before[0])) return [...chosen]
  const anew = new Set(chosen.map(colourOf))
  return [...before.filter((text) => !anew.has(colourOf(text))), ...chosen]
}

const named = (crafts: readonly TypedCraft[]) => crafts.filter(({ name }) => name)

const faultInCraft = ({ factoryId, unit, price }: TypedCraft) =>
  firstFault({
    factoryId: !factoryId && '请选择工艺工序加工厂',
    unit: unit === '' && '请选择工艺工序单位',
    price: isTyped(price) ? faultInNumber(isAmount, price) : '请输入工艺工序单价',
  })

/** Nobody has begun with it. */
const isBlank = ({ supplier, templateId, supplierColor }: TypedBillLine) => !supplier && !templateId && !supplierColor

const faultInLine = (
  part: string,
  { supplier, templateId, supplierColor, stepId }: TypedBillLine,
  needsCraft: boolean,
) =>
  firstFault({
    part: !part && '请选择部位',
    supplierColor: !supplierColor && '请选择款式颜色',
    supplier: !supplier && '请选择供应商',
    templateId: !templateId && '请选择品名',
    stepId: needsCraft && !stepId.length && '请在有需要做面料工序的物料选择工序',
  })

function faultInBill({ bill, crafts }: StyleForm) {
  if (new Set(bill.map(({ part }) => part)).size < bill.length) return '部位不能相同'
  const needsCraft = fabricCrafts(crafts).length > 0
  for (const { part, lines } of bill) {
    const used = lines.filter((line) => !isBlank(line))
    const fault = used.map((line) => faultInLine(part, line, needsCraft)).find(Boolean)
    if (fault) return fault
    const printed = used.filter(({ isMinorPrint }) => isMinorPrint)
    if (printed.length > 1) return '同一个部位只能勾选一个物料打印'
    if (printed.some(({ minor }) => !minor)) return '勾选打印的物料，其物料成分不能为空'
  }
}

/** Colours and crafts that the style no longer has leave its materials, too. */
export function dropGone({ ksxxKsys, crafts, bill }: StyleForm) {
  const known = fabricCrafts(crafts)
  for (const line of bill.flatMap(({ lines }) => lines)) {
    if (!ksxxKsys.includes(line.supplierColor)) line.supplierColor = ''
    if (line.stepId.some((name) => !known.includes(name)))
      line.stepId = line.stepId.filter((name) => known.includes(name))
  }
}

/** In the order in which it is said. */
export const faultsInStyle = (form: StyleForm): Faults<keyof StyleForm> => ({
  categoryClass: !form.categoryClass && '请选择服装类目',
  ksxxKsys: !form.ksxxKsys.length && '请选择款式颜色',
  size: !form.size.length && '请输入尺码组合',
  name: !form.name && '请输入款式名称',
  brandId: !form.brandId && '请选择品牌',
  season: !form.season && '请选择适合季节',
  minorName: !form.minorName && '请输入面料名称',
  packingMethod: !form.packingMethod && '请选择包装方式',
  crafts: named(form.crafts).map(faultInCraft).find(Boolean),
  bill: faultInBill(form),
})

const sentCrafts = (crafts: readonly TypedCraft[]) =>
  named(crafts).map((craft, place) => ({ ...craft, stepId: craft.name, sort: place + 1 }) as SentCraft)

const sentBill = (bill: readonly BillPart[]) =>
  bill
    .flatMap(({ part, lines }) => lines.filter((line) => !isBlank(line)).map((line) => ({ ...line, part })))
    .map(({ stepId, isMinorPrint, ...line }, sort) => ({
      ...line,
      id: 0,
      sort,
      stepId: stepId.join(),
      isMinorPrint: isMinorPrint ? '1' : '0',
    })) as SentBillLine[]

interface Known {
  num: string
  /** From the widest down to the chosen one. */
  classes: (number | string)[]
  logos: { color: string; logoMngId: number }[]
  /** What belongs to the chosen class, shop and sewer. */
  more: Partial<StyleFields>
}

/** The parameters of the new design: lists travel as JSON text, or joined by ",". */
export function sentStyle(form: StyleForm, { num, classes, logos, more }: Known): StyleFields {
  const { crafts, bill, img, detailImg, attach, ksxxKsys, size, brandId, season, ...texts } = form
  const notes: Omit<StyleNotes, 'season' | 'detailImg' | 'attach' | 'logos'> = {
    ...texts,
    sample: form.sample.join(),
    minor: form.minor.join(),
    ingredients: form.ingredients.join(),
  }
  return {
    ...notes,
    ...more,
    num,
    name: form.name,
    brandId: Number(brandId),
    categoryClass: JSON.stringify(classes),
    ksxxKsys: coloursText(ksxxKsys),
    size: size.join(),
    season: JSON.stringify(season.split(',').filter(Boolean)),
    img: img[0]?.path ?? '',
    detailImg: JSON.stringify(detailImg, ['id', 'path', 'name']),
    attach: uploadsText(attach, 'id', 'path', 'name'),
    logos: logos.length ? JSON.stringify(logos.map(({ color, logoMngId }) => ({ color, refId: logoMngId }))) : '',
    steps: JSON.stringify(sentCrafts(crafts)),
    majorsList: bill.length && sentBill(bill).length ? JSON.stringify(sentBill(bill)) : '',
  }
}
