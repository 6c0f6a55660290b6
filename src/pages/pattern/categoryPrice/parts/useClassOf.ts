/*
 * Builds the line that describes a style: its class path and, in brackets, what its prices
 * contain. Both lists load separately, and the returned function makes do with what is there.
 */
import { categoryClassList } from '@/api/styles/styleClassApi'
import { useRecord } from '@/components/records/useRecord'
import { commonCodeRows } from '@/components/selects/sharedRows'
import { codeType } from '@/domain/styles/commonCode'
import type { PricedStyle } from '@/domain/styles/prices/pricedStyle'
import { getTreeDataAllName } from '@/utils/trees/trees'

/** Tells the class of a style, from the root down, and what its prices contain. */
export function useClassOf() {
  const classes = useRecord(() => categoryClassList({}))
  const items = commonCodeRows(codeType.priceItem)
  items.need()

  return ({ classId, auxiliaryIds }: PricedStyle) => {
    // Split into whole ids, so that "1" doesn't match within "12".
    const ids = auxiliaryIds?.split(',') ?? []
    const names = items.rows.value?.filter(({ id }) => ids.includes(String(id))).map(({ value }) => value)
    // An array in a template is joined by commas: A and B give 【A,B】.
    return getTreeDataAllName(classes.data ?? [], classId, 2) + (auxiliaryIds && names ? `【${names}】` : '')
  }
}
