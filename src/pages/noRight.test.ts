/*
 * Opens pages by their address under different accounts and checks whether the refusal appears.
 * Every row holds the account, the path and whether it opens; the cutting page stands there twice,
 * refused to the worker and open to the cutter.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { openApp, type people } from '../../tests/app'

test.each<[keyof typeof people, string, boolean]>([
  ['worker', 'pages/warehouse/lostItemManagement', false],
  ['worker', 'pages/order/cutting/cutting', false],
  ['worker', 'pages/workbench/tail/saoma', true],
  ['worker', 'pages/user/userinfo/account', true],
  ['cutter', 'pages/order/cutting/cutting', true],
  ['factory', 'pages/orderSubPackage/delivery/index', true],
  ['factory', 'pages/orderSubPackage/productionPutting/index', false],
])('by its address %s opens %s: %s', async (who, path, opens) => {
  await openApp(path, { id: 1 }, who)
  const refusal = page.getByText('暂无权限,请联系管理员')
  if (opens) await expect.element(refusal).not.toBeInTheDocument()
  else await expect.element(refusal).toBeVisible()
})
