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
  blankRequest,
  faultsInRequest,
  issuing,
  sentRequest,
  type IssuingRequest,
  type RequestFields,
} from '@/domain/finance/issuingRequest'
import { isAmount } from '@/domain/numberRules'
import { brands } from '../brands'
import { coded, idIn, numberBy } from '../formFields'
import { memberIds, nameOf } from '../people/accounts'
import { pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { carrying, containing } from '../search'
import { answer, type Sent } from '../server'
import { day, isWithin, now, upTo } from '../time'

type Stored = Omit<IssuingRequest, 'brand' | 'createUserName'> & { createUserId: number }

const seeded = (more: Partial<Stored>): Omit<Stored, 'id'> => ({
  ...blankRequest,
  brandId: 1,
  createUserId: memberIds.accountant,
  createTime: `${day(-2)} 11:05:00`,
  status: issuing.open,
  invoiceDay: '',
  code: '',
  ...more,
})

const requests = new Records<Stored>(() => [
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
    return pageOf(found, { ...sent, currentPage: current }).map(told)
  },
  right,
)

function typed(sent: Partial<Sent<RequestFields>>): RequestFields {
  const fields = { ...blankRequest, ...coded(sent), brandId: idIn(brands, sent.brandId) }
  const fault = firstFault(faultsInRequest(fields))
  if (fault) throw new Refusal(fault)
  return { ...blankRequest, ...sentRequest(fields), amount: numberBy(isAmount, sent.amount) }
}

answer(
  invoiceReleaseAdd,
  (sent, { member }) => {
    requests.add(seeded({ ...typed(sent), createUserId: member!.id, createTime: now() }))
  },
  right,
)
answer(invoiceReleaseUpdate, ({ id, ...sent }) => void Object.assign(requests.get(id), typed(sent)), right)
answer(invoiceReleaseDelete, ({ ids }) => requests.named(ids).forEach(({ id }) => requests.remove(id)), right)
answer(
  invoiceReleaseSign,
  ({ ids, handle }) =>
    requests.named(ids).forEach((each) => (each.status = handle === '1' ? issuing.issued : issuing.open)),
  right,
)
answer(
  invoiceReleaseSignInfo,
  ({ id, invoiceDay, code }) => void Object.assign(requests.get(id), { invoiceDay, code }),
  right,
)
