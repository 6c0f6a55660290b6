// What the card of an application tells, by its type.
import { showPrice } from '../arithmetic'
import { salaryCalculateTypes, salarySettlementTypes } from '../finance/wages'
import { isSameCode, type Choice, type Code } from '../options'
import { stateLabel, type StateLabel } from '../states'
import { told } from '../told'
import { applicationType, payment, type Application, type ApplicationType, type ListedApplication } from './application'
import { assetKind } from './kinds/assetPurchase'
import { applicationBusinesses } from './kinds/styleProcess'
import { applyslot, OffShelf } from './options'

/** Something of it, from top to bottom: what it is, its order and style, more of it, how much. */
interface CardLine {
  text?: string
  order?: string
  style?: string
  more?: string
  facts?: [label: string, value: unknown][]
  money?: string
}

/**
 * A code without a row gives an empty text, not undefined, so the result can go into a template or
 * a fact as it is.
 */
const labelIn = (rows: { value: string | number; label: string }[], code: Code) =>
  rows.find(({ value }) => isSameCode(value, code))?.label ?? ''

export const typeName = (type: Code) => labelIn(applyslot(), type)

/** Requests for money are shown by a panel of their own, the others by their forms. */
export const isMoney = (type: ApplicationType) =>
  type === applicationType.reimbursement || type === applicationType.payment
export const moneyWord = (type: ApplicationType) => (type === applicationType.reimbursement ? '报销' : '付款')

/**
 * The slice takes month and day, so a `createTime` of 2026-12-01 09:30 ends the title with 12-01.
 * It relies on a date text that begins with a four-digit year.
 */
export const titleOf = ({ type, username, createTime }: Application) =>
  isMoney(type) ? `${username}提交的${moneyWord(type)}单-${createTime.slice(5, 10)}` : '详情'

/** `waiting`: in the list of what waits for the user's review, where room is short. */
export function cardLines(application: ListedApplication, waiting = false): CardLine[] {
  const { type, belongTitle, brand, totalAmount, banType } = application
  // Each detail keeps its place even when its type has no entry in `detailLines`: it becomes an
  // empty card line. Without details the list is empty, and the branches below still add their own
  // lines.
  const lines = (application.detail ?? []).map((line) => detailLines[type]?.(line, waiting) ?? {})
  // Money and wages answer with a single line and leave the drawn details out.
  if (isMoney(type))
    return [
      { text: waiting ? shortSubject(belongTitle) : belongTitle, more: brand, money: `￥${showPrice(totalAmount)}` },
    ]
  // The kind of removal heads the card, above its garments; for styles the added facts come last.
  if (type === applicationType.offShelf) return [{ facts: [['下架类型', labelIn(OffShelf(), banType)]] }, ...lines]
  if (type === applicationType.wages) return [wages(application)]
  if (type === applicationType.style) {
    const business = applicationBusinesses(application.businessType)
    return [
      ...lines,
      {
        facts: [
          ['申请业务', business],
          ['取消原因', belongTitle],
        ],
      },
    ]
  }
  return lines
}

/** Some phones have sent none as the text "undefined". */
export const shortSubject = (subject: string) =>
  (subject === 'undefined' && '无') ||
  (subject?.length < 20 ? subject : subject && `${subject.slice(0, 20)}...`) ||
  '无'

/**
 * A payment that was made outweighs `isNeedPay`. `Number` matters because the text "0" would be
 * truthy by itself, yet has to count as unpaid.
 */
export function paidState({ isPay, isNeedPay }: { isPay: number; isNeedPay?: Choice }): StateLabel {
  if (Number(isPay)) return stateLabel('已支付')
  return isNeedPay === payment.free ? stateLabel('无需支付') : stateLabel('未支付')
}

/**
 * A part without a label leaves its side of the dash empty: settlement type 9 with calculation
 * type 1 reads -计时.
 */
const wages = (application: ListedApplication): CardLine => ({
  text: told`${application.employUserName}-${application.orgAbr}`,
  more: told`${salarySettlementTypes(application.salarySettlementType)}-${salaryCalculateTypes(application.salaryCalculateType)}`,
  money: told`应付工资总额:${application.totalAmount}`,
})

/**
 * Details differ by type and are read as `any`, so the compiler does not notice a misspelt field
 * in the drawers below.
 */
type DrawLine = (line: Record<string, any>, waiting: boolean) => CardLine

/**
 * A type that is left out here is no error, since `cardLines` falls back to an empty line.
 */
const detailLines: Partial<Record<ApplicationType, DrawLine>> = {
  [applicationType.offShelf]: ({ purchaseCode, categoryNum, applyQuantity, banQuantity }) => ({
    order: purchaseCode,
    style: categoryNum,
    facts: [
      ['申请数量', applyQuantity],
      ['下架数量', banQuantity],
    ],
  }),
  // Any code but `assetKind.fixed` reads as 消耗品, a missing one included. Without a class the text
  // ends in the dash.
  [applicationType.assets]: ({ assetType, assetClass, assetName, quantity }) => ({
    text: `${isSameCode(assetType, assetKind.fixed) ? '固定资产' : '消耗品'}-${assetClass ?? ''}`,
    more: assetName,
    facts: [['数量', quantity]],
  }),
  [applicationType.borrowing]: (line) => samples(line, '出库数量'),
  // Only the label depends on `waiting`; the figure is `outStockQuantity` both times.
  [applicationType.returning]: (line, waiting) => samples(line, waiting ? '入库数量' : '出库数量'),
  [applicationType.material]: ({ factoryName, purchaseCode, categoryNum, majorsName }) => ({
    text: factoryName,
    order: purchaseCode,
    style: categoryNum,
    more: majorsName,
  }),
  [applicationType.style]: ({ purchaseCode, categoryNum }) => ({ order: purchaseCode, style: categoryNum }),
}

/**
 * This constant stands below the table that uses it, which works because the drawers call it only
 * when a card is drawn, after the module has loaded.
 */
const samples = ({ categoryNum, applyQuantity, outStockQuantity }: Record<string, any>, moved: string): CardLine => ({
  style: categoryNum,
  facts: [
    ['申请数量', applyQuantity],
    [moved, outStockQuantity],
  ],
})
