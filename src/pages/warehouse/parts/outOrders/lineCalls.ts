// The backend's actions for the lines of each type of out order.
import * as api from '@/api/production/productionApi'
import { goodsStockQuantityRefPurchaeDetailList } from '@/api/warehouse/depotApi'
import type { Id } from '@/domain/id'
import { getTypes } from '@/domain/styles/materials/material'
import { isInStrips, type OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { returnStatuses, type ListedOutLine } from '@/domain/warehouse/outOrders/outLine'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { offered, type PositionEntry } from '@/domain/warehouse/outOrders/outPlaces'
import { lineRules, type LineOrder, type LineType } from '@/domain/warehouse/outOrders/outRules'
import { joinIds } from '@/utils/lists'
import { warn } from '@/utils/messages'

type Send = (sent: { jsonStr: string }) => Promise<unknown>

type Order = Pick<LineOrder, 'id' | 'type'>

interface Calls {
  load: (outOrderId: number) => Promise<ListedOutLine[]>
  places: (line: OutLineRow) => Promise<PositionEntry[]>
  save: Send
  issue: Send
  /** What is cut off strips goes by itself. */
  issueCut?: Send
  /** The factory pays for what it got. */
  charge?: (lines: { ids: string }) => Promise<unknown>
  /** Without it a line goes when all others are saved. */
  remove?: (lines: readonly OutLineRow[], order: Order) => Promise<unknown>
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
  revoke: ({ ids }) => api.outOrderRevokeMaterial({ ids, type: '0' }),
}

const calls: Record<LineType, Calls> = {
  [outTypes.putOut]: { ...materials, load: loadPutOut, save: api.outMajorsUpdate, issue: api.outMajorsConfirm },
  [outTypes.materialReturn]: materials,
  [outTypes.paidReplenishment]: { ...materials, charge: api.addProductionExtraFee },
  [outTypes.shortReplenishment]: materials,
  [outTypes.materialRequisition]: {
    ...materials,
    save: ({ jsonStr }) => api.returnGoodsAddMajor({ details: jsonStr }),
    issueCut: api.returnGoodsApplyUseOut,
    remove: (lines) => api.returnGoodsDelete({ ids: idsOf(lines) }),
  },
  [outTypes.packagingPutOut]: packaging,
  [outTypes.packagingReturn]: {
    ...packaging,
    load: (outOrderId) => api.outOrderMaterialDetail({ outOrderId }),
    places: ({ materialId, purchaseOrderId, id }) =>
      api.getUseableStockNumberListForMaterial({ majorId: materialId!, purchaseOrderId, refId: id }),
    save: api.returnGoodsUpdate,
    issue: api.returnGoodsMaterialOutConfirm,
    revoke: ({ ids }) => api.outOrderRevokeMaterial({ ids, type: '1' }),
  },
  [outTypes.packagingRequisition]: {
    ...packaging,
    load: (outOrderId) => api.outCommonDetailMaterialList({ outOrderId }),
    save: ({ jsonStr }) => api.outCommonDetailMaterialSave({ details: jsonStr }),
    issue: api.outCommonDetailMaterialConfirmOutNew,
  },
  [outTypes.advance]: {
    ...packaging,
    save: api.outMaterialAdd,
    remove(lines, { id, type }) {
      const gone = lines.map((line) => ({
        ...lineRules[type].saveEntry(id, line),
        status: Number(returnStatuses.deleted),
      }))
      return api.outMaterialAdd({ jsonStr: JSON.stringify(gone) })
    },
  },
}

const idsOf = (lines: readonly OutLineRow[]) => joinIds(lines as { id: Id }[])

/** Counted materials that were kept for the order tell where they lie now. */
async function loadPutOut(id: number) {
  const lines = await api.majorsDetail({ id })
  return Promise.all(
    (lines ?? []).map(async (line) => {
      if (line.getType !== getTypes.fromStock || isInStrips(line)) return line
      const { purchaseOrderId, detailId, outOrderId } = line
      const asked = { purchaseOrderId, detailId, type: 4, outOrderId } as const
      const places = await goodsStockQuantityRefPurchaeDetailList(asked).catch(() => undefined)
      return places ? { ...line, numberStr: JSON.stringify(places) } : line // else what is stored with it stays
    }),
  )
}

export function lineCalls(order: Order) {
  const { id, type } = order
  const { load, places, save, issue, issueCut, charge, remove, revoke } = calls[type]
  const { issueEntry, saveEntry } = lineRules[type]
  const send = (call: Send, entries: unknown[]) => call({ jsonStr: JSON.stringify(entries) })
  const entriesOf = (lines: readonly OutLineRow[]) => lines.map((line) => issueEntry(id, line))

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
        lines.map((line) => saveEntry(id, line)),
      ),
    revoke: (lines: readonly OutLineRow[]) => revoke({ ids: idsOf(lines), type }),

    async issue(lines: readonly OutLineRow[]) {
      const cut = issueCut ? lines.filter(isInStrips) : []
      const others = lines.filter((line) => !cut.includes(line))
      if (others.length) await send(issue, entriesOf(others))
      if (issueCut && cut.length) await send(issueCut, entriesOf(cut))
      if (!charge) return
      try {
        await charge({ ids: idsOf(lines) })
      } catch (reason) {
        // The goods have left: only the fee can still fail.
        warn('物料已出库，补发费用没有登记，请勾选后登记补发费用')
        throw reason
      }
    },
    charge: charge && ((lines: readonly OutLineRow[]) => charge({ ids: idsOf(lines) })),
    remove: remove && ((lines: readonly OutLineRow[]) => remove(lines, order)),
  }
}
