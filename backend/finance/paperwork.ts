// Papers that colleagues hand over to finance.
import {
  resourceHandoverCreate,
  resourceHandoverDelete,
  resourceHandoverList,
  resourceHandoverMemoUpdate,
  resourceHandoverReceive,
  resourceHandoverUpdate,
} from '@/api/finance/financeApi'
import { firstFault } from '@/domain/faults'
import {
  faultsInPaperwork,
  handing,
  paperOwners,
  receiver,
  type Paperwork,
  type PaperworkFields,
} from '@/domain/finance/paperwork'
import { isSameCode } from '@/domain/options'
import type { Upload } from '@/domain/uploads'
import { endTurn, holdersOf, tellNext, type Station } from '../approvals/next'
import { coded, numberIn, picturesIn } from '../formFields'
import { factoryNamed } from '../partners/factories'
import { supplierNamed } from '../partners/suppliers'
import { memberIds, nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { containing, isAmong, isInRange } from '../search'
import { answer, type Sent } from '../server'
import { day, isWithin, now, upTo } from '../time'

const { purchaser, merchandiser, accountant } = memberIds

type Stored = Omit<Paperwork, 'createUserName' | 'refName' | 'receiveUserName'> & {
  createUserId: number
  /**
   * 0 as long as nobody has received the papers.
   */
  receiveUserId: number
}

/**
 * Attachments are stored as the JSON text of a list of files, the same form in which typed takes
 * them and told gives them out.
 */
const fileNamed = (name: string) => JSON.stringify([{ id: 1, path: 'majors/f5f1e6', name }])

const handedIn = (more: Partial<Stored>): Omit<Stored, 'id'> => ({
  createTime: `${day(-3)} 15:20:00`,
  type: paperOwners.supplier,
  refId: '',
  description: '',
  attachment: '',
  payCompany: '锦云服饰有限公司',
  amount: '',
  memo: '',
  status: handing.open,
  createUserId: purchaser,
  receiveUserId: 0,
  receiveTime: '',
  ...more,
})

export const paperwork = new Records<Stored>(() => [
  handedIn({
    refId: 1,
    description: '十二月面料对账单、送货单和合同原件',
    attachment: fileNamed('对账单.jpg'),
    amount: 2907,
    status: handing.received,
    receiveUserId: accountant,
    receiveTime: `${day(-2)} 09:10:00`,
  }),
  handedIn({
    type: paperOwners.factory,
    refId: 2,
    description: '加工费对账单',
    createUserId: merchandiser,
    attachment: fileNamed('加工费.jpg'),
    amount: 2016,
  }),
])

/**
 * Factories and suppliers are numbered separately, so a refId means nothing without its type. Any
 * type but factory is looked up among the suppliers.
 */
const ownerOf = ({ type, refId }: Pick<Stored, 'type' | 'refId'>) =>
  type === paperOwners.factory ? factoryNamed(refId) : supplierNamed(refId)

const told = ({ createUserId, receiveUserId, ...fields }: Stored): Paperwork => ({
  ...fields,
  attachment: JSON.stringify(picturesIn(fields.attachment)),
  createUserName: nameOf(createUserId),
  receiveUserName: nameOf(receiveUserId),
  refName: ownerOf(fields),
})

const right = 'resourceHandoverList'

answer(
  resourceHandoverList,
  (sent) => {
    const { createTimeStart, createTimeEnd, supplierId, factoryId, status, current } = sent
    // Without an id every paper passes. If both a supplier and a factory are asked for, nothing is
    // found, since papers have one type.
    const isOf = (type: number, id: string) => (each: Stored) =>
      !id || (each.type === type && each.refId === Number(id))
    // The conditions add up. Papers without an amount count as 0 in the range, because Number('')
    // is 0.
    const found = paperwork
      .all(({ createTime }) => isWithin(createTime, createTimeStart, upTo(createTimeEnd)))
      .filter(isOf(paperOwners.supplier, supplierId))
      .filter(isOf(paperOwners.factory, factoryId))
      .filter((each) => isAmong(status, each.status) && isInRange(Number(each.amount), sent.amountMin, sent.amountMax))
      .filter(containing(sent, 'description', 'payCompany'))
    return pageOf(found, { ...sent, currentPage: current }).map(told)
  },
  right,
)

function typed({ attachment, refId, amount, ...sent }: Sent<PaperworkFields & { attachment: string }>) {
  const files = JSON.parse(attachment || '[]') as Upload[]
  picturesIn(attachment)
  // Papers of the type other have no owner, whatever refId was sent. For the rest a refId of 0 or
  // one that is no number becomes '' as well, so the check for faults sees it as empty.
  const fields = {
    ...coded(sent),
    refId: isSameCode(sent.type, paperOwners.other) ? ('' as const) : Number(refId) || ('' as const),
  }
  // The amount is checked as it was sent and turned into a number only in what is returned.
  const fault = firstFault(faultsInPaperwork({ ...fields, amount }, files))
  if (fault) throw new Refusal(fault)
  // A refId that is given must lead to an existing supplier or factory; an empty one has nothing
  // to look up.
  if (fields.refId && !ownerOf(fields)) throw new Refusal('数据不存在')
  return { ...fields, attachment, amount: numberIn(amount) }
}

const arrival: Station = { subject: '资料交接', title: '有资料待接收', right }

const tellReceivers = (papers: Stored, caller: Caller) => {
  // Owner and description stand on a line each; filter(Boolean) drops an empty one, so papers
  // without an owner don't begin with a blank line.
  const told = [ownerOf(papers), papers.description].filter(Boolean).join('\n')
  // The turn goes to those who hold the receiver right, the same one that resourceHandoverReceive
  // demands.
  tellNext(arrival, papers.id, told, caller, holdersOf(receiver))
}

/**
 * Gives the papers if the caller may still change them. Open papers can be changed by whoever has
 * the right to the list, not just by their creator; once received, only by those who may receive.
 */
function changeable(id: number | string, caller: Caller) {
  const papers = paperwork.get(id)
  if (papers.status === handing.received && !caller.may(receiver)) throw new Refusal('资料已被接收，不能再修改或删除')
  return papers
}

answer(
  resourceHandoverCreate,
  (sent, caller) => tellReceivers(paperwork.add(handedIn({ ...typed(sent), createUserId: caller.member!.id })), caller),
  right,
)
// changeable is asked first and typed second, both before the assign, so either can refuse without
// leaving the papers half changed.
answer(
  resourceHandoverUpdate,
  ({ id, ...sent }, caller) => void Object.assign(changeable(id, caller), typed(sent)),
  right,
)
// The memo doesn't go through changeable, so it can still be written after the papers have been
// received.
answer(resourceHandoverMemoUpdate, ({ id, memo }) => void (paperwork.get(id).memo = memo), right)
answer(
  resourceHandoverDelete,
  ({ id }, caller) => {
    // The check comes before the removal; only then is the turn of the receivers ended, with the
    // id as a number like the one tellNext was given.
    paperwork.remove(changeable(id, caller).id)
    endTurn(arrival, Number(id), caller)
  },
  right,
)
answer(
  resourceHandoverReceive,
  ({ ids, status }, caller) => {
    // Made once, so all papers of one call carry the same receiver and time. Any status but '1'
    // takes the receipt back and empties both.
    const receipt =
      status === '1'
        ? { status: handing.received, receiveUserId: caller.member!.id, receiveTime: now() }
        : { status: handing.open, receiveUserId: 0, receiveTime: '' }
    for (const each of paperwork.named(ids)) {
      if (each.status === receipt.status) continue // who has received papers, and when, stays as it is
      Object.assign(each, receipt)
      // A receiveUserId other than 0 means received, and nobody needs to act any more. Papers that
      // are open again wait for a receiver, so the receivers are told anew.
      if (receipt.receiveUserId) endTurn(arrival, each.id, caller)
      else tellReceivers(each, caller)
    }
  },
  receiver,
)
