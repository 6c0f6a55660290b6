/*
 * Calls the backend's actions through the app's own API functions and checks who gets an answer
 * and who a refusal. `as` chooses the member in whose name the following calls run, and the choice
 * lasts until the next `as`. Two tests walk through `served`, where actions stand by method and
 * address, so an action added later is checked without a new test. The others take records from
 * the sample data, act on them as several members and compare what comes back. The records are
 * shared between the tests and seeded again before each one.
 */
import { beforeEach, expect, test } from 'vitest'
import { accountCommonList, reimbursementAboutMeList, savePayAccount, transferUser } from '@/api/approvals/reviewApi'
import { saveCheck } from '@/api/finance/reimbursementApi'
import { processingFactoryList } from '@/api/partners/processingFactoryApi'
import { handleList, reimbursementReimbursementDetail, userDisplayGet, userList } from '@/api/people/userApi'
import { outMajorsConfirm, outOrderDelete, returnGoodsReturnConfirm } from '@/api/production/productionApi'
import { outProductConfirmOut } from '@/api/warehouse/depotApi'
import { stockLossAdd, stockLossChangeStatus, stockLossDelete, stockLossList } from '@/api/warehouse/stockLossApi'
import { applicationType, type ApplicationType } from '@/domain/approvals/application'
import { approverPicker } from '@/domain/approvals/review'
import { holderPicker } from '@/domain/people/role'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { as } from '../tests/member'
import './all'
import { applications, processIdOf } from './approvals/applications'
import { decide } from './approvals/process'
import { memberIds } from './people/accounts'
import { startAfresh } from './records'
import { served, toAll } from './server'
import { outLines, orderOf } from './warehouse/outOrders/outOrders'

const {
  administrator,
  worker,
  factory,
  cancelled,
  otherAdministrator,
  keeper,
  inspector,
  merchandiser,
  designer,
  accountant,
} = memberIds
/**
 * The API functions reject with the bare message, not with an Error, hence `rejects.toBe` on a
 * string.
 */
const noRight = '您没有此操作的权限'

// Some tests write straight into the shared records; without new seeding the outcome would hang on
// the order of the tests.
beforeEach(startAfresh)

/** What changes something and is up to anybody. */
const free = [
  // Before a login: a code on his phone proves who he is, and the company decides about the rest.
  'POST customer/codeUpdatePwd',
  'POST customer/register',
  'POST customer/resetPwd',
  'POST device/apply',
  // Files; messages and to-dos to colleagues in one's own name.
  'POST file/upload',
  'POST notify/add',
  'POST toDo/addPersonal',
]

// An action that names no right counts as open to all here. The names are sorted before they are
// compared, so `free` has to stay in alphabetical order.
test('whatever changes something asks for a right, or whose the record is', () => {
  const unasked = [...served].filter(([, { right = toAll, reads }]) => right === toAll && !reads).map(([name]) => name)
  expect(unasked.sort()).toEqual(free)
})

test('what is told to everybody holds no price, rating, telephone or account', async () => {
  as(worker)
  const any = {
    currentPage: '1',
    pageSize: '100',
    id: '1',
    ids: '1',
    type: '0',
    name: '',
    statusStr: '0',
    num: 'JY2044',
    orderId: 'CG1004',
  }
  const open = [...served].filter(([, { right, reads }]) => right === toAll && reads).map(([name]) => name.split(' '))
  // Keeps the loop from passing with nothing to check, should the filter stop matching.
  expect(open.length).toBeGreaterThan(20)
  for (const [method, url] of open) {
    const fields = new URLSearchParams(any)
    const asked = method === 'GET' ? fetch(`/erp/${url}?${fields}`) : fetch(`/erp/${url}`, { method, body: fields })
    const told = await (await asked).text()
    // Looks for a field whose name ends in one of these words and has a value: "price":"12" and
    // "price":12 fail, while "price":"" and "wages":[] pass. A null fails too, as its first letter
    // counts as a value.
    expect(told, url).not.toMatch(/"\w*(price|amount|wages|mobile|phone|grade|rate|bank|fee)":"?[^",[{]/i)
  }
})

test('goods leave by the right of their own desk, whatever the action is called', async () => {
  const { id, outOrderId } = outLines.find((line) => orderOf(line).type === outTypes.putOut)!
  const jsonStr = JSON.stringify([{ id }])
  for (const memberId of [worker, inspector]) {
    as(memberId)
    // Both actions are named for other kinds of goods but get a line of a put-out order, so the
    // refusal has to follow from the order itself.
    for (const issue of [outMajorsConfirm, returnGoodsReturnConfirm])
      await expect(issue({ jsonStr })).rejects.toBe(noRight)
    await expect(outProductConfirmOut({ details: jsonStr })).rejects.toBe(noRight)
    await expect(outOrderDelete({ id: outOrderId, type: outTypes.putOut })).rejects.toBe(noRight)
  }
})

const oneOf = (type: ApplicationType) => applications.find((each) => each.type === type)!

test('an application is read by who takes part in it, or sees everybody’s of its kind; only approvers correct it', async () => {
  const processId = processIdOf(oneOf(applicationType.wages))
  const read = (memberId: number, application = { processId }) => {
    as(memberId)
    return reimbursementReimbursementDetail(application)
  }
  // Who has no part in it gets the same words as for a record that does not exist.
  for (const other of [keeper, merchandiser]) await expect(read(other)).rejects.toBe('数据不存在')
  for (const own of [worker, accountant, administrator]) expect(await read(own)).toMatchObject({ processId })

  const offShelf = oneOf(applicationType.offShelf)
  // Makes somebody else the applicant, so that neither reader below can owe the answer to having
  // applied.
  offShelf.userId = designer
  const inStatistics = { processId: processIdOf(offShelf) }
  await expect(read(accountant, inStatistics)).rejects.toBe('数据不存在')
  expect(await read(merchandiser, inStatistics)).toMatchObject(inStatistics)

  // The merchandiser applied for this payment himself, and even so may not correct it.
  const own = applications.find(({ type, userId }) => type === applicationType.payment && userId === merchandiser)!
  await expect(savePayAccount({ id: own.id, payAccountId: 1 })).rejects.toBe('您不是该申请的审批人')
  const [line] = own.fields.detail
  await expect(saveCheck({ detail: JSON.stringify([{ ...line, checkStatus: 0 }]) })).rejects.toBe('数据不存在')
})

test('lists to choose from tell names; telephones, ID cards and accounts go to those whose pages show them', async () => {
  const everything = { currentPage: 1, pageSize: 100 }
  const known = async (memberId: number) => {
    as(memberId)
    const told = await Promise.all([userList(), processingFactoryList(everything), accountCommonList({ type: 0 })])
    return JSON.stringify(told)
  }
  // Eleven digits in a row also occur inside longer ID card and account numbers, so one pattern
  // covers all three.
  expect(await known(worker)).not.toMatch(/\d{11}|"settlementType":"\d/)
  // This pattern and the next want their two parts in this order, which hangs on the order of the
  // lists in `known`.
  expect(await known(designer)).toMatch(/13700000041.*康乐路/) // where an embroiderer is reached
  expect(await known(accountant)).toMatch(/440106199003070028.*3602000100200300401/)
})

test('who approves is chosen among the company’s own people, roles also go to those of its factories', async () => {
  const offered = async (memberId: number, selectId: string = approverPicker) => {
    as(memberId)
    return (await userDisplayGet({ selectId, type: 2 }))!.split(',').map(Number)
  }
  const people = await offered(administrator)
  expect(people).toContain(keeper)
  expect(people).not.toContain(factory)
  expect(await offered(administrator, holderPicker)).toContain(factory)
  // `sort()` without a comparison orders numbers as text, and the expected ids must stand in that
  // order.
  expect((await offered(factory)).sort()).toEqual([factory, otherAdministrator])
  expect((await userList()).commonUserVoList.map(({ id }) => id)).toEqual([factory, otherAdministrator])

  as(administrator)
  // Takes an application that waits for the administrator right now, so that the refusals below
  // come from the person chosen and not from a missing turn.
  const { id: reimbursementId, at } = applications.find((each) => !!each.at?.people.includes(administrator))!
  const place = { processId: processIdOf({ id: reimbursementId }), nodeId: at!.nodeId, sort: '' }
  const action = { ...place, reimbursementId, templateId: '', version: '', transferUser: String(factory) }
  await expect(transferUser(action)).rejects.toBe('只能选择本单位的人员')
  await expect(transferUser({ ...action, transferUser: String(cancelled) })).rejects.toMatch('已离职')
})

const titlesFor = async (memberId: number) => {
  as(memberId)
  return (await handleList({ currentPage: 1, pageSize: 50, status: 0 })).map(({ title }) => title)
}

test('whoever comes next hears of it, and finds what it is about', async () => {
  const lack = oneOf(applicationType.material)
  // Decides as the first person of the current step until no step is left, since the keeper's
  // message belongs to the finished process.
  while (lack.at) decide(lack, lack.at, lack.at.people[0], 0)
  expect(await titlesFor(keeper)).toContainEqual(expect.stringMatching('工厂补料申请已通过，请出库'))
  // `titlesFor` has left the keeper as the caller, so this is his list.
  const found = await reimbursementAboutMeList({ currentPage: 1, pageSize: 50 })
  expect(found.map(({ id }) => id)).toContain(lack.id)

  as(inspector)
  await stockLossAdd({ orderId: 'CG1004', details: '[]', followUserId: merchandiser } as never)
  expect(await titlesFor(merchandiser)).toContain('跟进丢件')
  as(inspector)
  // Relies on the list beginning with the newest loss, the one just added.
  const [{ id }] = await stockLossList({ currentPage: 1, pageSize: 1 })
  await stockLossChangeStatus({ ids: String(id), status: 3 })
  expect(await titlesFor(merchandiser)).not.toContain('跟进丢件')
  // Sent as the merchandiser, whom `titlesFor` chose last. Status 3 took the to-do away, and going
  // back to 2 must bring it up again.
  await stockLossChangeStatus({ ids: String(id), status: 2 })
  expect(await titlesFor(merchandiser)).toContain('跟进丢件')
  as(worker)
  await expect(stockLossDelete({ ids: '1' })).rejects.toBe(noRight)
})
