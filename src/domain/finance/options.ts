import { optionRows } from '../options'

/** What a finance bill pays for. */
export const businessTypeFun = optionRows([
  { value: 0, label: '采购费' },
  { value: 2, label: '采购工艺费' },
  { value: 4, label: '生产加工费' },
  { value: 7, label: '生产工艺费' },
  { value: 5, label: '报销申请' },
  { value: 6, label: '付款申请' },
  { value: 8, label: '临时工资结算' },
])

/** The same as approvals and wage forms word it; some labels end in a blank that sets off what follows. */
export const getBusinessType = optionRows([
  { value: 0, label: '采购费' },
  { value: 2, label: '采购工艺费' },
  { value: 3, label: '采购回货费' },
  { value: 4, label: '生产加工费 ' },
  { value: 5, label: '报销申请 ' },
  { value: 6, label: '付款申请 ' },
  { value: 7, label: '生产工艺费 ' },
  { value: 8, label: '工资结算申请 ' },
])
