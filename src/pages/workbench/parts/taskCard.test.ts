/*
 * Checks which quantity a tail task proposes as good, before and after a part is finished and more
 * is received.
 */
import { expect, test } from 'vitest'
import { orderSteps } from '../../../../backend/production/orders/orderSteps'
import { feiSteps } from '../../../../backend/production/pieceWork/feiSteps'
import { cardOf, openApp, says, tab } from '../../../../tests/app'

test('the rest waits until it is typed, and what the next receipt brings is proposed', async () => {
  const { id: trimming } = orderSteps.find(({ orderId, name }) => orderId === 4 && name === '剪线头')!
  // Five fewer received leaves 5 to work on and 5 that can still be received.
  feiSteps.find(({ stepId, refId }) => stepId === trimming && refId === 1)!.receiveQuantity -= 5
  await openApp('pages/workbench/tail/tail', {}, 'worker')
  await tab('未完成')
  const row = cardOf('米白S')
  const good = row.getByLabelText('合格数量')
  const tap = (name: string) => row.getByRole('button', { name, exact: true }).click()
  await expect.element(good).toHaveValue('5')
  await good.fill('4')
  await tap('完工')
  await says('已完工')
  await expect.element(row).toHaveTextContent(/总合格数:? ?22/)
  // One of the 5 is left over but not proposed. Once 3 more are received, the field offers 1 + 3 =
  // 4.
  await expect.element(good).toHaveValue('')
  await row.getByLabelText('接收数').fill('3')
  await tap('确认')
  await says('接收成功')
  await expect.element(good).toHaveValue('4')
})
