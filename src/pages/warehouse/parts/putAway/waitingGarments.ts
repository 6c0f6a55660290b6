// What a put-away shows of garments, good ones and defects.
import { accSub } from '@/domain/arithmetic'
import type { StoredAt } from '@/domain/warehouse/positions'
import type { ShelvingProduct } from '@/domain/warehouse/putAway'
import type { WaitingGoods } from './usePutAway'

type Stored = Pick<StoredAt, 'position' | 'storedNum'>[]

/** Positions as some lists tell them. */
export const storedOn = (places?: readonly { position: string; number: number }[] | null): Stored | undefined =>
  places?.map(({ position, number: storedNum }) => ({ position, storedNum }))

/** The server tells all that came in; what lies on positions already is a part of that. */
export function waitingGarments(found: ShelvingProduct, stored?: Stored): Omit<WaitingGoods, 'send'> {
  const { code: name, img, receiveWay, number: received, shelvesNumber } = found
  const open = accSub(received, shelvesNumber)
  return {
    name,
    img,
    receiveWay,
    received,
    number: open,
    quantity: open,
    stored,
    figures: [
      ['暂存位库存', received],
      ['已上架数', shelvesNumber],
    ],
    facts: [
      ['所在仓位', stored?.[0]?.position],
      ['类目', found.className],
      ['颜色', found.color],
      ['尺码', found.size],
      ['应入仓位', found.depotDetailNum || 0],
    ],
  }
}

export const exceedsOpen = '上架数量不能大于暂存位库存-已上架数'
