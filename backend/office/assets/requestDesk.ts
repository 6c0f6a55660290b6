// The desk where assets are asked for: who sees, changes and decides on which requests.
import { approval, cancelApproval } from '@/api/office/assetApi'
import { assetApplyAdd, assetApplyDelete, assetApplyList, assetApplyUpdate } from '@/api/office/assetApplyApi'
import { assetState } from '@/domain/office/asset'
import { isPending, type AssetRequest, type KindOfRequest, type RequestLine } from '@/domain/office/assetRequest'
import { isSameCode } from '@/domain/options'
import { endTurn, tellNext, type Station } from '../../approvals/next'
import { numberIn, picturesIn } from '../../formFields'
import { nameOf, type Member } from '../../people/accounts'
import { departments } from '../../people/organizations'
import type { Caller } from '../../people/sessions'
import { numbered, pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { containing, isAmong } from '../../search'
import { answer, byRecord, demand } from '../../server'
import { isWithin } from '../../time'
import { assetAt, assets, isFixed } from './assets'
import { assetAreas } from './classes'
import {
  approve,
  assetRequests,
  cancel,
  check,
  checkHolder,
  kindOf,
  request,
  typedFields,
  type StoredRequest,
} from './requests'

/**
 * A request belongs to two people: the one it is for, and the one who typed it in.
 */
const isHis = ({ member }: Caller, { applyUserId, createUser }: StoredRequest) =>
  [applyUserId, createUser].includes(member!.id)

/** Whoever decides on requests has to see them. */
const decides = ({ may }: Caller, { rights }: KindOfRequest) => may(rights.approve) || may(rights.cancel)

/** One that the caller's list shows him. */
function requestAt(id: string | number, caller: Caller) {
  // Finds a request for someone who wants to act on it; the right to the act itself is demanded by
  // the callers.
  const request = assetRequests.get(id)
  const kind = kindOf(request.type)
  // Deleted and forbidden requests get the same answer, so nobody learns from it that a request
  // exists.
  if (request.isHidden || !(isHis(caller, request) || decides(caller, kind) || caller.may(kind.rights.everybodys)))
    throw new Refusal('数据不存在')
  return request
}

function told(made: StoredRequest): AssetRequest {
  // What the approval did and the mark of deletion are for the office's own use and don't go out.
  const { move: _move, isHidden: _isHidden, ...fields } = made
  // The asset is read as it is now, so a new name shows on old requests too; if it can't be found,
  // its columns stay blank.
  const asset = assets.find(({ id }) => id === made.assertId)
  return {
    ...fields,
    applyCode: numbered('ZL', made.id),
    companyName: made.applyCompanyId ? departments.get(made.applyCompanyId).text : '',
    applyUserName: nameOf(made.applyUserId),
    applyUseAreaName: made.applyUseArea ? assetAreas.get(made.applyUseArea).name : '',
    assetCode: asset?.code ?? '',
    assetName: asset?.name ?? '',
    assetType: asset?.type ?? '',
    assetImgs: asset?.imgs ?? [],
    createUserName: nameOf(made.createUser),
  }
}

answer(
  assetApplyList,
  (
    { type, isViewAll, applyUserId, createUser, createTimeStart, createTimeEnd, assertCode, assertName, ...sent },
    caller,
  ) => {
    const kind = kindOf(type)
    const { everybodys } = kind.rights
    // The flag may come as text, and '0' would count as true without Number.
    if (Number(isViewAll)) demand(caller, everybodys)
    // Whoever decides but may not ask for everybody's requests gets them without the flag, since
    // the line above would refuse him if he set it. Someone with both rights sees his own until he
    // sets it.
    const showsAll = !!Number(isViewAll) || (decides(caller, kind) && !caller.may(everybodys))
    const sought = { applyCode: sent.applyCode, assetCode: assertCode, assetName: assertName }
    // Kind, people and time are stored and tested first. Codes and the asset's name come from
    // told, so the search for them has to follow it.
    const found = assetRequests
      .all(
        (each) =>
          isSameCode(each.type, type) &&
          !each.isHidden &&
          (showsAll || isHis(caller, each)) &&
          isAmong(applyUserId, each.applyUserId) &&
          isAmong(createUser, each.createUser) &&
          isWithin(each.createTime, createTimeStart, createTimeEnd),
      )
      .map(told)
      .filter(containing(sought, 'applyCode', 'assetCode', 'assetName'))
    return pageOf(found, sent)
  },
  ['assetApplyList', 'assetApplyLorrowList'],
)

/** Two kinds share a page, each with its tab. */
function stationOf({ type }: StoredRequest): Station {
  // The remainder picks the tab: a kind with an odd number opens tab 1, one with an even number
  // tab 0.
  const { title, rights } = kindOf(type)
  return { subject: '资产申请', title: `资产${title}待审核`, right: rights.approve, tab: type % 2 }
}

function tellExaminer(made: StoredRequest, caller: Caller) {
  const { code, name, unit } = assetAt(made.assertId)
  // Single things carry no quantity and are told apart by their code; for what is used up, the
  // amount and its unit say more.
  const what = made.quantity ? `${name} ${made.quantity}${unit}` : `${name} ${code}`
  tellNext(stationOf(made), made.id, `${nameOf(made.applyUserId)}：${kindOf(made.type).title} ${what}`, caller)
}

answer(
  assetApplyAdd,
  ({ jsonStr }, caller) => {
    const lines: RequestLine[] = JSON.parse(jsonStr)
    if (!lines.length) throw new Refusal('请选择资产')
    // A line is told to the examiners as soon as it is entered, before the next is looked at. Two
    // lines for the same single thing therefore clash: the second finds the first one pending.
    lines.forEach((line) => tellExaminer(request(line, caller), caller))
  },
  byRecord,
)

answer(
  assetApplyUpdate,
  (sent, caller) => {
    const made = requestAt(sent.id, caller)
    demand(caller, kindOf(made.type).rights.edit)
    // An approved request has already changed the asset, and new values here would no longer fit
    // what was done.
    if (!isPending(made)) throw new Refusal('已审核的申请不能修改')
    const asset = assetAt(made.assertId)
    // The kind and the asset stay as they were; only what the applicant filled in is replaced. A
    // single thing keeps an empty quantity whatever was sent.
    Object.assign(made, typedFields(sent, caller), {
      quantity: isFixed(asset) ? '' : numberIn(sent.quantity),
      imgs: picturesIn(sent.imgs),
      attachments: picturesIn(sent.attachments),
    })
    // Both checks read the request, so they have to come after the new values are in it.
    check(made, asset)
    checkHolder(made, asset, caller)
    // Applicant or quantity may have changed, and the text of the to-do names both.
    tellExaminer(made, caller)
  },
  byRecord,
)

answer(
  assetApplyDelete,
  ({ ids }, caller) => {
    const made = requestAt(ids, caller)
    const { rights, deletesApproved } = kindOf(made.type)
    demand(caller, rights.delete)
    // The to-do goes along with the request, or examiners would be left with one that leads
    // nowhere.
    endTurn(stationOf(made), made.id, caller)
    // A pending request has had no effect and can vanish. An approved one is just hidden where its
    // kind allows that, because heldOf still has to count it: removing a receipt of 5 would make
    // those 5 seem never taken.
    if (isPending(made)) assetRequests.remove(made.id)
    else if (deletesApproved) made.isHidden = true
    else throw new Refusal('已审核的申请不能删除')
  },
  byRecord,
)

/** Who leaves gets nothing any more: others can ask for it. */
export function dropRequestsOf(member: Member) {
  // Requests that lead back to idle are spared, so what the leaver still has can be brought back.
  const isDropped = (made: StoredRequest) =>
    isPending(made) && made.applyUserId === member.id && kindOf(made.type).to !== assetState.idle
  for (const made of assetRequests.all(isDropped)) {
    // There is no caller here, so the leaver himself is given as the one who ends the turn.
    endTurn(stationOf(made), made.id, { member })
    assetRequests.remove(made.id)
  }
}

/**
 * Builds the answer for deciding on several requests at once. For ids '3,7' it finishes 3
 * completely before it looks at 7, and demands the right of each one's own kind.
 */
const forAll =
  (right: 'approve' | 'cancel', act: (made: StoredRequest) => void, tell: typeof tellExaminer) =>
  (sent: { ids: string }, caller: Caller) =>
    sent.ids.split(',').forEach((id) => {
      const made = requestAt(id, caller)
      demand(caller, kindOf(made.type).rights[right])
      act(made)
      // Comes after the act, which refuses if the state doesn't fit; no to-do is ended or opened
      // for a decision that failed.
      tell(made, caller)
    })

answer(
  approval,
  forAll('approve', approve, (made, caller) => endTurn(stationOf(made), made.id, caller)),
  byRecord,
)
// A cancelled approval makes the request pending again, so the examiners are told of it anew.
answer(cancelApproval, forAll('cancel', cancel, tellExaminer), byRecord)
