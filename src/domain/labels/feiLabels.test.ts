/*
 * Checks bundle labels by their printer commands. Each job is decoded from GBK and split into
 * lines, from which the tests pick texts, the QR code and coordinates.
 */
import { expect, test } from 'vitest'
import { readGarmentCode } from '../codes/garmentCodes'
import { feiLabelForm, feiLabelJob } from './feiLabels'

const order = { name: '圆领短袖T恤', categoryNum: 'JY2031-C', orderId: 'CG1001', deliveryDate: '' }
const ticket = {
  id: 1,
  num: 'A123',
  bed: 2,
  number: 7,
  quantity: 20,
  skuId: 1,
  code: 'JY2031-C米白S',
  color: '米白',
  size: 'S',
  flowId: '' as const,
  totalQuantity: 320,
  totalNumber: 16,
}

/**
 * `filter(Boolean)` drops the blank line that opens each job and the empty rest after its last
 * line break.
 */
const commands = (tickets = [ticket], form = {}) =>
  new TextDecoder('gbk')
    .decode(Uint8Array.from(feiLabelJob(order, tickets, { ...feiLabelForm, ...form }).getData()))
    .split('\r\n')
    .filter(Boolean)

const places = (lines: string[]) => lines.flatMap((line) => /^(QRCODE|TEXT) (\d+,\d+)/.exec(line)?.[2] ?? [])

test('a fei label tells what the bundle is, below a code that leads to its ticket', () => {
  const label = commands()
  expect(label.slice(0, 2)).toEqual(['SIZE 40 mm,82 mm', 'CLS'])
  // Split at its quotes, a TEXT command has the font at 1 and its text at 3.
  const texts = label.filter((line) => line.startsWith('TEXT')).map((line) => line.split('"')[3])
  expect(texts).toEqual([
    '款式名称:圆领短袖T恤',
    '款式编号:JY2031-C',
    '订单编号:CG1001',
    '交货日期:',
    '颜色:米白',
    '床次:2',
    '尺码:S',
    '扎号:7',
    '件数:20',
    '总量:320',
    '扎数:16',
  ])
  const code = label.find((line) => line.startsWith('QRCODE'))!.split('"')[1]
  expect(readGarmentCode(code)).toMatchObject({ type: 11, skuId: 'A123' })
})

test('the offsets move the texts, and the code to the side only', () => {
  // The code stands at 10 + 40 = 50, the texts start at 20 + 190 = 210, and the second of a pair
  // stands 150 dots further right.
  expect(places(commands()).slice(0, 8)).toEqual([
    '50,20',
    '10,210',
    '10,240',
    '10,270',
    '10,300',
    '10,330',
    '10,360',
    '160,360',
  ])
  // Left 12 moves both, but top 5 moves only the texts, from 210 to 215.
  expect(places(commands([ticket], { left: '12', top: '5' })).slice(0, 2)).toEqual(['52,20', '12,215'])
  expect(commands([])).toEqual(['SIZE 40 mm,82 mm'])
})
