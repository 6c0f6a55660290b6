// The ledger of assets: what there is, where it is, and who has it.
import { assetList } from '@/api/office/assetApi'
import { assetReturnList } from '@/api/office/assetApplyApi'
import { getDetail } from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import { inputWay, type AssistItem } from '@/domain/assistItem'
import { assetState, type Asset, type AssetSearch } from '@/domain/office/asset'
import { requestKind } from '@/domain/office/assetRequest'
import { picturesIn } from '../../formFields'
import { members, nameOf } from '../../people/accounts'
import { departments, posts } from '../../people/organizations'
import { pageOf, type Paging, type Records } from '../../records'
import { carrying, containing, isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { assetAt, assets, isFixed, type StoredAsset } from './assets'
import { assetAreas, assetClasses, classesWithin, itemsOfAssetClass } from './classes'
import { heldOf, isTaken } from './requests'

/**
 * Without an id there is nothing to look up, and the name stays empty.
 */
const nameAt = <Row extends { id: number }>(records: Records<Row>, id: number | '', name: keyof Row) =>
  id ? String(records.get(id)[name]) : ''

/**
 * Turns a stored asset into what the pages show. Department and position of the holder are read
 * from his account at this moment, so they follow him when he changes either. The list of moves
 * and the mark of deletion stay behind.
 */
function told(asset: StoredAsset): Asset {
  const { holderId, items, moves: _moves, isGone: _isGone, ...fields } = asset
  const holder = holderId && members.get(holderId)
  return {
    ...fields,
    className: nameAt(assetClasses, asset.classId, 'name'),
    storeAreaName: nameAt(assetAreas, asset.storeArea, 'name'),
    companyName: nameAt(departments, asset.companyId, 'text'),
    currentUseUser: holder ? nameOf(holder.id) : '',
    orgName: holder ? departments.get(holder.orgaId).text : '',
    position: holder ? nameAt(posts, holder.position, 'name') : '',
    assistItemList: items.map(answered),
  }
}

/** Files come beside the text. */
const answered = (item: AssistItem): AssistItem =>
  item.inputWay === inputWay.files
    ? { ...item, content: '', imageList: picturesIn(JSON.stringify(item.content || [])) }
    : item

/** To bring things back, what is used up counts as in use where people have some of it: so much of it. */
const asHeld =
  (memberId?: number) =>
  (asset: StoredAsset): StoredAsset => {
    // Single things are shown as they are, since their own state tells whether somebody has them.
    if (isFixed(asset) || asset.assetStatus === assetState.disposed) return asset
    const held = heldOf(asset, memberId)
    // A copy, so the stock in the ledger isn't touched. With 20 in stock, and 5 taken and 2
    // brought back by a member, his list shows 3 in use; if he holds none, the state stays as it
    // was.
    return { ...asset, quantity: held, assetStatus: held ? assetState.inUse : asset.assetStatus }
  }

/**
 * With toReturn, quantities mean what people hold and not what is in stock. A special state in the
 * search switches this on unless the caller of the function decides it.
 */
function search(sent: Sent<AssetSearch> & Paging, toReturn = !!sent.assetStatusSpecial) {
  const { id, applied, minPrice, maxPrice, classId } = sent
  // The first of the three that is filled wins; they aren't combined.
  const status = sent.assetStatusSpecial || sent.assetStatusStr || sent.assetStatus
  // Stays undefined unless applied is '1', and the tests below then ask for no particular holder.
  const holder = applied === '1' ? Number(sent.applyUserId) : undefined
  // Searching for a class finds what lies deeper too: an id becomes a list joined by commas, with
  // the ids of its branches.
  const classes = classId && classesWithin(Number(classId)).join()
  // Days are compared as text. An empty day sorts before any other, so without the test for it an
  // asset with no day would pass every upper limit.
  const isBetween = (day: string, first = '', last = '') =>
    (!first || day >= first) && (!last || (!!day && day <= last))
  const shown = assets.all(({ isGone }) => !isGone)
  // The held amounts are put in before filtering, so the tests of state and quantity see them.
  // Where applied is set, a single thing with a pending request is left out, and so is used-up
  // stock that this holder is already bringing back. The creation time is cut to its day, or the
  // last day of a range would lose its assets.
  const found = (toReturn ? shown.map(asHeld(holder ?? (Number(sent.applyUserId) || undefined))) : shown).filter(
    (each) =>
      isAmong(id, each.id) &&
      isAmong(status, each.assetStatus) &&
      isAmong(sent.assetType, each.type) &&
      isAmong(classes, each.classId) &&
      isAmong(sent.currentUseUser, each.holderId) &&
      carrying(
        sent,
        'companyId',
        'companyUserId',
        'usingCompanyId',
        'usingCompanyUserId',
        'storeArea',
        'createUser',
      )(each) &&
      containing(sent, 'code', 'name', 'storeLocation', 'brandName', 'model', 'supplier')(each) &&
      (!minPrice || Number(each.price) >= Number(minPrice)) &&
      (!maxPrice || Number(each.price) <= Number(maxPrice)) &&
      isBetween(each.purchaseTime, sent.purchaseStartTime, sent.purchaseEndTime) &&
      isBetween(each.createTime.slice(0, 10), sent.startTime, sent.endTime) &&
      (!applied || !isTaken(each, requestKind.return, holder)) &&
      (holder === undefined || (isFixed(each) ? each.holderId === holder : toReturn && each.quantity > 0)),
  )
  // Names are added only after filtering, which works on the stored ids.
  return pageOf(found.map(told), sent)
}

/** By which rights assets are read: each of these pages shows some. */
const assetReaders: PermissionCode[] = [
  'assetList',
  'assetApplyList',
  'assetApplyLorrowList',
  'assetAllotList',
  'assetSettleList',
  'userBatchDelete',
]
answer(assetList, (sent) => search(sent), assetReaders)
// Says true outright, so this list shows held amounts even if no special state is sent.
answer(assetReturnList, (sent) => search(sent, true), assetReaders)

/** All that its class wants to know now, with what was answered. */
answer(
  getDetail,
  ({ refId }) => {
    const { classId, items } = assetAt(refId)
    // Follows the class as it is now: an item added since appears unanswered, and one taken away
    // is no longer shown, though its answer is still stored with the asset.
    return itemsOfAssetClass(classId).map((item) => answered(items.find(({ id }) => id === item.id) ?? item))
  },
  assetReaders,
)
