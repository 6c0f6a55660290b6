/*
 * Takes styles through their life in the list: entering a design, both reviews, marks, a new
 * number, deletion of drafts and intended orders. The pages are operated like a user would, and
 * the results are read from the backend's records. Those records are also changed in the middle of
 * a step to play a colleague. Answers that are lost or refused check that a repeated step neither
 * doubles nor skips anything.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { categoryOrderIntendingAdd, categoryOrderIntendingList } from '@/api/sampleApi'
import { picked } from '@/utils/records'
import { billOf } from '../../../backend/styles/materials/billsOfMaterials'
import { craftsOf } from '../../../backend/styles/steps/crafts'
import { styles } from '../../../backend/styles/styles'
import { cardOf, fill, front, loseAnswer, openApp, pick, press, refuse, says, shows } from '../../../tests/app'

const list = 'pages/categoryManagement/categoryList'
/**
 * Exact, because several fields have names that contain one another.
 */
const field = (name: string) => page.getByRole('combobox', { name, exact: true })

async function does(num: string, action: string) {
  // Waits for the card first, since the lookup of the button does not wait; an action not found on
  // the card is sought in its menu.
  await expect.element(cardOf(num)).toBeVisible()
  const button = cardOf(num).getByRole('button', { name: action, exact: true })
  if (button.query()) return button.click()
  await cardOf(num).getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: action, exact: true }).click()
}

/**
 * Finds the style by its present number, so it must be called with the new one after a
 * renumbering.
 */
const numbered = (num: string) => styles.find(({ categoryNum }) => categoryNum === num)!

test('a design that was left half-filled waits, is saved once with its crafts and materials, and handed in', async () => {
  await openApp(list, {}, 'designer')
  await does('JY2063-C', '修改')
  // 修改 on an existing style leads to the empty form for a new one, and the question says so first.
  await says('已有的款式不能在手机上修改。要新增一个款式吗?')
  await press('确认')
  await press('保存')
  await says('请选择服装类目')
  await field('服装类目').click()
  await front.getByText('外套', { exact: true }).click()
  await press('确定')
  await pick('品牌/店铺', '云裳')
  await press('冬')
  await press('春')
  await fill('款式名称', '连帽短外套')
  // The suggestion stands as placeholder. The serial is matched as any digits, as it depends on
  // the styles already there.
  await expect.element(page.getByPlaceholder(/不填则为 YSW\d+-CD/)).toBeVisible()
  // Leaves without saving. The form has to keep what was entered, which is checked by the name
  // when it opens again.
  history.back()
  await shows(list)

  await does('JY2063-C', '修改')
  await press('确认')
  await expect.element(front.getByLabelText('款式名称', { exact: true })).toHaveValue('连帽短外套')
  await field('款式颜色').first().click()
  await press('白色')
  await press('黑色')
  await press('确定')
  await field('尺码组合').click()
  await press('M')
  await press('L')
  await press('确定')
  await fill('面料名称', '抓绒')
  await press('折叠装袋')

  await page.getByText('新增工艺工序').click()
  await pick('工艺类别', /裁片工艺/)
  await pick('工艺名称', /绣花/)
  await pick('加工厂', /锦绣/)
  await fill('单价(元)', '2.5')

  await pick('款式颜色', '黑色')
  await pick('供应商', /恒润/)
  await pick('品名/编码', /精梳棉汗布/)
  // Above the limit of 10, so the value is refused; the 0.5 entered next is what the bill of
  // materials must contain.
  await fill('空差', '12')
  await says('空差不能大于10')
  await fill('空差', '0.5')

  await fill('款号', 'YSW9-CD')
  // The style is saved but the page does not hear of it. The page must find that out and go on to
  // the next question without saving again.
  loseAnswer('category/save')
  await press('保存')
  await says('是否提交初稿?')
  // Whatever else bears the same name lands in doubles, which must be empty: the style was saved
  // once.
  const [style, ...doubles] = styles.all(({ name }) => name === '连帽短外套')
  expect(doubles).toEqual([])
  expect(style).toMatchObject({ isDraft: 0, colors: ['白色', '黑色'], sizes: ['M', 'L'], classes: [1, 4] })
  expect(craftsOf(style.id)).toMatchObject([{ name: '绣花', type: 5, unit: 6, price: 2.5 }])
  expect(billOf(style.id)).toMatchObject([{ part: '主面料', supplierColor: '黑色', spaceDifference: 0.5 }])

  style.isDraft = 1 // a colleague is quicker
  await press('确认')
  await says('该初稿已提交')
  // Set back to a draft, so that after the refusal the user's own hand-in can be tried on the same
  // style.
  style.isDraft = 0
  await press('提交初稿')
  await press('确认')
  await expect.element(cardOf('YSW9-CD')).toHaveTextContent('待初审')
})

test('a style is reviewed twice, and ordering it is forbidden', async () => {
  await openApp(list)
  await does('JY2063-C', '初审')
  await says('确认抽绳防晒外套通过初审?')
  await press('确认')
  // The second question comes because the style's composition is missing; the first one is the
  // plain form, without a warning about parts lacking material.
  await says('该款式的成分信息未填写，您确定要继续审核吗?')
  await press('确认')
  await expect.element(cardOf('JY2063-C')).toHaveTextContent('待终审')

  await does('JY2063-C', '终审')
  loseAnswer('finalCheckCategory')
  // Two things go wrong at once: the answer of the final review is lost and the ban on orders is
  // refused.
  refuse('categoryExtend/forbidOrder', '系统繁忙')
  await press('终审并禁止下单')
  await says(/系统繁忙/)
  // The review has taken effect while the ban has not. Pressing again must add the ban without
  // failing on a style that is already final.
  expect(numbered('JY2063-C')).toMatchObject({ status: 2, orderForbidden: false })
  await press('终审并禁止下单')
  await says('已终审')
  // Polled, as the text 已终审 alone does not show that the ban has reached the backend.
  await expect.poll(() => numbered('JY2063-C').orderForbidden).toBe(true)
})

test('material that has failed before is told before the final review', async () => {
  await openApp(list)
  await does('JY2065-Q', '终审')
  await says('款式物料问题提醒')
  // Turning back must leave the style as it was, so the same action can be started again below.
  await press('关闭，重新考虑')
  await expect.element(page.getByText('款式物料问题提醒')).not.toBeInTheDocument()
  await does('JY2065-Q', '终审')
  await press('我已知晓，继续操作')
  await press('终审')
  await expect.element(cardOf('JY2065-Q')).toHaveTextContent('已终审')
  // The plain 终审 finishes the review without forbidding orders, unlike the button in the test
  // before.
  expect(numbered('JY2065-Q')).toMatchObject({ status: 2, orderForbidden: false })
})

test('marks tell the user apart from others, a new number goes with its shop, and details open by a tap', async () => {
  await openApp(list)
  await cardOf('JY2044-Q').getByRole('button', { name: '收藏' }).click()
  await press('确认')
  await expect.element(cardOf('JY2044-Q').getByRole('button', { name: '收藏' })).toHaveAttribute('aria-pressed', 'true')
  await cardOf('JY2044-Q').getByRole('button', { name: '模板' }).click()
  // The user meant to set the mark. If confirming merely toggled it, the colleague's 1 would
  // become 0.
  numbered('JY2044-Q').isTemplate = 1 // by a colleague, while the question lies there
  await press('确认')
  await says('设置成功')
  expect(numbered('JY2044-Q').isTemplate).toBe(1)
  await page.getByRole('tab', { name: '收藏款' }).click()
  await expect.element(cardOf('JY2058-Q')).not.toBeInTheDocument()
  await cardOf('JY2044-Q').click()
  await shows('pages/categoryManagement/categoryDetail')
  await says('亚麻混纺布')
  await expect.element(page.getByRole('cell', { name: '门襟' })).toBeVisible()

  await openApp(list)
  await does('JY2063-C', '款号修改')
  await page.getByLabelText('新款号').fill('#YS 2063-C,')
  // What can't be part of a number is dropped while typing: '#YS 2063-C,' becomes 'YS2063-C',
  // without the hash, the blank and the comma.
  await expect.element(page.getByLabelText('新款号')).toHaveValue('YS2063-C')
  await pick('店铺', '云裳')
  // Choosing another shop costs the saved packaging settings, so it is asked about at once, before
  // the number itself is confirmed.
  await says('您当前选择的款式品牌和之前的不一样，确定后则会清除包材保存的配置，确定继续操作吗?')
  await press('确认')
  await press('确定')
  await says('请再次确定修改后的款号是否匹配？确定则确定修改')
  // The number is changed although the answer is lost; the page has to notice that and report 已修改.
  loseAnswer('categoryNumUpdate')
  await press('确认')
  await says('已修改')
  await expect.element(cardOf('YS2063-C')).toBeVisible()
})

test('who lists the drafts of both kinds deletes only bought ones there', async () => {
  await openApp('pages/categoryManagement/purchasedCategoryMyselfDraftList')
  await press('高级搜索')
  await page.getByText('包含全部设计和外采初稿').click()
  await page.getByText('可以操作其他人的款').click()
  await press('查询')
  const removal = (num: string) => cardOf(num).getByRole('button', { name: '删除' })
  await expect.element(removal('MS3011-A')).toBeVisible()
  // The design must be seen in the list first. Otherwise the missing button below could just mean
  // that its card has not loaded.
  await expect.element(cardOf('JY2066-D')).toBeVisible()
  await expect.element(removal('JY2066-D')).not.toBeInTheDocument()
})

test('a shop tells how much it would order, and keeps it beside that of another one', async () => {
  await openApp(list)
  await cardOf('JY2063-C').getByRole('button', { name: '意向下单' }).click()
  // Waits for the stored intention to load before a second one is added beside it.
  await expect.element(page.getByLabelText('雾霾蓝 M')).toHaveValue('120')
  await press('增加')
  await fill('雾霾蓝 M', '1')
  await fill('燕麦色 L', '2')
  // 1 + 2 = 3: the new block counts its own lines and leaves out the stored one, hence last().
  await expect.element(front.getByLabelText('下单总数').last()).toHaveValue('3')
  await pick('品牌/店铺', '锦云')
  await press('保存')
  // One shop can have one intention per style. After the refusal the entered quantities stay, so
  // another shop is enough to save them.
  await says(/该品牌\/店铺已存在下单意向/)
  await pick('品牌/店铺', '云裳')
  await press('保存')
  await says(/保存成功/)
  await expect.element(page.getByText('未终审').nth(1)).toBeVisible()
})

test('the total of an intention follows what colleagues change, also after a restart', async () => {
  // Fetches the stored lines of shop 1 for this style through the app's own API.
  const read = async () =>
    (await categoryOrderIntendingList({ categoryId: 4, currentPage: 1, pageSize: 100 })).data.filter(
      ({ brandId }) => brandId === 1,
    )
  const open = async () => {
    await openApp(list)
    await cardOf('JY2063-C').getByRole('button', { name: '意向下单' }).click()
  }
  const total = front.getByLabelText('下单总数').first()
  await open()
  // Entered but not saved. It has to survive the second opening of the app, where it meets the
  // colleague's change.
  await fill('雾霾蓝 S', '15')
  await expect.element(total).toHaveValue('495')
  // The colleague changes one line, 燕麦色 M to 140, and sends 580 as the total that goes with the
  // stored quantities, without the user's unsaved 15.
  const changed = (await read()).map((line) => ({
    ...picked(line, ['id', 'categoryId', 'brandId', 'color', 'size', 'memo']),
    quantity: line.color === '燕麦色' && line.size === 'M' ? 140 : line.quantity,
    totalQuantity: 580,
  }))
  await categoryOrderIntendingAdd({ jsonStr: JSON.stringify(changed) }) // by a colleague

  await open()
  // The total moves from 495 to 515, the 20 that the colleague added. It is summed from the lines,
  // with the unsaved 15 among them, and not copied from the 580 he sent.
  await expect.element(total).toHaveValue('515')
  await press('保存')
  await says('保存成功')
  // Each of the six lines carries the total of the whole intention, so saving has to rewrite it on
  // all of them, not just on the line that was changed.
  expect((await read()).map(({ totalQuantity }) => totalQuantity)).toEqual(Array(6).fill(515))
})
