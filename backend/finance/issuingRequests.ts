// Invoices that finance is asked to write for customers.
import {
  invoiceReleaseAdd,
  invoiceReleaseDelete,
  invoiceReleaseList,
  invoiceReleaseSign,
  invoiceReleaseSignInfo,
  invoiceReleaseUpdate,
} from '@/api/finance/financeApi'
import { firstFault } from '@/domain/faults'
import {
  blankIssuingRequest,
  faultsInIssuing,
  issuing,
  sentRequest,
  type IssuingFields,
  type IssuingRequest,
} from '@/domain/finance/issuingRequest'
import { endTurn, tellNext, type Station } from '../approvals/next'
import { brands } from '../brands'
import { coded, idIn } from '../formFields'
import { memberIds, nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { carrying, containing } from '../search'
import { answer, type Sent } from '../server'
import { day, isWithin, now, upTo } from '../time'

/**
 * Only the ids of the brand and the creator are stored; told looks up their names at each reading.
 */
type Stored = Omit<IssuingRequest, 'brand' | 'createUserName'> & { createUserId: number }

/**
 * Added requests are built on this too, so whoever adds one must pass createUserId and createTime;
 * otherwise it would be the accountant's and two days old.
 */
const seeded = (more: Partial<Stored>): Omit<Stored, 'id'> => ({
  ...blankIssuingRequest,
  brandId: 1,
  createUserId: memberIds.accountant,
  createTime: `${day(-2)} 11:05:00`,
  status: issuing.open,
  invoiceDay: '',
  code: '',
  ...more,
})

export const requests = new Records<Stored>(() => [
  seeded({
    orderCode: '2701234567890',
    customerCode: 'tb_10086',
    amount: 1280,
    type: 2,
    invoiceTitle: '广州悦行文化有限公司',
    taxCode: '91440101MA5XXXXX0A',
    receiveMail: 'finance@example.com',
    status: issuing.issued,
    invoiceDay: day(-1),
    code: '25442000000012345678',
  }),
  seeded({
    orderCode: '2709876543210',
    customerCode: 'tb_20231',
    amount: 359,
    type: 1,
    invoiceTitle: '陈晓',
    receiveMail: 'chen@example.com',
  }),
])

const told = ({ createUserId, ...request }: Stored): IssuingRequest => ({
  ...request,
  brand: request.brandId ? brands.get(request.brandId).name : '',
  createUserName: nameOf(createUserId),
})

const right = 'invoiceReleaseList'

answer(
  invoiceReleaseList,
  (sent) => {
    const { createTimeStart, createTimeEnd, createUserId, current } = sent
    const found = requests
      .all(({ createTime }) => isWithin(createTime, createTimeStart, upTo(createTimeEnd)))
      .filter((each) => !createUserId || each.createUserId === Number(createUserId))
      .filter(carrying(sent, 'brandId', 'status'))
      .filter(containing(sent, 'orderCode', 'customerCode', 'invoiceTitle', 'taxCode', 'phone'))
    // The page arrives as current here, but pageOf is handed it as currentPage.
    return pageOf(found, { ...sent, currentPage: current }).map(told)
  },
  right,
)

function typed(sent: Partial<Sent<IssuingFields>>): IssuingFields {
  const fields = { ...blankIssuingRequest, ...coded(sent), brandId: idIn(brands, sent.brandId) }
  const fault = firstFault(faultsInIssuing(fields))
  if (fault) throw new Refusal(fault)
  // The amount is spread last and turned into a number, so '1280' is stored as 1280. This happens
  // after the check for faults, which has to see the fields first.
  return { ...blankIssuingRequest, ...sentRequest(fields), amount: Number(sent.amount) }
}

/**
 * tellNext and endTurn both get this station and the id of the request, which together say whose
 * turn is meant. They have to stay the same in both.
 */
const invoiceToIssue: Station = { subject: '登记开票', title: '有发票待开具', right }

const tellIssuers = ({ id, orderCode, invoiceTitle, amount }: Stored, caller: Caller) =>
  tellNext(invoiceToIssue, id, `${orderCode}\n${invoiceTitle} ￥${amount}`, caller)

// The new request belongs to the caller's member. A caller without one fails here before anything
// is added.
answer(
  invoiceReleaseAdd,
  (sent, caller) =>
    tellIssuers(requests.add(seeded({ ...typed(sent), createUserId: caller.member!.id, createTime: now() })), caller),
  right,
)
// typed runs before the assign, so a refusal leaves the stored request as it was. void keeps the
// record out of the answer.
answer(invoiceReleaseUpdate, ({ id, ...sent }) => void Object.assign(requests.get(id), typed(sent)), right)
answer(
  invoiceReleaseDelete,
  ({ ids }, caller) => {
    // The turn is ended whatever the status was, so that nobody is left waiting to issue a request
    // that is gone.
    for (const { id } of requests.named(ids)) {
      requests.remove(id)
      endTurn(invoiceToIssue, id, caller)
    }
  },
  right,
)
answer(
  invoiceReleaseSign,
  ({ ids, handle }, caller) => {
    // '1' issues the requests; any other handle opens them again.
    const status = handle === '1' ? issuing.issued : issuing.open
    for (const each of requests.named(ids)) {
      // Requests that have this status already are passed over. Without this, opening an open
      // request would tell the issuers about it a second time.
      if (each.status === status) continue
      each.status = status
      if (status === issuing.issued) endTurn(invoiceToIssue, each.id, caller)
      else tellIssuers(each, caller)
    }
  },
  right,
)
// Day and code are kept apart from the status: signing doesn't ask for them, and opening a request
// again doesn't empty them.
answer(
  invoiceReleaseSignInfo,
  ({ id, invoiceDay, code }) => void Object.assign(requests.get(id), { invoiceDay, code }),
  right,
)
