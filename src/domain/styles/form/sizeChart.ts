// What a garment measures in each size, part by part, as a style keeps it.

/** By how much the goods may differ: it stands among the sizes. */
export const tolerance = '大货验收误差接受+/-'

type Measures = Record<string, string | number>

/** A record may be written as text, and one that can't be read holds nothing. */
function recordIn(written: unknown): Record<string, unknown> {
  try {
    const read: unknown = typeof written === 'string' ? JSON.parse(written) : written
    return read instanceof Object ? (read as Record<string, unknown>) : {}
  } catch {
    return {}
  }
}

/** What has been measured in each size; and the order of the parts, where it is kept. */
export function measuresIn(written?: string) {
  const { sort1, ...measured } = recordIn(written)
  return {
    bySize: new Map(Object.entries(measured).map(([size, measures]) => [size, recordIn(measures) as Measures])),
    inOrder: Array.isArray(sort1) ? (sort1 as string[]) : [],
  }
}

/**
 * The chart of a style with these sizes: measured or not, each has its row, and the last one is the tolerance. Without
 * `sizes` all that have been measured.
 */
export function sizeChart(written?: string, sizes?: readonly string[]) {
  const { bySize, inOrder } = measuresIn(written)
  const shown = sizes
    ? [...sizes, ...(written ? [tolerance] : [])]
    : [...bySize.keys()].filter((size) => size !== tolerance)
  const rows = shown.map((size) => ({ size, measures: bySize.get(size) ?? {} }))
  const parts = new Set([...inOrder, ...rows.flatMap(({ measures }) => Object.keys(measures))])
  return { rows, parts: [...parts].filter((part) => part !== '规格' && part !== 'key') }
}
