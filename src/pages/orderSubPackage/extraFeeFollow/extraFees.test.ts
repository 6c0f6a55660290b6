/*
 * Checks the list of extra fees from the side of several accounts: examining and taking back,
 * editing, opening from a to-do, and being refused. The tests play the colleague by writing to the
 * backend's record while the page still shows the older state. Results are read partly from the
 * card and partly from that record, which `fee` looks up anew at each call.
 */
import { expect, test } from 'vitest'
import { financeExamine, followList, personnelExamine } from '@/api/production/productionApi'
import { extraFees } from '../../../../backend/production/orders/extraFees'
import { cardOf, fill, front, loseAnswer, openApp, press, reply, says, tab } from '../../../../tests/app'

const path = 'pages/orderSubPackage/extraFeeFollow/index'
const fee = () => extraFees.find(({ name }) => name === '次品扣款')!
const card = cardOf('次品扣款')

/**
 * An action may stand on the card or behind the menu for more. `query` doesn't wait, so the card
 * must be visible first; otherwise a button that is yet to appear would be sought in the menu.
 */
async function chooseOf(action: string) {
  const button = card.getByRole('button', { name: action, exact: true })
  await expect.element(card).toBeVisible()
  if (button.query()) return button.click()
  await card.getByRole('button', { name: '更多' }).click()
  await front.getByRole('menuitem', { name: action, exact: true }).click()
}

test('a fee is examined by three, and one of them takes it back', async () => {
  await openApp(path, {}, 'merchandiser')
  await expect.element(card).toBeVisible()
  const { amount } = fee()
  fee().amount = amount * 2 // a colleague's
  await chooseOf('生产审核')
  await reply(/已变更，确定按最新内容继续吗/, '取消')
  // Putting the old amount back is a change as well, compared with the doubled one, so the
  // question is expected a second time.
  fee().amount = amount
  await chooseOf('生产审核')
  await reply(/已变更，确定按最新内容继续吗/)
  await says('操作成功')
  await expect.element(card).toHaveTextContent('林晓梅|已审核')
  // The right is checked behind the page too: the same account is refused when it calls directly.
  await expect(personnelExamine({ extraFeeId: fee().id })).rejects.toMatch(/权限/)

  await openApp(path, {}, 'accountant')
  await tab('财务未审核')
  await chooseOf('人事审核')
  await expect.poll(() => fee().personnelExamined).toBe(true)
  loseAnswer(financeExamine.url)
  await chooseOf('财务审核')
  await expect.element(card).not.toBeInTheDocument()
  expect(fee().financeExamined).toBe(true)

  await tab('全部')
  await chooseOf('取消财务审核')
  await reply('是否确认取消审核?')
  await expect.poll(() => fee().financeExamined).toBe(false)
  // Taking back the finance examination must leave the other two as they were.
  expect(fee()).toMatchObject({ personnelExamined: true, producers: [11] })
})

test('a deduction stays one when it is edited, and a paid fee is only shown', async () => {
  await openApp(path, {}, 'merchandiser')
  await chooseOf('编辑')
  // The form shows the deduction without its sign. The 180 typed below must therefore come out as
  // -180 on the card.
  await expect.element(front.getByLabelText('金额')).toHaveValue('200')
  await fill('金额', '0')
  await press('确定')
  await says('金额请输入正整数')
  await fill('金额', '180')
  await press('确定')
  await expect.element(card).toHaveTextContent('-180')

  await press('高级搜索')
  await press('已支付')
  const paid = cardOf('上月次品扣款')
  await expect.element(paid).toBeVisible()
  // `card` is found by a part of the name, so with the unpaid fee filtered away it now meets last
  // month's.
  await expect.element(card).toHaveTextContent('上月')
  expect(paid.getByRole('button', { name: /审核|编辑|更多/ }).query()).toBeNull()
})

test('a new name leaves the amount that a colleague has put right meanwhile', async () => {
  await openApp(path, {}, 'merchandiser')
  await chooseOf('编辑')
  // Changed while the form is open. Only the name is typed, so saving must not send the older
  // amount over -20.
  fee().amount = -20
  await fill('费用名称', '次品扣款（已核对）')
  await press('确定')
  await says('操作成功')
  expect(extraFees.find(({ name }) => name === '次品扣款（已核对）')).toMatchObject({ amount: -20 })
})

test('a to-do shows the fee that it is about', async () => {
  await openApp(path, { refId: fee().id }, 'merchandiser')
  await expect.element(card).toBeVisible()
  await expect.element(cardOf('加急费')).not.toBeInTheDocument()
})

test('who holds no right to fees reads none', async () => {
  await openApp(path, {}, 'worker')
  await says(/权限/)
  await expect(followList({ currentPage: 1, pageSize: 3 } as Parameters<typeof followList>[0])).rejects.toMatch(/权限/)
})
