/*
 * Follows prices from the step library to the order that is put out: steps and rates of a style,
 * prices per factory and colour, and corrections of recorded prices. The tests act in the browser
 * and then read the backend's tables, since a message on screen doesn't prove what was stored.
 * Much of it concerns work that overlaps: an answer that comes late or not at all, or a colleague
 * who saves in between. The handler for the style list is replaced for all tests here.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { orders } from '../../../../backend/production/orders/orders'
import { recordedPrices } from '../../../../backend/production/puttingOut/recordedPrices'
import { served } from '../../../../backend/server'
import { stepPricesFor } from '../../../../backend/styles/prices/factoryStepPrices'
import { outsourcedPrices } from '../../../../backend/styles/prices/outsourcedPrices'
import { crafts } from '../../../../backend/styles/steps/crafts'
import { librarySteps } from '../../../../backend/styles/steps/stepLibrary'
import { ratesOf, stepsOf, styleSteps } from '../../../../backend/styles/steps/styleSteps'
import { cardOf, choose, fill, front, holdAnswer, loseAnswer, openApp, press, says, shows } from '../../../../tests/app'

// Not every backend finds a style by its id.
const styleList = served.get('POST production/categoryStepList')!
/**
 * Kept before it is replaced, so that the new handler can pass requests on to the old one.
 */
const { handle } = styleList
// The blank id comes after the spread and so overrides whatever the page sent; the pages must
// manage without the backend filtering by it.
styleList.handle = (sent, ...more) => handle({ ...sent, id: '' }, ...more)

const prices = 'pages/pattern/categoryPrice/index'
/**
 * Picked by its text, because one dialog can open on top of another, as with the prices to copy
 * further down.
 */
const dialog = (title: string) => page.getByRole('dialog').filter({ hasText: title })
const pick = async (field: string, option: string) => {
  await page.getByRole('combobox', { name: field }).click()
  await page.getByRole('option', { name: option }).click()
}

async function find(num: string) {
  await page.getByPlaceholder('请输入款式编号').fill(num)
  await press('查询')
  const card = cardOf(num)
  await expect.element(card).toBeVisible()
  return card
}

test('a style gets its steps from the library, in order and priced, and its rates are reviewed', async () => {
  await openApp('pages/pattern/categoryPrice/productionStep/components/stepManage')
  await page.getByRole('tab', { name: '尾部' }).click()
  await choose('新增工序')
  const form = dialog('新增工序')
  await form.getByLabelText('工序名称').fill('钉扣')
  // Three decimals are too many for a library price; inside a style, further down, 0.125 is
  // accepted.
  await form.getByLabelText('单价(元)').fill('1.234')
  await press('保存并关闭')
  await says('单价只能输入正数且保留两位小数')
  await form.getByLabelText('单价(元)').fill('0.12')
  await press('保存并关闭')
  await says('新增工序成功')
  expect(librarySteps.find(({ name }) => name === '钉扣')).toMatchObject({ type: 2, price: 0.12 })

  // Written straight to the backend before the page opens. The check at the end shows that saving
  // the wages doesn't wipe a memo the test never touched.
  ratesOf(4)!.priceMemo = '含包装'
  await openApp(prices)
  await page.getByRole('tab', { name: '自主生产价格' }).click()
  const card = await find('JY2063-C')
  await card.getByRole('button', { name: '添加工序' }).nth(4).click()
  await press('确定选择')
  await says('请选择工序')
  await dialog('添加工序').getByRole('article').filter({ hasText: '钉扣' }).getByRole('checkbox').click()
  await press('确定选择')
  await expect.element(card).toHaveTextContent('3、钉扣')
  await card.getByRole('button', { name: '编辑工序' }).nth(4).click()
  const editor = dialog('编辑工序')
  // 钉扣 was added as the third step and moves up to second place, so the index 1 below means its
  // price and no longer that of 整烫.
  await editor.getByRole('button', { name: '上移' }).nth(1).click()
  await editor.getByLabelText('单价(元)').nth(1).fill('0')
  await press('确定')
  await says('只能输入正整数和正小数，且不为0，不为空格')
  await editor.getByLabelText('单价(元)').nth(1).fill('0.125')
  await press('确定')
  // The three tail steps add up: 0.15 + 0.125 + 0.25 = 0.525.
  await expect.element(card).toHaveTextContent('合计:￥0.525')
  await press('保存工序')
  await says('编辑该工序成功')
  const tail = stepsOf(4).filter(({ type }) => type === 2)
  // The sort numbers must be given anew after the move: 钉扣 takes 2 and 整烫 goes to 3.
  expect(tail.map(({ name, price, sort }) => [name, price, sort])).toEqual([
    ['剪线头', 0.15, 1],
    ['钉扣', 0.125, 2],
    ['整烫', 0.25, 3],
  ])

  await card.getByLabelText('外发总工价').fill('16.5')
  // The new wage is typed but not saved. A review now would approve a figure that the server
  // doesn't have, so it is refused and the status stays 0.
  await card.getByRole('button', { name: '审核' }).click()
  await says('请先保存工价')
  expect(ratesOf(4)!.wagesStatus).toBe(0)
  await card.getByRole('button', { name: '保存', exact: true }).click()
  await says('保存工价成功')
  await card.getByRole('button', { name: '审核' }).click()
  await expect.element(card.getByText('已审核')).toBeVisible()
  expect(ratesOf(4)).toMatchObject({ wages: 16.5, bedWages: 2, priceMemo: '含包装', wagesStatus: 1 })
})

test('a reviewed price that is typed while the list is read again stays, and is saved, too', async () => {
  await openApp(prices)
  await page.getByRole('tab', { name: '自主生产价格' }).click()
  const card = await find('JY2063-C')
  const price = card.getByLabelText('审核单价')
  // Clicking elsewhere takes the focus from the field, and that is what saves it.
  const leave = () => card.getByText('胸前小标').click()
  const craft = crafts.find(({ categoryId }) => categoryId === 4)!
  await price.fill('2,5')
  await leave()
  await says('审核单价只能输入正数且保留两位小数')
  await expect.element(price).toHaveValue('2,5')
  await price.fill('2.5')
  // Holds back the answer to the next reading of the list, which the first save sets off. That
  // gives time to type another price while the reading is still open.
  const read = holdAnswer('production/categoryStepList')
  await leave()
  await says('编辑审核单价成功')
  await price.fill('2.55')
  await leave()
  // The late answer arrives after 2.55 was typed. It must neither put an older price back into the
  // field nor keep the newer one from being saved.
  read()
  await expect.poll(() => craft.examinePrice).toBe(2.55)
  await expect.element(price).toHaveValue('2.55')
})

test('a factory gets a price, and the style is put out there at exactly this price', async () => {
  await openApp(prices)
  const card = await find('JY2044-Q')
  await card.getByRole('button', { name: '添加价格' }).click()
  await press('引用价格')
  await dialog('外包生产价格引用价格').getByRole('row').filter({ hasText: '默认' }).getByRole('checkbox').click()
  await dialog('外包生产价格引用价格').getByRole('button', { name: '确定' }).click()
  // The copied default prices belong to a factory that has a price already, so they can't simply
  // be confirmed; another factory has to be picked first.
  await says('该加工厂(远山制衣厂)价格已经添加，不能重复添加！')
  await pick('加工厂', '锦绣绣花厂')
  await fill('首次原价', '34,12')
  await press('确定')
  await says('首次原价只能输入数字')
  await expect.element(page.getByLabelText('首次原价')).toHaveValue('34,12')
  await fill('首次原价', '34.12')
  await press('确定')
  // A first price alone isn't enough: one of the two everyday prices is needed besides.
  await says('日常原价/日常含税价 必须输入其中一个')
  await fill('日常原价', '32')
  // Both requests that follow the new price lose their answer. The user must still be told of
  // success, and the reminder must still end up set.
  loseAnswer('setRemindStatus')
  const limits = loseAnswer('categoryRemindSave')
  await press('确定')
  await says('新增成功')
  const own = () => outsourcedPrices.find(({ categoryId, factoryId }) => categoryId === 2 && factoryId === 4)
  expect(own()).toMatchObject({ firstPrice: 34.12, commonPrice: 32, color: '-1', isEnable: 1 })
  await expect.poll(() => own()!.priceRemindStatus).toBe(2)
  await expect.poll(() => limits.times).toBe(1)

  const open = () => openApp('pages/orderSubPackage/productionPutting/outgoing/index', { id: 6, type: 4 })
  await open()
  await pick('加工厂', '锦绣绣花厂')
  // The form shows the factory's first price, 34.12, and not the everyday price of 32.
  await says('34.12')

  await openApp(prices)
  await find('JY2044-Q')
  const factory = page.getByRole('region', { name: '锦绣绣花厂' })
  await factory.getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '禁用' }).click()
  await press('确认')
  await says('修改成功')
  // Opened afresh so that the prices are read again; the disabled price then counts as none at
  // all.
  await open()
  await pick('加工厂', '锦绣绣花厂')
  await says('请联系相关负责人设置外发价格')
})

test('each factory has step prices of its own, also for a colour', async () => {
  await openApp(prices)
  await page.getByRole('tab', { name: '自主生产价格' }).click()
  const card = await find('JY2031-C')
  await card.getByRole('button', { name: '工厂工价设置' }).click()
  await shows('pages/pattern/categoryPrice/productionStep/components/factorySet')
  await press('增加设定')
  await says('请选择加工厂')
  await pick('选择加工厂', '远山制衣厂')
  await press('增加设定')
  const factory = cardOf('远山制衣厂')
  await factory.getByLabelText('外发工价').fill('7.5')
  await factory.getByRole('button', { name: '添加颜色' }).click()
  await page.getByRole('option', { name: '黑色' }).click()
  // Switches to the colour, so that the price typed next belongs to black and not to the factory
  // in general.
  await factory.getByRole('button', { name: '黑色', exact: true }).click()
  await factory.getByLabelText('裁剪').fill('0.225')
  // The other steps come to 2.03, and with 0.225 for cutting the total is 2.255.
  await expect.element(factory).toHaveTextContent('总合计：￥2.255')
  await factory.getByRole('button', { name: '保存' }).click()
  await says('保存成功')
  const cutting = stepsOf(1)[0].id
  // Two rows are stored: the general one keeps cutting at 0.2, the one for black has 0.225, and
  // both carry the factory's wage of 7.5.
  expect(stepPricesFor(1, 2).map(({ color, commonPrice, steps }) => [color, commonPrice, steps[cutting]])).toEqual([
    ['-1', 7.5, 0.2],
    ['黑色', 7.5, 0.225],
  ])

  const added = styleSteps.add({ ...stepsOf(1)[0], name: '钉扣' }) // by a colleague, with its price
  // The open page doesn't know this step. Saving from it must not drop the colleague's 0.6,
  // although the page changes the wage of the same factory.
  stepPricesFor(1, 2)[0].steps[added.id] = 0.6
  await factory.getByLabelText('外发工价').fill('8')
  await factory.getByRole('button', { name: '保存' }).click()
  await expect
    .poll(() => stepPricesFor(1, 2))
    .toMatchObject([{ steps: { [added.id]: 0.6 } }, { color: '黑色', commonPrice: 8 }])
  // The step was added to the shared style by hand, so it is taken out again.
  styleSteps.remove(added.id)
})

test('prices that were recorded wrongly are put right, colour by colour, and not over a colleague', async () => {
  await openApp(prices)
  await find('JY2044-Q')
  const factory = page.getByRole('region', { name: '远山制衣厂' })
  await factory.getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '查看历史价格' }).click()
  await shows('pages/pattern/categoryPrice/outsource/historyPriceList')
  await choose('修改工价')
  await says('请选择修改数据')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await choose('修改工价')
  await fill('卡其工价', '32.5')
  const recorded = recordedPrices.all(({ orderId }) => orders.get(orderId).categoryId === 2)
  // Changes the records behind the open form, as a colleague would: the form started from the
  // older prices, and the backend now says 31.
  recorded.forEach((each) => (each.price = 31))
  await press('确定')
  await says('您修改的内容，同事刚才也修改过。以您填写的为准吗?')
  await press('看同事改的')
  // Choosing to see the colleague's price replaces the typed 32.5 by 31, so the correction has to
  // be entered once more.
  await expect.element(front.getByLabelText('卡其工价', { exact: true })).toHaveValue('31')
  await fill('卡其工价', '32.5')
  await press('确定')
  await press('确认')
  await says('修改成功')
  // A set with one member means that all records of this style were corrected, not just the first.
  expect(new Set(recorded.map(({ price }) => price))).toEqual(new Set([32.5]))
})
