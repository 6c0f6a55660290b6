// How pieces that are to be done again are found, and what every list tells of them.
import { sumBy } from '@/domain/arithmetic'
import type {
  ConfirmedReworkQuery,
  FoundReworkLine,
  FoundReworkQuery,
  SkuPieces,
} from '@/domain/deliveries/defects/returnNote'
import { numbered } from '../../records'
import type { Sent } from '../../server'
import { skus } from '../../styles/styles'
import { deliveries, lineOf, orderOf } from '../deliveries'
import { goodsOf } from '../lists'
import { returnable, type FaultLine } from './faults'

export const goodsOfLine = ({ flowId }: FaultLine) => goodsOf(orderOf(deliveries.get(flowId)))

/**
 * The quantity is what can still be confirmed of the line, not all that was found. The delivery
 * must have a line for the same SKU, as its id is read without a check.
 */
export function asRework(line: FaultLine): FoundReworkLine {
  const { id, flowId, skuId, createTime } = line
  return {
    reworkInferiorId: id,
    deliveryId: lineOf(flowId, skuId)!.id,
    flowId,
    deliveryNum: numbered('SH', flowId),
    orderId: goodsOfLine(line).orderId,
    skuId,
    quantity: returnable(line),
    createTime,
  }
}

export type Query = Partial<Sent<FoundReworkQuery & ConfirmedReworkQuery>>

/** Codes come as texts, and as numbers inside a JSON text. */
export const isAsked = (asked: string | undefined, code: number) => !asked || Number(asked) === code

/**
 * Takes the query first, so that one test can run over many lines. All criteria must hold, but an
 * empty one holds for any line: ids pass through isAsked, and every text includes ''. Texts match
 * in part, so the categoryNum "A1" also finds "XA12".
 */
export const fits =
  ({ factoryId, skuId, deliveryFlowId, orderId = '', categoryNum = '', deliveryNum = '' }: Query) =>
  (line: FaultLine) => {
    const goods = goodsOfLine(line)
    return (
      isAsked(factoryId, goods.factoryId) &&
      isAsked(skuId, line.skuId) &&
      isAsked(deliveryFlowId, line.flowId) &&
      goods.orderId.includes(orderId) &&
      goods.categoryNum.includes(categoryNum) &&
      numbered('SH', line.flowId).includes(deliveryNum)
    )
  }

/**
 * SKUs keep the order in which they first appear: 7 with 3 pieces, 9 with 1 and 7 with 4 become 7
 * with 7 and 9 with 1. Other fields of the rows are dropped.
 */
export function bySku(rows: { skuId: number; quantity: number }[]): SkuPieces[] {
  return [...new Set(rows.map(({ skuId }) => skuId))].map((skuId) => ({
    skuId,
    code: skus.get(skuId).code,
    quantity: sumBy(
      rows.filter((row) => row.skuId === skuId),
      'quantity',
    ),
  }))
}
