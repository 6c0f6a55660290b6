import { findByCategoryNum } from '@/api/approvals/applicationApi'
import { useKnown } from '@/components/forms/useKnown'
import { isSameCode } from '@/domain/options'

interface OfStyle {
  categoryId: number | ''
  categoryNum: string
}

/** The styles that the lines of a form name, with their SKUs and orders. */
export function useStyles(lines: () => readonly OfStyle[]) {
  const found = useKnown(
    lines,
    ({ categoryNum: num }) => num && { num },
    ({ num }) => findByCategoryNum({ num, currentPage: 1, pageSize: 999 }),
  )
  return (line: OfStyle) => found(line)?.find(({ categoryId }) => isSameCode(categoryId, line.categoryId))
}
