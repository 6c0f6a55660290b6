import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/approvals/applicationApi'
import { reimbursementReview } from '@/api/approvals/reviewApi'
import { cancelReimbursement, relaunch } from '@/api/finance/reimbursementApi'
import { toDoBatchHandle } from '@/api/people/userApi'
import { toDoOutOrderNotify } from '@/api/production/productionApi'
import { sampleClothesRecordAdd, sampleClothesSelfListCount } from '@/api/sampleApi'
import { applicationType } from '@/domain/approvals/application'
import type { Borrowing } from '@/domain/samples/lending/borrowing'
import { anyKept } from '@/domain/samples/lending/statistics'
import { as } from '../../../tests/member'
import { applications, processIdOf, sortOf, type StoredApplication } from '../../approvals/applications'
import { templates } from '../../approvals/templates'
import { toDos } from '../../approvals/toDos'
import { acting } from '../../people/acting'
import { startAfresh } from '../../records'
import { book, goodsOf, lying, portion, taken } from '../../warehouse/stock/stock'
import { garments } from '../garments'

const [boss, worker, otherCompany, keeper, merchandiser, designer] = [1, 2, 5, 9, 11, 17]
const shirt = 'JY2044-Q卡其M'
const ofAll = { num: '', sampleClothesNum: '', brandId: '', backStatus: '', currentPage: 1, pageSize: 99 }

beforeEach(startAfresh)

const newest = (type: StoredApplication['type']) => applications.find((each) => each.type === type)!
const lent = () => garments.all(({ source, size }) => source === '2' && size === 'M').length

async function file(type: 6 | 8, own: object, ...lines: object[]) {
  const templateId = templates.find((each) => each.type === type)!.id
  const filing = { templateId, version: '1', wfExamineVos: '[]', sendMessage: 1, oldId: '', img: '[]' } as const
  await api.reimbursementCreate({ ...filing, type, applyReason: '外拍', ...own, details: JSON.stringify(lines) })
  return newest(type)
}

const asks = (applyNumber: number) => ({ applySkuCode: shirt, applyNumber })
const handsOut = (extNumber: number) => ({ extSkuCode: shirt, extNumber })
const borrow = (quantity: number, ...others: object[]) =>
  file(6, { brandId: 2, returnDate: '2030-01-01' }, asks(quantity), ...others)

async function review(application: StoredApplication, memberId: number, examineResult: 0 | 2 = 0) {
  as(memberId)
  const { at } = application
  const place = { nodeId: at!.nodeId, sort: sortOf(application, at!) }
  return reimbursementReview({ processId: processIdOf(application), ...place, examineResult, opinion: '' })
}

/** Lent and in the hands of the merchandiser. */
async function lend(quantity: number) {
  as(merchandiser)
  const borrowing = await borrow(quantity, handsOut(quantity))
  as(boss)
  await api.generate({ id: borrowing.id })
  await review(borrowing, boss)
  await review(borrowing, keeper)
  return borrowing
}

const lineOf = async ({ id }: { id: number }) => ((await api.reimbursementApplyDetail({ id })) as Borrowing).extList[0]

test('what was made for an application that falls through is no sample; the next one makes its own', async () => {
  as(merchandiser)
  const first = await borrow(2, handsOut(2))
  as(boss)
  await api.generate({ id: first.id })
  await api.generate({ id: first.id }) // its answer had got lost
  expect(lent()).toBe(2)
  as(merchandiser)
  await cancelReimbursement({ id: first.id })
  expect(lent()).toBe(0)
  await relaunch({ id: first.id })
  as(boss)
  await api.generate({ id: first.id })
  await review(first, boss, 2)
  expect([first.status, lent()]).toEqual([2, 0])
  await lend(2)
  expect(lent()).toBe(2)
})

test('nobody hands out more than was asked for, or what lies ready for somebody else', async () => {
  as(merchandiser)
  const stock = Number(await api.getQty({ skuId: 10 }))
  await expect(borrow(stock + 1)).rejects.toBe('填写的数量不可大于库存')
  const all = await borrow(stock)
  await borrow(1, handsOut(1))
  await review(all, boss)
  const change = (...lines: object[]) =>
    api.saveOrUpdate({ id: all.id, type: applicationType.borrowing, details: JSON.stringify(lines) })
  as(keeper)
  await expect(change(handsOut(stock + 1))).rejects.toBe('出库数量不能大于申请数量')
  await expect(change(handsOut(stock))).rejects.toBe(`${shirt}可出库的只有${stock - 1}件`)
  expect(await review(all, keeper)).toMatchObject({ code: 10001, msg: '请先填写出库信息' })
  await change(handsOut(2))
  await api.generate({ id: all.id })
  await change(handsOut(2)) // its answer had got lost: the phone knows no id
  expect(lent()).toBe(2)
  await expect(change(handsOut(1), handsOut(1))).rejects.toBe('已有相同的sku')
  await expect(change()).rejects.toBe('已生成的样衣不可删除')
  await expect(api.reimbursementDetailDelete({ id: (await lineOf(all)).id })).rejects.toBe('已生成的样衣不可删除')
})

test('a piece comes back once: what one return asks back, no other one can', async () => {
  const borrowing = await lend(3)
  as(merchandiser)
  const asksBack = (applyNumber: number, more: object = {}) =>
    file(8, { refId: borrowing.id, brandId: 2, ...more }, asks(applyNumber))
  const first = await asksBack(2)
  await expect(asksBack(2)).rejects.toMatch(/借出总数量为【3】件，已申请归还数量为【2】件.*可申请归还的数量为【1】件/)
  await cancelReimbursement({ id: first.id })
  const copy = await asksBack(2, { refId: '', oldId: first.id })
  expect(copy.fields.refId).toBe(borrowing.id)
  await expect(relaunch({ id: first.id })).rejects.toBe('该申请已重新发起')

  expect(await review(copy, keeper), 'he has counted nothing in').toMatchObject({
    msg: '请先点击“编辑”，在“入库信息”中确认收到的样衣',
  })
  const [piece] = await api.uncheckList({ applyId: copy.id, categoryNum: '' })
  await api.reimbursementSampleClothesCheck(piece)
  await expect(api.reimbursementSampleClothesCheck(piece)).rejects.toBe('该样衣已确认归还')
  for (const each of [keeper, boss, merchandiser]) await review(copy, each)
  expect(await lineOf(borrowing)).toMatchObject({ actualBackNumber: 1, notReturnQuantity: 0, unBackNumber: 2 })
  as(keeper)
  await expect(api.reimbursementSampleClothesCancel(piece)).rejects.toBe('该申请已审批结束')
  as(boss)
  const taking = sampleClothesRecordAdd({ sampleClothesId: piece.sampleClothesId, id: '', status: 0 })
  await expect(taking, 'it is goods again').rejects.toContain('已归还仓库')
})

test('what is lent is promised until the keeper has issued it; then the stock itself is lower, until he books it in', async () => {
  const stock = async () => Number(await api.getQty({ skuId: 10 }))
  const lot = { goodsStockId: goodsOf(0, 10).id }
  const toDo = (asks: string) => toDos.find(({ title }) => title.endsWith(asks))!
  as(merchandiser)
  const before = await stock()
  const borrowing = await lend(2)
  expect(toDo('请出库并发放样衣')).toMatchObject({ toUserId: keeper, content1: 'JY2044-Q 卡其 M 2件' })
  as(merchandiser)
  expect(await stock()).toBe(before - 2)
  await expect(borrow(before)).rejects.toBe('填写的数量不可大于库存')

  book('10', taken(portion(lying(lot), 2)), acting(keeper))
  as(keeper)
  await toDoBatchHandle({ ids: String(toDo('请出库并发放样衣').id) })
  expect(await stock()).toBe(before - 2)
  as(merchandiser)
  const back = await file(8, { refId: borrowing.id, brandId: 2 }, asks(2))
  as(keeper)
  await api.batchForceCheck({ id: back.id })
  for (const each of [keeper, boss, merchandiser]) await review(back, each)
  expect(await stock()).toBe(before - 2)
  expect(toDo('请入库')).toMatchObject({ toUserId: keeper, content1: 'JY2044-Q 卡其 M 2件' })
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
  await expect(remind('12', `${otherCompany}`)).rejects.toBe('数据不存在')
  await remind('12')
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
  await api.setBackStatus({ status: -1, sampleClothesIds: String(id) })
  as(merchandiser)
  expect(await isShown()).toEqual([before, 1])
  as(designer)
  await keep()
  expect((await api.notReturnStatList({ ...anyKept, isQueryAll: '1', currentPage: 1, pageSize: 9 }))[0]).toMatchObject({
    id: borrowing.id,
    notReturnQuantity: 1,
  })
})
