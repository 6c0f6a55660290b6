// The backend's actions for the lines of each type of out order.
import * as api from '@/api/production/productionApi'
import { goodsStockQuantityRefPurchaeDetailList } from '@/api/warehouse/depotApi'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { getTypes } from '@/domain/styles/materials/material'
import { isInStrips, isOut, type OutLineRow } from '@/domain/warehouse/outOrders/issuing'
import { returnStatuses, type ListedOutLine } from '@/domain/warehouse/outOrders/outLine'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { offered, type PositionEntry } from '@/domain/warehouse/outOrders/outPlaces'
import { lineRules, type LineOrder, type LineType } from '@/domain/warehouse/outOrders/outRules'
import { joinIds } from '@/utils/lists'
import type { Request } from '@/utils/sending/requests'
import { saysSame } from '@/utils/sending/saysSame'
import { sendOnce } from '@/utils/sending/sendOnce'

type Sent = { jsonStr: string }
/**
 * The address travels with the function, because isIssue recognises a request by comparing its url
 * with that of the issue call.
 */
type Send = ((sent: Sent) => Promise<unknown>) & { url: string }

type Order = Pick<LineOrder, 'id' | 'type'>

/**
 * The optional members steer the code below by being there or not. Without issueCut, strips leave
 * in the same call as everything else; without remove, a save is answered with the whole stored
 * list; without charge, lineCalls gives undefined under that name.
 */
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
  revoke: (lines: { ids: string; type: number }) => Promise<unknown>
}

/** Some call the same text otherwise. */
const asDetails = (action: ((sent: { details: string }) => Promise<unknown>) & { url: string }): Send =>
  Object.assign(({ jsonStr }: Sent) => action({ details: jsonStr }), { url: action.url })

/**
 * The other material types spread this set, so a change here also reaches those that don't replace
 * the member.
 */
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
  // The order's own type is ignored in favour of a fixed 0; packagingReturn overrides this to send
  // 1.
  revoke: ({ ids }) => api.outOrderRevokeMaterial({ ids, type: 0 }),
}

const calls: Record<LineType, Calls> = {
  [outTypes.putOut]: { ...materials, load: loadPutOut, save: api.outMajorsUpdate, issue: api.outMajorsConfirm },
  [outTypes.materialReturn]: materials,
  [outTypes.paidReplenishment]: { ...materials, charge: api.addProductionExtraFee },
  [outTypes.shortReplenishment]: materials,
  [outTypes.materialRequisition]: {
    ...materials,
    save: asDetails(api.returnGoodsAddMajor),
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
    revoke: ({ ids }) => api.outOrderRevokeMaterial({ ids, type: 1 }),
  },
  [outTypes.packagingRequisition]: {
    ...packaging,
    load: (outOrderId) => api.outCommonDetailMaterialList({ outOrderId }),
    save: asDetails(api.outCommonDetailMaterialSave),
    issue: api.outCommonDetailMaterialConfirmOutNew,
  },
  [outTypes.advance]: {
    ...packaging,
    save: api.outMaterialAdd,
    // Deleting goes through the save call here: the lines are sent once more, marked as deleted.
    // The status stands after the spread so that it wins over one from saveEntry.
    remove(lines, { id, type }) {
      const gone = lines.map((line) => ({
        ...lineRules[type].saveEntry(id, line),
        status: returnStatuses.deleted,
      }))
      return api.outMaterialAdd({ jsonStr: JSON.stringify(gone) })
    },
  },
}

interface Entry {
  /** Its line, under one of two names; a new one has none. */
  id?: Id
  ids?: Id
  outOrderId?: number
  strip?: number
}

/**
 * Reads the list under either name, since asDetails passes the text on as `details`. With neither,
 * JSON.parse throws.
 */
const entriesIn = ({ jsonStr, details = jsonStr }: Partial<Sent & { details: string }>) =>
  JSON.parse(details!) as Entry[]

/**
 * Made for flatMap: a sent entry becomes its stored counterpart, or an empty list when there is
 * none, so unmatched entries drop out. The strip comes from the sent entry, not from the stored
 * one.
 */
const sameIn =
  (stored: Entry[], isNew: (line: Entry) => boolean = () => false) =>
  (entry: Entry) => {
    const { ids, id = ids, strip } = entry
    const says = { ...entry, strip: undefined } // strips join a new line later
    // An entry with an id is matched by that alone, whatever else it says. One without is matched
    // by content, and only among lines that isNew accepts; otherwise an older line with equal
    // content could pass for the new one.
    const found = stored.find((each) => (id ? isSameCode(id, each.id!) : isNew(each) && saysSame(says, each)))
    return found ? { ...found, strip } : []
  }

const idsOf = (lines: readonly OutLineRow[]) => joinIds(lines as { id: Id }[])

/** Counted materials that were kept for the order tell where they lie now. */
async function loadPutOut(id: number) {
  const lines = await api.majorsDetail({ id })
  return Promise.all(
    (lines ?? []).map(async (line) => {
      // Strips, and goods that don't come from stock, pass unchanged and cost no further request.
      if (line.getType !== getTypes.fromStock || isInStrips(line)) return line
      const { purchaseOrderId, detailId } = line
      const asked = { purchaseOrderId, detailId, type: 4, outOrderId: id } as const
      // A failed request is swallowed for its own line; without the catch, Promise.all would
      // reject and the whole order would fail to load.
      const places = await goodsStockQuantityRefPurchaeDetailList(asked).catch(() => undefined)
      return places ? { ...line, numberStr: JSON.stringify(places) } : line // else what is stored with it stays
    }),
  )
}

export function lineCalls(order: Order) {
  const { id, type } = order
  const { load, places, save, issue, issueCut, charge, remove, revoke } = calls[type]
  const { issueEntry, saveEntry } = lineRules[type]

  // Levels the answers of the different load calls, so that templateId and refId can be read alike
  // for each type. The order's id is put on every line because isIssue and newestLine rely on it.
  // An empty answer gives an empty list.
  async function loadAll() {
    const lines = await load(id)
    return (lines ?? []).map((line) => ({
      ...line,
      outOrderId: id,
      templateId: type === outTypes.putOut ? line.templateId : line.majorsId,
      refId: type === outTypes.packagingRequisition ? line.refId : line.materialId!,
    }))
  }

  const issueOnce = (call: Send, lines: readonly OutLineRow[]) =>
    sendOnce(call, { jsonStr: JSON.stringify(lines.map((line) => issueEntry(id, line))) }, async (sent) => {
      const left = (await loadAll()).filter(isOut).map((line) => ({ id: line.id, ids: line.id }))
      return [{ jsonStr: JSON.stringify(entriesIn(sent).flatMap(sameIn(left))) }]
    })

  return {
    load: loadAll,
    places: async (line: OutLineRow) => offered(await places(line)),
    /** `before` are the ids of the lines that the server had until now. */
    save: (lines: readonly OutLineRow[], before: readonly Id[] = []) =>
      sendOnce(save, { jsonStr: JSON.stringify(lines.map((line) => saveEntry(id, line))) }, async (sent) => {
        // Stored lines pass through saveEntry as the sent ones did, so that both have the same
        // form when they are compared.
        const stored = (await loadAll()).map((line) => saveEntry(id, line))
        const isNew = (line: Entry) => !before.includes(line.id!)
        // With a remove call, only the counterparts of the sent entries matter, and other stored
        // lines are left out. Without it a save stands for the whole order, so a line that should
        // have gone still shows up in this text.
        const text = JSON.stringify(remove ? entriesIn(sent).flatMap(sameIn(stored, isNew)) : stored)
        return [{ jsonStr: text, details: text }]
      }),
    revoke: (lines: readonly OutLineRow[]) => revoke({ ids: idsOf(lines), type }),

    // The two groups go one after the other, and an empty group makes no call. If the first call
    // fails, the cut strips are not sent.
    async issue(lines: readonly OutLineRow[]) {
      const cut = issueCut ? lines.filter(isInStrips) : []
      const others = lines.filter((line) => !cut.includes(line))
      if (others.length) await issueOnce(issue, others)
      if (issueCut && cut.length) await issueOnce(issueCut, cut)
    },
    /** An issue of this order. */
    isIssue: ({ url, content }: Request) =>
      url === issue.url && entriesIn(JSON.parse(content)).some((entry) => entry.outOrderId === id),
    charge: charge && ((lines: readonly OutLineRow[]) => charge({ ids: idsOf(lines) })),
    remove: remove && ((lines: readonly OutLineRow[]) => remove(lines, order)),
  }
}
