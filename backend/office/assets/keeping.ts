// How the office keeps the ledger of assets.
import {
  assetAdd,
  assetAddStock,
  assetCopy,
  assetDelete,
  assetSetArea,
  assetUpdate,
  type NewAsset,
} from '@/api/office/assetApi'
import { faultInItems, inputWay, type AssistItem } from '@/domain/assistItem'
import { firstFault } from '@/domain/faults'
import { isPositiveWhole, isUnsigned } from '@/domain/numberRules'
import { assetState, faultsInAsset } from '@/domain/office/asset'
import { isSameCode } from '@/domain/options'
import { filled } from '@/utils/records'
import { idIn, numberBy, numberIn, picturesIn } from '../../formFields'
import { departments } from '../../people/organizations'
import type { Caller } from '../../people/sessions'
import { workmateIn } from '../../people/users'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { addAsset, assetAt, assets, holderAfter, isFixed, move, type AssetPlace, type StoredAsset } from './assets'
import { enterBought } from './bought'
import { assetAreas, assetClasses, itemsOfAssetClass } from './classes'
import { heldOf, isAskedFor } from './requests'

/**
 * The class decides which items are stored, and what was sent only fills in their content. Answers
 * to items the class doesn't have are dropped, and unanswered ones become ''.
 */
function itemsIn(json: string | undefined, classId: string): AssistItem[] {
  const sent: AssistItem[] = JSON.parse(json || '[]')
  const items = itemsOfAssetClass(classId).map((item): AssistItem => {
    const content = sent.find(({ assistItemId }) => assistItemId === item.assistItemId)?.content ?? ''
    // picturesIn reads JSON text, so the content is written back to text first; an empty answer
    // goes in as [].
    return { ...item, content: item.inputWay === inputWay.files ? picturesIn(JSON.stringify(content || [])) : content }
  })
  // Checked after the merge, so that an item left out of what was sent is judged as an empty one
  // and not overlooked.
  const fault = faultInItems(items)
  if (fault) throw new Refusal(fault)
  return items
}

/**
 * Checks a form and splits it in two: fields can be written straight onto the asset, while a
 * change of place has to go through move. The former asset is given only when one is being
 * changed.
 */
function typedFields(sent: Sent<NewAsset>, caller: Caller, former?: StoredAsset) {
  // Stock that has run down to 0 may be saved again as 0, say to correct a name: the fault in
  // quantity is then left out. With 5 in stock, sending 0 keeps that fault in the test.
  const isEmptied = former?.quantity === 0 && isSameCode(sent.quantity, 0)
  const { quantity, ...faults } = faultsInAsset(sent)
  const fault = firstFault(isEmptied ? faults : { quantity, ...faults })
  if (fault) throw new Refusal(fault)
  const code = sent.code?.trim() ?? ''
  // Codes of deleted assets are free again, and an asset doesn't clash with its own code.
  if (code && assets.find((each) => each.code === code && !each.isGone && each !== former))
    throw new Refusal('资产编码已经存在')
  const { name, model = '', brandName = '', unit = '', usingTime = '', purchaseTime = '' } = sent
  // An empty code keeps the former one; for a new asset it is handed on as undefined.
  const fields = {
    code: code || former?.code,
    name,
    type: Number(sent.type) as StoredAsset['type'],
    quantity: Number(sent.quantity) || 0,
    classId: assetClasses.get(sent.classId).id,
    productId: numberIn(sent.productId),
    model,
    brandName,
    unit,
    price: numberBy(isUnsigned, sent.price),
    usingTime,
    purchaseTime,
    assetSource: numberIn(sent.assetSource),
    supplier: sent.supplier ?? '',
    memo: sent.memo ?? '',
    imgs: picturesIn(sent.imgs),
    attachments: picturesIn(sent.attachments),
    items: itemsIn(sent.assistItemDetailStr, sent.classId),
  }
  const place = {
    companyId: idIn(departments, sent.companyId),
    companyUserId: workmateIn(sent.companyUserId, caller),
    usingCompanyId: idIn(departments, sent.usingCompanyId),
    usingCompanyUserId: workmateIn(sent.usingCompanyUserId, caller),
    storeArea: idIn(assetAreas, sent.storeArea),
    storeLocation: sent.storeLocation ?? '',
  }
  return { fields, place }
}

answer(
  assetAdd,
  (sent, caller) => {
    const { fields, place } = typedFields(sent, caller)
    // The asset has to be stored first, because enterBought compares its name, class, model and
    // price with the purchases still waiting.
    enterBought(addAsset({ ...fields, ...place }, caller.member!.id), fields.quantity, caller)
  },
  'assetAdd',
)

answer(
  assetUpdate,
  (sent, caller) => {
    const asset = assetAt(sent.id)
    const { fields, place } = typedFields(sent, caller, asset)
    // Has to come before the assignment below, which overwrites the former type.
    if (fields.type !== asset.type && (asset.assetStatus !== assetState.idle || heldOf(asset) || isAskedFor(asset)))
      throw new Refusal('资产不在库，不能修改资产类型')
    // Place is left out here, so that the next line can still compare the old place with the new
    // one.
    Object.assign(asset, fields, { img: picturesIn(sent.img) })
    const isMoved = Object.entries(place).some(([name, value]) => asset[name as keyof AssetPlace] !== value)
    // Reached only if some part of the place differs; a save that alters just the name makes no
    // move. The place itself is passed on with its blanks, so a storage area can be emptied.
    if (isMoved) move(asset, { ...place, ...filled({ holderId: holderAfter(asset, place.usingCompanyUserId) }) })
  },
  'assetUpdate',
)

answer(
  assetSetArea,
  ({ ids, storaAreaId }) => {
    move(assetAt(ids), { storeArea: assetAreas.get(storaAreaId).id })
  },
  'assetSetArea',
)

answer(
  assetAddStock,
  ({ id, quantity }, caller) => {
    const asset = assetAt(id)
    if (isFixed(asset)) throw new Refusal('只有消耗品才能增加库存')
    if (asset.assetStatus === assetState.disposed) throw new Refusal(`资产${asset.code}已处置`)
    if (!isPositiveWhole(quantity)) throw new Refusal('输入的不是正整数')
    // The quantity may come as text: 5 + '3' would give '53' instead of 8.
    asset.quantity += Number(quantity)
    enterBought(asset, Number(quantity), caller)
  },
  'assetStockAdd',
)

answer(
  assetCopy,
  ({ id }, caller) => {
    const { code: _code, assetStatus: _status, holderId: _holder, ...values } = assetAt(id)
    // The copy starts without code, state, holder or user, and with nothing in stock.
    const copy = addAsset({ ...values, quantity: 0, usingCompanyId: '', usingCompanyUserId: '' }, caller.member!.id)
    // A single thing counts as bought with its copy. What is used up has quantity 0 at this point
    // and is entered once stock is added.
    if (isFixed(copy)) enterBought(copy, 1, caller)
  },
  'assetStockCopy',
)

answer(
  assetDelete,
  ({ id }) => {
    const asset = assetAt(id)
    // What is used up can be idle while colleagues still have some of it, so the state alone isn't
    // enough.
    if (asset.assetStatus !== assetState.idle || heldOf(asset)) throw new Refusal('只有闲置的资产才能删除')
    if (isAskedFor(asset)) throw new Refusal('该资产有待审核的申请，不能删除')
    // The record stays, merely marked: searches of the ledger pass over it, and its code can be
    // given again.
    asset.isGone = true
  },
  'assetDelete',
)
