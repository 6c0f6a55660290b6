/*
 * Checks that tabs whose `right` the user lacks are left out, and which of the others opens.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { keepMenu } from '@/utils/permission'
import { showWidget } from '../../../tests/widget'
import OaEmpty from './oaEmpty.vue'
import TabViews from './tabViews.vue'

const tab = (title: string, right?: string) => ({ title, right, view: OaEmpty, given: { info: `${title}的内容` } })
const tabs = [tab('待审核', 'productionCar'), tab('已审核'), tab('已删除')]

test.each([
  ['the first that the user may see', undefined, '已审核的内容'],
  ['the one that the page names', 2, '已删除的内容'],
  ['another one than what he may not see', 0, '已审核的内容'],
])('the tabs open with %s', async (_which, current, content) => {
  // An empty menu grants no right: 待审核 asks for one and disappears, the other two ask for none.
  // Naming tab 0 therefore falls back to tab 1.
  keepMenu([])
  showWidget(TabViews, { tabs, current })
  await expect.element(page.getByText(content)).toBeVisible()
  await expect.element(page.getByText('待审核')).not.toBeInTheDocument()
})

test('who may see none of the tabs is told so', async () => {
  keepMenu([])
  showWidget(TabViews, { tabs: tabs.slice(0, 1) })
  await expect.element(page.getByText('暂无权限,请联系管理员')).toBeVisible()
})
