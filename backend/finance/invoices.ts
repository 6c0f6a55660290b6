// Invoices that suppliers have written, and the service that reads them from pictures.
import * as api from '@/api/finance/invoiceApi'
import { accAdd } from '@/domain/arithmetic'
import { firstFault } from '@/domain/faults'
import {
  blankInvoice,
  blankLine,
  faultsInInvoice,
  sumsOf,
  withAmounts,
  type Invoice,
  type InvoiceLine,
  type SentInvoice,
} from '@/domain/finance/invoice'
import type { ReadInvoice } from '@/domain/finance/invoiceReading'
import { isTyped } from '@/domain/numberRules'
import { coded, pictureAt } from '../formFields'
import { pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { carrying, containing } from '../search'
import { answer, type Sent } from '../server'
import { day, isWithin, now } from '../time'

const right = 'financeBillInvoiceMng'

const line = (id: number, name: string, unit: string, quantity: number, price: number) =>
  withAmounts({ ...blankLine, id, name, unit, quantity, price, taxRate: 13 })

const company = {
  buyerName: '锦云服饰有限公司',
  taxpayNumberBuyer: '91440101MA5JINYUN0',
  buyerAddress: '广州市海珠区',
}

/**
 * The sums are spread last, so they follow from the lines even if more brings its own.
 */
const invoice = (more: Partial<Invoice>): Omit<Invoice, 'id'> => {
  const invoiceDetailList = more.invoiceDetailList ?? []
  const made = { verificationMessage: '', createTime: `${day(-1)} 10:20:00` }
  return { ...blankInvoice(), ...company, ...made, ...more, ...sumsOf(invoiceDetailList) }
}

const invoices = new Records<Invoice>(() => [
  invoice({
    num: '25442000000088880001',
    type: 9,
    contractStatus: 1,
    deliveryStatus: 1,
    invoiceTime: day(-3),
    sellerName: '佛山广源牛仔有限公司',
    useableStatus: 2,
    verificationMessage: '查验一致',
    invoiceDetailList: [line(1, '斜纹牛仔布', '米', 275, 26)],
  }),
  invoice({
    num: '25442000000088880002',
    type: 9,
    contractStatus: 0,
    deliveryStatus: 1,
    invoiceTime: day(-1),
    sellerName: '广州恒润针织有限公司',
    useableStatus: 0,
    invoiceDetailList: [line(2, '精梳棉汗布', '公斤', 76.5, 38)],
  }),
])

/**
 * The seeded lines have the ids 1 and 2; new ones count on from here, the first as 101. One count
 * serves all invoices.
 */
let lastLine = 100

/** An invoice as it was sent: lines that are known are changed, marked ones go, the others are new. Unnamed ones stay. */
function typed(sent: Sent<SentInvoice>, known: Invoice[] = []) {
  const { totalAmount: _sum, businessType: _kind, img, invoiceDetailList, ...fields } = sent
  const named = JSON.parse(invoiceDetailList || '[]') as InvoiceLine[]
  const unnamed = known.flatMap((each) => each.invoiceDetailList.filter(({ id }) => !named.some((it) => it.id === id)))
  const changed = named.filter(({ invoiceId }) => invoiceId !== -1)
  // A sent line replaces the stored one whole; fields that it lacks aren't taken over from before.
  const lines = [...unnamed, ...changed.map((each) => ({ ...each, id: each.id || ++lastLine }))]
  // Later spreads win: first blanks, then what was sent, then the sums worked out from the lines,
  // so sums that were sent don't count against them.
  const made = {
    ...blankInvoice(),
    ...coded(fields),
    img: pictureAt(img) && img,
    invoiceDetailList: lines,
    ...sumsOf(lines),
  }
  const fault = firstFault(faultsInInvoice(made))
  if (fault) throw new Refusal(fault)
  // Amounts of 100 and 13 need a taxedAmount of 113. The check covers unnamed lines too, and
  // passes over a taxedAmount that isTyped turns down.
  const isOff = ({ amount, taxPrice, taxedAmount }: InvoiceLine) =>
    isTyped(taxedAmount) && Number(taxedAmount) !== accAdd(amount, taxPrice)
  if (lines.some(isOff)) throw new Refusal('含税金额应为不含税金额与税额之和')
  const isSame = ({ num, code }: Invoice) => num === made.num && code === made.code
  // The invoice being changed is left out by identity, so known must hold the stored record
  // itself; a copy would be refused as a duplicate of its own original.
  if (invoices.find((each) => isSame(each) && !known.includes(each))) throw new Refusal(`发票号码${made.num}已存在`)
  return made
}

answer(
  api.invoiceList,
  (sent) => {
    const found = invoices
      .all(({ createTime }) => isWithin(createTime, sent.createTimeStart, sent.createTimeEnd))
      .filter(({ invoiceTime }) => isWithin(invoiceTime, sent.invoiceTimeStart, sent.invoiceTimeEnd))
      .filter(carrying(sent, 'invoiceStatus', 'type', 'useableStatus'))
      .filter(containing(sent, 'num'))
    return pageOf(found, sent).map((each) => ({ ...each, img: pictureAt(each.img) }))
  },
  right,
)

answer(
  api.invoiceAdd,
  (sent) => {
    invoices.add({ ...typed(sent), verificationMessage: '', createTime: now() })
  },
  right,
)

answer(
  api.invoiceUpdate,
  ({ id, ...sent }) => {
    const known = invoices.get(id)
    const made = typed(sent, [known])
    // Has to be compared before the assign, which makes known equal to made. If one of the four
    // differs, the earlier verification no longer fits and its message is emptied; otherwise false
    // adds nothing to the assign.
    const isSame = (['num', 'code', 'invoiceTime', 'taxedAmount'] as const).every((name) => made[name] === known[name])
    Object.assign(known, made, !isSame && { verificationMessage: '' })
  },
  right,
)

answer(api.invoiceDelete, ({ id }) => invoices.remove(id), 'invoiceDelete')

// Only the form of the number is looked at: exactly 20 digits pass, while 19 digits or a letter
// among them don't.
answer(
  api.invoiceVerification,
  ({ ids }) =>
    invoices
      .named(ids)
      .forEach((each) => (each.verificationMessage = /^\d{20}$/.test(each.num) ? '查验一致' : '发票号码格式有误')),
  'invoiceVerification',
)

/** The demonstration reads the picture's file name: 2544….jpg is the invoice with this number, 模糊.jpg can't be read. */
answer(
  api.invoiceIdentify,
  ({ file }) => {
    const name = (file as unknown as File).name.replace(/\.\w+$/, '')
    if (name.includes('模糊')) throw new Refusal('发票识别失败')
    // Nothing is stored yet. The lines go out as JSON text, the form in which typed parses them,
    // and without ids, so that typed gives them new ones if they are sent back.
    const reading: ReadInvoice = {
      id: '',
      num: name,
      type: 9,
      invoiceStatus: 0,
      invoiceTime: day(-2),
      buyerName: '名称:锦去服饰有限公司',
      sellerName: '名称:方顺辅料商行',
      invoiceDetailList: JSON.stringify([line(0, '树脂纽扣', '个', 1000, 0.15)].map(({ id: _new, ...each }) => each)),
    }
    return reading
  },
  right,
)
