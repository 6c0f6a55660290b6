/*
 * Takes quality problems through the app from the entry form to the backend's records. The longest
 * test files one with a photo, lets two colleagues report on it and charges a factory; the other
 * two cover a photo whose upload failed and an answer that got lost. The helpers find and follow
 * work the form fields and the register, and follow opens the app anew as the given member, who
 * stays logged in afterwards. What counts at the end is read from the backend, where a repeated
 * request would show as a second record.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { messages } from '../../../backend/approvals/messages'
import { followUps } from '../../../backend/office/problemFollowing'
import { problems } from '../../../backend/office/problems'
import { factoryNamed } from '../../../backend/partners/factories'
import { memberIds } from '../../../backend/people/accounts'
import { extraFees } from '../../../backend/production/orders/extraFees'
import { orders } from '../../../backend/production/orders/orders'
import {
  cardOf,
  choose,
  fill,
  front,
  loseAnswer,
  openApp,
  photo,
  pick,
  pickNode,
  press,
  refuse,
  says,
  tab,
} from '../../../tests/app'

const [register, entry] = ['pages/problemManagement/index', 'pages/problemManagement/addProblem']
/**
 * Ids of the two members who are asked to follow the problem; the backend's records name people by
 * these.
 */
const { inspector, merchandiser } = memberIds

/** Looks a number up by a part of it. */
async function find(label: string, part: string, found: string | RegExp) {
  await front.getByRole('combobox', { name: label, exact: true }).click()
  await front.getByRole('searchbox').fill(part)
  // The pattern may fit several options, as /L$/ or /M$/ would, so the first one is taken.
  await front.getByRole('option', { name: found }).first().click()
}

/**
 * Reports a result as one of the followers. It starts from his own tab, so it also shows that the
 * problem has reached him.
 */
async function follow(as: 'inspector' | 'merchandiser', problem: string, result: string) {
  await openApp(register, {}, as)
  await tab('我跟进的')
  await cardOf(problem).getByRole('button', { name: '跟进', exact: true }).click()
  await fill('跟进结果反馈', result)
  await front.getByRole('radio', { name: '已解决' }).click()
  await choose('确认')
  await says('问题跟进成功')
}

test('a fault is filed with its photo, two colleagues see to it, and the right factory is charged once', async () => {
  await openApp(entry, {}, 'inspector')
  await front.getByRole('radio', { name: '品质问题' }).click()
  await pickNode('问题分类', '做工')
  await find('款式编号', 'JY2044', 'JY2044-Q')
  await pick('sku编码', /L$/)
  await pick('采购单号', 'CG1004')
  await fill('问题描述', '纽扣松动')
  await userEvent.upload(page.getByLabelText('选择图片'), photo('纽扣.png'))
  await page.getByText('完整信息').click()
  await front.getByRole('combobox', { name: '负责跟进人员' }).click()
  // Each name is searched for in the same box, so the first choice has to survive the second
  // search. The name may stand in the tree more than once; the last one is ticked.
  for (const name of ['郑伟', '林晓梅']) {
    await front.getByPlaceholder('按输入搜索').fill(name)
    await front.getByRole('treeitem', { name }).last().click()
  }
  await press('确定')
  await choose('新增问题')
  await says('新增问题成功')
  const problem = problems.find(({ descr }) => descr === '纽扣松动')!
  expect(problem).toMatchObject({ bizType: 2, source: 7, img: [{ name: '纽扣.png' }], createUser: inspector })

  const message = messages.find(({ content }) => content.includes('纽扣松动'))!
  // The ids come as one text with commas and in no promised order. sort() without a comparison
  // goes by text, so the expected pair has to be in that order too.
  expect(message.notifyUsers.split(',').map(Number).sort()).toEqual([inspector, merchandiser])

  await follow('inspector', '纽扣松动', '已加固')
  await follow('merchandiser', '纽扣松动', '已通知工厂')
  const told = followUps.inOrder(({ problemId }) => problemId === problem.id)
  expect(told.map(({ userId, status, result }) => [userId, status, result])).toEqual([
    [inspector, 2, '已加固'],
    [merchandiser, 2, '已通知工厂'],
  ])

  // Still the merchandiser's session, left open by the last follow.
  await cardOf('纽扣松动').getByRole('button', { name: '登记工厂费用' }).click()
  await fill('费用名称', '纽扣松动')
  await fill('扣款金额', '30')
  await pick('生产单号', /远山/)
  // The fee is stored but its answer is lost. The exact list below fails if the repeated request
  // charges a second time.
  loseAnswer('singleAdd')
  await press('确定')
  await says(/操作成功/)
  const fees = extraFees.all(({ name }) => name === '纽扣松动')
  // The 30 typed as a deduction is kept as -30, and the factory is reached through the production
  // order that was picked.
  expect(
    fees.map(({ amount, source, orderId }) => [amount, source, factoryNamed(orders.get(orderId).factoryId)]),
  ).toEqual([[-30, 4, '远山制衣厂']])
})

test('a photo that was still on its way when the app was closed is filed all the same', async () => {
  await openApp(entry, {}, 'inspector')
  await find('sku编码', 'JY2044', /M$/) // the wrong shelf
  await find('sku编码', 'JY2058', /JY2058.*M$/)
  // The second choice has to replace the first one, and the style number follows the SKU: JY2058
  // gives JY2058-Q.
  await expect.element(front.getByRole('combobox', { name: '款式编号' })).toHaveTextContent('JY2058-Q')
  await fill('问题描述', '口袋歪斜')
  // The upload is refused so that the photo is still unsent when the app is opened again.
  refuse('file/upload', '网络不稳定')
  await userEvent.upload(page.getByLabelText('选择图片').last(), photo('口袋.png'))
  await says('点击重试')

  // Opening the form as the same member has to bring back the draft. The test chooses no photo
  // again, so the one filed below can only come from there.
  await openApp(entry, {}, 'inspector')
  await expect.element(front.getByLabelText('问题描述')).toHaveValue('口袋歪斜')
  await pickNode('问题分类', '做工')
  await choose('新增问题')
  await says('新增问题成功')
  const { img, goods } = problems.find(({ descr }) => descr === '口袋歪斜')!
  expect(img).toMatchObject([{ name: '口袋.png' }])
  expect(goods).toMatchObject([{ code: 'JY2058-Q' }])
})

test('a problem whose answer was lost is not filed twice, and the form is ready for the next one', async () => {
  await openApp(entry, {}, 'inspector')
  await pickNode('问题分类', '尺寸')
  await fill('问题描述', '肩宽偏小')
  loseAnswer('addProblem')
  await choose('新增问题')
  await says('新增问题成功')
  // An emptied field shows that the form has let go of the problem just filed; otherwise the next
  // one would start with its text.
  await expect.element(front.getByLabelText('问题描述')).toHaveValue('')
  expect(problems.all(({ descr }) => descr === '肩宽偏小')).toHaveLength(1)
})
