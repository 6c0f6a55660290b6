/*
 * Covers the two sides of sequence codes: one page makes and prints new ones, the other scans one
 * and prints the purchase of its strip. What came out is read from the test printer and from
 * `printedLabels`, whose first entry is the latest. The last test also changes the printer's mood
 * while a job is running.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { printedLabels, setMood } from '../../../backend/labels'
import { strips } from '../../../backend/warehouse/purchases/strips'
import { choose, openApp, press, says, scanNext } from '../../../tests/app'
import { printed } from '../../../tests/printer'

test('each new sequence code gets a label that a scanner reads', async () => {
  await openApp('pages/printManagement/printSequence')
  await page.getByLabelText('打印数量').fill('05')
  await choose('打印')
  await expect.element(page.getByText('请输入正整数!!')).toBeVisible()
  await page.getByLabelText('打印数量').fill('2')
  await choose('打印')
  // Index 1 is the second figure, so once it shows, both codes can be read.
  await expect.element(page.getByRole('figure').nth(1)).toBeVisible()
  const codes = page
    .getByRole('figure')
    .all()
    .map((each) => each.element().textContent)
  expect(codes[0]).toMatch(/^\d{12}$/)
  expect(await printed(() => press('打印所有'))).toEqual(codes)
})

test('a scanned sequence code prints the purchase of its strip', async () => {
  await openApp('pages/warehouse/printSequence')
  // Twelve characters like a real code, but not all of them digits.
  await scanNext('1234567890AB')
  await expect.element(page.getByText('请扫正确的序列号二维码')).toBeVisible()
  await scanNext('202400000018')
  await expect.element(page.getByText('CG1003')).toBeVisible()
  await printed(() => choose('打印'))
  expect(printedLabels.all()[0].texts).toEqual(
    expect.arrayContaining(['采购单号:CG1003', '款式编号:JY2058-Q', '数量:92']),
  )
})

test('a strip gets its own label, also when that of the one before did not come out', async () => {
  // Gives another strip a code of its own, so that the two scans lead to different purchases,
  // CG1003 and CG1001.
  strips.get(1).sequenceNum = '202400000019'
  await openApp('pages/warehouse/printSequence')
  await scanNext('202400000018')
  await expect.element(page.getByText('CG1003')).toBeVisible()
  // A slow printer keeps the job open long enough to be broken off by switching it off.
  setMood('slow')
  await choose('打印')
  await press('标签打印机')
  await expect.element(page.getByText('正在打印，还有 1 张')).toBeVisible()
  setMood('off')
  await says(/打印中断/)
  setMood('ready')
  // The interrupted job is given up here. The label printed next must be that of CG1001, not the
  // one left over from CG1003.
  await press('停止')
  await scanNext('202400000019')
  await expect.element(page.getByText('CG1001')).toBeVisible()
  await printed(() => choose('打印'))
  expect(printedLabels.all()[0].texts).toContain('采购单号:CG1001')
})
