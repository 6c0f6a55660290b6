import { categoryShotAddOrUpdate, categoryShotList, categoryShotUpdateSort } from '@/api/styles/styleMaterialApi'
import type { PagedList } from '@/components/lists/usePagedList'
import type { ListedShot, Shot } from '@/domain/samples/shoots/shot'
import { emptyShot } from '@/domain/samples/shoots/shotForm'
import { positionsAround, positionsOf } from '@/domain/samples/shoots/shotOrder'
import { sortBy } from '@/utils/lists'

export const shotsInOrder = async (termId: number) => (await categoryShotList({ termId })).sort(sortBy('sort'))

/** The places of a term's shots. Colleagues may have entered, moved or deleted some since the list was read. */
export function usePositions(list: PagedList<ListedShot, { termId: number }>) {
  const now = () => shotsInOrder(list.filter.termId)
  const save = (positions: object[]) => categoryShotUpdateSort({ sorts: JSON.stringify(positions) })

  async function arrange(inOrder: <Each extends Shot>(shots: Each[]) => Each[]) {
    const before = list.rows
    list.rows = inOrder(before) // seen at once
    try {
      await save(positionsOf(inOrder(await now())))
    } catch (reason) {
      list.rows = before
      throw reason
    }
  }

  /** Makes one without a style below another one, or above all, and answers its id. */
  async function insertBelow(above?: ListedShot) {
    const around = (shots: readonly Shot[]) =>
      positionsAround(
        shots,
        shots.findIndex(({ id }) => id === above?.id),
      )
    const { free } = around(list.rows)
    await categoryShotAddOrUpdate({ jsonStr: JSON.stringify([emptyShot(list.filter.termId, free)]) })
    const shots = await now()
    const made = shots.findLast(({ sort, categoryId }) => sort === free && !categoryId)
    const there = around(shots.filter((shot) => shot !== made))
    const isOff = made && there.free !== free
    await save([...there.others, ...(isOff ? [{ id: made.id, sort: there.free }] : [])])
    return made?.id
  }

  return { save, arrange, insertBelow }
}
