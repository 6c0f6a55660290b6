// Who has asked for which asset or brings it back, and what becomes of that.
import { sumBy } from '@/domain/arithmetic'
import { isPositiveWhole } from '@/domain/numberRules'
import { assetState, assetStates } from '@/domain/office/asset'
import {
  isPending,
  requestKind,
  requestKinds,
  requestState,
  type RequestFields,
  type RequestKind,
  type RequestLine,
} from '@/domain/office/assetRequest'
import type { CodeOf } from '@/domain/options'
import type { Measure } from '@/domain/styles/materials/material'
import type { Upload } from '@/domain/uploads'
import { filled } from '@/utils/records'
import { idIn, numberIn, picturesIn } from '../../formFields'
import { hasLeft, nameOf } from '../../people/accounts'
import { departments } from '../../people/organizations'
import type { Caller } from '../../people/sessions'
import { workmateOf } from '../../people/users'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { demand, type Sent } from '../../server'
import { now } from '../../time'
import { assetAt, isFixed, move, takeBack, type Move, type StoredAsset } from './assets'
import { assetAreas } from './classes'

/**
 * A request for a single thing has '' as quantity and, once approved, a move. One for what is used
 * up has a quantity and no move, since its approval only changes the stock.
 */
export interface StoredRequest {
  id: number
  type: RequestKind
  assertId: number
  applyStatus: CodeOf<typeof requestState>
  applyDate: string
  applyUserId: number
  applyCompanyId: Measure
  planReturnTime: string
  applyUseArea: Measure
  applyUseLocation: string
  memo: string
  /** Of what is used up. */
  quantity: Measure
  imgs: Upload[]
  attachments: Upload[]
  createUser: number
  createTime: string
  /** What its approval did to the asset. */
  move?: Move
  /** Deleted after it had been approved: it still counts. */
  isHidden?: boolean
}

export const assetRequests = new Records<StoredRequest>()

/**
 * Counts pending requests of whatever kind and from whomever, unlike isTaken, which is narrower
 * for what is used up.
 */
export const isAskedFor = ({ id }: StoredAsset) =>
  !!assetRequests.find((each) => each.assertId === id && isPending(each))

/** One thing is asked for once. Of what is used up, everybody can take some and bring some back at the same time. */
export const isTaken = (asset: StoredAsset, type: RequestKind, memberId?: number) =>
  isFixed(asset)
    ? isAskedFor(asset)
    : !!assetRequests.find(
        (each) => each.assertId === asset.id && isPending(each) && each.type === type && each.applyUserId === memberId,
      )

/** How much of it people have taken and not brought back: all of them, or one. */
export function heldOf({ id }: StoredAsset, memberId?: number) {
  // Sums what was approved of one kind. Hidden requests are counted on purpose, and pending ones
  // aren't, as they have moved nothing yet.
  const moved = (type: RequestKind) =>
    sumBy(
      assetRequests.all(
        (each) =>
          each.assertId === id &&
          each.type === type &&
          !isPending(each) &&
          (memberId === undefined || each.applyUserId === memberId),
      ),
      'quantity',
    )
  // Nothing is stored as held: with 10 received and 4 returned, the answer is 6, worked out afresh
  // at each call.
  return moved(requestKind.receive) - moved(requestKind.return)
}

export const kindOf = (type: string | number) => {
  // The kind may come as text from a form, hence Number; a number without a kind is refused here,
  // so callers can rely on the result.
  const kind = requestKinds[Number(type) as RequestKind]
  if (!kind) throw new Refusal('申请类型不存在')
  return kind
}

/** Refuses what can't be so: the asset has to be there for a colleague, or with the one who brings it back. */
export function check({ type, quantity, applyUserId }: StoredRequest, asset: StoredAsset) {
  const { title, from, to, usedUpToo } = kindOf(type)
  // Builds the refusal without throwing it; the callers below do that themselves.
  const refuse = (why: string) => new Refusal(`资产${asset.code}${why}，不能${title}`)
  // Someone who has left can't receive anything, but can still bring things back.
  if (to !== assetState.idle && hasLeft(applyUserId)) throw new Refusal(`${nameOf(applyUserId)}已离职，不能${title}`)
  if (isFixed(asset)) {
    // A single thing has to be in exactly the state its kind of request starts from.
    if (asset.assetStatus !== from) throw refuse(`现在是${assetStates[asset.assetStatus][0]}状态`)
    return
  }
  if (!usedUpToo) throw refuse('是消耗品')
  if (asset.assetStatus === assetState.disposed) throw refuse('已处置')
  if (!isPositiveWhole(quantity)) throw new Refusal('请输入数量')
  // Taking is limited by the stock, bringing back by what this applicant holds. With 8 in stock, a
  // request for 10 is refused with the 8 in its message.
  const there = type === requestKind.receive ? asset.quantity : heldOf(asset, applyUserId)
  if (Number(quantity) > there) throw refuse(`只有${there}`)
}

/** What others have is brought back only by those who may. */
export function checkHolder({ type, applyUserId }: StoredRequest, { holderId }: StoredAsset, caller: Caller) {
  // Kinds that name no such right pass without a test.
  const { forOthers } = kindOf(type)
  // Applicant and holder both have to be the caller, or the right is demanded. If nobody holds the
  // asset, the applicant stands in for the holder, so it comes down to one comparison.
  if (forOthers && [applyUserId, holderId || applyUserId].some((id) => id !== caller.member!.id))
    demand(caller, forOthers)
}

export function typedFields(sent: Sent<RequestFields>, caller: Caller) {
  const { applyDate = '', planReturnTime = '', applyUseLocation = '', memo = '' } = sent
  // The other fields may stay empty, but without an applicant nothing could be booked to anyone.
  if (!sent.applyUserId) throw new Refusal('请选择申请人')
  return {
    applyDate,
    planReturnTime,
    applyUseLocation,
    memo,
    applyUserId: workmateOf(sent.applyUserId, caller).id,
    applyCompanyId: idIn(departments, sent.applyCompanyId),
    applyUseArea: idIn(assetAreas, sent.applyUseArea),
  }
}

export function request(line: Partial<RequestLine> & Pick<RequestLine, 'type' | 'assertId'>, caller: Caller) {
  demand(caller, kindOf(line.type).rights.add)
  const asset = assetAt(line.assertId)
  const type = Number(line.type) as RequestKind
  const fields = typedFields(line as Sent<RequestFields>, caller)
  // Has to come before the request is added: afterwards it would find itself pending and refuse
  // every time.
  if (isTaken(asset, type, fields.applyUserId)) throw new Refusal(`资产${asset.code}已有待审核的申请`)
  // The quantity of a single thing is left empty even if one was sent.
  const made = assetRequests.add({
    ...fields,
    type,
    assertId: asset.id,
    applyStatus: requestState.pending,
    quantity: isFixed(asset) ? '' : numberIn(line.quantity),
    imgs: picturesIn(JSON.stringify(line.imgs || [])),
    attachments: picturesIn(JSON.stringify(line.attachments || [])),
    createUser: caller.member!.id,
    createTime: now(),
  })
  // The request is already among the records here, but being pending it doesn't count in heldOf
  // and so can't distort its own check.
  check(made, asset)
  checkHolder(made, asset, caller)
  return made
}

/**
 * Carries out a request: stock goes up or down for what is used up, while a single thing changes
 * state and holder.
 */
export function approve(made: StoredRequest) {
  if (!isPending(made)) throw new Refusal('只有待审核的申请才能审核')
  const asset = assetAt(made.assertId)
  // Checked again, because things change while a request waits. With 10 in stock, two colleagues
  // can each ask for 6; after the first approval 4 are left, and the second is refused.
  check(made, asset)
  const { to } = kindOf(made.type)
  // The minus turns the quantity into a number by itself. The other way needs Number, or a
  // quantity kept as text would be appended to the stock.
  if (!isFixed(asset)) asset.quantity += made.type === requestKind.receive ? -made.quantity : Number(made.quantity)
  else {
    const isLeaving = to !== assetState.idle
    // The move is kept with the request so that cancel can take back just this one. On the way
    // back to idle, holder and user are emptied.
    made.move = move(asset, {
      assetStatus: to,
      holderId: isLeaving ? made.applyUserId : '',
      usingCompanyId: isLeaving ? made.applyCompanyId : '',
      usingCompanyUserId: isLeaving ? made.applyUserId : '',
      ...filled({ storeArea: made.applyUseArea, storeLocation: made.applyUseLocation }),
    })
  }
  made.applyStatus = requestState.approved
}

/**
 * The reverse of approve: the asset goes back first, then the request becomes pending again.
 */
export function cancel(made: StoredRequest) {
  if (isPending(made)) throw new Refusal('只有已审核的申请才能取消审核')
  const asset = assetAt(made.assertId)
  // The request is about to be pending once more, and would then stand beside another for the same
  // thing.
  if (isTaken(asset, made.type, made.applyUserId)) throw new Refusal(`资产${asset.code}已有待审核的申请，不能取消审核`)
  if (made.move) takeBack(asset, made.move)
  else {
    const isReceipt = made.type === requestKind.receive
    // Asks whether what was approved is still there to be reversed. If 5 were taken and 3 brought
    // back since, the applicant holds 2, fewer than 5, and cancelling is refused. For a return,
    // the stock has to cover the amount.
    const there = isReceipt ? heldOf(asset, made.applyUserId) : asset.quantity
    if (asset.assetStatus === assetState.disposed || there < Number(made.quantity))
      throw new Refusal(`资产${asset.code}之后又有变动，不能取消审核`)
    asset.quantity += isReceipt ? Number(made.quantity) : -made.quantity
  }
  made.applyStatus = requestState.pending
  // The move has been taken back and mustn't be used twice; a new approval makes its own.
  delete made.move
}
