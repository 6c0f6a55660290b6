// The fabrics and trims that the company buys, and what they cost.
import { materialCode } from '@/domain/codes/warehouseLabels'
import {
  isInUse,
  materialTypes,
  receiveWays,
  unmeasured,
  type Material,
  type Measure,
} from '@/domain/styles/materials/material'
import { memberIds } from '../../people/accounts'
import { Records } from '../../records'
import { offerCodes } from '../../scannable'
import { server } from '../../server'
import { day } from '../../time'

/**
 * The two accounts stand for people in the sample rows: every row is created by the merchandiser
 * unless it says otherwise, and findTemplateUser names whoever looked for a replacement.
 */
const { merchandiser, patternMaker } = memberIds

/**
 * Builds one sample row in layers: the unmeasured defaults first, then the named arguments, then
 * `more`, which wins because it is spread last. A row therefore states just what differs from a
 * fabric received in strips. The id is left out because the records give it.
 */
const material = (
  templateName: string,
  part: string,
  [color, swatch]: [color: string, swatch: string],
  supplier: number,
  unit: number,
  minor: string,
  more: Partial<Material> = {},
): Omit<Material, 'id'> => ({
  ...unmeasured,
  templateName,
  part,
  color,
  supplier,
  unit,
  minor,
  type: materialTypes.fabric,
  receiveWay: receiveWays.strips,
  img: `/static/majors/${swatch}`,
  name: '',
  consultPriceStatus: 12,
  isEnable: 0,
  commonStatus: 0,
  creatorId: merchandiser,
  createTime: `${day(-90)} 10:20:00`,
  ...more,
})

/**
 * Spread into `more`, this replaces both the type and the receive way that the builder sets. The
 * ribbing LW4410 changes the receive way alone and so stays a fabric.
 */
const trim = { type: materialTypes.trim, receiveWay: receiveWays.quantity } as const
/**
 * Measures shared by several rows. Fields that a set leaves out, such as spaceDifference here,
 * keep the value from `unmeasured` unless the row adds them.
 */
const jersey = { outNumber: 3.2, consumption: 0.82, width: 1.75, shrinkRate: 3, shrinkRateH: 2 }
const denim = { spaceDifference: 0.97, consumption: 1.35, width: 1.5, shrinkRate: 4.5 }

/** Units: 0 kilograms, 1 metres, 2 yards, 4 and above pieces. */
export const materials = new Records<Material>(() => [
  material('精梳棉汗布JM3201', '主面料', ['3#本白', 'ece7da'], 1, 0, '棉', {
    ...jersey,
    spaceDifference: 0.5,
    commonStatus: 1,
  }),
  material('斜纹牛仔布XW1086', '主面料,口袋布', ['12#深蓝', '2f4a6d'], 2, 1, '棉,氨纶', { ...denim, commonStatus: 1 }),
  material('亚麻混纺布YM2207', '主面料', ['5#卡其', 'b9a27c'], 3, 2, '亚麻,粘纤', { consumption: 1.2, width: 1.42 }),
  material('尼龙拉链LL0520', '前门襟', ['黑色', '2b2b2b'], 4, 4, '', { ...trim, consumption: 1 }),
  material('树脂纽扣NK1120', '门襟,袖口', ['象牙白', 'f3ecd8'], 4, 5, '', { ...trim, consumption: 7 }),
  material('螺纹罗口布LW4410', '领口,袖口', ['3#本白', 'ece7da'], 1, 0, '棉,氨纶', {
    receiveWay: receiveWays.quantity,
  }),
  material('斜纹牛仔布XW1086旧', '主面料', ['12#深蓝', '2f4a6d'], 2, 1, '棉,氨纶', denim),
  material('精梳棉汗布YF3108', '主面料', ['本白', 'f1ece0'], 3, 0, '棉', {
    ...jersey,
    name: '手感更软，单价低',
    status: 2,
    replaceableTemplateId: 1,
    findTemplateUser: merchandiser,
    createTime: `${day(-6)} 16:40:00`,
  }),
  material('弹力牛仔布YF1190', '主面料', ['深蓝', '34527a'], 3, 1, '棉,涤纶', {
    status: 3,
    replaceableTemplateId: 2,
    findTemplateUser: patternMaker,
    cancelUserName: '林晓梅',
    cancelTime: `${day(-20)} 11:05:00`,
    createTime: `${day(-34)} 09:30:00`,
  }),
])

/**
 * A price is kept apart from its material and tied to it by templateId; its own id plays no part
 * in the lookup.
 */
interface KeptPrice {
  id: number
  templateId: number
  price: Measure
  /** Pictures, as JSON. */
  priceImg: string
}

/**
 * The nine prices follow the order of the nine materials above, because templateId is place + 1.
 * The eighth, 39, thus belongs to YF3108, which names material 1 at 42 as the one it can replace.
 * Inserting a material anywhere but at the end shifts the prices of those after it.
 */
const materialPrices = new Records<KeptPrice>(() =>
  [42, 28.5, 36, 0.85, 0.3, 58, 28.5, 39, 26].map((price, place) => ({
    templateId: place + 1,
    price,
    priceImg: '[{"id":1,"path":"majors/f5f1e6","name":"报价单.jpg"}]',
  })),
)

/**
 * Stands in for a missing record, so that callers can read price and priceImg without checking
 * whether one was found.
 */
const unpriced = { price: '', priceImg: '' } as const

export const materialPriceOf = (material: number) =>
  materialPrices.find(({ templateId }) => templateId === material) ?? unpriced

/**
 * Keeps one price per material: a second call for the same templateId overwrites the first instead
 * of adding a record that the lookup by templateId would never reach.
 */
export function setMaterialPrice(templateId: number, price: Omit<KeptPrice, 'id' | 'templateId'>) {
  const kept = materialPrices.find((each) => each.templateId === templateId)
  if (kept) Object.assign(kept, price)
  else materialPrices.add({ templateId, ...price })
}

// The list is handed over as a function, so it is built from the materials as they are when it is
// called, not when this module loads.
offerCodes(() =>
  materials.all(isInUse).map(({ id, templateName }) => ({ title: `物料 ${templateName}`, text: materialCode(id) })),
)

/** A piece of cloth in its colour. */
server.get('/static/majors/:colour{[0-9a-f]{6}}', (call) => {
  // The route matches just six lower-case hex digits, so the colour can go into the markup as it
  // stands: ece7da becomes fill="#ece7da", while ECE7DA would find no route. The second square
  // lays thin diagonal lines over the first, and their colour #0003 is black at one fifth opacity.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80">
    <pattern id="weave" width="4" height="4" patternUnits="userSpaceOnUse"><path d="M0 4L4 0" stroke="#0003"/></pattern>
    <rect width="80" height="80" fill="#${call.req.param('colour')}"/><rect width="80" height="80" fill="url(#weave)"/></svg>`
  // Browsers draw an SVG in an image element only when it arrives under this content type.
  return call.body(picture, 200, { 'Content-Type': 'image/svg+xml' })
})
