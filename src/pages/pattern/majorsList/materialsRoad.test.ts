/*
 * Goes through the materials pages as a user would: entering a fabric, changing a price, testing a
 * replacement and noting a problem. Each test starts from the list and works on cards found by
 * their exact heading. The first two also look into the stored records, where a material entered
 * twice or a price passed on too early would show.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { billLines } from '../../../../backend/styles/materials/billsOfMaterials'
import { materials } from '../../../../backend/styles/materials/materials'
import { choose, fill, openApp, photo, pick, press, reply, says, shows, tab } from '../../../../tests/app'

const tick = (name: string) => page.getByRole('radio', { name }).click()
const cardOf = (name: string) =>
  page.getByRole('article').filter({ has: page.getByRole('heading', { name, exact: true }) })
const picture = photo('布样.png')

/**
 * Swaps the global fetch for one that refuses the first request whose address contains the action
 * and lets the others through. The former fetch is put back before the refusal is answered, so the
 * next try reaches the backend. The refusal is an HTTP 200 with code 500 in its body.
 */
function refuseOnce(action: string) {
  const network = globalThis.fetch
  globalThis.fetch = async (input, init) => {
    if (!String(input).includes(action)) return network(input, init)
    globalThis.fetch = network
    return Response.json({ code: 500, msg: '请稍后再试' })
  }
}

async function act(name: string, action: string) {
  await expect.element(cardOf(name)).toBeVisible()
  const button = cardOf(name).getByRole('button', { name: action, exact: true })
  // query() looks once without waiting, which is why the card has to be visible first. An action
  // without a button of its own is taken from the 更多 menu.
  if (button.query()) return button.click()
  await cardOf(name).getByRole('button', { name: '更多', exact: true }).click()
  await page.getByRole('menuitem', { name: action, exact: true }).click()
}

test('a new fabric is stored once, with the invoice terms of its supplier, also where these are refused at first', async () => {
  await openApp('pages/pattern/majorsList/majorTab', undefined, 'purchaser')
  await choose('新增物料')
  await shows('pages/pattern/majorsList/majorAdd')
  await choose('保存')
  await expect.element(page.getByText('请选择物料图片')).toBeVisible()
  await fill('品名/编码', '精梳棉（汗布） JM99')
  await tick('面料')
  await pick('部位', '主面料')
  await press('确定')
  await pick('供应商', '恒润针织')
  // Filled in by the choice of supplier, not typed.
  await expect.element(page.getByLabelText('发票加点')).toHaveValue('6')
  await page.getByRole('combobox', { name: '物料成分' }).click()
  await press('棉')
  await fill('成分比例(%)', '100')
  await press('确定')
  for (const field of page.getByLabelText('选择图片').all()) await userEvent.upload(field, picture)
  await pick('计量单位', '公斤')
  await fill('单价', '42')
  await tick('按条数收货')
  // The invoice terms are refused at the first 保存, and the second one must not store the material
  // again.
  refuseOnce('taxRecipeAdd')
  await choose('保存')
  await expect.element(page.getByText('请稍后再试')).toBeVisible()
  await choose('保存')
  await expect.element(cardOf('精梳棉汗布JM99')).toHaveTextContent(/恒润针织.*100%棉/)
  // The list must have exactly one entry. The name has lost its brackets and space: 精梳棉（汗布） JM99
  // became 精梳棉汗布JM99.
  expect(materials.all(({ templateName }) => templateName === '精梳棉汗布JM99')).toMatchObject([
    { unit: 0, minor: '100%棉' },
  ])
})

test('a changed price goes into the styles that use the material', async () => {
  const name = '斜纹牛仔布XW1086'
  // Looks the line up anew at each call, so it can show the price before and after.
  const used = () => billLines.find(({ templateId }) => templateId === 2)!
  await openApp('pages/pattern/majorsList/majorTab')
  await cardOf(name).getByRole('button', { name: '编辑' }).click()
  await fill('单价', '31.5')
  await choose('保存')
  await expect.element(page.getByRole('row', { name: /单价 28.5 31.5/ })).toBeVisible()
  // Saving changes the material alone; the style keeps 28.5 until 同步 is pressed.
  expect(used().price).toBe(28.5)
  await press('同步')
  await shows('pages/pattern/majorsList/majorTab')
  expect(used().price).toBe(31.5)
  await act(name, '删除')
  await expect.element(page.getByText('该物料已在使用，不能删除')).toBeVisible()
})

test('a replacement is tested, converted and then stands among the materials', async () => {
  const name = '精梳棉汗布YF3108'
  await openApp('pages/pattern/majorsList/majorTab')
  await page.getByText('替换物料管理').click()
  await act(name, '测试卡')
  // Confirmed without answers, the card names the three that are missing.
  await press('确定')
  await says(/缩水率是否合格 \| 是否不掉色 \| 是否不起球/)
  for (const item of ['缩水率是否合格', '是否不掉色', '是否不起球'])
    await page.getByRole('radiogroup', { name: item }).getByRole('radio', { name: '是' }).click()
  await press('确定')
  await expect.element(cardOf(name)).toHaveTextContent('已测试')
  await cardOf(name).getByRole('checkbox').click()
  await choose('转正式')
  // Once converted, it leaves the replacements and is found under the other tab.
  await expect.element(cardOf(name)).not.toBeInTheDocument()
  await tab(/^物料管理/)
  await expect.element(cardOf(name)).toHaveTextContent('启用')
})

test('what was found wrong with a material is written down and crossed out', async () => {
  await openApp('pages/pattern/majorsList/majorTab')
  await act('尼龙拉链LL0520', '问题记录')
  await press('新增')
  await fill('问题详情', '拉头卡顿')
  await press('保存')
  const problem = page.getByRole('article').filter({ hasText: '拉头卡顿' })
  await problem.getByRole('button', { name: '删除' }).click()
  await reply('确认删除该数据?', '删除')
  await expect.element(problem).not.toBeInTheDocument()
})
