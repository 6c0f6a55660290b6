/*
 * Tests of the factories and suppliers that a company works with, and of the accounts they are
 * paid to. The pages are filled in as a user would do it, and the backend's stores then show what
 * was really kept. Several tests lose the answer to a save on purpose: the page must still report
 * success, and the record must be right. Whether somebody is switched off is checked in the fields
 * where other pages choose from.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { termsOwner } from '@/domain/partners/taxRecipe'
import { factories } from '../../../backend/partners/factories'
import { suppliers } from '../../../backend/partners/suppliers'
import { recipeOf } from '../../../backend/partners/taxRecipes'
import { tenants } from '../../../backend/people/accounts'
import { payeeAccounts } from '../../../backend/people/payeeAccounts'
import { cardOf, fill, front, loseAnswer, openApp, pick, press, reply, says } from '../../../tests/app'

const cardIsGone = (name: string) => expect.element(cardOf(name)).not.toBeInTheDocument()

/** What the forms and filters of all pages offer now. */
async function offered(field: string) {
  // This leaves the page under test for the gallery, so a test that goes on afterwards has to open
  // its own page again.
  await openApp('gallery', { only: 'tradeChoices' })
  await page.getByRole('combobox', { name: field, exact: true }).click()
  // The elements are read at once and without waiting, so the first option must be there before
  // that.
  await expect.element(page.getByRole('option').first()).toBeVisible()
  return page
    .getByRole('option')
    .elements()
    .map((each) => each.textContent.trim())
}

/**
 * Expects the list of accounts to be open already. The 是 makes the new account the default one.
 */
async function addAccount(name: string) {
  await press('新增账户')
  await fill('名称', name)
  await fill('账号', '6217000200309999')
  await fill('开户银行', '建设银行广州分行')
  await front.getByRole('radio', { name: '是' }).click()
  await press('确认')
  await says('新增成功')
}

/**
 * Pairs of name and isDefault, where 0 marks the default account and 1 any other. Type 1 stands
 * for suppliers and type 2 for factories.
 */
const accountsOf = (refId: number, type: number) =>
  payeeAccounts
    .all((each) => each.refId === refId && each.type === type)
    .map((each) => [each.payUserName, each.isDefault])

test('a factory is added with its first account, and gets a second one', async () => {
  // The company must exist before the form looks for it, since a factory is bound to a company
  // that is found by name.
  const { id: factoryId } = tenants.add({ name: '新光制衣有限公司', deviceControl: { 1: false, 2: false } })
  await openApp('pages/systemManagement/processingFactory')
  await press('新增')
  await press('确认')
  await says('请选择加工厂')
  await fill('绑定加工厂', '新光')
  await page.getByRole('button', { name: '新光制衣有限公司' }).click()
  await pick('加工厂类别', '代加工加工厂')
  await fill('加工厂简称', '新光')
  await pick('结算类型', '月结')
  await fill('联系人', '邓新光')
  await fill('手机号码', '13700000051')
  await fill('开户银行', '工商银行广州分行')
  await fill('收款名称', '邓新光')
  await fill('收款方账号', '6222000200309998')
  loseAnswer('processingFactory/addNew')
  await press('确认')
  await says('新增成功')
  // The array must match in length too, so a factory that was stored twice after the lost answer
  // would fail here.
  expect(factories.all((each) => each.factoryId === factoryId)).toMatchObject([
    { name: '新光', isEnable: 0, settlementType: 3 },
  ])

  await cardOf('新光').getByRole('button', { name: '修改收款信息' }).click()
  await expect.element(cardOf('6222000200309998')).toHaveTextContent('默认')
  await addAccount('邓小光')
  await expect.element(cardOf('6217000200309999')).toHaveTextContent('默认')
  // The second account takes over as default: 邓小光 has 0 now, and 邓新光 went to 1.
  expect(accountsOf(factoryId, 2)).toEqual([
    ['邓小光', 0],
    ['邓新光', 1],
  ])
})

test('a factory without accounts keeps its invoice terms when it gets one', async () => {
  // Factory 2 starts without any account, so that the one added below is its first.
  payeeAccounts.all(({ type, refId }) => type === 2 && refId === 2).forEach(({ id }) => payeeAccounts.remove(id))
  await openApp('pages/systemManagement/processingFactory')
  await cardOf('远山制衣厂').getByRole('button', { name: '编辑' }).click()
  await addAccount('陈远山')
  expect(recipeOf(termsOwner.factory, 2)).toMatchObject({ taxPoint: '3', taxPointType: 1, taxRate: '3' })
})

test('an account is corrected, though the answer gets lost', async () => {
  await openApp('pages/systemManagement/supplier')
  await cardOf('恒润').click()
  await press('修改收款信息')
  await cardOf('罗润').getByRole('button', { name: '编辑' }).click()
  await fill('账号', '6225880200309997')
  loseAnswer('account/save')
  await press('确认')
  await says('编辑成功')
  expect(payeeAccounts.find(({ payUserName }) => payUserName === '罗润')!.payAccount).toBe('6225880200309997')
})

test('a factory that is switched off is in no choice any more', async () => {
  await openApp('pages/systemManagement/processingFactory')
  await press('启用')
  await says('请先选择数据')
  await cardOf('宏达裁剪厂').getByRole('checkbox').click()
  await press('启用')
  await says('只有禁用状态的数据才能进行此操作，请检查所选数据。')
  await press('更多')
  await page.getByRole('menuitem', { name: '禁用' }).click()
  await says('操作成功')
  const names = await offered('加工厂')
  // A choice that must still be there shows that the list did load; otherwise the next check would
  // also pass on an empty one.
  expect(names).toContain('锦绣绣花厂')
  expect(names).not.toContain('宏达裁剪厂')
})

test('a supplier is added after a look at those with similar names, paid, and switched off', async () => {
  await openApp('pages/systemManagement/supplier')
  await press('新增')
  await fill('供应商名', '恒润二厂')
  await pick('供应商类别', '面料供应商')
  await fill('联系号码', '13600000099')
  await press('确认')
  await says('类似相同供应商体醒')
  // Giving up stores nothing but leaves the form filled in, which is why 确认 can be pressed again
  // right after.
  await press('放弃')
  expect(suppliers.find(({ name }) => name === '恒润二厂')).toBeUndefined()
  await press('确认')
  await press('继续创建')
  await says('新增供应商成功')
  const supplier = suppliers.find(({ name }) => name === '恒润二厂')!

  await cardOf('恒润二厂').click()
  await press('修改收款信息')
  await says('还没有收款账户')
  await addAccount('罗小润')
  // Here the supplier has one account only, and that is the default.
  expect(accountsOf(supplier.id, 1)).toEqual([['罗小润', 0]])
  await press('X')

  await cardOf('恒润二厂').click()
  loseAnswer('supplier/setEnable')
  await press('禁用')
  await says('禁用成功')
  await expect.element(cardOf('恒润二厂')).toHaveTextContent('禁用')
  expect(await offered('供应商')).not.toContain('恒润二厂')
})

test('a supplier that nothing names can be deleted; one with materials cannot', async () => {
  await openApp('pages/systemManagement/supplier')
  await cardOf('兴隆纺织').click()
  await press('删除')
  await reply('删除后不可恢复,确定删除?', '删除')
  await says('删除成功')
  await cardIsGone('兴隆纺织')
  await cardOf('恒润针织').click()
  await press('删除')
  await reply('删除后不可恢复,确定删除?', '删除')
  // Confirming is not enough here: the server refuses to delete a supplier that has materials or
  // purchases.
  await says('该供应商已有物料或采购记录，不能删除，可以禁用')
})
