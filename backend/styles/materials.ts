/*
 * Keeps the materials that styles are made of, offers their codes to the scanner's page and draws
 * their swatches. A material's img is a path that ends in a colour, and the route at the end
 * answers it with an SVG made from that colour, so no picture files are needed. The codes are
 * offered as a function, which reads the materials each time it is asked and so includes later
 * ones.
 */
import { materialCode } from '@/domain/codes/warehouseLabels'
import type { Material } from '@/domain/styles/material'
import { Records } from '../records'
import { offerCodes } from '../scannable'
import { server } from '../server'

/**
 * What is given in more replaces the defaults, as the zips and buttons do with type and
 * receiveWay.
 */
const material = (
  templateName: string,
  part: string,
  [color, swatch]: [color: string, swatch: string],
  supplierName: string,
  unit: number,
  more: Partial<Material> = {},
): Omit<Material, 'id'> => ({
  templateName,
  part,
  color,
  supplierName,
  unit,
  type: 1,
  receiveWay: 0,
  img: `/static/swatches/${swatch}`,
  isEnable: '0',
  ...more,
})

/** Units: 0 kilograms, 1 metres, 2 yards, 4 and above pieces. */
export const materials = new Records<Material>(() => [
  material('精梳棉汗布JM3201', '主面料', ['3#本白', 'ece7da'], '恒润针织', 0),
  material('斜纹牛仔布XW1086', '主面料,口袋布', ['12#深蓝', '2f4a6d'], '广源牛仔', 1),
  material('亚麻混纺布YM2207', '主面料', ['5#卡其', 'b9a27c'], '远帆纺织', 2),
  material('尼龙拉链LL0520', '前门襟', ['黑色', '2b2b2b'], '顺达辅料', 4, { type: 2, receiveWay: 1 }),
  material('树脂纽扣NK1120', '门襟,袖口', ['象牙白', 'f3ecd8'], '顺达辅料', 5, { type: 2, receiveWay: 1 }),
  material('螺纹罗口布LW4410', '领口,袖口', ['3#本白', 'ece7da'], '恒润针织', 0, { receiveWay: 1 }),
  material('斜纹牛仔布XW1086旧', '主面料', ['12#深蓝', '2f4a6d'], '广源牛仔', 1),
])

offerCodes(() =>
  materials.all().map(({ id, templateName }) => ({ title: `物料 ${templateName}`, text: materialCode(id) })),
)

/** A piece of cloth in its colour. */
server.get('/static/swatches/:colour{[0-9a-f]{6}}', (call) => {
  // The route takes exactly six lower-case hex digits, so ece7da becomes the fill #ece7da, while
  // ECE7DA finds no swatch. The weave repeats every 4 units, 20 times across, in black at a fifth
  // of full strength.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80">
    <pattern id="weave" width="4" height="4" patternUnits="userSpaceOnUse"><path d="M0 4L4 0" stroke="#0003"/></pattern>
    <rect width="80" height="80" fill="#${call.req.param('colour')}"/><rect width="80" height="80" fill="url(#weave)"/></svg>`
  return call.body(picture, 200, { 'Content-Type': 'image/svg+xml' })
})
