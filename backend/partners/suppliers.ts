// Who sells materials, garments and work to the company.
import type { Supplier } from '@/domain/partners/supplier'
import { Records } from '../records'
import { day } from '../time'

/** Its bank data are those of its default account. */
export type KeptSupplier = Omit<Supplier, 'bank' | 'accountName' | 'bankAccount'>

const supplier = (name: string, supplierClass: string, contacts: string, phone: string, address: string) => ({
  name,
  supplierClass,
  contacts,
  phone,
  address,
  settlementType: '3',
  code: '',
  jstCode: '',
  remark1: '',
  remark2: '',
  isTaxable: '0',
  payAccountName: '',
  enable: 0 as const,
  createTime: `${day(-300)} 10:00:00`,
  updateTime: `${day(-300)} 10:00:00`,
})

export const suppliers = new Records<KeptSupplier>(() => [
  {
    ...supplier('恒润针织', '04', '罗润', '13600000001', '广州市海珠区轻纺城A区1021'),
    code: 'HR',
    isTaxable: '1',
    payAccountName: '锦云服饰有限公司',
  },
  { ...supplier('广源牛仔', '04', '谭广源', '13600000002', '佛山市南海区西樵镇'), code: 'GY', isTaxable: '1' },
  supplier('远帆纺织', '04', '许帆', '13600000003', '绍兴市柯桥区轻纺城北区'),
  { ...supplier('顺达辅料', '02', '方顺', '13600000004', '广州市海珠区瑞康路辅料城'), settlementType: '2' },
  { ...supplier('优包包装', '09', '黎优', '13600000005', '东莞市虎门镇'), settlementType: '1' },
  { ...supplier('沙河档口', '05', '曾沙', '13600000006', '广州市天河区沙河服装城3楼'), settlementType: '0' },
  { ...supplier('兴隆纺织', '04', '钱兴隆', '13600000007', '佛山市禅城区张槎街道'), enable: 1 },
])

export const supplierNamed = (id: string | number) => suppliers.find((each) => each.id === Number(id))?.name ?? ''
