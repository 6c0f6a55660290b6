// What the user may type as a quantity or an amount, and what he is told otherwise. Some pages have words of their own.

type Typed = string | number | null | undefined

export interface NumberRule {
  (typed: Typed): boolean
  message: string
}

/* @__NO_SIDE_EFFECTS__ */
const written = (pattern: RegExp, message: string): NumberRule =>
  Object.assign((typed: Typed) => pattern.test(String(typed ?? '')), { message })

export const isTyped = (typed: Typed) => String(typed ?? '') !== ''

/** What was typed as a number. What is no figure is more than nothing and less than nothing: no comparison holds. */
export const figureOf = (typed: Typed) => (isUnsigned(typed) ? Number(typed) : NaN)

/** Why something typed can't stay; `field` says where: "次品数只能输入正整数，且不为0，不为空格". */
export const faultInNumber = (rule: NumberRule, typed: Typed, field = '') =>
  rule(typed) ? undefined : field + rule.message

const twoDecimals = '请输入最多保留两位小数的值'

/** A count from 1: 12. */
export const isPositiveWhole = written(/^[1-9]\d*$/, '只能输入正整数，且不为0，不为空格')

/** A count from 0. */
export const isWhole = written(/^(0|[1-9]\d*)$/, '只能输入正整数')

/** A count from 1 that may begin with zeros: 007. */
export const isPositiveDigits = written(/^\d*[1-9]\d*$/, '请输入正整数')

/** A quantity above 0: 12, 0.125. */
export const isPositive = written(/^([1-9]\d*(\.\d*)?|0\.\d*[1-9]\d*)$/, '只能输入正整数和正小数，且不为0，不为空格')

/** A price above 0: 12.5, 0.05. */
export const isPositiveAmount = written(/^(?=.*[1-9])(0|[1-9]\d*)(\.\d{1,2})?$/, twoDecimals)

/** A quantity from 0: 0.125. */
export const isUnsigned = written(/^\d+(\.\d+)?$/, '只能输入正整数和正小数，不为空格')

/** The same above 0, where zeros may come first: 007, 0.125. */
export const isSome = written(/^(?=.*[1-9])\d+(\.\d+)?$/, '填写的数量要大于0')

/** An amount from 0, with at most two decimals: 0, 12.5. */
export const isAmount = written(/^\d+(\.\d{1,2})?$/, twoDecimals)

/** The same, where thousands may be set off: 1,200.50. */
export const isGroupedAmount = written(/^(\d+|\d{1,3}(,\d{3})+)(\.\d{1,2})?$/, twoDecimals)

/** The same, also below 0: -1,200.50. */
export const isSignedAmount = written(/^-?(\d+|\d{1,3}(,\d{3})+)(\.\d{1,2})?$/, twoDecimals)

/** A piece rate that is corrected: from 1 up, or from -1 down. */
export const isRateCorrection = written(/^-?[1-9]\d*(\.\d{1,2})?$/, twoDecimals)

/** Percent, up or down: +3.5, -12. */
export const isPercentChange = written(/^[+\- ]?(0|[1-9]\d*)(\.\d{1,2})?$/, '只能输入数字，且最多两位小数')

/** A number with these bounds, both allowed; nothing typed is none. */
export const isBetween = (typed: Typed, least: number, most: number) =>
  isUnsigned(typed) && Number(typed) >= least && Number(typed) <= most
