// The factories that work for the company.
import {
  cutting,
  factorySwitch,
  untoldFactory,
  workshop,
  type Factory,
  type FirstAccount,
} from '@/domain/partners/factory'
import { factoryWork, invoices, settled } from '@/domain/partners/options'
import { enabling } from '@/domain/states'
import { tenants } from '../people/accounts'
import { departments } from '../people/departments'
import type { Caller } from '../people/sessions'
import { Records } from '../records'
import { day } from '../time'

/**
 * A factory as it is stored: its name is kept as `name`, and the fields of the first account are
 * not part of it.
 */
export type KeptFactory = Omit<Factory, 'factoryName' | keyof FirstAccount>

/** The company itself, as its own workshop's `factoryId`. */
export const company = 1

/**
 * Builds a factory in three layers, where the later wins: the blank one, the defaults named here,
 * and then `more`. So a caller states only what differs, and a factory is switched on with its
 * three other switches off unless told otherwise. The record's own `id` is not set here.
 */
export function newFactory(factoryId: number, name: string, more: Partial<KeptFactory> = {}): Omit<KeptFactory, 'id'> {
  return {
    ...untoldFactory,
    factoryId,
    name,
    isEnable: enabling.on,
    type: workshop.other,
    cutType: cutting.none,
    outExamineStatus: factorySwitch.off,
    autoDistribut: factorySwitch.off,
    outBatchDataStatus: factorySwitch.off,
    cooperationAmount: '',
    grade: '',
    rate: '',
    classId: '',
    createTime: `${day(-200)} 09:00:00`,
    ...more,
  }
}

/**
 * Meant to be spread into `more`, where it overrides the three switches that `newFactory` turns
 * off.
 */
const switchedOn = {
  outExamineStatus: factorySwitch.on,
  autoDistribut: factorySwitch.on,
  outBatchDataStatus: factorySwitch.on,
} as const

/**
 * `factoryId` is given by hand and is not the record's `id`, so code that holds a `factoryId` has
 * to search with `find` instead of calling `get`. `classId` is a text that may name several
 * classes, as '3,4' does for the second factory, which also has capacities for both. None of the
 * four sets a `rate`, so it stays empty and the figures are worked out from that.
 */
export const factories = new Records<KeptFactory>(() => [
  newFactory(company, '锦云生产车间', {
    type: workshop.own,
    autoDistribut: factorySwitch.on,
    businessType: factoryWork.sewing,
    code: 'JY',
    jstCode: '10001',
    settlementType: settled.never,
    contacts: '王建军',
    mobile: '13800000008',
    address: '广东省广州市番禺区',
    addressDetail: '南村镇兴业路18号',
    grade: 'A',
  }),
  newFactory(2, '远山制衣厂', {
    ...switchedOn,
    businessType: factoryWork.sewing,
    code: 'YS',
    jstCode: '10002',
    settlementType: settled.monthly,
    contacts: '陈国强',
    mobile: '13800000003',
    address: '广东省佛山市南海区',
    addressDetail: '大沥镇工业大道6号',
    coordinator: 11,
    isTaxable: invoices.written,
    outPriceRate: '100',
    grade: 'A',
    classId: '3,4',
  }),
  newFactory(3, '宏达裁剪厂', {
    cutType: cutting.own,
    businessType: factoryWork.others,
    code: 'HD',
    settlementType: settled.weekly,
    contacts: '何宏达',
    mobile: '13700000031',
    addressDetail: '广州市番禺区石楼镇创业路2号',
    coordinator: 11,
    cooperationAmount: 100,
    grade: 'C',
  }),
  newFactory(4, '锦绣绣花厂', {
    businessType: factoryWork.crafts,
    code: 'JX',
    settlementType: settled.monthly,
    contacts: '苏锦绣',
    mobile: '13700000041',
    addressDetail: '中山市沙溪镇康乐路33号',
    grade: 'B',
  }),
])

/**
 * Name for a `factoryId` from a form or a record, which may be text or a number; '2' and 2 find
 * the same factory.
 */
export const factoryNamed = (factoryId: string | number) => {
  const factory = factories.find((each) => each.factoryId === Number(factoryId))
  // An id without a factory is looked up among the tenants instead. `factoryOf` can give such an
  // id, as it falls back on a member's `tenantId`.
  return factory?.name ?? tenants.get(factoryId).name
}

/** The factory that he speaks for; for the company's own people it is the company's workshop. */
export const factoryOf = ({ member }: Pick<Caller, 'member'>) =>
  member && (departments.get(member.orgaId).factoryId ?? member.tenantId)

/** The company's people see every factory's goods, a factory's people their own. */
export const seesFactory = (caller: Caller, factoryId: number) => [company, factoryId].includes(factoryOf(caller) ?? 0)
