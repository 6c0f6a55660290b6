// The backend's actions for the lines of each type of out order.
import { goodsStockQuantityRefPurchaeDetailList } from '@/api/depotApi'
import * as api from '@/api/productionApi'
import { isInStrips, issueEntry, saveEntry, type OutLineRow } from '@/domain/warehouse/issuing'
import type { Id } from '@/domain/codes/scannedCode'
import type { ListedOutLine, ListedOutOrder, PositionEntry } from '@/domain/warehouse/outOrder'
import { offered } from '@/domain/warehouse/outPlaces'
import { joinIds } from '@/utils/lists'
import { warn } from '@/utils/messages'

type Send = (sent: { jsonStr: string }) => Promise<unknown>

interface Calls {
  load: (outOrderId: number) => Promise<ListedOutLine[]>
  places: (line: OutLineRow) => Promise<PositionEntry[]>
  save: Send
  issue: Send
  revoke: (lines: { ids: string; type: string }) => Promise<unknown>
}

const materials: Calls = {
  load: (outOrderId) => api.outOrderDetail({ outOrderId }),
  places: ({ templateId, purchaseOrderId, detailId }) =>
    api.getUseableStockNumberList({ majorId: templateId!, purchaseOrderId, refId: detailId }),
  save: api.returnGoodsUpdate,
  issue: api.returnGoodsReturnConfirm,
  revoke: api.outOrderRevoke,
}

const packaging: Calls = {
  load: (id) => api.outOrderMaterialsDetail({ id }),
  places: ({ refId }) => api.getUseableStockNumberListForMaterial({ majorId: refId! }),
  save: api.outMaterialUpdate,
  issue: api.outMaterialsConfirm,
  revoke: ({ ids, type }) => api.outOrderRevokeMaterial({ ids, type: type === '5' ? '1' : '0' }),
}

const calls: Record<string, Calls> = {
  0: { ...materials, load: loadPutOut, save: api.outMajorsUpdate, issue: api.outMajorsConfirm },
  1: materials,
  12: materials,
  13: materials,
  14: { ...materials, save: ({ jsonStr }) => api.returnGoodsAddMajor({ details: jsonStr }) },
  2: packaging,
  5: {
    ...packaging,
    load: (outOrderId) => api.outOrderMaterialDetail({ outOrderId }),
    places: ({ materialId, purchaseOrderId, id }) =>
      api.getUseableStockNumberListForMaterial({ majorId: materialId!, purchaseOrderId, refId: id }),
    save: api.returnGoodsUpdate,
    issue: api.returnGoodsMaterialOutConfirm,
  },
  9: {
    ...packaging,
    load: (outOrderId) => api.outCommonDetailMaterialList({ outOrderId }),
    save: ({ jsonStr }) => api.outCommonDetailMaterialSave({ details: jsonStr }),
    issue: api.outCommonDetailMaterialConfirmOutNew,
  },
  11: { ...packaging, save: api.outMaterialAdd },
}

/** Counted materials that were kept for the order tell where they lie now. */
async function loadPutOut(id: number) {
  const lines = await api.majorsDetail({ id })
  return Promise.all(
    (lines ?? []).map(async (line) => {
      if (line.getType !== '1' || isInStrips(line)) return line
      const { purchaseOrderId, detailId, outOrderId } = line
      const asked = { purchaseOrderId, detailId, type: 4, outOrderId } as const
      const places = await goodsStockQuantityRefPurchaeDetailList(asked).catch(() => undefined)
      return places ? { ...line, numberStr: JSON.stringify(places) } : line // else what is stored with it stays
    }),
  )
}

type Order = Pick<ListedOutOrder, 'id' | 'type'>

export function lineCalls({ id, type }: Order) {
  const { load, places, save, issue, revoke } = calls[type]
  const send = (call: Send, entries: unknown[]) => call({ jsonStr: JSON.stringify(entries) })
  const entriesOf = (lines: readonly OutLineRow[]) => lines.map((line) => issueEntry(type, id, line))

  return {
    async load() {
      const lines = await load(id)
      return (lines ?? []).map((line) => ({
        ...line,
        templateId: line.templateId ?? line.majorsId,
        refId: line.refId || line.materialId!,
      }))
    },
    places: async (line: OutLineRow) => offered(await places(line)),
    save: (lines: readonly OutLineRow[]) =>
      send(
        save,
        lines.map((line) => saveEntry(type, id, line)),
      ),
    revoke: (lines: readonly OutLineRow[]) => revoke({ ids: joinIds(lines as { id: Id }[]), type }),

    async issue(lines: readonly OutLineRow[]) {
      if (type !== '14') await send(issue, entriesOf(lines))
      else {
        const counted = entriesOf(lines.filter((line) => !isInStrips(line)))
        const cut = entriesOf(lines.filter(isInStrips))
        if (counted.length) await send(issue, counted)
        if (cut.length) await send(api.returnGoodsApplyUseOut, cut)
      }
      if (type === '12') await chargeFactory(lines)
    },
  }
}

/** The goods have left: only the fee can still fail. */
async function chargeFactory(lines: readonly OutLineRow[]) {
  try {
    await api.addProductionExtraFee({ ids: joinIds(lines as { id: Id }[]) })
  } catch (reason) {
    warn('物料已出库，补发费用没有登记，请勾选后登记补发费用')
    throw reason
  }
}
