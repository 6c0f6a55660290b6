// The company's library of documents, and with whom its entries are shared.

/** Shared lists may hold folders of a kind of their own. */
export const documentType = { folder: 0, file: 1, sharedFolder: 2 } as const

export interface LibraryDocument {
  id: number
  type: (typeof documentType)[keyof typeof documentType]
  documentName: string
  /** Empty at the top. */
  parentId: number | ''
  url: string
  size: number
  /** What a folder holds. */
  child?: LibraryDocument[]
  createTime: string
  updateTime: string
}

/** What the receivers of a share may do. */
export type ShareRights = Record<'isView' | 'isUpload' | 'isDelete' | 'isCreateFolder', 0 | 1>

export type SharedDocument = LibraryDocument & ShareRights

/** Each right by its name. Some have a meaning for folders only. */
export const shareRights: { key: keyof ShareRights; name: string; folders?: boolean }[] = [
  { key: 'isView', name: '查看' },
  { key: 'isUpload', name: '上传', folders: true },
  { key: 'isDelete', name: '删除' },
  { key: 'isCreateFolder', name: '新建文件夹', folders: true },
]

export interface Share extends ShareRights {
  documentId: number
  /** "-1" is everybody. */
  userIds: string
  organIds: string
}

export const isFolder = ({ type }: LibraryDocument) => type !== documentType.file

export const foldersFirst = <Each extends LibraryDocument>(documents: readonly Each[]) =>
  [...documents].sort((one, other) => Number(isFolder(other)) - Number(isFolder(one)))

/** The folders that something can be moved to: a folder goes neither into itself nor below. */
export const targetsFor = (moved: LibraryDocument, documents: readonly LibraryDocument[]): LibraryDocument[] =>
  documents
    .filter((each) => isFolder(each) && each.id !== moved.id)
    .map((folder) => ({ ...folder, child: targetsFor(moved, folder.child ?? []) }))

const units = ['B', 'KB', 'MB', 'GB']

/** 1536 → "1.50KB". A tenth of the next unit is told in that one. */
export function sizeText(bytes: number) {
  if (!bytes) return ''
  const place = units.findIndex((_unit, power) => bytes < 102.4 * 1024 ** power)
  const power = place < 0 ? units.length - 1 : place
  return (bytes / 1024 ** power).toFixed(2).replace('.00', '') + units[power]
}

/** What it is saved as: a file keeps its ending, whatever it is called meanwhile. */
export function fileNameOf({ documentName, url }: LibraryDocument) {
  const [ending = ''] = /\.\w+$/.exec(url) ?? []
  return documentName.endsWith(ending) ? documentName : documentName + ending
}
