/*
 * Checks, for handing over from cutting and for receiving in the workshop, that the hint about
 * entering the rest follows the typed quantity: absent at the full 20, shown at 15 and gone again
 * at 20.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openApp, press } from '../../../../../../tests/app'

test.each([
  ['裁床', '裁床交货'],
  ['车间', '接收裁片'],
])('whoever types a part of a bundle reads where the rest is entered (%s)', async (stage, action) => {
  await openApp('pages/order/cutting/cutting', { id: 4, categoryId: 1, productionType: '0,1,2', outBatchId: 1 })
  await page.getByRole('tab', { name: stage }).click()
  await press(action)
  const rest = page.getByText('「车间 › 接收数量 › 改」')
  const count = page.getByRole('dialog').getByLabelText('数量').first()
  await expect.element(count).toHaveValue('20')
  await expect.element(rest).not.toBeInTheDocument()
  await count.fill('15')
  await expect.element(rest).toBeVisible()
  await count.fill('20')
  await expect.element(rest).not.toBeInTheDocument()
})
