// The ledger of assets, as the office keeps it.
import {
  assetAdd,
  assetAddStock,
  assetCopy,
  assetDelete,
  assetList,
  assetProductAdd,
  assetProductDelete,
  assetProductList,
  assetProductUpdate,
  assetSetArea,
  assetUpdate,
  type NewAsset,
} from '@/api/office/assetApi'
import { assetReturnList } from '@/api/office/assetApplyApi'
import { getDetail } from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import { firstFault } from '@/domain/faults'
import { faultInItems, inputWay, type AssistItem } from '@/domain/finance/bookkeeping'
import { isAmount, isPositiveWhole } from '@/domain/numberRules'
import {
  assetState,
  blankProduct,
  faultsInAsset,
  faultsInProduct,
  type Asset,
  type AssetProduct,
  type AssetSearch,
} from '@/domain/office/asset'
import { requestKind } from '@/domain/office/assetRequest'
import { isSameCode } from '@/domain/options'
import { numberBy, numberIn, picturesIn } from '../formFields'
import { members, nameOf } from '../people/accounts'
import { departments, positions } from '../people/organizations'
import { numbered, pageOf, Records, type Paging } from '../records'
import { Refusal } from '../refusal'
import { carrying, containing, isAmong } from '../search'
import { answer, type Sent } from '../server'
import { assetAreas, assetClasses, classesWithin, itemsOfAssetClass } from './assetClasses'
import { heldOf, isAskedFor, isTaken } from './assetRequests'
import { addAsset, assetAt, assets, isFixed, move, type AssetPlace, type StoredAsset } from './assets'

/**
 * An empty id or 0 gives an empty name without a lookup, so an asset that has no area or company
 * can still be listed.
 */
const nameAt = <Row extends { id: number }>(records: Records<Row>, id: number | '', name: keyof Row) =>
  id ? String(records.get(id)[name]) : ''

/**
 * Turns the stored row into what the client reads: ids gain names beside them, and the holder, the
 * count of moves and the deletion mark stay behind.
 */
function told(asset: StoredAsset): Asset {
  const { holderId, items, moves: _moves, isGone: _isGone, ...fields } = asset
  // An empty holderId stays falsy here, and the three fields about the holder below become empty
  // texts.
  const holder = holderId && members.get(holderId)
  return {
    ...fields,
    className: nameAt(assetClasses, asset.classId, 'name'),
    storeAreaName: nameAt(assetAreas, asset.storeArea, 'name'),
    companyName: nameAt(departments, asset.companyId, 'text'),
    currentUseUser: holder ? nameOf(holder.id) : '',
    orgName: holder ? departments.get(holder.orgaId).text : '',
    position: holder ? nameAt(positions, holder.position, 'name') : '',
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
    // A fixed asset has its holder in its own row, and a disposed one is not to appear as in use,
    // so both pass unchanged.
    if (isFixed(asset) || asset.assetStatus === assetState.disposed) return asset
    const held = heldOf(asset, memberId)
    // Works on a copy, so the stock in the ledger is untouched. With 20 in store and 3 held, the
    // copy says 3 and in use; with none held it says 0 and keeps its status.
    return { ...asset, quantity: held, assetStatus: held ? assetState.inUse : asset.assetStatus }
  }

/**
 * Serves two lists. The return list always sets toReturn, while the plain list does so only when
 * assetStatusSpecial is sent.
 */
function search(sent: Sent<AssetSearch> & Paging, toReturn = !!sent.assetStatusSpecial) {
  const { id, applied, minPrice, maxPrice, classId } = sent
  const status = sent.assetStatusSpecial || sent.assetStatusStr || sent.assetStatus
  // Only applied === '1' narrows the search to what one person holds; otherwise holder is
  // undefined and the last condition of the filter lets everything pass.
  const holder = applied === '1' ? Number(sent.applyUserId) : undefined
  const classes = classId && classesWithin(Number(classId)).join()
  // Compares dates as text, which works for the form 2026-05-01, and both ends count. An empty day
  // would sort before any last day, so it is ruled out explicitly once an end is given.
  const isBetween = (day: string, first = '', last = '') =>
    (!first || day >= first) && (!last || (!!day && day <= last))
  const shown = assets.all(({ isGone }) => !isGone)
  // The quantities are replaced before the filter runs, so the conditions on status and quantity
  // see what is held and not what lies in store. With a holder, fixed assets must be his own, and
  // consumables pass only when toReturn is set and he holds more than 0.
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
  return pageOf(found.map(told), sent)
}

const readers: PermissionCode[] = [
  'assetList',
  'assetApplyList',
  'assetApplyLorrowList',
  'assetAllotList',
  'assetSettleList',
  'userBatchDelete',
]
answer(assetList, (sent) => search(sent), readers)
answer(assetReturnList, (sent) => search(sent, true), readers)

/**
 * Starts from the questions of the class and takes only the content from what was sent. An answer
 * to a question the class does not have is dropped, and a question without an answer gets an empty
 * content, which faultInItems then judges.
 */
function itemsIn(json: string | undefined, classId: string): AssistItem[] {
  const sent: AssistItem[] = JSON.parse(json || '[]')
  const items = itemsOfAssetClass(classId).map((item): AssistItem => {
    const content = sent.find(({ assistItemId }) => assistItemId === item.assistItemId)?.content ?? ''
    return { ...item, content: item.inputWay === inputWay.files ? picturesIn(JSON.stringify(content || [])) : content }
  })
  const fault = faultInItems(items)
  if (fault) throw new Refusal(fault)
  return items
}

/**
 * Checks and converts the form for adding and for updating; former is given only when updating. It
 * writes nothing to the records, so a refusal leaves the ledger as it was.
 */
function typedFields(sent: Sent<NewAsset>, former?: StoredAsset) {
  // An asset whose store has run down to 0 can still be edited: with 0 stored and 0 sent, the
  // fault of the quantity is left out. A new asset has no former and goes through the full check.
  const isEmptied = former?.quantity === 0 && isSameCode(sent.quantity, 0)
  const { quantity, ...faults } = faultsInAsset(sent)
  const fault = firstFault(isEmptied ? faults : { quantity, ...faults })
  if (fault) throw new Refusal(fault)
  const code = sent.code?.trim() ?? ''
  // The asset may keep its own code, hence the comparison with former. Deleted assets remain in
  // the records, so their codes stay taken.
  if (code && assets.find((each) => each.code === code && each !== former)) throw new Refusal('资产编码已经存在')
  const { name, model = '', brandName = '', unit = '', usingTime = '', purchaseTime = '' } = sent
  const fields = {
    code: code || former?.code,
    name,
    type: Number(sent.type) as StoredAsset['type'],
    quantity: Number(sent.quantity) || 0,
    classId: Number(sent.classId),
    productId: numberIn(sent.productId),
    model,
    brandName,
    unit,
    price: numberBy(isAmount, sent.price),
    usingTime,
    purchaseTime,
    assetSource: numberIn(sent.assetSource),
    supplier: sent.supplier ?? '',
    memo: sent.memo ?? '',
    imgs: picturesIn(sent.imgs),
    attachments: picturesIn(sent.attachments),
    items: itemsIn(sent.assistItemDetailStr, sent.classId),
  }
  // Kept apart from the other fields, so that an update can tell a change of place from a mere
  // correction.
  const place = {
    companyId: numberIn(sent.companyId),
    companyUserId: numberIn(sent.companyUserId),
    usingCompanyId: numberIn(sent.usingCompanyId),
    usingCompanyUserId: numberIn(sent.usingCompanyUserId),
    storeArea: numberIn(sent.storeArea),
    storeLocation: sent.storeLocation ?? '',
  }
  return { fields, place }
}

answer(
  assetAdd,
  (sent, { member }) => {
    const { fields, place } = typedFields(sent)
    addAsset({ ...fields, ...place }, member!.id)
  },
  'assetAdd',
)

answer(
  assetUpdate,
  (sent) => {
    const asset = assetAt(sent.id)
    const { fields, place } = typedFields(sent, asset)
    // Fixed assets are tracked by their holder and consumables by their requests. Changing the
    // type while somebody has it or asks for it would lose track of who that is.
    if (fields.type !== asset.type && (asset.assetStatus !== assetState.idle || heldOf(asset) || isAskedFor(asset)))
      throw new Refusal('资产不在库，不能修改资产类型')
    Object.assign(asset, fields)
    // Only a real difference counts as a move. Each move raises the asset's counter, and takeBack
    // refuses an earlier move once the counter has gone on, so saving an unchanged place must not
    // touch it.
    const isMoved = Object.entries(place).some(([name, value]) => asset[name as keyof AssetPlace] !== value)
    if (isMoved) move(asset, place)
  },
  'assetUpdate',
)

answer(
  assetSetArea,
  ({ ids, storaAreaId }) => {
    // Stores the id of the area that was found and not the value sent, so its type is that of the
    // records.
    move(assetAt(ids), { storeArea: assetAreas.get(storaAreaId).id })
  },
  'assetSetArea',
)

answer(
  assetAddStock,
  ({ id, quantity }) => {
    const asset = assetAt(id)
    if (isFixed(asset)) throw new Refusal('只有消耗品才能增加库存')
    if (!isPositiveWhole(quantity)) throw new Refusal('输入的不是正整数')
    // The amount is converted first, since adding the text '5' to 20 would give '205' and not 25.
    asset.quantity += Number(quantity)
  },
  'assetStockAdd',
)

answer(
  assetCopy,
  ({ id }, { member }) => {
    // Code, status and holder are taken out, so addAsset starts the copy idle, with nobody holding
    // it and under a new number. The quantity begins at 0, while the owning company and the store
    // area are carried over.
    const { code: _code, assetStatus: _status, holderId: _holder, ...values } = assetAt(id)
    addAsset({ ...values, quantity: 0, usingCompanyId: '', usingCompanyUserId: '' }, member!.id)
  },
  'assetStockCopy',
)

answer(
  assetDelete,
  ({ id }) => {
    const asset = assetAt(id)
    // The status alone is not enough: of a consumable, colleagues may have some pieces, which only
    // heldOf tells.
    if (asset.assetStatus !== assetState.idle || heldOf(asset)) throw new Refusal('只有闲置的资产才能删除')
    if (isAskedFor(asset)) throw new Refusal('该资产有待审核的申请，不能删除')
    // The row stays, for requests that refer to it; from now on assetAt refuses it, and the search
    // leaves it out.
    asset.isGone = true
  },
  'assetDelete',
)

/** All that its class wants to know now, with what was answered. */
answer(
  getDetail,
  ({ refId }) => {
    const { classId, items } = assetAt(refId)
    // Stored items are copies of the class's items and keep their id, so they are found by it. A
    // question added to the class later appears unanswered, and one that was removed is no longer
    // shown.
    return itemsOfAssetClass(classId).map((item) => answered(items.find(({ id }) => id === item.id) ?? item))
  },
  readers,
)

export const assetProducts = new Records<Omit<AssetProduct, 'num'>>(() => [
  {
    ...blankProduct,
    className: '缝纫设备',
    brandName: '重机',
    name: '平缝机',
    mode: 'DDL-8700',
    unit: '台',
    price: 2600,
    img: [],
  },
  {
    ...blankProduct,
    className: '办公设备',
    brandName: '联想',
    name: '笔记本电脑',
    mode: 'T14',
    unit: '台',
    price: 6800,
    img: [],
  },
])

// The number is derived from the id while listing and is not stored, which is why the records omit
// num.
answer(
  assetProductList,
  ({ className, ...sent }) =>
    assetProducts
      .page(sent, (each) => isAmong(className, each.className) && containing(sent, 'name')(each))
      .map((each) => ({ ...each, num: numbered('CP', each.id) })),
  readers,
)

/**
 * Names the accepted fields one by one, so that anything else in the request, such as its id, does
 * not get into the stored product through Object.assign.
 */
function productIn(sent: Sent<typeof blankProduct & { img: string }>) {
  const fault = firstFault(faultsInProduct(sent))
  if (fault) throw new Refusal(fault)
  const { className, brandName, name, mode, unit, price, img } = sent
  return { className, brandName, name, mode, unit, price: numberBy(isAmount, price), img: picturesIn(img) }
}

const fillers: PermissionCode[] = ['assetAdd', 'assetUpdate', 'assetProductUpdate']
answer(assetProductAdd, (sent) => void assetProducts.add(productIn(sent)), fillers)
answer(
  assetProductUpdate,
  (sent) => void Object.assign(assetProducts.get(sent.id), productIn(sent)),
  'assetProductUpdate',
)
answer(assetProductDelete, ({ id }) => assetProducts.remove(id), 'assetProductDelete')
