/*
 * Builds SKU labels from a delivery note, decodes the printer commands from GBK and checks paper
 * size, positions, the style line and the code's content.
 */
import { expect, test } from 'vitest'
import { readGarmentCode } from '../codes/garmentCodes'
import { skuLabelJob, skuLabels } from './skuLabels'

const sku = {
  num: 31,
  skuId: 9,
  code: 'JY2044-Q卡其S',
  categoryNum: 'JY2044-Q',
  color: '卡其',
  size: 'S',
  quantity: 10,
}
const note = {
  orderId: 'CG1004',
  factoryName: '远山制衣厂',
  skuInfo: [
    { ...sku, deliveryNum: 'SH002004' },
    { ...sku, categoryNum: '', deliveryNum: 'SH002004' },
  ],
}

test('a SKU label tells what was delivered, below a code that leads to it', () => {
  const labels = skuLabels(note, 1)
  const [size, ...commands] = new TextDecoder('gbk')
    .decode(Uint8Array.from(skuLabelJob([labels[0]], { left: '15', top: '5' }).getData()))
    .split('\r\n')
    .filter(Boolean)
  expect(size).toBe('SIZE 35 mm,70 mm')
  // The code stands at 20; with its height of 240 and the top offset of 5 the texts begin at 265.
  // Colour and size share the row at 355.
  expect(commands.flatMap((line) => /^(?:QRCODE|TEXT) (\d+,\d+)/.exec(line)?.[1] ?? [])).toEqual([
    '25,20',
    '15,265',
    '15,295',
    '15,325',
    '15,355',
    '165,355',
    '15,385',
    '15,415',
  ])
  // The second SKU has an empty categoryNum, so its code stands in.
  expect(labels.map(({ lines }) => lines[2])).toEqual([['款式编号:JY2044-Q'], ['款式编号:JY2044-Q卡其S']])
  expect(readGarmentCode(labels[0].code)).toMatchObject({ num: '31', type: 1, skuId: '9', skuCode: sku.code })
})
