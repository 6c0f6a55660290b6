/*
 * Mounts eleven kinds of field together, all disabled and all with a value, and clicks whatever in
 * them could react. The listeners write into one shared list, which has to stay empty, and no
 * popup or option may appear. A new kind of field joins the check with one more entry in `fields`.
 */
import { expect, test } from 'vitest'
import { h, nextTick } from 'vue'
import ChipChoice from '@/components/choices/chipChoice.vue'
import RadioField from '@/components/choices/radioField.vue'
import TickField from '@/components/choices/tickField.vue'
import DateField from '@/components/dates/dateField.vue'
import RangeField from '@/components/dates/rangeField.vue'
import SelectList from '@/components/people/selectList.vue'
import PictureField from '@/components/pictures/pictureField.vue'
import DataPicker from '@/components/selects/dataPicker.vue'
import DropdownSelect from '@/components/selects/dropdownSelect.vue'
import PopupSelect from '@/components/selects/popupSelect.vue'
import SelectTree from '@/components/trees/selectTree.vue'
import { front, showWidget } from '../../../tests/widget'

/**
 * One record under several key names, since the fields read their label and value from different
 * ones.
 */
const rows = [{ id: 1, value: 1, label: '甲', text: '甲', name: '甲', organization: '车间' }]
/**
 * The values are texts, '0' for 甲 and '1' for 乙, so a `modelValue` of '1' holds 乙.
 */
const codes = ['甲', '乙'].map((label, code) => ({ label, value: String(code) }))
const stored = [{ id: 1, path: '', url: 'data:image/gif;base64,R0lGODlhAQABAAAAACw=' }]

const fields: [object, object][] = [
  [DateField, { value: '2024-05-06' }],
  [RangeField, { start: '2024-05-06', end: '2024-05-07', presets: { 今天: ['', ''] } }],
  [PopupSelect, { value: 1, list: rows }],
  [DropdownSelect, { initValue: '甲', list: ['甲', '乙'] }],
  [DataPicker, { value: 1, localdata: rows, clear: true }],
  [SelectTree, { value: 1, arr: rows }],
  [SelectList, { showInput: true, userId: 1, initList: rows }],
  [ChipChoice, { modelValue: '1', options: codes }],
  [RadioField, { label: '单选', modelValue: '1', options: codes }],
  [TickField, { modelValue: 1 }],
  [PictureField, { modelValue: stored, disablePreview: true, limit: 1 }],
]

test('disabled fields show what they hold, and take no tap', async () => {
  const told: string[] = []
  // An update under a name that is missing here would go unnoticed.
  const events = ['onUpdate:value', 'onUpdate:modelValue', 'onUpdate:start', 'onUpdate:initValue', 'onResolveUser']
  const listeners = Object.fromEntries(events.map((event) => [event, () => told.push(event)]))
  showWidget(() => fields.map(([field, given]) => h(field, { ...given, ...listeners, disabled: true })), {})
  await expect.element(front.getByText('甲').last()).toBeVisible()
  const parts = document.querySelectorAll<HTMLElement>(
    'main :is([role=combobox], [role=button], [role=checkbox], [role=radio], button, img)',
  )
  // Guards against a selector that finds too little: without it, clicking nothing at all would
  // pass.
  expect(parts.length).toBeGreaterThan(fields.length)
  parts.forEach((part) => part.click())
  // Popups are rendered only after the tick, so looking for them earlier would prove nothing.
  await nextTick()
  expect(told).toEqual([])
  expect(document.querySelector('.van-popup, [role=option]')).toBeNull()
})
