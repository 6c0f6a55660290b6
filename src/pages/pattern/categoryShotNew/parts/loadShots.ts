/*
 * Joins three answers into the rows of a shot list. The shots of a term come first, since their
 * ids and style ids are needed to ask for the matches and the style details, which are then
 * fetched side by side.
 */
import { categoryListSimpleDetail, categoryShotList, categoryShotListMatch } from '@/api/styles/styleMaterialApi'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import type { ListedShot } from '@/domain/samples/shoots/shot'
import { coloursIn } from '@/domain/styles/style'
import { joinIds, sortBy } from '@/utils/lists'

/** The shots of a term in their order, or one of them, each with its matches and what its style offers. */
export async function loadShots(termId: Id, only?: Id): Promise<ListedShot[]> {
  const all = await categoryShotList({ termId })
  const shots = only ? all.filter(({ id }) => isSameCode(id, only)) : all.sort(sortBy('sort'))
  if (!shots.length) return []
  // Shots without a style add nothing, and a style shared by two is asked for once: 3, none, 3, 5
  // becomes 3,5.
  const styleIds = [...new Set(shots.flatMap(({ categoryId }) => categoryId || []))].join()
  const [matches, styles] = await Promise.all([
    categoryShotListMatch({ ids: joinIds(shots) }),
    styleIds ? categoryListSimpleDetail({ ids: styleIds }) : [],
  ])
  return shots.map((shot) => {
    const style = styles.find(({ id }) => isSameCode(id, shot.categoryId))
    return {
      ...shot,
      img: shot.img || style?.img || '',
      matchVoList: (matches.find(({ id }) => id === shot.id)?.matchVoList ?? []).sort(sortBy('sort')),
      colours: style ? coloursIn(style.ksxxKsys) : [],
      sizes: style?.size ? style.size.split(',') : [],
    }
  })
}
