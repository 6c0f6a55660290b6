/*
 * Runs the strip label page in a browser along two routes: goods chosen by order number and goods
 * found by scanning. Both end in printing and a comparison of the codes that came out; the first
 * route also reads the last text on the label.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { printedLabels } from '../../../backend/labels'
import { purchaseCode } from '../../../backend/warehouse/purchases/purchaseCodes'
import { openApp, press, scanNext } from '../../../tests/app'
import { hurry, printedCodes } from '../../../tests/printer'

const cards = page.getByRole('article')
const choose = async (field: string, ...options: string[]) => {
  await page.getByRole('combobox', { name: field }).click()
  for (const option of options) await page.getByRole('option', { name: option }).click()
}

test('strips of an order are labelled with what was counted', async () => {
  await openApp('pages/warehouse/materielNumberSignPrint')
  await page.getByLabelText('采购单号').fill('CG1002')
  await choose('品名/编码', '亚麻混纺布YM2207')
  await choose('条数编码', '全部', '1004')
  // Going back closes the list of strips, which stays open for several choices; the page beneath
  // remains.
  history.back()
  await expect.element(cards.nth(1)).toBeVisible()
  await cards.first().getByLabelText('实际数量').fill('48.5')
  // Takes the second strip out, so that one code is printed, for the strip with 48.5.
  await cards.nth(1).getByRole('checkbox').click()
  hurry()
  await press('打印')
  await vi.waitFor(() => expect(printedCodes()).toEqual(['3#1004#1#STL']))
  expect(printedLabels.get(1).texts.at(-1)).toBe('实数:48.5码')
})

test('a scanned material label lists what is in stock, also after a purchase label', async () => {
  await openApp('pages/warehouse/materielNumberSignPrint')
  await scanNext(purchaseCode(2))
  await expect.element(cards).toHaveTextContent('尼龙拉链LL0520')
  await scanNext('id=5#type=ML')
  // The locator must match one card, so this scan has to replace the zip's card.
  await expect.element(cards).toHaveTextContent('树脂纽扣NK1120')
  await expect.element(cards.getByLabelText('实际数量')).toHaveValue('400')
  hurry()
  await press('打印')
  await vi.waitFor(() => expect(printedCodes()).toEqual(['id=5#type=ML']))
})
