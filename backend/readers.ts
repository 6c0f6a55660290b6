// By which functions and buttons people come to what several actions tell them.

/** Out orders for fabrics, packaging and garments. */
export const issuesGoods = ['majorsOut', 'materielCheckout', 'productCheckout'] as const

/** What lies where, and what is moved from there. */
export const looksForGoods = [
  'goodsStockListDepots',
  'goodsMoveStock',
  'majorOffShelf',
  'materialOffShelf',
  'productOffShelf',
] as const

/** Goods that come into the stock without a purchase. */
export const takesOtherStock = ['otherStockAddBag', 'otherStockAddMajor', 'otherStockAddProduct'] as const

/** The last steps of a garment, and what is checked on the way. */
export const finishesGoods = ['tailTask', 'qualityTailTask', 'qualityTask', 'packCheck'] as const

export const filesProblems = ['problemAdd', 'problemEntry', 'problemUpdate'] as const

export const asksForMoney = ['reimbursementApply', 'paymentApply', 'generateReimbursementApply'] as const
