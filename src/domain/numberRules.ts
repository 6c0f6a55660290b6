// What the user may type as a quantity or an amount. Each page says in its own words what is wrong.

type Typed = string | number | null | undefined

/* @__NO_SIDE_EFFECTS__ */
const written = (pattern: RegExp) => (typed: Typed) => pattern.test(String(typed ?? ''))

/** A count from 1: 12. */
export const isPositiveWhole = written(/^[1-9]\d*$/)

/** A count from 0. */
export const isWhole = written(/^(0|[1-9]\d*)$/)

/** A count from 1 that may begin with zeros: 007. */
export const isPositiveDigits = written(/^\d*[1-9]\d*$/)

/** A quantity above 0: 12, 0.125. */
export const isPositive = written(/^([1-9]\d*(\.\d*)?|0\.\d*[1-9]\d*)$/)

/** A price above 0: 12.5, 0.05. */
export const isPositiveAmount = written(/^(?=.*[1-9])(0|[1-9]\d*)(\.\d{1,2})?$/)

/** A quantity from 0: 0.125. */
export const isUnsigned = written(/^\d+(\.\d+)?$/)

/** An amount from 0, with at most two decimals: 0, 12.5. */
export const isAmount = written(/^\d+(\.\d{1,2})?$/)

/** The same, where thousands may be set off: 1,200.50. */
export const isGroupedAmount = written(/^(\d+|\d{1,3}(,\d{3})+)(\.\d{1,2})?$/)

/** The same, also below 0: -1,200.50. */
export const isSignedAmount = written(/^-?(\d+|\d{1,3}(,\d{3})+)(\.\d{1,2})?$/)

/** A piece rate that is corrected: from 1 up, or from -1 down. */
export const isRateCorrection = written(/^-?[1-9]\d*(\.\d{1,2})?$/)

/** Percent, up or down: +3.5, -12. */
export const isPercentChange = written(/^[+\- ]?(0|[1-9]\d*)(\.\d{1,2})?$/)

/** A number with these bounds, both allowed; nothing typed is none. */
export const isBetween = (typed: Typed, least: number, most: number) =>
  String(typed ?? '').trim() !== '' && Number(typed) >= least && Number(typed) <= most
