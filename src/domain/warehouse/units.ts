/** The units of materials; a record's `unit` is the place in this list. */
export const unitList = ['公斤', '米', '码', 'KG', '条', '个', '件', '对', '套', '斤', '片', '张', '组', '卷']

/** The places of those that are computed with. */
export const units = { kilograms: 0, metres: 1, yards: 2, kg: 3, pieces: 6 } as const

export const metresPerYard = 0.9144

export const isKilograms = (unit: number) => unit === units.kilograms || unit === units.kg
export const isLength = (unit: number) => unit === units.metres || unit === units.yards

/** Neither weighed nor measured. */
export const isCounted = (unit: number) => unit > units.kg

/** Nobody has a part of one; of a pound, a pair or a roll there may be some left. */
export const isIndivisible = (unit = -1) => ['条', '个', '件', '片', '张'].includes(unitList[unit])

/** What stock is counted in: yards become metres when they come in. */
export const stockUnit = (unit = -1) => (unit === units.yards ? '米' : (unitList[unit] ?? ''))

export const withUnit = ({ number, unit }: { number: number; unit?: number }) => number + (stockUnit(unit) || '件')

/** How the quantity of a strip in stock is called. */
export const stripMeasure = (unit: number) => (isKilograms(unit) ? '公斤数' : isLength(unit) ? '米数' : '数量')
