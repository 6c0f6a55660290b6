/*
 * Browser tests for asking for assets, approving that, and bringing them back. A request changes
 * nothing until it is approved; then a single asset changes its status and holder, while a stocked
 * one moves pieces between the store and the person. Tests switch between members by opening the
 * app anew, and compare the backend's live records after each step. Rules that the screens would
 * hide are tried by sending requests directly through the API.
 */
import { expect, onTestFinished, test } from 'vitest'
import { page } from 'vitest/browser'
import { cancelApproval } from '@/api/office/assetApi'
import { assetApplyAdd } from '@/api/office/assetApplyApi'
import { assetCode } from '@/domain/codes/warehouseLabels'
import { requestKind } from '@/domain/office/assetRequest'
import { userStatus } from '@/domain/people/user'
import { shownPage } from '@/platform/pages/navigation'
import { addAsset, assets, type StoredAsset } from '../../../backend/office/assets/assets'
import { assetRequests, heldOf } from '../../../backend/office/assets/requests'
import { memberIds, members } from '../../../backend/people/accounts'
import { roles } from '../../../backend/people/roles'
import {
  cardOf,
  choose,
  fill,
  front,
  loseAnswer,
  openApp,
  pickNode,
  press,
  reply,
  says,
  scanNext,
  tab,
} from '../../../tests/app'

const [use, loan] = ['pages/assetManagement/assetApplyList', 'pages/assetManagement/assetApplyLorrowList']
const { administrator, office, cutter, accountant, foreman } = memberIds

/**
 * Stores an asset directly, without a form; `more` turns it into a stocked one or gives it a
 * holder.
 */
const newAsset = (name: string, more: Partial<StoredAsset> = {}) =>
  addAsset({ name, classId: 5, companyId: 2, ...more }, office)

/** The newest request for it, as an approver decides on it. */
async function decide(list: string, kind: string, asset: StoredAsset, action: string) {
  // Opens the app as office, so a test that goes on as somebody else has to open it again
  // afterwards.
  await openApp(list, {}, 'office')
  await tab(kind)
  // The exact name matters: 审核 is also part of the button 取消审核.
  await cardOf(asset.code).first().getByRole('button', { name: action, exact: true }).click()
  // Waits until the page has finished sending, so that callers don't open another page in the
  // middle of the decision.
  await shownPage.value!.sending
}

/**
 * In these tests 0 is in store, 1 handed out and 2 lent; an asset in store has an empty holder.
 */
const stateOf = (asset: StoredAsset) => [asset.assetStatus, asset.holderId]

test('a laptop is scanned, lent and given back; meanwhile its borrower cannot leave the company', async () => {
  const laptop = newAsset('笔记本电脑')
  await openApp(loan, {}, 'accountant')
  await press('新增借用')
  await expect.element(front.getByRole('combobox', { name: '借用部门' })).toHaveTextContent('财务部')
  // A code that no asset carries must not add a line to the request.
  await scanNext(assetCode('ZC-none'))
  await says('扫的商品必须是在借用资产列表查出的资产')
  await scanNext(assetCode(laptop.code))
  await says('笔记本电脑')
  await press('确认')
  // The loan agreement has to be accepted before anything is sent.
  await says('请同意借用协议')
  await front.getByRole('checkbox', { name: /同意/ }).click()
  await press('确认')
  await says('待审核')

  await decide(loan, '借用', laptop, '审核')
  await expect.poll(() => stateOf(laptop)).toEqual([2, accountant])

  await openApp('pages/systemManagement/systemUser')
  await page.getByPlaceholder('请输入用户名').first().fill('沈佳')
  await cardOf('沈佳').click()
  await press('设置离职')
  await press('确认')
  // The dots stand for whatever single character encloses the code.
  await says(new RegExp(`笔记本电脑.${laptop.code}.`))
  await press('查看资产')
  await expect.element(cardOf(laptop.code)).toHaveTextContent('沈佳')
  // The member keeps status 0: as long as the laptop is lent to him, he cannot be set as having
  // left.
  expect(members.get(accountant).status).toBe(0)

  await openApp(loan, {}, 'accountant')
  await tab('归还')
  await press('新增归还')
  await says('笔记本电脑')
  await press('确认')
  await says('待审核')
  await decide(loan, '归还', laptop, '审核')
  await expect.poll(() => stateOf(laptop)).toEqual([0, ''])
})

// The two counts must add up to 20 throughout. 20 − 12 leaves 8, and 8 − 5 leaves 3 with 17 handed
// out.
test('scissors are handed out in parts, and the count in store is right at each moment', async () => {
  const scissors = newAsset('裁缝剪', { type: 1, quantity: 20 })
  const counts = () => [scissors.quantity, heldOf(scissors, office)]
  // Acts on the page that is already open; office both asks and approves here, so no change of
  // member is needed.
  const decideFirst = (action: string) =>
    cardOf(scissors.code).first().getByRole('button', { name: action, exact: true }).click()
  await openApp(use, {}, 'office')
  for (const [typed, left] of [
    ['12', 8],
    ['5', 3],
  ] as const) {
    await press('新增领用')
    await press('添加领用资产')
    await front.getByRole('article').filter({ hasText: '裁缝剪' }).click()
    // More than was ever in stock, so it is refused in both rounds.
    await fill('领用数量', '21')
    await press('确认')
    await says('不得大于库存数量')
    await fill('领用数量', typed)
    // The answer is lost after the request was sent, yet the page has to end up showing it as
    // pending.
    loseAnswer('assetApply/add')
    await press('确认')
    await says('待审核')
    await decideFirst('审核')
    await expect.poll(counts).toEqual([left, 20 - left])
  }

  await tab('退还')
  await press('新增退还')
  await fill('退还数量', '5')
  await press('确认')
  await says('待审核')
  await decideFirst('编辑')
  await fill('退还数量', '4')
  await press('确认')
  await expect.poll(() => assetRequests.find(({ assertId }) => assertId === scissors.id)!.quantity).toBe(4)
  // Neither filing a return nor correcting it from 5 to 4 moves any pieces.
  expect(counts()).toEqual([3, 17])
  await decideFirst('审核')
  // Approval moves the corrected 4: 3 + 4 = 7 in store, 17 − 4 = 13 still out. Taking the approval
  // back restores 3 and 17.
  await expect.poll(counts).toEqual([7, 13])
  await decideFirst('取消审核')
  await expect.poll(counts).toEqual([3, 17])
})

test('several people ask for scissors at the same time, and what one of them left with can still come back', async () => {
  const scissors = newAsset('绣花剪', { type: 1, quantity: 20 })
  const line = { type: requestKind.receive, assertId: scissors.id, quantity: '4' }
  const send = (applyUserId = cutter) => assetApplyAdd({ jsonStr: JSON.stringify([{ ...line, applyUserId }]) })
  await openApp(use, {}, 'cutter')
  await send()
  // One pending request per person: the same one is refused, while the accountant below may still
  // ask for the same scissors.
  await expect(send()).rejects.toMatch('已有待审核的申请')

  await openApp(use, {}, 'accountant')
  // Lowered before the form opens, so that the form reads a stock of 4 and objects to 5. After the
  // stock has risen to 20, the same 5 must go through, so sending cannot depend on the count read
  // earlier.
  scissors.quantity = 4
  await press('新增领用')
  await scanNext(assetCode(scissors.code))
  // A scanned asset brings its quantity field into view, ready for typing.
  await expect.element(front.getByLabelText('领用数量')).toBeInViewport()
  await press('确认')
  await says('请输入数量')
  await fill('领用数量', '5')
  await says('不得大于库存数量')
  scissors.quantity = 20 // more have come
  await press('确认')
  await says('待审核')
  await decide(use, '领用', scissors, '审核')
  await expect.poll(() => heldOf(scissors, accountant)).toBe(5)

  // Set directly, because the screen refuses this while something is still held.
  members.get(accountant).status = userStatus.left
  await openApp(use, {}, 'office')
  // Nobody who has left gets anything new, but office can still file returns in his name.
  await expect(send(accountant)).rejects.toMatch('已离职')
  await tab('退还')
  await press('新增退还')
  await pickNode('退还人', '沈佳')
  await fill('退还数量', '3')
  await press('确认')
  await says('待审核')
  // A second thing in the same hands shows that the next form does list his assets, so the missing
  // scissors are no accident of an empty list.
  newAsset('计算器', { assetStatus: 1, holderId: accountant })
  await press('新增退还')
  await pickNode('退还人', '沈佳')
  await says('计算器')
  await expect.element(front.getByText('绣花剪')).not.toBeInTheDocument() // it is on its way back
})

test('an approval is taken back only while the asset is where it brought it', async () => {
  const machine = newAsset('包缝机')
  const ask = (type: number) => {
    const line = { type, assertId: machine.id, applyUserId: cutter, applyUseArea: 2 }
    return assetApplyAdd({ jsonStr: JSON.stringify([line]) })
  }
  // Gives the latest request for the machine, provided the store lists new ones first.
  const newest = () => assetRequests.find(({ assertId }) => assertId === machine.id)!
  await openApp(use)
  await ask(requestKind.receive)
  await expect(ask(requestKind.receive)).rejects.toMatch('已有待审核的申请')
  // Kept now, because `newest` will find the return once that has been filed.
  const receipt = newest()
  await decide(use, '领用', machine, '审核')
  await expect.poll(() => stateOf(machine)).toEqual([1, cutter])
  await ask(requestKind.return)
  await decide(use, '退还', machine, '审核')
  await expect.poll(() => stateOf(machine)).toEqual([0, ''])

  // The machine has come back since, so undoing the handing out would contradict the later return.
  // Undone in reverse order it works: cancelling the return puts the machine back with the cutter.
  await expect(cancelApproval({ ids: `${receipt.id}` })).rejects.toMatch('之后又有变动')
  expect(stateOf(machine)).toEqual([0, ''])
  await cancelApproval({ ids: `${newest().id}` })
  expect(stateOf(machine)).toEqual([1, cutter])
})

test('several requests are approved together or not at all; an approved one stays counted when it is deleted', async () => {
  const [stapler, lamp] = [newAsset('订书机', { type: 1, quantity: 3 }), newAsset('台灯')]
  await openApp(use)
  const lines = [stapler, lamp].map(({ id }) => ({ type: 0, assertId: id, applyUserId: administrator, quantity: '2' }))
  await assetApplyAdd({ jsonStr: JSON.stringify(lines) })
  // Disposed of behind the page's back, so one of the two ticked requests can no longer be
  // approved. The stapler keeps its 3 pieces, although its own request was in order.
  lamp.assetStatus = 3
  await openApp(use)
  for (const { code } of [stapler, lamp]) await cardOf(code).getByRole('checkbox').click()
  await choose('审核')
  await says(/现在是已处置状态/)
  expect(stapler.quantity).toBe(3)

  lamp.assetStatus = 0
  // The ticks have survived the failure. This time both go through, and 3 − 2 leaves 1 stapler.
  await choose('审核')
  await expect.poll(() => [stapler.quantity, lamp.assetStatus]).toEqual([1, 1])
  await cardOf(stapler.code).getByRole('button', { name: '删除' }).click()
  await reply('是否删除该记录?', '删除')
  await expect.element(cardOf(stapler.code)).not.toBeInTheDocument()
  // Deleting the request removes its card, not the 2 staplers that were handed out.
  expect(heldOf(stapler, 1)).toBe(2)
})

test('whoever approves sees what others ask for, whatever else he may', async () => {
  const lamp = newAsset('补光灯')
  const { codes } = roles.get(members.get(foreman).roleIds[0])
  // Changes the live role that other tests share, hence the clean-up below, which runs even when
  // this test fails. It takes off the last code, so nothing else may be added after this one.
  codes.push('assetApplyApproval')
  onTestFinished(() => void codes.pop())
  await openApp(use, {}, 'cutter')
  const line = { type: requestKind.receive, assertId: lamp.id, applyUserId: cutter }
  await assetApplyAdd({ jsonStr: JSON.stringify([line]) })
  const { id } = assetRequests.find(({ assertId }) => assertId === lamp.id)!
  await openApp(use, { refId: id }, 'foreman')
  // The number is padded to six digits: an id of 42 would read ZL000042.
  await expect.element(page.getByLabelText('清除条件')).toHaveTextContent(`ZL${String(id).padStart(6, '0')}`)
  await cardOf(lamp.code).getByRole('button', { name: '审核', exact: true }).click()
  // The cutter holds the lamp, not the foreman who approved the request.
  await expect.poll(() => stateOf(lamp)).toEqual([1, cutter])
})

test('nobody brings back what others have without the right to', async () => {
  await openApp(use, {}, 'worker')
  const line = { type: requestKind.giveBack, assertId: assets.find(({ name }) => name === '手持扫描终端')!.id }
  const send = (applyUserId: number) => assetApplyAdd({ jsonStr: JSON.stringify([{ ...line, applyUserId }]) })
  // `toBe` compares the rejected value itself, so the API has to reject with this plain text and
  // not with an Error object.
  for (const member of [2, cutter]) await expect(send(member)).rejects.toBe('您没有此操作的权限')
})
