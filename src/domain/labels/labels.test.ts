/*
 * Checks label jobs from the single command up to whole material, stock and bundle labels. Most
 * tests send a job's bytes through the backend's label printer and look at the codes, texts and
 * boxes it reports; a few compare the commands themselves. The goods are variations of one
 * delivery, so each case shows only the fields that matter to it. The last tests cover how a job
 * is measured, cut and compared after it was built.
 */
import { expect, test } from 'vitest'
import { labelPrinter } from '../../../backend/labelPicture'
import type { LabelledTicket } from '../production/feiTicket'
import type { LabelledGoods, DeliveredStrip } from '../warehouse/purchases/deliveries'
import { feiLabelJob } from './feiLabels'
import { jpPrinter, type LabelJob } from './jpPrinter'
import { labelJob } from './labelWriter'
import { countedLabel, deliveryLabels, type LabelledDelivery } from './materialLabels'
import { stockLabelJob } from './stockLabels'

const read = (job: LabelJob) => new TextDecoder('gbk').decode(Uint8Array.from(job.getData()))

/** What comes out of a printer that gets the job. */
const printed = (job: LabelJob) => labelPrinter()(job.getData())

test('a job is written in the printer’s language', () => {
  const job = jpPrinter.createNew()
  job.init()
  job.setSize('60', '82')
  job.setCls()
  // 20.4 is rounded to 20. ASCII content in mode "A" goes without a byte count, while mode "M"
  // puts one in front: the 5 bytes of C#9=2 give B0005.
  job.setQR(3, 20.4, 'L', 12, 'A', 'id=57#type=ML')
  job.setQR('3', 20, 'H', 10, 'M', 'C#9=2')
  job.setText(20, 300, 'TSS24.BF2', 1, 1, '品名:针织')
  job.setText(20, 330, 'TSS24.BF2', 1, 1)
  job.setBar(10, 48, 300, 1)
  job.setBox(1, 2, 30, 40, 2)
  job.setPagePrint()
  // The first empty entry is the bare line break from `init`, the last one what follows the final
  // command.
  expect(read(job)).toBe(
    [
      '',
      'SIZE 60 mm,82 mm',
      'CLS',
      'QRCODE 3,20,L,12,A,0,"id=57#type=ML"',
      'QRCODE 3,20,H,10,M,0,"B0005C#9=2"',
      'TEXT 20,300,"TSS24.BF2",0,1,1,"品名:针织"',
      'TEXT 20,330,"TSS24.BF2",0,1,1,""',
      'BAR 10,48,300,1',
      'BOX 1,2,30,40,2',
      'PRINT 1',
      '',
    ].join('\r\n'),
  )
})

test.each(['12" 宽"\r\nPRINT 9\r\n"', '昞"', '\\"', '龘 〇'])('what was typed stays text: %j', (typed) => {
  const job = stockLabelJob([{ qrcode: typed, brand: typed, sampleNum: '', categoryNum: '', color: '' }])
  const [label, ...others] = printed(job)
  // A run of line breaks becomes one space, and quotes come back as typed, in the code as well as
  // in the text.
  const asPrinted = typed.replace(/[\r\n]+/g, ' ')
  expect(label).toMatchObject({ codes: [asPrinted], texts: [asPrinted, '', '', '', ''] })
  // Had a typed quote ended its command, the PRINT 9 behind it could have brought out more labels.
  expect(others).toEqual([])
})

const delivery: LabelledDelivery = {
  id: 72,
  detailId: 5,
  detailIdEx: 5,
  purchaseOrderId: 9,
  orderId: 'CG1',
  purchaseOrderType: 2,
  categoryNum: 'JY1',
  supplier: '恒润',
  part: '领口',
  templateName: '精梳棉汗布JM3201', // with its caption 13 characters
  majorColor: '米白',
  signStatus: 0,
  receiveWay: 0,
  stripNum: 3,
  quantity: 100,
  backNumber: 0,
  unit: 1,
  payType: 2,
  getType: 0,
  spaceDifference: '',
  testFree: 1,
  shrinkRateTest: 1,
}
const byQuantity = { ...delivery, receiveWay: 1 } as const

const strip = (num: string, quantity: number, refundQuantity = 0): DeliveredStrip => ({
  purchaseOrderId: 9,
  detailId: 5,
  purchaseRecordId: 72,
  num,
  quantity,
  refundQuantity,
})

const size = { width: 50, height: 82 }

test('each strip of a delivery gets its label, none of what came before', () => {
  // The third strip belongs to record 71, not 72, so it neither gets a label nor counts. The other
  // two make 30 + (30 - 1.5) = 58.5 metres.
  const strips = [strip('7101', 30), strip('7102', 30, 1.5), { ...strip('1', 9), purchaseRecordId: 71 }]
  const labels = printed(labelJob(size, deliveryLabels([delivery], strips)))
  expect(labels.map(({ codes }) => codes)).toEqual([['72#7101#2#STL'], ['72#7102#2#STL']])
  // The name breaks after 12 characters, although the 390 dots beside the margin would hold more:
  // the limit here is the count, not the width.
  expect(labels[1].texts).toEqual([
    '采购单号:CG1',
    '款号:JY1#领口',
    '档口:恒润',
    '品名:精梳棉汗布JM32',
    '01',
    '颜色:【米白】',
    '共2条总数:58.5米',
    '第2条【28.5米】',
    '去空差:28.5米',
    '【免测】【测缩率】',
  ])
})

// With unit 2, 100 becomes 100 × 0.9144 = 91.44 metres, and a difference of 0.98 is a factor:
// 89.6112, rounded to 89.61. With getType 1 the figure stays as it is. For kilograms the
// difference is taken off, 25.6 - 0.3 = 25.3, but an empty strip stays at 0 instead of going below
// it. Unit 4 ignores the difference.
test.each([
  [{ unit: 2 }, 100, '91.44米'],
  [{ unit: 2, spaceDifference: 0.98 }, 100, '89.61米'],
  [{ unit: 2, getType: 1 }, 100, '100米'],
  [{ unit: 0, spaceDifference: 0.3 }, 25.6, '25.3公斤'],
  [{ unit: 0, spaceDifference: 0.3 }, 0, '0公斤'],
  [{ unit: 4, spaceDifference: 2 }, 12, '12条'],
] as const)('a strip of %o and %s measures %s at its receipt', (goods, quantity, told) => {
  const [label] = printed(labelJob(size, deliveryLabels([{ ...delivery, ...goods }], [strip('1', quantity)])))
  expect(label.texts).toContain(`去空差:${told}`)
})

test('what nobody has told of a strip leaves a gap on its label', () => {
  const untold = { ...delivery, part: undefined!, majorColor: undefined! }
  const [label] = printed(labelJob(size, deliveryLabels([untold], [strip('1', 9)])))
  expect(label.texts).toEqual(expect.arrayContaining(['款号:JY1#', '颜色:【】']))
})

test('a delivery by quantity gets one label, as long as something is left of it or it is a deposit', () => {
  // 100 - 40.5 leaves 59.5. The second row is returned in full and gets no label; the third is
  // too, but payType 4 keeps it, with a quantity of 0.
  const rows = [
    { ...byQuantity, backNumber: 40.5, testFree: 0 },
    { ...byQuantity, backNumber: 100 },
    { ...byQuantity, backNumber: 100, payType: 4 },
  ] as const
  const labels = printed(labelJob(size, deliveryLabels([...rows], [])))
  expect(labels.map(({ texts }) => texts.slice(-2))).toEqual([
    ['数量:59.5米', '【测缩率】'],
    ['数量:0米', '【免测】【测缩率】'],
  ])
  expect(labels[0].codes).toEqual(['72#2#PML'])
})

/**
 * The record id 71 differs from the delivery's own id 72, so the expected codes show which of them
 * is used.
 */
const counted: LabelledGoods = {
  ...delivery,
  receiveWay: 0,
  purchaseRecordId: 71,
  num: '3',
  purchaseType: 2,
  templateId: 57,
  color: '米白',
  number: '28.5',
}

// With an order, the code names the record, and the strip number only if receiveWay is 0. Without
// one it names the template, and the label begins with the goods' name.
test.each([
  [{}, '71#3#2#STL', '采购单号:CG1'],
  [{ receiveWay: 1 }, '71#2#PML', '采购单号:CG1'],
  [{ orderId: '' }, 'id=57#type=ML', '品名:精梳棉汗布JM3201'],
  [{ orderId: '', receiveWay: 1 }, 'id=57#type=ML', '品名:精梳棉汗布JM3201'],
] as const)('counted goods %o carry the code %s', (goods, code, firstLine) => {
  const [{ codes, texts }] = printed(labelJob(size, [countedLabel({ ...counted, ...goods })]))
  expect([...codes, texts[0], texts.at(-1)]).toEqual([code, firstLine, '实数:28.5米'])
})

// The widths lie on both sides of 60 mm, where material labels change to larger type. Bundle
// labels keep the narrow type, and stock labels are given no width here.
test.each([40, 50, 61, 100])('on paper of %s mm nothing runs over the edge or into a code', (width) => {
  const long = {
    orderId: 'CG20270101-0001',
    categoryNum: 'JY2031-C-2027春',
    supplier: '广州市海珠区恒润针织面料有限公司',
    part: '领口、袖口及下摆罗纹',
    templateName: '32支精梳棉加氨纶双面抗起球汗布JM3201-230克',
    color: '3#浅麻灰(加深)',
    purchaseRecordId: 1234567890,
    num: '1234567',
    number: '1028.55',
  }
  const rows = [
    { ...counted, ...long },
    { ...counted, ...long, receiveWay: 1 },
    { ...counted, ...long, orderId: '', templateId: 1234567 },
  ] as const
  const stock = { qrcode: 'id=1234567#type=ML', brand: long.supplier, sampleNum: '', categoryNum: '', color: '' }
  const order = { name: long.templateName, categoryNum: long.categoryNum, orderId: long.orderId, deliveryDate: '' }
  // The totals are left out on purpose of the cast: their captions are printed with nothing behind
  // them.
  const ticket = { num: 'F1234567890123', color: long.color, size: 'XXL加长', bed: 1234, number: 12, quantity: 20 }
  const labels = [
    labelJob({ width, height: 82 }, rows.map(countedLabel)),
    stockLabelJob([stock]),
    feiLabelJob(order, [ticket as LabelledTicket], { left: 20, top: 5, width, height: 82 }),
  ].flatMap(printed)
  // Three counted goods, one stock label and one bundle label.
  expect(labels).toHaveLength(5)
  for (const { boxes, ...paper } of labels) {
    const code = boxes.find(({ isCode }) => isCode)!
    for (const box of boxes) {
      expect(box.right).toBeLessThanOrEqual(paper.width)
      expect(box.bottom).toBeLessThanOrEqual(paper.height)
      // Each text has to lie wholly above or below the code; standing beside it would fail here
      // too.
      expect(box === code || box.bottom <= code.top || box.top >= code.bottom).toBe(true)
    }
  }
})

// At 60 mm the text starts at 20 + 220 = 240, at 61 mm at 20 + 260 = 280. The wider paper also
// brings error correction H and mode "M", hence B0008 before the 8 bytes of the code.
test.each([
  [60, 'QRCODE 20,20,L,8,A,0,"72#2#PML"', 'TEXT 10,240,"TSS24.BF2",0,1,1'],
  [61, 'QRCODE 20,20,H,10,M,0,"B000872#2#PML"', 'TEXT 10,280,"TSS16.BF2",0,3,3'],
])('labels of %s mm', (width, ...commands) => {
  const job = read(labelJob({ width, height: 100 }, deliveryLabels([byQuantity], [])))
  commands.forEach((command) => expect(job).toContain(command))
})

test('where no paper size is typed, the printer keeps its own', () => {
  // One missing measure is enough to leave out SIZE. The empty width counts as endless while
  // writing, so the text isn't wrapped for lack of room.
  const job = labelJob({ width: '', height: 82 }, [(label) => label.line('棉')])
  expect(read(job)).not.toContain('SIZE')
  expect(printed(job)).toMatchObject([{ texts: ['棉'] }])
})

test('a broken-off job goes on with the labels that are missing', () => {
  const job = labelJob(size, deliveryLabels([delivery], [strip('1', 1), strip('2', 2), strip('3', 3)]))
  // Finds the byte offset just behind each PRINT command, which is 9 bytes long with its line
  // break; `second` is where the second label ends.
  const [, second] = job
    .getData()
    .flatMap((_byte, index, bytes) =>
      new TextDecoder().decode(Uint8Array.from(bytes.slice(index, index + 9))) === 'PRINT 1\r\n' ? index + 9 : [],
    )
  // One byte short of that end, the second label doesn't count as whole.
  expect([second - 1, second, job.getData().length].map((taken) => job.labelsIn(taken))).toEqual([1, 2, 3])
  // The part before the first label is kept, so `from(1)` drops only the label of strip 1.
  expect(printed(job.from(1)).map(({ codes }) => codes[0])).toEqual(['72#2#2#STL', '72#3#2#STL'])
  expect(job.from(3).labels).toBe(0)
})

// Only codes and texts are compared, joined without regard to where lines break, so type size and
// positions don't matter. Strip 2 differs already by its code.
test('labels are the same on any paper, and others are not', () => {
  const job = (width: number, num: string) =>
    labelJob({ width, height: 82 }, deliveryLabels([delivery], [strip(num, 1)]))
  expect(job(50, '1').says(job(100, '1'))).toBe(true)
  expect(job(50, '1').says(job(50, '2'))).toBe(false)
})
