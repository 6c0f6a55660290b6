/*
 * Renders packaging labels to pictures and checks their texts and places on two paper widths, one
 * of them given as a string.
 */
import { expect, test } from 'vitest'
import { labelPrinter } from '../../../backend/labelPicture'
import { packagingCode } from '../codes/warehouseLabels'
import { usualPaper } from './labelWriter'
import { packagingLabelJob, type PackagingLabel } from './packagingLabels'

const label: PackagingLabel = {
  qrcode: packagingCode(7),
  name: 'PE袋',
  className: '分类:包装袋',
  typeName: '用途:包装包材',
  unitName: '单位:个',
  brandNameList: '店铺:锦云女装旗舰店、云裳',
}

// The shop names break after 12 characters on the 40 mm paper and after 10 on the other.
test.each([
  { width: 40, brand: ['店铺:锦云女装旗舰店、云', '裳'], places: [300, 340, 370, 400, 430, 460] },
  { width: '61', brand: ['店铺:锦云女装旗舰店', '、云裳'], places: undefined },
])('on paper of $width mm all of it is there, and nothing lies on the code', ({ width, brand, places }) => {
  const job = packagingLabelJob([label, { ...label, brandNameList: '店铺:' }], { ...usualPaper, width })
  const [full, short, ...others] = labelPrinter()(job.getData())
  // Two labels went in, so a surplus picture would show up here.
  expect(others).toEqual([])
  expect(short.texts.at(-1)).toBe('店铺:')
  expect(full).toMatchObject({
    codes: ['id=7#type=BCL'],
    texts: ['PE袋', '分类:包装袋', '用途:包装包材', '单位:个', ...brand],
  })
  const [code, ...lines] = full.boxes
  for (const { top, right, bottom } of lines) {
    expect(top).toBeGreaterThanOrEqual(code.bottom)
    expect(right <= full.width && bottom <= full.height).toBe(true)
  }
  // Five texts give six places because the last one wraps. From 300 to 340 is a line of 30 plus
  // the skip of 10.
  if (places) expect(lines.map(({ top }) => top)).toEqual(places)
})
