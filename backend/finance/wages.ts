// Wages that are settled before the end of the month, for one person each.
import { reimbursementTempAdd, reimbursementTempDetail } from '@/api/approvals/applicationApi'
import { applicationStatus, applicationType } from '@/domain/approvals/application'
import { showPrice } from '@/domain/arithmetic'
import { firstFault } from '@/domain/faults'
import { fieldsIn } from '@/domain/fields'
import {
  blankSettlement,
  blankSettlementLine,
  faultsInSettlement,
  totalWage,
  wageOf,
  type SettlementDraft,
  type SettlementFields,
  type SettlementLine,
  type WageSettlement,
} from '@/domain/finance/wages'
import { isAmong } from '@/domain/options'
import { billOf, isPaid, kinds } from '../approvals/applications'
import { uploadsIn } from '../files'
import { coded } from '../formFields'
import { nameOf, type Member } from '../people/accounts'
import { departments, posts } from '../people/organizations'
import type { Caller } from '../people/sessions'
import { colleagueOf } from '../people/users'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer, byRecord, type Sent } from '../server'
import { styles } from '../styles/styles'
import { demandUnsettled, faultInCounts, tellOverpaid } from './settledWork'

/** Only what the form has. */
const settlementIn = (sent: Sent<SettlementFields>) => coded(fieldsIn(sent, blankSettlement) as typeof sent)

/**
 * Keeps names beside the ids. The department is looked up by the id as it was sent and stored with
 * a number; an employee without a position gets an empty text, with no lookup in posts.
 */
const namesOf = (employee: Member, departmentId: string) => ({
  employUserId: employee.id,
  employUserName: nameOf(employee.id),
  employUserPosition: employee.position ? posts.get(employee.position).name : '',
  employUserOrganId: Number(departmentId),
  employUserOrgan: departments.get(departmentId).text,
  orgAbr: departments.get(departmentId).text,
  payAccountName: employee.payAccountName,
})

/**
 * Turns a sent form into the stored fields of a settlement, or throws a Refusal with the first
 * fault found. Names and amounts are worked out here, so what the form says of them does not
 * count.
 */
export function readSettlement(sent: Sent<Record<string, any>>, caller: Caller) {
  const fields = settlementIn(sent as Sent<SettlementFields>)
  const sentLines = JSON.parse(sent.details || '[]') as SettlementLine[]
  // Blank values come first, so that a line with missing fields can still be checked and priced.
  const lines = sentLines.map((line) => ({ ...blankSettlementLine, ...line }))
  const fault = firstFault(faultsInSettlement(fields, lines))
  if (fault) throw new Refusal(fault)
  // employOrganId is taken out because namesOf stores it as employUserOrganId.
  const { employOrganId, ...told } = fields
  // What is computed comes after what is spread and so replaces it. In each line amount and
  // applyCategoryNum are set anew, and the categoryNum sent along is dropped.
  return {
    ...told,
    ...namesOf(colleagueOf(fields.employUserId, caller), employOrganId),
    totalAmount: totalWage(lines),
    settlementList: lines.map(({ categoryNum: _shown, ...line }) => ({
      ...line,
      amount: wageOf(line),
      applyCategoryNum: line.applyCategoryId ? styles.get(Number(line.applyCategoryId)).categoryNum : '',
    })),
  }
}

/**
 * One unfinished form for each member: saving again replaces the draft. Without a member draftOf
 * finds none.
 */
const drafts = new Records<{ id: number; memberId: number; draft: SettlementDraft }>()
const draftOf = (memberId?: number) => drafts.find((each) => each.memberId === memberId)

kinds[applicationType.wages] = {
  rights: {
    file: ['salaryApply'],
    revoke: 'cancelReimbursement',
    relaunch: 'reimbursementRelaunch',
    everybody: 'salaryDisplay',
  },
  read: readSettlement,
  summary: ({ employUserName, totalAmount, settlementList }) => [
    employUserName,
    `￥${showPrice(totalAmount)}`,
    ...(settlementList as SettlementLine[]).map(
      ({ settlementNumber, settlementPrice }) => `${settlementNumber}×${settlementPrice}`,
    ),
  ],
  // Empty parts are filtered out before joining, so a line with only a start time shows no stray
  // dash.
  lines: ({ settlementList }) =>
    (settlementList as WageSettlement['settlementList']).map((line) => ({
      typeName: `${line.settlementNumber}×${line.settlementPrice}`,
      amount: line.amount,
      detail: [line.applyOrderId, line.applyCategoryNum].filter(Boolean).join(' '),
      consumeTime: [line.settlementStartTime, line.settlementEndTime].filter(Boolean).join(' - '),
    })),
  // A condition left empty lets everything through. Both bounds of the amount are inclusive: a
  // total of 24 is found with a minimum of 24.
  isSought: (fields, sent) =>
    (!sent.employUserId || fields.employUserId === Number(sent.employUserId)) &&
    isAmong(sent.salarySettlementType, fields.salarySettlementType) &&
    isAmong(sent.salaryCalculateType, fields.salaryCalculateType) &&
    fields.salarySettlementRemark.includes(sent.salarySettlementRemark ?? '') &&
    (!sent.minTotalAmount || fields.totalAmount >= Number(sent.minTotalAmount)) &&
    (!sent.maxTotalAmount || fields.totalAmount <= Number(sent.maxTotalAmount)),
  missing(application) {
    // Changed counts no longer matter here once the wages are paid; from then on tellOverpaid
    // deals with pieces taken back.
    const fault = isPaid(application) ? undefined : faultInCounts(application)
    const refusal = application.status === applicationStatus.approved ? '在待办中拒绝付款' : '选择不同意'
    // Undefined without a fault. For an approved application with a bill the advice reads
    // 请先作废单据，再在待办中拒绝付款; without a bill the part about voiding drops out, and before approval it
    // says 选择不同意.
    return fault && `${fault}，请${billOf(application) ? '先作废单据，再' : ''}${refusal}，由申请人重新提交`
  },
  dropBegun({ member }) {
    const begun = draftOf(member?.id)
    if (begun) drafts.remove(begun.id)
  },
  moved(application) {
    // The work has to be unsettled only while the application is under review, but what was
    // overpaid is reckoned anew whatever the status, since a refusal or revocation changes it too.
    if (application.status === applicationStatus.underReview) demandUnsettled(application)
    tellOverpaid(application.fields.employUserId)
  },
}

const withAddresses = (json: string) => JSON.stringify(uploadsIn(json))

answer(
  reimbursementTempAdd,
  (sent, { member }) => {
    // A draft is stored without the checks of readSettlement, so it may be incomplete; only its
    // pictures and attachments are rewritten.
    const { img, attachment, ...fields } = sent
    const draft = {
      ...fields,
      img: withAddresses(img),
      attachment: withAddresses(attachment),
    } as unknown as SettlementDraft
    const begun = draftOf(member!.id)
    if (begun) begun.draft = draft
    else drafts.add({ memberId: member!.id, draft })
    return null
  },
  byRecord,
)

answer(reimbursementTempDetail, (_sent, { member }) => draftOf(member?.id)?.draft ?? null, byRecord)
