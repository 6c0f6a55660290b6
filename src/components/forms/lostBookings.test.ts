/*
 * Checks that work is booked neither twice nor silently lost when the connection fails during
 * sending. A table of bookings runs through one common test: fill in, count, lose the answer, tap,
 * wait for the success, count again. The tests after it cover the cases where the app cannot know
 * the outcome and has to ask the user before it sends again. All of them compare counts from the
 * backend's tables before and after, so they don't depend on how much the tables hold at the
 * start.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { sumBy } from '@/domain/arithmetic'
import { tagCode } from '@/domain/codes/garmentCodes'
import { packagingCode, positionCode } from '@/domain/codes/warehouseLabels'
import { shownPage } from '@/platform/pages/navigation'
import { sendAgain } from '@/utils/sending/newSending'
import { faultLines, unconfirmedOf } from '../../../backend/deliveries/defects/faults'
import { booked } from '../../../backend/deliveries/deliveries'
import { tickets } from '../../../backend/production/cutting/tickets'
import { registers } from '../../../backend/production/pieceWork/registers'
import { skus } from '../../../backend/styles/styles'
import { day } from '../../../backend/time'
import { outOrders } from '../../../backend/warehouse/outOrders/outOrders'
import { positions } from '../../../backend/warehouse/positions'
import { bookings, goods, remaining } from '../../../backend/warehouse/stock/stock'
import {
  cardOf,
  choose,
  fill,
  loseAnswer,
  loseNetwork,
  openApp,
  pick,
  press,
  reply,
  says,
  scanNext,
  shows,
} from '../../../tests/app'

/**
 * Takes a lot that lies on no position yet, builds the goods tag from its stock and booking
 * records, and scans that and then the position's label, as a keeper would. Only one piece is put
 * away.
 */
async function putAway() {
  const lot = remaining(({ type }) => type === 1).find(({ depotDetailId }) => !depotDetailId)!
  const { id: skuId, code } = skus.get(goods.get(lot.goodsStockId).refId)
  const { flowId } = bookings.get(lot.receiptId)
  const { id: depotDetailId, position } = positions.find((each) => each.position === 'C-01-02')!
  await scanNext(tagCode({ stickerType: 1, flowId, skuId, lineGoodsNum: code }))
  await scanNext(positionCode({ depotDetailId, position }))
  await page.getByLabelText('数量', { exact: true }).fill('1')
}

async function otherPackaging(amount = 7) {
  await scanNext(packagingCode(1))
  await cardOf('自封袋').getByRole('checkbox').click()
  await cardOf('自封袋').getByRole('spinbutton').fill(String(amount))
}

/**
 * Two tickets of the same order: the second is the default for the helpers below, the third serves
 * as different work.
 */
const ticket = tickets.find(({ orderId, number }) => orderId === 4 && number === 2)!
const other = tickets.find(({ orderId, number }) => orderId === 4 && number === 3)!
const finished = (num = ticket.num) => cardOf(num).getByLabelText('完工数')
const finish = (num = ticket.num) => cardOf(num).getByRole('button', { name: '完工', exact: true }).click()

/**
 * More than one piece must be unconfirmed, so that turning one does not use up the line.
 */
const defect = faultLines.find((each) => each.kind === 'defect' && unconfirmedOf(each) > 1)!

async function turnDefects() {
  await cardOf(skus.get(defect.skuId).code).last().getByRole('button', { name: '转合格' }).click()
  await page.getByRole('spinbutton', { name: '数量' }).fill('1')
}

async function bookDelivery() {
  await cardOf('SC1004-1').getByRole('button', { name: '预约交货' }).click()
  // The button shows the month without a leading zero but the day with it: '2024-05-07' becomes
  // '5月07日'.
  const [, month, date] = day(1).split('-')
  await press(new RegExp(`^${Number(month)}月${date}日`))
  await press(/^09:00-10:00/)
  await page.getByRole('radio', { name: '正常交货' }).click()
  await page.getByLabelText(`${skus.get(9).code}交货数量`).fill('2')
}

async function layOut() {
  await page.getByText('编菲', { exact: true }).click()
  await fill('L', '1')
  await press('添加')
  await pick('颜色', /黑色/)
}

const nothing = async () => {}
/**
 * Gives back a function, so that the table can hold the steps and the test runs them only once the
 * answer is set to get lost.
 */
const confirm = (action: string) => async () => {
  await choose(action)
  await press('确认')
}

interface Booking {
  page: string
  given?: Record<string, unknown>
  as: Parameters<typeof openApp>[2]
  type: () => Promise<unknown>
  tap: () => Promise<unknown>
  /** What the server is asked; its answer gets lost. */
  action: string
  /**
   * What the user sees when the booking has gone through, even though its answer never came.
   */
  isThrough: () => Promise<unknown>
  /**
   * Has to rise by exactly one with a single booking; the test compares it before and after.
   */
  count: () => number
}

test.each<[string, Booking]>([
  [
    'goods on a position',
    {
      page: 'pages/warehouse/shelves',
      as: 'keeper',
      type: putAway,
      tap: confirm('确认上架'),
      action: 'productOnShelf',
      isThrough: () => says('上架成功'),
      count: () => bookings.all().length,
    },
  ],
  [
    'goods without a document',
    {
      page: 'pages/warehouse/other/otherStockAddBag',
      as: 'keeper',
      type: otherPackaging,
      tap: () => choose('确认入库'),
      action: 'addStockForBag',
      isThrough: () => says('添加入库成功,请到包材库存查看'),
      count: () => bookings.all().length,
    },
  ],
  [
    'an out order',
    {
      page: 'pages/warehouse/majorsout',
      as: 'keeper',
      type: nothing,
      tap: () => choose('领用'),
      action: 'outOrderAdd',
      isThrough: () => says('添加成功'),
      count: () => outOrders.all().length,
    },
  ],
  [
    'a bundle',
    {
      page: 'pages/order/cutting/cutting',
      given: { id: 4, categoryId: 1, productionType: '0,1,2', outBatchId: 1 },
      as: 'administrator',
      type: layOut,
      tap: () => press('保存编菲'),
      action: 'felSave',
      isThrough: () => says('编辑成功'),
      count: () => tickets.all().length,
    },
  ],
  [
    'finished work',
    {
      page: 'pages/saofei/index',
      as: 'worker',
      type: () => finished().fill('3'),
      tap: () => finish(),
      action: 'productionRegister/add',
      // Here no message is awaited: the emptied field is the sign of success.
      isThrough: () => expect.element(finished()).toHaveValue(''),
      count: () => registers.all().length,
    },
  ],
  [
    'a defect that is none',
    {
      page: 'pages/order/receivingInspection/ungradedComponents/detail',
      given: { id: defect.flowId },
      as: 'administrator',
      type: turnDefects,
      tap: () => press('确定'),
      action: 'inferiorTurnQualified',
      isThrough: () => says('转合格数成功'),
      // Turning a defect lowers the sum of faulty pieces, so the sign is reversed: from 5 to 4
      // pieces counts as -5 to -4, one more.
      count: () => -sumBy(faultLines.all(), 'quantity'),
    },
  ],
  [
    'a delivery',
    {
      page: 'pages/orderSubPackage/delivery/index',
      as: 'factory',
      type: bookDelivery,
      tap: () => choose('确定交货'),
      action: 'addDelivery',
      isThrough: () => expect.poll(() => page.getByText('预约交货成功').elements().length).toBeGreaterThan(0),
      count: () => booked().length,
    },
  ],
])('%s: booked once, though the answer got lost', async (_name, given) => {
  await openApp(given.page, given.given, given.as)
  await given.type()
  // Counted after the typing and before the tap, so that only the sending can change it.
  const before = given.count()
  loseAnswer(given.action)
  await given.tap()
  // A delivery is asked about once more before it is sent.
  if (given.action === 'addDelivery') await press('确认')
  await given.isThrough()
  expect(given.count()).toBe(before + 1)
})

test('what got lost stays noted while the phone is offline; whoever wants it twice gets it', async () => {
  await openApp('pages/warehouse/other/otherStockAddBag', {}, 'keeper')
  await otherPackaging(10)
  const before = bookings.all().length
  const comeBack = loseNetwork('addStockForBag')
  await choose('确认入库')
  await says(/不确定是否已经成功，请先核对/)
  // The browser claims to be offline for the second attempt, which must neither book anything nor
  // wipe out the note about the first.
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await choose('确认入库')
  // Waits until that attempt has ended; otherwise it could still run when the phone counts as
  // online again.
  await shownPage.value!.sending
  online.mockRestore()
  comeBack()
  await choose('确认入库')
  await reply(sendAgain, '再次提交')
  await says('添加入库成功,请到包材库存查看')
  // The first request did arrive and the last one was wanted; the offline attempt adds nothing.
  expect(bookings.all().length).toBe(before + 2)
})

test('who signs out and in again is asked, too, though nothing of it can be read on the phone', async () => {
  const book = async () => {
    await openApp('pages/warehouse/other/otherStockAddBag', {}, 'keeper')
    await otherPackaging(9)
    await choose('确认入库')
  }
  const before = bookings.all().length
  const comeBack = loseNetwork('addStockForBag')
  // Opens the page, fills in and sends; used again below after signing out, with the same amount
  // of 9.
  await book()
  await says(/不确定是否已经成功/)
  comeBack()
  await openApp('pages/set/set', {}, 'keeper')
  await page.getByText('退出登录').click()
  await says('填写的内容还没有提交，退出后会丢失')
  await reply('确定要退出登录么', '确认')
  await shows('pages/public/login')
  // The name of the action must not be readable in the storage, yet the next attempt has to be
  // recognised as a repetition.
  expect(JSON.stringify(localStorage)).not.toContain('addStockForBag')
  await book()
  await reply(sendAgain, '不用了')
  // Only the first request is booked, because the repetition is declined.
  expect(bookings.all().length).toBe(before + 1)
})

test('another amount of the same work asks, too; other work does not', async () => {
  await openApp('pages/saofei/index', {}, 'worker')
  const before = registers.all().length
  await finished().fill('1')
  const comeBack = loseNetwork('productionRegister/add')
  await finish()
  await says(/不确定是否已经成功/)
  comeBack()
  // The third ticket is other work, so it goes through without a question while the second one is
  // still in doubt.
  await finished(other.num).fill('1')
  await finish(other.num)
  await says('已完工')
  await finished().fill('2')
  await finish()
  await reply(sendAgain, '不用了')
  // One for the lost request, which had arrived, and one for the other ticket; the changed amount
  // of 2 was declined.
  expect(registers.all().length).toBe(before + 2)
})

test('figures that a colleague may have moved since they were read prove nothing', async () => {
  const clock = vi.spyOn(Date, 'now')
  // The spy still passes through to the real clock while the argument is worked out, so the page
  // loads with a clock exactly one minute slow.
  clock.mockReturnValue(Date.now() - 60_000)
  await openApp('pages/saofei/index', {}, 'worker')
  await finished().fill('1')
  // With the real time back, the figures on the page count as a minute old when the work is sent.
  clock.mockRestore()
  loseAnswer('productionRegister/add')
  await finish()
  await says(/不确定是否已经成功/)
})

test('two equal boxes in a row: the second one never arrived, and nobody says that it did', async () => {
  await openApp('pages/warehouse/other/otherStockAddBag', {}, 'keeper')
  const before = bookings.all().length
  const book = async () => {
    await otherPackaging()
    await choose('确认入库')
  }
  await book()
  await says('添加入库成功,请到包材库存查看')
  const network = globalThis.fetch
  // Unlike `loseAnswer`, this fails before the request leaves the browser. Other addresses pass
  // through, and the first match puts the real `fetch` back before it throws, so only one request
  // fails.
  globalThis.fetch = async (address, init) => {
    if (!String(address).includes('addStockForBag')) return network(address, init)
    globalThis.fetch = network
    throw new TypeError('Failed to fetch')
  }
  await book()
  // The first box of the same content is already booked and must not be taken as proof for the
  // second.
  await says(/不确定是否已经成功，请先核对/)
  await choose('确认入库')
  await reply(sendAgain, '再次提交')
  await says('添加入库成功,请到包材库存查看')
  // The first box and the repeated second one; the failed request added nothing.
  expect(bookings.all().length).toBe(before + 2)
})
