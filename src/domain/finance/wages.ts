// How wages are settled that do not wait for the end of the month.
import type { ApplicationDetail, applicationType, FiledApplication } from '../approvals/application'
import { Mul, sumBy } from '../arithmetic'
import { faultsInLines, type Faults } from '../faults'
import { isTyped, isUnsigned } from '../numberRules'
import { optionTable, type Choice, type Code } from '../options'
import { payable } from './bill'

export const salarySettlementTypes = optionTable([
  { value: 1, label: '临工工资结算' },
  { value: 2, label: '试用期工资结算' },
  { value: 3, label: '非正常离职职工工资结算' },
  { value: 4, label: '正式职工工资结算' },
  { value: 5, label: '预支工资' },
])

export const byPiece = 2
export const salaryCalculateTypes = optionTable([
  { value: 1, label: '计时' },
  { value: byPiece, label: '计件' },
  { value: 3, label: '其他' },
])

/** Work of one range of days: hours or pieces at a price. */
export interface SettlementLine {
  settlementStartTime: string
  settlementEndTime: string
  applyOrderId: string
  applyCategoryId: string | number
  /** The number of that style. */
  categoryNum: string
  settlementNumber: string
  settlementPrice: string
  /** What was registered there. */
  stepName: string
  /** The registered work that it pays; ids, joined by ",". Nobody pays it again. */
  registerIds: string
  /** Its pieces were looked up. */
  isTaken?: boolean
}

export const blankSettlementLine: SettlementLine = {
  settlementStartTime: '',
  settlementEndTime: '',
  applyOrderId: '',
  applyCategoryId: '',
  categoryNum: '',
  settlementNumber: '',
  settlementPrice: '',
  stepName: '',
  registerIds: '',
}

/** Who is paid, for what, and into which account. */
export interface SettlementFields {
  employUserId: Code
  idNo: string
  phone: string
  employOrganId: Code
  salarySettlementType: Choice
  salaryCalculateType: Choice
  salarySettlementRemark: string
  payee: string
  bank: string
  account: string
}

export const blankSettlement: SettlementFields = {
  employUserId: '',
  idNo: '',
  phone: '',
  employOrganId: '',
  salarySettlementType: '',
  salaryCalculateType: '',
  salarySettlementRemark: '',
  payee: '',
  bank: '',
  account: '',
}

type Payment = Pick<ApplicationDetail, 'isPay' | 'isNeedPay' | 'actualPayTime' | 'accountSpeVo' | 'payAccountName'>

/** A filed one. */
export interface WageSettlement extends FiledApplication, Omit<SettlementFields, 'employOrganId'>, Payment {
  employUserName: string
  employUserOrganId: number
  employUserOrgan: string
  employUserPosition: string
  totalAmount: number
  payAccountId: number | ''
  settlementList: (Omit<SettlementLine, 'categoryNum'> & { amount: number; applyCategoryNum: string })[]
}

/** What somebody has begun to write; the last two are JSON. */
export interface SettlementDraft extends SettlementFields {
  type: typeof applicationType.wages
  templateId: Code
  totalAmount: number
  sendMessage: 0 | 1
  /** Who gets a copy: ids, joined by ",". */
  ccUsers: string
  img: string
  attachment: string
  details: string
}

/** What somebody has done in the tail on one day, step and SKU. */
export interface TailWork {
  deliveryNum: string
  orderId: string
  code: string
  stepName: string
  totalQuantity: number
  /** A settlement pays it already, or has paid it. */
  isSettled?: boolean
  /** By which a settlement names it. */
  registerId?: number
}

export interface TailSum {
  totalQuantity: number
  /** The part of them that is settled. */
  settledQuantity?: number
}

const named = (names: string[]) => [...new Set(names)].filter(Boolean).join('、')

/** What a line takes over from the lookup. */
const asLine = (works: readonly TailWork[]) => ({
  applyOrderId: named(works.map(({ orderId }) => orderId)),
  stepName: named(works.map(({ stepName }) => stepName)),
  settlementNumber: String(sumBy(works, 'totalQuantity')),
  registerIds: works.flatMap(({ registerId }) => registerId ?? []).join(),
  isTaken: true,
})

/**
 * Each step of an order has its price, and so a line: one below 0 takes off paid pieces that were taken back. What was cleared
 * before it was paid is settled along with the first line.
 */
export function linesFor(works: readonly TailWork[]) {
  const keyOf = ({ orderId, stepName }: TailWork) => `${orderId} ${stepName}`
  const steps = [...new Set(works.map(keyOf))].map((key) => asLine(works.filter((work) => keyOf(work) === key)))
  const [first, ...others] = steps.filter(({ settlementNumber }) => Number(settlementNumber))
  if (!first) return []
  const cleared = steps.filter(({ settlementNumber }) => !Number(settlementNumber))
  const registerIds = [first, ...cleared].flatMap((step) => step.registerIds || []).join()
  return [{ ...first, registerIds }, ...others]
}

/** Registered pieces are paid as they are, or typed in anew. */
export const isTaken = (line: SettlementLine) => !!line.isTaken || !!line.registerIds

/** Another worker, other days or another order have other pieces. */
export function letGo(line: SettlementLine) {
  if (isTaken(line)) Object.assign(line, { settlementNumber: '', stepName: '', registerIds: '', isTaken: false })
}

export interface TailFilter {
  userIds: Code
  startTime: string
  endTime: string
  orderId: string
}

/** Nothing while one of the two is missing. */
export const wageOf = ({
  settlementNumber,
  settlementPrice,
}: Pick<SettlementLine, 'settlementNumber' | 'settlementPrice'>) =>
  settlementNumber && settlementPrice ? Mul(settlementNumber, settlementPrice) : ''

export const totalWage = (lines: readonly SettlementLine[]) => payable(sumBy(lines, wageOf))

/** With the wage of each. */
export const sentLines = (lines: readonly SettlementLine[]) =>
  lines.map(({ categoryNum: _shown, isTaken: _own, ...line }) => ({ ...line, amount: wageOf(line) }))

/** 18 characters with a possible birthday; neither the calendar nor the check digit is looked at. */
const isIdNumber = (text: string) =>
  /^[1-9]\d{5}(18|19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/.test(text)

const isPhone = (text: string) => /^[1-9]\d{10}$/.test(text)

const isNoFigure = (...typed: string[]) => typed.some((text) => isTyped(text) && !isUnsigned(text))

export const faultsInSettlement = (wages: SettlementFields, lines: readonly SettlementLine[]): Faults => ({
  employUserId: !wages.employUserId && '请选择用工人员',
  idNo: wages.idNo ? !isIdNumber(wages.idNo) && '请输入正确的身份证号码' : '请输入身份证号码',
  phone: wages.phone ? !isPhone(wages.phone) && '请输入正确的手机号码' : '请输入手机号码',
  employOrganId: !wages.employOrganId && '请选择用工部门',
  salarySettlementType: !isTyped(wages.salarySettlementType) && '请选择结算工资类型',
  salaryCalculateType: !isTyped(wages.salaryCalculateType) && '请选择工资计算方式',
  lines: !lines.length && '请添加表格数据',
  ...faultsInLines(lines, (line) => ({
    settlementNumber: !Number(wageOf(line)) && '请输入表格数据',
    settlementPrice:
      isNoFigure(isTaken(line) ? '' : line.settlementNumber, line.settlementPrice) && '工时/件数,单价不能小于0',
  })),
  total: totalWage(lines) <= 0 && '应付工资总额须大于0',
  payee: !wages.payee && '请填写收款人姓名',
  bank: !wages.bank && '请填写收款人开户行',
  account: !wages.account && '请填写收款人账户',
})
