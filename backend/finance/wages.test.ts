/*
 * Plays wage settlements for one worker through the api calls, from looking up registered pieces
 * to filing, decision, payment and revocation. The helpers find the open registers, file them as a
 * single settlement line and approve the result; the tests then compare settled with registered
 * quantities. All of them work on the backend's shared records and on one current person, and both
 * are set anew before each test. A test that switches the person has to switch back itself before
 * a step that needs the other one.
 */
import { beforeEach, expect, test } from 'vitest'
import { reimbursementCreate, tailRegisterStat, tailRegisterSum } from '@/api/approvals/applicationApi'
import { generateRequestPayBill } from '@/api/approvals/reviewApi'
import { checkFinanceBill, confirmPayFinanceBill } from '@/api/finance/financeApi'
import { cancelReimbursement, pay, relaunch } from '@/api/finance/reimbursementApi'
import { reimbursementBatchReview } from '@/api/people/userApi'
import { addProductionRegister, updataProductionRegister } from '@/api/production/productionApi'
import { applicationType } from '@/domain/approvals/application'
import { idsOf, verdict } from '@/domain/approvals/process'
import { sumBy } from '@/domain/arithmetic'
import { blankSettlementLine, byPiece } from '@/domain/finance/wages'
import { as } from '../../tests/member'
import '../all'
import { applications, billOf, processIdOf, type StoredApplication } from '../approvals/applications'
import { decide } from '../approvals/process'
import { templates } from '../approvals/templates'
import { toDos } from '../approvals/toDos'
import { memberIds } from '../people/accounts'
import { feiSteps } from '../production/pieceWork/feiSteps'
import { registers } from '../production/pieceWork/registers'
import { addRegister } from '../production/pieceWork/shares'
import { startAfresh } from '../records'
import { day } from '../time'

const { administrator, worker, office } = memberIds
const sought = { userIds: worker, startTime: day(-1), endTime: day(), orderId: '' }

beforeEach(() => {
  startAfresh()
  as(administrator)
})

function approve(application: StoredApplication) {
  // The 0 agrees in the name of the first person of the current step. The loop ends because each
  // decision moves the application on, until no step is left in at.
  while (application.at) decide(application, application.at, application.at.people[0], 0)
}

/** The work that is still to be settled. */
async function openWork(asked = sought) {
  // Settled rows yield an empty list and vanish, the others leave their ids, joined like "3,5";
  // with nothing open the text is empty. Just one page of 99 rows is read, so further rows would
  // be missed.
  const works = await tailRegisterStat({ ...asked, currentPage: 1, pageSize: 99 })
  return works.flatMap(({ isSettled, registerId }) => (isSettled ? [] : registerId!)).join()
}

/** All work that is still open on these days, unless other registers are named. */
async function settle(oldId: number | '' = '', settlementPrice = '2', given?: string, typed?: number) {
  // Only a missing given looks the work up; an empty text stands for a settlement without
  // registers.
  const registerIds = given ?? (await openWork())
  const pieces = sumBy(idsOf(registerIds), (id) => registers.get(id).quantity)
  // typed goes before the counted pieces, so that a test can claim a wrong number; a count of 0
  // becomes 1.
  const line = {
    ...blankSettlementLine,
    registerIds,
    settlementNumber: String(typed ?? (pieces || 1)),
    settlementPrice,
  }
  await reimbursementCreate({
    type: applicationType.wages,
    employUserId: worker,
    idNo: '440106199003070028',
    phone: '13800000002',
    employOrganId: 4,
    salarySettlementType: 1,
    salaryCalculateType: byPiece,
    payee: '李秀英',
    bank: '建设银行',
    account: '6217',
    details: JSON.stringify([line]),
    templateId: templates.find(({ type }) => type === applicationType.wages)!.id,
    version: '1',
    sendMessage: 0,
    img: '',
    wfExamineVos: '[]',
    oldId,
  })
  return applications.all()[0]
}

const settledPieces = async () => (await tailRegisterSum(sought)).settledQuantity

test('pieces are settled while an application for them runs, and for good once it is paid', async () => {
  const { totalQuantity } = await tailRegisterSum(sought)
  expect(totalQuantity).toBeGreaterThan(0)
  expect(await settledPieces()).toBe(0)
  const refused = await settle()
  expect(await settledPieces()).toBe(totalQuantity)
  expect((await tailRegisterStat({ ...sought, currentPage: 1, pageSize: 10 })).every((row) => row.isSettled)).toBe(true)
  // A refusal frees the pieces, which is why the same work can be filed again below.
  decide(refused, refused.at!, office, 2)
  expect(await settledPieces()).toBe(0)
  as(office)
  const paid = await settle()
  decide(paid, paid.at!, office, 0)
  as(administrator)
  await pay({ processId: processIdOf(paid) })
  // The wages are paid by now, so even a decision of 2, which freed the pieces above, leaves them
  // settled.
  decide(paid, paid.at!, administrator, 2)
  expect(await settledPieces()).toBe(totalQuantity)
})

test('nobody settles the same work twice, whatever he calls it', async () => {
  const all = await openWork()
  const { totalQuantity } = await tailRegisterSum(sought)
  const [one] = all.split(',')
  // Naming a register twice within one line is refused too, although nothing has been settled yet.
  await expect(settle('', '2', `${one},${one}`)).rejects.toMatch(/尾部登记已结算，请重新查询/)
  await settle('', '2', one)
  await expect(settle('', '2', all)).rejects.toMatch(/件尾部登记已结算，请重新查询/)
  // openWork now leaves out the first register, so the rest goes through with one id fewer.
  const rest = await settle()
  expect(rest.fields.settlementList[0].registerIds.split(',')).toHaveLength(all.split(',').length - 1)
  expect(await settledPieces()).toBe(totalQuantity)
})

test('registered work is settled as a whole, so that nothing of it is left unpaid', async () => {
  const registerIds = await openWork()
  const { totalQuantity } = await tailRegisterSum(sought)
  // One piece too few is refused just like ten times too many, and the refused filings leave
  // nothing settled.
  for (const typed of [totalQuantity - 1, totalQuantity * 10])
    await expect(settle('', '2', registerIds, typed)).rejects.toMatch('件数与尾部登记的')
  expect(await settledPieces()).toBe(0)
})

test('nobody is paid for work that was taken back after it was looked up, filed or paid', async () => {
  const days = { ...sought, startTime: day(-9), endTime: day(-1) }
  const registerIds = await openWork(days)
  const { totalQuantity } = await tailRegisterSum(days)
  const share = feiSteps.get(registers.get(idsOf(registerIds)[0]).feiStepId)
  const filed = await settle('', '2', registerIds)
  // The piece taken back is a register of its own with the quantity -1. The ids looked up earlier
  // do not contain it, so their sum is now one more than what the backend counts.
  addRegister(share, { quantity: -1 })
  const changed = `件数与尾部登记的${totalQuantity - 1}件不一致`
  as(office)
  const agreed = { examineResult: verdict.agreed, opinion: '', img: '' }
  await expect(reimbursementBatchReview({ ...agreed, processIds: String(processIdOf(filed)) })).rejects.toMatch(changed)
  as(administrator)
  await cancelReimbursement({ id: filed.id })
  await expect(settle('', '2', registerIds)).rejects.toMatch(changed)
  expect((await tailRegisterSum(days)).totalQuantity).toBe(totalQuantity - 1)
  await settle('', '2', await openWork(days))

  await settle()
  // 18 pieces are taken back five days ago and 20 are added now. The earlier days then show 0 open
  // pieces, not -18, because the minus is set against the recent days: 20 - 18 = 2.
  addRegister(share, { quantity: -18 }).createTime = `${day(-5)} 18:00:00`
  addRegister(share, { quantity: 20 })
  const open = async (startTime: string, endTime: string) => {
    const sum = await tailRegisterSum({ ...sought, startTime, endTime })
    return sum.totalQuantity - sum.settledQuantity!
  }
  expect([await open(day(-9), day(-2)), await open(day(-1), day())]).toEqual([0, 2])
  await settle()
  expect(await open(day(-9), day())).toBe(0)
})

test('nobody pays for pieces that were taken back since, until the next settlement takes them off', async () => {
  const approved = await settle()
  approve(approved)
  const processId = processIdOf(approved)
  const [registerId] = idsOf(approved.fields.settlementList[0].registerIds)
  const share = feiSteps.get(registers.get(registerId).feiStepId)
  const takeBack = () => {
    addRegister(share, { quantity: -2 })
    as(office)
  }
  const settleMore = async () => {
    // The 5 new pieces are settled together with the 2 taken back, so 3 pieces at a price of 2
    // make 6. The last round comes to the same: 4 taken back and 2 added leave 2 to take off.
    addRegister(share, { quantity: 5 })
    as(administrator)
    expect((await settle()).fields.totalAmount).toBe(6)
    as(office)
  }
  const submit = () => generateRequestPayBill({ processId })
  takeBack()
  await expect(submit()).rejects.toMatch('请在待办中拒绝付款')
  await expect(pay({ processId })).rejects.toMatch('请在待办中拒绝付款')
  await settleMore()
  await submit()

  const { id } = billOf(approved)!
  await checkFinanceBill({ ids: id, examineStatus: 1 })
  const payment = { payUserName: '锦云', payAccount: '1', receiverName: '', receiverAccount: '', actualAmount: 1 }
  const confirm = () => confirmPayFinanceBill({ ...payment, id, payStatus: 1 })
  takeBack()
  // There is a bill by now, so the refusal asks for it to be voided before the payment is refused.
  await expect(confirm()).rejects.toMatch('请先作废单据，再在待办中拒绝付款')
  await settleMore()
  await confirm()

  const told = () =>
    toDos.all((each) => each.title.includes('已付工资') && !each.status).map(({ content1 }) => content1)
  takeBack()
  expect(told()).toEqual(['李秀英 2件'])
  // The open to-do now speaks of 4 pieces; there is no second one beside it.
  takeBack()
  expect(told()).toEqual(['李秀英 4件'])
  addRegister(share, { quantity: 2 })
  // This settlement takes off the last 2 overpaid pieces, and with them the open to-do goes.
  await settleMore()
  expect(told()).toEqual([])
})

test('what is typed in for a settled day is still to be paid; what was settled stays as it was', async () => {
  const { totalQuantity } = await tailRegisterSum(sought)
  await settle()
  const entry = {
    registerUser: worker,
    skuId: 1,
    name: '整烫',
    type: 2,
    price: '0.3',
    qualifiedQuantity: '10',
    receiveTime: `${day(-1)} 08:00:00`,
    registerTime: `${day(-1)} 09:00:00`,
  }
  await addProductionRegister(entry)
  const sum = { totalQuantity: totalQuantity + 10, settledQuantity: totalQuantity }
  expect(await tailRegisterSum(sought)).toMatchObject(sum)
  // Number works only while exactly one register is open; several joined ids would give NaN.
  const registerId = Number(await openWork())
  await settle()
  const change = updataProductionRegister({ ...entry, qualifiedQuantity: '30', registerId })
  await expect(change).rejects.toMatch(/已结算工资，不能修改/)
})

test('finance pays whole cents', async () => {
  // No registers, and one piece typed in: 1 × 3.335 is 3.335, and the bill carries 3.34.
  const wages = await settle('', '3.335', '', 1)
  approve(wages)
  await generateRequestPayBill({ processId: processIdOf(wages) })
  expect(billOf(wages)!.amount).toBe(3.34)
})

test('a revoked settlement is started again once', async () => {
  const { id } = await settle()
  await cancelReimbursement({ id })
  await settle(id)
  // The settlement above has used up the id, so neither filing with it nor relaunch works again.
  await expect(settle(id)).rejects.toBe('该申请已重新发起')
  await expect(relaunch({ id })).rejects.toBe('该申请已重新发起')
})
