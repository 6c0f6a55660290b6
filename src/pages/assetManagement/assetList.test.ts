/*
 * Browser tests for the asset ledger and the moves that start from it: entering, labelling,
 * placing, restocking, disposing and transferring. Most tests put their own asset straight into
 * the backend, act on its card, and then read the stored record again. That works because the
 * record they hold is the live one. Where the form would stand in the way, a request is sent
 * through the API to test the server's own rule.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { assetAllotAdd } from '@/api/office/assetAllotApi'
import { applicationType } from '@/domain/approvals/application'
import { assetAreaCode, assetCode } from '@/domain/codes/warehouseLabels'
import { blankTransfer } from '@/domain/office/assetMoves'
import { applications } from '../../../backend/approvals/applications'
import { stations, tellNext } from '../../../backend/approvals/next'
import { addAsset, assets, type StoredAsset } from '../../../backend/office/assets/assets'
import { disposals } from '../../../backend/office/assets/moves'
import {
  cardOf,
  choose,
  fill,
  front,
  loseRequest,
  openApp,
  pick,
  pickNode,
  press,
  reply,
  says,
  scanNext,
} from '../../../tests/app'

const ledger = 'pages/assetManagement/assetList'
/**
 * Skips the entry form and stores an asset at once; `more` overrides the class and the area given
 * here.
 */
const newAsset = (name: string, more: Partial<StoredAsset> = {}) =>
  addAsset({ name, classId: 7, storeArea: 1, ...more }, 1)

/** What a card offers in its menu. */
async function act(code: string, action: string) {
  await cardOf(code).getByRole('button', { name: '更多' }).click()
  await front.getByRole('menuitem', { name: action, exact: true }).click()
}

// Name, model and price come from the catalogue and are never typed, so the check on the stored
// laptop shows that they were taken over.
test('a laptop is entered from the catalogue with what its class asks for, and mended later', async () => {
  await openApp(ledger)
  await press('新增')
  await press('确认')
  await says('请选择资产类型')
  await page.getByText('从产品库选择').click()
  await front.getByRole('article').filter({ hasText: 'T14' }).click()
  await front.getByRole('radio', { name: '固定资产' }).click()
  await pickNode('资产分类', '电脑')
  await pickNode('存放区域', '办公室')
  await pickNode('管理部门', '财务部')
  // The serial number is asked for only because of the chosen class, so it has to appear before it
  // can be filled in.
  await expect.element(front.getByLabelText('序列号')).toBeVisible()
  await fill('资产编码', 'PC#12')
  await press('确认')
  await says('资产编码不能含有“#”或“=”')
  await fill('资产编码', 'PC-12')
  await press('确认')
  await says('辅助项序列号为必填项')
  await fill('序列号', 'PF-2044')
  await press('确认')
  await says('成功')
  // Found by its serial number, since that was typed in this test alone.
  const laptop = assets.find(({ items }) => items.some(({ content }) => content === 'PF-2044'))!
  expect(laptop).toMatchObject({
    name: '笔记本电脑',
    model: 'T14',
    price: 6800,
    classId: 5,
    companyId: 14,
    assetStatus: 0,
  })

  await cardOf(laptop.code).getByRole('button', { name: '修改' }).click()
  await expect.element(front.getByLabelText('序列号')).toHaveValue('PF-2044')
  await fill('资产名称', '财务笔记本')
  // Printers ask for no serial number, so the answer must vanish from the form and, after saving,
  // from the stored record too.
  await pickNode('资产分类', '打印机')
  await expect.element(front.getByLabelText('序列号')).not.toBeInTheDocument()
  await press('确认')
  // Polled, because saving goes on after the button has been pressed.
  await expect.poll(() => [laptop.name, laptop.items]).toEqual(['财务笔记本', []])
})

// Two label printers were bought. Entering one leaves 1件 on the list, and copying it accounts for
// the other, so the list disappears.
test('what was bought stays listed where its to-do leads, until all of it is entered', async () => {
  const { id, userId } = applications.inOrder(({ type }) => type === applicationType.assets)[0]
  tellNext(stations.newAssets, id, '更换\n标签打印机 2件', { member: { id: userId + 1 } }, [1])
  await openApp(ledger, { right: 'assetAdd' })
  await page.getByText('标签打印机 2件').click()
  await pickNode('存放区域', '办公室')
  await pickNode('管理部门', '财务部')
  await press('确认')
  await says('标签打印机 1件')
  // The asset just entered is expected to come first in the store.
  await act(assets.all()[0].code, '复制')
  await expect.element(page.getByText('已采购，待登记')).not.toBeInTheDocument()
})

test('an asset is found by its label and put where an area label says; stock comes in whole pieces', async () => {
  const tape = newAsset('卷尺', { type: 1, quantity: 4 })
  await openApp(ledger)
  // An area label means nothing until an asset waits for one, so this scan gets a hint and moves
  // nothing.
  await scanNext(assetAreaCode(3))
  await says('请先点资产的“设置区域位置”，再扫描区域标签')
  // An asset label narrows the ledger to that asset; other cards disappear.
  await scanNext(assetCode(tape.code))
  await expect.element(cardOf('笔记本电脑')).not.toBeInTheDocument()
  await cardOf(tape.code).getByRole('checkbox').click()
  await choose('打印')
  await says(`资产编码:${tape.code}`)
  await press('关闭')
  // Now the page knows which asset is meant, and the label that was turned away above sets its
  // area.
  await act(tape.code, '设置区域位置')
  await scanNext(assetAreaCode(3))
  await says('设置成功')
  expect(tape.storeArea).toBe(3)

  await cardOf(tape.code).getByRole('button', { name: '增加库存' }).click()
  // Zero, a fraction and an empty field are refused. The dialog stays open each time, so the next
  // value goes into the same field.
  for (const wrong of ['0', '1.5', '']) {
    await front.getByPlaceholder('请输入库存').fill(wrong)
    await press('确定')
    await says('输入的不是正整数')
  }
  await front.getByPlaceholder('请输入库存').fill('3')
  await press('确定')
  // 4 in stock and 3 added make 7.
  await expect.element(cardOf(tape.code)).toHaveTextContent('库存7')
})

test('what is disposed of is gone until that is revoked', async () => {
  // Already handed out to somebody, so that revoking the disposal has a status and a holder to
  // restore.
  const chair = newAsset('转椅', { assetStatus: 1, holderId: 2 })
  await openApp(ledger)
  await choose('处置')
  await says('请先勾选资产')
  await cardOf(chair.code).getByRole('checkbox').click()
  await choose('处置')
  await says('转椅')
  // One more than the highest amount allowed, 99999999.
  await fill('处置金额', '100000000')
  await press('确认')
  await says('金额应在0~99999999之间')
  await fill('处置金额', '20')
  await press('确认')
  await says('请选择处置类型')
  await pick('处置类型', '出售')
  await press('确认')
  await expect.element(cardOf(chair.code)).toHaveTextContent('已处置')

  await openApp('pages/assetManagement/assetSettleList')
  await cardOf(chair.code).getByRole('button', { name: '撤销处置' }).click()
  await reply('您确认要撤销处置吗?')
  await says('撤销成功!')
  expect(chair).toMatchObject({ assetStatus: 1, holderId: 2 })
  // Revoking also removes the disposal record, not just its effect on the asset.
  expect(disposals.find(({ assertId }) => assertId === chair.id)).toBeUndefined()
})

test('a disposal that got lost is not taken for that of another asset; who disposes sees which ones', async () => {
  const [chair, desk] = [newAsset('折叠椅'), newAsset('书桌')]
  const list = 'pages/assetManagement/assetSettleList'
  const dispose = async () => {
    await pick('处置类型', '出售')
    await press('确认')
  }
  await openApp(ledger)
  // This disposal succeeds first, so that a very similar record exists when the next request gets
  // lost. The page must not take it as proof that the desk was disposed of.
  await cardOf(chair.code).getByRole('checkbox').click()
  await choose('处置')
  await dispose()
  await expect.element(cardOf(chair.code)).toHaveTextContent('已处置')
  await cardOf(desk.code).getByRole('checkbox').click()
  await choose('处置')
  // The request never takes effect: the desk keeps status 0, and the page admits that it is unsure
  // of the outcome.
  loseRequest('assetSettle/add')
  await dispose()
  await says(/不确定是否已经成功/)
  expect(desk.assetStatus).toBe(0)

  await openApp(list)
  await press('新增处置')
  await press('处置资产')
  await cardOf(desk.code).click()
  await says('书桌')
  // The form remembers the desk that was picked, but the asset is gone when it opens again. It
  // must refuse to send what it cannot load, and let the line be deleted.
  assets.remove(desk.id)
  await openApp(list)
  await press('新增处置')
  await dispose()
  await says('资产还没有加载，请稍后')
  await press('删除')
  await press('确认')
  await says('请选择资产')
})

test('an asset goes to another department, from its own only', async () => {
  // Two irons in different departments: only the one of the department that gives may be offered.
  const iron = newAsset('熨斗', { companyId: 7, storeLocation: '窗边' })
  newAsset('别部门的熨斗', { companyId: 2 })
  await openApp('pages/assetManagement/assetAllotList')
  await press('新增调拨')
  // Which assets can be chosen depends on the giving department, so that has to be picked first.
  await press('调拨资产')
  await says('请选择调出部门')
  await pickNode('调出部门', '质检部')
  await pickNode('调入部门', '版房')
  await press('调拨资产')
  await expect.element(cardOf(iron.code)).toBeVisible()
  await expect.element(cardOf('别部门的熨斗')).not.toBeInTheDocument()
  await cardOf(iron.code).click()
  await press('确认')
  await says('请选择调拨日期')

  const line = { ...blankTransfer, allotDate: '2027-01-02', inCompanyId: 10, assertId: iron.id }
  // Goes past the form, which would not offer a foreign asset, to reach the server's check. The
  // iron belongs to 7, so giving it away from 2 is refused and from 7 it succeeds.
  const send = (outCompanyId: number) => assetAllotAdd({ jsonStr: JSON.stringify([{ ...line, outCompanyId }]) })
  await expect(send(2)).rejects.toMatch('不属于调出部门')
  await send(7)
  // The department changes, while the noted place stays as it was.
  expect(iron).toMatchObject({ companyId: 10, storeLocation: '窗边' })
})
