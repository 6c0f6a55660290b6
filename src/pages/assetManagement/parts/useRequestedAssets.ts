import { watch } from 'vue'
import { assetCommonList, assetList } from '@/api/office/assetApi'
import { assetReturnList } from '@/api/office/assetApplyApi'
import { loadTenantUsers } from '@/components/people/useTenantUsers'
import { useRecord } from '@/components/records/useRecord'
import { useScan } from '@/components/scan/useScan'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { readWarehouseLabel } from '@/domain/codes/warehouseLabels'
import type { Asset } from '@/domain/office/asset'
import { fittingAssets, requestKind, type KindOfRequest, type RequestForm } from '@/domain/office/assetRequest'
import { store } from '@/store'
import { toast } from '@/utils/messages'
import { useKnownAssets } from './useKnownAssets'

/**
 * The assets that a request names: what the applicant can bring back stands there at once, others are picked or scanned.
 * A request that is changed keeps its own: only a new one is open to them.
 */
export function useRequestedAssets(
  kind: KindOfRequest,
  form: RequestForm,
  {
    isOpen,
    mayAdd,
    added,
    refill,
  }: {
    isOpen: boolean
    mayAdd: boolean
    /** The user is to see it. */
    added(asset: Asset): void
    refill(fields: Partial<RequestForm>): void
  },
) {
  const read = kind.type === requestKind.return ? assetReturnList : assetCommonList
  /** Of what is used up, it counts how much of it he has. */
  const byHolder = () => (kind.forOthers ? { applyUserId: form.applyUserId } : {})

  const { known, unread, keep, learn } = useKnownAssets(
    () => form.lines.map(({ assertId }) => assertId),
    (id) => read({ ...byHolder(), id, assetStatusStr: '0,1,2,3', currentPage: 1, pageSize: 10 }),
  )

  /** What the applicant can bring back. */
  const readHeld = async () =>
    kind.forOthers && form.applyUserId
      ? read({ ...byHolder(), applied: 1, assetStatus: kind.from, currentPage: 1, pageSize: 1000 })
      : []

  /** As the assets are by now: he may have hundreds, and they come in one list. */
  async function renew() {
    const held = isOpen ? await readHeld().catch(() => []) : []
    keep(...held)
    const ids = new Set(held.map(({ id }) => id))
    await Promise.all(form.lines.map(({ assertId }) => ids.has(assertId) || learn(assertId)))
  }

  /** What a new request begins with: the department of the user, and what the applicant has. */
  const begun = useRecord(async () => {
    if (!isOpen) return
    const { userId } = store.user!
    const [users, held] = await Promise.all([loadTenantUsers().catch(() => []), readHeld()])
    return { applyCompanyId: users.find(({ id }) => id === userId)?.orgaId ?? '', held }
  })
  if (kind.forOthers)
    watch(
      () => form.applyUserId,
      () => {
        form.lines = [] // they are the other one's
        void begun.renew()
      },
    )
  watch(
    () => begun.data,
    (data, former) => {
      if (!data) return
      keep(...data.held)
      const lines = data.held.map(lineOf)
      if (former) form.lines = lines
      else refill({ applyCompanyId: data.applyCompanyId, lines })
    },
  )

  function add(asset: Asset) {
    keep(asset)
    if (!form.lines.some(({ assertId }) => assertId === asset.id)) form.lines.push(lineOf(asset))
    added(asset)
  }

  const scan = useScan(async ({ goodType, goodsId }: ScannedCode) => {
    if (!mayAdd || goodType !== 'ASS' || !goodsId) return
    const sought = { ...fittingAssets(kind), ...byHolder(), code: goodsId, currentPage: 1, pageSize: 100 }
    const asset = (await assetList(sought)).find(({ code }) => code === goodsId)
    if (asset) add(asset)
    else toast(`扫的商品必须是在${kind.title}资产列表查出的资产`)
  }, readWarehouseLabel)

  return { known, unread, learn, renew, begun, add, scan }
}

const lineOf = ({ id }: Asset) => ({ assertId: id, check: true, useQuantity: '' })
