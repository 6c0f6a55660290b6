/*
 * Keeps a person's payee accounts through the page: adding, editing and deleting, with a check of
 * the stored records in between. The second test signs in as somebody else and calls the API
 * directly, because the page offers no way to reach accounts that are not one's own.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { personalDelete, personalSave } from '@/api/finance/reimbursementApi'
import { accountAccountList } from '@/api/partners/supplierApi'
import { blankPayeeAccount } from '@/domain/people/payeeAccount'
import { payeeAccounts } from '../../../../backend/people/payeeAccounts'
import { cardOf, fill, openApp, press, says } from '../../../../tests/app'

const path = 'pages/user/userinfo/account'

test('somebody keeps his own payee accounts', async () => {
  await openApp(path, {}, 'worker')
  await press('新增')
  await page.getByLabelText('账户简称').fill('备用卡')
  await fill('账户名', '李秀英')
  await fill('账号', '62170003')
  await press('确认')
  await says('请输入开户银行')
  await page.getByLabelText('开户银行').fill('农业银行')
  await press('确认')
  await says('新增成功')

  await cardOf('备用卡').getByRole('button', { name: '编辑' }).click()
  await page.getByRole('radio', { name: '是' }).click()
  await press('确认')
  await says('修改成功')
  // The worker's accounts are those with type 3 and `refId` 2, newest first, so the one just added
  // leads the list.
  const [newest, ...others] = payeeAccounts.all(({ refId, type }) => type === 3 && refId === 2)
  expect(newest).toMatchObject({ shortName: '备用卡', bank: '农业银行', isDefault: 0 })
  expect(others.map(({ isDefault }) => isDefault)).not.toContain('0')

  // The first attempt is cancelled, and the account must still be there for the second one.
  await cardOf('备用卡').getByRole('button', { name: '删除' }).click()
  await press('取消')
  await cardOf('备用卡').getByRole('button', { name: '删除' }).click()
  // The card has a button of the same name, so the search is limited to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await says('已删除')
  await expect.element(cardOf('备用卡')).not.toBeInTheDocument()
})

test('accounts of others are out of reach', async () => {
  await openApp(path, {}, 'factory')
  await says('还没有收款账户')
  const [{ id }] = payeeAccounts.all(({ refId, type }) => type === 3 && refId === 2)
  await expect(personalDelete({ id })).rejects.toBe('您没有此操作的权限')
  // With the id of somebody else's account the saving is answered as if no such record existed.
  await expect(personalSave({ ...blankPayeeAccount, id, type: 3 })).rejects.toBe('数据不存在')
  const wish = { type: 3, refId: 2, currentPage: 1, pageSize: 100 }
  await expect(accountAccountList(wish)).rejects.toBe('您没有此操作的权限')
})
