/*
 * Follows requests for money through the backend by calling the same API functions as the client,
 * from filing over review, bill and payment to refusal and a new claim. The caller is whoever as()
 * named last, so the order of as() and the calls after it decides which rights are tested.
 * fileMoney files and hands back the stored application, approve takes it through its remaining
 * steps, and decide refuses or passes a single one. Several tests change stored records directly
 * to reach a state quickly.
 */
import { beforeEach, expect, test } from 'vitest'
import { generateRequestPayBill, reviewedList, savePayAccount, updateBrand } from '@/api/approvals/reviewApi'
import { checkFinanceBill, confirmPayFinanceBill, financeList, rollbackPayFinanceBill } from '@/api/finance/financeApi'
import {
  cancelReimbursement,
  createReimbursement,
  free,
  markAccountResubmit,
  pay,
  payeeRecordList,
  reimbursementList,
  relaunch,
  saveCheck,
} from '@/api/finance/reimbursementApi'
import { accountList, toDoBatchHandle } from '@/api/people/userApi'
import { linesText, type MoneyLine, type MoneyType } from '@/domain/approvals/kinds/moneyRequest'
import { billReview, payStatus } from '@/domain/finance/bill'
import { claimOf, entryStatus, isOpen } from '@/domain/finance/bookkeeping'
import { accountOwner, usable } from '@/domain/people/payeeAccount'
import { as } from '../../../tests/member'
import { files } from '../../files'
import { asListed, entries } from '../../finance/entries'
import { expenseClasses } from '../../finance/expenseClasses'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { accountsOf } from '../../people/payeeAccounts'
import { startAfresh } from '../../records'
import { day } from '../../time'
import { applications, billOf, processIdOf, type StoredApplication } from '../applications'
import { openWork } from '../approvedWork'
import { decide } from '../process'
import { nodesOf, templates } from '../templates'
import { openFollowUps, openReviews } from '../telling'
import { toDos } from '../toDos'
import { fileExpense } from './plainExpenses'

const { administrator, worker, office, merchandiser, accountant } = memberIds
// Records start anew and the administrator acts, so no test depends on one before it.
beforeEach(() => {
  startAfresh()
  as(administrator)
})

const classNamed = (name: string) => expenseClasses.find((each) => each.name === name)!.id

/**
 * Has no id, so the server takes it for a plain line without a bookkeeping entry. Lines made with
 * the same amount also share their day unless a test gives another.
 */
const line = (amount: string, more: Partial<MoneyLine> = {}): MoneyLine => ({
  consumeTime: '2026-12-01',
  commonCodeId: classNamed('快递费'),
  amount,
  detail: '',
  img: [],
  ...more,
})

/**
 * With oldId the request takes the place of a revoked one; without it, it is a new one.
 */
async function fileMoney(lines: MoneyLine[], { type = 0 as MoneyType, oldId = '' as number | '' } = {}) {
  await createReimbursement({
    type,
    oldId,
    payee: '周敏',
    bank: '招商银行',
    account: '6225',
    brandId: 1,
    belongTitle: '寄样衣',
    memo: '',
    img: '[]',
    attachment: '[]',
    details: linesText(type, lines),
    totalAmount: 1, // the server adds up by itself
    templateId: templates.find((each) => each.type === type)!.id,
    version: '1',
    sendMessage: 1,
    wfExamineVos: '[]',
  })
  // Relies on the newest application coming first.
  return applications.all()[0]
}

/**
 * The first person of each step passes it with 0, until no step is left. Elsewhere 2 refuses.
 */
function approve(application: StoredApplication) {
  while (application.at) decide(application, application.at, application.at.people[0], 0)
}

/**
 * Each call adds a new file. To claim the same receipt twice, a test has to keep the result and
 * pass it again.
 */
const receipt = () => {
  const { id, path } = files.add({ path: 'reimbursement/1.png', content: new File(['x'], '发票.png') })
  return [{ id, path, url: '' }]
}

test('sums are exact, whatever the phone says', async () => {
  expect((await fileMoney([line('655.56'), line('20.04')])).fields.totalAmount).toBe(675.6)
  // The refusal comes from faultsInMoney: readLines strips the minus before its own check, and a
  // negative total would be refused in other words.
  await expect(fileMoney([line('-5')])).rejects.toMatch('最多保留两位小数')
  // This class belongs to the other kind of request, so it doesn't fit type 0.
  await expect(fileMoney([line('5', { commonCodeId: classNamed('辅料款') })])).rejects.toBe('请选择类别')
})

test('a receipt is paid once, whether it is copied, started again or filed anew', async () => {
  const img = receipt()
  const first = await fileMoney([line('45', { img })])
  await expect(fileMoney([line('45', { img })])).rejects.toMatch('不能重复报销')
  // Only a revoked request can be started again, so this has to come before the filing with oldId.
  await cancelReimbursement({ id: first.id })
  // The same receipt passes now, because the request that held it is revoked. From here on its
  // place is taken, which blocks both ways of starting it again.
  await fileMoney([line('45', { img })], { oldId: first.id })
  await expect(relaunch({ id: first.id })).rejects.toBe('该申请已重新发起')
  await expect(fileMoney([line('45')], { oldId: first.id })).rejects.toBe('该申请已重新发起')
})

test('a request stays its applicant’s when somebody else starts it again', async () => {
  as(accountant)
  const own = await fileMoney([line('45')])
  await cancelReimbursement({ id: own.id })
  as(merchandiser)
  // Any refusal will do here; the point is that the merchandiser can't take over the accountant's
  // request.
  await expect(fileMoney([line('45')], { oldId: own.id })).rejects.toBeTruthy()
  as(administrator)
  // The administrator files, but the application still belongs to the accountant. Both later
  // checks rest on that: the accountant is told of the cancelling, and may not pay it.
  const again = await fileMoney([line('45')], { oldId: own.id })
  await cancelReimbursement({ id: again.id })
  expect(toDos.all()[0]).toMatchObject({ toUserId: accountant, title: expect.stringContaining('已被周敏撤销') })
  await relaunch({ id: again.id })
  approve(again)
  as(accountant)
  await expect(pay({ processId: processIdOf(again) })).rejects.toBe('不能支付自己的申请')
})

test('a plain expense goes to an account that can be used, and waits for one', () => {
  const fields = { type: '停车费', amount: '12.5', detail: '', img: '' }
  const nodes = nodesOf(templates.find(({ type }) => type === 0)!)
  // The expense needs a reviewer for each step of the template; office gets them all.
  const wfExamineVos = JSON.stringify(nodes.map(({ nodeId }) => ({ nodeId, examineUserId: office })))
  const file = () => fileExpense({ ...fields, wfExamineVos }, acting(administrator))
  const own = accountsOf(accountOwner.person, administrator).filter(({ isEnable }) => isEnable === usable.yes)
  file()
  // The first usable account is taken without being asked for.
  expect(applications.all()[0].fields.account).toBe(own[0].payAccount)
  // Switches off the stored accounts themselves, so the same filing now finds none and throws.
  own.forEach((each) => (each.isEnable = usable.no))
  expect(file).toThrow('请先添加可用的收款账户')
})

/** The line that claims it. */
function openEntry() {
  // Takes the first entry of the administrator that is still open. The number that claimOf gives
  // as id moves to entryId, the name it also has in a stored line.
  const own = entries.all(({ memberId }) => memberId === administrator).map(asListed)
  const { id: entryId, ...entry } = claimOf(own.find(isOpen)!)
  return { ...entry, entryId }
}

test('nobody reads on that a request was refused that he has mended and filed anew', async () => {
  const refused = await fileMoney([line('50')])
  // Refused at the first step, which leaves its applicant one follow-up.
  decide(refused, refused.at!, office, 2)
  await fileMoney([line('50', { consumeTime: '2026-12-02' })])
  await fileMoney([line('45')])
  // Neither request ended it: the first has the amount but another day, the second the day but 45
  // instead of 50.
  expect(openFollowUps(refused)).toHaveLength(1)
  // Day and amount both agree now. The added receipt doesn't stand in the way, as it may be just
  // what was mended.
  await fileMoney([line('50', { img: receipt() })])
  expect(openFollowUps(refused)).toEqual([])
})

test('an entry of the book is claimed once, for what it is worth, and again once that was refused', async () => {
  const claimed = openEntry()
  // The entry fixes the amount, so a line that names it with 1 is refused.
  await expect(fileMoney([{ ...claimed, amount: 1 }])).rejects.toMatch('记账金额已变更')
  // The same entry twice within one request is refused in other words than one that another
  // request holds.
  await expect(fileMoney([claimed, claimed])).rejects.toBe('同一笔记账只能报销一次')
  const refused = await fileMoney([claimed])
  await expect(fileMoney([claimed])).rejects.toMatch('不能重复报销')
  // The refusal lets go of the entry, so the same line passes below and ends the follow-up.
  decide(refused, refused.at!, office, 2)
  expect(openFollowUps(refused)).toHaveLength(1)
  await fileMoney([claimed])
  expect(openFollowUps(refused)).toEqual([])
  as(merchandiser)
  // An entry of somebody else is answered as if it didn't exist.
  await expect(fileMoney([claimed])).rejects.toBe('数据不存在')
})

test('a line that is refused at the second look is not paid, and its entry can be claimed again', async () => {
  const claimed = openEntry()
  const claim = await fileMoney([claimed, line('20.04')])
  // The stored line is needed here, since saveCheck finds lines by the id given at filing.
  const [refused] = claim.fields.detail
  const detail = JSON.stringify([{ ...refused, checkStatus: 2 }])
  as(office)
  await saveCheck({ detail, isSendMessage: 1 })
  // The reviewer's text is renewed by the check. Without the refused line, 20.04 stands there
  // twice: as the total and as the one line left.
  expect(openReviews(claim)[0].content1).toMatch(/￥20.04.*￥20.04$/)
  approve(claim)
  // Lines can be checked only during review, and approve has ended it.
  await expect(saveCheck({ detail })).rejects.toBe('该申请已审批结束')
  await generateRequestPayBill({ processId: processIdOf(claim) })
  // The bill takes the total after the refusal, not the one first filed.
  expect([claim.fields.totalAmount, billOf(claim)!.amount]).toEqual([20.04, 20.04])

  as(administrator)
  // Reads the entry anew each time, as its status follows what happens to the request.
  const statusNow = () => asListed(entries.get(claimed.entryId)).status
  expect(statusNow()).toBe(entryStatus.refused)
  // The request itself was approved; only this line was refused, and that is enough to free its
  // entry.
  await markAccountResubmit({ ids: String(claimed.entryId) })
  await fileMoney([claimed])
  expect(statusNow()).toBe(entryStatus.claimed)
})

test('the accountant submits what was approved, and has a to-do until it is paid', async () => {
  const claim = await fileMoney([openEntry()])
  approve(claim)
  const processId = processIdOf(claim)
  // Counts the accountant's open work on this request, so that it can be compared before and after
  // payment.
  const waits = () => openWork(claim).filter(({ toUserId }) => toUserId === accountant).length
  const statusNow = () => asListed(entries.get(claim.fields.detail[0].entryId)).status
  as(accountant)
  const reviewed = await reviewedList({ currentPage: 1, pageSize: 50 } as Parameters<typeof reviewedList>[0])
  expect(reviewed.map(({ processId }) => processId)).toContain(processId)
  await generateRequestPayBill({ processId })
  // Submitting the bill doesn't end the work: the money is still owed.
  expect([waits(), statusNow()]).toEqual([1, entryStatus.claimed])

  const bill = billOf(claim)!
  // Set directly in place of a call to checkFinanceBill.
  bill.examineStatus = billReview.reviewed
  const payment = {
    payUserName: '锦云',
    payAccount: '1',
    receiverName: '',
    receiverAccount: '',
    actualAmount: bill.amount,
  }
  await confirmPayFinanceBill({ ...payment, id: bill.id, payStatus: payStatus.paid })
  expect([waits(), statusNow()]).toEqual([0, entryStatus.reimbursed])
  await rollbackPayFinanceBill({ id: bill.id })
  // Taking the payment back undoes both effects: the work is open again and the entry is claimed,
  // no longer reimbursed.
  expect([waits(), statusNow()]).toEqual([1, entryStatus.claimed])
})

test('whom and from where a bill is paid is known by its payment, and is due again once that is taken back', async () => {
  const claim = await fileMoney([line('45')])
  approve(claim)
  await generateRequestPayBill({ processId: processIdOf(claim) })
  const { id } = billOf(claim)!
  as(accountant)
  await checkFinanceBill({ ids: id, examineStatus: billReview.reviewed })
  // Two accounts are needed: one is planned for the request, the other is what the money really
  // comes from.
  const [chosen, used] = await accountList({ currentPage: 1, pageSize: 10 })
  as(administrator)
  await savePayAccount({ id: claim.id, payAccountId: chosen.id })
  as(accountant)
  const unfiltered = { examineStatus: '', payStatus: '', currentPage: 1, pageSize: 50 }
  const told = async () => (await financeList(unfiltered)).data.find((bill) => bill.id === id)
  // Before payment, the receiver is the payee of the request and the account is the planned one.
  const due = { receiverName: '周敏', receiverAccount: '6225', payAccountId: chosen.id }
  expect(await told()).toMatchObject(due)
  const typed = { payUserName: used.payUserName, payAccount: used.payAccount, actualAmount: 45 }
  // Names the paying account by its holder and number only; the list below has to give back its
  // id.
  await confirmPayFinanceBill({ ...typed, id, receiverName: '周民', receiverAccount: '9', payStatus: payStatus.paid })
  expect(await told()).toMatchObject({ receiverName: '周民', receiverAccount: '9', payAccountId: used.id })
  await rollbackPayFinanceBill({ id })
  // The details typed at payment go with it, and those of the request show again.
  expect(await told()).toMatchObject(due)
})

test('money that has been paid is neither paid again nor taken back', async () => {
  as(office)
  const paid = await fileMoney([line('45')])
  // Passes the first step only; payment is possible before the review has ended.
  decide(paid, paid.at!, office, 0)
  as(administrator)
  await pay({ processId: processIdOf(paid) })
  as(office)
  await expect(cancelReimbursement({ id: paid.id })).rejects.toBe('该申请已支付，不能撤销')
  const [row] = (await reimbursementList({ ...anyMoney, isPay: 1 })).data
  expect(row).toMatchObject({ id: paid.id, isPay: 1 })

  const billed = await fileMoney([line('46')])
  approve(billed)
  as(administrator)
  const processId = processIdOf(billed)
  await generateRequestPayBill({ processId })
  // A submitted bill already stands for the payment, so paying directly as well is refused.
  await expect(pay({ processId })).rejects.toBe('该申请已提交付款')
  // The brand can still be changed while the bill is unpaid; once it is marked as paid below, no
  // longer.
  await updateBrand({ id: billed.id, brandId: 2 })
  billOf(billed)!.payStatus = payStatus.paid
  await expect(updateBrand({ id: billed.id, brandId: 1 })).rejects.toBe('该申请已付款，不能修改')
})

test('what finance applies for is paid by others who may', async () => {
  as(accountant)
  const own = await fileMoney([line('45')])
  approve(own)
  // The applicant may not pay his own request, so the work must go to others with the right.
  const told = openWork(own).map(({ toUserId }) => toUserId)
  expect(told).toContain(administrator)
  expect(told).not.toContain(accountant)
})

test('a request of which nothing is left needs no payment, and never comes to less', async () => {
  as(merchandiser)
  const claim = await fileMoney([line('45')])
  const income = await fileMoney([line('12'), line('30')])
  // Written into the stored line, since a plain line can't be filed with a minus. The request now
  // holds -12 and 30.
  income.fields.detail[0].amount = -12
  // Sends the stored line back with only its status changed.
  const reject = ({ fields }: typeof claim, place: number) =>
    saveCheck({ detail: JSON.stringify([{ ...fields.detail[place], checkStatus: 2 }]) })
  as(office)
  // Refusing the only line brings the total to 0, which is allowed.
  await reject(claim, 0)
  // Without the 30, -12 would be left.
  await expect(reject(income, 1)).rejects.toBe('总金额不能小于0')
  approve(claim)
  // On approval a total of 0 makes the request free of payment, so nobody gets work from it.
  expect([claim.isNeedPay, openWork(claim)]).toEqual([0, []])
})

test('a payment is found by its day, and the request tells the day and the account of its bill', async () => {
  as(merchandiser)
  const claim = await fileMoney([line('45')])
  approve(claim)
  as(accountant)
  await generateRequestPayBill({ processId: processIdOf(claim) })
  const { id } = billOf(claim)!
  await checkFinanceBill({ ids: id, examineStatus: billReview.reviewed })
  const [{ payUserName, payAccount, id: payer }] = await accountList({ currentPage: 1, pageSize: 10 })
  const payment = { payUserName, payAccount, receiverName: '', receiverAccount: '', actualAmount: 45 }
  await confirmPayFinanceBill({ ...payment, id, payStatus: payStatus.paid })
  // Start and end are the same day, so the request is found only if it was paid on that day.
  const paidOn = async (day: string) => {
    const sought = { payStartTime: day, payEndTime: day, currentPage: 1, pageSize: 50 }
    return (await reviewedList(sought as Parameters<typeof reviewedList>[0])).find((each) => each.id === claim.id)
  }
  expect(await paidOn(day())).toMatchObject({ accountSpeVo: { id: payer } })
  // The bill is already paid, so this call corrects the day of payment.
  const correct = (actualPayTime: string) => pay({ processId: processIdOf(claim), actualPayTime })
  await expect(correct(day(1))).rejects.toBe('支付时间不能晚于今天')
  await correct(day(-1))
  // The new day reaches the bill too, and a search for today no longer finds the request.
  expect([await paidOn(day()), billOf(claim)!.payTime]).toEqual([undefined, day(-1)])
})

test('whoever has paid a request that is refused gets the money back; then it can be claimed again', async () => {
  const img = receipt()
  as(merchandiser)
  const claim = await fileMoney([line('25', { img })])
  as(office)
  // Office pays while the review is still running; the administrator refuses afterwards, so money
  // is out for a refused request.
  await pay({ processId: processIdOf(claim) })
  decide(claim, claim.at!, office, 0)
  decide(claim, claim.at!, administrator, 2)
  const told = (memberId: number) =>
    toDos.find(({ toUserId, title }) => toUserId === memberId && /已支付的款项/.test(title))!
  as(merchandiser)
  // The applicant ticks off his own to-do, but that doesn't free the receipt: the next filing
  // still fails.
  await toDoBatchHandle({ ids: told(merchandiser).id })
  await expect(fileMoney([line('25', { img })])).rejects.toMatch('不能重复报销')
  as(office)
  // Only when the one who paid ticks off his does the receipt become free.
  await toDoBatchHandle({ ids: told(office).id })
  as(merchandiser)
  await fileMoney([line('25', { img })])
})

test('an application is paid by those who have a say in it, and never by its applicant', async () => {
  const own = await fileMoney([line('45')])
  await expect(pay({ processId: processIdOf(own) })).rejects.toBe('不能支付自己的申请')
  as(accountant)
  // The accountant is refused because the review hasn't come to him, not because the request is
  // his. After approve the same call passes.
  for (const act of [pay, free]) await expect(act({ processId: processIdOf(own) })).rejects.toBe('还没有轮到您审批')
  approve(own)
  await pay({ processId: processIdOf(own) })
})

/**
 * An empty value leaves its filter open, and display 0 asks for the caller's own requests. Tests
 * above can use it because their bodies run after the whole module has loaded.
 */
const anyMoney = {
  reimbursementType: 0 as const,
  code: '',
  belongTitle: '',
  type: '' as const,
  startTime: '',
  endTime: '',
  status: [],
  brandId: '',
  reimbursementDetail: '',
  payee: '',
  isPay: '' as const,
  userId: '',
  display: 0 as 0 | 1,
  minTotalAmount: '',
  maxTotalAmount: '',
  currentPage: 1,
  pageSize: 50,
}

test('nobody without the right sees what others are paid, or where', async () => {
  await fileMoney([line('45')])
  as(worker)
  // Without display the worker gets an empty list, not a refusal, as he has filed nothing.
  expect((await reimbursementList(anyMoney)).data).toEqual([])
  await expect(reimbursementList({ ...anyMoney, display: 1 })).rejects.toBe('您没有此操作的权限')
  await expect(payeeRecordList({ userId: merchandiser })).rejects.toBe('您没有此操作的权限')
  // His own payees may be asked for without a right, but the account of the administrator's
  // request isn't among them.
  expect(await payeeRecordList()).not.toContainEqual(expect.objectContaining({ account: '6225' }))
})
