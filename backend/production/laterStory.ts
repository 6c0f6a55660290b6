// What followed the deliveries before the demonstration starts: rework, spoilt pieces, samples and fees.
import { craftsOnly } from '@/domain/production/order'
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/goods'
import { ledgerCodes } from '@/domain/warehouse/ledger'
import { auditStatuses, outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { returnNotes } from '../deliveries/defects/returns'
import { deliveries } from '../deliveries/deliveries'
import '../deliveries/story'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { story } from '../records'
import { craftsOf } from '../styles/steps/crafts'
import { day, daysAgo } from '../time'
import { issueAll } from '../warehouse/outOrders/issuing'
import { addOutLine, addOutOrder } from '../warehouse/outOrders/outOrders'
import { book, stockItemOf } from '../warehouse/stock/stock'
import '../warehouse/story'
import { tickets } from './cutting/tickets'
import { extraFees, newFee } from './orders/extraFees'
import { orderLines, orderLinesOf } from './orders/orderLines'
import { newOrder, orderNamed, orders, type Order } from './orders/orders'
import { orderSteps } from './orders/orderSteps'
import { addSample } from './puttingOut/preProductionSamples'
import { craftsNamed } from './puttingOut/puttingOutForms'
import { recordedPrices } from './puttingOut/recordedPrices'
import { defectOrders } from './rework/defectOrders'
import { orderInternalRework, orderReturnRework, orderWorkshopRework } from './rework/reworks'

/**
 * Plays out sample events on orders, deliveries and stock: craft and washing orders, samples,
 * fees, spoilt pieces, rework and an issue of zips. Most steps go through the functions of the
 * other modules, acting as a given member, while some records are added directly. The steps share
 * no variables but find what they need by batch number, by id or by place in a list, so those
 * records must exist before they run. The two other stories are imported for their effect alone
 * and are loaded before this one is told.
 */
const { administrator, worker, factory, keeper, inspector, merchandiser, designer } = memberIds

/**
 * Ids of two SKUs, used for the rework as well as for the samples.
 */
const [small, medium] = [9, 10]

function spoiltInWorkshop() {
  const { id: orderId } = orderNamed('SC1001-1')
  // Found by its number within the order, not by its id, which counts on across orders.
  const ticket = tickets.find((each) => each.orderId === orderId && each.number === 5)!
  const line = { stepName: '合肩缝', price: 0.35, quantity: 3, registerUser: worker, memo: '左肩起皱' }
  orderWorkshopRework(ticket.id, [line], acting(administrator))
  const { id: stepId } = orderSteps.find((step) => step.orderId === orderId && step.name === '上领')!
  // Added directly to the store, so its creator and time have to be written out. It names the step
  // by its id, where the rework above gives the step's name.
  defectOrders.add({
    orderId,
    skuId: ticket.skuId,
    stepIds: [stepId],
    quantity: 2,
    userId: worker,
    memo: '领口剪破',
    createUserId: inspector,
    createTime: `${day(-1)} 11:20:00`,
  })
}

/** One shirt that the inspection has found is mended at home; what went back to the factory is done there. */
function mended() {
  const { id: qualityFlowId } = deliveries.get(2002)
  const shirt = { qualityFlowId, deliveryId: '', skuId: small, registerUser: inspector, stepName: '查货' }
  orderInternalRework({ ...shirt, quantity: 1, price: 0.5, memo: '补锁扣眼', qualityType: 0 }, acting(inspector))
  // The last note in the order in which all() lists them; there must be at least one.
  const note = returnNotes.all().at(-1)!
  const step = { stepName: '锁边', price: 0.4, memo: '下摆重锁' }
  // Makes one line for each of the two SKUs, both with the same step and price. No quantity is
  // given here.
  orderReturnRework(
    [note.id],
    [small, medium].map((skuId) => ({ skuId, ...step })),
    acting(factory),
  )
}

/** Samples of the linen shirt, each an examination further than the one before. */
function samples() {
  const { id: productionOrderId, purchaseOrderId, factoryId, categoryId } = orderNamed('SC1004-1')
  const examiners = [inspector, designer, administrator]
  // The number is how many examinations the sample has passed: 0 has only its materials sent, 3 is
  // confirmed and handled. Odd numbers take the medium SKU, so the four samples alternate between
  // the two.
  for (const passed of [0, 1, 2, 3]) {
    const sample = addSample(
      { productionOrderId, purchaseOrderId, factoryId, categoryId, skuId: passed % 2 ? medium : small, quantity: 1 },
      acting(merchandiser),
    )
    sample.materialToFactoryTime = `${day(-11)} 10:00:00`
    // The first examination is eight days back and each further one a day later. With 2 passed,
    // the inspector stands at day -8 and the designer at day -7. The times set below for approval,
    // design and confirmation are the same moments, so change them together.
    sample.examined = examiners
      .slice(0, passed)
      .map((userId, place) => ({ userId, time: `${day(place - 8)} 15:00:00` }))
    if (passed)
      Object.assign(sample, { factoryDeliveryTime: `${day(-9)} 16:00:00`, approveTime: `${day(-8)} 15:00:00` })
    if (passed) sample.replyInfo = '领口比样衣低 0.5 厘米，大货改正'
    if (passed > 1) Object.assign(sample, { designApproveTime: `${day(-7)} 15:00:00`, designReplyMemo: '同意' })
    if (passed === 3)
      Object.assign(sample, {
        confirmTime: `${day(-6)} 15:00:00`,
        handleStatus: 2,
        handled: { userId: merchandiser, time: `${day(-5)} 09:30:00` },
      })
  }
}

/** They have left for the factory, which has not confirmed them yet. */
function zipsForFactory() {
  const { id: productionOrderId, purchaseOrderId, factoryId } = orderNamed('SC1003-3')
  const zips = { depotType: goodsFamilies.materials, refId: 4, kind: goodsKinds.sound } as const
  // Booked in and picked out at the same place, depotDetailId 0.
  const place = { goodsStockId: stockItemOf(goodsFamilies.materials, zips.refId).id, depotDetailId: 0 }
  // Comes before the issue, which takes the same 100 pieces out again.
  book(ledgerCodes.otherReceipt, [{ ...place, quantity: 100 }], acting(keeper), { opeDesc: '车间退回余料' })
  // Entered as audited from the start, so no audit step follows before the issue.
  const order = addOutOrder(
    outTypes.putOut,
    { purchaseOrderId, productionOrderId, factoryId, status: auditStatuses.audited },
    acting(keeper),
  )
  const line = addOutLine(order.id, zips, { detailId: 6 })
  issueAll([[line, { picks: [{ depotDetailId: 0, quantity: 100 }], stripIds: [] }]], acting(keeper))
}

/** Another factory works on the same shirts. */
function craftOrder(batchNum: string, more: Partial<Order>) {
  // Takes over the purchase order, putting-out and style of SC1001-1, and below its SKUs with
  // their quantities. Whatever the caller gives in more wins over the factory and type set here.
  // The type is made a text, as an order keeps its types in one string.
  const { id, purchaseOrderId, outBatchId, categoryId } = orderNamed('SC1001-1')
  const told = { batchNum, purchaseOrderId, outBatchId, categoryId }
  const order = orders.add(newOrder(told, { factoryId: 4, productionType: `${craftsOnly}`, ...more }))
  for (const { skuId, quantity } of orderLinesOf(id)) orderLines.add({ orderId: order.id, skuId, quantity })
  return order
}

/** It prints and embroiders the cut pieces. */
function crafts() {
  const order = craftOrder('SC1001-3', { examined: false })
  // Each craft of the style is set to 100 pieces, whatever the order's lines say, and its
  // technical note goes along as the memo.
  const steps = craftsOf(order.categoryId).map(({ id: stepId, part, categoryColor, technical }) => ({
    stepId,
    part,
    categoryColor,
    quantity: 100,
    memo: technical,
  }))
  craftsNamed(steps).forEach((step) => orderSteps.add({ ...step, orderId: order.id }))
}

/** It washes the whole garments, at one price. */
function washing() {
  // One figure for both the order's wages and the price of each colour, so that they agree.
  const wages = 1.2
  const { id: orderId, outBatchId } = craftOrder('SC1001-4', { wages, memo: '成衣水洗' })
  for (const color of ['米白', '黑色']) recordedPrices.add({ orderId, outBatchId, color, price: wages, taxedPrice: 0 })
}

/**
 * Three fees on one order, each at a different point: -50 is examined and paid, 300 is examined
 * but not marked as paid, and -200 hangs on a delivery and is given no examination. Deductions are
 * negative, so together they come to 50.
 */
function fees() {
  const { id: orderId } = orderNamed('SC1004-1')
  const [{ id: deliveryFlowId }] = deliveries.all().slice(-1)
  const told = { orderId, createUserId: merchandiser }
  const examined = { producers: [merchandiser], personnelExamined: true, financeExamined: true }
  extraFees.add(newFee({ ...told, source: 1, name: '上月次品扣款', amount: -50 }, { ...examined, paid: true }))
  extraFees.add(newFee({ ...told, source: 1, name: '加急费', amount: 300 }, examined))
  extraFees.add(newFee({ ...told, source: 5, name: '次品扣款', amount: -200 }, { deliveryFlowId }))
}

// Told from the longest ago to the latest.
story([], () => {
  daysAgo(11, crafts)
  daysAgo(11, washing)
  daysAgo(11, samples)
  daysAgo(2, fees)
  daysAgo(1, spoiltInWorkshop)
  daysAgo(1, mended)
  daysAgo(1, zipsForFactory)
})
