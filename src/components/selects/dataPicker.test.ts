/*
 * Drives the tree picker through its visible labels, from the field down to a node and back to
 * nothing, and checks the paths it reports.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { showWidget } from '../../../tests/widget'
import DataPicker from './dataPicker.vue'

const localdata = [
  {
    text: '女装',
    value: 1,
    children: [
      { text: '衬衫', value: 11, children: [] },
      { text: '连衣裙', value: 12 },
    ],
  },
]

test('any depth can be chosen, and the mark takes the choice back without opening the tree', async () => {
  // The last node of the path becomes the new value, so 女装 then 衬衫 stores 11. An empty path has no
  // last node and stores undefined.
  const onChange = vi.fn((path: { value: number }[]) => void (given.value = path.at(-1)?.value))
  const { given } = showWidget(DataPicker, { localdata, clear: true, value: 12 as number | undefined, onChange })
  await page.getByText('女装/连衣裙').click()
  await page.getByRole('menuitemradio', { name: '衬衫' }).click()
  await page.getByText('女装/衬衫').click()
  await page.getByRole('tab', { name: '女装' }).click()
  await page.getByRole('menuitemradio', { name: '女装' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByRole('button', { name: '清除' }).click()
  // Confirming on 女装 itself cuts the path back from [1, 11] to [1].
  expect(onChange.mock.calls.map(([path]) => path.map(({ value }) => value))).toEqual([[1, 11], [1], []])
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument()
})
