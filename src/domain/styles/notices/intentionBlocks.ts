// What one shop would order of a style, as it is typed: a quantity for each colour and size.
import { accAdd, type Quantity } from '../../arithmetic'
import { isSameCode } from '../../options'
import type { ListedIntention } from './orderIntention'

interface TypedLine {
  /** Empty until it has been saved. */
  id: number | ''
  color: string
  size: string
  quantity: Quantity
}

interface IntentionBlock {
  brandId: number | ''
  /** Null: as many as the lines add up to. */
  totalQuantity: Quantity | null
  memo: string
  lines: TypedLine[]
}

export const sumOf = (lines: readonly TypedLine[]) =>
  lines.reduce<Quantity>((sum, { quantity }) => (quantity ? accAdd(sum, quantity) : sum), '')

/** Without `saved` a new one. Colours and sizes that the style no longer has are left out. */
export function blockOf(colors: string[], sizes: string[], saved: readonly ListedIntention[] = []): IntentionBlock {
  const lines = colors.flatMap((color) =>
    sizes.map((size) => {
      const line = saved.find((each) => each.color === color && each.size === size)
      return { id: line?.id ?? ('' as const), color, size, quantity: line?.quantity ?? '' }
    }),
  )
  const { brandId = '', totalQuantity, memo = '' } = saved[0] ?? {}
  const isSum = !totalQuantity || isSameCode(totalQuantity, sumOf(lines))
  return { brandId, totalQuantity: isSum ? null : totalQuantity, memo, lines }
}
