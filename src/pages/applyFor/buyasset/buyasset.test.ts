/*
 * Follows the purchase of an asset from the form to its last approval, and checks the drafts,
 * comments and links around it. The form and the approval centre are used as a person would, with
 * `fillIn` and `review` for the steps that recur. The imported `applications` is the backend's own
 * store, so a test can count what was really filed, make one request fail or put a link into a
 * record.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { forgetDrafts } from '@/components/forms/keptDrafts'
import { applications } from '../../../../backend/approvals/applications'
import { Refusal } from '../../../../backend/refusal'
import { cardOf, openApp, type people, photo, pick, press, says } from '../../../../tests/app'

const path = 'pages/applyFor/buyasset/buyasset'
const approvalCentre = 'pages/applyFor/applyForDepartmentAudit/index'
const picture = photo('报价单.png')
const newest = () => applications.all()[0]

/**
 * Leaves the approval way and the copies as the form offers them, and does not file.
 */
async function fillIn(assetName: string) {
  await page.getByLabelText('申请原因').fill('换新')
  await page.getByRole('radio', { name: '消耗品' }).click()
  await page.getByRole('combobox', { name: '资产分类' }).click()
  await page.getByPlaceholder('按输入搜索').fill('剪刀')
  await page.getByRole('treeitem', { name: '剪刀' }).click()
  await press('确定')
  await page.getByLabelText('资产名称').fill(assetName)
  await page.getByLabelText('数量').fill('3')
}

/** Decides on an application that waits for somebody. */
async function review(assetName: string, as: keyof typeof people, decision: '同意' | '不同意') {
  await openApp(approvalCentre, {}, as)
  await cardOf(assetName).click()
  await press('审核')
  await page.getByLabelText('意见').fill('看过了')
  await press(decision)
  await says('已审核')
}

test('a purchase is filed once, both approvers agree, and whoever gets a copy reads it', async () => {
  await openApp(path)
  await press('+发起申请')
  await press('提交')
  await says('请输入申请原因')
  await fillIn('裁缝剪刀')
  await page.getByLabelText('数量').fill('2.5')
  await press('提交')
  await says('请输入正整数')
  await page.getByLabelText('数量').fill('3')
  await expect.element(page.getByRole('combobox', { name: '抄送' })).toHaveTextContent('黄丽')
  // Two quick clicks must file one purchase, which the count below confirms; the message alone
  // would look the same with two.
  await page.getByRole('button', { name: '提交', exact: true }).dblClick()
  await says('提交申请成功')
  expect(applications.all(({ fields }) => fields.assetBuyList?.[0].assetName === '裁缝剪刀')).toHaveLength(1)

  await review('裁缝剪刀', 'office', '同意')
  await review('裁缝剪刀', 'administrator', '同意')
  await openApp(approvalCentre, {}, 'keeper')
  await page.getByRole('tab', { name: '抄送给我' }).click()
  await expect.element(cardOf('裁缝剪刀')).toHaveTextContent('审批通过')
})

// The form is opened twice without filing in between, so way, steps and the unticked box can only
// come from the draft.
test('a half-written purchase comes back with the way that was chosen for it', async () => {
  const form = () => openApp('pages/applyFor/buyasset/add', { type: 0 })
  await form()
  await pick('审核流程', '大额资产采购')
  await page.getByRole('checkbox', { name: '同时发送消息给抄送人' }).click()
  await form()
  await says('董事会审批')
  await expect.element(page.getByRole('combobox', { name: '抄送' })).toHaveTextContent('请选择抄送人')
  await expect.element(page.getByRole('checkbox', { name: '同时发送消息给抄送人' })).not.toBeChecked()
  // The draft outlives the page, as this test has just shown, and would otherwise turn up in the
  // next form opened.
  forgetDrafts()
})

test('a revoked purchase is filed again with its lines and pictures, and refused', async () => {
  await openApp(path)
  await press('+发起申请')
  await fillIn('熨斗')
  await userEvent.upload(page.getByLabelText('选择图片'), picture)
  await press('提交')
  await says('提交申请成功')
  const { id, img } = newest()
  await cardOf('熨斗').getByRole('button', { name: '撤销' }).click()
  await press('确认')
  await says('已撤销')

  await cardOf('熨斗').getByRole('button', { name: '重新发起' }).click()
  await expect.element(page.getByLabelText('资产名称')).toHaveValue('熨斗')
  await press('提交')
  // The new application points to the revoked one by `oldId` and carries the same pictures,
  // without a second upload by the user.
  await vi.waitFor(() => expect(newest()).toMatchObject({ img, oldId: id, status: 0 }))
  // Two empty lists would have matched as well, so there must really be a picture.
  expect(img).toHaveLength(1)

  await review('熨斗', 'office', '不同意')
  await openApp(path)
  // The revoked purchase has a card with the same name; the newer one stands first.
  await expect.element(cardOf('熨斗').first()).toHaveTextContent('审批不通过')
})

test('a filed purchase takes comments with pictures; their author can take them back', async () => {
  await openApp(path)
  await expect.element(cardOf('平车')).toBeVisible()
  // Fails the first reading only. The retry reaches the real function and opens the detail.
  vi.spyOn(applications, 'get').mockImplementationOnce(() => {
    throw new Refusal('请稍后')
  })
  await cardOf('平车').click()
  await press('加载失败，点击重试')
  await press('评论')
  await press('发表评论')
  await says('请输入评论')
  await page.getByLabelText('评论').fill('<b>加急</b><img src="x" onerror="document.title=1">')
  await userEvent.upload(page.getByLabelText('选择图片'), picture)
  await press('发表评论')
  await says('加急')
  await vi.waitFor(() => expect(document.querySelector('article .pictures img')).not.toBeNull())
  // The comment is shown with its word, but the handler typed into it must not reach the page.
  expect(document.querySelector('[onerror]')).toBeNull()

  await page.getByText('只显示意见和评论').click()
  await press('撤回')
  await says('撤回成功')
  await says(/^已于.*撤回评论$/)
  await expect.element(page.getByText('加急')).not.toBeInTheDocument()
})

test('a purchase link opens the web and nothing else', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  await openApp(path)
  for (const [typed, address] of [
    ['example.com/a?b=1', 'https://example.com/a?b=1'],
    ['http://example.com', 'http://example.com/'],
    ['javascript:alert(1)', undefined],
    ['intent://scan', undefined],
  ]) {
    // Forgets the calls of the round before, so each round is judged by its own.
    open.mockClear()
    applications.find(
      ({ fields }) => fields.assetBuyList?.[0].assetName === '平车',
    )!.fields.assetBuyList[0].assetBuyUrl = typed
    // Opened only after the link was changed, because the detail shows the link as the record has
    // it then.
    await cardOf('平车').click()
    await page.getByText(typed!).click()
    expect(open.mock.calls.map(([opened]) => opened)).toEqual(address ? [address] : [])
    await page.getByRole('button', { name: 'X', exact: true }).click()
  }
})
