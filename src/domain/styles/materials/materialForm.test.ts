/*
 * Checks how a material's typed fields are cleaned, judged and compared. Apart from the case for
 * names, each starts from blankMaterial and sets just the fields that it is about. A blank draft
 * already has many faults, so the cases look up one field or message instead of expecting a draft
 * without any.
 */
import { expect, test } from 'vitest'
import { blankMaterial, changesFor, faultsInMaterial, plainName, type MaterialDraft } from './materialForm'

test('a name holds no blanks, and of all marks only a few', () => {
  expect(plainName(' AB（1） #2，a*b+c-d.e/f“x”_ ')).toBe('AB1#2a*b+c-d.e/fx')
})

test.for<[field: keyof MaterialDraft, typed: string | number, fault?: string]>([
  ['price', '', '请输入单价'],
  ['price', '0.00', '只能输入正整数和正小数，且不为0，不为空格'],
  ['price', '0.5'],
  ['price', '12.'],
  ['unit', '', '请选择计量单位'],
  ['unit', 0],
  ['paperTube', '0'],
  ['shrinkRate', '50'],
  ['shrinkRate', '-50.5', '不能大于50且不能小于-50'],
  ['shrinkRate', '1.234', '只能输入数字，且最多两位小数'],
  ['width', ''],
  ['width', '2'],
  ['width', '2.1', '只能输入0.2~2的正小数'],
  ['spaceDifference', '0'],
  ['spaceDifference', '12', '空差不能大于10'],
  ['spaceDifference', '0,97', '只能输入正整数和正小数，不为空格'],
])('%s %s: %s', ([field, typed, fault]) => {
  const faults: Partial<Record<keyof MaterialDraft, unknown>> = faultsInMaterial(
    { ...blankMaterial(), [field]: typed },
    false,
  )
  // A field that is fine may give false or undefined, depending on its check. Both become
  // undefined, which is what a row without a message expects.
  expect(faults[field] || undefined).toBe(fault)
})

test('fabrics need a composition, replacements what they replace and who found them', () => {
  const faults = (type: number, isReplacement = false, more: Partial<MaterialDraft> = {}) =>
    Object.values(faultsInMaterial({ ...blankMaterial(), type, ...more }, isReplacement))
  expect(faults(1)).toContain('请选择物料成分')
  expect(faults(2)).not.toContain('请选择物料成分')
  expect(faults(2)).not.toContain('请选择替换物料的人')
  expect(faults(2, false, { replaceableTemplateId: 1 })).toContain('请选择替换物料的人')
  expect(faults(2, true)).toEqual(expect.arrayContaining(['请选择可替换的原有物料', '请选择替换物料的人']))
})

test('styles are offered what has changed for them, with the names of units', () => {
  const before = { ...blankMaterial(), price: 12, unit: 0, name: '旧' }
  // The price goes from the number 12 to the text "12", which must not count as a change. The name
  // does change, but it isn't among the fields that styles keep.
  const after = { ...before, price: '12' as never, unit: 2, name: '新' }
  expect(changesFor(before, after)).toEqual([{ key: 'unit', name: '计量单位', before: '公斤', after: '码' }])
})
