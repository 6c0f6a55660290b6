import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { keepMenu } from '@/utils/permission'
import { showWidget } from '../../../tests/widget'
import RecordCard from './recordCard.vue'

test('a card offers what its user may do with the record now; taps on it do not open the record', async () => {
  keepMenu([{ name: '抽检', proUrl: 'deliverySpotCheck', child: [] }])
  const onClick = vi.fn()
  const run = vi.fn()
  showWidget(RecordCard, {
    title: 'SCD0001',
    onClick,
    actions: [
      { text: '抽检', right: 'deliverySpotCheck', run: () => run('抽检') },
      { text: '签收', right: 'productionOrderQualitySign', run },
      { text: '取消抽检', fits: false, run },
      { text: '打印', run },
      { text: '登记丢件', run },
      { text: '备注', run: () => run('备注') },
    ],
  })
  await page.getByText('抽检').click()
  await page.getByText('更多').click()
  await page.getByText('备注').click()
  expect(run.mock.calls.flat()).toEqual(['抽检', '备注'])
  await expect.element(page.getByText('签收')).not.toBeInTheDocument()
  expect(onClick).not.toHaveBeenCalled()
  await page.getByText('SCD0001').click()
  expect(onClick).toHaveBeenCalledOnce()
})

test('an action that takes long cannot be started twice, from the card or from its menu', async () => {
  let finish = () => {}
  const run = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)))
  const actions = ['签收', '打印', '备注', '退回'].map((text) => ({ text, run: () => run() }))
  showWidget(RecordCard, { title: 'SCD0001', actions })
  const button = page.getByRole('button').first()
  await button.dblClick()
  expect(run).toHaveBeenCalledOnce()
  finish()
  await expect.element(button).toHaveTextContent('签收')
  await button.click()
  expect(run).toHaveBeenCalledTimes(2)

  await page.getByText('更多').click()
  await page.getByText('退回').click()
  expect(run).toHaveBeenCalledTimes(3)
  await expect.element(page.getByText('更多')).not.toBeInTheDocument()
  finish()
  await expect.element(page.getByText('更多')).toBeVisible()
})
