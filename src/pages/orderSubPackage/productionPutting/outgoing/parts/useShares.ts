/*
 * Divides the steps of an order into shares and gives each a factory and prices. A share comes
 * from `add`, or from a saved division by way of `repeat` and `give`. `choose` sets its factory,
 * which may push other shares out, and then reads its prices. All of them write to the caller's
 * `fields`, while `reading` counts the requests under way. Shares that are there at the start have
 * their prices read again at once.
 */
import { ref } from 'vue'
import { categoryFactoryPriceList, userOutDistributionDetail } from '@/api/production/productionApi'
import { isFirstOut } from '@/api/styles/styleMaterialApi'
import { asId } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import {
  isCuttingOnly,
  needsMaterial,
  newShare,
  pricesOfShare,
  savedNotice,
  savedSteps,
  type SavedShare,
  type Share,
  type UsualRates,
} from '@/domain/production/puttingOut/division'
import type { PurchaseToPutOut } from '@/domain/production/puttingOut/puttingOut'
import { noticeText, type PutOutHead } from '@/domain/production/puttingOut/puttingOutForm'
import { priceTypes } from '@/domain/styles/prices/factoryPrices'
import { withTyped } from '@/utils/changes/merging'
import { toast } from '@/utils/messages'
import type { InHouseWork } from './inHouseWork'

/** What was typed over them stays. */
function takePrices(share: Share, agreed: Share['prices']) {
  // With 3 agreed and 2.5 typed for one colour, a new 4 leaves the 2.5 and replaces the untouched
  // 3s. The copy keeps typing from changing `agreed`, on which the next comparison rests.
  Object.assign(share, { prices: withTyped(share.prices, share.agreed, { ...agreed }), agreed })
}

interface Fields {
  /** Ids of steps. */
  chosen: number[]
  shares: Share[]
  head: PutOutHead
}

/** Who does which steps of an order, and at which price. All goes into `fields`. */
export function useShares(
  fields: Fields,
  order: PurchaseToPutOut,
  { steps, factories }: InHouseWork,
  colours: string[],
  rates: UsualRates,
  merchandisers: { id: number }[],
) {
  const factoryOf = ({ factoryId }: Pick<Share, 'factoryId'>) => factories.find((each) => each.factoryId === factoryId)
  // Holds only while the order has no `outOrderStatus`; after that no share has to wait for a
  // cutter.
  const cutsItself = (share: Pick<Share, 'factoryId'>) =>
    !order.outOrderStatus && isSameCode(factoryOf(share)?.cutType ?? '', 0)

  const add = () => keep(newShare(steps, fields.chosen, fields.shares))

  function keep(share?: Share) {
    if (!share) return toast('请选择工序，再分配工厂')
    fields.shares.push(share)
    // Taken from the list again and not returned as given: a reactive list hands out its proxy,
    // through which later changes are noticed.
    return fields.shares.at(-1)!
  }

  function remove({ key, steps: freed }: Share) {
    fields.shares = fields.shares.filter((share) => share.key !== key)
    // The steps are unticked along with the share, so they can be chosen anew.
    fields.chosen = fields.chosen.filter((id) => !freed.some((step) => step.id === id))
  }

  /** A factory that cuts itself begins: the others have to wait until it is through. */
  function makeRoom(share: Pick<Share, 'factoryId'>) {
    // Shares that are cutting and nothing else stay. The cutter's own share goes too if it holds
    // more than that.
    const early = cutsItself(share) ? fields.shares.filter((each) => !isCuttingOnly(each)) : []
    early.forEach(remove)
    if (early.length) toast(cutterFirst)
    return !!early.length
  }

  function follow(userId?: number | '') {
    // An id that is not among the merchandisers leaves the head as it is.
    if (!merchandisers.some(({ id }) => id === asId(userId))) return
    fields.head.selfMerchandiser = asId(userId)
    fields.head.notice.toUserId = String(userId)
  }

  // A count and not a flag, because readings overlap and the first to end must not look like the
  // last.
  const reading = ref(0)

  /** False: it did not come. */
  async function read(load: () => Promise<void>) {
    reading.value++
    try {
      await load()
      return true
    } catch (reason) {
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
      return false
    } finally {
      reading.value--
    }
  }

  const readPrices = (share: Share) =>
    read(async () => {
      const { categoryId } = order
      const factoryId = asId(share.factoryId)
      const [known, [agreed]] = await Promise.all([
        isFirstOut({ categoryId, factoryId, type: priceTypes.steps, color: colours.join() }),
        categoryFactoryPriceList({ categoryId, factoryId, currentPage: 1, pageSize: 10 }),
      ])
      const named = known.map(({ color }) => color)
      // If another factory was chosen while this was read, the answer is dropped.
      if (share.factoryId === factoryId) takePrices(share, pricesOfShare(share, named, agreed?.price, rates))
    })

  // Those of a form that comes back were agreed when it was left.
  for (const share of fields.shares.filter(({ factoryId }) => factoryId)) {
    // Takes away the prices agreed back then but not the typed ones, so no outdated price stands
    // while the new are read.
    takePrices(share, {})
    void readPrices(share)
  }

  async function choose(share: Share, factoryId: number) {
    // Both are cleared together, so nothing typed for the former factory is carried over to the
    // new one.
    Object.assign(share, { factoryId, prices: {}, agreed: {} })
    if (!makeRoom(share)) {
      follow(factoryOf(share)?.coordinator)
      const told = fields.shares.filter(needsMaterial).map((each) => each.factoryId)
      const names = factories.filter((each) => told.includes(each.factoryId)).map(({ name }) => name)
      // Replaces the whole text with one that names the factories of all shares needing material;
      // with none of them it stays as it is.
      if (names.length) fields.head.notice.content1 = noticeText(order, names.join('、'))
    }
    await readPrices(share)
  }

  /** Divides the steps as they were divided before. */
  const repeat = (id: number) =>
    read(async () => {
      const { content } = await userOutDistributionDetail({ id })
      await give(JSON.parse(content) as SavedShare[])
    })

  async function give(saved: SavedShare[]) {
    // The first entry speaks for the whole division. An empty one leaves the head alone and adds
    // nothing.
    const [{ selfMerchandiser, orderNotify } = {} as SavedShare] = saved
    if (selfMerchandiser) {
      follow(selfMerchandiser)
      if (orderNotify) fields.head.notice = savedNotice(orderNotify, fields.head.notice)
    }
    const added = saved.flatMap((each) => {
      const chosen = savedSteps(each, steps).map(({ id }) => id)
      // Steps ticked before stay ticked, and the set keeps any from being listed twice.
      fields.chosen = [...new Set([...fields.chosen, ...chosen])]
      const share = newShare(steps, chosen, fields.shares)
      if (share && makeRoom({ factoryId: each.tenantId })) return []
      // Without a share `keep` only shows its message, and the empty list drops the entry.
      return keep(share && { ...share, factoryId: each.tenantId }) ?? []
    })
    await Promise.all(
      added.map(async (share) => {
        follow(factoryOf(share)?.coordinator)
        // Unlike in `choose`, a share whose prices were refused is taken out again; the others
        // stay.
        if (!(await readPrices(share))) remove(share)
      }),
    )
  }

  return { add, remove, choose, repeat, reading, cutsItself }
}

export const cutterFirst = '选择自己裁床加工厂只能先外发裁床，等裁床做完后在补发车间、尾部工序给其他加工厂'
