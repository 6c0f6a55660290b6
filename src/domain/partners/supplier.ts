import { isTyped } from '../numberRules'
import type { Choice, CodeOf } from '../options'
import type { enabling } from '../states'
import { noAccount, type FirstAccount } from './factory'
import { invoices, settled } from './options'

/** Who sells fabrics, trims, packaging, garments or work to the company. */
export interface Supplier extends FirstAccount {
  id: number
  name: string
  /** A code of `supplies`. */
  supplierClass: string
  /** A code of `settled`. */
  settlementType: Choice
  code: string
  /** Its code in the shop system. */
  jstCode: string
  contacts: string
  phone: string
  address: string
  remark1: string
  remark2: string
  /** A code of `invoices`. */
  isTaxable: Choice
  /** Which of the company's accounts pays it. */
  payAccountName: string
  /** Nobody sees these two here. */
  developmentDate?: string
  overfillingRatio?: string
  enable: CodeOf<typeof enabling>
  createTime: string
  updateTime: string
}

/** As choices need it. */
export type SupplierName = Pick<Supplier, 'id' | 'name' | 'settlementType'>

/** The company's own warehouse stands among the suppliers of a material, without a record. */
export const ownStock: SupplierName = { id: -1, name: '仓库存货', settlementType: '' }

export type SupplierFields = Omit<Supplier, 'id' | 'enable' | 'createTime' | 'updateTime'>

export const blankSupplier: SupplierFields = {
  name: '',
  supplierClass: '',
  settlementType: settled.atOnce,
  code: '',
  jstCode: '',
  contacts: '',
  phone: '',
  address: '',
  remark1: '',
  remark2: '',
  isTaxable: invoices.none,
  payAccountName: '',
  ...noAccount,
}

/** Empty fields let everything through. */
export const anySupplier = { name: '', supplierClass: '', settlementType: '' as Choice, enable: '' }

export const missingInSupplier = ({ name, supplierClass, settlementType, phone }: SupplierFields) => ({
  name: !name && '请输入供应商名称',
  supplierClass: !supplierClass && '请选择供应商类别',
  settlementType: !isTyped(settlementType) && '请选择结算类型',
  phone: !phone && '请输入联系号码',
})
