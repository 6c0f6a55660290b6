// A fabric or trim as it is typed in, checked and sent.
import type { Quantity } from '../../arithmetic'
import {
  faultInNumber,
  isBetween,
  isPercentChange,
  isPositive,
  isTyped,
  isUnsigned,
  type NumberRule,
} from '../../numberRules'
import { isSameCode, listIn, type Choice } from '../../options'
import { uploadsOf, uploadsText, type Upload } from '../../uploads'
import { unitList } from '../../warehouse/units'
import {
  materialTypes,
  receiveWays,
  unmeasured,
  type ListedMaterial,
  type MaterialFields,
  type MaterialMeasures,
  type MaterialPush,
} from './material'

/**
 * Choices and numbers use '' for "not chosen yet", because 0 can be a real value. Lists and
 * pictures are arrays here and become text only in sentMaterial.
 */
export interface MaterialDraft extends MaterialMeasures {
  id: number | ''
  templateName: string
  type: Choice
  part: string[]
  supplier: number | ''
  color: string
  /**
   * 0 is a real unit (公斤), so emptiness is tested against '' and not by truthiness.
   */
  unit: number | ''
  price: number | ''
  priceImg: Upload[]
  /**
   * Only the path of the first picture is sent.
   */
  img: Upload[]
  name: string
  minor: string[]
  receiveWay: Choice
  isEnable: Choice
  consultPriceStatus: Choice
  /**
   * Once this is set, findTemplateUser is required, even if the form wasn't opened for a
   * replacement.
   */
  replaceableTemplateId: number | ''
  /**
   * Only for display: sentMaterial drops it.
   */
  replaceableTemplateName: string
  findTemplateUser: number | ''
}

/**
 * A function, so that each draft gets arrays of its own. Its keys also decide which fields
 * materialDraft takes over from a listed material.
 */
export const blankMaterial = (): MaterialDraft => ({
  id: '',
  templateName: '',
  type: '',
  part: [],
  supplier: '',
  color: '',
  unit: '',
  price: '',
  priceImg: [],
  img: [],
  name: '',
  minor: [],
  receiveWay: '',
  isEnable: 0,
  consultPriceStatus: '',
  ...unmeasured,
  replaceableTemplateId: '',
  replaceableTemplateName: '',
  findTemplateUser: '',
})

/** Lists show the address of a picture; its form sends the path that it is stored under. */
const pictureIn = (url: string) => ({ id: 1, name: '物料图片.jpg', url, path: url.slice(url.indexOf('/majors/') + 1) })

/**
 * Turns a listed material into a draft for editing. Fields that the draft doesn't know are left
 * behind, and null or undefined becomes the blank value. Part, minor and the pictures are set
 * last, because they must replace the raw values that were just copied under the same names.
 */
export function materialDraft(material: ListedMaterial): MaterialDraft {
  const blank = blankMaterial()
  const names = Object.keys(blank) as (keyof MaterialDraft & keyof ListedMaterial)[]
  return {
    ...blank,
    ...Object.fromEntries(names.map((name) => [name, material[name] ?? blank[name]])),
    part: listIn(material.part),
    minor: listIn(material.minor),
    priceImg: uploadsOf(material.priceImg),
    img: material.img ? [pictureIn(material.img)] : [],
  }
}

/** Names are searched and joined: they hold neither blanks nor most marks. */
export const plainName = (typed: string) =>
  typed.replace(/[\s`"~!@$^&()=|{}':;%_,\\[\]<>?！￥…（）·—【】；：》《“”‘。，、？]/g, '')

/**
 * For optional numbers: an empty field has no fault and gives false, anything else must meet the
 * rule.
 */
const faultIn = (rule: NumberRule, typed: string | number) => isTyped(typed) && faultInNumber(rule, typed)

function faultInShrinkage(typed: string | number) {
  // The range comes first: -50.5 gets the message about 50, while 50 itself passes on to the rule.
  // Text that is no number gives NaN, which is never above 50, so the rule judges it, as it does
  // 1.234 with its three decimals.
  return Math.abs(Number(typed)) > 50 ? '不能大于50且不能小于-50' : faultIn(isPercentChange, typed)
}

export const receiveWayOptions = [
  { value: receiveWays.quantity, label: '按点数收货' },
  { value: receiveWays.strips, label: '按条数收货' },
]

/**
 * Checks the upper limit alone, and 10 is still allowed. Text such as "0,97" becomes NaN and
 * passes here, so faultsInMaterial goes on to test it as an unsigned number.
 */
export const faultInSpace = (typed: Quantity) => Number(typed) > 10 && '空差不能大于10'

/**
 * The width is optional, and from 0.2 to 2 it is fine however the goods are received. The way of
 * receiving only picks the message: with strips, text that is no number gets the general one,
 * while a number out of range, such as 2.1, gets the one with the range.
 */
function faultInWidth({ width, receiveWay }: MaterialDraft) {
  if (!isTyped(width) || isBetween(width, 0.2, 2)) return
  return isSameCode(receiveWay, receiveWays.strips) && isNaN(Number(width))
    ? '只能输入正整数和正小数'
    : '只能输入0.2~2的正小数'
}

/** What is wrong with a material as it has been typed. */
export const faultsInMaterial = (material: MaterialDraft, isReplacement: boolean) => ({
  templateName: !material.templateName && '请输入品名/编码',
  type: !isTyped(material.type) && '请选择部位类别',
  part: !material.part.length && '请选择部位',
  supplier: !material.supplier && '请选择供应商',
  unit: material.unit === '' && '请选择计量单位',
  price: isTyped(material.price) ? faultInNumber(isPositive, material.price) : '请输入单价',
  priceImg: !material.priceImg.length && '请选择单价图片',
  img: !material.img.length && '请选择物料图片',
  minor: material.type === materialTypes.fabric && !material.minor.length && '请选择物料成分',
  receiveWay: !isTyped(material.receiveWay) && '请选择收货方式',
  spaceDifference: faultInSpace(material.spaceDifference) || faultIn(isUnsigned, material.spaceDifference),
  paperTube: faultIn(isUnsigned, material.paperTube),
  outNumber: faultIn(isPositive, material.outNumber),
  consumption: faultIn(isPositive, material.consumption),
  width: faultInWidth(material),
  shrinkRate: faultInShrinkage(material.shrinkRate),
  shrinkRateH: faultInShrinkage(material.shrinkRateH),
  steamShrinkRateV: faultInShrinkage(material.steamShrinkRateV),
  steamShrinkRateH: faultInShrinkage(material.steamShrinkRateH),
  replaceableTemplateId: isReplacement && !material.replaceableTemplateId && '请选择可替换的原有物料',
  findTemplateUser:
    (isReplacement || !!material.replaceableTemplateId) && !material.findTemplateUser && '请选择替换物料的人',
})

/**
 * Call it once faultsInMaterial finds nothing: Number('') is 0, so a supplier, type or unit left
 * empty would go out as 0, and 0 is a real unit.
 */
export function sentMaterial(material: MaterialDraft, isReplacement: boolean): MaterialFields {
  const { replaceableTemplateName: _name, consumption, isEnable, ...others } = material
  const sent = {
    ...others,
    type: Number(material.type) as 1 | 2,
    receiveWay: Number(material.receiveWay) as 0 | 1,
    supplier: Number(material.supplier),
    unit: Number(material.unit),
    part: material.part.join(),
    minor: material.minor.join(),
    img: material.img[0]?.path ?? '',
    priceImg: uploadsText(material.priceImg, 'id', 'path', 'name'),
  }
  // A replacement goes out without consumption and isEnable, which were taken out of the others
  // above for this reason.
  return isReplacement ? sent : { ...sent, consumption, isEnable: isEnable as 0 | 1 }
}

/** What the styles that use a material keep of it. */
const pushed = {
  color: '色号+颜色',
  unit: '计量单位',
  paperTube: '纸筒',
  spaceDifference: '空差',
  outNumber: '出的米数',
  price: '单价',
  width: '参考幅宽（m）',
}

export interface MaterialChange {
  key: keyof MaterialPush
  name: string
  before: string
  after: string
}

/**
 * Compares only the fields listed in `pushed`, and returns the changes in that order. Both sides
 * are compared as the text that is shown, so 12 and "12" are equal, but 12 and "12.0" are a
 * change.
 */
export function changesFor(before: MaterialDraft, after: MaterialDraft): MaterialChange[] {
  const keys = Object.keys(pushed) as (keyof typeof pushed)[]
  // Units appear by name, and a code without a name as empty text.
  const shown = (material: MaterialDraft, key: keyof typeof pushed) =>
    key === 'unit' ? (unitList[Number(material.unit)] ?? '') : String(material[key] ?? '')
  return keys
    .map((key) => ({ key, name: pushed[key], before: shown(before, key), after: shown(after, key) }))
    .filter((change) => change.before !== change.after)
}
