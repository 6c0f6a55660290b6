/*
 * Registers finishing work on one unfinished delivery, corrects it by its defective pieces and
 * takes it back, comparing the page with the stored share.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { booked, inspectionOf } from '../../../../backend/deliveries/deliveries'
import { sharesOfFlow } from '../../../../backend/production/pieceWork/deliveredWork'
import { doneAt } from '../../../../backend/production/pieceWork/registers'
import { freePieces, isRegistered } from '../../../../backend/production/pieceWork/shares'
import { skus } from '../../../../backend/styles/styles'
import { openApp, press, says } from '../../../../tests/app'

test('work is registered for a SKU, whoever has the step, and taken back', async () => {
  const { id: flowId } = booked(({ id }) => inspectionOf(id)?.finished === false)[0]
  // More than 4 free pieces leave good ones after 2 are called defective: of 5, 3 remain.
  const share = sharesOfFlow(3, flowId).find((each) => !isRegistered(each) && freePieces(each) > 4)!
  const most = freePieces(share)
  await openApp('pages/workbench/tail/detail', { flowId, type: 3 }, 'finisher')
  await page.getByText(/^2\. 包装, 金额: /).click()
  const card = page
    .getByRole('article')
    .filter({ hasText: skus.get(share.refId).code })
    .last()
  const count = (label: string) => page.getByRole('spinbutton', { name: label })

  await card.getByRole('button', { name: '登记' }).click()
  await expect.element(count('合格数量')).toHaveValue(String(most))
  // One defective piece more than can be received breaks the limit whatever the good count is.
  await count('次品数量').fill(String(most + 1))
  await press('确定')
  await says(`合格数量+次品数+返工数不能大于可接收数量(${most})`)
  await count('次品数量').fill('2')
  // The good count follows the defective one until the sum is the free quantity again.
  await expect.element(count('合格数量')).toHaveValue(String(most - 2))
  await press('确定')
  await says('接收成功')
  expect(doneAt(share)).toEqual({ quantity: most - 2, inferiorQuantity: 2, reworkQuantity: 0 })

  await card.getByRole('button', { name: '取消登记' }).click()
  await says('取消成功')
  expect(isRegistered(share)).toBe(false)
  // Exact, since the button for cancelling contains the same word.
  await expect.element(card.getByRole('button', { name: '登记', exact: true })).toBeVisible()
})
