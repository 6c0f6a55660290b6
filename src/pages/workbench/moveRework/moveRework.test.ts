/*
 * Hands rework over from the list by delivery and checks that a tick does not outlast a change of
 * tabs: what is no longer seen as ticked must not be sent.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { faultLines, returnable } from '../../../../backend/deliveries/defects/faults'
import { cardOf, openApp, press } from '../../../../tests/app'

test('ticked rework is handed over, as long as the tick is to be seen', async () => {
  const line = faultLines.find((each) => each.kind === 'rework' && returnable(each) > 0)!
  // The card is found by the number padded to six digits, so a flowId of 12 reads SH000012.
  const card = cardOf(`SH${String(line.flowId).padStart(6, '0')}`)
  await openApp('pages/workbench/moveRework/index', {}, 'inspector')
  await page.getByRole('tab', { name: '交货单号' }).click()
  await card.getByRole('checkbox').last().click()
  // Going to another tab and back drops the tick, so the first attempt finds nothing chosen.
  await page.getByRole('tab', { name: '加工厂/供应商' }).click()
  await page.getByRole('tab', { name: '交货单号' }).click()
  await card.getByRole('button', { name: '移交勾选' }).click()
  await expect.element(page.getByText('请选择数据')).toBeVisible()
  await card.getByRole('checkbox').last().click()
  await card.getByRole('button', { name: '移交勾选' }).click()
  await press('确认')
  await expect.element(card).not.toBeInTheDocument()
  expect(line.transferred).toBe(true)
  await page.getByRole('tab', { name: '已移交' }).click()
  await expect.element(card).toBeVisible()
})
