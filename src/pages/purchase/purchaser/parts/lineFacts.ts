// What a buyer reads of a purchase line at a glance.
import type { Fact } from '@/components/records/factList.vue'
import { stateFact } from '@/components/records/stateFact'
import { stateLabel, type StateLabel } from '@/domain/states'
import { partTypeFun } from '@/domain/styles/options'
import { arrivalStatuses } from '@/domain/warehouse/purchases/boughtLine'
import { isFromStock, orderedPieces } from '@/domain/warehouse/purchases/boughtYield'
import { lineStatuses } from '@/domain/warehouse/purchases/purchaseOrder'
import type { ShownLine } from './useBoughtLines'

/**
 * Labels for how much has come into stock. Object keys are text, so a status finds its label
 * whether it arrives as 1 or "1".
 */
const arrivals: Record<string, StateLabel> = {
  [arrivalStatuses.nothing]: stateLabel('未入库'),
  [arrivalStatuses.part]: stateLabel('部分入库'),
  [arrivalStatuses.all]: stateLabel('全部入库'),
  [arrivalStatuses.finished]: stateLabel('完成入库'),
}
/**
 * How far the order of a line has got, looked up in the same way by detailStatus.
 */
const progress: Record<string, StateLabel> = {
  [lineStatuses.toReport]: stateLabel('待报单'),
  [lineStatuses.reported]: stateLabel('已报单'),
  [lineStatuses.billed]: stateLabel('已开单'),
  [lineStatuses.finished]: stateLabel('已完成'),
}
/**
 * A line without a checkStatus is read as 0 and so counts as 未检验.
 */
const inspection: Record<string, StateLabel> = { 0: stateLabel('未检验'), 1: stateLabel('已检验') }

/**
 * The order here is the order of the facts. Lines for orders show the garments and the state of
 * cutting, others the supplier instead. Sizes are joined to one text: M with 20 and L with 10 give
 * M(20)、L(10). Material from stock has nothing to come in, so its entryStatus is passed over and
 * 无需入库 is shown.
 */
export const factsOf = (line: ShownLine, forOrders: boolean): Fact[] => [
  ['部位', line.part],
  ['物料类型', partTypeFun(line.majorType)],
  ...((forOrders
    ? [
        ['款式编号', line.categoryNum],
        ['下单颜色', line.color],
        ['下单尺寸', (line.sizeList || []).map(({ size, skuNum }) => `${size}(${skuNum})`).join('、'), 'long'],
        ['颜色总数', orderedPieces(line)],
      ]
    : [['供应商', line.supplierName]]) as Fact[]),
  isFromStock(line) ? ['入库状态', '无需入库', 'refused'] : stateFact('入库状态', arrivals[line.entryStatus || 0]),
  stateFact('明细状态', progress[line.detailStatus || 0]),
  stateFact('检验状态', inspection[line.checkStatus || 0]),
  ...(forOrders
    ? [stateFact('大货布状态', Number(line.massProductionStatus) === 1 ? stateLabel('已剪') : stateLabel('未剪'))]
    : []),
]
