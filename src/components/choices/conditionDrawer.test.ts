/*
 * Fills in a drawer of search conditions, confirms, resets and confirms again, comparing the whole
 * result each time. The list mixes the kinds of condition, including one without options, which
 * isn't shown but still has its key in the result.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { press, showWidget } from '../../../tests/widget'
import ConditionDrawer from './conditionDrawer.vue'

const chips = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ title: `类型${index + 1}`, value: index }))
const list = [
  { title: '申请类型', type: 'custom', key: 'menuCode', detailList: chips(7) },
  {
    title: '状态',
    type: 'custom',
    key: 'status',
    detailList: [{ title: '处理中', value: 'processing' }],
    isMutiple: true,
  },
  { title: '没有选项', type: 'custom', key: 'none', detailList: [] },
  { title: '时间', type: 'range', key: 'days' },
  { title: '金额', type: 'rangenumber', key: 'amount' },
  { title: '申请人', type: 'input', key: 'searchUserId' },
]

test('the confirmed filter has an entry for each key, chosen or not', async () => {
  const onResult = vi.fn()
  const { given } = showWidget(ConditionDrawer, {
    list,
    visibleDrawer: true,
    onResult,
    'onUpdate:visibleDrawer': (open: boolean) => void (given.visibleDrawer = open),
  })
  await expect.element(page.getByText('没有选项')).not.toBeInTheDocument()
  await press('更多')
  await press('类型7')
  // This condition takes one choice, so 类型2 replaces 类型7 and `menuCode` becomes 1, its index. 类型7
  // could be tapped only after 更多.
  await press('类型2')
  await press('处理中')
  await page.getByPlaceholder('最大值').fill('500')
  await page.getByPlaceholder('请输入申请人').fill('李')
  await press('确认')
  // An untouched condition answers with the empty value of its kind: '' for one choice or a text,
  // [] for several, a pair of '' for a range.
  const nothing = { menuCode: '', status: [], none: '', days: ['', ''], amount: ['', ''], searchUserId: '' }
  const chosen = { menuCode: 1, status: ['processing'], amount: ['', '500'], searchUserId: '李' }
  expect(onResult).toHaveBeenLastCalledWith({ result: { ...nothing, ...chosen } })

  given.visibleDrawer = true
  await press('重置')
  await press('确认')
  expect(onResult).toHaveBeenLastCalledWith({ result: nothing })
})
