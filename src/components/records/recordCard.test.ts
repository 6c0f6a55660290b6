/*
 * Shows the card in a browser and checks by taps, texts and measured places what a user gets from
 * its props. Mock functions stand in for the actions and for the card's own click, so a tap can be
 * traced to the one that answers it. Several tests end by checking that `onClick` stayed silent,
 * because the buttons, figures and tick box lie inside an area that itself opens the record.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { keepMenu } from '@/utils/permission'
import { front, showWidget } from '../../../tests/widget'
import RecordCard from './recordCard.vue'

test('a card offers what its user may do with the record now; taps on it do not open the record', async () => {
  // The menu grants `deliverySpotCheck` alone, so 签收 with its other right has to stay away, while
  // actions that name no right are offered to everybody.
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
  // Flattened arguments show the order too: the first call brought 抽检, the second 备注, and no other
  // action ran.
  expect(run.mock.calls.flat()).toEqual(['抽检', '备注'])
  await expect.element(page.getByText('签收')).not.toBeInTheDocument()
  expect(onClick).not.toHaveBeenCalled()
  await page.getByText('SCD0001').click()
  expect(onClick).toHaveBeenCalledOnce()
})

test('an action that takes long cannot be started twice, from the card or from its menu', async () => {
  // Replaced at every call of `run`, so `finish()` ends the newest call only; until then its
  // promise stays pending.
  let finish = () => {}
  const run = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)))
  // The wrapper hands the promise back, which is how the card can know that an action is still
  // running. With four actions the last one, 退回, has to be reached through 更多.
  const actions = ['签收', '打印', '备注', '退回'].map((text) => ({ text, run: () => run() }))
  showWidget(RecordCard, { title: 'SCD0001', actions })
  const button = page.getByRole('button').first()
  await button.dblClick()
  expect(run).toHaveBeenCalledOnce()
  finish()
  // Waits until the button shows its text again; a click before that could still meet the busy
  // card.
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

test('what is empty takes no room, a missing zero is no alarm, and a tap on a figure does not open the record', async () => {
  const onClick = vi.fn()
  const run = vi.fn()
  showWidget(RecordCard, {
    title: 'SCD0001',
    onClick,
    figures: [
      ['缺货', 0, 'refused'],
      ['锁定库存数', 60, undefined, { run }],
    ],
    facts: [
      ['跟单员', ''],
      ['床次', 0],
    ],
  })
  // Seeing 床次 first proves that the card is drawn, so the absence checked next means something. It
  // also shows that a fact of 0 counts as filled, unlike an empty text.
  await expect.element(page.getByText('床次')).toBeVisible()
  await expect.element(page.getByText('跟单员')).not.toBeInTheDocument()
  // Without `exact`, '0' would also match SCD0001 and 60. Computed colours come as `rgb(...)`,
  // hence the notation in the comparison below.
  const colourOf = (text: string) => getComputedStyle(front.getByText(text, { exact: true }).last().element()).color
  expect(colourOf('0')).not.toBe('rgb(193, 39, 45)')
  await page.getByRole('button', { name: '锁定库存数' }).click()
  expect(run).toHaveBeenCalledOnce()
  expect(onClick).not.toHaveBeenCalled()
})

test('a time in the foot is read in one piece beside three buttons', async () => {
  const actions = ['审核生效', '修改备注', '删除'].map((text) => ({ text, run: vi.fn() }))
  showWidget(RecordCard, { title: 'CK0001', actions, foot: [['审核人', '黄丽', '2025-12-31 07:13:30']] })
  const time = page.getByText('2025-12-31 07:13', { exact: true })
  await expect.element(time).toBeVisible()
  // One line of this text stays below 20 pixels; a time broken over two lines would be higher.
  expect(time.element().getBoundingClientRect().height).toBeLessThan(20)
})

test('a tap beside the box is meant for it', () => {
  const onClick = vi.fn()
  // `given` holds the live props. The listener writes to it as a parent with `v-model` would, and
  // may name it before it is assigned because it runs only after a tap.
  const { given } = showWidget(RecordCard, {
    title: 'SCD0001',
    onClick,
    ticked: false,
    'onUpdate:ticked': (on: boolean) => void (given.ticked = on),
  })
  const { left, right, top, bottom } = page
    .getByRole('checkbox')
    .element()
    .querySelector('.van-icon')!
    .getBoundingClientRect()
  // Both points lie outside the icon: one 10 pixels to the left and 8 above, the other 8 to the
  // right and 8 below. `elementFromPoint` finds what a finger would really hit there.
  for (const [x, y] of [
    [left - 10, top - 8],
    [right + 8, bottom + 8],
  ]) {
    // Both taps start from an unticked box; otherwise the second would find it ticked by the
    // first.
    given.ticked = false
    ;(document.elementFromPoint(x, y) as HTMLElement).click()
    expect(given.ticked).toBe(true)
  }
  expect(onClick).not.toHaveBeenCalled()
})
