/*
 * Follows deliveries from a scanned label through signing to printed labels, and checks what a
 * user with fewer rights gets to see. The page is operated as a user would, while the purchase
 * records, strips and roles behind it are read or changed directly.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { handleGoodCode } from '@/api/scannedCodes'
import { setMood } from '../../../backend/labels'
import { roles } from '../../../backend/people/roles'
import { purchaseCode } from '../../../backend/warehouse/purchases/purchaseCodes'
import { purchaseRecords } from '../../../backend/warehouse/purchases/purchases'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { loseAnswer, openApp, press, says, scanNext } from '../../../tests/app'
import { hurry, printedCodes } from '../../../tests/printer'

const cards = page.getByRole('article')

/** The labels of the first delivery's three strips. */
const codes = () =>
  strips
    .all((each) => each.purchaseRecordId === 1)
    .map((strip) => purchaseCode(1, strip))
    .reverse()

test('a scanned label finds its order’s deliveries, which are signed for and labelled', async () => {
  await openApp('pages/warehouse/materielSignPrint')
  await expect.element(page.getByText('请扫描采购物料贴标，或选择查询条件')).toBeVisible()
  // codes() is reversed, so this is the label of the last strip.
  await scanNext(codes()[0])
  await expect.element(cards).toHaveTextContent('CG1001未签收')
  await expect.element(cards.getByRole('checkbox')).toBeChecked()

  // The answer to the signing request gets lost, yet success must be told and the record must hold
  // the new status.
  loseAnswer('confirmSignBatch')
  await press('签收')
  await says(/CG1001 · .*3条/)
  await press('确认')
  await says('签收成功')
  await expect.element(cards).toHaveTextContent('CG1001已签收')
  expect(purchaseRecords.get(1).signStatus).toBe(2)

  await cards.getByRole('checkbox').click()
  // Refused because the delivery is signed by now; the same delivery can still be printed below.
  await press('签收')
  await expect.element(page.getByText('请选择未签收的数据')).toBeVisible()

  hurry()
  await press('打印贴纸')
  // The order counts too: the last strip is printed first. Index 2 below is therefore the first
  // strip, whose label must lead back to its order and record.
  await vi.waitFor(() => expect(printedCodes()).toEqual(codes()))
  expect(await handleGoodCode(printedCodes()[2])).toMatchObject({ orderId: 'CG1001', recordId: '1' })

  // With the printer off the page asks for a device; stopping must make the print button usable
  // again.
  setMood('off')
  await press('打印贴纸')
  await expect.element(page.getByText('请选择打印设备')).toBeVisible()
  await press('停止')
  await expect.element(page.getByRole('button', { name: '打印贴纸' })).toBeEnabled()
})

test('a scanned label ticks the deliveries of its own kind, whichever stand in front', async () => {
  await openApp('pages/warehouse/materielSignPrint')
  await scanNext(purchaseCode(2))
  await expect.element(cards).toHaveTextContent('尼龙拉链LL0520')
  await expect.element(cards.getByRole('checkbox')).toBeChecked()
  // No tab was clicked, so the scan itself has to switch to the right one.
  await expect.element(page.getByRole('tab', { name: '辅料签收打印' })).toHaveAttribute('aria-selected', 'true')
})

test('everybody sees the deliveries that he may sign for', async () => {
  // With this single right there is one tab, which the strict locator below relies on.
  roles.get(2).codes = ['stockEntryBillDetailSignListOfGarmentAccessory']
  await openApp('pages/warehouse/materielSignPrint', {}, 'worker')
  await expect.element(page.getByRole('tab')).toHaveTextContent('辅料签收打印')
  // This label brings up no delivery for the worker: the prompt stays until the list is asked for
  // by status.
  await scanNext('id=57#type=ML')
  await expect.element(page.getByText('请扫描采购物料贴标')).toBeVisible()
  await press('未签收')
  await expect.element(cards).toHaveTextContent('尼龙拉链LL0520')
})
