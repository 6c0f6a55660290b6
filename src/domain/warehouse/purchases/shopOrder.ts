// How a purchase order stands in the shop system outside.

export const shopStates: Record<string, string> = {
  Creating: '草拟',
  WaitConfirm: '待审核',
  Confirmed: '已确认',
  Finished: '已完成',
  Cancelled: '已作废',
}

/** What can be asked of it there, and how the order stands then. */
export const shopChanges = [
  { value: 1, label: '审核生效', gives: 'Confirmed' },
  { value: 2, label: '变更修改', gives: 'WaitConfirm' },
  { value: 3, label: '作废', gives: 'Cancelled' },
  { value: 4, label: '完成', gives: 'Finished' },
  { value: 5, label: '取消已完成', gives: 'Confirmed' },
] as const

export type ShopChange = (typeof shopChanges)[number]['value']
