// The label that goes with a cut bundle.
import { feiTicketCode } from '../codes/garmentCodes'
import type { LabelledTicket } from '../production/feiTicket'
import type { ProductionOrder } from '../production/order'
import { labelJob, type LabelPaper } from './labelWriter'

export const feiLabelForm: LabelPaper = { left: 10, top: 0, width: 40, height: 82 }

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

/** The offset from the top moves the texts only. */
export const feiLabelJob = (order: LabelledOrder, tickets: readonly LabelledTicket[], form: LabelPaper) =>
  labelJob(
    form,
    tickets.map((ticket) => (label) => {
      label.code(feiTicketCode(ticket.num), { indent: 40, codeHeight: 190 })
      label.skip(Number(form.top))
      feiLabelLines(order, ticket).forEach((texts) => label.row(texts))
    }),
    { left: form.left, plain: true },
  )
