/*
 * These tests cover the data board, the list of spot checks with its fines and reminders, the tree
 * of problems and the text of a reminder. Some work through the page, some call the API client
 * after the app has been opened, and the last one tests a plain function. What the page does is
 * checked against the backend's records, which are read directly.
 */
import { expect, test } from 'vitest'
import * as api from '@/api/production/productionOrderApi'
import { spotCheckTypes } from '@/domain/deliveries/inspection/spotCheck'
import { anySpotCheck, reminderText, type ListedSpotCheck } from '@/domain/deliveries/inspection/spotCheckFollowing'
import { messages } from '../../../backend/approvals/messages'
import { inspections } from '../../../backend/deliveries/deliveries'
import { spotChecks } from '../../../backend/deliveries/inspection/spotChecks'
import { cardOf, choose, fill, front, openApp, press, refuse, reply, says } from '../../../tests/app'

const reports = 'pages/reportManagement'

test('a figure of the data board, its list and its totals are one sum', async () => {
  await openApp(`${reports}/dataBoard/index`)
  // The span is wide enough to take in all sample data, so that figure, list and totals are drawn
  // from the same days.
  const days = { startTime: '2000-01-01', endTime: '2100-01-01' }
  const ever = { ...days, categoryNum: '' }
  // A list is summed from its first page alone, so the page size must exceed the number of rows; a
  // second page would be missing from the sum.
  const all = { ...ever, currentPage: 1, pageSize: 1000 }
  const data = await api.workingData(days)
  // Each row holds a figure of the board, the call that lists what is behind it, and the call that
  // totals that list.
  const pairs = [
    [data.purchaseOrderQuantity, api.purchaseCategoryDetail, api.purchaseCategoryDetailCount],
    [data.outNumber, api.outCategoryDetail, api.outCategoryCount],
    [data.confirmedTotal, api.workingDataConfirmedDetail, api.workingDataConfirmedSum],
    [data.lastStepQualifiedQuantity, api.workingDataQualifiedDetail, api.workingDataQualifiedSum],
    [data.registerRework, api.workingDataReworkDetail, api.workingDataReworkSum],
    [data.registerInferior, api.workingDataInferiorDetail, api.workingDataInferiorSum],
  ] as const
  for (const [figure, list, totals] of pairs) {
    const rows = (await list(all)).data
    expect(rows.reduce((sum, { quantity }) => sum + quantity, 0)).toBe(figure)
    // The totals must agree twice: in pieces with the figure, and in categoryQuantity with the
    // number of rows listed.
    expect(await totals(ever)).toMatchObject({ quantity: figure, categoryQuantity: rows.length })
  }
  // This figure has no paged list to compare, so only the sum of its categories is checked.
  expect((await api.finalCategoryCount(ever)).reduce((sum, { quantity }) => sum + quantity, 0)).toBe(data.finalCategory)
})

test('a spot check gets a fine and a result, colleagues are reminded of it, and it is handled', async () => {
  // This record and the card of 线头未清 below must be the same check, since the fine typed on the
  // card is read from here.
  const check = spotChecks.find(({ resultType }) => resultType === 0)!
  await openApp(`${reports}/realTimeSignage/components/spotCheckList`)
  const card = cardOf('线头未清').first()
  await card.getByLabelText('罚款金额').fill('12.345')
  // A tap on a plain label takes the focus out of the field, and that alone submits the fine.
  // 12.345 has three decimals and is turned down.
  await card.getByText('抽检环节', { exact: true }).click()
  await says('只能输入正数且保留两位小数')
  refuse('updateFine', '该月罚款已结算')
  // 12 is well formed, so it gets as far as the refused call. The field must then be empty again
  // instead of showing a fine that was not saved.
  await card.getByLabelText('罚款金额').fill('12')
  await card.getByText('抽检环节', { exact: true }).click()
  await says('该月罚款已结算')
  await expect.element(card.getByLabelText('罚款金额')).toHaveValue('')
  await card.getByLabelText('罚款金额').fill('12.5')
  await card.getByText('抽检环节', { exact: true }).click()
  await says('修改罚款金额成功')
  expect(check.fine).toBe(12.5)

  await card.getByRole('button', { name: '提交过大货' }).click()
  await says('操作成功')
  await expect.element(card).toHaveTextContent('已提交')
  await card.getByRole('button', { name: '发送提醒' }).click()
  // Sending without a receiver comes first, to see that it is stopped with a hint and the dialog
  // stays usable.
  await press('发送')
  await says('请选择消息接收人')
  await front.getByRole('combobox', { name: '提醒人' }).click()
  await front.getByPlaceholder('按输入搜索').fill('林晓梅')
  await front.getByRole('checkbox', { name: '林晓梅' }).click()
  await press('确定')
  await press('发送')
  await says('提示成功')
  expect(messages.all()[0].content).toContain('线头未清')
})

test('spot checks are found by a branch of problems, even after their inspection was taken back', async () => {
  await openApp(`${reports}/realTimeSignage/components/spotCheckList`, {}, 'administrator')
  const { id: qualityFlowId } = inspections.find(({ finished }) => !finished)!
  const [{ id: branch, child }] = await api.spotCheckProblemList({})
  // The check is filed under a child of the branch, while the search below names only the branch.
  // It is found only if the search takes in what lies below.
  const found = { quantity: 2, resultType: 0, problemQuantity: 1, resultIds: child[0].id, problemDetail: '袖长不一' }
  const goods = { purchaseOrderId: 4, skuId: 9, orderId: 'CG1004' }
  const unsaid = { resultDetail: '', img: '', isSend: 0, notifyUser: '', notifyWay: '', dingNotifyWay: '' }
  await api.productionSpotCheckAdd({ ...found, ...goods, ...unsaid, type: spotCheckTypes.inspection, qualityFlowId })
  // The check keeps the id of an inspection that is gone from here on; the list must not drop it
  // for that.
  inspections.remove(qualityFlowId)
  const { data } = await api.productionSpotCheckList({
    ...anySpotCheck,
    resultIds: String(branch),
    currentPage: 1,
    pageSize: 10,
  })
  expect(data.map(({ problemDetail }) => problemDetail)).toEqual(['袖长不一'])
})

test('the list of spot checks opens with those that have found a problem; one tap shows all', async () => {
  await openApp(`${reports}/realTimeSignage/components/spotCheckList`)
  await expect.element(cardOf('线头未清').first()).toBeVisible()
  // This looks once and does not wait, so it means something only after the line above has seen
  // the list filled.
  expect(cardOf('无问题').elements()).toEqual([])
  await press('高级搜索')
  await front.getByRole('group', { name: '抽检结果' }).getByText('全部').click()
  await expect.element(cardOf('无问题').first()).toBeVisible()
})

test('problems of the tree are added below another one, and go with it', async () => {
  await openApp(`${reports}/realTimeSignage/components/spotCheckProblem`)
  await choose('新增下级')
  // Nothing is selected yet, and a new problem needs one to hang below.
  await says('请选择问题')
  await front.getByText('面料', { exact: true }).click()
  await choose('新增下级')
  await fill('问题名称', '勾丝')
  await press('确认')
  await says('操作成功')
  // The parent is selected again, so the deletion is aimed at 面料 and 勾丝 has to vanish along with
  // it.
  await front.getByText('面料', { exact: true }).click()
  await choose('删除')
  await reply('确认删除吗?', '删除')
  await says('已删除')
  await expect.element(front.getByText('勾丝', { exact: true })).not.toBeInTheDocument()
})

test('a reminder tells each check in a paragraph', () => {
  const check = {
    categoryNum: 'A1',
    orderId: 'CG1',
    factoryName: '远山',
    code: 'A1红M',
    resultName: '',
    massDealResultStr: '',
  }
  // The cast lets checks with just these fields stand for listed ones. The second has no factory,
  // to see that its name drops out without leaving a gap.
  const text = reminderText([check, { ...check, factoryName: '' }] as ListedSpotCheck[])
  // A blank line parts the two checks. An empty resultName reads 无问题, an empty massDealResultStr
  // leaves its heading bare, and without a factory the comma follows the bracket directly.
  expect(text).toBe('A1（CG1）远山，A1红M\n问题：无问题\n处理方案：\n\nA1（CG1），A1红M\n问题：无问题\n处理方案：')
})
