/*
 * Checks what happens to a notice to order a style when it is taken back, refused or deleted, and
 * when the style is switched off. The tests go through the same calls as the pages do, then look
 * at the to-dos and at the tabs of the pool. Most begin with tellBuyer, which tells the purchaser
 * to order one style, and then act as the purchaser or the administrator. The steps depend on
 * their order, because each call works on the records that the one before has left.
 */
import { beforeEach, expect, test } from 'vitest'
import { toDelete, toDoBatchHandle, toDoBatchRefuse } from '@/api/people/userApi'
import { dropOrderTemporary, listOrderCategory, toDoBatchAdd } from '@/api/production/productionApi'
import { categoryValidateNotifyOrder } from '@/api/sampleApi'
import { categoryNumUpdate, setUnable } from '@/api/styles/styleApi'
import { toDoStatus } from '@/domain/approvals/toDo'
import { anyPoolStyle } from '@/domain/styles/notices/orderNotice'
import { as } from '../../tests/member'
import { toDos } from '../approvals/toDos'
import { memberIds } from '../people/accounts'
import { startAfresh } from '../records'
import { skus, styles } from './styles'

const { administrator, purchaser } = memberIds

// The records live in modules shared by all tests here, and each test changes them. Without a
// fresh start, to-dos of an earlier test could turn up as the first one in a later test.
beforeEach(startAfresh)

/**
 * Returns the style number as it was when the notice was sent, so a test can rename the style
 * afterwards and still compare with the old one.
 */
async function tellBuyer() {
  as(administrator)
  const { id, categoryNum: num } = styles.find(({ categoryNum }) => categoryNum === 'JY2059-Q')!
  // One SKU with 9 pieces is enough: it is the only line of the notice, so the pool has to show
  // exactly 9.
  const sku = skus.find(({ categoryId }) => categoryId === id)!
  const notice = {
    refId: id,
    toUserId: String(purchaser),
    notifyUserId: '',
    title: '通知下单(款号：JY2059-Q)',
    detailStr: [{ detailId: sku.id, quantity: 9 }],
  }
  await toDoBatchAdd({ toDoStr: JSON.stringify([notice]) })
  // The first to-do is the latest, so this is the one just given. The tests keep the object itself
  // in order to find out later whether it is still there.
  const [told] = toDos.all()
  expect(told).toMatchObject({ toUserId: purchaser, status: toDoStatus.open })
  return { id, num, told }
}

/**
 * Searches one tab for one style number: 0 holds those waiting for a notice, 1 those with one that
 * stands.
 */
const pool = (num: string, orderStatus: 0 | 1) =>
  listOrderCategory({ ...anyPoolStyle, num, orderStatus, currentPage: 1, pageSize: 9 })

// The second column says whether the purchaser agrees before the notice is taken back. He has to
// hear of it in either case.
test.each([
  ['put off', false, (id: number) => dropOrderTemporary({ ids: String(id) })],
  ['put off after he has agreed', true, (id: number) => dropOrderTemporary({ ids: String(id) })],
  ['switched off', false, (id: number) => setUnable({ id })],
])('whoever was told to order a style hears that it is %s', async (_what, agreed, takeBack) => {
  const { id, num, told } = await tellBuyer()
  as(purchaser)
  if (agreed) await toDoBatchHandle({ ids: String(told.id) })
  as(administrator)
  await takeBack(id)
  expect(toDos.all()[0]).toMatchObject({ toUserId: purchaser, title: '通知下单已取消', content1: `${num}不用下单` })
  // An open to-do is removed with the notice, while one already agreed to stays as a record of
  // what was done. The withdrawal arrives as a further to-do, checked on the line above.
  expect(toDos.all().includes(told)).toBe(agreed)
  expect(await pool(num, 1)).toEqual([])
  // The text of the withdrawal names the style by its number, so it has to follow when the style
  // is renamed later.
  await categoryNumUpdate({ id, num: 'JY2095-Q', oldNum: num, brandId: 1 })
  expect(toDos.all()[0].content1).toBe('JY2095-Q不用下单')
})

// Both ways leave no to-do that still counts: one is refused, the other gone. The notice then
// stops standing although nobody withdrew it.
test.each([
  ['refuses', purchaser, (id: number) => toDoBatchRefuse({ ids: String(id) })],
  ['is told no more', administrator, (id: number) => toDelete({ id })],
])('a style still waits for its notice when whoever was to order it %s', async (_what, who, end) => {
  const { num, told } = await tellBuyer()
  expect(await pool(num, 1)).toMatchObject([{ notifyOrderNum: 9 }])
  as(who)
  await end(told.id)
  as(administrator)
  // The style has to leave one tab and appear in the other, with its quantity back from 9 to 0.
  expect(await pool(num, 1)).toEqual([])
  expect(await pool(num, 0)).toMatchObject([{ notifyOrderNum: 0, refStatus: 2 }])
})

test('whoever told of a style hears that it is refused', async () => {
  const { told } = await tellBuyer()
  as(purchaser)
  await toDoBatchRefuse({ ids: String(told.id) })
  // The administrator sent the notice, so the answer goes to him, naming the purchaser and the
  // title of the to-do.
  expect(toDos.all()[0]).toMatchObject({
    toUserId: administrator,
    content1: expect.stringContaining(`许文静拒绝了：${told.title}`),
  })
})

test('nobody is told to order a style that is switched off', async () => {
  as(administrator)
  const { id } = styles.find(({ categoryNum }) => categoryNum === 'JY2059-Q')!
  await setUnable({ id })
  // The call rejects with the message text itself, not with an Error object, hence toBe.
  await expect(categoryValidateNotifyOrder({ ids: String(id) })).rejects.toBe('JY2059-Q已禁用，不能通知下单')
  // Being final is not enough to wait for a notice: a style switched off is missing from the
  // waiting tab too.
  expect(await pool('JY2059-Q', 0)).toEqual([])
})
