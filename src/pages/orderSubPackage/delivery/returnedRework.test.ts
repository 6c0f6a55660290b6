/*
 * Takes one returned note through the delivery page as a factory user: rework is ordered for it
 * first, then its two lines are signed one after the other until the card leaves the list. The
 * note and its lines are the backend's own records, so the checks see each change without reading
 * anything again. Both kinds of request lose their answer once, and success must be reported all
 * the same.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { linesOnNote, returnNotes } from '../../../../backend/deliveries/defects/returns'
import { reworkBatches } from '../../../../backend/production/rework/reworkBatches'
import { cardOf, choose, front, loseAnswer, openApp, press, says } from '../../../../tests/app'

test('a factory signs for returned goods SKU by SKU, and has them done again', async () => {
  const { id } = returnNotes.find((note) => linesOnNote(note.id).every(({ signed }) => !signed))!
  const [first, second] = linesOnNote(id)
  await openApp('pages/orderSubPackage/delivery/index', { right: 'returnFactorySign', tab: 2, refId: id }, 'factory')
  const num = `TH${String(id).padStart(6, '0')}`
  await expect.element(page.getByLabelText('清除条件')).toHaveTextContent(num)
  const note = cardOf(num)

  await note.getByRole('checkbox').click()
  await choose('新增返工单')
  // No price has been typed yet, so confirming must be refused before anything is ordered.
  await press('确认')
  await says('请输入最多保留两位小数的值')
  await expect.element(front.getByPlaceholder('价格').first()).toBeVisible()
  const prices = front.getByPlaceholder('价格').all()
  for (const price of prices) await price.fill('0.5')
  loseAnswer('reworkBatchReturnAdd')
  await press('确认')
  await says(/新增成功/)
  const ordered = reworkBatches.all(({ returnFlowId }) => returnFlowId === id)
  expect(ordered).toHaveLength(prices.length)
  expect(ordered[0]).toMatchObject({ kind: 'return', price: 0.5, quantity: first.quantity })

  loseAnswer('factorySign')
  await note.getByRole('button', { name: '签收', exact: true }).nth(1).click()
  await press('确认')
  await says(/签收成功/)
  // Counts the signed lines and leaves open which of the two it was; one must still wait, or the
  // card would go too early.
  await expect.poll(() => [first.signed, second.signed].filter(Boolean)).toHaveLength(1)
  await note.getByRole('button', { name: '签收', exact: true }).first().click()
  await press('确认')
  await expect.element(note).not.toBeInTheDocument()
  expect(first.signed && second.signed).toBe(true)
})
