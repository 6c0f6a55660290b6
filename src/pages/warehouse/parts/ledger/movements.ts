// How the movements of a stock are told, wherever they are listed.
import type { Fact } from '@/components/records/factList.vue'
import { inOutStorageTypeFun, type LedgerEntry } from '@/domain/warehouse/ledger'
import { idChangeStr } from '@/utils/lists'

/** Lists tell more or less of it, and some call the same thing differently. */
export type ToldMovement = Pick<LedgerEntry, 'type' | 'number' | 'createTime'> & Partial<LedgerEntry>

const types = inOutStorageTypeFun()

export const businessOf = ({ type }: ToldMovement) => idChangeStr(types, type, 'value', 'label')

export const signed = (change: number) => (change > 0 ? `+${change}` : String(change || 0))

export const changeOf = ({ number, shelvesNumber }: ToldMovement) => shelvesNumber || number

const isComing = (movement: ToldMovement) => changeOf(movement) > 0

export const factsOf = (movement: ToldMovement): Fact[] => [
  ['操作人', movement.userName ?? movement.createUserName],
  ['操作时间', movement.createTime, 'long'],
  ['入库单号', movement.entryBillNum],
  ['交货单号', movement.deliveryNum],
  ['采购单号', movement.orderId],
  ['款式编号', movement.categoryNum],
  ['出库单号', movement.outOrderNum ?? movement.outNum],
  [isComing(movement) ? '入库仓库' : '仓库', movement.depotName],
  [isComing(movement) ? '上架仓位' : '仓位', movement.depotDetailName],
  ['操作说明', movement.opeDesc, 'long'],
]
