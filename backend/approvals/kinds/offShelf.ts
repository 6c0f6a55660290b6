// Garments that are to be taken off the shelf, and what approvers have taken off. Stock moves when the keeper does it.
import { banApplyStatList, banApplyStatSum, findBySkuId, getBilledInfo } from '@/api/approvals/applicationApi'
import { applicationStatus, applicationType, stands } from '@/domain/approvals/application'
import {
  appliedAndTaken,
  appliedIn,
  faultsInOffShelf,
  faultsInTaken,
  piecesOf,
  takenIn,
  type anyStatistic,
  type AppliedLine,
  type GarmentLine,
  type OffShelfApplication,
  type OffShelfStatistic,
  type TakenLine,
} from '@/domain/approvals/kinds/offShelf'
import { OffShelf, offShelfTable } from '@/domain/approvals/options'
import { sumBy } from '@/domain/arithmetic'
import { firstFault } from '@/domain/faults'
import { isAmong } from '@/domain/options'
import { billed, paidQuantity } from '../../finance/bills'
import { numberIn } from '../../formFields'
import { factoryNamed } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { orders } from '../../production/orders/orders'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent, toAll } from '../../server'
import { skus, styles } from '../../styles/styles'
import { orderOffShelf } from '../../warehouse/outOrders/approvedOrders'
import { purchaseOrders } from '../../warehouse/purchases/purchases'
import { freeStock } from '../../warehouse/stock/stock'
import { applications, kinds, lineIds, type StoredApplication } from '../applications'

/**
 * A line whose SKU was not found has an empty skuId, which Number turns into 0. The same figure
 * answers the page and limits the quantities in read and change, so both work from one stock.
 */
const stockOf = ({ skuId }: { skuId: number | string }) => freeStock(0, Number(skuId))

answer(findBySkuId, stockOf, toAll)

answer(
  getBilledInfo,
  ({ skuId, orderId, factoryId }) => {
    // The order id belongs to the purchase order, not to the production order, hence the detour.
    // One purchase order may have several production orders at the factory.
    const made = orders.all(
      (order) => order.factoryId === Number(factoryId) && purchaseOrders.get(order.purchaseOrderId).orderId === orderId,
    )
    // Adds up what was paid for this SKU over those orders: 30 paid on one and 20 on another make
    // 50.
    return { payQuantity: sumBy(made, ({ id }) => paidQuantity(billed.order, id, Number(skuId))) }
  },
  toAll,
)

/**
 * The template gives applyOrderId, applySkuCode, applyNumber and the same three with ban, all
 * optional, because one array carries both sorts of line.
 */
type SentLine = Partial<Record<`${'apply' | 'ban'}${'OrderId' | 'SkuCode' | 'Number'}` | 'id', string | number>>

/**
 * Only the SKU code is believed; the SKU id and the style are looked up from it. An unknown code
 * leaves them empty and does not throw here, so the line still reaches the fault check. A missing
 * or zero id becomes ''. The quantity stays text until asApplied or asTaken turns it into a
 * number.
 */
function lineIn(orderId: unknown, skuCode: unknown, quantity: unknown, id: unknown): GarmentLine {
  const sku = skus.find(({ code }) => code === skuCode)
  const style = sku && styles.get(sku.categoryId)
  return {
    id: Number(id) || '',
    orderId: String(orderId ?? ''),
    categoryId: style?.id ?? '',
    categoryNum: style?.categoryNum ?? '',
    skuId: sku?.id ?? '',
    skuCode: sku?.code ?? '',
    quantity: String(quantity ?? ''),
  }
}

/**
 * A line is sorted by which key it has, not by its value, so one with an empty applyOrderId still
 * counts as applied for. Applied lines lose their id here; taken ones keep it, since change
 * compares it with the stored ones. Empty details mean no lines.
 */
function linesIn(details: string) {
  const sent: SentLine[] = JSON.parse(details || '[]')
  return {
    applied: sent
      .filter((line) => 'applyOrderId' in line)
      .map((line) => lineIn(line.applyOrderId, line.applySkuCode, line.applyNumber, '')),
    taken: sent
      .filter((line) => 'banOrderId' in line)
      .map((line) => lineIn(line.banOrderId, line.banSkuCode, line.banNumber, line.id)),
  }
}

/**
 * Draws a new id at each call, so call it once for a line that is to be stored.
 */
const asApplied = (line: GarmentLine) =>
  ({
    id: lineIds.add({}).id,
    applyOrderId: line.orderId,
    applyCategoryId: line.categoryId,
    applyCategoryNum: line.categoryNum,
    applySkuId: line.skuId,
    applySkuCode: line.skuCode,
    applyNumber: Number(line.quantity),
  }) as AppliedLine

/**
 * Builds a line ready to be stored without the fault check that read makes; the caller answers for
 * the SKU code and the quantity.
 */
export const appliedLine = (orderId: string, skuCode: string, quantity: number) =>
  asApplied(lineIn(orderId, skuCode, quantity, ''))

/**
 * Keeps an id that the line already has and draws one only for an empty id. Callers must therefore
 * blank ids that are not the application's own.
 */
const asTaken = (line: GarmentLine) =>
  ({
    id: line.id || lineIds.add({}).id,
    banOrderId: line.orderId,
    banCategoryId: line.categoryId,
    banCategoryNum: line.categoryNum,
    banSkuId: line.skuId,
    banSkuCode: line.skuCode,
    banNumber: Number(line.quantity),
  }) as TakenLine

const linesOf = ({ fields }: StoredApplication) => fields as OffShelfApplication

/**
 * Empty parts drop out: order A1, SKU B2 and quantity 3 give "A1 B2 3件", and without an order "B2
 * 3件".
 */
const worded = (lines: GarmentLine[]) =>
  lines.map(({ orderId, skuCode, quantity }) => [orderId, skuCode, `${quantity}件`].filter(Boolean).join(' '))

/**
 * The comparison is strict, so banType must be stored as the number that read makes of it. A value
 * without an option throws.
 */
const typeOf = ({ banType }: StoredApplication['fields']) => OffShelf().find(({ value }) => value === banType)!.label

/**
 * One taken line is enough to replace the applied ones altogether; the two are not merged. With 10
 * applied for and 8 taken off, 8 count.
 */
const goodsOf = ({ applyDetailList, banDetailList }: OffShelfApplication) =>
  banDetailList.length ? takenIn(banDetailList) : appliedIn(applyDetailList)

/** The others stay in the house, on other positions. */
const leaves = ({ banType }: StoredApplication['fields']) =>
  offShelfTable.some(({ value, leavesHouse }) => leavesHouse && value === banType)

/** A line for each SKU, whatever order it was bought with. */
function orderOut(application: StoredApplication) {
  // Called through moved and again from changed, so it must leave quietly when the application is
  // not approved or the garments stay in the house.
  if (application.status !== applicationStatus.approved || !leaves(application.fields)) return
  const goods = goodsOf(linesOf(application))
  // Ids are turned into numbers first, so that 7 and "7" fall together. SKU 7 with 3 pieces for
  // one order and 5 for another becomes one entry of 8.
  const pieces = [...new Set(goods.map(({ skuId }) => Number(skuId)))].map((skuId) => ({
    skuId,
    quantity: piecesOf(goods.filter((line) => Number(line.skuId) === skuId)),
  }))
  // Hands over the full totals at each call, also after an approved application was edited, and
  // not the difference from before.
  orderOffShelf(application, pieces)
}

kinds[applicationType.offShelf] = {
  rights: {
    file: ['banApply'],
    revoke: 'cancelReimbursement',
    everybody: 'banDisplay',
    statistics: 'banApplyStatList',
  },
  read({ reworkFactoryId, applyReason, details, ...sent }) {
    const [banType, dealType] = [numberIn(sent.banType), numberIn(sent.dealType)]
    const { applied, taken } = linesIn(details)
    const typed = { reworkFactoryId: Number(reworkFactoryId) || ('' as const), banType, dealType, applyReason }
    // Runs before asApplied and asTaken, so a refused form uses up no line ids.
    const fault = firstFault(faultsInOffShelf({ ...typed, applied, taken }, stockOf))
    if (fault) throw new Refusal(fault)
    return {
      ...typed,
      reworkFactoryName: typed.reworkFactoryId ? factoryNamed(typed.reworkFactoryId) : '',
      applyDetailList: applied.map(asApplied),
      banDetailList: taken.map((line) => asTaken({ ...line, id: '' })), // they were another application's
    }
  },
  // Tells what was applied for, even after approvers have entered what they took off; work below
  // tells the latter.
  summary: (fields) => [typeOf(fields), fields.applyReason, ...worded(appliedIn(fields.applyDetailList))],
  work: (fields) => [
    {
      asks: '请下架出库',
      right: leaves(fields) ? 'productCheckout' : undefined,
      lines: [typeOf(fields), ...worded(goodsOf(fields as OffShelfApplication))],
    },
  ],
  moved: orderOut,
  changed(application) {
    const { status, fields } = application
    // Must come before orderOut: with an empty list goodsOf would fall back to the applied lines
    // and order those out instead.
    if (status === applicationStatus.approved && !fields.banDetailList.length)
      throw new Refusal('审批通过后至少保留一条下架信息')
    orderOut(application)
  },
  lines: (fields) =>
    appliedAndTaken(fields as OffShelfApplication).map((line) => ({
      purchaseCode: line.orderId,
      categoryNum: line.categoryNum,
      applyQuantity: line.applyNumber,
      banQuantity: line.banNumber,
    })),
  // A filter that was not sent lets everything through. Order and style number must be found in
  // the same line: the order of one line and the style of another do not match. An application
  // without applied lines is never found, as some answers false for an empty list.
  isSought: ({ banType, dealType, applyReason, reworkFactoryId, applyDetailList }, sent) =>
    isAmong(sent.banType, banType) &&
    isAmong(sent.dealType, dealType) &&
    (!sent.reworkFactoryId || reworkFactoryId === Number(sent.reworkFactoryId)) &&
    applyReason.includes(sent.applyReason ?? '') &&
    appliedIn(applyDetailList).some(
      ({ orderId, categoryNum }) =>
        orderId.includes(sent.applyOrderId ?? '') && categoryNum.includes(sent.applyCategoryNum ?? ''),
    ),
  /** Afterwards nobody can enter it any more. */
  missing: (application) =>
    application.at === application.nodes.at(-1) && !linesOf(application).banDetailList.length
      ? '请先点击“编辑”，填写下架信息'
      : undefined,
  change({ banDetailList }, { details }) {
    // Only the taken lines are read; applied lines among the details change nothing.
    const { taken } = linesIn(details)
    /** What was taken off before may have left the stock. */
    const before = ({ skuId }: GarmentLine) =>
      sumBy(
        (banDetailList as TakenLine[]).filter(({ banSkuId }) => banSkuId === skuId),
        'banNumber',
      )
    // The limit is the larger of the free stock and what this application already took of the SKU.
    // With 5 taken before and no stock left, 5 can be saved again; with 8 in stock the limit is 8,
    // not 13.
    const fault = firstFault(faultsInTaken(taken, (line) => Math.max(stockOf(line), before(line))))
    if (fault) throw new Refusal(fault)
    const own = banDetailList.map(({ id }: TakenLine) => id)
    // An id that is not among this application's own lines is blanked, so asTaken draws a new one.
    // A stored line that was not sent is absent from the result.
    return { banDetailList: taken.map((line) => asTaken(own.includes(line.id) ? line : { ...line, id: '' })) }
  },
  removable: { lines: 'banDetailList' },
}

/** Applications that are under review or approved, with what was taken off. */
function statistics(sent: Partial<Sent<typeof anyStatistic>>, { member }: Caller) {
  const { categoryNum = '', orderId = '', createTimeStart = '', createTimeEnd = '' } = sent
  // Days are compared as text by the first ten characters of createTime. An empty start needs no
  // check of its own, since any text is at least ''; an empty end does. Style and order filters
  // look at the taken lines, so with either of them applications with nothing taken off drop out.
  const found = applications.all(
    (each) =>
      each.type === applicationType.offShelf &&
      each.tenantId === member?.tenantId &&
      stands(each) &&
      (!sent.status || each.status === Number(sent.status)) &&
      (!sent.userId || each.userId === Number(sent.userId)) &&
      each.createTime.slice(0, 10) >= createTimeStart &&
      (!createTimeEnd || each.createTime.slice(0, 10) <= createTimeEnd) &&
      kinds[applicationType.offShelf]!.isSought!(each.fields, { ...sent }) &&
      (!(categoryNum || orderId) ||
        linesOf(each).banDetailList.some(
          (line) => line.banCategoryNum.includes(categoryNum) && line.banOrderId.includes(orderId),
        )),
  )
  return found.map((each) => {
    // The total below is added up from these same lines, so it agrees with the details shown
    // beside it.
    const detailVoList = appliedAndTaken(linesOf(each)).map((line) => ({ ...line, id: Number(line.id) }))
    const { banType, dealType, applyReason, reworkFactoryName } = linesOf(each)
    return {
      id: each.id,
      username: nameOf(each.userId),
      status: each.status as OffShelfStatistic['status'],
      createTime: each.createTime,
      imageList: each.img,
      banType,
      dealType,
      applyReason,
      reworkFactoryName,
      banTotalQuantity: sumBy(detailVoList, 'banNumber'),
      detailVoList,
    }
  })
}

answer(banApplyStatList, (sent, caller) => pageOf(statistics(sent, caller), sent), 'banApplyStatList')
// Sums over all that was found, not over the page that the list shows.
answer(banApplyStatSum, (sent, caller) => sumBy(statistics(sent, caller), 'banTotalQuantity'), 'banApplyStatList')
