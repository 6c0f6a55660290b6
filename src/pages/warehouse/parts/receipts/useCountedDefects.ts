/*
 * Counts scanned garments into lines and keeps these, with the caller's fields, in a draft. `add`
 * raises or opens a line and remembers the scan; `shown` and `current` are computed from the
 * lines, so they follow each change of a count. The category names need the class list, which is
 * read separately, and an empty list stands in until it is there.
 */
import { computed, reactive, ref, type Ref } from 'vue'
import { categoryClassList } from '@/api/styles/styleClassApi'
import { useDraft } from '@/components/forms/useDraft'
import { useRecord } from '@/components/records/useRecord'
import type { CountedDefect } from '@/domain/warehouse/defects'
import { getTreeDataAllName } from '@/utils/trees/trees'

/**
 * Spoilt garments that are counted by their tags, a line for each SKU in the order of their first scan. `fields` are kept
 * with them.
 */
export function useCountedDefects(fields: Record<string, Ref<string>> = {}) {
  const counted = ref<(CountedDefect & { count: number })[]>([])
  const draft = useDraft(reactive({ counted, ...fields }))
  const classes = useRecord(() => categoryClassList({}))

  // SKU and purchase order together make a line: the same SKU from two orders gives two lines.
  const lineOf = ({ skuId, purchaseOrder }: Pick<CountedDefect, 'skuId' | 'purchaseOrder'>) =>
    counted.value.find((line) => line.skuId === skuId && line.purchaseOrder === purchaseOrder)

  function add(goods: CountedDefect) {
    const line = lineOf(goods)
    if (line) line.count++
    else counted.value.push({ ...goods, count: 1 })
    last.value = goods
  }

  const shown = computed(() =>
    counted.value.map(({ code, img, count, color, size, classId }) => ({
      code,
      img,
      count,
      facts: [
        ['', `${color}:${size}`, 'long'],
        ['', getTreeDataAllName(classes.data ?? [], classId, 2)],
      ] as const,
    })),
  )

  const last = ref<CountedDefect>()
  // Looked up anew instead of kept, so it shows the line's present count and is undefined once
  // that line is gone from `counted`.
  const current = computed(() => last.value && lineOf(last.value))

  return reactive({ counted, draft, add, shown, current })
}
