// Assets that went to another department, or out of the company.
import { assetAllotAdd, assetAllotList } from '@/api/office/assetAllotApi'
import { assetSettleAdd, assetSettleList, assetSettleRevoke } from '@/api/office/assetSettleApi'
import { firstFault } from '@/domain/faults'
import { assetState } from '@/domain/office/asset'
import {
  missingInDisposal,
  missingInTransfer,
  type DisposalFields,
  type MoveLine,
  type TransferFields,
} from '@/domain/office/assetMoves'
import { isSameCode, type Code } from '@/domain/options'
import type { Upload } from '@/domain/uploads'
import { filled } from '@/utils/records'
import { idIn, picturesIn } from '../../formFields'
import { nameOf } from '../../people/accounts'
import { departments } from '../../people/organizations'
import type { Caller } from '../../people/sessions'
import { workmateIn } from '../../people/users'
import { numbered, pageOf, Records } from '../../records'
import { Refusal } from '../../refusal'
import { containing, isAmong } from '../../search'
import { answer } from '../../server'
import { isWithin } from '../../time'
import { assetAt, assets, holderAfter, isFixed, move, undo, type Move } from './assets'
import { assetAreas } from './classes'
import { heldOf, isAskedFor } from './requests'

/**
 * Files are replaced by the uploads they stand for, while the other fields stay as the form has
 * them.
 */
type Stored<Fields> = Omit<Fields, 'imgs' | 'attachments'> & {
  id: number
  assertId: number
  imgs: Upload[]
  attachments: Upload[]
}

export const transfers = new Records<Stored<TransferFields>>()
/**
 * Keeps what the disposal did to the asset, because revoking it needs just that. Transfers keep no
 * such thing.
 */
export const disposals = new Records<Stored<DisposalFields> & { move: Move }>()

/** Neither is for what has gone, or what somebody waits for. */
function movable(id: number) {
  // Hands back the asset or refuses; transfer and dispose both call it before they change
  // anything.
  const asset = assetAt(id)
  if (asset.assetStatus === assetState.disposed) throw new Refusal(`资产${asset.code}已处置`)
  if (isAskedFor(asset)) throw new Refusal(`资产${asset.code}有待审核的申请`)
  return asset
}

/**
 * picturesIn wants JSON text, but the lines carry parsed lists, so these are written out again; a
 * missing list counts as empty.
 */
const filesOf = ({ imgs, attachments }: Pick<MoveLine<object>, 'imgs' | 'attachments'>) => ({
  imgs: picturesIn(JSON.stringify(imgs || [])),
  attachments: picturesIn(JSON.stringify(attachments || [])),
})

/**
 * Checks the line, moves the asset and then enters the transfer, which serves as the record behind
 * the list of transfers.
 */
export function transfer(line: MoveLine<TransferFields>, caller: Caller) {
  const fault = firstFault(missingInTransfer(line))
  if (fault) throw new Refusal(fault)
  const asset = movable(line.assertId)
  // The department on the form has to be the one the asset belongs to now. Otherwise the record
  // would name a department it never left.
  if (!isSameCode(asset.companyId, line.outCompanyId)) throw new Refusal(`资产${asset.code}不属于调出部门`)
  const userId = workmateIn(line.useUserId, caller)
  // The user is resolved once and used twice: as the one the asset is assigned to, and to work out
  // who holds it afterwards.
  const place = {
    companyId: idIn(departments, line.inCompanyId),
    companyUserId: workmateIn(line.inUserId, caller),
    usingCompanyId: idIn(departments, line.useCompanyId),
    usingCompanyUserId: userId,
    holderId: holderAfter(asset, userId),
    storeArea: idIn(assetAreas, line.allotArea),
    storeLocation: line.allotLocation,
  }
  move(asset, filled(place))
  const allotConfirmUser = workmateIn(line.allotConfirmUser, caller)
  // Order matters: the resolved files and the confirming colleague come after the line and replace
  // its raw values.
  transfers.add({ ...line, ...filesOf(line), allotConfirmUser })
}

/**
 * Goes the same way as transfer, but takes the asset out of use and keeps the move for a later
 * revocation.
 */
export function dispose(line: MoveLine<DisposalFields>, caller: Caller) {
  const fault = firstFault(missingInDisposal(line))
  if (fault) throw new Refusal(fault)
  const asset = movable(line.assertId)
  // Single things skip this test. For what is used up, 3 still with colleagues means a refusal
  // that names the 3 and its unit.
  const held = !isFixed(asset) && heldOf(asset)
  if (held) throw new Refusal(`资产${asset.code}还有${held}${asset.unit}在同事手中，请先退还`)
  // The holder is cleared together with the state, so nobody is shown as having a disposed asset.
  const done = move(asset, { assetStatus: assetState.disposed, holderId: '' })
  const settleUserId = workmateIn(line.settleUserId, caller)
  disposals.add({ ...line, ...filesOf(line), settleUserId, move: done })
}

const departmentNamed = (id: Code) => (id ? departments.get(Number(id)).text : '')

/**
 * Looks the asset up with find and falls back to blanks, so that one missing asset doesn't spoil
 * the whole list.
 */
function aboutAsset(id: number) {
  const asset = assets.find((each) => each.id === id)
  return { assetCode: asset?.code ?? '', assetName: asset?.name ?? '', assetImgs: asset?.imgs ?? [] }
}

// The code and the names aren't stored but made for each row. The search by code can therefore
// only run after the rows are built.
answer(
  assetAllotList,
  (sent) =>
    pageOf(
      transfers
        .all()
        .map((each) => ({
          ...each,
          ...aboutAsset(each.assertId),
          allotCode: numbered('ZD', each.id),
          outCompanyName: departmentNamed(each.outCompanyId),
          inCompanyName: departmentNamed(each.inCompanyId),
          inUserName: nameOf(Number(each.inUserId)),
          useCompanyName: departmentNamed(each.useCompanyId),
          useUserName: nameOf(Number(each.useUserId)),
          allotAreaName: each.allotArea ? assetAreas.get(Number(each.allotArea)).name : '',
          allotConfirmUserName: nameOf(Number(each.allotConfirmUser)),
        }))
        .filter(containing(sent, 'allotCode')),
      sent,
    ),
  'assetAllotList',
)

// Filters in two steps: type, person and day are stored and are tested first, while code and name
// exist only once the rows are built. The search fields are renamed on the way in to match the
// names aboutAsset gives.
answer(
  assetSettleList,
  ({ settleCode, assertCode: assetCode, assertName: assetName, settleType, settleUserId, ...sent }) =>
    pageOf(
      disposals
        .all(
          (each) =>
            isAmong(settleType, each.settleType) &&
            isAmong(settleUserId, Number(each.settleUserId)) &&
            isWithin(each.settleDate, sent.settleDateStart, sent.settleDateEnd),
        )
        .map(({ move: _move, ...each }) => ({
          ...each,
          ...aboutAsset(each.assertId),
          settleCode: numbered('CZ', each.id),
          settleUserName: nameOf(Number(each.settleUserId)),
        }))
        .filter(containing({ settleCode, assetCode, assetName }, 'settleCode', 'assetCode', 'assetName')),
      sent,
    ),
  ['assetSettleList', 'assertSettle'],
)

/**
 * Makes an answer out of an act on one line. The lines are worked through in order, so a later one
 * meets what an earlier one did: the same asset listed twice for disposal is refused the second
 * time, because it is already disposed of.
 */
const forEach =
  <Line>(act: (line: Line, caller: Caller) => void) =>
  ({ jsonStr }: { jsonStr: string }, caller: Caller) => {
    const lines: Line[] = JSON.parse(jsonStr)
    // An empty list would otherwise go through as a success that did nothing.
    if (!lines.length) throw new Refusal('请选择资产')
    lines.forEach((line) => act(line, caller))
  }

answer(assetAllotAdd, forEach(transfer), 'assetAllotAdd')
answer(assetSettleAdd, forEach(dispose), ['assetSettleAdd', 'assertSettle'])

answer(
  assetSettleRevoke,
  ({ id }) => {
    // The move has to be read before the record is removed, as it is kept nowhere else in the
    // disposal list.
    const { assertId, move: done } = disposals.get(id)
    // Puts the asset back by the move that dispose kept, not by guessing a state such as idle.
    undo(assetAt(assertId), done)
    disposals.remove(id)
  },
  'assetSettleRevoke',
)
