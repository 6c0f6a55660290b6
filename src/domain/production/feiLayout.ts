// The fei layout: how fabric in layers is cut into bundles. A layer has one colour, and gives as many bundles of each
// size as the form says.
import { sumBy } from '../arithmetic'
import { isPositiveWhole, isTyped } from '../numberRules'
import type { FeiTicket, LayoutLine } from './feiTicket'
import type { OrderSku } from './order'

interface Bundle {
  size: string
  pieces: number | string
  /** Its number in the whole layout. */
  number: number
}

export interface Layer {
  number: number
  color: string
  /** Sheets, each of which gives every bundle a piece. */
  sheets: number | string
  bundles: Bundle[]
}

/** What the user asks for: layers, the pieces of each bundle, and the bundles of each size. */
interface LayoutForm {
  layers: number | string
  nums: number | string
  sizes: { size: string; count: number | string }[]
}

const distinct = (values: string[]) => [...new Set(values)]

export const colorsOf = (skus: readonly OrderSku[]) => distinct(skus.map(({ color }) => color))

export const blankForm = (skus: readonly OrderSku[]): LayoutForm => ({
  layers: 1,
  nums: 1,
  sizes: distinct(skus.map(({ size }) => size)).map((size) => ({ size, count: 0 })),
})

const whole = '只能输入正整数，且不为0，不为空格'

export function faultInForm({ layers, nums, sizes }: LayoutForm) {
  if (layers === '') return '请输入层数'
  if (nums === '') return '请输入数量'
  const counts = sizes.map(({ count }) => count).filter((count) => isTyped(count) && String(count) !== '0')
  if (![layers, nums, ...counts].every(isPositiveWhole)) return whole
}

export function addLayers(layout: Layer[], { layers, nums, sizes }: LayoutForm, color = ''): Layer[] {
  const bundles = sizes.flatMap(({ size, count }) => Array.from({ length: Number(count) }, () => size))
  const last = layout.at(-1)?.number ?? 0
  const added = Array.from({ length: Number(layers) }, (_, index) => ({
    number: last + index + 1,
    color,
    sheets: nums,
    bundles: bundles.map((size) => ({ size, pieces: nums, number: 0 })),
  }))
  return numbered([...layout, ...added])
}

/** The first bundle of each layer comes first, then the second of each, and so on. */
const numbered = (layout: Layer[]): Layer[] =>
  layout.map((layer, row) => ({
    ...layer,
    bundles: layer.bundles.map((bundle, place) => {
      const before = layout.map(({ bundles }, other) => Math.min(bundles.length, place + Number(other < row)))
      return { ...bundle, number: before.reduce((sum, each) => sum + each, 1) }
    }),
  }))

export function faultInLayout(layout: Layer[]) {
  const layers = layout.filter(({ bundles }) => bundles.length)
  if (!layers.length) return '请输入新增SKU'
  const colourless = layers.find(({ color }) => !color)
  if (colourless) return `请选择第${colourless.number}层的颜色`
  if (!layers.every(({ bundles }) => bundles.every(({ pieces }) => isPositiveWhole(pieces)))) return '请输入件数'
}

/** What can be saved, and the layout of the bundles whose colour and size the order doesn't have. */
export function sortOut(layout: Layer[], skus: readonly OrderSku[], productionOrder: number) {
  const skuOf = ({ color }: Layer, { size }: Bundle) => skus.find((sku) => sku.color === color && sku.size === size)
  const lines = layout.flatMap((layer) =>
    layer.bundles.flatMap((bundle): LayoutLine[] => {
      const sku = skuOf(layer, bundle)
      return sku ? [{ skuId: sku.skuId, number: bundle.number, productionOrder, quantity: Number(bundle.pieces) }] : []
    }),
  )
  const others = layout
    .map((layer) => ({ ...layer, bundles: layer.bundles.filter((bundle) => !skuOf(layer, bundle)) }))
    .filter(({ bundles }) => bundles.length)
  return { lines: lines.sort((one, other) => one.number - other.number), others: numbered(others) }
}

/** SKUs of which more is laid out than the order makes, with both figures. Some bundles are there already. */
export const beyondOrder = (
  lines: readonly LayoutLine[],
  bundles: readonly Pick<FeiTicket, 'skuId' | 'quantity'>[],
  skus: readonly OrderSku[],
) =>
  skus
    .filter(({ skuId }) => lines.some((line) => line.skuId === skuId))
    .flatMap(({ skuId, color, size, quantity }) => {
      const own = [...bundles, ...lines].filter((each) => each.skuId === skuId)
      const laidOut = sumBy(own, 'quantity')
      return quantity && laidOut > quantity ? [[color + size, `订单${quantity}件，编菲${laidOut}件`] as const] : []
    })

export const skuNames = (layout: Layer[]) =>
  distinct(layout.flatMap(({ color, bundles }) => bundles.map(({ size }) => color + size))).join('、')
