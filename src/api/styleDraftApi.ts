/*
 * Binds the draft actions under `purchasedCategory/` to their paths: the three lists pass
 * `isShowLoading`, while confirming and copying don't.
 */
import { post } from './action'

export const myselfDraftList = post('purchasedCategory/myselfDraftList', { isShowLoading: true })
export const confirmed = post('purchasedCategory/confirmed')
export const copy = post('purchasedCategory/copy')
export const draftListPlusDesign = post('purchasedCategory/draftListPlusDesign', { isShowLoading: true })
export const purchasedCategoryDraftList = post('purchasedCategory/draftList', { isShowLoading: true })
