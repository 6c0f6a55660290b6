/*
 * Follows found rework through its desk in the browser: counting and confirming it, returning it
 * on a note, and calling that back. Each test starts from a fault line that still has pieces to
 * return and checks the outcome in the backend's records.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { skuLineCode } from '@/domain/codes/garmentCodes'
import { faultLines, returnable, reworkConfirmationOf } from '../../../../../backend/deliveries/defects/faults'
import { returnedOf, returnLines, returnNotes } from '../../../../../backend/deliveries/defects/returns'
import { skus } from '../../../../../backend/styles/styles'
import { cardOf, choose, openApp, press, says, scanNext, shows, tab } from '../../../../../tests/app'

const desk = 'pages/order/receivingInspection/rework'

test('found rework is counted, goes back to its factory on a note, and can be called back', async () => {
  // Exactly one returnable piece makes 0 and 2 the nearest wrong counts on either side of the
  // right one.
  const line = faultLines.find((each) => each.kind === 'rework' && returnable(each) === 1)!
  const { code } = skus.get(line.skuId)
  const sku = page.getByRole('button', { name: code })
  const count = page.getByRole('spinbutton', { name: `${code}件数` })

  await openApp(`${desk}/index`, {}, 'inspector')
  await page.getByText(/^远山制衣厂\(\d+\)$/).click()
  await shows(`${desk}/out/list`)
  await sku.click()
  await count.fill('0')
  await choose('确认')
  await says('请输入确认数量(正整数)')
  await count.fill('2')
  await choose('确认')
  await says('确认数量不能大于返工数(1)')
  await count.fill('1')
  await choose('确认')
  await expect.element(page.getByRole('dialog')).toHaveTextContent(new RegExp(`${code}\\s*1件`))
  await press('确认')
  await says('确认成功')
  const confirmation = reworkConfirmationOf(line)!
  expect(confirmation.quantity).toBe(1)

  await tab(/^已确定/)
  await sku.click()
  // One piece is confirmed and none returned yet, so 2 is again one too many.
  await count.first().fill('2')
  await choose('退货')
  await says('退货数要小于确认数-已退货数')
  await count.first().fill('1')
  await choose('退货')
  await press('确认')
  await says('退货成功')
  expect(returnedOf(confirmation)).toBe(1)
  // With its only confirmed piece returned, the SKU has to leave this tab.
  await expect.element(sku).not.toBeInTheDocument()

  await tab(/^退货单/)
  const { id } = returnNotes.all()[0]
  // The number is filled up to six digits: note 42 is looked up as TH000042.
  const note = cardOf(`TH${String(id).padStart(6, '0')}`)
  await note.getByRole('button', { name: '展开' }).click()
  await note.getByRole('button', { name: code }).click()
  await note.getByRole('button', { name: '撤回' }).click()
  await press('确认')
  await says('撤回成功')
  // Calling back removes the line from the note and makes the confirmed piece returnable again.
  expect(returnLines.find((each) => each.noteId === id && each.confirmationId === confirmation.id)).toBeUndefined()
  expect(returnedOf(confirmation)).toBe(0)
})

test('who confirms a whole SKU hears what a colleague has found of it meanwhile', async () => {
  const line = faultLines.find((each) => each.kind === 'rework' && returnable(each) > 0)!
  await openApp(`${desk}/index`, {}, 'inspector')
  await page.getByText(/^远山制衣厂\(\d+\)$/).click()
  await shows(`${desk}/out/list`)
  await choose('确认')
  await says(/^\d+件$/)
  // Adds 100 pieces while the question is open. Confirming must then ask again with the new sum
  // instead of sending; the pattern below expects that sum between 100 and 199.
  const { id } = faultLines.add({ ...line, quantity: 100 })
  await press('确认')
  await says(/^1\d\d件$/)
  await press('取消')
  // Takes the added line out again, so that it does not stay in the records for later tests.
  faultLines.remove(id)
})

test('a scanned delivery leads to its factory, whose page then shows and takes no other rework', async () => {
  const line = faultLines.find((each) => each.kind === 'rework' && returnable(each) > 0)!
  await openApp(`${desk}/index`, {}, 'inspector')
  await says(/^远山制衣厂/)
  // The code carries both the delivery and the SKU, and scanning it has to open the factory's page
  // without a tap.
  await scanNext(skuLineCode({ num: line.flowId, type: 8, skuId: line.skuId }))
  await shows(`${desk}/out/list`)
  // No SKU is unfolded or counted here, so the whole quantity is confirmed and nothing returnable
  // may remain.
  await choose('确认')
  await press('确认')
  await says('确认成功')
  expect(returnable(line)).toBe(0)
})
