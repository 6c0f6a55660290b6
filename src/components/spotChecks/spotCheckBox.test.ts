/*
 * Opens a stored spot check in its form, changes only the quantity, and compares the whole record
 * in the test backend before and after.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { spotChecks } from '../../../backend/deliveries/inspection/spotChecks'
import { openApp } from '../../../tests/app'
import { showWidget } from '../../../tests/widget'
import SpotCheckBox from './spotCheckBox.vue'

test('a stored check is put right: its goods stay, its problems are named', async () => {
  const stored = spotChecks.find(({ problems }) => problems.length > 0)!
  stored.img = '[{"id":1,"path":"spotCheck/1.png"}]'
  // A copy, taken after the picture was set: the stored object itself might change with the save
  // and would then prove nothing.
  const before = { ...stored }
  await openApp('pages/profile/profile')
  const told: string[] = []
  showWidget(SpotCheckBox, {
    type: 4,
    orderInfo: {
      id: stored.id,
      orderId: 'CG1004',
      deliveryNum: 'SH002001',
      categoryNum: 'JY2044-Q',
      code: 'JY2044-Q-S',
      quantity: stored.quantity,
      resultType: 0,
      resultIds: stored.problems.join(),
      problemQuantity: stored.problemQuantity,
      problemImg: [
        {
          id: 1,
          path: 'spotCheck/1.png',
          url: '/files/1.png',
        },
      ],
    },
    onHandleOk: () => told.push('ok'),
  })
  // The form was given only the ids of the problems, so this name must have been looked up.
  await expect.element(page.getByRole('button', { name: '做工/线头未清' })).toBeVisible()
  await page.getByRole('spinbutton', { name: '抽检件数' }).fill('8')
  await page.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => told).toEqual(['ok'])
  // Everything but the quantity has to survive the save, the picture and the problems included.
  expect(spotChecks.get(stored.id)).toEqual({ ...before, quantity: 8 })
})
