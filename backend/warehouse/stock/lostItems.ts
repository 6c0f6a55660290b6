// The register of lost pieces.
import * as api from '@/api/warehouse/stockLossApi'
import { sumBy } from '@/domain/arithmetic'
import { isPositiveWhole } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import {
  faultInCompensation,
  followStatuses,
  type ListedLostItem,
  type LostItem,
  type LostItemFields,
  type LostItemFilter,
  lostKinds,
  lostPlaces,
  type LostSku,
  lostStatuses,
} from '@/domain/warehouse/lostItem'
import { endTurn, stations, tellNext, type Giver } from '../../approvals/next'
import { coded, figureIn } from '../../formFields'
import { factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { numbered, pageOf, type Paging, Records } from '../../records'
import { Refusal } from '../../refusal'
import { carrying, isAmong } from '../../search'
import { answer, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import { isWithin, now, upTo } from '../../time'

export const lostItems = new Records<LostItem>()

/**
 * Names, SKU codes and the total are looked up for each listing and not stored with the item, so
 * they follow later changes. The delivery's id is replaced by its number, or by an empty text if
 * there is none.
 */
function listed({ lines, deliveryFlowId, ...item }: LostItem): ListedLostItem {
  const { dutyUserId, dutyFactoryId, followUserId } = item
  return {
    ...item,
    deliveryNum: deliveryFlowId ? numbered('SH', deliveryFlowId) : '',
    dutyUserName: nameOf(dutyUserId),
    dutyFactoryName: dutyFactoryId ? factoryNamed(dutyFactoryId) : '',
    followUserName: nameOf(followUserId),
    totalQuantity: sumBy(lines, 'quantity'),
    detailList: lines.map((line) => ({ ...line, skuCode: skus.get(line.skuId).code })),
  }
}

answer(
  api.stockLossList,
  (sent: Partial<Sent<LostItemFilter>> & Paging) => {
    // These three are compared after listing, because the delivery number exists only on the
    // listed row. The page is cut last, from the rows that passed every filter.
    const { orderId = '', categoryNum = '', deliveryNum = '' } = sent
    const rows = lostItems
      .all(
        carrying(sent, 'link', 'reason', 'result', 'dutyFactoryId', 'followUserId', 'followStatus', 'status', 'type'),
      )
      .filter((each) => isAmong(sent.dutyUserIds, each.dutyUserId))
      .filter((each) => isWithin(each.followEndTime, sent.followEndTimeStart, upTo(sent.followEndTimeEnd)))
      .filter((each) => isWithin(each.createTime, sent.createTimeStart, upTo(sent.createTimeEnd)))
      .map(listed)
      .filter((each) => each.orderId.includes(orderId) && each.categoryNum.includes(categoryNum))
      .filter((each) => each.deliveryNum.includes(deliveryNum))
    return pageOf(rows, sent)
  },
  'lostItemManagement',
)

/**
 * Missing, non-numeric and zero ids all become an empty text, which stands for nobody, while '12'
 * becomes 12.
 */
const idIn = (sent?: string) => Number(sent) || ''

/**
 * Serves both adding and updating. A field left undefined takes its default, so an update replaces
 * all these fields instead of keeping old values. Status, creator, creation time and delivery are
 * not among them and survive an update.
 */
function fieldsOf(typed: Partial<Sent<LostItemFields>>) {
  const sent = coded(typed)
  const {
    type = lostKinds.bulk,
    link = `${lostPlaces.finishing}`,
    reason = '',
    result = '',
    orderId = '',
    categoryNum = '',
  } = sent
  const { followStatus = followStatuses.open, followEndTime = '', compensationAmount = '' } = sent
  const fault = faultInCompensation(compensationAmount)
  if (fault) throw new Refusal(fault)
  // Missing or empty details mean no lines. Each line is rebuilt from the SKU found and the
  // checked quantity, so other properties that were sent are not stored.
  const lines = (JSON.parse(sent.details || '[]') as LostSku[]).map(({ skuId, quantity }) => {
    return { skuId: skus.get(skuId).id, quantity: figureIn(quantity, '请输入数量', isPositiveWhole) }
  })
  const people = {
    dutyUserId: idIn(sent.dutyUserId),
    dutyFactoryId: idIn(sent.dutyFactoryId),
    followUserId: idIn(sent.followUserId),
  } as const
  const told = {
    type: Number(type),
    link: Number(link),
    reason,
    result,
    orderId,
    categoryNum,
    followStatus: Number(followStatus),
    followEndTime,
    compensationAmount,
  }
  return { ...told, ...people, lines } as const
}

/**
 * Only registers the item and tells nobody. A caller that wants the follower informed has to pass
 * the result to tellFollower, as the stockLossAdd answer does.
 */
export function addLostItem(sent: Partial<Sent<LostItemFields>>, { account }: Pick<Caller, 'account'>) {
  const deliveryFlowId = Number(sent.deliveryFlowId) || undefined
  const noted = { status: lostStatuses.open, createUserName: account.username, createTime: now() }
  return lostItems.add({ ...fieldsOf(sent), deliveryFlowId, ...noted })
}

/** Who has still to follow it up. */
const followerOf = ({ followUserId, followStatus, status }: LostItem) =>
  status === lostStatuses.done || followStatus === followStatuses.solved ? 0 : Number(followUserId)

/**
 * When nobody has to follow up, an empty list of people is passed on, so closing an item goes the
 * same way as assigning it.
 */
function tellFollower(item: LostItem, caller: Giver) {
  const { id, orderId, categoryNum, followEndTime } = item
  const told = `${orderId || categoryNum}，期限：${followEndTime || '无'}`
  tellNext(stations.lostPieces, id, told, caller, followerOf(item) ? [followerOf(item)] : [])
}

function change(item: LostItem, fields: Partial<LostItem>, caller: Giver) {
  // The follower must be worked out before Object.assign overwrites the item, or there would be
  // nothing to compare with.
  const follower = followerOf(item)
  Object.assign(item, fields)
  // Tells only when the person in charge differs. From 7 to 9 is told, from 7 to 0 on closing too,
  // and so is 0 to 7 on reopening, but a new deadline for the same 7 is not.
  if (followerOf(item) !== follower) tellFollower(item, caller)
}

answer(
  api.stockLossAdd,
  (sent, caller) => {
    tellFollower(addLostItem(sent, caller), caller)
  },
  ['lostItemManagement', 'deliveryReceiveWorkbench', 'deliveryQualityWorkbench'],
)

answer(
  api.stockLossUpdate,
  ({ id, ...sent }, caller) => change(lostItems.get(id), fieldsOf(sent), caller),
  'lostItemManagement',
)

const chosen = (ids: string) => lostItems.named(ids)

answer(
  api.stockLossDelete,
  ({ ids }, caller) => {
    for (const { id } of chosen(ids)) {
      // The turn is ended before the item is removed, so that it does not outlive the item it
      // points to.
      endTurn(stations.lostPieces, id, caller)
      lostItems.remove(id)
    }
  },
  'lostItemManagement',
)

answer(
  api.stockLossChangeStatus,
  ({ ids, status }, caller) => {
    // The domain's own value is stored instead of the one sent, because followerOf compares the
    // status strictly and would miss a code of another type.
    const known = Object.values(lostStatuses).find((each) => isSameCode(each, status))
    if (!known) throw new Refusal('请选择状态')
    chosen(ids).forEach((item) => change(item, { status: known }, caller))
  },
  'lostItemManagement',
)

/** Empty fields stay as they were. */
answer(
  api.stockLossSetHandleInfo,
  ({ ids, reason, result, compensationAmount, ...duty }) => {
    const [dutyUserId, dutyFactoryId] = [idIn(duty.dutyUserId), idIn(duty.dutyFactoryId)]
    const given = Object.entries({ reason, result, compensationAmount, dutyUserId, dutyFactoryId })
    // Only filled values are assigned, so this cannot clear a field. The follower, the follow-up
    // status and the status are not among them, so followerOf cannot change and the items are
    // assigned without going through change.
    chosen(ids).forEach((item) => Object.assign(item, Object.fromEntries(given.filter(([, value]) => value))))
  },
  'lostItemManagement',
)
