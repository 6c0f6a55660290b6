import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openApp, people } from '../../../tests/app'

async function logIn(loginName: string, password = 'demo1234') {
  await page.getByLabelText('手机号码').fill(loginName)
  await page.getByLabelText('密码', { exact: true }).fill(password)
  await page.getByRole('button', { name: '登录', exact: true }).click()
}

test('a login opens the functions that the user holds', async () => {
  await openApp('pages/public/login', {}, 'nobody')
  await logIn(people.worker, 'wrong-word')
  await expect.element(page.getByText('账号或密码错误')).toBeVisible()
  await logIn(people.worker)
  await expect.element(page.getByText('预约收货', { exact: true })).toBeVisible()
  await expect.element(page.getByText('待入库工作台', { exact: true })).not.toBeInTheDocument()
})
