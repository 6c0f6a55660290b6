/*
 * Drives the pages for material problems through the running app and compares what they say with
 * the backend's own records. The first test enters by a scanned label as the keeper and then reads
 * the entry as the purchaser; the second stays with the purchaser and takes one problem from a
 * typed order number through changing to deleting. The expected names and numbers of the scanned
 * material are looked up in the backend's purchase data when the module loads, so they follow that
 * data.
 */
import { expect, test } from 'vitest'
import { purchasedMaterialCode } from '@/domain/codes/warehouseLabels'
import { materialProblems } from '../../../../backend/styles/materials/materialProblems'
import { materials } from '../../../../backend/styles/materials/materials'
import { purchaseLines, purchaseOrders, purchaseRecords } from '../../../../backend/warehouse/purchases/purchases'
import {
  cardOf,
  fill,
  front,
  loseAnswer,
  openApp,
  pick,
  press,
  reply,
  says,
  scanNext,
  tab,
} from '../../../../tests/app'

const [register, entry] = [
  'pages/problemManagement/materialProblem/problemTabs',
  'pages/problemManagement/materialProblem/add',
]

/**
 * The line needs a templateId above 0, because the material's name is looked up by it below. From
 * this record the chain goes to its line, then to the order and the material.
 */
const record = purchaseRecords.find(({ detailId }) => purchaseLines.get(detailId).templateId > 0)!
const line = purchaseLines.get(record.detailId)
const { orderId } = purchaseOrders.get(line.purchaseOrderId)
const { templateName } = materials.get(line.templateId)

test('a keeper notes a problem from the label on a fabric; the buyer sees with which purchase it came', async () => {
  // A function, so that the records are read after the form has been sent and not when the test
  // starts.
  const found = () => materialProblems.all(({ content }) => content === '有断纱')
  await openApp(entry, {}, 'keeper')
  await press('新增')
  await says('请选择正确的品名/编码')
  // A depot's label can be read but is no purchased material, so the form has to ask for the right
  // kind.
  await scanNext('id=3#position=A-01#type=depot')
  await says('请扫描采购物料贴标')
  await scanNext(purchasedMaterialCode(record.id, 1))
  await expect.element(front.getByRole('combobox', { name: '品名/编码' })).toHaveTextContent(templateName)
  await press('新增')
  await says('请输入内容')
  await fill('问题详情', '有断纱')
  // The answer gets lost on its way back. One loss counted and exactly one matching record below
  // show that the entry still succeeds and isn't stored twice.
  const asked = loseAnswer('purchaseProblemRecordAdd')
  await press('新增')
  await says('新增成功')
  expect(asked.times).toBe(1)
  expect(found()).toMatchObject([{ detailId: line.id, purchaseOrderId: line.purchaseOrderId }])
  await expect.element(front.getByLabelText('问题详情')).toHaveValue('')

  await openApp(register, {}, 'purchaser')
  await expect.element(cardOf('有断纱')).toHaveTextContent(orderId)
  await tab('物料问题汇总列表')
  await expect.element(cardOf('有断纱').or(front.getByText('有断纱'))).toBeVisible()
})

test('a problem is found by its order’s number, changed and deleted; another number takes the material back', async () => {
  await openApp(register, {}, 'purchaser')
  await press('新增')
  await fill('采购单号', 'CG1001')
  await pick('品名/编码', '精梳棉汗布JM3201')
  await fill('问题详情', '有破洞')
  // Another order number has to drop the material picked under CG1001. That is why confirming is
  // refused, and why going back to CG1001 needs the material picked again.
  await fill('采购单号', 'CG1002')
  await press('确认')
  await says('请选择正确的品名/编码')
  await fill('采购单号', 'CG1001')
  await pick('品名/编码', '精梳棉汗布JM3201')
  await press('确认')
  await says('新增成功')

  await cardOf('同批色差').getByRole('button', { name: '编辑' }).click() // found with no purchase
  await fill('问题详情', '同批色差，已退换')
  await press('确认')
  await says('编辑成功')

  await cardOf('有破洞').getByRole('button', { name: '编辑' }).click()
  await fill('问题详情', '有破洞，已剪去')
  await press('确认')
  await says('编辑成功')
  const problem = materialProblems.find(({ content }) => content === '有破洞，已剪去')!
  // The edit changed the text alone, so the link to the purchase line has to survive it.
  expect(problem.detailId).toBeTruthy()
  await cardOf('有破洞').getByRole('button', { name: '删除' }).click()
  await reply('确认删除该数据?', '删除')
  await says('删除成功')
  // toContain compares objects by identity, so this looks for the very record that was found
  // before the deletion.
  expect(materialProblems.all()).not.toContain(problem)
})
