/*
 * Takes a complete new design through its checks, its sending and the removal of what it no longer
 * has. The cases on a whole style start from the same `form` and replace only the fields they are
 * about. `takeMaterial` and `dropGone` change what they are given, so their tests build fresh
 * lines and leave the shared ones as they were.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../../faults'
import { ownStock } from '../../partners/supplier'
import { getTypes, type ListedMaterial } from '../materials/material'
import { blankBillLine, takeMaterial } from './billFields'
import { blankCraft } from './craftFields'
import { blankStyle, dropGone, faultsInStyle, mergedComposition, sentStyle } from './styleForm'

const line = { ...blankBillLine, supplierColor: '白色', supplier: 1, templateId: 2, minor: '棉' }
/**
 * Unit 0 is a real choice: `faultIn` compares the unit with '', so 0 passes.
 */
const craft = { ...blankCraft, type: 4, name: '磨毛', factoryId: 4, unit: 0, price: '2.5' }
/**
 * The second, blank line of the bill must neither raise a fault nor be sent.
 */
const form = {
  ...blankStyle,
  categoryClass: '4',
  ksxxKsys: ['白色', '黑色'],
  size: ['M', 'L'],
  name: '短外套',
  brandId: 1,
  season: '冬,春',
  minorName: '抓绒',
  packingMethod: '1',
  bill: [{ part: '主面料', lines: [line, blankBillLine] }],
}
const partOf = (part: string, ...lines: (typeof line)[]) => ({ part, lines })

// Only the first fault is told, in the order of the keys in `faultsInStyle`: without colours and
// sizes, that is the colour. The craft of type 4 makes `fabricCrafts` non-empty, so some material
// must name it; with type 5 the list is empty and the same bill passes.
test.each([
  ['nothing is missing', {}, undefined],
  ['no colour and no size', { ksxxKsys: [], size: [] }, '请选择款式颜色'],
  ['a craft without a factory', { crafts: [{ ...craft, factoryId: '' as const }] }, '请选择工艺工序加工厂'],
  ['a craft that costs nothing yet', { crafts: [{ ...craft, price: '' }] }, '请输入工艺工序单价'],
  ['a craft on fabric that no material needs', { crafts: [craft] }, '请在有需要做面料工序的物料选择工序'],
  ['a craft on cut pieces', { crafts: [{ ...craft, type: 5 }] }, undefined],
  ['a part twice', { bill: [partOf('领口', line), partOf('领口')] }, '部位不能相同'],
  ['a colour without its material', { bill: [partOf('领口', { ...line, templateId: '' as never })] }, '请选择品名'],
  ['a material for no colour', { bill: [partOf('领口', { ...line, supplierColor: '' })] }, '请选择款式颜色'],
  [
    'two printed materials of a part',
    { bill: [partOf('领口', { ...line, isMinorPrint: true }, { ...line, isMinorPrint: true })] },
    '同一个部位只能勾选一个物料打印',
  ],
  [
    'a printed material of unknown composition',
    { bill: [partOf('领口', { ...line, isMinorPrint: true, minor: '' })] },
    '勾选打印的物料，其物料成分不能为空',
  ],
])('a new style with %s', (_case, changes, fault) => {
  expect(firstFault(faultsInStyle({ ...form, ...changes }))).toBe(fault)
})

test('it is sent as the server keeps it, without lines that nobody has begun', () => {
  // `blankCraft` has no name, so it is dropped before the steps are numbered. `classes` is sent in
  // place of the form's own '4'.
  const sent = sentStyle(
    { ...form, crafts: [craft, blankCraft] },
    { num: 'JYW2067-CD', classes: [1, 4], logos: [{ color: '白色', logoMngId: 1 }], more: {} },
  )
  expect(sent).toMatchObject({
    size: 'M,L',
    season: '["冬","春"]',
    categoryClass: '[1,4]',
    detailImg: '[]',
    attach: '',
  })
  expect(JSON.parse(sent.logos)).toEqual([{ color: '白色', refId: 1 }])
  expect(JSON.parse(sent.steps)).toMatchObject([{ name: '磨毛', stepId: '磨毛', sort: 1 }])
  // An array must match in length too, so this also shows that the blank line is gone. Lines count
  // from 0, the crafts above from 1.
  expect(JSON.parse(sent.majorsList)).toMatchObject([{ part: '主面料', templateId: 2, isMinorPrint: '0', sort: 0 }])
})

// Only the first text of each list decides whether it goes by colour. If both do, 蓝 stays because
// only 红 is chosen anew, and what stays goes first; otherwise the chosen texts replace everything.
test.each([
  [['红：棉'], ['红：麻', '蓝：麻'], ['红：麻', '蓝：麻']],
  [['红：棉', '蓝：棉'], ['红：麻'], ['蓝：棉', '红：麻']],
  [['红：棉'], ['100%棉'], ['100%棉']],
  [['100%棉'], ['红：麻'], ['红：麻']],
])('compositions %j, then %j', (before, chosen, merged) => expect(mergedComposition(before, chosen)).toEqual(merged))

test.each([
  ['its own supplier, where it was found in the warehouse', getTypes.fromStock, 3],
  ['the chosen one, also where that is stock', getTypes.bought, ownStock.id],
])('a material comes from %s', (_case, getType, supplier) => {
  // Both cases start with `ownStock.id` on the line and 3 on the material, so `getType` alone
  // decides which one remains.
  const taking = { ...blankBillLine, getType, supplier: ownStock.id }
  takeMaterial(taking, { id: 2, supplier: 3, name: '抓绒' } as ListedMaterial)
  expect(taking).toMatchObject({ templateId: 2, supplier })
})

test('a colour and a craft that the style has no longer leave its materials and compositions', () => {
  const kept = { ...line, stepId: ['磨毛'] }
  const gone = { ...line, supplierColor: '红色', stepId: ['磨毛', '印花'] }
  const style = { ...form, crafts: [craft], bill: [partOf('主面料', kept, gone)] }
  // 红色 is not among the form's colours, so its composition goes; 100%棉 names no colour and fits
  // any style.
  Object.assign(style, { minor: ['白色：棉', '红色：麻'], ingredients: ['100%棉'] })
  dropGone(style)
  expect(style).toMatchObject({ minor: ['白色：棉'], ingredients: ['100%棉'] })
  expect(style.bill[0].lines).toEqual([kept, { ...gone, supplierColor: '', stepId: ['磨毛'] }])
})
