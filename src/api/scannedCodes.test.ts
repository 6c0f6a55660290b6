/*
 * Checks the reading of scanned texts from the outside: a text goes in, and the understood code or
 * the message to the user comes out. Requests run through the real API actions to a server in the
 * same process, whose answers are set below, and messages are collected in `said` in place of
 * being shown. Tables of texts cover codes that are understood, codes that lead nowhere and the
 * filters derived from them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { answerAnyone, server } from '../../backend/server'
import { productionEditFei } from './production/feiApi'
import { findSkuByLineNum, getFlowInfo, getIdByNum } from './production/productionApi'
import { garmentFilter, handleAnyCode, handleCode, parsePosition } from './scannedCodes'
import { purchaseRecordGetScanInfo } from './warehouse/materialPurchaseApi'

/**
 * `vi.mock` is lifted above the imports, so what its factory uses has to come from `vi.hoisted`;
 * an ordinary constant might not be initialised yet.
 */
const said = vi.hoisted(() => [] as string[])
vi.mock('@/utils/messages', () => ({ toast: (text: string) => said.push(text) }))

globalThis.fetch = async (input, init) => server.request(String(input), init)
// Empties the array in place, because the mocked `toast` holds on to this very one. `void` keeps
// the hook from returning a value.
beforeEach(() => void (said.length = 0))

const record = { detailId: 1, purchaseOrderId: 2, orderId: 'CG2', templateId: 6, templateName: '棉布' }
answerAnyone(purchaseRecordGetScanInfo, ({ recordId }) => (recordId === '71' ? record : null))
answerAnyone(getIdByNum, ({ num }) => (num === 'A1' ? { skuId: 70 } : null))
answerAnyone(getFlowInfo, ({ deliveryId }) => (deliveryId === '77' ? { flowId: 12, skuId: 34, orderId: 'CG2' } : null))
answerAnyone(findSkuByLineNum, ({ lineGoodsNum }) =>
  ['AB-12红色XL', '黑&白1#L'].includes(lineGoodsNum) ? { skuId: 34 } : null,
)

// For example, `x#A1###y&t=1` is cut at `&`, then at `###`, leaving `x#A1`; the part after `#` is
// `A1`, which the server knows as SKU 70. In `$77$2&C3` the delivery 77 leads to flow 12, which
// then also serves as `num`.
test.each([
  ['71#3#2#STL', { ...record, goodType: 'STL', recordId: '71', stripNum: '3', goodsType: '2' }],
  ['71#PPL\n', { ...record, goodType: 'PPL', recordId: '71', goodsType: 3 }],
  ['id=15#position=A-01#type=depot', { goodType: 'depot', depotDetailId: '15', position: 'A-01' }],
  ['AB-12红色XL\r\n', { skuCode: 'AB-12红色XL', skuId: 34, type: 12 }],
  ['黑&白1#L', { skuCode: '黑&白1#L', skuId: 34, type: 12 }],
  ['123456789012', { result: '123456789012' }],
  ['=12=9=34&=56', { flowId: '12', num: '12', skuId: '34', type: 9, skuCode: '56', orderId: '', reg: '=' }],
  ['==11=F77&=', { type: 11, feiNumber: 'F77', skuId: 'F77' }],
  ['=5=13&', { type: 13, deliveryBatchId: '5' }],
  ['=5=14=34=CG2&=C3', { type: 14, flowId: '', num: '', skuId: '34', orderId: 'CG2', skuCode: 'C3' }],
  ['=A1=1=7=B2&==============C3', { num: 'A1', type: 1, skuId: 70, orderId: 'B2', skuCode: 'C3', reg: '=' }],
  ['$77$14', { detailId: '77', type: 14, reg: '$' }],
  ['$77$2&C3', { flowId: 12, num: 12, skuId: 34, orderId: 'CG2', deliveryId: '77', type: 2, skuCode: 'C3', reg: '$' }],
  ['x#A1###y&t=1', { num: 'A1', skuId: 70 }],
])('%j is understood', async (text, code) => {
  expect(await handleAnyCode(text)).toMatchObject(code)
  expect(said).toEqual([])
})

// The last text has 26 characters, one above the limit, so it is refused before any request and
// without a message. `$$2` has no delivery number and gets its message without asking the server.
test.each([
  ['99#PPL', '未查询到相关数据'],
  ['==9=34&=56', '未查询到相关数据'],
  ['=A2=1=7&=C3', '未查询到相关数据'],
  ['CD-99', '未查询到相关数据'],
  ['$99$2', '该二维码没有交货明细相关数据,请交货后进行扫码'],
  ['$$2', '该二维码没有交货明细相关数据,请交货后进行扫码'],
  ['twenty-six characters long', undefined],
])('%j leads nowhere, and says so once', async (text, message) => {
  await expect(handleAnyCode(text)).rejects.toBeUndefined()
  expect(said).toEqual(message ? [message] : [])
})

// `pt=0` must not pass for the `t=` of a garment link: the pattern wants a word boundary before
// the `t`.
test('a station for garments gets warehouse labels unread, and can take a position from them', async () => {
  const position = 'id=15#position=A-01#type=depot'
  const purchase = 'detailId=1#purchaseOrderId=2#pt=0#recordId=3#type=PML'
  expect(await handleCode(purchase)).toEqual({ result: purchase, type: 1 })
  expect(parsePosition(await handleCode(position))).toEqual({ id: '15', position: 'A-01' })
})

answerAnyone(productionEditFei, ({ num }) => (num === 'F77' ? { productionOrderId: 5 } : null))
// An unknown ticket such as F78 gives an empty order number and not an error, and a bare number
// has no type, so it falls to the flow filter.
test.each([
  ['==11=F77&=', { productionOrderId: 5 }],
  ['==11=F78&=', { productionOrderId: '' }],
  ['AB-12红色XL', { skuId: 34 }],
  ['=12=9=34&=56', { flowId: '12' }],
  ['123456789012', { flowId: '' }],
])('a list finds the garment of %j', async (text, filter) => {
  expect(await garmentFilter(await handleCode(text))).toEqual(filter)
})
