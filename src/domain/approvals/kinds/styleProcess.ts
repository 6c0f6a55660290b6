// Applications about styles that are ordered: a problem with some of their SKUs, or an order that is cancelled for now.
import { sumBy } from '../../arithmetic'
import { faultsInLines, type Faults } from '../../faults'
import { faultInNumber, isTyped, isWhole } from '../../numberRules'
import { optionTable, type Choice } from '../../options'
import { stateLabel } from '../../states'
import { applicationStatus, processStatuses, type FiledApplication, type ProcessStates } from '../application'

/** What such an application is about. A cancellation has none. */
export const applicationBusinesses = optionTable([
  { value: 1, label: '临时取消/重新下单' },
  { value: 2, label: '客服反馈批量性大货问题' },
  { value: 3, label: '待下单风险问题审批' },
])

/**
 * Keyed by the codes of `applicationBusinesses`. `reasonsOf` splits each text at the plain comma,
 * so a reason must not contain one; variants inside a reason are parted by "/". Since the text is
 * also the value, rewording a reason means that applications stored with the old wording match no
 * option.
 */
const reasons: Record<string, string> = {
  1: '掉色,起球,掉毛,纰裂,污渍,手感偏硬/偏软,克重问题,厚薄度问题,纱结/横竖条/印痕/色纱,色差/缸差/锻差,大货样跟样板不一致,不能开票,恢复下单,成分变更,工厂货期问题,工厂品质问题,工厂暂停合作,布行没货',
  2: '尺寸长/短了,做工不好,针孔,扣子问题（错/掉/坏）,拉链问题,工艺问题,色差,污渍,掉色/串色,吊牌/洗水唛错/漏,包装问题,多/少配件,烫工问题,烂洞,其他',
  3: '布料风险,工艺问题,掉色/串色,掉毛/浮毛,起球,其他',
}

/** The reasons that a business offers; they are kept as their text. */
export const reasonsOf = (business: Choice) =>
  (reasons[business]?.split(',') ?? []).map((value) => ({ value, label: value }))

/**
 * The two labels stand after the spread because later keys win: placed before it, they would give
 * way to whatever `processStatuses` holds for the same codes.
 */
export const styleProcessStates: ProcessStates = {
  ...processStatuses,
  [applicationStatus.approved]: stateLabel('已通过'),
  [applicationStatus.refused]: stateLabel('不通过'),
}
export const cancellationStates: ProcessStates = { ...processStatuses, [applicationStatus.revoked]: stateLabel('撤销') }

/**
 * Style and order are repeated on every line of a SKU, which lets `linesByStyle` take them from
 * the first line of a group.
 */
export interface StyleProcessLine {
  categoryId: number
  categoryNum: string
  brand: string
  purchaseCode: string
  purchaseOrderId: number | ''
  skuId: number | ''
  skuCode: string
  color: string
  quantity: number | string
  designer: string
}

export interface StyleProcess extends FiledApplication {
  /** A code of `applicationBusinesses`. */
  businessType: Choice
  /** The reason. */
  belongTitle: string
  /** Of its first line. */
  purchaseCode: string
  categoryNum: string
  brand: string
  /** All pieces. */
  quantity: number
  /**
   * A flat list; `blocksIn` turns it into the nested blocks that the form edits.
   */
  detailList: StyleProcessLine[]
}

export const anyStyleProcess = { purchaseCode: '', categoryNum: '', skuCode: '', brandId: '', belongTitle: '' }

/** Its lines by style and order, in the order in which these come first. */
export function linesByStyle(lines: readonly StyleProcessLine[] = []) {
  // A Map keeps the order in which keys are first set, so lines of styles A, B, A give two groups,
  // A with two lines and then B.
  const groups = new Map<string, StyleProcessLine[]>()
  for (const line of lines) {
    // Both parts are needed: the same style in two purchase orders makes two groups.
    const key = `${line.categoryNum} ${line.purchaseCode}`
    groups.set(key, [...(groups.get(key) ?? []), line])
  }
  // No group is empty, as each is created with a line, so `own[0]` exists. Its SKU and quantity
  // come along in the spread but speak for the first line alone; use `lines` for the whole group.
  return [...groups.values()].map((own) => ({ ...own[0], lines: own }))
}

export const piecesIn = (lines: readonly { quantity: number | string }[] = []) => sumBy(lines, 'quantity')

/**
 * A spread copies just the outer level, and `detail` would still be the array held here. Give a
 * copy its own `detail` before changing rows in it.
 */
export const blankStyleBlock = {
  categoryId: '' as number | '',
  categoryNum: '',
  purchaseOrderId: '' as number | '',
  purchaseCode: '',
  brand: '',
  designer: '',
  detail: [{ skuId: '' as number | '', skuCode: '', quantity: '' as number | string }],
}

export type StyleBlock = typeof blankStyleBlock

export interface TypedStyleProcess {
  businessType: Choice
  belongTitle: string
  blocks: StyleBlock[]
}

/**
 * Turns stored lines back into what the form holds, one block for each pair of style and order.
 * Without lines there are no blocks, which `faultsInStyleProcess` then reports.
 */
export const blocksIn = (lines?: readonly StyleProcessLine[]): StyleBlock[] =>
  linesByStyle(lines).map(
    ({ categoryId, categoryNum, purchaseOrderId, purchaseCode, brand, designer, lines: own }) => ({
      categoryId,
      categoryNum,
      purchaseOrderId,
      purchaseCode,
      brand,
      designer,
      detail: own.map(({ skuId, skuCode, quantity }) => ({ skuId, skuCode, quantity })),
    }),
  )

/**
 * Styles are checked block by block under keys such as "categoryId 0", whereas all quantities
 * share one key that holds the first fault among them. An empty quantity is let through by
 * `isTyped`; "12x" is not.
 */
export const faultsInStyleProcess = ({ businessType, belongTitle, blocks }: TypedStyleProcess): Faults => ({
  businessType: !isTyped(businessType) && '请选择申请业务',
  belongTitle: !belongTitle && '请输入申请原因',
  blocks: !blocks.length && '请添加表格数据',
  ...Object.fromEntries(
    blocks.map(({ categoryId }, place) => [`categoryId ${place}`, !categoryId && '请选择款式编号']),
  ),
  quantity: blocks
    .flatMap(({ detail }) => detail)
    .map(({ quantity }) => isTyped(quantity) && faultInNumber(isWhole, quantity, '数量'))
    .find(Boolean),
})

/** A SKU of the order that is cancelled. */
export interface CancelledLine {
  color: string
  id: number | ''
  /** The pieces that were ordered of it. */
  quantity: number | ''
}

export const blankOrder = {
  purchaseOrderId: '' as number | '',
  orderId: '',
  categoryId: '' as number | '',
  categoryNum: '',
  brand: '',
}

export interface TypedCancellation {
  order: typeof blankOrder
  belongTitle: string
  lines: CancelledLine[]
}

/**
 * A line finds itself in the count, so a repeat means more than 1: with the ids 1, 2, 1 the first
 * and third lines are at fault. Empty ids are sorted out beforehand, so two blank lines ask for a
 * SKU instead of being called repeats. The reason is not looked at and may stay empty.
 */
export const faultsInCancellation = ({ order, lines }: TypedCancellation): Faults => ({
  order: !order.purchaseOrderId && '请选择采购单号',
  lines: !lines.length && '请添加表格数据',
  ...faultsInLines(lines, ({ id }) => ({
    id: id ? lines.filter((line) => line.id === id).length > 1 && '该sku已添加' : '请选择sku编码',
  })),
})

/** With the colours that have none, where these are given. */
export const piecesByColour = (
  lines: readonly { color: string; quantity: number | string }[] = [],
  colours: readonly string[] = [],
) =>
  [...new Set([...colours, ...lines.map(({ color }) => color)])].map(
    (colour) => [colour, `${piecesIn(lines.filter(({ color }) => color === colour))}件`] as const,
  )
