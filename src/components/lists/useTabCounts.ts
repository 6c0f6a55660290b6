import { reactive } from 'vue'

/** How much waits behind tabs, by their titles. Call `count` whenever a list behind them is read. */
export function useTabCounts(totals: Record<string, () => Promise<number | string>>) {
  const counts = reactive<Record<string, number | string>>({})
  async function count() {
    const countFor = async ([title, total]: (typeof all)[0]) => void (counts[title] = await total())
    await Promise.all(all.map((each) => countFor(each).catch(() => undefined)))
  }
  const all = Object.entries(totals)
  return { counts, count }
}
