// A new design as it is typed: what it still lacks, and how it is sent.
import type { Faults } from '../../faults'
import { asId } from '../../id'
import { withTexts } from '../../options'
import { uploadsText, type Upload } from '../../uploads'
import { mainFabric } from '../commonCode'
import { coloursText, type StyleNotes } from '../style'
import type { StyleFields } from '../styleDetail'
import { blankBillLine, faultInBill, sentBill, type BillPart } from './billFields'
import { fabricCrafts, faultInCrafts, sentCrafts, type TypedCraft } from './craftFields'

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
  carTypographerName: '',
  netWeight: '',
  additionalWeight: '',
  remark: '',
  orderMemo: '',
  crafts: [] as TypedCraft[],
  bill: [{ part: mainFabric, lines: [blankBillLine] }] as BillPart[],
}

export type StyleForm = typeof blankStyle

export const genders = ['男款', '女款', '情侣款', '童装', '中年装', '老年装', '婴儿装']

/** The colour that a composition is for, if it is not for all. */
const colourOf = (composition?: string) => (composition?.includes('：') ? composition.split('：')[0] : undefined)

/** Compositions of single colours take the place of those for the same colours, any others that of all. */
export function mergedComposition(before: readonly string[], chosen: readonly string[]) {
  if (!colourOf(chosen[0]) || !colourOf(before[0])) return [...chosen]
  const anew = new Set(chosen.map(colourOf))
  return [...before.filter((text) => !anew.has(colourOf(text))), ...chosen]
}

/** Colours and crafts that the style no longer has leave its materials and compositions, too. */
export function dropGone(form: StyleForm) {
  const { ksxxKsys, crafts, bill } = form
  const known = fabricCrafts(crafts)
  for (const line of bill.flatMap(({ lines }) => lines)) {
    if (!ksxxKsys.includes(line.supplierColor)) line.supplierColor = ''
    if (line.stepId.some((name) => !known.includes(name)))
      line.stepId = line.stepId.filter((name) => known.includes(name))
  }
  const fits = (composition: string) => {
    const colour = colourOf(composition)
    return !colour || ksxxKsys.includes(colour)
  }
  for (const name of ['minor', 'ingredients'] as const)
    if (!form[name].every(fits)) form[name] = form[name].filter(fits)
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
  crafts: faultInCrafts(form.crafts),
  bill: faultInBill(form.bill, fabricCrafts(form.crafts).length > 0),
})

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
  const lines = sentBill(bill)
  return {
    ...notes,
    ...more,
    num,
    name: form.name,
    brandId: asId(brandId),
    categoryClass: JSON.stringify(classes),
    ksxxKsys: coloursText(ksxxKsys),
    size: size.join(),
    season: JSON.stringify(season.split(',').filter(Boolean)),
    img: img[0]?.path ?? '',
    detailImg: JSON.stringify(detailImg, ['id', 'path', 'name']),
    attach: uploadsText(attach, 'id', 'path', 'name'),
    logos: logos.length ? JSON.stringify(logos.map(({ color, logoMngId }) => ({ color, refId: logoMngId }))) : '',
    steps: JSON.stringify(sentCrafts(crafts)),
    majorsList: lines.length ? JSON.stringify(lines, withTexts('getType', 'isEnable', 'isMinorPrint')) : '',
  }
}
