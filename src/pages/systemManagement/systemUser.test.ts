/*
 * Tests of the page where a company's users are let in, added, edited, given roles and set
 * departed. Most steps search for a user by name, open his card and choose an action there; the
 * backend's accounts and members then show what was stored. An account holds the login and
 * password, a member holds the place in the company with its roles and status. The last test goes
 * past the page and calls the API, to show which rules the server keeps by itself.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { updatePassword } from '@/api/people/authApi'
import { roleGetMsgUserUpdateUser, userBusinessAddOrUpdate, userList, workfloReview } from '@/api/people/userAdminApi'
import { customerApply } from '@/api/people/userApi'
import { applicationType } from '@/domain/approvals/application'
import { anyUser } from '@/domain/people/user'
import { shownPage } from '@/platform/pages/navigation'
import { applications, processIdOf } from '../../../backend/approvals/applications'
import { toDos } from '../../../backend/approvals/toDos'
import { assets } from '../../../backend/office/assets/assets'
import { accounts, memberIds, memberOf, members } from '../../../backend/people/accounts'
import { posts } from '../../../backend/people/organizations'
import { payeeAccounts } from '../../../backend/people/payeeAccounts'
import { Refusal } from '../../../backend/refusal'
import { answer, byRecord } from '../../../backend/server'
import { cardOf, fill, front, openApp, people, press, says } from '../../../tests/app'

const { administrator, cutter, keeper, patternMaker } = memberIds

const path = 'pages/systemManagement/systemUser'
/**
 * Accounts are found by login name. The name has to exist, as nothing checks for a miss.
 */
const accountOf = (loginName: string) => accounts.find((each) => each.loginName === loginName)!

/** Opens what can be done with a user. */
async function pick(name: string, action: string) {
  // The search narrows the list first, so the card is on screen when it is clicked.
  await page.getByPlaceholder('请输入用户名').first().fill(name)
  await cardOf(name).click()
  await press(action)
}

async function choose(field: string, ...options: string[]) {
  await page.getByRole('combobox', { name: field }).click()
  for (const name of options) await page.getByRole('option', { name, exact: true }).click()
}

test('a newcomer is let in, gets a role, and then has its functions', async () => {
  await openApp('pages/application/index', {}, 'newcomer')
  await says('您还没有加入公司')
  // Sent while the newcomer is still logged in; the next openApp changes to somebody who can
  // decide on it.
  await customerApply({ customerId: 4, tenantId: 1 })

  await openApp(path)
  await page.getByRole('tab', { name: '用户申请' }).click()
  await press('同意')
  await press('确认')
  await says('成功同意当前用户申请')
  await says('没有内容~')
  // Finds the administrator's to-do about a new colleague as long as it is open, which means that
  // its status is 0.
  const isToldOf = () =>
    toDos.find(({ toUserId, title, status }) => toUserId === administrator && /新同事/.test(title) && !status)
  expect(isToldOf()).toBeDefined()

  await page.getByRole('tab', { name: '用户管理' }).click()
  await pick('吴小雨', '分配角色')
  await choose('角色', '质检员', '跟单员')
  await press('确定')
  await press('确认')
  await says('分配成功')
  // Giving the newcomer a role settles the to-do; letting him in did not.
  expect(isToldOf()).toBeUndefined()

  await openApp('pages/application/index', {}, 'newcomer')
  await expect.element(page.getByRole('button', { name: '生产订单' })).toBeVisible()
})

test('an expense among the requests is decided as an approval', async () => {
  const told = vi.fn()
  // The mock takes the place of the server's answer and records what is sent, so nothing is really
  // decided.
  answer(workfloReview, told, byRecord)
  const refId = processIdOf(applications.find(({ type }) => type === applicationType.reimbursement)!)
  toDos.add({ toUserId: administrator, title: '赵磊的报销', type: 0, refId, status: 0, createTime: '' })
  await openApp(path)
  await page.getByRole('tab', { name: '用户申请' }).click()
  await press('拒绝')
  // Cancelling must send nothing. The single call expected below would become two if it did.
  await press('取消')
  await press('拒绝')
  await press('确认')
  await says('成功拒绝当前用户申请')
  expect(told.mock.calls.map(([sent]) => sent)).toEqual([{ result: '0', processId: String(refId), opinion: '' }])
})

test('a new user comes with his role and accounts, and is edited later', async () => {
  // Only the first request for positions is refused. The form opened afterwards can still offer
  // 车工, because what failed is asked for again.
  vi.spyOn(posts, 'page').mockImplementationOnce(() => {
    throw new Refusal('请稍后')
  })
  await openApp(path)
  await says('请稍后')
  await press('新增用户')
  await fill('登录账号', '13911112222')
  await fill('密码', 'stitch8')
  await page.getByLabelText('确认密码').fill('stitch8')
  await press('确认')
  await says('请输入用户名')
  await fill('用户名', '田甜')
  await choose('机构')
  await page.getByPlaceholder('按输入搜索').fill('版房')
  await page.getByRole('treeitem', { name: '版房' }).click()
  await press('确定')
  await choose('职位', '车工')
  await choose('角色', '车间工人')
  await press('确定')
  // Two accounts are entered and one is deleted before the user is saved, so only 工资卡 may reach
  // the store.
  for (const name of ['工资卡', '旧卡']) {
    await press('新增账户')
    await page.getByLabelText('账户简称').fill(name)
    await page.getByLabelText('账户名').fill('田甜')
    await fill('账号', '62170001')
    await front.getByRole('button', { name: '确认' }).click()
  }
  await page.getByRole('row', { name: '旧卡' }).getByRole('button', { name: '删除' }).click()
  await press('确认')
  await says('新增成功')
  const member = memberOf(accountOf('13911112222').id)!
  expect(member).toMatchObject({ tenantId: 1, orgaId: 10, position: 2, roleIds: [2], status: 0, userType: 2 })
  expect(payeeAccounts.all(({ refId, type }) => type === 3 && refId === member.id)).toMatchObject([
    { shortName: '工资卡', payAccount: '62170001' },
  ])

  await pick('田甜', '编辑')
  await fill('用户名', '田小甜')
  await press('确认')
  await says('编辑成功')
  // Editing the name leaves the password as it was.
  expect(accountOf('13911112222')).toMatchObject({ username: '田小甜', password: 'stitch8' })
})

test('passwords are changed, and the roles that somebody may give are copied from a colleague', async () => {
  await openApp(path)
  await pick('黄丽', '修改密码')
  await page.getByLabelText('旧密码').fill('demo1234')
  await page.getByLabelText('新密码').fill('stitch8')
  // Differs from the new password on purpose, so the first try is stopped with a message and the
  // same form is then corrected.
  await page.getByLabelText('确认密码').fill('stitch9')
  await press('确认')
  await says('2次输入的密码不一致')
  await page.getByLabelText('确认密码').fill('stitch8')
  await press('确认')
  await says('修改密码成功')
  expect(accountOf(people.keeper).password).toBe('stitch8')

  await pick('黄丽', '设置管理角色')
  await choose('参照用户')
  await page.getByPlaceholder('按输入搜索').fill('何静')
  await page.getByRole('treeitem', { name: '何静' }).click()
  await press('确定')
  await press('复制参照用户的角色')
  await expect.element(page.getByRole('combobox', { name: '管理角色' })).toHaveTextContent('车间工人,加工厂')
  await press('确认')
  await says('设置成功')
  expect(members.get(keeper).manageRoleIds).toEqual([2, 3, 4, 5, 6])
})

test('an administrator changes only the roles that are his to give', async () => {
  await openApp(path, {}, 'office')
  await pick('梁志强', '分配角色')
  await choose('角色', '质检员')
  await press('确定')
  // He holds other roles too, but the field shows only those that this administrator may give.
  await expect.element(page.getByRole('combobox', { name: '角色' })).toHaveTextContent(/^质检员$/)
  await press('确认')
  await says('分配成功')
  // Roles 11 and 15 are not his to give and stay; the chosen 5 is added behind them.
  expect(members.get(patternMaker).roleIds).toEqual([11, 15, 5])

  await pick('梁志强', '设置管理角色')
  await choose('参照用户')
  await page.getByPlaceholder('按输入搜索').fill('周敏')
  await page.getByRole('treeitem', { name: '周敏' }).click()
  await press('确定')
  await press('复制参照用户的角色')
  await press('确认')
  await says('设置成功')
  // Sorted because only the set of roles matters here, not the order in which they were copied.
  expect(members.get(patternMaker).manageRoleIds.sort()).toEqual([2, 3, 4, 5, 6])
})

test('nobody leaves with what he has borrowed; whoever has left can be taken back', async () => {
  await openApp(path)
  await pick('王建军', '设置离职')
  await press('确认')
  await press('查看资产')
  // The refusal leads to the assets page, opened for the very member who still has something.
  await vi.waitFor(() => expect(shownPage.value?.given).toEqual({ assetUserId: String(cutter) }))
  expect(members.get(cutter).status).toBe(0)

  // With the borrowed asset gone, the same steps now succeed. The app is opened anew because it
  // has moved to the assets page.
  assets.remove(1)
  await openApp(path)
  await pick('王建军', '设置离职')
  await press('确认')
  await says('设置离职成功')
  expect(members.get(cutter).status).toBe(1)

  await page.getByRole('button', { name: '高级搜索' }).click()
  // Somebody who has left is looked for with this filter ticked.
  await page.getByRole('checkbox', { name: '离职' }).click()
  await press('查询')
  await pick('王建军', '重新入职')
  await says('重新入职成功')
  expect(members.get(cutter).status).toBe(0)
})

test('the company account cannot be set departed, and nobody gives himself roles', async () => {
  await openApp(path)
  await pick('周敏', '设置离职')
  await says('租户用户不可设置离职')
  await pick('周敏', '分配角色')
  await says('不能给自己分配角色!')
})

test('the server takes no rights from a saved user, and keeps companies apart', async () => {
  await openApp(path)
  const [worker] = await userList({ ...anyUser, loginName: people.worker, currentPage: 1, pageSize: 1 })
  // A user as the page would send him, but with another type, status and role slipped in. All
  // three must come out unchanged.
  const info = { ...worker, userType: 0, status: 1, roles: '[1]' }
  const { roleIds } = members.get(memberIds.worker)
  await roleGetMsgUserUpdateUser({ info }, worker.userId)
  expect(members.get(memberIds.worker)).toMatchObject({ userType: 2, status: 0, roleIds })

  const link = { type: 'UserRole', value: '[1]', id: '' } as const
  await expect(userBusinessAddOrUpdate({ ...link, keyId: 1 })).rejects.toBe('不能给自己分配角色!')
  // Member 5 is reported as missing, unlike member 1 above, who is the caller himself.
  await expect(userBusinessAddOrUpdate({ ...link, keyId: 5 })).rejects.toBe('数据不存在')
  const password = { id: 6, oldpwd: 'demo1234', password: 'stitch8' }
  await expect(updatePassword(password)).rejects.toBe('数据不存在')

  await openApp('pages/application/index', {}, 'worker')
  // The worker lacks the right altogether, so he is refused for that reason.
  await expect(userBusinessAddOrUpdate({ ...link, keyId: 3 })).rejects.toBe('您没有此操作的权限')
})
