// The folder that the user has open, with what can be done to all that lies in one.
import { ref } from 'vue'
import { documentDelete } from '@/api/office/documentApi'
import type { RowAction } from '@/components/actions/actions'
import { usePagedList } from '@/components/lists/usePagedList'
import { fileNameOf, foldersFirst, isFolder, type LibraryDocument } from '@/domain/office/document'
import { toast } from '@/utils/messages'
import { download } from '@/utils/openFile'

/** How the server answers folders. */
type Reads<Fields, Each> = (fields: Fields) => Promise<{ data: Each[] }>

export function useDocuments<Each extends LibraryDocument>(
  readTop: Reads<object, Each>,
  readFolder: Reads<{ parentId: number }, Each>,
) {
  /** From the top down. */
  const path = ref<Each[]>([])
  const list = usePagedList<Each>(
    async () => {
      // With an empty path there is no last folder and the top is read; otherwise the deepest
      // folder is the parent.
      const folder = path.value.at(-1)
      const { data } = await (folder ? readFolder({ parentId: folder.id }) : readTop({}))
      return foldersFirst(data)
    },
    { whole: true },
  )

  // The path has to be set before the reload, because the loader takes its folder from it when it
  // runs. Both ways of moving go through here, so that path and list stay in step.
  function go(folders: Each[]) {
    path.value = folders
    list.clear()
    void list.reload()
  }

  return {
    path,
    list,
    enter: (folder: Each) => go([...(path.value as Each[]), folder]),
    // At the top the length is 0, and nothing is read again.
    leave: () => path.value.length && go(path.value.slice(0, -1) as Each[]),
  }
}

export const saving: RowAction<LibraryDocument> = {
  text: '下载',
  opens: ([entry]) =>
    isFolder(entry) ? toast('请选择非文件夹的文件') : download({ name: fileNameOf(entry), url: entry.url }),
}

/** However deep it lies. */
const countIn = ({ child = [] }: LibraryDocument): number => child.reduce((sum, each) => sum + 1 + countIn(each), 0)

export const removing: RowAction<LibraryDocument> = {
  text: '删除',
  undoes: 'deletes',
  asks: '是否确认删除?',
  // A folder with one file and a subfolder of two files counts 1 + (1 + 2) = 4, shown as 4项; for a
  // file the text stays empty.
  about: ([entry]) => [[entry.documentName, isFolder(entry) ? `${countIn(entry)}项` : '']],
  calls: ([{ id }]) => documentDelete({ id }),
  says: '删除成功',
}
