/*
 * Follows bundles of cut pieces through three pages: giving steps to a worker, handing over from
 * cutting, and receiving in the workshop. The tests act on the page but check the backend's
 * stores, and they change those stores directly where a second person is needed. The last test
 * needs its order kept: the bundles handed over in its first half are the ones received in its
 * second.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { carBatchDistributeDetail } from '@/api/production/productionApi'
import { feiTicketCode } from '@/domain/codes/garmentCodes'
import { memberIds } from '../../../../backend/people/accounts'
import { tickets } from '../../../../backend/production/cutting/tickets'
import { feiSteps } from '../../../../backend/production/pieceWork/feiSteps'
import { handoverLines } from '../../../../backend/production/pieceWork/handovers'
import { cardOf, choose, front, loseAnswer, openApp, says, scanNext } from '../../../../tests/app'

const { factory } = memberIds

/** The order with the many bundles: 200 of them are in the workshop. */
const large = tickets.find(({ num }) => num === 'F000001')!.orderId
/**
 * Read again at each call and turned round, so place 0 is the ticket that the store holds last.
 */
const bundles = () => tickets.all(({ orderId }) => orderId === large).reverse()
const scanBundle = (place: number) => scanNext(feiTicketCode(bundles()[place].num))

/** Somebody else gives out the first step of a bundle meanwhile. */
async function giveToOther({ num }: { num: string }) {
  // Asks for the order's bundles as the page does, because the share needs the `flowId` and the id
  // under which the bundle is listed there, not its ticket number.
  const { step, feiDetail } = (await carBatchDistributeDetail({ productionOrderId: large, userId: factory }))!
  const { id: refId, flowId } = feiDetail.find((bundle) => bundle.num === num)!
  const share = { type: 1 as const, stepId: step[0].id, userId: factory, flowId, refId, distributQuantity: 20 }
  return feiSteps.add({ ...share, receiveQuantity: 0, finished: false, createTime: '' })
}

test('many tickets of one step go to one worker', async () => {
  const before = feiSteps.all().length
  await openApp('pages/orderSubPackage/editFei/distribution')
  await page.getByRole('combobox', { name: '请选择人员' }).click()
  await page.getByRole('tab', { name: '锁边' }).click()
  await page.getByText('李秀英').click()
  await front.getByText('确认', { exact: true }).click()
  await scanBundle(0)
  await says('1扎 20件')
  await scanBundle(1)
  await says('2扎 40件')

  // The second bundle is already ticked on the page when somebody else gets it. Confirming is then
  // refused and only the bundle that is still free stays ticked, so the sum falls from 40 pieces
  // to 20.
  const taken = await giveToOther(bundles()[1])
  await choose('确认')
  await says('该工序已分配')
  await says('1扎 20件')
  feiSteps.remove(taken.id)
  // Choosing a step unticks all bundles, even if it is the same step again; that is why the next
  // confirmation finds nothing to give out.
  await page.getByRole('button', { name: '锁边' }).click()
  await choose('确认')
  await says('请选择需要分配的菲票')
  // Only 200 bundles are in the workshop, so the one at place 250 is not among those the page has
  // loaded.
  await scanBundle(250)
  await says('请先接收,后分配')

  await page.getByRole('button', { name: '全部' }).click()
  // All 200 bundles are free again since the other share was removed: 200 × 20 = 4000 pieces.
  await says('200扎 4000件')
  await choose('确认')
  await says('分配成功')
  // New shares stand at the front of the store, so the growth in length gives the number to cut
  // off there.
  const given = feiSteps.all().slice(0, feiSteps.all().length - before)
  expect(given).toHaveLength(200)
  expect(given.every(({ userId, distributQuantity }) => userId === memberIds.worker && distributQuantity === 20)).toBe(
    true,
  )

  await page.getByRole('button', { name: '锁边' }).click()
  await says('暂无更多数据')
  // The bundle is still in the workshop but now has this step, so the answer differs from the one
  // for place 250.
  await scanBundle(0)
  await says('该工序已分配')
})

test('whoever does no piece work himself chooses a worker first', async () => {
  await openApp('pages/orderSubPackage/editFei/distribution', {}, 'foreman')
  const worker = page.getByRole('combobox', { name: '请选择人员' })
  await expect.element(worker).not.toHaveTextContent('周大勇')
  await scanBundle(0)
  await says('请选择人员')
})

test('cutting hands over what is right in every line, the workshop receives the lines that are', async () => {
  // Two tickets of the order that have no hand-over line yet; with one already handed over, the
  // quantities below would not fit.
  const [first, second] = tickets.all(
    ({ orderId, id }) => orderId === 4 && !handoverLines.find(({ refId }) => refId === id),
  )
  await openApp('pages/orderSubPackage/editFei/move')
  await page.getByRole('heading', { name: 'JY2031-C' }).click()
  const card = cardOf('JY2031-C')
  const typed = card.getByLabelText('数量', { exact: true })
  await typed.first().fill('')
  await choose('全部移交')
  await says('只能输入正整数，且不为0，不为空格')
  // One more than the 20 pieces of the bundle. The refused number has to stay in the field for
  // correction.
  await typed.first().fill('21')
  await card.getByRole('button', { name: '移交' }).click()
  await says(/的数量不能大于20/)
  await expect.element(typed.first()).toHaveValue('21')
  await typed.first().fill('20')
  loseAnswer('handoverCutAdd')
  await card.getByRole('button', { name: '移交' }).click()
  await says(/移交成功/)
  await expect.element(card).not.toBeInTheDocument()

  await openApp('pages/orderSubPackage/editFei/receive')
  await card.getByRole('heading').click()
  const line = (num: string) => card.getByText(num).element().closest('.line')!.querySelector('input')!
  await expect.element(card.getByText(first.num)).toBeVisible()
  // Not a whole number, so this line is left out while the other is received: the first ticket
  // ends with 0 taken, the second with 20.
  await page.elementLocator(line(first.num)).fill('1.5')
  await choose('全部接收')
  await says('接收成功')
  const taken = ({ id }: { id: number }) => handoverLines.find(({ refId }) => refId === id)!.takeNumber
  expect([taken(first), taken(second)]).toEqual([0, 20])
})
