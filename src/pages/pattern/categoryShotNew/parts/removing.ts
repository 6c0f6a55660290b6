/*
 * Describes how a listed shot is deleted: the right, the question, the request and the message
 * afterwards.
 */
import { categoryShotDelete } from '@/api/styles/styleMaterialApi'
import type { RowAction } from '@/components/actions/actions'
import type { ListedShot } from '@/domain/samples/shoots/shot'

/** Its matches go along. */
export const removing: RowAction<ListedShot> = {
  text: '删除',
  undoes: 'deletes',
  right: 'categoryShotDelete',
  asks: ['是否确认删除?', ''],
  about: ([{ num, matchVoList }]) => [[num || '未选款式', `${matchVoList.length}个搭配`]],
  // Only the first row passed in is deleted.
  calls: ([{ id }]) => categoryShotDelete({ ids: id }),
  says: '删除成功',
}
