// Requests for money that have been begun: everybody has one of each kind.
import {
  clearTemp,
  getTemp,
  reimbursementTempInfo,
  reimbursementTempSave,
  tempSave,
} from '@/api/finance/reimbursementApi'
import { applicationType } from '@/domain/approvals/application'
import type { MoneyDraft, MoneyLine, MoneyType } from '@/domain/approvals/kinds/moneyRequest'
import { isSameCode } from '@/domain/options'
import { uploadsIn } from '../../files'
import type { Caller } from '../../people/sessions'
import { asksForMoney } from '../../readers'
import { Records } from '../../records'
import { answer, byRecord, type Sent } from '../../server'

/**
 * Lines and head are saved by separate calls, so a draft can have either without the other.
 */
interface StoredDraft {
  id: number
  memberId: number
  type: number
  lines: MoneyLine[]
  head?: MoneyDraft
}

const drafts = new Records<StoredDraft>()

/**
 * Finds the caller's draft of this kind or adds an empty one, so even reading creates it. Number
 * makes '0' and 0 the same kind.
 */
function draftOf(type: string | number, { member }: Caller) {
  const memberId = member!.id
  const found = drafts.find((each) => each.memberId === memberId && each.type === Number(type))
  return found ?? drafts.add({ memberId, type: Number(type), lines: [] })
}

/**
 * Works without a begun draft too, since draftOf then adds one that is removed at once.
 */
export const dropMoneyDraft = (type: MoneyType, caller: Caller) => void drafts.remove(draftOf(type, caller).id)

const withAddresses = (json: string) => JSON.stringify(uploadsIn(json))

/**
 * Sent values arrive as text. A type other than payment becomes reimbursement, and anything but
 * '0' turns the message on. The id is the draft's, whatever was sent.
 */
const headOf = ({ type, sendMessage, img, attachment, ...head }: Sent<MoneyDraft>, id: number): MoneyDraft => ({
  ...head,
  id,
  type: isSameCode(type, applicationType.payment) ? applicationType.payment : applicationType.reimbursement,
  sendMessage: sendMessage === '0' ? 0 : 1,
  img: withAddresses(img),
  attachment: withAddresses(attachment),
})

answer(getTemp, ({ type }, caller) => draftOf(type, caller).lines, asksForMoney)
answer(reimbursementTempInfo, ({ type }, caller) => draftOf(type, caller).head ?? null, asksForMoney)

answer(
  tempSave,
  ({ detail }, caller) => {
    const lines = JSON.parse(detail)
    // The first line tells the kind, so at least one must be sent. The new list replaces the old
    // one whole.
    draftOf(lines[0].type, caller).lines = lines
    return null
  },
  byRecord,
)

answer(
  clearTemp,
  ({ type }, caller) => {
    // The head stays; dropMoneyDraft removes both.
    draftOf(type, caller).lines = []
    return null
  },
  byRecord,
)

answer(
  reimbursementTempSave,
  (sent, caller) => {
    const draft = draftOf(sent.type, caller)
    draft.head = headOf(sent, draft.id)
    return null
  },
  byRecord,
)
