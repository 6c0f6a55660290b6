// Pieces that went missing. Noting them moves no stock: a count does that.
import { faultsInLines, type Faults } from '../faults'
import type { Id } from '../id'
import { faultInNumber, isAmount, isPositiveWhole, isTyped } from '../numberRules'
import { isSameCode, optionTable, type Choice, type Code, type CodeOf } from '../options'
import { stateLabel, type StateLabel } from '../states'

/**
 * A new form starts with bulk.
 */
export const lostKinds = { bulk: 1, sample: 2, preProduction: 3 } as const

/** Where pieces go missing. */
export const lostPlaces = { finishing: 1, warehouse: 2, factory: 3 } as const

export const lostStatuses = { open: 1, handled: 2, done: 3 } as const

/**
 * The code of `open` is 0, which is falsy: a plain truth test would take it for no choice. The
 * filter therefore marks no choice by an empty string.
 */
export const followStatuses = { open: 0, followed: 1, solved: 2, stuck: 3, unsolvable: 4 } as const

export interface LostItem {
  id: number
  /** One of `lostKinds`. */
  type: number
  /** One of `lostPlaces`. */
  link: number
  /** The purchase order's number. */
  orderId: string
  categoryNum: string
  /** The delivery that was being received or inspected. */
  deliveryFlowId?: number
  reason: string
  result: string
  /**
   * Here and in the two ids below, an empty string stands for nobody, not 0 or undefined.
   */
  dutyUserId: number | ''
  dutyFactoryId: number | ''
  followUserId: number | ''
  followStatus: number
  followEndTime: string
  compensationAmount: string
  lines: LostSku[]
  status: CodeOf<typeof lostStatuses>
  createUserName: string
  createTime: string
}

export interface LostSku {
  skuId: number
  quantity: number
}

/**
 * A row of the list. It has names beside the ids, and its SKU lines stand in `detailList`, with
 * their codes, instead of in `lines`.
 */
export interface ListedLostItem extends Omit<LostItem, 'lines' | 'deliveryFlowId'> {
  deliveryNum: string
  dutyUserName: string
  dutyFactoryName: string
  followUserName: string
  totalQuantity: number
  detailList: (LostSku & { skuCode: string })[]
  /** The first entry holds the pictures. */
  imgList?: (string | string[])[]
}

/**
 * The flat shape of a registration: its SKU lines are packed into `details` as text, with
 * `totalQuantity` beside them. The form's type leaves both out and has editable lines, so turning
 * a form into these fields means supplying the two.
 */
export interface LostItemFields {
  type: Id
  link: Id
  orderId: string
  categoryNum: string
  deliveryFlowId?: Id
  reason: Id
  result: Id
  dutyUserId: Id
  dutyFactoryId: Id
  followUserId: Id
  followStatus: Id
  followEndTime: string
  compensationAmount: Id
  totalQuantity: number
  /** JSON: a list of `LostSku`. */
  details: string
}

/** As the form holds it. */
export type TypedLostItem = Omit<LostItemFields, 'totalQuantity' | 'details'> & { lines: { skuId: Id; quantity: Id }[] }

/**
 * Called anew for each form, so that no two share the object or its list of lines. The one empty
 * line counts as lacking its SKU and quantity until it is filled in or removed.
 */
export const blankLostItem = (): TypedLostItem => ({
  type: lostKinds.bulk,
  link: lostPlaces.finishing,
  orderId: '',
  categoryNum: '',
  reason: '',
  result: '',
  dutyUserId: '',
  dutyFactoryId: '',
  followUserId: '',
  followStatus: followStatuses.open,
  followEndTime: '',
  compensationAmount: '',
  lines: [{ skuId: '', quantity: '' }],
})

/** What the form still lacks. The warehouse knows its goods by their style, all others by the purchase. */
export function missingInLostItem({
  link,
  orderId,
  categoryNum,
  deliveryFlowId,
  reason,
  lines,
  compensationAmount,
}: TypedLostItem): Faults {
  // A delivery ties the goods to a purchase even in the warehouse. Link "2" alone asks for the
  // style, but link "2" with delivery 2001 asks for the purchase number. The link may be text or a
  // number.
  const isByStyle = isSameCode(link, lostPlaces.warehouse) && !deliveryFlowId
  // A field without a fault holds false or undefined, otherwise its message. Just one of `orderId`
  // and `categoryNum` is required at a time. An empty list of lines raises no fault, while a line
  // that exists needs both its SKU and its quantity.
  return {
    link: !link && '请选择环节',
    orderId: !isByStyle && !orderId && '请输入采购单号',
    categoryNum: isByStyle && !categoryNum && '请输入款式编号',
    ...faultsInLines(lines, ({ skuId, quantity }) => ({
      skuId: !skuId && '请选择sku',
      quantity: !isPositiveWhole(quantity) && '请输入数量',
    })),
    reason: !reason && '请选择丢件原因',
    compensationAmount: faultInCompensation(compensationAmount),
  }
}

/**
 * The compensation is optional: an untyped amount passes, and a typed one has to be a valid
 * amount. This constant stands below the function that uses it, which works because it is read
 * when that function is called, not while the module loads.
 */
export const faultInCompensation = (amount: Id) =>
  isTyped(amount) ? faultInNumber(isAmount, amount, '赔偿金额') : undefined

/** Empty fields let everything through; those of several codes are joined by ",". */
export const anyLostItem = {
  orderId: '',
  categoryNum: '',
  deliveryNum: '',
  link: '',
  reason: '',
  result: '',
  dutyUserIds: '',
  dutyFactoryId: '',
  followUserId: '',
  followStatus: '' as Choice,
  followEndTimeStart: '',
  followEndTimeEnd: '',
  status: '' as Choice,
  type: '' as Choice,
  createTimeStart: '',
  createTimeEnd: '',
}

/**
 * Derived from the empty filter, so a field added there joins the type. The casts to `Choice`
 * there keep code fields from being typed as plain strings.
 */
export type LostItemFilter = typeof anyLostItem

export const lostGoods = optionTable([
  { value: lostKinds.bulk, label: '大货' },
  { value: lostKinds.sample, label: '样衣' },
  { value: lostKinds.preProduction, label: '产前版' },
])

export const lostLinks = optionTable([
  { value: lostPlaces.finishing, label: '尾部' },
  { value: lostPlaces.warehouse, label: '仓库' },
  { value: lostPlaces.factory, label: '加工厂' },
])

/**
 * These two constants must stay above the tables of reasons and results, which read them while the
 * module loads.
 */
const { finishing, warehouse, factory } = lostPlaces
/**
 * Taken from `lostPlaces`, so a new place gets the rows for everywhere by itself. The other rows
 * name their places and would have to be extended by hand.
 */
const everywhere = Object.values(lostPlaces)

/** With the links that each applies to. */
export const lostReasons = optionTable([
  { value: 1, label: '预约错误（多约、混码、少数）', links: [finishing] },
  { value: 2, label: '大货丢失', links: [finishing] },
  { value: 3, label: '大货在尾部找不到', links: [finishing] },
  { value: 4, label: '挂错吊牌', links: [finishing] },
  { value: 6, label: '入库问题（入多、少）', links: [warehouse] },
  { value: 7, label: '拣货问题（拣多、少，导致库位少货）', links: [warehouse] },
  { value: 8, label: '发错货（多发、错发）', links: [warehouse] },
  { value: 9, label: '无物流揽收信息', links: [warehouse] },
  { value: 10, label: '物流掉件', links: [warehouse] },
  { value: 11, label: '客户退错件', links: [warehouse] },
  { value: 12, label: '拆包问题（未收全衣服、掉垃圾桶）', links: [warehouse] },
  { value: 13, label: '工厂做坏', links: [factory] },
  { value: 14, label: '工厂丢失', links: [factory] },
  { value: 15, label: '工厂拼不起来', links: [factory] },
  { value: 5, label: '其他原因', links: everywhere },
])

/**
 * The rows carry links like those of the reasons, so `fittingLinks` can narrow them too: the
 * factory leaves codes 3, 4 and 2, the warehouse 1 and 2. Rows keep their written order, not that
 * of their codes, which is why 其他 stands last.
 */
export const lostResults = optionTable([
  { value: 1, label: '按销售价*0.8赔偿', links: [finishing, warehouse] },
  { value: 3, label: '不结算加工费', links: [factory] },
  { value: 4, label: '不结算加工费+扣面辅料成本', links: [factory] },
  { value: 2, label: '其他', links: everywhere },
])

export const followStatus = optionTable([
  { value: followStatuses.open, label: '未跟进' },
  { value: followStatuses.followed, label: '已跟进' },
  { value: followStatuses.solved, label: '已解决' },
  { value: followStatuses.stuck, label: '暂时解决不了' },
  { value: followStatuses.unsolvable, label: '解决不了' },
])

/**
 * Keyed by the status type, so a status added to `lostStatuses` needs its label here before this
 * compiles.
 */
export const lostStates: Record<LostItem['status'], StateLabel> = {
  [lostStatuses.open]: stateLabel('待处理'),
  [lostStatuses.handled]: stateLabel('已处理'),
  [lostStatuses.done]: stateLabel('已完成'),
}

/** The reasons or results that apply to some links. */
export const fittingLinks = <Row extends { links: number[] }>(rows: Row[], links: Code[]) =>
  rows.filter((row) => row.links.some((link) => links.some((each) => isSameCode(each, link))))
