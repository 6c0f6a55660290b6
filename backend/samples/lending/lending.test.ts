/*
 * Plays lending through the same API that the clients call: filing, making garments, reviewing,
 * issuing, returning and giving up. Each test starts from fresh records, acts as one member after
 * another and compares refusals, stock, garments and to-dos. Most build on lend, which brings a
 * loan to the point where the keeper has an out order, and on issue, which confirms that order.
 * The acting member stays set until the next switch, and review, lend and issue switch it too, so
 * the order of calls decides who does what.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/approvals/applicationApi'
import { reimbursementReview } from '@/api/approvals/reviewApi'
import { cancelReimbursement, relaunch } from '@/api/finance/reimbursementApi'
import { outOrderDelete, toDoOutOrderNotify } from '@/api/production/productionApi'
import { RoleGetMsgUserBatchDeleteUser } from '@/api/people/userAdminApi'
import { sampleClothesRecordAdd, sampleClothesSelfListCount } from '@/api/sampleApi'
import { categoryNumUpdate } from '@/api/styles/styleApi'
import { otherProductEntry, outOrderRevoke, outProductConfirmOut, outProductSave } from '@/api/warehouse/depotApi'
import { applicationType } from '@/domain/approvals/application'
import type { Borrowing } from '@/domain/samples/lending/borrowing'
import { anyKept } from '@/domain/samples/lending/statistics'
import { as } from '../../../tests/member'
import { applications, processIdOf, sortOf, type StoredApplication } from '../../approvals/applications'
import { openWork, passWorkOn } from '../../approvals/approvedWork'
import { templates } from '../../approvals/templates'
import { toDos } from '../../approvals/toDos'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { startAfresh } from '../../records'
import { skus } from '../../styles/styles'
import { linesOf, lotsFor } from '../../warehouse/outOrders/outOrders'
import { book, portion, stockItemOf } from '../../warehouse/stock/stock'
import { endRecord, garments, heldBy, person, sampleNumOf } from '../garments'
import { issues } from './pieces'

const { administrator, worker, otherAdministrator, keeper, merchandiser, designer } = memberIds
const shirt = 'JY2044-Q卡其M'
const ofAll = { num: '', sampleClothesNum: '', brandId: '', backStatus: '', currentPage: 1, pageSize: 99 } as const

beforeEach(startAfresh)

/**
 * Depends on the records being searched newest first; file returns its result as the application
 * just created.
 */
const newest = (type: StoredApplication['type']) => applications.find((each) => each.type === type)!
/**
 * Counts garments across all loans. The shirt is a size M, and the expected zeros hold because the
 * initial records have no lent garment of that size.
 */
const lent = () => garments.all(({ source, size }) => source === 2 && size === 'M').length

/**
 * A test can override any default through own, such as oldId for a copy, but not details, which
 * are written last.
 */
async function file(type: 6 | 8, own: object, ...lines: object[]) {
  const templateId = templates.find((each) => each.type === type)!.id
  const filing = { templateId, version: '1', wfExamineVos: '[]', sendMessage: 1, oldId: '', img: '[]' } as const
  await api.reimbursementCreate({ ...filing, type, applyReason: '外拍', ...own, details: JSON.stringify(lines) })
  return newest(type)
}

const asks = (applyNumber: number, applySkuCode = shirt) => ({ applySkuCode, applyNumber })
const handsOut = (extNumber: number, extSkuCode = shirt) => ({ extSkuCode, extNumber })
const borrow = (quantity: number, ...others: object[]) => fileLoan(asks(quantity), ...others)
const fileLoan = (...lines: object[]) => file(6, { brandId: 2, returnDate: '2030-01-01' }, ...lines)

/**
 * Switches to the reviewer and leaves him acting afterwards. The application must still be at a
 * step; 0 agrees and 2 refuses.
 */
async function review(application: StoredApplication, memberId: number, examineResult: 0 | 2 = 0) {
  as(memberId)
  const { at } = application
  const place = { nodeId: at!.nodeId, sort: sortOf(application, at!) }
  return reimbursementReview({ processId: processIdOf(application), ...place, examineResult, opinion: '' })
}

/** Lent and in the hands of the merchandiser. */
async function lend(quantity: number, sku = shirt) {
  as(merchandiser)
  const borrowing = await fileLoan(asks(quantity, sku), handsOut(quantity, sku))
  as(administrator)
  // Garments are made before the two approvals; the second approval, by the keeper, completes the
  // loan, and its out order exists from then on.
  await api.generate({ id: borrowing.id })
  await review(borrowing, administrator)
  await review(borrowing, keeper)
  return borrowing
}

/**
 * Works only once the loan is approved; before that there is no issue to find.
 */
const outOrderOf = ({ id }: StoredApplication) => issues.find(({ loanId }) => loanId === id)!.outOrderId

/** The keeper has found so many of them. */
async function issue(borrowing: StoredApplication, quantity: number) {
  // Takes the first order line alone, which is enough for loans of a single SKU. A loan of two
  // would be issued in part and refused.
  const [line] = linesOf(outOrderOf(borrowing))
  as(keeper)
  await outProductConfirmOut({
    details: JSON.stringify([{ id: line.id, numberStr: portion(lotsFor(line), quantity) }]),
  })
  // The line id comes back as a string because outOrderRevoke takes its ids as text.
  return String(line.id)
}

const lineOf = async ({ id }: { id: number }) => ((await api.reimbursementApplyDetail({ id })) as Borrowing).extList[0]

test('what was made for an application that falls through is no sample; the next one makes its own', async () => {
  as(merchandiser)
  const first = await borrow(2, handsOut(2))
  as(administrator)
  await api.generate({ id: first.id })
  // The repeated call makes nothing: two pieces lent less two garments present leaves none
  // missing.
  await api.generate({ id: first.id }) // its answer had got lost
  expect(lent()).toBe(2)
  as(merchandiser)
  await cancelReimbursement({ id: first.id })
  expect(lent()).toBe(0)
  // The same application starts again, with its garments gone, so generate has to make two new
  // ones before the refusal removes them too.
  await relaunch({ id: first.id })
  as(administrator)
  await api.generate({ id: first.id })
  await review(first, administrator, 2)
  expect([first.status, lent()]).toEqual([2, 0])
  await lend(2)
  expect(lent()).toBe(2)
})

test('nobody hands out more than was asked for, or what lies ready for somebody else', async () => {
  as(merchandiser)
  const stock = Number(await api.getQty({ skuId: 10 }))
  await expect(borrow(stock + 1)).rejects.toBe('填写的数量不可大于库存')
  const all = await borrow(stock)
  // Possible although the first loan asks for the whole stock: asking promises nothing, only lines
  // handed out do. This one now holds one piece.
  await borrow(1, handsOut(1))
  await review(all, administrator)
  const change = (...lines: object[]) =>
    api.saveOrUpdate({ id: all.id, type: applicationType.borrowing, details: JSON.stringify(lines) })
  as(keeper)
  // One more than asked for is stopped by the comparison with the request, before the stock
  // matters.
  await expect(change(handsOut(stock + 1))).rejects.toBe('出库数量不能大于申请数量')
  // As many as asked for, yet one of them is promised to the other loan. What the loan itself
  // hands out is not counted against it.
  await expect(change(handsOut(stock))).rejects.toBe(`${shirt}可出库的只有${stock - 1}件`)
  // This refusal arrives as an answer with a code, not as a rejection, hence no rejects here.
  expect(await review(all, keeper)).toMatchObject({ code: 10001, msg: '请先填写出库信息' })
  await change(handsOut(2))
  await api.generate({ id: all.id })
  // Without an id the line is recognised by its SKU; taken for a new one, it would double the
  // pieces.
  await change(handsOut(2)) // its answer had got lost: the phone knows no id
  expect(lent()).toBe(2)
  await expect(change(handsOut(1), handsOut(1))).rejects.toBe('已有相同的sku')
  // Sending no lines would delete the one whose garments exist already; deleting it directly is
  // refused for the same reason.
  await expect(change()).rejects.toBe('已生成的样衣不可删除')
  await expect(api.reimbursementDetailDelete({ id: (await lineOf(all)).id })).rejects.toBe('已生成的样衣不可删除')
})

test('a piece comes back once: what one return asks back, no other one can', async () => {
  const borrowing = await lend(3)
  await issue(borrowing, 3)
  as(merchandiser)
  const asksBack = (applyNumber: number, more: object = {}) =>
    file(8, { refId: borrowing.id, brandId: 2, ...more }, asks(applyNumber))
  const first = await asksBack(2)
  // Three were lent and two are asked back, so one is left to ask for. Cancelling the first return
  // frees its two again.
  await expect(asksBack(2)).rejects.toMatch(/借出总数量为【3】件，已申请归还数量为【2】件.*可申请归还的数量为【1】件/)
  await cancelReimbursement({ id: first.id })
  // The copy names no loan itself and takes it over from the return that oldId points to. From
  // then on the old return can't be relaunched.
  const copy = await asksBack(2, { refId: '', oldId: first.id })
  expect(copy.fields.refId).toBe(borrowing.id)
  await expect(relaunch({ id: first.id })).rejects.toBe('该申请已重新发起')

  expect(await review(copy, keeper), 'he has counted nothing in').toMatchObject({
    msg: '请先点击“编辑”，在“入库信息”中确认收到的样衣',
  })
  // Two pieces are asked back but just one is confirmed, so that asked for and received differ
  // when the return is approved.
  const [piece] = await api.uncheckList({ applyId: copy.id, categoryNum: '' })
  await api.reimbursementSampleClothesCheck(piece)
  await expect(api.reimbursementSampleClothesCheck(piece)).rejects.toBe('该样衣已确认归还')
  for (const each of [keeper, administrator]) await review(copy, each)
  // Three lent less one received leaves two still out; the piece that was asked back but not
  // confirmed remains with the borrower.
  expect(await lineOf(borrowing)).toMatchObject({ actualBackNumber: 1, notReturnQuantity: 0, unBackNumber: 2 })
  as(keeper)
  await expect(api.reimbursementSampleClothesCancel(piece)).rejects.toBe('该申请已审批结束')
  as(administrator)
  const taking = sampleClothesRecordAdd({ sampleClothesId: piece.sampleClothesId, id: '', status: 0 })
  await expect(taking, 'it is goods again').rejects.toContain('已归还仓库')
})

test('what is lent is promised until the keeper issues it; then the stock itself is lower, until he books it in', async () => {
  const stock = async () => Number(await api.getQty({ skuId: 10 }))
  const toDo = (asks: string) => toDos.find(({ title, status }) => title.endsWith(asks) && !status)
  as(merchandiser)
  const before = await stock()
  const borrowing = await lend(3)
  expect(toDo('请出库并发放样衣')).toMatchObject({ toUserId: keeper, content1: 'JY2044-Q 卡其 M 3件' })
  as(merchandiser)
  // Nothing has left the warehouse yet: the three are merely promised, because the loan waits to
  // be issued.
  expect(await stock()).toBe(before - 3)
  await expect(borrow(before)).rejects.toBe('填写的数量不可大于库存')
  const asksBack = (quantity: number) => file(8, { refId: borrowing.id, brandId: 2 }, asks(quantity))
  await expect(asksBack(3)).rejects.toContain('样衣还没有出库')

  // Four is more than the loan's three, so keepIssued refuses.
  await expect(issue(borrowing, 4)).rejects.toBe(`${shirt}借出的只有3件`)
  const ids = await issue(borrowing, 3)
  expect(toDo('请出库并发放样衣')).toBeUndefined()
  // Taking the issue back opens the work again, and the keeper's to-do reappears.
  await outOrderRevoke({ ids, type: 10 })
  expect(toDo('请出库并发放样衣')).toBeDefined()
  await issue(borrowing, 2) // the third one is nowhere to be found
  // With two found, the third garment is dropped and the loan shrinks to two, so the stock is
  // lower by two and no longer by three.
  expect([lent(), await stock()]).toEqual([2, before - 2])
  await outOrderRevoke({ ids, type: 10 })
  // Three can be issued again because taking back restored the approved quantity and made the
  // missing garment anew.
  await issue(borrowing, 3) // now it is
  expect([lent(), await stock()]).toEqual([3, before - 3])
  await outOrderRevoke({ ids, type: 10 })
  // SKU 11 was not part of what was approved, so the order must not take it in.
  const other = [{ outOrderId: outOrderOf(borrowing), refId: 11, quantity: 1, numberStr: '' }]
  await expect(outProductSave({ details: JSON.stringify(other) })).rejects.toContain('不能添加其他商品')
  await issue(borrowing, 2)

  as(merchandiser)
  await expect(asksBack(3)).rejects.toContain('可申请归还的数量为【2】件')
  const back = await asksBack(2)
  as(designer)
  const reminder = {
    type: 12,
    toUserId: String(merchandiser),
    refId: processIdOf(borrowing),
    content2: '仓库借样衣提醒',
  }
  await toDoOutOrderNotify({ toDoStr: JSON.stringify([reminder]) })
  const reminded = toDos.find(({ content2 }) => content2 === '仓库借样衣提醒')!
  as(keeper)
  // Both pieces are asked back by now, and a piece in a return can't become unissued.
  await expect(outOrderRevoke({ ids, type: 10 })).rejects.toContain('不能撤销出库')
  await api.batchForceCheck({ id: back.id })
  for (const each of [keeper, administrator]) await review(back, each)
  // Approving the return does not raise the stock; that waits for the keeper to book the goods in,
  // which his to-do asks for.
  expect(await stock()).toBe(before - 2)
  expect(toDo('请入库')).toMatchObject({ toUserId: keeper, content1: 'JY2044-Q 卡其 M 2件' })
  // The return settles the reminder about the loan, so the borrower isn't asked for pieces already
  // handed in.
  expect(reminded.status).toBe(1)
  as(keeper)
  await otherProductEntry({ detail: JSON.stringify([{ skuId: 10, quantity: 2 }]) })
  // An entry of the same SKU and quantity that does not refer to the return leaves its work open.
  expect(openWork(back), 'other pieces of the SKU').toHaveLength(1)
})

test('what the warehouse has got back already is handed out again when the return falls through', async () => {
  const borrowing = await lend(2)
  const ids = await issue(borrowing, 2)
  as(merchandiser)
  const back = await file(8, { refId: borrowing.id, brandId: 2 }, asks(1))
  as(keeper)
  const [piece] = await api.uncheckList({ applyId: back.id, categoryNum: '' })
  await api.reimbursementSampleClothesCheck(piece)
  as(merchandiser)
  // Once the warehouse has confirmed a piece, the borrower can't withdraw the return; a reviewer
  // can still refuse it.
  await expect(cancelReimbursement({ id: back.id })).rejects.toBe('仓库已确认收到样衣，不能撤销')
  await review(back, keeper)
  await review(back, administrator, 2)
  expect(toDos.find(({ toUserId }) => toUserId === keeper)).toMatchObject({
    title: '归还申请未通过，请把已收到的样衣交还借用人',
    content1: `林晓梅：${piece.sampleNum}`,
  })
  as(designer)
  // Status 0 gives the piece up. From then on notBack is set, which is enough for takeBack to
  // refuse.
  await api.setBackStatus({ status: 0, sampleClothesIds: String(piece.sampleClothesId), reason: '丢了', img: '' })
  as(keeper)
  await expect(outOrderRevoke({ ids, type: '10' }), 'it would be in stock again').rejects.toContain('不能撤销出库')
})

test('a loan that the warehouse does not issue is over, and whoever wanted it hears of it', async () => {
  const borrowing = await lend(2)
  as(keeper)
  await outOrderDelete({ id: outOrderOf(borrowing), type: 10 })
  // Deleting the order gives the loan up: it ends with status 3 and its garments disappear.
  expect([borrowing.status, lent()]).toEqual([3, 0])
  expect(toDos.find(({ toUserId }) => toUserId === merchandiser)?.title).toContain('未通过')
  as(merchandiser)
  await relaunch({ id: borrowing.id })
  as(administrator)
  await api.generate({ id: borrowing.id })
  for (const each of [administrator, keeper]) await review(borrowing, each)
  // Looks at the open to-dos of this process alone. Exactly one is expected, so nothing of the
  // first round may linger beside the new order.
  const open = toDos.all(({ refId, status }) => refId === processIdOf(borrowing) && !status)
  expect(open.map(({ toUserId, title }) => [toUserId, title.split('，').at(-1)])).toEqual([
    [keeper, '请出库并发放样衣'],
  ])
})

test("a style keeps its number while pieces of it are lent; later a new one is in nobody's way", async () => {
  const { id, code, categoryId } = skus.find((sku) => sku.code.startsWith('JY2059-Q'))!
  // Books one piece of this SKU in first, so that there is something to lend.
  book(12, [{ goodsStockId: stockItemOf(0, id).id, depotDetailId: 0, quantity: 1 }], acting(keeper))
  const ids = await issue(await lend(1, code), 1)
  as(administrator)
  const rename = () => categoryNumUpdate({ id: categoryId, num: 'JY2090-Q', oldNum: 'JY2059-Q', brandId: 1 })
  await expect(rename()).rejects.toContain('未归还的样衣')
  const [{ id: garmentId }] = garments.all()
  // The only piece still out is given up, so nothing of the style is in lending any more and the
  // new number is accepted.
  await api.setBackStatus({ status: 0, sampleClothesIds: String(garmentId), reason: '客户留下了', img: '' })
  await rename()
  // Passing work on has to cope with a loan whose lines were written under the old number.
  passWorkOn() // as when somebody leaves
  as(keeper)
  // The refusal comes from the check at the start of takeBack, ahead of its lookup of SKUs by
  // code.
  await expect(outOrderRevoke({ ids, type: 10 })).rejects.toContain('不能撤销出库')
})

test('only those who lend remind a borrower, and only they give up a sample', async () => {
  const borrowing = await lend(1)
  const [{ id }] = garments.all()
  const keep = () => api.setBackStatus({ status: 0, sampleClothesIds: String(id), reason: '客户留下了', img: '' })
  const remind = (type: string, toUserId = '11') =>
    toDoOutOrderNotify({ toDoStr: JSON.stringify([{ type, toUserId, refId: processIdOf(borrowing) }]) })
  as(worker)
  for (const call of [keep, () => remind('12')]) await expect(call()).rejects.toBe('您没有此操作的权限')
  as(designer)
  await expect(remind('7')).rejects.toBe('您没有此操作的权限')
  // A member of another company is reported as not existing, not as forbidden.
  await expect(remind('12', `${otherAdministrator}`)).rejects.toBe('数据不存在')
  await remind('12')
  // Returns the number of samples in the borrower's own list and the number of rows under the
  // loan. Giving a piece up lowers the first and leaves the second.
  const isShown = async () => {
    const [room, own] = [await sampleClothesSelfListCount(), await api.listByApply({ ...ofAll, reimbursementId })]
    return [room.selfListNum, own.length]
  }
  const { id: reimbursementId } = borrowing
  as(merchandiser)
  const [before] = await isShown()
  as(designer)
  await keep()
  as(merchandiser)
  expect(await isShown(), 'nobody has it as a sample any more').toEqual([before - 1, 1])
  as(designer)
  // Status -1 undoes the giving up, and the piece counts as the borrower's sample again.
  await api.setBackStatus({ status: -1, sampleClothesIds: String(id) })
  as(merchandiser)
  expect(await isShown()).toEqual([before, 1])
  as(designer)
  await keep()
  expect((await api.notReturnStatList({ ...anyKept, isQueryAll: 1, currentPage: 1, pageSize: 9 }))[0]).toMatchObject({
    id: borrowing.id,
    notReturnQuantity: 1,
  })
})

test('whoever leaves hands back his samples first; nothing more is issued to him', async () => {
  as(merchandiser)
  const asked = await borrow(1)
  const approved = await lend(1)
  // Leaves out the size M garment made for the approved loan: it has not been issued, so it must
  // not hold up the dismissal.
  const held = heldBy(person(merchandiser)).filter(({ size }) => size !== 'M')
  as(administrator)
  const dismiss = () => RoleGetMsgUserBatchDeleteUser({ ids: merchandiser })
  await expect(dismiss()).rejects.toBe(`林晓梅手中还有样衣：${held.map(sampleNumOf).join('、')}，请先归还或转交`)
  // The refused dismissal has changed neither loan: one is still under review, the other approved.
  expect([asked.status, approved.status]).toEqual([0, 1])
  held.forEach((garment) => endRecord(garment))
  await dismiss()
  // Both end as revoked: the one under review and the one approved but not issued.
  expect([asked.status, approved.status]).toEqual([3, 3])
  expect(openWork(approved)).toEqual([])
  // The out order was marked as deleted along with the loan, so the keeper can't issue it
  // afterwards.
  await expect(issue(approved, 1)).rejects.toBe('出库单已删除')
})
