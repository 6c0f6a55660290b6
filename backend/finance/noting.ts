// People note what they have spent or earned, correct it, and hand in its receipts until somebody pays it.
import { addProof, markAccountResubmit } from '@/api/finance/reimbursementApi'
import * as api from '@/api/styles/styleMaterialApi'
import { idsOf } from '@/domain/approvals/process'
import { inputWay, type AssistItem } from '@/domain/assistItem'
import { firstFault } from '@/domain/faults'
import {
  entryStatus,
  faultsInEntry,
  isClaimed,
  isMissing,
  isOpen,
  trade,
  type EntryFields,
  type ProofItem,
} from '@/domain/finance/bookkeeping'
import { isAmount } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { accountOwner } from '@/domain/people/payeeAccount'
import { uploadsIn } from '../files'
import { payeeAccounts } from '../people/payeeAccounts'
import type { Caller } from '../people/sessions'
import { Refusal } from '../refusal'
import { answer, byRecord, type Sent } from '../server'
import { now } from '../time'
import { claimOf, entries, isOwn, statusOf, type StoredEntry } from './entries'
import { expenseClasses } from './expenseClasses'
import { linesOf } from './receipts'

/**
 * Somebody else's entry is refused with the words that the data doesn't exist, so the caller
 * doesn't learn that it does.
 */
function own(id: string | number, caller: Caller) {
  const entry = entries.get(id)
  if (!isOwn(caller)(entry)) throw new Refusal('数据不存在')
  return entry
}

/** The receipts that the class asks for, with the pictures that were sent for them. */
function proofsIn(json: string, classId: number | string): ProofItem[] {
  const sent: ProofItem[] = JSON.parse(json || '[]')
  // The class decides which receipts there are and which are a must; of what was sent, only the
  // img is taken, matched by name. A name that the class doesn't know is dropped, and a receipt
  // that wasn't sent gets no pictures.
  return expenseClasses.get(classId).proofs.map((proof) => ({
    ...proof,
    img: uploadsIn(JSON.stringify(sent.find(({ name }) => name === proof.name)?.img ?? [])),
  }))
}

function itemsIn(json: string, classId: number | string): AssistItem[] {
  const sent: AssistItem[] = JSON.parse(json || '[]')
  return expenseClasses.get(classId).items.map((item) => {
    const content = sent.find(({ id }) => id === item.id)?.content ?? ''
    // Files become a list of uploads, an empty one if nothing was sent; other content stays as it
    // came. Items are matched by id, not by name as receipts are.
    return { ...item, content: item.inputWay === inputWay.files ? uploadsIn(JSON.stringify(content || [])) : content }
  })
}

function fieldsIn(sent: Sent<EntryFields>, caller: Caller) {
  const proofs = sent.reimbursementClassId ? proofsIn(sent.necessaryProof, sent.reimbursementClassId) : []
  const items = sent.reimbursementClassId ? itemsIn(sent.assistItemDetailStr, sent.reimbursementClassId) : []
  // Checked against the receipts and items as the class defines them, not as they were sent, so
  // leaving out a required one doesn't hide it.
  const fault = firstFault(faultsInEntry(sent, proofs, items))
  if (fault) throw new Refusal(fault)
  if (!isAmount(sent.amount)) throw new Refusal(isAmount.message)
  const account = payeeAccounts.get(sent.accountId)
  // The type is checked as well as refId, because a refId alone doesn't say what kind of owner it
  // belongs to.
  if (account.type !== accountOwner.person || account.refId !== caller.member?.id) throw new Refusal('请选择账户')
  // Whatever isn't the code for earned is noted as spent.
  return {
    tradeType: isSameCode(sent.tradeType, trade.earned) ? trade.earned : trade.spent,
    consumeTime: sent.consumeTime,
    amount: Number(sent.amount),
    reimbursementClassId: Number(sent.reimbursementClassId),
    detail: sent.detail ?? '',
    accountId: account.id,
    delayProofTime: sent.delayProofTime ?? '',
    proofs,
    items,
  }
}

/**
 * Late means both: a day was named for handing in receipts later, and at least one receipt is
 * still missing.
 */
const isLate = ({ delayProofTime, proofs }: Pick<StoredEntry, 'delayProofTime' | 'proofs'>) =>
  !!delayProofTime && proofs.some(isMissing)

export function note(sent: Sent<EntryFields>, caller: Caller) {
  const fields = fieldsIn(sent, caller)
  const { id: memberId, tenantId } = caller.member!
  return entries.add({ ...fields, tenantId, memberId, createTime: now(), isTracked: isLate(fields) })
}

answer(api.markAccountSave, (sent, caller) => void note(sent, caller), 'markAccountSave')

answer(
  api.markAccountUpdate,
  (sent, caller) => {
    const entry = own(sent.id, caller)
    if (isClaimed({ status: statusOf(entry) })) throw new Refusal('已报销/已提报的数据无法修改')
    // fieldsIn finishes before the assign begins, so a refusal leaves the entry unchanged.
    Object.assign(entry, fieldsIn(sent, caller))
    // Reads the fields just assigned. An entry that was tracked stays so even when its receipts
    // are complete, until delayProofTime is emptied; one that wasn't becomes tracked if it is late
    // now.
    entry.isTracked = !!entry.delayProofTime && (entry.isTracked || isLate(entry))
    return null
  },
  byRecord,
)

/** Whoever reviews or pays the claim sees what has come later. What he has seen before stays. */
function showLate(entry: StoredEntry) {
  const claim = claimOf(entry)
  const line = claim && linesOf(claim.application).find(({ entryId }) => entryId === entry.id)
  if (!line) return
  const seen = line.img ?? []
  // Pictures are the same if their path is. If the line shows a and b, and the entry now has b and
  // c, only c is late, and the line ends with a, b and c.
  const late = entry.proofs.flatMap(({ img }) => img).filter(({ path }) => !seen.some((each) => each.path === path))
  line.img = [...seen, ...late]
}

answer(
  addProof,
  ({ id, necessaryProof }, caller) => {
    const entry = own(id, caller)
    // The whole set is replaced, so earlier pictures must be sent again to stay with the entry.
    // Unlike an update, this is open to claimed entries too. It has to come before showLate, which
    // reads entry.proofs.
    entry.proofs = proofsIn(necessaryProof, entry.reimbursementClassId)
    showLate(entry)
    return null
  },
  byRecord,
)

const chosen = (ids: string, caller: Caller) => {
  if (!ids) throw new Refusal('请先选中数据')
  // One entry of somebody else's refuses the whole choice.
  return idsOf(ids).map((id) => own(id, caller))
}

/** Entries that nobody claims; else the refusal says what can't be done with them. */
function openEntries(ids: string, caller: Caller, act: string) {
  const found = chosen(ids, caller)
  if (!found.every((entry) => isOpen({ status: statusOf(entry) })))
    throw new Refusal(`已报销/已提报/已驳回的数据无法${act}`)
  return found
}

answer(
  api.markAccountDelete,
  ({ ids }, caller) => {
    // All entries have been checked before the first is removed, so it is all of them or none.
    openEntries(ids, caller, '删除').forEach(({ id }) => entries.remove(id))
    return null
  },
  'markAccountDelete',
)

/** They stay as they are until the reimbursement is filed: it may never be. */
answer(
  api.generateReimbursementApply,
  ({ ids }, caller) => {
    openEntries(ids, caller, '提交')
    return null
  },
  'generateReimbursementApply',
)

answer(
  markAccountResubmit,
  ({ ids }, caller) => {
    const refused = chosen(ids, caller)
    if (refused.some((entry) => statusOf(entry) !== entryStatus.refused)) throw new Refusal('不是已驳回的数据')
    // Only freedFrom is set, to the id of the application that was refused; that application keeps
    // its lines and its status.
    refused.forEach((entry) => (entry.freedFrom = claimOf(entry)!.application.id))
    return null
  },
  'markAccountResubmit',
)
