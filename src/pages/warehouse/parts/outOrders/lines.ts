// What both kinds of lines say and ask.
import type { PagedList } from '@/components/lists/usePagedList'
import type { Fact } from '@/components/records/factList.vue'
import type { OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { lineRules, type LineType } from '@/domain/warehouse/outOrders/outRules'
import { writtenOn } from '@/domain/warehouse/outOrders/writtenLines'
import { withUnit } from '@/domain/warehouse/units'
import { joinChanges } from '@/utils/changes/joinChanges'
import { written } from '@/utils/changes/merging'
import { nothingToTell } from '@/utils/nothingToTell'

const nameOf = ({ templateName, materialName, name }: OutLineRow) => templateName || materialName || name || ''

/** The goods of lines and how much of them leaves, as a question shows them. */
export const amountsOf = (type: LineType, lines: readonly OutLineRow[]) =>
  lines.map((line) => [nameOf(line), withUnit({ ...line, number: lineRules[type].quantity(line) })] as const)

const joined = (texts: string[]) => [...new Set(texts)].join('，')

/** Where the goods of a line lie, or lay before they left. */
export const sourceOf = (
  places: readonly { depotName: string; position: string }[] = [],
  named: Pick<OutLineRow, 'depotName' | 'depotDetailName'> = {},
): Fact[] => [
  ['出库仓库', named.depotName || joined(places.map(({ depotName }) => depotName))],
  ['仓位', named.depotDetailName || joined(places.map(({ position }) => position)), 'strong'],
]

/**
 * What is about to be put down on a line, over what the user has `seen` there. False where a colleague has changed the same
 * by `now`, and the user wants to look at that first.
 */
export async function mayReplace(type: LineType, line: OutLineRow, seen: OutLineRow, now: OutLineRow) {
  const [mine, before, theirs] = [line, seen, now].map((each) => writtenOn(type, each))
  return (await joinChanges(mine, before, theirs)).agrees
}

/**
 * Reads the lines again before the ticked ones leave. Where a colleague has changed what is about to leave, the user looks at
 * that first: the list shows it by then.
 */
export async function changedMeanwhile<Row>(list: PagedList<Row>, leavingWith: (line: Row) => unknown) {
  const seen = written(list.ticked.map(leavingWith))
  if (!(await list.renew(0, true))) throw nothingToTell
  if (written(list.ticked.map(leavingWith)) !== seen) return '同事刚才修改过明细，请核对后再确认出库'
}
