/*
 * Calls the backend through the same request functions that the app uses, with as() choosing who
 * is logged in, and then looks at the answers and at the stored records. Some steps write straight
 * into members, roles or requests, or call leave, to set up a state without passing the permission
 * checks. These stores are shared by the whole module and changed in place, so startAfresh has to
 * run before each test. A refusal arrives as a rejected string, which is why rejects.toMatch can
 * compare it with a piece of the message.
 */
import { beforeEach, expect, test } from 'vitest'
import { userUnregister } from '@/api/people/authApi'
import {
  loginPropertiesList,
  roleGetMsgFunctionFindRoleFunction,
  roleGetMsgUserUpdateUser,
  RoleGetMsgUserBusinessUpdate,
  roleAdd,
  roleCopy,
  roleDeleteRoleByIds,
  userBusinessAddOrUpdate,
  userBusinessBatchEdit,
  userList,
  userReEntry,
} from '@/api/people/userAdminApi'
import { bindOrganization, handleList } from '@/api/people/userApi'
import { blankRequest, requestKind } from '@/domain/office/assetRequest'
import { anyLogin } from '@/domain/people/loginRules'
import { anyUser } from '@/domain/people/user'
import { as } from '../../tests/member'
import '../all'
import { stations, tellNext } from '../approvals/next'
import { toDos } from '../approvals/toDos'
import { assets, isFixed } from '../office/assets/assets'
import { assetRequests, isAskedFor, request } from '../office/assets/requests'
import { feedbacks } from '../office/feedback'
import { acting } from './acting'
import { startAfresh } from '../records'
import { memberIds, members } from './accounts'
import { leave } from './leaving'
import { roles } from './roles'

/**
 * These are ids of members, the userId of a listed person; the id in the same row belongs to the
 * account.
 */
const { administrator, worker, factory, otherAdministrator, office, cutter, keeper, merchandiser, foreman } = memberIds

beforeEach(startAfresh)

test('people are found by their department and by those above it', async () => {
  as(administrator)
  const everything = { currentPage: 1, pageSize: 99 }
  const staff = async (orgaId: number) =>
    (await userList({ ...anyUser, ...everything, orgaId })).map((each) => each.username)
  // Department 4 may hold others too, so only a part is compared; department 6 must give exactly
  // one man. As he appears under both, 6 lies within 4.
  expect(await staff(4)).toEqual(expect.arrayContaining(['李秀英', '王建军']))
  expect(await staff(6)).toEqual(['王建军'])
  const { data } = await loginPropertiesList({ ...anyLogin, ...everything, organId: '4' })
  expect(data.map((each) => each.username)).toContain('王建军')
})

test('nobody takes over more than he may do by giving an account another telephone', async () => {
  as(administrator)
  const people = await userList({ ...anyUser, currentPage: 1, pageSize: 99 })
  // The whole listed row goes back with only the telephone changed, so the typed fields stay as
  // they were. The member's id at the end makes each number different.
  const rename = (userId: number) => {
    const user = people.find((each) => each.userId === userId)!
    return roleGetMsgUserUpdateUser({ info: { ...user, loginName: `1390000000${userId}` } }, userId)
  }
  await rename(worker)
  as(office)
  // The company's own account is refused before the caller's rights are compared, hence this
  // message and not the one expected for the cutter.
  await expect(rename(administrator)).rejects.toMatch('只能由本人修改')
  // With just these two codes he may still open the update, but the cutter holds something that he
  // lacks.
  members.get(office).roleIds = [roles.add({ ...roles.get(1), codes: ['systemUser', 'userUpdate'], pcCodes: [] }).id]
  await expect(rename(cutter)).rejects.toMatch('您没有的权限')
  await rename(keeper) // whose role he gives himself
  as(administrator)
  // For one's own account neither of the two login checks applies.
  await rename(administrator)
})

test('nobody lets others do more than he may do; whoever creates a role gives it', async () => {
  const codes = ['systemRole', 'roleAdd', 'roleCopy', 'roleEditFun', 'userBusinessAddOrUpdate', 'qcRework']
  members.get(office).roleIds = [roles.add({ ...roles.get(1), codes, pcCodes: [] }).id]
  as(office)
  await roleAdd({ name: '返工员' })
  const { id } = roles.find(({ name }) => name === '返工员')!
  const offered = await roleGetMsgFunctionFindRoleFunction({ UBType: 'RoleFunctions', UBKeyId: id, isMobile: 0 })
  // Finds the function by name below the offered sections and sends its id in brackets, for
  // instance "[12]". A function missing from the offer would fail here with a TypeError, so the
  // refusal below concerns one that was offered.
  const grant = (name: string) => {
    const btnStr = `[${offered.flatMap(({ child = [] }) => child).find((each) => each.name === name)!.id}]`
    return RoleGetMsgUserBusinessUpdate({ info: { type: 'RoleFunctions', keyId: id, btnStr } }, id)
  }
  await expect(grant('发票管理')).rejects.toMatch('不能分配给他人')
  // A copy would carry the codes of role 1, more than he holds, so copying is no way around the
  // check on granting.
  await expect(roleCopy({ ...roles.get(1), name: '副手', copiedId: 1 })).rejects.toMatch('不能分配给他人')
  await grant('质检返工')
  await userBusinessAddOrUpdate({ type: 'UserRole', keyId: worker, value: `[2][14][${id}]`, id: '' })
  expect(members.get(worker).roleIds).toContain(id)
})

test('nobody takes away what he may not give, and the company’s own account always stays and keeps the roles', async () => {
  const codes = ['systemRole', 'roleEditFun', 'roleDelete', 'userBusinessBatchEdit', 'feedbackList']
  members.get(office).roleIds = [roles.add({ ...roles.get(1), codes, pcCodes: [] }).id]
  const remove = (id: number) => roleDeleteRoleByIds({ ids: id })
  as(office)
  // Added to the store directly, so he did not create it. He holds its only code, so the refusal
  // comes from the role not being his to give.
  const { id } = roles.add({ ...roles.get(5), codes: ['feedbackList'] })
  await expect(remove(id)).rejects.toMatch('您不能分配此角色')
  // Role 1 is included so that the next refusals concern the company's own account and not his
  // right to give the role.
  members.get(office).manageRoleIds = [1, id]
  await remove(id)
  await expect(remove(1)).rejects.toMatch('公司账号')
  const unbind = { addKeyId: '', deleteKeyId: `[${administrator}]`, value: '[1]' }
  await expect(userBusinessBatchEdit({ type: 'UserRole', ...unbind })).rejects.toMatch('公司账号')
  expect(members.get(administrator).roleIds).toEqual([1])
  as(administrator)
  await expect(userUnregister()).rejects.toMatch('公司账号不能注销')
})

test('only newcomers are put into a factory’s department', async () => {
  as(administrator)
  const people = await userList({ ...anyUser, currentPage: 1, pageSize: 99 })
  // Rows are read once, so every move sends the old fields with a new department; only orgaId
  // matters here.
  const move = (userId: number, orgaId: number) => {
    const user = people.find((each) => each.userId === userId)!
    return roleGetMsgUserUpdateUser({ info: { ...user, orgaId } }, userId)
  }
  for (const own of [administrator, worker]) await expect(move(own, 15)).rejects.toMatch('不能调到加工厂的机构')
  // The factory's member already stands in a factory's department, so going on to 16 gives nobody
  // away.
  await move(factory, 16)
  // The same move to 15 that was refused above succeeds from department 1, because there the
  // worker counts as a newcomer.
  await move(worker, 1)
  await move(worker, 15)
})

test('whoever comes back gets no role that the one who takes him back may not give', async () => {
  const back = members.get(keeper)
  const held = back.roleIds[0]
  // The second role is one that the office cannot give. On return [held, 1] shrinks to [held], and
  // the loss is what raises the to-do for the administrator.
  back.roleIds = [held, 1]
  leave(back)
  as(office)
  await userReEntry({ userId: keeper })
  expect(back).toMatchObject({ status: 0, roleIds: [held] })
  expect(toDos.find(({ title, status }) => /新同事/.test(title) && !status)).toMatchObject({ toUserId: administrator })
  // The administrator never left, so the call stops at the status check.
  await expect(userReEntry({ userId: administrator })).rejects.toBe('该用户未离职，请刷新后重试')
})

test('what a worker leaves unfinished is given out anew, what she wanted to borrow is free, and feedback to the office is read by the administrator', () => {
  // Takes a fixed asset that is neither in use by its status nor asked for, since otherwise the
  // request itself could be refused.
  const line = {
    ...blankRequest,
    assertId: assets.find((asset) => isFixed(asset) && !asset.assetStatus && !isAskedFor(asset))!.id,
    applyUserId: worker,
  }
  const wanted = request({ ...line, type: requestKind.borrow }, acting(worker))
  leave(members.get(worker))
  // toContain compares by identity, so this looks for the very request made above.
  expect(assetRequests.all()).not.toContain(wanted)
  const told = toDos.find(({ toUserId }) => toUserId === foreman)!
  expect(told).toMatchObject({
    title: '李秀英已离职，请重新分配未完成的工序',
    content1: expect.stringMatching('合肩缝'),
  })
  leave(members.get(office))
  // With the office gone, the administrator is the one reader left.
  expect(feedbacks.find(({ status }) => status === 1)!.readers).toEqual([administrator])
})

test('whoever comes back goes on with his work, and is named once among those whom a to-do waits for', async () => {
  // Counts open to-dos only; a finished one has a status and drops out.
  const told = (title: string) => toDos.all((toDo) => !toDo.status && toDo.title.includes(title))
  tellNext(stations.newFee, 1, '', acting(merchandiser))
  leave(members.get(worker))
  leave(members.get(office))
  // Makes sure that the to-do existed, or the empty list after the return would prove nothing.
  expect(told('李秀英已离职').length).toBeGreaterThan(0)
  as(administrator)
  await userReEntry({ userId: worker })
  await userReEntry({ userId: office })
  expect(told('李秀英已离职')).toEqual([])
  const [shared] = await handleList({ title: stations.newFee.title, status: 0, currentPage: 1, pageSize: 9 })
  // Leaving and returning must not enter the same person twice; a duplicate would give a length of
  // 2.
  expect(shared.toUserNameList!.filter((name) => name === '何静')).toHaveLength(1)
})

test('an address brings nobody into another department, and newcomers only where a code hangs', async () => {
  as(worker)
  await expect(bindOrganization({ orgaId: '6' })).rejects.toMatch('您已属于生产车间')
  // Puts the worker back where newcomers stand, so that the next refusal depends on the department
  // asked for and no longer on her own.
  members.get(worker).orgaId = 1
  await expect(bindOrganization({ orgaId: '9' })).rejects.toMatch('没有开放加入')
  await bindOrganization({ orgaId: '6' })
  expect(members.get(worker).orgaId).toBe(6)
})

test('a factory grants its people what a factory can use', async () => {
  as(otherAdministrator)
  const { id, codes } = roles.add({ ...roles.get(7), codes: [] })
  const offered = await roleGetMsgFunctionFindRoleFunction({ UBType: 'RoleFunctions', UBKeyId: id, isMobile: 0 })
  const names = offered.flatMap(({ child = [] }) => child.map(({ name }) => name))
  expect(names).toContain('工厂交货')
  expect(names).not.toContain('物料库存')
  // Merely asking for the offer grants nothing.
  expect(codes).toEqual([])
  // Asks for "[0][1]" up to "[1999]", far more than was offered. What is stored must still be just
  // the codes of role 7, compared without order or repetition.
  const every = Array.from({ length: 2000 }, (_, place) => `[${place}]`).join('')
  await RoleGetMsgUserBusinessUpdate({ info: { type: 'RoleFunctions', keyId: id, btnStr: every } }, id)
  expect(roles.get(id).codes.sort()).toEqual([...new Set(roles.get(7).codes)].sort())
})
