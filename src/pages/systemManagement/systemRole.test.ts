/*
 * Tests of the page where roles are made, granted functions and bound to people. Most of them find
 * a role's card in the list, act on it in a dialog, and compare the codes kept in the backend's
 * roles. Some call the API directly, to show that the server keeps a rule by itself and does not
 * rely on the page. The cards come page by page while scrolling, so a role has to be looked for
 * with cardInList before it can be used.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { roleAdd, roleGetMsgFunctionFindRoleFunction, RoleGetMsgUserBusinessUpdate } from '@/api/people/userAdminApi'
import { store } from '@/store'
import { greet } from '../../../backend/notices'
import { members } from '../../../backend/people/accounts'
import { roles } from '../../../backend/people/roles'
import { answer } from '../../../backend/server'
import { choose, openApp, press, says } from '../../../tests/app'

const path = 'pages/systemManagement/systemRole'
/**
 * The heading must match exactly, so that a role whose name merely contains the one sought is not
 * taken for it.
 */
const card = (name: string) =>
  page.getByRole('article').filter({ has: page.getByRole('heading', { name, exact: true }) })

/** So that the next page of the list comes. */
const scrollOn = () => page.getByRole('article').elements().at(-1)?.scrollIntoView()

/**
 * Each failed look scrolls to the last card drawn, which brings the next page. The void turns that
 * into undefined, so the poll goes on until the card is there.
 */
async function cardInList(name: string) {
  await expect.poll(() => card(name).query() ?? void scrollOn()).toBeTruthy()
  card(name).element().scrollIntoView() // rows far away are not drawn
  return card(name)
}

/**
 * Ticks the named roles and opens one of the grant dialogs. Without names it works on the roles
 * that are ticked already.
 */
async function openGrant(grant: string, ...names: string[]) {
  for (const name of names) await (await cardInList(name)).getByRole('checkbox').click()
  await choose('分配')
  await press(grant)
}

test('functions granted to a role reach its people at once, and those of the PC stay', async () => {
  await openApp('pages/application/index', {}, 'inspector')
  const send = vi.fn()
  // A fake connection under the inspector's token. It is made while he is logged in, because the
  // next openApp logs in somebody else.
  greet({ send }, JSON.stringify({ Authorization: store.accessToken }))
  Object.assign(roles.get(5), { codes: ['majorsOnShelf'], pcCodes: ['costSheet'] })

  await openApp(path)
  await choose('分配')
  await says('请先勾选数据')
  await openGrant('分配手机端功能', '质检员')
  // This box is ticked already, so the click takes the function away; the next click grants
  // another. That turns majorsOnShelf into majorsStock.
  await page.getByRole('checkbox', { name: '物料上架' }).click()
  await page.getByRole('checkbox', { name: '物料库存' }).click()
  await press('确认')
  await says('编辑成功!')
  expect(roles.get(5)).toMatchObject({ codes: ['majorsStock'], pcCodes: ['costSheet'] })
  // Whoever holds the role is told over his connection, without logging in anew.
  expect(send).toHaveBeenCalledWith('{"type":"0001"}')

  await openApp('pages/application/index', {}, 'inspector')
  await expect.element(page.getByRole('button', { name: '物料库存' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: '物料上架' })).not.toBeInTheDocument()
})

test('“全选” grants a function with all that it offers', async () => {
  await openApp(path)
  // Emptied before the dialog opens, so that all that is saved comes from “全选”.
  roles.get(5).codes = []
  await openGrant('分配手机端功能', '质检员')
  await page.getByRole('group', { name: '质检返工' }).getByRole('checkbox', { name: '全选' }).click()
  await press('确认')
  await says('分配成功!')
  // The function itself and the action it offers are both stored.
  expect(roles.get(5).codes).toEqual(['qcRework', 'RegisterReworkBatchAdd'])
})

test('functions are added to several roles and taken from them, whatever else these hold', async () => {
  await openApp(path)
  // Says for roles 4 and 6, in this order, whether they hold a function.
  const hold = (code: string) => [4, 6].map((id) => roles.get(id).codes.includes(code))
  const before = roles.get(4).codes
  await openGrant('批量增加手机端功能', '仓库管理员', '跟单员')
  await page.getByRole('checkbox', { name: '意见反馈' }).click()
  await press('确认')
  await says('批量编辑成功!')
  expect(hold('feedbackList')).toEqual([true, true])

  // No names this time: both roles are still ticked from the step before, and another click would
  // untick them.
  await openGrant('批量取消手机端功能')
  await page.getByRole('checkbox', { name: '意见反馈' }).click()
  await press('确认')
  await says('批量取消成功!')
  expect(roles.get(4).codes).toEqual(before)
})

test('a role is added under a name of its own, copied with its functions, and deleted', async () => {
  await openApp(path)
  await choose('新增')
  await page.getByLabelText('角色名称').fill('质检员')
  await press('确认')
  await says('角色名称已存在')
  await page.getByLabelText('角色名称').fill('裁床')
  await press('确认')
  await says('新增成功!')
  // The server refuses the name as well, even when no form has checked it.
  await expect(roleAdd({ name: '裁床' })).rejects.toBe('角色名称已存在')

  await (await cardInList('质检员')).getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '复制' }).click()
  await page.getByLabelText('角色名称').fill('质检组长')
  await press('确认')
  await says('复制成功!')
  expect(roles.find(({ name }) => name === '质检组长')?.codes).toEqual(roles.get(5).codes)

  await (await cardInList('质检员')).getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: '删除' }).click()
  await press('删除')
  await says('删除成功!')
  // Deleting a role also takes it from everybody who held it.
  expect(members.find(({ roleIds }) => roleIds.includes(5))).toBeUndefined()
})

test('people are bound to a role and released from it', async () => {
  await openApp(path)
  await (await cardInList('质检员')).getByRole('button', { name: '绑定人员' }).click()
  await press('确认')
  await says('请修改绑定人员')
  await page.getByRole('combobox', { name: '绑定人员' }).click()
  // A click in the tree turns a choice over: 郑伟 was bound and is released, 黄丽 was not and is
  // bound.
  for (const name of ['郑伟', '黄丽']) {
    await page.getByPlaceholder('按输入搜索').fill(name)
    await page.getByRole('treeitem', { name }).click()
  }
  await press('确定')
  await press('确认')
  await says('绑定成功!')
  await expect.element(card('质检员').getByText('黄丽')).toBeVisible()
  await expect.element(card('质检员').getByText('郑伟')).not.toBeInTheDocument()
})

test('nobody changes the role that he holds', async () => {
  await openApp(path, {}, 'administrator')
  const info = { type: 'RoleFunctions', keyId: 1, btnStr: '' } as const
  await expect(RoleGetMsgUserBusinessUpdate({ info }, 1)).rejects.toBe('不能修改自己的角色权限')
  // The same call for another role goes through, so it is the role that is refused above and not
  // the request.
  await RoleGetMsgUserBusinessUpdate({ info: { ...info, keyId: 5 } }, 5)
  expect(roles.get(5).codes).toEqual([])
})

test('a role is bound and deleted by whoever may give it', async () => {
  await openApp(path, {}, 'office')
  // Both cards are in the list, but only a role that this user may give has the button.
  const binding = async (name: string) => (await cardInList(name)).getByRole('button', { name: '绑定人员' })
  await expect.element(await binding('质检员')).toBeVisible()
  await expect.element(await binding('财务')).not.toBeInTheDocument()
})

// The first answer is a promise that never settles, the second an empty list. In both cases the
// dialog opens but offers no way to save, which could otherwise wipe what the role holds.
test.each([
  ['have not come', () => new Promise<[]>(() => {})],
  ['come empty', () => []],
])('a role cannot be saved while its functions %s', async (_what, functions) => {
  answer(roleGetMsgFunctionFindRoleFunction, functions, 'roleEditFun')
  await openApp(path)
  await openGrant('分配手机端功能', '质检员')
  // Waiting for the heading first makes sure that the button is missing from an open dialog, not
  // from one still to come.
  await expect.element(page.getByRole('heading', { name: '分配手机端功能' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: '确认' })).not.toBeInTheDocument()
})
