/*
 * Browser tests that walk through the factory pages as a user does and then check the result on
 * screen, in the mock backend's records, or both. Each test opens the app anew with openApp, acts
 * through the shared helpers, and waits for a message or a text before it goes on. Imports from
 * the backend directory read the stored records directly, while calls from the api directory stand
 * for somebody else working at the same time.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { factoryMaterialList, factoryMaterialUpdate } from '@/api/partners/processingFactoryApi'
import { anyPackagingAhead } from '@/domain/partners/factoryDebts'
import { capacitiesOf } from '../../../../backend/partners/capacity'
import { factories } from '../../../../backend/partners/factories'
import {
  cardOf,
  choose,
  fill,
  front,
  loseAnswer,
  openApp,
  pickNode,
  press,
  says,
  shows,
  tab,
} from '../../../../tests/app'

const start = 'pages/systemManagement/processingFactory'
const setup = 'pages/systemManagement/factoryComponents/censusComponents/setCapacity'
const factory = cardOf('远山制衣厂')
const onFactory = (button: string | RegExp) => factory.getByRole('button', { name: button }).click()

test('a merchandiser compares two factories and puts an order out to the one that runs short', async () => {
  await openApp(start, undefined, 'merchandiser')
  await tab('分析统计')
  await front.getByRole('combobox', { name: '加工厂' }).click()
  await page.getByRole('option', { name: '远山制衣厂' }).click()
  await page.getByRole('option', { name: '锦云生产车间' }).click()
  await press('确定')
  await expect.element(cardOf('宏达裁剪厂')).not.toBeInTheDocument()
  await expect.element(factory).toHaveTextContent('衬衫缺货做(低于30%)')

  await onFactory(/在手未交件数/)
  await says('180件')
  await press('X')

  await onFactory('做过的款、待外发的单')
  await factory.getByRole('button', { name: 'CG1004' }).first().click()
  await shows('pages/orderSubPackage/productionPutting/index')
  await cardOf('CG1004').getByRole('button', { name: '外发', exact: true }).click()
  await shows('pages/orderSubPackage/productionPutting/outgoing/index')
  await expect.element(front.getByRole('combobox', { name: '加工厂' })).toHaveTextContent('远山制衣厂')
  await says('31') // its prices are there
})

test('what the office thinks of a factory is changed, and its output follows', async () => {
  await openApp(start)
  await tab('分析统计')
  // The grade is read before the edit, so that the last check can show that a new rate leaves it
  // alone.
  const { grade } = factories.get(2)
  await expect.element(factory).toHaveTextContent('5650')
  await onFactory('编辑')
  await fill('产值计算比例', '100')
  await press('确认')
  await says('编辑成功')
  // The output doubles from 5650 to 11300 once the rate is 100.
  await expect.element(factory).toHaveTextContent('11300')
  expect(factories.get(2)).toMatchObject({ rate: 100, grade })
})

test('capacities are kept once for each class, also when an answer gets lost', async () => {
  await openApp(setup, { factoryId: 2 })
  const before = capacitiesOf(2)
  await says('女装/衬衫')
  await choose('新增类目')
  await choose('保存')
  await says('请选择类目')
  await pickNode('类目', '衬衫')
  await says('已有相同类目')
  await pickNode('类目', 'T恤')
  await fill('总产值（元）', '5000')
  // This has to be set before the save is pressed. The page must still report success and must not
  // store the class a second time.
  loseAnswer('factoryCapacityDetail/save')
  await choose('保存')
  await says('保存成功')
  // Positions count from 0. With two capacities before, the saved one makes three fields at 0 to
  // 2, so nothing may stand at 3.
  await expect.element(front.getByLabelText('总产值（元）').nth(before.length + 1)).not.toBeInTheDocument()
  expect(capacitiesOf(2)).toMatchObject([...before, { classId: 2, capacity: '5000' }])
})

test('packaging that a factory has got meanwhile is not typed over', async () => {
  await openApp(start)
  await tab('包材待还')
  await tab('预给包材剩余')
  const bags = cardOf('自封袋')
  await bags.getByRole('button', { name: /改/ }).click()
  const [{ id }] = await factoryMaterialList({ ...anyPackagingAhead, currentPage: 1, pageSize: 1 })
  // The number changes behind the open form, which still holds the old one. The first 确定 therefore
  // only warns, and the second one saves 310.
  await factoryMaterialUpdate({ id, number: 350 })
  await front.getByPlaceholder('请输入预给数量').fill('310')
  await press('确定')
  await says('预给数量已变为350，请核对')
  await press('确定')
  await says('修改成功')
  await expect.element(bags).toHaveTextContent('310')
})
