import { reactive, watch } from 'vue'
import type { Asset } from '@/domain/office/asset'

/** The assets of a form as the server holds them now: a draft that comes back names only their ids. */
export function useKnownAssets(ids: () => number[], read: (id: number) => Promise<Asset[]>) {
  const known = reactive(new Map<number, Asset>())
  const keep = (...assets: Asset[]) => assets.forEach((asset) => known.set(asset.id, asset))

  /** They could not be read, or have been deleted. */
  const unread = reactive(new Set<number>())

  async function learn(id: number) {
    unread.delete(id)
    keep(...(await read(id).catch(() => []))) // the request layer has told why
    if (!known.has(id)) unread.add(id)
  }
  watch(ids, (all) => all.forEach((id) => known.has(id) || void learn(id)), { immediate: true })

  return { known, unread, keep, learn }
}
