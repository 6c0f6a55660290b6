/*
 * Checks how the steps of a production order are deleted, copied from another order, priced and
 * added, and in what form they are sent. The first two tests work through the pages and compare
 * the result with the backend's tables. The last one calls saveSteps directly and looks at the
 * request itself.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { saveProductionStep } from '@/api/production/productionApi'
import type { SetStep } from '@/domain/production/pieceWork/stepSetup'
import { orders } from '../../../../backend/production/orders/orders'
import { orderSteps } from '../../../../backend/production/orders/orderSteps'
import { librarySteps } from '../../../../backend/styles/steps/stepLibrary'
import { cardOf, choose, openApp, press, says, shows } from '../../../../tests/app'
import { saveSteps } from './parts/orderSteps'

const setup = 'pages/orderSubPackage/setStep/setStep'

const order = () => orders.find(({ batchNum }) => batchNum === 'SC1002-1')!
/**
 * Sorted by the saved sort number, so that comparisons cover the order of the steps as well as
 * their names.
 */
const namesIn = (stage: number) =>
  orderSteps
    .all(({ orderId, type }) => orderId === order().id && type === stage)
    .sort((one, other) => one.sort - other.sort)
    .map(({ name }) => name)

test('a workshop step is deleted, comes back from an earlier order, and gets another price', async () => {
  const before = namesIn(1)
  const [first] = before
  await openApp(setup, { id: order().id, categoryNum: 'JY2044-Q' })
  await page.getByRole('tab', { name: '车间工序' }).click()
  await cardOf(first).getByRole('button', { name: '删除' }).click()
  await says(`您正在删除该款式的【${first}】工序，请确认？`)
  // The cards have buttons with the same label, so the search is limited to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await says('编辑该工序成功')
  expect(namesIn(1)).toEqual(before.slice(1))

  await choose('引用')
  await cardOf('SC1004-1').getByRole('button', { name: '引用' }).click()
  await shows(setup)
  // Equal to the full list from the start: the copied step is back in its old first place, and the
  // others aren't doubled.
  await expect.poll(() => namesIn(1)).toEqual(before)
  // Empties the workshop stage of the order that is copied from. The second attempt must then be
  // refused and leave this order's steps as they are.
  orderSteps
    .all(({ orderId, type }) => orderId === orders.find(({ batchNum }) => batchNum === 'SC1004-1')!.id && type === 1)
    .forEach(({ id }) => orderSteps.remove(id))
  await choose('引用')
  await cardOf('SC1004-1').getByRole('button', { name: '引用' }).click()
  await says('引用的生产单没有车间工序')
  expect(namesIn(1)).toEqual(before)

  await choose('编辑工序')
  // A comma instead of a point is refused, and the text stays in the field to be corrected.
  await page.getByLabelText('单价(元)').first().fill('0,88')
  await choose('保存')
  await says('单价(元)只能输入数字')
  await expect.element(page.getByLabelText('单价(元)').first()).toHaveValue('0,88')
  await page.getByLabelText('单价(元)').first().fill('0.88')
  await page.getByRole('switch', { name: `${first}开放单价` }).click()
  await choose('保存')
  await shows(setup)
  await says('0.88')
  expect(orderSteps.find(({ orderId, name }) => orderId === order().id && name === first)).toMatchObject({
    price: 0.88,
    isOpen: 1,
  })
})

test('a step that the company has already is not added twice, and costs what it costs in its own stage by now', async () => {
  const openStage = () => openApp('pages/orderSubPackage/setStep/updateStep', { id: order().id, type: 1 })
  await openStage()
  // The same name goes in twice: the first round adds the step, the second must be turned down.
  for (const [name, answer] of [
    ['整烫', '增加工序成功！'],
    ['整烫', '该自定义工序已存在，请重新填写！'],
  ]) {
    await press('+ 新增工序')
    await page.getByPlaceholder('工序名称', { exact: true }).fill(name)
    await page.getByPlaceholder('单价(元)', { exact: true }).fill('0.6')
    await press('确认')
    await says(answer)
  }
  await press('整烫')
  // Typed but not saved. The page is opened again below, and this text must still be there, while
  // the price has to follow the library.
  await page.getByLabelText('技术要求').last().fill('垫布')
  // The step was added at 0.6 and now costs 0.7 in the workshop stage. The reopened form must show
  // 0.7, not the price it had before.
  librarySteps.find(({ type, name }) => type === 1 && name === '整烫')!.price = 0.7
  await openStage()
  await expect.element(page.getByLabelText('单价(元)').last()).toHaveValue('0.7')
  await choose('保存')
  await expect
    .poll(() => orderSteps.find(({ orderId, type, name }) => orderId === order().id && type === 1 && name === '整烫'))
    .toMatchObject({ price: 0.7, technical: '垫布' })
})

test('a step of which the server knows little is saved with all its fields', async () => {
  await openApp(setup, { id: order().id })
  // Set only after the app has opened, so that the pages could load from the real test backend.
  // From here on each request gets the same bare answer.
  const server = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ code: 200, data: null }))
  // Registered at once, so that fetch is restored even if a check below fails.
  onTestFinished(() => server.mockRestore())
  await saveSteps([{ id: 1, name: '整烫', productionOrder: order().id } as SetStep])
  const body = server.mock.calls.find(([address]) => String(address).includes(saveProductionStep.url))![1]!.body
  const [step] = JSON.parse(new URLSearchParams(String(body)).get('steps')!)
  // A field left undefined would be missing from the JSON, so this match shows that each default
  // was really sent.
  expect(step).toMatchObject({ price: '', miPrice: '', technical: '', time: '', isOpen: 0, isCount: 0 })
})
