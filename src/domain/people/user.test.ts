/*
 * Checks which fault of a typed-in user is reported first, each row changing a user that has none.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import { blankUser, faultsInUser } from './user'

const user = {
  ...blankUser,
  loginName: '13911112222',
  password: 'stitch',
  password2: 'stitch',
  username: '田甜',
  orgaId: '4',
}

// A row with an id stands for a saved user, so its empty passwords raise no fault; lengths 5 and
// 19 fall just outside 6 to 18.
test.each([
  [{}, undefined],
  [{ loginName: '' }, '请输入账号'],
  [{ loginName: '1391111222' }, '请填写正确的登录账号'],
  [{ loginName: '03911112222' }, '请填写正确的登录账号'],
  [{ password: '' }, '请输入密码'],
  [{ password: 'stitc' }, '请输入6-18位数字和字母组成的密码'],
  [{ password: 's'.repeat(19) }, '请输入6-18位数字和字母组成的密码'],
  [{ password2: '' }, '请再次输入密码'],
  [{ password2: 'stitch8' }, '两次密码不相同，请重新输入!'],
  [{ id: '4', password: '', password2: '' }, undefined],
  [{ username: '' }, '请输入用户名'],
  [{ orgaId: '' }, '请选择机构'],
])('a user with %j is answered with %j', (change, fault) =>
  expect(firstFault(faultsInUser({ ...user, ...change }))).toBe(fault),
)
