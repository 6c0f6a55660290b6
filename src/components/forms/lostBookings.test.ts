import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { tagCode } from '@/domain/codes/garmentCodes'
import { packagingCode, positionCode } from '@/domain/codes/warehouseLabels'
import { tickets } from '../../../backend/production/cutting/tickets'
import { registers } from '../../../backend/production/pieceWork/registers'
import { skus } from '../../../backend/styles/styles'
import { positions } from '../../../backend/warehouse/positions'
import { bookings, goods, remaining } from '../../../backend/warehouse/stock/stock'
import { cardOf, choose, loseAnswer, openApp, press, says, scanNext } from '../../../tests/app'

async function putAway() {
  const lot = remaining(({ type }) => type === '1').find(({ depotDetailId }) => !depotDetailId)!
  const { id: skuId, code } = skus.get(goods.get(lot.goodsStockId).refId)
  const { flowId } = bookings.get(lot.receiptId)
  const { id: depotDetailId, position } = positions.find((each) => each.position === 'C-01-02')!
  await scanNext(tagCode({ stickerType: 1, flowId, skuId, lineGoodsNum: code }))
  await scanNext(positionCode({ depotDetailId, position }))
  await page.getByLabelText('数量:', { exact: true }).fill('1')
}

async function otherPackaging() {
  await scanNext(packagingCode(1))
  await cardOf('自封袋').getByRole('checkbox').click()
  await cardOf('自封袋').getByRole('spinbutton').fill('7')
}

const ticket = tickets.find(({ orderId, number }) => orderId === 4 && number === 2)!

const confirm = (action: string) => async () => {
  await choose(action)
  await press('确认')
}

test.each([
  [
    'goods on a position',
    'pages/warehouse/shelves',
    'keeper',
    'productOnShelf',
    putAway,
    confirm('确认上架'),
    () => says('上架成功'),
  ],
  [
    'goods without a document',
    'pages/warehouse/other/otherStockAddBag',
    'keeper',
    'addStockForBag',
    otherPackaging,
    () => choose('确认入库'),
    () => says('添加入库成功,请到包材库存查看'),
  ],
  [
    'work',
    'pages/saofei/index',
    'worker',
    'productionRegister/add',
    () => cardOf(ticket.num).getByLabelText('完工数:').fill('3'),
    () => cardOf(ticket.num).getByRole('button', { name: '完工', exact: true }).click(),
    () => expect.element(cardOf(ticket.num).getByLabelText('完工数:')).toHaveValue(''),
  ],
] as const)('%s: a part is booked once, though the answer got lost and he taps on', async (...given) => {
  const [, path, who, action, type, tap, isThrough] = given
  await openApp(path, {}, who)
  await type()
  const before = bookings.all().length + registers.all().length
  loseAnswer(action)
  await tap()
  await says(/不确定是否已经成功，请先核对/)
  await tap()
  await isThrough()
  expect(bookings.all().length + registers.all().length).toBe(before + 1)
})
