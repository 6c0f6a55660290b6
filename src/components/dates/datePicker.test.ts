import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import DatePicker from './datePicker.vue'

const day = (date: number) => page.getByRole('gridcell', { name: `${date}`, exact: true })

test.each([
  ['date', undefined, '2024-05-06', '2024-05-06'],
  ['datetime', undefined, '2024-05-06 07:08:09', '2024-05-06 07:08:09'],
  ['datetime', 'yyyy-mm-dd hh:ii', '2024-05-06 07:08:09', '2024-05-06 07:08'],
  ['time', undefined, '07:08:09', '07:08:09'],
  [
    'rangetime',
    undefined,
    ['2024-05-07 00:00:00', '2024-05-06 12:00:00'],
    ['2024-05-06 12:00:00', '2024-05-07 00:00:00'],
  ],
])('a %s is answered in its format (%s)', async (type, format, value, expected) => {
  const onConfirm = vi.fn()
  showWidget(DatePicker, { show: true, type, format, value, onConfirm })
  await (type === 'date' ? day(6) : page.getByText('确定')).click()
  expect(onConfirm).toHaveBeenCalledExactlyOnceWith({ value: expected })
})
