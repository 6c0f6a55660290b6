/*
 * Has a worker receive, register and complete trimming steps, on a page opened anew before each
 * test. The tests read and extend the backend's step records directly, then check that counts,
 * limits and rows on the page agree with them.
 */
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { memberIds } from '../../../../backend/people/accounts'
import { orderSteps } from '../../../../backend/production/orders/orderSteps'
import { feiSteps } from '../../../../backend/production/pieceWork/feiSteps'
import { registers } from '../../../../backend/production/pieceWork/registers'
import { cardOf, openApp, says, tab } from '../../../../tests/app'

const trimming = () => orderSteps.find(({ orderId, name }) => orderId === 4 && name === '剪线头')!

beforeEach(() => openApp('pages/workbench/tail/tail', {}, 'worker'))

test('good pieces follow from the defective ones until they are typed, and all are registered once', async () => {
  await tab('未完成')
  const row = cardOf('米白S')
  const count = (label: string) => row.getByLabelText(label)
  const tap = (name: string) => row.getByRole('button', { name, exact: true }).click()
  await expect.element(count('合格数量')).toHaveValue('10')
  await count('次品数量').fill('3')
  // 10 open pieces less 3 defective ones leave 7 good.
  await expect.element(count('合格数量')).toHaveValue('7')
  await tap('完成')
  await says('该数据还有可完工数(10)')
  const register = row.getByRole('button', { name: '完工', exact: true }).element() as HTMLElement
  // Two clicks on the bare element, with no waiting in between, imitate a double tap. The total of
  // defective pieces must then be 5, the 2 from before plus these 3; a second registration would
  // make it 8.
  register.click()
  register.click()
  await expect.element(row).toHaveTextContent(/总次品数:? ?5/)
  await tap('完工')
  await says('合格数,次品数,返工数必须填一项')
  expect(registers.all()[0]).toMatchObject({ quantity: 7, inferiorQuantity: 3 })
  await tap('完成')
  await expect.element(row).not.toBeInTheDocument()
  await tab('已完成')
  await expect.element(row).toBeVisible()
  await expect.element(row.getByRole('button', { name: '完工' })).not.toBeInTheDocument()
})

test('what is typed of a step stays there when another one leaves the list', async () => {
  const [first] = feiSteps.all(({ stepId, refId }) => stepId === trimming().id && refId === 2)
  // Copies of an existing step for two more SKUs, with 5 pieces each, give the list two rows of
  // the same kind.
  for (const refId of [3, 4]) feiSteps.add({ ...first, refId, receiveQuantity: 5, distributQuantity: 5 })
  await tab('已接收')
  const [upper, lower] = [cardOf('米白XL'), cardOf('米白L')]
  await lower.getByLabelText('次品数量').fill('1')
  await upper.getByRole('button', { name: '完工', exact: true }).click()
  await expect.element(upper).not.toBeInTheDocument()
  // What was typed must belong to the step and not to its place in the list, which shifts when the
  // upper row goes.
  await expect.element(lower.getByLabelText('次品数量')).toHaveValue('1')
  await expect.element(lower.getByLabelText('合格数量')).toHaveValue('4')
})

test('workers who share a step receive every piece once', async () => {
  const [shared] = feiSteps.all(({ stepId, refId }) => stepId === trimming().id && refId === 2)
  // The finisher has already taken 3 pieces of the same step, which leaves 2 for the worker.
  // Asking for 3 is refused with that limit.
  feiSteps.add({ ...shared, userId: memberIds.finisher, receiveQuantity: 3 })
  await tab('待接收')
  const row = cardOf('米白M')
  await expect.element(row.getByLabelText('接收数')).toHaveValue('2')
  await row.getByLabelText('接收数').fill('3')
  await row.getByRole('button', { name: '确认' }).click()
  await says('接收数量不能大于可接收数(2)')
  await row.getByLabelText('接收数').fill('2')
  await row.getByRole('button', { name: '确认' }).click()
  await says('接收成功')
  expect(shared.receiveQuantity).toBe(2)
})

test('the progress of a SKU shows every worker', async () => {
  await tab('未完成')
  await cardOf('米白S').getByRole('button', { name: '查看进度' }).click()
  await expect.element(page.getByRole('dialog')).toHaveTextContent(/总数量 ?30.*剪线头.*李秀英.*整烫.*欧阳建国/)
})
