/*
 * These tests cover the page that decides which devices may log in: the company's switches,
 * adding, limiting and deleting a device, and the rights needed for it. Results are read from the
 * backend's records or seen in an attempt to log in. The last test also calls the API directly,
 * because hidden buttons alone don't prove that the server refuses.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { deviceAllowApplyApproval, updateDeviceSwitch } from '@/api/people/deviceApi'
import { storage } from '@/platform/storage'
import { tenants } from '../../../backend/people/accounts'
import { devices } from '../../../backend/people/login/devices'
import { roles } from '../../../backend/people/roles'
import { choose, fill, openApp, people, pick, press, says } from '../../../tests/app'

const path = 'pages/systemManagement/deviceAllowManagement'

/** Shows the allowed devices whose code holds the text. */
async function findAllowed(deviceCode: string) {
  await page.getByRole('tab', { name: '已授权' }).click()
  await page.getByText('高级搜索').click()
  await page.getByLabelText('设备码').fill(deviceCode)
  await press('查询')
  // The locator stands for a single checkbox, so the search text has to leave just one device; the
  // tests then tick or edit that one.
  await expect.element(page.getByRole('checkbox')).toBeVisible()
}

test('once a company lets in only devices that it knows, one that is switched off stays out', async () => {
  await openApp(path)
  await choose('授权控制')
  // The second switch belongs to device type 2, as the stored setting below shows; type 1 stays
  // off.
  await page.getByRole('switch').nth(1).click()
  await press('确认')
  await expect.element(page.getByText('移动设备授权控制')).not.toBeVisible()
  expect(tenants.get(1).deviceControl).toEqual({ 1: false, 2: true })

  await findAllowed('uuid41fe')
  await page.getByRole('checkbox').click()
  await choose('关闭')
  await says('关闭成功')

  // The browser takes on the code of the device just switched off. This has to be stored before
  // the login page is opened and used.
  storage.set('uuid', 'uuid41fe')
  await openApp('pages/public/login', {}, 'nobody')
  await page.getByLabelText('手机号码').fill(people.worker)
  await fill('密码', 'demo1234')
  await press('登录')
  // Phone number and password are filled in as for a normal login, so it is the device that keeps
  // the worker out.
  await says('该设备的授权已停用、到期或不在允许时段，请联系管理员')
})

test('an administrator lets in a device that has not asked, and limits and deletes it', async () => {
  await openApp(path)
  await page.getByRole('tab', { name: '已授权' }).click()
  await choose('添加授权')
  await page.getByLabelText('租户').fill('没有这家')
  await says('暂无组织')
  // Leaving the field clears a company that was typed but not chosen from the list, so free text
  // can't pass for a choice.
  await page.getByLabelText('设备码').click()
  await expect.element(page.getByLabelText('租户')).toHaveValue('')
  await page.getByLabelText('租户').fill('锦云')
  await page.getByRole('button', { name: '锦云服饰有限公司' }).click()
  await pick('设备类型', /PC台式/)
  await page.getByLabelText('设备码').fill('pc-new')
  await page.getByLabelText('ip地址').fill('203.0.113.9')
  await page.getByRole('radio', { name: '永久授权' }).click()
  await page.getByRole('radio', { name: '局部' }).click()
  await press('确认')
  await says('添加成功')
  const added = devices.find((each) => each.deviceCode === 'pc-new')!
  // The closing time was never typed: 局部 brings 18:30 along as its default.
  expect(added).toMatchObject({ deviceType: 1, allowDay: '永久授权', allowTimeStatus: 1, endAllowTime: '18:30:00' })

  await findAllowed('pc-new')
  await press('设置')
  await page.getByRole('radio', { name: '全天' }).click()
  await press('确认')
  await says('修改成功')
  // The same record is read again, so the change must have been made to it and not to a copy.
  expect(added).toMatchObject({ allowTimeStatus: 0, updateUser: '周敏' })

  await press('删除')
  // The first tap opens the question; this one answers it with a button of the same name.
  await press('删除')
  await says('删除成功')
  expect(devices.all()).not.toContain(added)
})

test('who holds one right sees and may do nothing else', async () => {
  // The rights are cut down before the app is opened, so that the page is built with them.
  roles.get(1).codes = ['allowDeviceList', 'deviceOpen']
  await openApp(path, {}, 'administrator')
  // A locator for one element is enough here: with a second tab or button left it would no longer
  // be unique.
  await expect.element(page.getByRole('tab')).toHaveTextContent('已授权')
  await expect.element(page.getByRole('toolbar').getByRole('button')).toHaveTextContent('开启')

  const ids = devices.find((each) => each.deviceCode === 'uuid41fe')!.id
  const refused = '您没有此操作的权限'
  // The right to switch on covers neither switching off nor deleting, nor the company's own
  // switch.
  await expect(deviceAllowApplyApproval({ ids, status: 0 })).rejects.toBe(refused)
  await expect(deviceAllowApplyApproval({ ids, delete: 1 })).rejects.toBe(refused)
  await expect(updateDeviceSwitch({ switchStatus: 1, deviceType: 2 })).rejects.toBe(refused)
  // Status 1 is what this role may set, but the device belongs to another company. The answer is
  // that it doesn't exist, not that a right is missing.
  const elsewhere = devices.find((each) => each.tenantId === 2)!.id
  await expect(deviceAllowApplyApproval({ ids: elsewhere, status: 1 })).rejects.toBe('数据不存在')
})
