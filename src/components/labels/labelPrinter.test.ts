/*
 * Drives the label pages in a browser against the printer of the test backend and checks what
 * comes out of it. `setMood` decides how that printer behaves, so it has to be set before the step
 * that is to meet the trouble; `printedLabels` and `printedCodes` tell what has been printed so
 * far. The last two tests open no page: they hand the data of a label job straight to
 * `labelPrinter` and read the code back from the picture.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { labelJob } from '@/domain/labels/labelWriter'
import { countedLabel } from '@/domain/labels/materialLabels'
import { stockLabelJob } from '@/domain/labels/stockLabels'
import { storage } from '@/platform/storage'
import { labelPrinter } from '../../../backend/labelPicture'
import { printedLabels, setMood } from '../../../backend/labels'
import { fill, front, openApp, press, reply, says, scanNext } from '../../../tests/app'
import { hurry, printedCodes, scanned } from '../../../tests/printer'

const codes = ['id=1#type=ML', 'id=2#type=ML', 'id=3#type=ML']

/**
 * `begin` runs when the app is open and before the first button is pressed; a test that must do
 * without `hurry` passes an empty function.
 */
async function printLabels(begin = hurry) {
  await openApp('gallery', { only: 'labels' })
  begin()
  await press('打印贴标')
  // Asked before printing starts: only where the browser knows a device already does the page
  // offer it as a button that must be pressed.
  const known = await navigator.bluetooth.getDevices()
  await press('打印')
  if (known.length) await press('标签打印机')
}

test('labels are printed as they are shown', async () => {
  await printLabels()
  await expect.element(page.getByText('已全部打印')).toBeVisible()
  expect(printedCodes()).toEqual(codes)
  // The quotation marks inside the name must come out as they are, though they might end a quoted
  // text early.
  expect(printedLabels.get(2).texts[0]).toBe('品名:32" 弹力"罗纹"布')

  await press('停止')
  await press('关闭')
  await expect.element(page.getByText('物料贴标')).not.toBeInTheDocument()
})

test.each(['leaving', 'refusing'] as const)('a printer that is %s gets the missing labels only', async (mood) => {
  setMood(mood)
  await printLabels()
  await expect.element(page.getByText('打印中断，还有 2 张没有打印')).toBeVisible()
  // A printer that left needs a new start, and the question whether to print only the rest is
  // confirmed; one that refused is simply chosen again.
  if (mood === 'leaving') {
    await press('停止')
    await press('打印')
    await press('确认')
  }
  await press('标签打印机')
  await expect.element(page.getByText('已全部打印')).toBeVisible()
  // One label came out before the break and two after it. Three codes, each once, show that the
  // first was not repeated.
  expect(printedCodes()).toEqual(codes)
})

test('after a break the missing tags come on the paper that is set now; another garment begins anew', async () => {
  await openApp('gallery', { only: 'labels' })
  hurry()
  const printBroken = async (tag: string) => {
    await front.getByRole('checkbox', { name: tag }).click()
    setMood('leaving')
    await press('打印')
  }
  await press('打印吊牌')
  await fill('数量', '3')
  await printBroken('JY2058-Q牛仔蓝M')
  await press('标签打印机')
  await says(/打印中断，还有 2 张没有打印/)
  await press('停止')
  await fill('纸张宽度', '50')
  await press('打印')
  await reply('上次还有 2 张没有打印，只打印这些吗?')
  await press('标签打印机')
  await says('已全部打印')
  // The pictures have 8 dots for each millimetre: 480 / 8 = 60 for the tag before the break, 400 /
  // 8 = 50 for the two after the paper was changed.
  expect(printedLabels.inOrder().map(({ width }) => width / 8)).toEqual([60, 50, 50])

  await press('停止')
  await printBroken('JY2058-Q牛仔蓝M')
  await press('标签打印机')
  await says(/打印中断，还有 2 张没有打印/)
  await press('停止')
  await front.getByRole('checkbox', { name: 'JY2058-Q黑色M' }).click()
  await press('打印')
  await press('标签打印机')
  await says('已全部打印')
  // Two tags of the first garment were still missing. Had they been carried over, they would be
  // among the last three codes.
  expect(printedCodes().slice(-3)).toEqual(Array(3).fill('JY2058-Q黑色M'))
})

test('a printer that is off can be tried again', async () => {
  setMood('off')
  await printLabels()
  await expect.element(page.getByRole('button', { name: '标签打印机' })).toBeEnabled()
  expect(printedCodes()).toEqual([])
  setMood('ready')
  await press('标签打印机')
  await expect.element(page.getByText('已全部打印')).toBeVisible()
})

test('who waits for a printer that is off can stop', async () => {
  setMood('off')
  // Without `hurry`, so that the page is still connecting when the test looks.
  await printLabels(() => {})
  await expect.element(page.getByText('正在连接')).toBeVisible()
  await press('停止')
  await expect.element(page.getByText('请选择打印设备')).not.toBeVisible()
  // `exact` is needed because 打印 is also a part of 标签打印机, the name of the printer's button.
  await expect.element(page.getByRole('button', { name: '打印', exact: true })).toBeEnabled()
})

test('labels printed once more right after the first time come out, too', async () => {
  await openApp('pages/warehouse/materielNumberSignPrint')
  await scanNext('id=5#type=ML')
  await expect.element(page.getByLabelText('实际数量')).toHaveValue('400')
  await press('打印')
  const printer = page.getByRole('button', { name: '标签打印机' })
  if (!storage.get('storageBlueName')) await printer.click()
  await expect.element(page.getByText('已全部打印')).toBeVisible()
  setMood('slow')
  await printer.click()
  await reply('已全部打印，确定再打印一次吗?')
  // Both runs count, the first label and its repetition. The slow printer needs time, hence the
  // polling.
  await expect.poll(printedCodes).toHaveLength(2)
})

test.each([50, 100])('the code on a label of %s mm can be read, however long it is', async (width) => {
  const goods = {
    orderId: 'CG1001',
    purchaseRecordId: 1234567,
    purchaseType: 1,
    templateId: 57,
    receiveWay: 0,
    num: '123456',
    categoryNum: 'JY2031-C',
    supplier: '恒润针织',
    part: '主面料',
    templateName: '精梳棉汗布JM3201',
    color: '米白',
    unit: 0,
    number: 25.6,
  } as const
  const [label] = labelPrinter()(labelJob({ width, height: 82 }, [countedLabel(goods)]).getData())
  // The code joins `purchaseRecordId`, `num` and `purchaseType` with a fixed ending.
  expect(await scanned(label.picture)).toBe('1234567#123456#1#STL')
})

// The texts hold what is easily lost on the way: `&`, `#`, quotation marks, a character of two
// UTF-16 units (𠮷), and 50 characters that take 150 bytes in UTF-8.
test.each(['黑&白1#L', 'id=15#position=二楼"东"区#type=depot', 'AB123红色L', '样衣𠮷', '蓝'.repeat(50)])(
  'scanners read what a printed code says: %s',
  async (text) => {
    const stock = { brand: '', sampleNum: '', categoryNum: '', color: '' }
    const wide = labelJob({ width: 100, height: 82 }, [(label) => label.code(text)])
    const jobs = [stockLabelJob([{ ...stock, qrcode: text }]), wide]
    for (const { picture } of jobs.flatMap((job) => labelPrinter()(job.getData())))
      expect(await scanned(picture)).toBe(text)
  },
)
