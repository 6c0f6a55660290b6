// What suppliers and factories are owed before the demonstration starts, and what they have got.
import { Mul, sumBy } from '@/domain/arithmetic'
import { billReview, payStatus, payType, purchaseBill } from '@/domain/finance/bill'
import { accountOwner } from '@/domain/people/payeeAccount'
import { stocked } from '../deliveries/figures'
import { bankDataOf } from '../partners/partnerAccounts'
import { payeeAccounts } from '../people/payeeAccounts'
import '../production/laterStory'
import { extraFees } from '../production/orders/extraFees'
import { orders } from '../production/orders/orders'
import { numbered, story } from '../records'
import { materials } from '../styles/materials/materials'
import { day } from '../time'
import { purchaseLines, purchaseOrders, purchaseSkus } from '../warehouse/purchases/purchases'
import { addBill, billed, billedLines, financeBills, type BilledLine, type StoredBill } from './bills'

/**
 * Adds a bill with its lines and takes the amount from the lines, so the two agree from the start.
 * What is passed in more comes last and overrides the defaults, such as the goods type.
 */
function owe(lines: Omit<BilledLine, 'id' | 'billId'>[], daysBefore: number, more: Partial<StoredBill>) {
  // The number follows from how many bills there are already. Putting a new bill before others
  // shifts their numbers, and a test finds one by its number.
  const bill = addBill({
    num: numbered('CW', financeBills.all().length + 1),
    businessType: purchaseBill.goods,
    amount: sumBy(lines, 'amount'),
    createTime: `${day(-daysBefore)} 16:00:00`,
    ...more,
  })
  // The lines can only be stored once the bill has its id.
  lines.forEach((line) => billedLines.add({ ...line, billId: bill.id }))
  return bill
}

/** Fabric or trim of a purchase line, as it was delivered. */
function material(detailId: number, quantity: number) {
  // Price and supplier come from the purchase records, so the bill can't differ from what was
  // ordered; only the quantity is given by hand.
  const { price, purchaseOrderId, templateId } = purchaseLines.get(detailId)
  const { orderId } = purchaseOrders.get(purchaseOrderId)
  const line = { kind: billed.material, refId: detailId, quantity, amount: Mul(quantity, price) }
  return { lines: [line], whose: { orderId, supplierId: materials.get(templateId).supplier } }
}

/**
 * Fills in what a confirmed payment would leave on a bill. The bill needs a supplierId, and
 * daysBefore must be smaller than the one given to owe, or the payment would precede the bill.
 */
function payOff(bill: StoredBill, daysBefore: number) {
  const { payUserName, payAccount } = payeeAccounts.get(1)
  const { accountName, bankAccount } = bankDataOf(accountOwner.supplier, bill.supplierId!)
  Object.assign(bill, {
    payUserName,
    payAccount,
    receiverName: accountName,
    receiverAccount: bankAccount,
    actualAmount: bill.amount,
    payStatus: payStatus.paid,
    payTime: `${day(-daysBefore)} 10:30:00`,
  })
}

story([], () => {
  const denim = material(5, 275)
  payOff(owe(denim.lines, 3, { ...denim.whose, examineStatus: billReview.reviewed }), 2)

  const zips = material(4, 1000)
  payOff(owe(zips.lines, 6, { ...zips.whose, examineStatus: billReview.finished }), 5)

  const stall = purchaseOrders.find(({ orderId }) => orderId === 'CG1010')!
  // A deposit is 30 percent of the price while the line keeps the full quantity: 10 pieces at 20
  // give an amount of 60 for a quantity of 10.
  const deposits = purchaseSkus
    .inOrder(({ purchaseOrderId }) => purchaseOrderId === stall.id)
    .map(({ id, quantity, price }) => ({
      kind: billed.garments,
      refId: id,
      quantity,
      amount: Mul(quantity * 0.3, price),
    }))
  // Because of its deposit type this bill is passed over when a receipt is taken back: deposits
  // are no proof that anything came.
  owe(deposits, 4, {
    orderId: stall.orderId,
    supplierId: stall.supplierId,
    payType: payType.deposit,
    examineStatus: billReview.reviewed,
  })

  const shirts = orders.find(({ batchNum }) => batchNum === 'SC1004-1')!
  // Times are compared as text. A time on the fourth day back starts with that same date but is
  // longer, so it sorts after it: only deliveries from earlier days are billed.
  const delivered = stocked({ orderId: shirts.id }).filter(({ createTime }) => createTime < day(-4))
  const fee = extraFees.find(({ name }) => name === '加急费')!
  // Each delivery gets a line for its SKU at 33 a piece, so 40 pieces cost 1320; the extra fee
  // stands beside them as one line of quantity 1.
  owe(
    [
      ...delivered.map(({ skuId, quantity }) => {
        return { kind: billed.order, refId: shirts.id, skuId, quantity, amount: Mul(quantity, 33) }
      }),
      { kind: billed.fee, refId: fee.id, quantity: 1, amount: fee.amount },
    ],
    1,
    {
      businessType: purchaseBill.making,
      orderId: purchaseOrders.get(shirts.purchaseOrderId).orderId,
      factoryId: shirts.factoryId,
      examineStatus: billReview.reviewed,
    },
  )

  // No examineStatus is given, so this bill keeps the default and still waits for its review.
  const jersey = material(1, 76.5)
  owe(jersey.lines, 1, jersey.whose)
})
