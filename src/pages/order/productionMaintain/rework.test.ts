/*
 * Follows rework from the order side and the worker's side: it is ordered for a scanned bundle,
 * registered, corrected, finished, deleted or given to a factory's people. The tests change pages
 * and users as the work passes from hand to hand, and compare what the page shows with the
 * backend's stores, which they import directly. Some also change those stores behind an open page,
 * to see how it copes with data that is out of date.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { feiTicketCode, skuLineCode } from '@/domain/codes/garmentCodes'
import { memberIds } from '../../../../backend/people/accounts'
import { tickets } from '../../../../backend/production/cutting/tickets'
import { feiSteps } from '../../../../backend/production/pieceWork/feiSteps'
import { addRegister } from '../../../../backend/production/pieceWork/shares'
import { defectOrders } from '../../../../backend/production/rework/defectOrders'
import { reworkBatches } from '../../../../backend/production/rework/reworkBatches'
import { reworked, sharesOf } from '../../../../backend/production/rework/reworks'
import { cardOf, openApp, press, says, scanNext } from '../../../../tests/app'

const path = 'pages/order/productionMaintain/index'
/**
 * Cards are found by their printed number: id 12 becomes FG000012.
 */
const card = (batch: { id: number }) => cardOf(`FG${String(batch.id).padStart(6, '0')}`)

test('a scanned bundle goes back to its workers, who do it again; the count is corrected, and that was it', async () => {
  // The bundle needs a step assigned to the test's worker, since he is the one who logs in later
  // to do the rework.
  const { id: feiId, num } = tickets.find((ticket) =>
    feiSteps
      .all(({ type, refId }) => type === 1 && refId === ticket.id)
      .some(({ userId }) => userId === memberIds.worker),
  )!
  await openApp(path)
  await expect.element(page.getByRole('article').first()).toBeVisible()
  // A code of another kind comes first, to show that it is refused and scanning goes on.
  await scanNext(skuLineCode({ num: 1, type: 12, skuId: 1 }))
  await says('请扫菲票')
  await scanNext(feiTicketCode(num))
  const form = page.getByRole('dialog')
  await expect.element(form).toHaveTextContent(num)
  for (const box of form.getByRole('checkbox').all().slice(1)) await box.click()
  await form.getByPlaceholder('价格').fill('0.5')
  await form.getByPlaceholder('数量').fill('2')
  await press('确认')
  await says('新增成功')
  const batch = reworkBatches.all()[0]
  expect(batch).toMatchObject({ kind: 'workshop', feiId, quantity: 2, price: 0.5 })

  await card(batch).getByRole('button', { name: '改' }).click()
  // Nothing has been registered yet, so there is no count to correct.
  await says('该数据未登记，请登记后继续修改')
  await openApp('pages/workbench/qcRework/index', {}, 'worker')
  const done = card(batch).getByRole('spinbutton')
  // The batch has 2 pieces and none is registered, so at most 2 - 0 = 2 can be entered and 3 is
  // refused.
  await done.fill('3')
  await card(batch).getByRole('button', { name: '完成返工' }).click()
  await says('输入数量不大于总数-已登记数2')
  await done.fill('1')
  await card(batch).getByRole('button', { name: '完成返工' }).click()
  await press('确认')
  await says('已完成返工')
  await expect.element(done).toHaveValue('') // until he types the next count

  await openApp(path)
  await card(batch).getByRole('button', { name: '改' }).click()
  // The correction replaces the count and doesn't add to it: 1 was registered, and entering 2
  // gives 2, not 3.
  await page.getByRole('spinbutton', { name: '数量' }).fill('2')
  await press('确定')
  await says('修改返工数成功')
  expect(reworked(batch)).toBe(2)
  await card(batch).getByRole('button', { name: '改' }).click()
  // Zero is a valid correction, and takes back all that was registered.
  await page.getByRole('spinbutton', { name: '数量' }).fill('0')
  await press('确定')
  await says('修改返工数成功')
  expect(reworked(batch)).toBe(0)
  await card(batch).getByRole('button', { name: '完成', exact: true }).click()
  await press('确认')
  await expect.element(card(batch)).toHaveTextContent('已完成')
  expect(batch.finished).toBe(true)
})

test('who deletes rework agrees to the pay that a worker has earned with it meanwhile', async () => {
  // Nothing may be registered at first, but there must be a share on which the test can register a
  // piece later.
  const batch = reworkBatches.find((each) => each.kind === 'workshop' && !reworked(each) && sharesOf(each).length > 0)!
  await openApp(path)
  await expect.element(card(batch)).toHaveTextContent('未完成')
  // Registered in the backend while the page is open, so the page still believes that no work
  // would be lost.
  addRegister(sharesOf(batch)[0], { quantity: 1 })
  await card(batch).getByRole('button', { name: '删除' }).click()
  await press('删除')
  await says('已登记的返工会一并删除')
  // The first 删除 has only brought up the new warning; the batch goes when the question is agreed
  // to a second time.
  expect(reworkBatches.all()).toContain(batch)
  await press('删除')
  await says('数据删除成功')
  expect(reworkBatches.all()).not.toContain(batch)
})

test('a factory gives goods that came back to its people', async () => {
  const batch = reworkBatches.find(({ kind }) => kind === 'return')!
  await openApp(path, {}, 'factory')
  await card(batch).getByRole('button', { name: '分配' }).click()
  await press('分配')
  // Finishing without people is refused first, and the dialog stays open for the choice.
  await press('完成')
  await says('请选择人员')
  await page.getByRole('combobox', { name: '人员姓名' }).click()
  await page.getByPlaceholder('按输入搜索').fill('陈国强')
  await page.getByRole('checkbox', { name: '远山对接组' }).click() // all who work there
  await press('确定')
  await press('完成')
  await press('确认')
  await says('分配成功')
  expect(sharesOf(batch)).toHaveLength(1)
  await page.getByRole('dialog').getByRole('button', { name: '改' }).click()
  await says('该数据未登记，请登记后继续修改')
  await press('X')
  await expect.element(card(batch)).toHaveTextContent('未登记')
  await card(batch).getByRole('button', { name: '删除' }).click()
  // One share is enough to block deletion here, although nobody has registered any work on it.
  await says('已分配的数据，不可删除')
})

test('a note on spoilt pieces is changed, and deleted', async () => {
  const note = defectOrders.all()[0]
  await openApp(path)
  await page.getByRole('tab', { name: '次品管理' }).click()
  await press('编辑')
  await page.getByPlaceholder('数量').fill('5')
  await press('确认')
  await expect.poll(() => note.quantity).toBe(5)
  await press('删除')
  await press('删除')
  await says('数据删除成功')
  expect(defectOrders.all()).not.toContain(note)
})
