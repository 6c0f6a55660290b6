/*
 * Follows bills through review, payment, taking back and voiding, and checks what each step does
 * to the things a bill pays for: orders, extra fees, stock and applications. The tests work the
 * finance page or call its API, while they read and change the data of the backend directly. Such
 * a direct change plays the colleague who acts while the page still shows the old state. Where a
 * test does this, the order matters: the page must have read the old values before they are
 * changed.
 */
import { expect, test } from 'vitest'
import { getBilledInfo } from '@/api/approvals/applicationApi'
import { generateRequestPayBill } from '@/api/approvals/reviewApi'
import { confirmPayFinanceBill, disable, financeList, rollbackCheckFinanceBill } from '@/api/finance/financeApi'
import { goodsStockDetailDelete } from '@/api/warehouse/stockApi'
import { free } from '@/api/finance/reimbursementApi'
import { cancelFinanceExamine, extraFeeDelete } from '@/api/production/productionApi'
import { applicationStatus } from '@/domain/approvals/application'
import { sumBy } from '@/domain/arithmetic'
import { accountOwner, byDefault } from '@/domain/people/payeeAccount'
import { applications, billOf, isPaid, processIdOf } from '../../../backend/approvals/applications'
import { billed, financeBills, linesOfBill, paidQuantity } from '../../../backend/finance/bills'
import { addFirstAccount } from '../../../backend/partners/partnerAccounts'
import { suppliers } from '../../../backend/partners/suppliers'
import { payeeAccounts } from '../../../backend/people/payeeAccounts'
import { extraFees } from '../../../backend/production/orders/extraFees'
import { recordedPrices } from '../../../backend/production/puttingOut/recordedPrices'
import { purchaseRecords } from '../../../backend/warehouse/purchases/purchases'
import { bookings } from '../../../backend/warehouse/stock/stock'
import { cardOf, fill, front, openApp, pick, press, reply, says } from '../../../tests/app'

const page = 'pages/finance/finance'
/**
 * The name must match exactly, as a plain string would also find buttons that merely contain it.
 */
const inCard = (text: string, button: string) => cardOf(text).getByRole('button', { name: button, exact: true }).click()

test('a bill is reviewed, paid to the one it names, and what it pays for says so at once; it can all be taken back', async () => {
  const bill = financeBills.find(({ factoryId }) => !!factoryId)!
  const lines = linesOfBill(bill.id)
  // One line of each kind is taken from the bill: the order line with all its fields, and of the
  // fee line just the id of the extra fee it pays for.
  const [order, { refId }] = [billed.order, billed.fee].map((kind) => lines.find((line) => line.kind === kind)!)
  const { orderId, factoryId } = bill
  // Asks what has been paid for this sku of the order at this factory, as the application pages
  // would see it, apart from the count kept by the line itself.
  const settled = async () =>
    (await getBilledInfo({ skuId: order.skuId!, orderId, factoryId: factoryId! }))?.payQuantity
  await openApp(page, {}, 'accountant')
  await inCard(bill.num, '确认支付')
  await expect.element(front.getByLabelText('收款方名称')).toHaveValue('佛山远山制衣有限公司')
  await expect.element(front.getByLabelText('付款方名称')).not.toHaveValue('')
  await fill('实际支付金额', '')
  await press('确定')
  await says('请输入实际支付金额')
  // A tenth of the 2016 that is due, as from a slipped decimal point. The form asks about the
  // difference, and cancelling leaves it open with the bill unpaid.
  await fill('实际支付金额', '201.6')
  await press('确定')
  await reply(/实际支付金额和支付金额不一致/, '取消')
  const account = payeeAccounts.find(
    ({ type, refId, isDefault }) => type === accountOwner.factory && refId === factoryId && isDefault === byDefault.yes,
  )!
  const { payAccount } = account
  // The factory's default account changes while the form is open, so the payment must stop and
  // ask. The old number is put back below, so that the next attempts get past this check.
  account.payAccount = '6228'
  await press('确定')
  await reply(/收款账户已变更/, '取消')
  account.payAccount = payAccount
  await fill('实际支付金额', '2016')
  bill.payStatus = 1 // by a colleague
  await press('确定')
  await says('该单据已支付或已作废，请核对')
  // Open again, so that the same form can now go through.
  bill.payStatus = 0
  await press('确定')
  await says('确认支付成功')
  expect(bill).toMatchObject({ payStatus: 1, actualAmount: 2016 })
  // The payment must reach both kinds of line: the fee is marked as paid and the order line counts
  // its 52 pieces.
  expect([extraFees.get(refId).paid, paidQuantity(order.kind, order.refId)]).toEqual([true, 52])
  expect(await settled()).toBe(order.quantity)

  // The steps can only be undone in reverse: while the bill is paid its review stands, so the
  // payment has to be taken back first.
  await inCard(bill.num, '取消生效')
  await says('已支付不能审核生效')
  await inCard(bill.num, '取消支付')
  await says('取消支付成功')
  expect([extraFees.get(refId).paid, paidQuantity(order.kind, order.refId)]).toEqual([false, 0])
  expect(await settled()).toBe(0)
})

test('a payment that is taken back is due at the price that holds by then, and reviewed again', async () => {
  const bill = financeBills.find(({ factoryId }) => !!factoryId)!
  const work = linesOfBill(bill.id).filter(({ kind }) => kind === billed.order)
  const price = recordedPrices.find(({ orderId }) => orderId === work[0].refId)!
  await openApp(page, {}, 'accountant')
  bill.payStatus = 1
  const { amount } = bill
  // Lowered by one after the amount has been noted, so that the bill still carries the old price
  // when its payment is taken back.
  price.price--
  await inCard(bill.num, '取消支付')
  await says('取消支付成功')
  await expect.element(cardOf(bill.num)).toHaveTextContent('待审核')
  // One less for each piece: order lines of 30 and 22 pieces would bring the amount down by 52.
  // Fee lines are left out of the sum, since they don't hang on this price.
  expect(bill.amount).toBe(amount - sumBy(work, 'quantity'))
})

test('who reviews a bill or takes its payment back sees first what colleagues have changed since', async () => {
  const bill = financeBills.find((each) => each.examineStatus === 0 && each.payStatus === 0)!
  await openApp(page, {}, 'accountant')
  const { amount } = bill
  // Makes sure that the page has read the old amount. Without this wait it might load the raised
  // one and find nothing changed.
  await expect.element(cardOf(bill.num)).toHaveTextContent(`${amount}`)
  bill.amount++
  await inCard(bill.num, '审核生效')
  await reply(/内容已变更/, '取消')
  // Cancelling the question leaves the bill unreviewed, yet the card already shows the new amount.
  await expect.element(cardOf(bill.num)).toHaveTextContent(`${amount + 1}`)
  expect(bill.examineStatus).toBe(0)

  Object.assign(bill, { examineStatus: 1, payStatus: 1, actualAmount: 54 })
  await openApp(page, {}, 'accountant')
  // The same wait as above, now for the amount actually paid.
  await expect.element(cardOf(bill.num)).toHaveTextContent('54')
  bill.actualAmount = 540
  await inCard(bill.num, '取消支付')
  // Here there is no question to answer: the payment stays as it is, and the card is brought up to
  // date for another try.
  await says('数据刚才有变化，请核对后重试')
  await expect.element(cardOf(bill.num)).toHaveTextContent('540')
  expect(bill.payStatus).toBe(1)
})

test('a fee that stands on a bill is neither changed nor deleted until the bill is void', async () => {
  const bill = financeBills.find(({ factoryId }) => !!factoryId)!
  const { refId } = linesOfBill(bill.id).find(({ kind }) => kind === billed.fee)!
  await openApp(page, {}, 'administrator')
  for (const change of [extraFeeDelete({ ids: refId }), cancelFinanceExamine({ extraFeeId: refId })])
    await expect(change).rejects.toBe('该费用已开财务单据，请先作废该单据')
  // The review is withdrawn and the bill voided; after that the very call that was refused above
  // goes through.
  await rollbackCheckFinanceBill({ ids: bill.id, examineStatus: 0 })
  await disable({ id: bill.id })
  await cancelFinanceExamine({ extraFeeId: refId })
  expect(extraFees.get(refId).financeExamined).toBe(false)
})

test('what is on a bill is not taken out of stock again until the bill is void', async () => {
  const bill = financeBills.find(({ num }) => num === 'CW000001')!
  const [{ refId }] = linesOfBill(bill.id)
  // A booking belongs to the line if its purchase record points to the same detail. Bookings
  // without a purchase record get 0 and drop out before the record is looked up.
  const isOfLine = ({ purchaseRecordId = 0 }) =>
    !!purchaseRecordId && purchaseRecords.get(purchaseRecordId).detailId === refId
  const receipt = bookings.find(isOfLine)!
  await openApp(page, {}, 'administrator')
  await expect(goodsStockDetailDelete({ id: receipt.id })).rejects.toMatch(/CW000001/)
  // The refusal must also have left the booking as it was, with its quantity still in stock.
  expect(bookings.find(isOfLine)!.changes[0].quantity).toBeGreaterThan(0)
  Object.assign(bill, { isVoid: true, payStatus: 0 })
  // Needs no expectation of its own: a refusal would reject and fail the test.
  await goodsStockDetailDelete({ id: receipt.id })
})

test('of two suppliers with one name, neither is paid unasked', async () => {
  const bill = financeBills.find((each) => !!each.supplierId && each.examineStatus === 1 && each.payStatus === 0)!
  // The second supplier takes over the fields of the first, name included, and gets an account of
  // its own, so that the name alone leads to two possible payees.
  const twin = suppliers.add(suppliers.get(bill.supplierId!))
  addFirstAccount(accountOwner.supplier, twin.id, { bank: '工行', accountName: '他人', bankAccount: '6222' })
  await openApp(page)
  await inCard(bill.num, '确认支付')
  await says(/有多家供应商/)
  // The receiver stays empty rather than being filled with the first match, so somebody has to
  // choose.
  await expect.element(front.getByLabelText('收款方名称')).toHaveValue('')
})

test('an unreviewed bill is not paid; a void one is gone', async () => {
  const bill = financeBills.find(({ examineStatus }) => examineStatus === 0)!
  const payment = { payUserName: '锦云', payAccount: '1', receiverName: '', receiverAccount: '', actualAmount: 1 }
  await openApp(page, {}, 'accountant')
  await expect(confirmPayFinanceBill({ ...payment, id: bill.id, payStatus: 1 })).rejects.toBe('该单据未审核，不能支付')
  await pick('审核状态', '待审核')
  await inCard(bill.num, '审核生效')
  await says('审核成功')
  // The list is filtered by review status and a bill leaves it when that changes, so the filter
  // has to follow before the card can be found again.
  await pick('审核状态', '已审核')
  await inCard(bill.num, '取消生效')
  await says('取消审核成功')
  await pick('审核状态', '待审核')
  await inCard(bill.num, '作废')
  await reply('确认删除该数据?', '删除')
  await says('删除成功')
  // Asked for without a status, so that the bill can't be missing merely because of a filter.
  expect(
    (await financeList({ examineStatus: '', payStatus: '', currentPage: 1, pageSize: 50 })).data,
  ).not.toContainEqual(expect.objectContaining({ id: bill.id }))
})

test('an approved application that finance pays is paid on the phone of whoever filed it', async () => {
  await openApp(page, {}, 'administrator')
  // Approved, not yet paid, without a bill and with a payee named: all four are needed for a bill
  // that finance can still make and pay.
  const application = applications.find(
    (each) => each.status === applicationStatus.approved && !isPaid(each) && !billOf(each) && !!each.fields.payee,
  )
  await generateRequestPayBill({ processId: processIdOf(application!) })
  const bill = billOf(application!)!
  // Once the bill exists, the application can no longer be released from payment.
  await expect(free({ processId: processIdOf(application!) })).rejects.toBe('该申请已提交付款')
  await openApp(page, {}, 'administrator')
  await inCard(bill.num, '审核生效')
  await says('审核成功')
  await inCard(bill.num, '确认支付')
  // Nothing is typed in: the form must come filled in well enough to be confirmed as it stands.
  await press('确定')
  await says('确认支付成功')
  // The application takes over the payment time of the bill, so the two must be equal and not just
  // both set.
  expect([isPaid(application!), application!.actualPayTime]).toEqual([true, bill.payTime])
})
