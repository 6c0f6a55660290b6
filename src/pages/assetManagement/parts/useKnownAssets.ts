import { reactive, watch } from 'vue'
import type { Asset } from '@/domain/office/asset'

/** The assets of a form as the server holds them now: a draft that comes back names only their ids. */
export function useKnownAssets(ids: () => number[], read: (id: number) => Promise<Asset[]>) {
  const known = reactive(new Map<number, Asset>())
  const keep = (...assets: Asset[]) => assets.forEach((asset) => known.set(asset.id, asset))

  const learn = (id: number) =>
    read(id).then(
      (assets) => keep(...assets),
      () => undefined, // the request layer has told why
    )
  watch(ids, (all) => all.forEach((id) => known.has(id) || void learn(id)), { immediate: true })

  return { known, keep, learn }
}
