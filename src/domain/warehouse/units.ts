/** The units of materials; a record's `unit` is the place in this list. */
export const unitList = ['公斤', '米', '码', 'KG', '条', '个', '件', '对', '套', '斤', '片', '张', '组', '卷']

export const metresPerYard = 0.9144

export const isKilograms = (unit: number) => unit === 0 || unit === 3
export const isLength = (unit: number) => unit === 1 || unit === 2

/** What stock is counted in: yards become metres when they come in. */
export const stockUnit = (unit: number) => (unit === 2 ? '米' : (unitList[unit] ?? ''))

export const withUnit = ({ number, unit }: { number: number; unit: number }) => number + (stockUnit(unit) || '件')

/** How the quantity of a strip in stock is called. */
export const stripMeasure = (unit: number) => (isKilograms(unit) ? '公斤数' : isLength(unit) ? '米数' : '数量')
