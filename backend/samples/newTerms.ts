// The rounds in which the shops show new styles.
import { storeNewTermConmmonList } from '@/api/commonListApi'
import type { NewTerm } from '@/domain/samples/newTerm'
import { Records } from '../records'
import { answer } from '../server'

interface KeptTerm extends NewTerm {
  /** The styles that are shown. */
  categoryIds: number[]
}

const newTerms = new Records<KeptTerm>(() => [
  { brandId: 1, name: '锦云秋季第1期', categoryIds: [1, 2] },
  { brandId: 1, name: '锦云秋季第2期', categoryIds: [3] },
  { brandId: 2, name: '云裳秋季第1期', categoryIds: [] },
])

/**
 * True as soon as one of the comma-separated rounds shows the style.
 */
export const isShownIn = (categoryId: number, termIds: string) =>
  termIds.split(',').some((id) => newTerms.get(id).categoryIds.includes(categoryId))

// The brands are compared as whole entries of the split list, so brand 1 doesn't match a request
// for 11. The styles of a round are not sent along.
answer(storeNewTermConmmonList, ({ brandIds }) =>
  newTerms.all(({ brandId }) => brandIds.split(',').includes(String(brandId))).map(({ id, name }) => ({ id, name })),
)
