// What the company has to pay, or has paid.
import { accAdd, accSub, sumBy } from '@/domain/arithmetic'
import { billReview, payStatus, payType, type FinanceBill } from '@/domain/finance/bill'
import { amountOf } from '../deliveries/figures'
import { Records } from '../records'

type Shown =
  'supplier' | 'factoryName' | 'payAccountId' | 'shortName' | 'defaultPayInfo' | 'payBrandId' | 'payBrandName'

export interface StoredBill extends Omit<FinanceBill, Shown> {
  tenantId: number
  /** Who gets the money, where that is a supplier or a factory. */
  supplierId?: number
  factoryId?: number
  /** The proof that it was paid. */
  img: string
  /** Nobody sees it any more; what it has paid stays paid. */
  isVoid: boolean
}

export const financeBills = new Records<StoredBill>()

/** What a line of a bill pays for. */
export const billed = { material: 1, garments: 2, order: 3, fee: 4 } as const

export interface BilledLine {
  id: number
  billId: number
  kind: (typeof billed)[keyof typeof billed]
  /** The purchase line, the SKU line, the production order or the extra fee. */
  refId: number
  /** Of an order each SKU has its own line. */
  skuId?: number
  quantity: number
  amount: number
}

export const billedLines = new Records<BilledLine>()

export const linesOfBill = (billId: number) => billedLines.inOrder((line) => line.billId === billId)

const isPaid = ({ billId }: BilledLine) => financeBills.get(billId).payStatus === payStatus.paid

/** On a bill that counts: things stand on one only, and a void one has nothing but what it has paid. */
const counts = (line: BilledLine) => !financeBills.get(line.billId).isVoid || isPaid(line)

export const billedLinesOf = (kind: BilledLine['kind'], refId: number) =>
  billedLines.inOrder((line) => line.kind === kind && line.refId === refId && counts(line))

/** Paid pieces, metres or kilograms; of an order those of one SKU, or all. */
export const paidQuantity = (kind: BilledLine['kind'], refId: number, skuId?: number) =>
  sumBy(
    billedLinesOf(kind, refId).filter((line) => isPaid(line) && (!skuId || line.skuId === skuId)),
    'quantity',
  )

/** What is still to be paid for work costs what its order says by now, and is reviewed again. */
export function priceAnew(lines: BilledLine[]) {
  for (const line of lines.filter((each) => each.kind === billed.order && !isPaid(each))) {
    const bill = financeBills.get(line.billId)
    const amount = amountOf({ id: line.refId }, line.skuId!, line.quantity)
    if (amount === line.amount) continue
    Object.assign(bill, { amount: accAdd(bill.amount, accSub(amount, line.amount)), examineStatus: billReview.waiting })
    line.amount = amount
  }
}

/** Nothing is known of a payment. */
export const unpaid = {
  payStatus: payStatus.open,
  payTime: '',
  actualAmount: '',
  payUserName: '',
  payAccount: '',
  receiverName: '',
  receiverAccount: '',
  img: '',
} as const

const blankBill: Omit<StoredBill, 'id' | 'num' | 'businessType' | 'amount' | 'createTime'> = {
  tenantId: 1,
  refId: 0,
  orderId: '',
  payType: payType.ordinary,
  examineStatus: billReview.waiting,
  isVoid: false,
  ...unpaid,
}

type NewBill = Partial<StoredBill> & Pick<StoredBill, 'num' | 'businessType' | 'amount' | 'createTime'>

export const addBill = (bill: NewBill) => financeBills.add({ ...blankBill, ...bill })
