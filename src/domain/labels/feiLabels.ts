// The label that goes with a cut bundle.
import { feiTicketCode } from '../codes/garmentCodes'
import type { LabelledTicket } from '../production/feiTicket'
import type { ProductionOrder } from '../production/order'
import { jpPrinter, type Measure } from './jpPrinter'

/** In millimetres, but for the offsets of what is printed, which are in dots. */
export interface FeiLabelForm {
  left: Measure
  top: Measure
  width: Measure
  height: Measure
}

export const feiLabelForm: FeiLabelForm = { left: 10, top: 0, width: 40, height: 82 }

type LabelledOrder = Pick<ProductionOrder, 'name' | 'categoryNum' | 'orderId' | 'deliveryDate'>

/** What stands below the code, line by line; two texts stand side by side. */
export const feiLabelLines = (order: LabelledOrder, ticket: LabelledTicket) =>
  [
    [['款式名称', order.name]],
    [['款式编号', order.categoryNum]],
    [['订单编号', order.orderId]],
    [['交货日期', order.deliveryDate]],
    [['颜色', ticket.color]],
    [
      ['床次', ticket.bed],
      ['尺码', ticket.size],
    ],
    [
      ['扎号', ticket.number],
      ['件数', ticket.quantity],
    ],
    [
      ['总量', ticket.totalQuantity],
      ['扎数', ticket.totalNumber],
    ],
  ].map((texts) => texts.map(([label, value]) => `${label}:${value ?? ''}`))

export function feiLabelJob(order: LabelledOrder, tickets: readonly LabelledTicket[], form: FeiLabelForm) {
  const [left, top] = [Number(form.left), Number(form.top)]
  const job = jpPrinter.createNew()
  job.init()
  job.setSize(form.width, form.height)
  for (const ticket of tickets) {
    job.setCls()
    job.setQR(left + 40, 20, 'L', 8, 'A', feiTicketCode(ticket.num))
    feiLabelLines(order, ticket).forEach((texts, line) =>
      texts.forEach((text, place) => job.setText(left + 150 * place, top + 210 + 30 * line, 'TSS24.BF2', 1, 1, text)),
    )
    job.setPagePrint()
  }
  return job
}
