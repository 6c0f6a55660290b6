/*
 * Lists, edits and shares documents. The lists use the `Whole` forms of `get` and `query`, so
 * their answers differ from those of the plain `post` calls.
 */
import { getWhole, post, queryWhole } from './action'

export const documentList = queryWhole('document/list')
export const documentAdd = post('document/add')
export const documentDelete = post('document/delete')
export const documentUpdate = post('document/update')
export const documentChildList = queryWhole('document/childList')
export const share = post('document/share')
export const shareCancel = post('document/shareCancel')
export const shareList = getWhole('document/shareList')
export const childShareList = getWhole('document/childShareList')
