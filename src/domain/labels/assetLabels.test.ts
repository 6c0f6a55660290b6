/*
 * Feeds asset label jobs as bytes to the backend's label printer and compares the texts, boxes and
 * codes that come back. The code's box has to stay at 7,20 whatever the top margin is, while the
 * text lines move with it.
 */
import { expect, test } from 'vitest'
import { labelPrinter } from '../../../backend/labelPicture'
import { readWarehouseLabel } from '../codes/warehouseLabels'
import { assetLabel, assetLabelJob } from './assetLabels'
import { usualPaper } from './labelWriter'

// Text begins at 20 + 320 = 340 dots and goes on in steps of 30; a top of 50 adds 30 to each line.
test.each([
  { top: 20, places: [340, 370, 400, 430] },
  { top: '50', places: [370, 400, 430, 460] },
])('from $top dots on, an asset is printed with a code that finds it again', ({ top, places }) => {
  const labels = [
    assetLabel({ code: 'ZC000004', name: '笔记本电脑', model: 'T14' }, '财务部'),
    assetLabel({ code: 'ZC000005', name: '纱剪', model: '' }, ''),
  ]
  const [laptop, scissors] = labelPrinter()(assetLabelJob(labels, { ...usualPaper, top }).getData())
  expect(laptop.texts).toEqual(['资产编码:ZC000004', '资产名称:笔记本电脑', '规格型号:T14', '使用部门:财务部'])
  expect(laptop.boxes.slice(1).map((line) => line.top)).toEqual(places)
  expect(laptop.boxes[0]).toMatchObject({ left: 7, top: 20 })
  expect(readWarehouseLabel(laptop.codes[0])).toMatchObject({ goodType: 'ASS', goodsId: 'ZC000004' })
  expect(scissors.texts.slice(2)).toEqual(['规格型号:', '使用部门:'])
})
