// What the card of an application tells, by its type.
import { showPrice } from '../arithmetic'
import { salaryCalculateTypes, salarySettlementTypes } from '../finance/wages'
import { isSameCode, type Code } from '../options'
import type { Application, ApplicationType, ListedApplication } from './application'
import type { StateLabel } from '../states'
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

const labelIn = (rows: { value: string; label: string }[], code: Code) =>
  rows.find(({ value }) => isSameCode(value, code))?.label ?? ''

export const typeName = (type: Code) => labelIn(applyslot(), type)

/** Requests for money are shown by a panel of their own, the others by their forms. */
export const isMoney = (type: ApplicationType) => type === 0 || type === 2
export const moneyWord = (type: ApplicationType) => (type === 0 ? '报销' : '付款')

export const titleOf = ({ type, username, createTime }: Application) =>
  isMoney(type) ? `${username}提交的${moneyWord(type)}单-${createTime.slice(5, 10)}` : '详情'

/** `waiting`: in the list of what waits for the user's review, where room is short. */
export function cardLines(application: ListedApplication, waiting = false): CardLine[] {
  const { type, belongTitle, brand, totalAmount, banType } = application
  const lines = (application.detail ?? []).map((line) => detailLines[type]?.(line, waiting) ?? {})
  if (isMoney(type))
    return [
      { text: waiting ? shortSubject(belongTitle) : belongTitle, more: brand, money: `￥${showPrice(totalAmount)}` },
    ]
  if (type === 4) return [{ facts: [['下架类型:', labelIn(OffShelf(), banType)]] }, ...lines]
  if (type === 7) return [wages(application)]
  if (type === 10) return [...lines, { facts: [['取消原因:', belongTitle]] }]
  return lines
}

/** Some phones have sent none as the text "undefined". */
export const shortSubject = (subject: string) =>
  (subject === 'undefined' && '无') ||
  (subject?.length < 20 ? subject : subject && `${subject.slice(0, 20)}...`) ||
  '无'

export const paidState = ({ isPay }: { isPay: number }): StateLabel =>
  Number(isPay) ? ['已支付', 'running'] : ['未支付', 'refused']

const wages = (application: ListedApplication): CardLine => ({
  text: `${application.employUserName}-${application.orgAbr}`,
  more: `${salarySettlementTypes(application.salarySettlementType)}-${salaryCalculateTypes(application.salaryCalculateType)}`,
  money: `应付工资总额:${application.totalAmount}`,
})

type DrawLine = (line: Record<string, any>, waiting: boolean) => CardLine

const detailLines: Partial<Record<ApplicationType, DrawLine>> = {
  4: ({ purchaseCode, categoryNum, applyQuantity, banQuantity }) => ({
    order: purchaseCode,
    style: categoryNum,
    facts: [
      ['申请数量:', applyQuantity],
      ['下架数量:', banQuantity],
    ],
  }),
  5: ({ assetType, assetClass, assetName, quantity }) => ({
    text: `${isSameCode(assetType, 0) ? '固定资产' : '消耗品'}-${assetClass}`,
    more: assetName,
    facts: [['数量:', quantity]],
  }),
  6: (line) => samples(line, '出库数量:'),
  8: (line, waiting) => samples(line, waiting ? '入库数量:' : '出库数量:'),
  9: ({ factoryName, purchaseCode, categoryNum, majorsName }) => ({
    text: factoryName,
    order: purchaseCode,
    style: categoryNum,
    more: majorsName,
  }),
  10: ({ purchaseCode, categoryNum }) => ({ order: purchaseCode, style: categoryNum }),
}

const samples = ({ categoryNum, applyQuantity, outStockQuantity }: Record<string, any>, moved: string): CardLine => ({
  style: categoryNum,
  facts: [
    ['申请数量:', applyQuantity],
    [moved, outStockQuantity],
  ],
})
