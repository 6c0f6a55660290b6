/*
 * Pins the messages that stop a line of finished goods from going back or being issued, and how a
 * style's class paths shrink to their last codes. The faulty cases are variations of two lines
 * that pass.
 */
import { expect, test } from 'vitest'
import {
  faultInGarmentReturn,
  faultInQuantity,
  faultInStockOut,
  type GarmentReturn,
  type StockOutLine,
} from './garmentOut'
import { lastClasses } from './outOrder'

const back: GarmentReturn = { returnStatus: 0, returnNumber: 5, useableNumber: 6 }
/**
 * The cast lets text such as "1.2.3" stand where the type wants a number.
 */
const typed = (quantity: unknown) => ({ ...back, returnNumber: quantity as number })
const wrong = '只能输入正整数，且不为0，不为空格'
/**
 * Saved, open, 5 out of 6 and with a place chosen, so each variation breaks one condition.
 */
const sold: StockOutLine = {
  id: 1,
  refId: 2,
  code: 'A',
  status: 0,
  number: 6,
  quantity: 5,
  numberStr: '[{"depotId":-1}]',
}

test.each([
  [faultInQuantity(back), undefined],
  [faultInQuantity(typed('0.5')), wrong],
  [faultInQuantity(typed('')), wrong],
  [faultInQuantity(typed('0')), wrong],
  [faultInQuantity(typed('1.2.3')), wrong],
  [faultInQuantity(typed(7)), '【退货数】不能大于【可用库存】'],
  [faultInGarmentReturn(back, 3), undefined],
  [faultInGarmentReturn({ ...back, returnStatus: 1 }, 3), '序号为3的数据已出库'],
  [faultInGarmentReturn(typed(0), 3), '序号为3的数据没有确定退货数'],
  [faultInGarmentReturn(typed(7), 3), '序号为3的数据【退货数】不能大于【可用库存】'],
  [faultInStockOut(sold, 2), undefined],
  [faultInStockOut({ ...sold, id: undefined }, 2), '请先保存序号2数据'],
  [faultInStockOut({ ...sold, status: 2 }, 2), '序号为2的数据已确认出库'],
  [faultInStockOut({ ...sold, quantity: 7 }, 2), '序号为2的数据【出库数】不能大于【可用库存】'],
  [faultInStockOut({ ...sold, numberStr: '' }, 2), '请先选择序号2数据的出库仓库'],
])('case %#: %s', (told, expected) => expect(told).toBe(expected))

test('a style can lie in several classes', () => {
  // Class 4 ends two of the three paths but is listed once, where it first occurs.
  expect([lastClasses(''), lastClasses('[1,4]'), lastClasses('[1,4],[1,6],[2,4]')]).toEqual([[], [4], [4, 6]])
})
