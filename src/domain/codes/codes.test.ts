// Each printed form stands here as it is on the labels, with what writes it and what is read from it.
import { expect, test } from 'vitest'
import { feiTicketCode, packBatchCode, purchaseDetailCode, readGarmentCode, skuLineCode, tagCode } from './garmentCodes'
import * as links from './linkCodes'
import * as labels from './warehouseLabels'

/**
 * Its fields are short enough to need padding; the rows below change single fields to move that
 * border.
 */
const line = { num: 'A1', type: 1, skuId: 7, orderId: 'B2', code: 'C3' }
const tag = { stickerType: 1, flowId: 1001, skuId: 205, orderId: '2301', lineGoodsNum: 'AB123红色L' }

// Behind the first "=" the fields are filled up to 24 characters: "A1=1=7=B2&" has 10 and gets 14
// more "=". The row with the 19-digit number already has 27, so nothing is added. An empty SKU id
// keeps its place, so that B2 is still read as the order, while an undefined order drops out
// together with its separator.
test.each([
  ['=A1=1=7=B2&==============C3', skuLineCode(line), { num: 'A1', type: 1, skuId: '7', orderId: 'B2', skuCode: 'C3' }],
  ['=A1=3==B2&===============C3', skuLineCode({ ...line, type: 3, skuId: '' }), { type: 3, skuId: '', orderId: 'B2' }],
  ['=A1=1=7&=================C3', skuLineCode({ ...line, orderId: undefined }), { orderId: '', skuCode: 'C3' }],
  ['=1234567890123456789=1=7=B2&C3', skuLineCode({ ...line, num: '1234567890123456789' }), { skuCode: 'C3' }],
  [
    '=1001=9=205&=2301========#AB123红色L',
    tagCode(tag),
    { num: '1001', type: 9, skuId: '205', orderId: '2301', skuCode: 'AB123红色L' },
  ],
  ['=A1=1=7=B2&==============#1红&黑=L', skuLineCode({ ...line, code: '#1红&黑=L' }), { skuCode: '#1红&黑=L' }],
  [
    '=1001=9=205&=2301========#黑&白1#L',
    tagCode({ ...tag, lineGoodsNum: '黑&白1#L' }),
    { orderId: '2301', skuCode: '黑&白1#L' },
  ],
  ['=1001=9=205&=============#1#红', tagCode({ ...tag, orderId: '', lineGoodsNum: '1#红' }), { skuCode: '1#红' }],
  ['==11=F77&=', feiTicketCode('F77'), { type: 11, skuId: 'F77', skuCode: '' }],
  ['=5=13&', packBatchCode(5), { num: '5', type: 13 }],
  ['$77$14', purchaseDetailCode(77), { num: '77', type: 14 }],
])('garment code %s', (text, written, read) => {
  expect(written).toBe(text)
  // The separator is read from the text itself, and fields that a row does not name stay
  // unchecked.
  expect(readGarmentCode(text)).toMatchObject({ reg: text[0], ...read })
  // No garment code may pass for a warehouse label, or a scan could be read in two ways.
  expect(labels.isWarehouseLabel(text)).toBe(false)
})

// The first and third rows are tags without padding. In "=12=9=34&=AB#红" the "#" comes within the
// first 24 characters, so it belongs to the SKU code and AB is not taken for an order.
test.each([
  ['=12=9=34&=56', { num: '12', type: 9, skuId: '34', orderId: '', skuCode: '56' }],
  ['#12#8#34#O1&####C=3', { num: '12', type: 8, skuId: '34', orderId: 'O1', skuCode: 'C=3' }],
  ['=12=9=34&=AB#红', { num: '12', type: 9, orderId: '', skuCode: 'AB#红' }],
  ['$77$2&C#3', { num: '77', type: 2, skuCode: 'C#3' }],
])('garment code %s of other printers', (text, read) => {
  expect(readGarmentCode(text)).toMatchObject({ reg: text[0], ...read })
})

// Either a sticker type of 0 or an empty flow is enough to leave out the fields.
test('a tag that belongs to no delivery carries the SKU alone', () => {
  expect(tagCode({ ...tag, stickerType: 0 })).toBe('AB123红色L')
  expect(tagCode({ ...tag, flowId: '' })).toBe('AB123红色L')
})

// A position may hold "#" and "=", which also divide the fields of a label. They are written in
// full width, and reading leaves them so: "A#id=9" comes back as "A＃id＝9". Numbers are read back
// as texts, except the goods type 3 of PPL labels, which is not in their text.
test.each([
  [
    'id=15#position=A-01#type=depot',
    labels.positionCode({ depotDetailId: 15, position: 'A-01' }),
    { goodType: 'depot', depotDetailId: '15', position: 'A-01' },
  ],
  [
    'id=15#position=A＃id＝9#type=depot',
    labels.positionCode({ depotDetailId: 15, position: 'A#id=9' }),
    { goodType: 'depot', depotDetailId: '15', position: 'A＃id＝9' },
  ],
  ['id=57#type=ML', labels.materialCode(57), { goodType: 'ML', goodsId: '57' }],
  ['id=9#type=BCL', labels.packagingCode(9), { goodType: 'BCL', goodsId: '9' }],
  ['code=ZC-8#type=ASS', labels.assetCode('ZC-8'), { goodType: 'ASS', goodsId: 'ZC-8' }],
  ['id=3#type=ASL', labels.assetAreaCode(3), { goodType: 'ASL', goodsId: '3' }],
  [
    '71#3#2#STL',
    labels.purchasedStripCode(71, 3, 2),
    { goodType: 'STL', recordId: '71', stripNum: '3', goodsType: '2' },
  ],
  ['72#2#PML', labels.purchasedMaterialCode(72, 2), { goodType: 'PML', recordId: '72', goodsType: '2' }],
  ['73#PPL', labels.purchasedPackagingCode(73), { goodType: 'PPL', recordId: '73', goodsType: 3 }],
  [
    'detailId=4#purchaseOrderId=5#recordId=73#type=PPL',
    labels.fullPackagingCode({ detailId: 4, purchaseOrderId: 5, recordId: 73 }),
    { goodType: 'PPL', detailId: '4', purchaseOrderId: '5', recordId: '73', goodsType: 3 },
  ],
])('warehouse label %s', (text, written, read) => {
  expect(written).toBe(text)
  expect(labels.isWarehouseLabel(text)).toBe(true)
  // The line break stands for what a scan may bring along; `result` has to come back without it.
  expect(labels.readWarehouseLabel(text + '\n')).toEqual({ result: text, ...read })
})

const purchase = { detailId: '1', purchaseOrderId: '2', recordId: '3' }

// The strip label has short names for its fields, yet it must give the same names as the others:
// `dId` is read as `detailId`, `sp` as `stripNum`. The last text is a link code and gets the type
// "not" instead of an error.
test.each([
  ['detailId=1#purchaseOrderId=2#pt=0#recordId=3#type=PML', { ...purchase, goodType: 'PML', goodsType: '0' }],
  ['detailId=1#purchaseOrderId=2#recordId=3#type=PPL', { ...purchase, goodType: 'PPL', goodsType: 3 }],
  [
    'dId=1#pId=2#mId=6#rId=3#sp=4#pt=0#type=STL',
    { ...purchase, goodType: 'STL', goodsType: '0', templateId: '6', stripNum: '4' },
  ],
  ['type=10&id=5', { goodType: 'not' }],
])('warehouse label %s of other printers', (text, read) => {
  expect(labels.readWarehouseLabel(text)).toMatchObject(read)
})

// An invitation of type 2 carries the user without a company. `toEqual` ignores undefined fields,
// so `{}` also fits a result whose ids are undefined.
test.each([
  [links.sampleCode(42), 'type=10&id=42', links.readSampleCode, '42'],
  [links.zoneCode(7), 'type=15&id=7', links.readZoneCode, '7'],
  [links.sampleLocationCode(7), 'type=SSL&id=7', links.readSampleLocationCode, '7'],
  [
    links.invitationCode({ type: 1, tenantId: 3, userId: 8 }),
    'type=join&tId=3',
    links.readInvitation,
    { tId: '3', oId: undefined },
  ],
  [links.invitationCode({ type: 2, tenantId: 3, userId: 8 }), 'type=join&userId=8', links.readInvitation, {}],
])('%s is taken for its own kind only', (written, text, read, named) => {
  expect(written).toBe(text)
  expect(read(text)).toEqual(named)
  // "type=100" begins like the "type=10" of a sample, so comparing beginnings alone would let it
  // through.
  expect(read('type=100&id=1')).toBeUndefined()
})

// The key itself holds "=" and "&": splitting the address at these signs would cut it short, so
// whatever follows "key=" has to be kept.
test('a PC login hands on its key unchanged', () => {
  expect(links.readPcLogin('https://example.com/?type=login&key=a/b+c==&d')).toBe('a/b+c==&d')
  expect(links.readPcLogin('type=join&tId=3')).toBeUndefined()
})
