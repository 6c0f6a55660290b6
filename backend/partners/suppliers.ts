// Who sells materials, garments and work to the company.
import { invoices, settled, supplies } from '@/domain/partners/options'
import type { Supplier } from '@/domain/partners/supplier'
import { enabling } from '@/domain/states'
import { Records } from '../records'
import { day } from '../time'

/** Its bank data are those of its default account. */
export type KeptSupplier = Omit<Supplier, 'bank' | 'accountName' | 'bankAccount'>

/**
 * The common start of the suppliers below: settled monthly, without invoices, enabled, no codes or
 * remarks. Entries that differ spread this first and name their own values after it, because the
 * later value wins.
 */
const supplier = (name: string, supplierClass: string, contacts: string, phone: string, address: string) => ({
  name,
  supplierClass,
  contacts,
  phone,
  address,
  settlementType: settled.monthly,
  code: '',
  jstCode: '',
  remark1: '',
  remark2: '',
  isTaxable: invoices.none,
  payAccountName: '',
  enable: enabling.on,
  createTime: `${day(-300)} 10:00:00`,
  updateTime: `${day(-300)} 10:00:00`,
})

/**
 * The entries carry no id. The tax recipes refer to a supplier by number, so a new entry belongs
 * at the end. The last one is disabled, which gives the filters on state something to leave out.
 */
export const suppliers = new Records<KeptSupplier>(() => [
  {
    ...supplier('恒润针织', supplies.fabrics, '罗润', '13600000001', '广州市海珠区轻纺城A区1021'),
    code: 'HR',
    isTaxable: invoices.written,
    payAccountName: '锦云服饰有限公司',
  },
  {
    ...supplier('广源牛仔', supplies.fabrics, '谭广源', '13600000002', '佛山市南海区西樵镇'),
    code: 'GY',
    isTaxable: invoices.written,
  },
  supplier('远帆纺织', supplies.fabrics, '许帆', '13600000003', '绍兴市柯桥区轻纺城北区'),
  {
    ...supplier('顺达辅料', supplies.trims, '方顺', '13600000004', '广州市海珠区瑞康路辅料城'),
    settlementType: settled.halfMonthly,
  },
  {
    ...supplier('优包包装', supplies.packaging, '黎优', '13600000005', '东莞市虎门镇'),
    settlementType: settled.weekly,
  },
  {
    ...supplier('沙河档口', supplies.garments, '曾沙', '13600000006', '广州市天河区沙河服装城3楼'),
    settlementType: settled.atOnce,
  },
  { ...supplier('兴隆纺织', supplies.fabrics, '钱兴隆', '13600000007', '佛山市禅城区张槎街道'), enable: enabling.off },
])

/**
 * Takes ids as text or number, so '3' and 3 name the same supplier. An id that nobody has gives ''
 * instead of an error.
 */
export const supplierNamed = (id: string | number) => suppliers.find((each) => each.id === Number(id))?.name ?? ''
