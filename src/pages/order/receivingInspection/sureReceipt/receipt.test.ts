/*
 * Plays deliveries through the receiving workbench in a browser page and checks both what the page
 * says and what the backend has recorded. A test books goods as the factory or takes a pack from
 * the seeded data, has it agreed to, opens the workbench as inspector and finds the goods by a
 * scan. From there SKUs are confirmed, held or sent back through the page, while colleagues and
 * the factory act through backend or API calls. The backend records are read directly, so a test
 * waits for the page's message before it looks at them.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { confirmQuantity } from '@/api/production/productionApi'
import { packBatchCode, tagCode } from '@/domain/codes/garmentCodes'
import { positionCode } from '@/domain/codes/warehouseLabels'
import {
  booked,
  deliveries,
  linesOf,
  orderOf,
  packBatches,
  sendBack,
  stageOf,
} from '../../../../../backend/deliveries/deliveries'
import { addDelivery } from '../../../../../backend/deliveries/receiving/booking'
import { agree, hold } from '../../../../../backend/deliveries/receiving/receiving'
import { factories } from '../../../../../backend/partners/factories'
import { memberIds } from '../../../../../backend/people/accounts'
import { acting } from '../../../../../backend/people/acting'
import { skus } from '../../../../../backend/styles/styles'
import { day } from '../../../../../backend/time'
import { depotConfig, positions } from '../../../../../backend/warehouse/positions'
import { purchaseOrders } from '../../../../../backend/warehouse/purchases/purchases'
import { cardOf, holdAnswer, openApp, press, reply, says, scanNext } from '../../../../../tests/app'
import { hurry, printedCodes } from '../../../../../tests/printer'

const { administrator, factory } = memberIds

const workbench = 'pages/order/receivingInspection/sureReceipt/index'
/**
 * Names match as substrings unless `exact` is set, so 确认 would also find 确认收货.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true })
const sku = (code: string) => page.getByRole('region', { name: code })
/**
 * Looks inside the region of one SKU, because the others have buttons of the same names.
 */
const decide = (code: string, name: string) => sku(code).getByRole('button', { name, exact: true }).click()

/**
 * Pads to six digits: 42 becomes SH000042.
 */
const numberOf = (id: number) => `SH${String(id).padStart(6, '0')}`
const codeOf = (skuId: number) => skus.get(skuId).code

/** What hangs on a piece of it. */
function tagOf(flowId: number, place = 0) {
  // `place` counts the delivery's lines from 0, so the first SKU is meant when it is left out.
  const { skuId } = linesOf(flowId)[place]
  // The order id on the tag is that of the purchase order, which is reached from the delivery by
  // way of its order.
  const { orderId } = purchaseOrders.get(orderOf(deliveries.get(flowId)).purchaseOrderId)
  return tagCode({ stickerType: 1, flowId, skuId, orderId, lineGoodsNum: codeOf(skuId) })
}

/**
 * Returns once the heading is there, so that what follows works on this delivery and not on a page
 * still loading.
 */
async function findByScan(flowId: number, place = 0) {
  await scanNext(tagOf(flowId, place))
  await expect.element(page.getByRole('heading', { name: numberOf(flowId) })).toBeVisible()
}

/**
 * Books the same quantity of SKU 9 and SKU 10, all declared as qualified: `fromFactory(10)` makes
 * two lines of 10. The production order is borrowed from a booked delivery that has SKU 9, so one
 * must exist.
 */
const fromFactory = (quantity: number) =>
  addDelivery(
    {
      delivery: JSON.stringify(
        [9, 10].map((skuId) => ({
          skuId,
          quantity,
          qualifiedQuantity: quantity,
          inferiorQuantity: 0,
          productionOrderId: booked(({ id }) => linesOf(id).some((line) => line.skuId === 9))[0].orderId,
        })),
      ),
      deliveryTime: `${day(1)} 09:00:00`,
      deliveryType: 0,
    },
    acting(factory),
  )

/** Another receiver has found so many. */
const holdAs = ({ flowId, skuId }: { flowId: number; skuId: number }, signQualifiedQuantity: number) =>
  hold(
    [{ flowId, skuId, signQualifiedQuantity, signInferiorQuantity: 0, signReworkQuantity: 0, outBatchId: '' }],
    acting(administrator),
  )

test('a booked delivery is agreed to, signed for, held, and received once its factory agrees', async () => {
  const { id } = fromFactory(10)
  // Lines come in the order they were booked, so `small` is SKU 9 and `medium` is SKU 10.
  const [small, medium] = linesOf(id).map(({ skuId }) => codeOf(skuId))
  await openApp('pages/order/receivingInspection/receiving/index', {}, 'inspector')
  const booking = cardOf(numberOf(id))
  await booking.getByRole('button', { name: '同意' }).click()
  await says('预约收货成功')
  await expect.element(booking).not.toBeInTheDocument()

  await openApp(workbench, {}, 'inspector')
  // Scans the tag of the second SKU: either one has to lead to the whole delivery.
  await findByScan(id, 1)
  await press('整体签收')
  await says('签收成功')
  await expect.element(button('整体签收')).not.toBeInTheDocument()

  await sku(medium).getByLabelText('合格数').fill('8')
  await sku(medium).getByLabelText('次品数').fill('1')
  // Small ends at the declared 10, so only medium differs, with 8 + 1 = 9. Even so, small must not
  // offer 确认.
  await sku(small).getByLabelText('合格数').fill('9')
  await sku(small).getByLabelText('合格数').fill('10')
  await expect.element(sku(small).getByRole('button', { name: '确认' })).not.toBeInTheDocument()
  await decide(small, '差异挂起')
  await says('挂起成功')
  await expect.element(sku(medium)).toHaveTextContent('收货数量9')

  await openApp('pages/profile/profile', {}, 'factory')
  // Sent under the factory's login, which is why the app was opened as factory just before. Status
  // 0 is the consent that lets the goods be received below.
  await confirmQuantity({ flowId: id, confirmStatus: 0 })

  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  await press('整体收货')
  await says('确认收货后该订单将自动转质检')
  await press('确认')
  await says('确认收货成功')
  await says('没有内容~')
  expect(stageOf(deliveries.get(id))).toBe(6)
  // What arrives is what was counted, not what was declared: medium has 8 and 1 where 10 were
  // booked.
  expect(linesOf(id).map(({ received }) => received)).toEqual([
    { quantity: 10, inferiorQuantity: 0, reworkQuantity: 0 },
    { quantity: 8, inferiorQuantity: 1, reworkQuantity: 0 },
  ])
})

test('a size that did not come is held, and received as nothing once its factory agrees', async () => {
  const { id } = fromFactory(10)
  // Agrees in the backend directly, in place of the clicks on the booking list.
  agree([id])
  const [small, medium] = linesOf(id).map(({ skuId }) => codeOf(skuId))
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  await decide(medium, '确认')
  await says('确认收货成功')
  // A count of 0 brings up an extra question before the hold, which must be answered first.
  await sku(small).getByLabelText('合格数').fill('0')
  await decide(small, '差异挂起')
  await says('是否确认没有收到？')
  await press('确认')
  await says('挂起成功')

  await openApp('pages/profile/profile', {}, 'factory')
  // With status 1 the factory does not consent, so small has to be held a second time before
  // status 0 opens the way to 确认.
  await confirmQuantity({ flowId: id, confirmStatus: 1 })
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  await decide(small, '差异挂起')
  await press('确认')
  await says('挂起成功')

  await openApp('pages/profile/profile', {}, 'factory')
  await confirmQuantity({ flowId: id, confirmStatus: 0 })
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  await decide(small, '确认')
  await says('没有内容~')
  // The 0 matters: a line not yet received would give undefined here.
  expect(linesOf(id).map(({ received }) => received?.quantity)).toEqual([0, 10])
})

test('a factory that has signed for it is asked nothing: the company receives what it has counted', async () => {
  const { id } = fromFactory(10)
  agree([id])
  const factory = factories.find(({ factoryId }) => factoryId === orderOf(deliveries.get(id)).factoryId)!
  factory.disclaimerAgreement = 'signed.png'
  // The factory record is shared with the other tests, so the agreement is taken off again even if
  // this test fails.
  onTestFinished(() => void (factory.disclaimerAgreement = ''))
  const [small, medium] = linesOf(id).map(({ skuId }) => codeOf(skuId))
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  // An empty count is not received along with the rest. Medium goes through at 9 without a hold,
  // and small stays open for the steps below.
  await sku(small).getByLabelText('合格数').fill('')
  await sku(medium).getByLabelText('合格数').fill('9')
  await press('整体收货')
  await reply('确认收货后该订单将自动转质检')
  await says('确认收货成功')

  await decide(small, '差异挂起')
  await says('是否确认没有收到？')
  // Keeps back the next list, so that the page can be looked at between the successful hold and
  // the reload.
  const listComes = holdAnswer('mobileDeliveryList')
  await press('确认')
  await says('挂起成功')
  await expect.element(sku(small).getByLabelText('合格数')).toHaveValue('') // never again what the factory has declared
  listComes()
  await decide(small, '确认')
  await says('没有内容~')
  expect(linesOf(id).map(({ received }) => received?.quantity)).toEqual([0, 9])
})

test('goods are placed by a scan, and received SKU by SKU; what was typed outlives a new start', async () => {
  const { id } = fromFactory(10)
  const [small, medium] = linesOf(id).map(({ skuId }) => codeOf(skuId))
  agree([id])
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  const [shelf] = positions.all(({ depotId }) => depotId === depotConfig.tailReceive)
  const [other] = positions.all(({ depotId }) => depotId !== depotConfig.tailReceive)
  // The wrong shelf comes first: its refusal must leave 位置 in place for the second round.
  for (const [position, answer] of [
    [other, '只支持扫尾部收货设置的默认仓库的仓位二维码'],
    [shelf, '确认位置成功'],
  ] as const) {
    await decide(small, '位置')
    // The scan is handed over only after 取消 shows that the page is waiting for one.
    await expect.element(button('取消')).toBeVisible()
    await scanNext(positionCode({ depotDetailId: position.id, position: position.position }))
    await says(answer)
  }
  await expect.element(sku(small).getByRole('button', { name: '已设置' })).toBeVisible()
  // Just the SKU that was placed gets the position; its neighbour has none.
  expect(linesOf(id).map(({ depotDetailId }) => depotDetailId)).toEqual([shelf.id, undefined])

  await decide(small, '确认')
  await says('确认收货成功')
  await expect.element(sku(small).getByLabelText('合格数')).toBeDisabled()
  // Typed but neither held nor confirmed, so after the restart the 2 can come from the kept draft
  // alone.
  await sku(medium).getByLabelText('返工数').fill('2')

  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  await expect.element(sku(medium).getByLabelText('返工数')).toHaveValue('2')
  await sku(medium).getByLabelText('返工数').fill('')
  await decide(medium, '确认')
  await says('没有内容~')
  expect(stageOf(deliveries.get(id))).toBe(6)
})

test('what another receiver has counted meanwhile stays', async () => {
  const { id } = fromFactory(10)
  agree([id])
  const [small, medium] = linesOf(id)
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  // Changes the record after the page has read it, so the page still shows 10 for small.
  holdAs(small, 8)
  const count = sku(codeOf(medium.skuId)).getByLabelText('合格数')
  await count.fill('7')
  await decide(codeOf(medium.skuId), '差异挂起')
  await says('挂起成功')
  // Holding medium must not write the page's old 10 over the colleague's 8.
  expect([small, medium].map((line) => line.held?.quantity)).toEqual([8, 7])
  await expect.element(sku(codeOf(small.skuId))).toHaveTextContent('挂起')

  // Now both change the same SKU: the page last knew 7, the colleague says 6 and the inspector 5.
  // That cannot be joined, so the page has to ask.
  holdAs(medium, 6)
  await count.fill('5')
  await findByScan(id) // reads the counts again
  await decide(codeOf(medium.skuId), '差异挂起')
  await says('您修改的内容，同事刚才也修改过。以您填写的为准吗?')
  await says(`${codeOf(medium.skuId)} 合格数同事 6，您 5`)
  await press('看同事改的')
  await expect.element(count).toHaveValue('6')
})

test('who receives agrees to what is counted by now', async () => {
  const { id } = fromFactory(10)
  agree([id])
  const [small] = linesOf(id)
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  holdAs(small, 8)
  await decide(codeOf(small.skuId), '确认')
  // The page was opened at 10 and the colleague has since found 8, so the change is shown before
  // anything is booked. Cancelling leaves the line unreceived.
  await says('合格10件 → 合格8件')
  await press('取消')
  expect(small.received).toBeUndefined()
})

test('a purchase from outside takes little more than was put out for it', async () => {
  const { id } = fromFactory(10)
  agree([id])
  // Raised in the record before the page opens, so the 300 counts as declared, not as typed.
  linesOf(id)[0].qualified = 300
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  await decide(codeOf(9), '确认')
  await expect.element(page.getByText('目前采购单允许实际收货最大数量为[330] 件')).toBeVisible()
  await press('知道了')
  // The refusal comes before anything is booked, so the line keeps its status.
  expect(linesOf(id)[0].signStatus).toBe(0)
})

test('a delivery can be sent back; its printed labels lead to it', async () => {
  const { id } = fromFactory(10)
  agree([id])
  await openApp(workbench, {}, 'inspector')
  await findByScan(id)
  await press('打印sku码')
  // Both boxes start out ticked: these two clicks clear them, and printing is refused. Ticking SKU
  // 10 again leaves one label to print.
  await page.getByRole('checkbox', { name: codeOf(9) }).click()
  await page.getByRole('checkbox', { name: codeOf(10) }).click()
  await press('打印')
  await says('请选中要打印的sku码')
  await page.getByRole('checkbox', { name: codeOf(10) }).click()
  hurry()
  await press('打印')
  await says('已全部打印')
  await press('停止')
  await press('关闭')
  // Real timers must be back before the page is driven any further.
  vi.useRealTimers()
  const codes = printedCodes()
  expect(codes).toHaveLength(1)

  // Clears the delivery from the page, so the heading below can come only from the scanned label.
  await press('重置')
  await says('请扫码或查询交货单')
  await scanNext(codes[0])
  await expect.element(page.getByRole('heading', { name: numberOf(id) })).toBeVisible()
  await press('更多')
  await page.getByRole('menuitem', { name: '退单' }).click()
  await press('确认')
  await says('退回成功')
  expect(stageOf(deliveries.get(id))).toBe(1)
})

test('a pack of two orders is found by its code and received at once, as it was counted', async () => {
  const [pack] = packBatches.all()
  const packed = booked(({ packBatchId }) => packBatchId === pack.id)
  agree(packed.map(({ id }) => id))
  await openApp(workbench, {}, 'inspector')
  await scanNext(packBatchCode(pack.id))
  for (const { id } of packed) await expect.element(cardOf(numberOf(id))).toBeVisible()
  await page.getByRole('tab', { name: '打包批次收货' }).click()
  await button('扫码').first().click()
  await says('请输入选择打包批次号,再进行扫码')
  await scanNext(packBatchCode(pack.id))
  const [{ skuId, qualified }] = linesOf(packed[0].id)
  const count = page.getByLabelText(`${codeOf(skuId)}合格数`)
  // Appends a zero, which makes ten times the declared quantity: 20 would become 200. The dialog
  // lets it pass, but the receipt is still refused.
  await count.fill(`${qualified}0`)
  await press('确认收货')
  await reply(`交货${qualified}件，收货${qualified}0件`, '确认')
  await says(`${codeOf(skuId)}交货${qualified}件，多出的请先在交货单收货中差异挂起`)
  await count.fill('7')
  // The 7 just typed plus 40 from the other lines of the pack.
  await expect.element(page.getByText('打包交货总数:')).toHaveTextContent('47')
  const [other] = linesOf(packed[1].id)
  // A held line of one note stops the receipt of the whole pack until its factory agrees, which
  // the assignment below does directly in the record.
  holdAs(other, 9)
  await press('确认收货')
  await says(`${numberOf(packed[1].id)}：工厂复核状态为同意时,才可以收货`)
  other.confirmStatus = 0
  await press('确认收货')
  await press('确认')
  await says('收货完成')
  // Sorted, since it does not matter here which note reaches which stage.
  expect(packed.map(stageOf).sort()).toEqual([4, 6])
  // One count was typed on this page, the other held by a colleague; both are received as counted.
  expect([linesOf(packed[0].id)[0], other].map(({ received }) => received?.quantity)).toEqual([7, 9])
})

test('of a pack only those notes are received that have been agreed to; what was taken back is not in it', async () => {
  const [pack] = packBatches.all()
  // Relies on the order of the seeded bookings: the jackets' note comes before the shirts'.
  const [jackets, shirts] = booked(({ packBatchId }) => packBatchId === pack.id)
  await openApp(workbench, {}, 'inspector')
  await page.getByRole('tab', { name: '打包批次收货' }).click()
  await scanNext(packBatchCode(pack.id))
  await expect.element(cardOf(numberOf(shirts.id))).toHaveTextContent('已预约')
  // `query` does not wait, so it is asked after the card has appeared; earlier it would be null on
  // an unloaded page too.
  expect(button('确认收货').query()).toBeNull()

  sendBack(jackets)
  agree([shirts.id])
  // The page still has the pack as first read, so it is scanned anew after the backend has
  // changed. The total of 30 is then that of the shirts alone.
  await press('重置')
  await scanNext(packBatchCode(pack.id))
  await expect.element(page.getByText('打包交货总数:')).toHaveTextContent('30')
  await press('确认收货')
  await press('确认')
  await says('收货完成')
  expect([shirts, jackets].map(stageOf)).toEqual([6, 1])
})
