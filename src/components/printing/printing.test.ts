/*
 * Prints delivery sheets through a simulated print service that takes the place of WebSocket for
 * the whole module. The tests check what the user is told and which pages came out, reading the
 * codes back from their JPEGs. The mood of the service, `late` and `success` steer its answers,
 * and they are reset after each test because all tests share them.
 */
import { BarcodeDetector } from 'barcode-detector/ponyfill'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { readCode } from '@/platform/camera'
import { printedPages, printService, socketsWith, takeJob, type ServiceMood } from '../../../backend/printService'
import { cardOf, choose, openApp, press, says } from '../../../tests/app'

/** What an earlier job is answered only now. */
let late: string[] = []
let success = 'true'
// An empty message is no job, and its answer passes untouched. For a job, the late answers come
// first, so the app meets them before its own.
globalThis.WebSocket = socketsWith(async (text) => {
  const answers = await takeJob(text)
  return text ? answers && [...late, ...answers.map((answer) => answer.replace('true', success))] : answers
})
afterEach(() => {
  late = []
  success = 'true'
  printService.mood = 'ready'
})

beforeEach(async () => {
  await openApp('pages/orderSubPackage/delivery/index', {}, 'factory')
  await cardOf('SC1004-1').getByRole('button', { name: '交货明细' }).click()
})

async function openSheet() {
  await cardOf('SH002006').getByRole('checkbox').click()
  await choose('打印交货单')
  await press('远程打印')
}

test('the sheet of a delivery comes out of a printer in the office, with codes that can be scanned', async () => {
  await openSheet()
  await press('打印')
  await says('已打印')
  const [{ jpeg, printer }] = printedPages.all()
  expect(printer).toBe('工厂打印机')
  expect(await readCode(new Blob([jpeg]))).toMatch(/JY2044-Q/)
})

test('a long sheet takes several pages, and no code is cut', async () => {
  // `all()` below does not wait for elements, so the list has to be there before its boxes are
  // counted.
  await expect.element(cardOf('SH002006')).toBeVisible()
  for (const box of page.getByRole('checkbox').all()) await box.click()
  await choose('打印交货单')
  await press('远程打印')
  await press('打印')
  await says('已打印')
  const pages = printedPages.all().reverse()
  expect(pages.length).toBeGreaterThan(1)
  const found = await Promise.all(pages.map(({ jpeg }) => new BarcodeDetector().detect(new Blob([jpeg]))))
  // A code cut by a page break could be read on neither page, so as many must be found as the
  // sheet shows.
  expect(found.flat()).toHaveLength(document.querySelectorAll('.packDelivery img').length)
})

test('whoever finds the printer dead hears what to do, and can print as soon as it is mended', async () => {
  const printing = async (mood: ServiceMood, told: string | RegExp) => {
    printService.mood = mood
    await press('打印')
    await says(told)
  }
  await openSheet()
  await printing('off', /请先看看有没有出纸/)
  await press('知道了')
  // The same failure gets other advice the second time: first to look for paper that came out,
  // then to check that the printing computer is on.
  await printing('off', /请确认打印电脑已开机/)
  await says('需要安装lodop!!!')
  await press('知道了')
  // Reports success, but for an earlier job: it must not be taken for the answer to this one,
  // which does not print.
  late = ['0=true']
  await printing('empty', /工厂打印机没有打印。请检查它的电源、纸张和网线/)
  await press('知道了')
  success = '排队中'
  await printing('ready', '不确定是否已经打印')
  await press('知道了')
  success = 'true'
  await printing('ready', '已打印')
})
