/*
 * Finishes a cutter's open tasks through the page, first a single one and then all the rest at
 * once, and compares the list with the shares in the records.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { memberIds } from '../../../../backend/people/accounts'
import { feiSteps } from '../../../../backend/production/pieceWork/feiSteps'
import { choose, openApp, says } from '../../../../tests/app'

const open = () => feiSteps.all(({ type, userId, finished }) => type === 0 && userId === memberIds.cutter && !finished)

test('a cutter finishes one order, then his whole day in one go', async () => {
  const tasks = open().length
  await openApp('pages/workbench/feiStepCutWork/index', {}, 'cutter')
  await expect.element(page.getByRole('article').first()).toBeVisible()
  await choose('批量完工')
  await says('请选择数据')
  await page.getByRole('button', { name: '完工', exact: true }).first().click()
  await says('操作成功')
  // Polled, because the list gets shorter only some time after the success message.
  await expect.poll(() => page.getByRole('article').all().length).toBe(tasks - 1)
  await choose('全选')
  await choose('批量完工')
  await says('暂无数据')
  expect(open()).toEqual([])

  await page.getByRole('tab', { name: '已完成' }).click()
  // At least as many, since tasks finished before this test may be listed here too.
  await expect.poll(() => page.getByRole('article').all().length).toBeGreaterThanOrEqual(tasks)
  await expect.element(page.getByRole('checkbox')).not.toBeInTheDocument()
})
