// Pieces that went missing. Noting them moves no stock: a count does that.
import type { Id } from '../codes/scannedCode'
import { faultsInLines, type Faults } from '../faults'
import { isSameCode, optionTable, type Code } from '../options'
import type { StateLabel } from '../states'

export interface LostItem {
  id: number
  /** A code of `lostGoods`. */
  type: string
  /** Where they went missing: a code of `lostLinks`. */
  link: string
  /** The purchase order's number. */
  orderId: string
  categoryNum: string
  /** The delivery that was being received or inspected. */
  deliveryFlowId?: number
  reason: string
  result: string
  dutyUserId: number | ''
  dutyFactoryId: number | ''
  followUserId: number | ''
  followStatus: string
  followEndTime: string
  compensationAmount: string
  lines: LostSku[]
  /** A code of `lostStates`. */
  status: string
  createUserName: string
  createTime: string
}

export interface LostSku {
  skuId: number
  quantity: number
}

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

export const blankLostItem = (): TypedLostItem => ({
  type: '1',
  link: '1',
  orderId: '',
  categoryNum: '',
  reason: '',
  result: '',
  dutyUserId: '',
  dutyFactoryId: '',
  followUserId: '',
  followStatus: '0',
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
}: TypedLostItem): Faults {
  const isByStyle = isSameCode(link, '2') && !deliveryFlowId
  return {
    link: !link && '请选择环节',
    orderId: !isByStyle && !orderId && '请输入采购单号',
    categoryNum: isByStyle && !categoryNum && '请输入款式编号',
    ...faultsInLines(lines, ({ skuId, quantity }) => ({
      skuId: !skuId && '请选择sku',
      quantity: String(quantity) === '' && '请输入数量',
    })),
    reason: !reason && '请选择丢件原因',
  }
}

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
  followStatus: '',
  followEndTimeStart: '',
  followEndTimeEnd: '',
  status: '',
  type: '',
  createTimeStart: '',
  createTimeEnd: '',
}

export type LostItemFilter = typeof anyLostItem

export const lostGoods = optionTable([
  { value: '1', label: '大货' },
  { value: '2', label: '样衣' },
  { value: '3', label: '产前版' },
])

export const lostLinks = optionTable([
  { value: '1', label: '尾部' },
  { value: '2', label: '仓库' },
  { value: '3', label: '加工厂' },
])

const everywhere = '1,2,3'

/** With the links that each applies to. */
export const lostReasons = optionTable([
  { value: '1', label: '预约错误（多约、混码、少数）', links: '1' },
  { value: '2', label: '大货丢失', links: '1' },
  { value: '3', label: '大货在尾部找不到', links: '1' },
  { value: '4', label: '挂错吊牌', links: '1' },
  { value: '6', label: '入库问题（入多、少）', links: '2' },
  { value: '7', label: '拣货问题（拣多、少，导致库位少货）', links: '2' },
  { value: '8', label: '发错货（多发、错发）', links: '2' },
  { value: '9', label: '无物流揽收信息', links: '2' },
  { value: '10', label: '物流掉件', links: '2' },
  { value: '11', label: '客户退错件', links: '2' },
  { value: '12', label: '拆包问题（未收全衣服、掉垃圾桶）', links: '2' },
  { value: '13', label: '工厂做坏', links: '3' },
  { value: '14', label: '工厂丢失', links: '3' },
  { value: '15', label: '工厂拼不起来', links: '3' },
  { value: '5', label: '其他原因', links: everywhere },
])

export const lostResults = optionTable([
  { value: '1', label: '按销售价*0.8赔偿', links: '1,2' },
  { value: '3', label: '不结算加工费', links: '3' },
  { value: '4', label: '不结算加工费+扣面辅料成本', links: '3' },
  { value: '2', label: '其他', links: everywhere },
])

export const followStatus = optionTable([
  { value: '0', label: '未跟进' },
  { value: '1', label: '已跟进' },
  { value: '2', label: '已解决' },
  { value: '3', label: '暂时解决不了' },
  { value: '4', label: '解决不了' },
])

export const lostStates: Record<string, StateLabel> = {
  1: ['待处理', 'attention'],
  2: ['已处理', 'running'],
  3: ['已完成', 'done'],
}

/** The reasons or results that apply to some links. */
export const fittingLinks = <Row extends { links: string }>(rows: Row[], links: Code[]) =>
  rows.filter((row) => row.links.split(',').some((link) => links.some((each) => isSameCode(each, link))))
