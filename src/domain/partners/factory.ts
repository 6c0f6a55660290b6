import { isTyped } from '../numberRules'
import type { Choice, CodeOf } from '../options'
import type { enabling } from '../states'
import { invoices } from './options'

/** The account that payments take: typed when a partner is added, from then on his default one. */
export interface FirstAccount {
  bank: string
  accountName: string
  bankAccount: string
}

export const workshop = { own: 0, other: 1 } as const

/** Whether a factory cuts by itself. */
export const cutting = { own: 0, none: 1 } as const

export const factorySwitch = { off: 0, on: 2 } as const
type FactorySwitch = CodeOf<typeof factorySwitch>

/** A factory that works for the company, the company's own workshop included. */
export interface Factory extends FirstAccount {
  /** The record's own id; everything else names a factory by its `factoryId`. */
  id: number
  /** The company that it is in the system. */
  factoryId: number
  /** That company's full name. */
  factoryName: string
  /** What everybody calls it. */
  name: string
  /** A code of `factoryWork`. */
  businessType: Choice
  code: string
  /** Its code in the shop system. */
  jstCode: string
  settlementType: Choice
  contacts: string
  mobile: string
  address: string
  addressDetail: string
  memo: string
  /** The agreement on what is received without liability: its address, and the path of a new one. */
  disclaimerAgreement: string
  /** What it gets of the usual price, in percent. */
  outPriceRate: string
  /** The merchandiser and the accountant who look after it. */
  coordinator: number | ''
  financeStaff: number | ''
  /** A code of `invoices`. */
  isTaxable: Choice
  payAccountName: string
  isEnable: CodeOf<typeof enabling>
  type: CodeOf<typeof workshop>
  cutType: CodeOf<typeof cutting>
  /** Work goes out unexamined. */
  outExamineStatus: FactorySwitch
  /** Tail work is given out by itself. */
  autoDistribut: FactorySwitch
  /** Pattern files are locked. */
  outBatchDataStatus: FactorySwitch
  /** How much it may have in work, in yuan: no limit while empty. */
  cooperationAmount: number | ''
  grade: string
  /** How much of what it is paid counts as its output, in percent. */
  rate: number | ''
  /** The classes of garments that it is good at; joined by ",". */
  classId: string
  createTime: string
}

/** As choices need it. */
export type FactoryName = Pick<Factory, 'id' | 'factoryId' | 'name' | 'isEnable' | 'coordinator'>

/** As a merchandiser chooses among them for the single steps of a style. */
export type FactoryToPutOut = FactoryName & Pick<Factory, 'cutType'>

type Typed =
  | 'name'
  | 'businessType'
  | 'code'
  | 'jstCode'
  | 'settlementType'
  | 'contacts'
  | 'mobile'
  | 'address'
  | 'addressDetail'
  | 'memo'
  | 'disclaimerAgreement'
  | 'outPriceRate'
  | 'coordinator'
  | 'financeStaff'
  | 'isTaxable'
  | 'payAccountName'

/** What the form holds. */
export type FactoryFields = Pick<Factory, Typed> & FirstAccount & { factoryId: number | '' }

export const noAccount: FirstAccount = { bank: '', accountName: '', bankAccount: '' }

/** What a factory's record tells before anything has been typed. */
export const untoldFactory: Pick<Factory, Typed> = {
  name: '',
  businessType: '',
  code: '',
  jstCode: '',
  settlementType: '',
  contacts: '',
  mobile: '',
  address: '',
  addressDetail: '',
  memo: '',
  disclaimerAgreement: '',
  outPriceRate: '',
  coordinator: '',
  financeStaff: '',
  isTaxable: invoices.none,
  payAccountName: '',
}

export const blankFactory: FactoryFields = { factoryId: '', ...untoldFactory, ...noAccount }

export function factoryFieldsOf(factory: Factory): FactoryFields {
  const names = Object.keys(blankFactory) as (keyof FactoryFields)[]
  return Object.fromEntries(names.map((name) => [name, factory[name]])) as never
}

/** Empty fields let everything through. */
export const anyFactory = {
  name: '',
  businessType: '' as Choice,
  factoryName: '',
  financeStaff: '',
  coordinator: '',
  isEnable: '' as Choice,
  autoDistribut: '' as Choice,
  type: '' as Choice,
  cutType: '' as Choice,
}

export const missingInFactory = (fields: FactoryFields) => ({
  factoryId: !fields.factoryId && '请选择加工厂',
  businessType: !isTyped(fields.businessType) && '请选择加工厂类别',
  name: !fields.name && '请选择加工厂简称',
  settlementType: !isTyped(fields.settlementType) && '请选择结算类型',
  contacts: !fields.contacts && '请输入联系人',
  mobile: !fields.mobile && '请输入手机号码',
})
