/*
 * Prints garment tags and zone labels to pictures and reads them back, so that layout, texts and
 * codes are checked together. The jobs pass through one helper that checks the geometry before it
 * returns the labels for further checks. The check code and the search for missing fields are
 * tested directly, without printing.
 */
import { expect, test } from 'vitest'
import { labelPrinter } from '../../../backend/labelPicture'
import { readGarmentCode } from '../codes/garmentCodes'
import { readZoneCode } from '../codes/linkCodes'
import { checkCodeOf, missingOn, simpleTagForm, simpleTagJob, tagJob, type Tag } from './tagLabels'
import { zoneLabelJob } from './zoneLabels'

const tag: Tag = {
  stickerType: 1,
  flowId: 2001,
  deliveryNum: 'SH002001',
  categoryNum: 'JY2044-Q',
  skuId: 9,
  orderId: 'CG1004',
  lineGoodsNum: 'JY2044-Q卡其S',
  lineGoodsName: '亚麻衬衫',
  lineSize: 'S',
  lineColor: '卡其',
  classExeStandard: '',
  exeStandard: 'FZ/T 81007-2022',
  securityCategory: 'GB 18401-2010 B类',
  producer: '锦云服饰有限公司',
  productAddress: '浙江省杭州市余杭区良渚街道莫干山路2988号3幢',
  createTime: '2024-11-05 10:00:00',
  batchTime: '',
  identifer: 'JY',
}

/** Nothing runs off the paper or into a code. */
function printed(job: ReturnType<typeof tagJob>) {
  const labels = labelPrinter()(job.getData())
  for (const { boxes, width, height } of labels) {
    const [code] = boxes.filter(({ isCode }) => isCode)
    for (const { isCode, left, top, right, bottom } of boxes) {
      expect(right <= width && bottom <= height).toBe(true)
      // A box is clear of the code if it lies wholly to one side of it, above it or below it;
      // touching edges are allowed. The code's own box is excused in the next line.
      const apart = right <= code.left || left >= code.right || bottom <= code.top || top >= code.bottom
      expect(isCode || apart).toBe(true)
    }
  }
  return labels
}

/**
 * Long values make the lines wrap, which is where texts could run into the code or off the paper.
 */
const long = { lineColor: '雾霾蓝拼燕麦色条纹', lineSize: '170/92A（加大加长）', orderId: 'CG20240501-12' }

test.each([tag, { ...tag, ...long, lineGoodsNum: 'JY2044-Q雾霾蓝拼燕麦色条纹170/92A' }])(
  'tags lead to the delivery and the SKU: $lineGoodsNum',
  (each) => {
    const labels = [
      ...printed(tagJob(each, { left: 10, copies: '2' })),
      ...printed(simpleTagJob(each, { ...simpleTagForm, copies: 1 })),
    ]
    // Two copies of the full tag, asked for with the string "2", and one simple tag.
    expect(labels).toHaveLength(3)
    for (const { codes } of labels)
      expect(readGarmentCode(codes[0])).toMatchObject({
        num: '2001',
        type: 9,
        skuId: '9',
        orderId: each.orderId,
        skuCode: each.lineGoodsNum,
      })
  },
)

test('a tag tells what customers and inspectors look for', () => {
  const [{ texts }] = printed(tagJob(tag, { left: 10, copies: 1 }))
  // The address is cut after 18 characters, hence the lone 2 at its end. The batch is SH002001
  // followed by 4, the last digit of 2024.
  expect(texts.join('')).toBe(
    '执行标准:FZ/T 81007-2022品名:亚麻衬衫编号:JY2044-Q卡其S成分:见耐久性标签尺码:S卡其等级:合格品' +
      '检验:J5-CG1004-JY安全类别:GB 18401-2010 B类锦云服饰有限公司' +
      '地址:浙江省杭州市余杭区良渚街道莫干山路2批次:SH0020014',
  )
  // With stickerType 0 the code holds the goods number alone, and an empty deliveryNum drops the
  // batch line.
  const [plain] = printed(tagJob({ ...tag, stickerType: 0, deliveryNum: '' }, { left: 10, copies: 1 }))
  expect(plain.codes).toEqual([tag.lineGoodsNum])
  expect(plain.texts.join('')).not.toContain('批次')
})

// The month picks a character from "1234567890JQ": November gives J and October 0. The day loses
// its leading zero, so 2023-10-09 becomes 09. Without any date the code starts with 01.
test.each([
  ['2024-11-05', 'J5-CG1004-JY'],
  ['2023-10-09 08:00:00', '09-CG1004-JY'],
  ['2024-03-21', '321-CG1004-JY'],
  ['', '01-CG1004-JY'],
])('made on "%s" the check code is %s', (createTime, code) => {
  expect(checkCodeOf({ ...tag, createTime })).toBe(code)
})

test('a tag that lacks something is not printed', () => {
  expect(missingOn(tag)).toBeUndefined()
  // Only the first gap is named, in the order of the list: the standard comes before the size.
  expect(missingOn({ ...tag, exeStandard: '', lineSize: '' })).toBe('执行标准信息未录入，请联系跟单人员沟通完善')
  expect(missingOn({ ...tag, lineSize: '' })).toBe('尺码信息未录入，请联系跟单人员沟通完善')
})

test('zone labels lead to their zones', () => {
  const labels = printed(
    zoneLabelJob([
      { id: 7, value: 'A区' },
      { id: 8, value: '二楼东侧临时堆放区' },
    ]),
  )
  expect(labels.map(({ codes, texts }) => [readZoneCode(codes[0]), texts.join('')])).toEqual([
    ['7', '区域名称:A区'],
    ['8', '区域名称:二楼东侧临时堆放区'],
  ])
})
