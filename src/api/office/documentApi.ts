/*
 * Declares the calls for the document library and for what is shared from it. Both are read as
 * trees: one call without fields gives the start, another gives the children of a folder.
 */
import type { LibraryDocument, Share, SharedDocument } from '@/domain/office/document'
import { getWhole, post, queryWhole } from '../action'

interface Folder {
  /**
   * An empty string is allowed where there is no folder number to give.
   */
  parentId: number | ''
}

/**
 * Folder, name and type are required; the rest of a document may be missing.
 */
type NewDocument = Folder & Pick<LibraryDocument, 'documentName' | 'type'> & Partial<LibraryDocument>

export const documentList = queryWhole<object, LibraryDocument[]>('document/list')
export const documentChildList = queryWhole<Folder, LibraryDocument[]>('document/childList')
export const documentAdd = post<Omit<NewDocument, 'child'>, null>('document/add')
/** Another name, or another place. */
export const documentUpdate = post<{ id: number; documentName?: string; parentId?: number | '' }, null>(
  'document/update',
)
export const documentDelete = post<{ id: number }, null>('document/delete')
export const share = post<Share, null>('document/share')
/**
 * Goes by `documentId`, not by `id` as deleting does.
 */
export const shareCancel = post<{ documentId: number }, null>('document/shareCancel')
export const shareList = getWhole<object, SharedDocument[]>('document/shareList')
export const childShareList = getWhole<Folder, SharedDocument[]>('document/childShareList')
