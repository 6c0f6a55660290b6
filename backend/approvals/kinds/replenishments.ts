// Material that factories need again, for purchase orders that they make.
import * as api from '@/api/approvals/applicationApi'
import { applicationStatus, applicationType } from '@/domain/approvals/application'
import {
  faultsInReplenishment,
  boughtOutside,
  materialSources,
  payers,
  type CutPieces,
  type MaterialLine,
  type ReplenishedBatch,
  type ReplenishedLine,
  type Replenishment,
  type SupplyableOrder,
} from '@/domain/approvals/kinds/replenishment'
import { sumBy } from '@/domain/arithmetic'
import { firstFault } from '@/domain/faults'
import { isSameCode } from '@/domain/options'
import { unitList } from '@/domain/warehouse/units'
import { cut } from '../../deliveries/figures'
import { numberIn } from '../../formFields'
import { factoryNamed } from '../../partners/factories'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, toAll } from '../../server'
import { billOf } from '../../styles/materials/billsOfMaterials'
import { materials } from '../../styles/materials/materials'
import { skus } from '../../styles/styles'
import {
  orderedStyle,
  purchaseLines,
  purchaseOrders,
  purchaseRecords,
  purchaseSkus,
} from '../../warehouse/purchases/purchases'
import { freeStock } from '../../warehouse/stock/stock'
import { applicationOf, applications, kinds, reviews, type StoredApplication } from '../applications'
import { filedForms, fileForm } from '../filing'
import { asFiled } from '../shownApplications'

/** Each line has an id of its own, whatever application it belongs to. */
const lineIds = new Records<{ id: number }>()

/**
 * Lists the cut pieces by colour and size in the order of the purchase. SKUs of which nothing has
 * been cut are left out.
 */
const cutPieces = (purchaseOrderId: number): CutPieces[] =>
  purchaseSkus
    .inOrder((line) => line.purchaseOrderId === purchaseOrderId)
    .map(({ skuId }) => {
      const { color, size } = skus.get(skuId)
      return { color, size, quantity: sumBy(cut({ purchaseOrderId, skuId }), 'quantity') }
    })
    .filter(({ quantity }) => quantity)

function supplyable(purchaseCode: string): SupplyableOrder | undefined {
  // The code that people type is the purchase order's orderId; its id serves for the lookups that
  // follow. An unknown code gives undefined, which the callers handle in their own ways.
  const order = purchaseOrders.find(({ orderId }) => orderId === purchaseCode)
  if (!order) return
  const style = orderedStyle(order)
  // An order without a known style has an empty bill of materials, so its materials are still
  // listed, but without a consumption.
  const bill = style ? billOf(style.id) : []
  const cutDetailList = cutPieces(order.id)
  // Only purchase lines with a material template can be replenished. In majorsList, id is the
  // purchase line and refId the material. A consumption that is missing or zero becomes '', and
  // actualNum adds up the purchase records of that one line.
  return {
    categoryNum: order.categoryNum,
    orderNumber: sumBy(
      purchaseSkus.all(({ purchaseOrderId }) => purchaseOrderId === order.id),
      'quantity',
    ),
    cutNumber: sumBy(cutDetailList, 'quantity'),
    cutDetailList,
    distributePurchaser: order.buyerName,
    majorsList: purchaseLines
      .all(({ purchaseOrderId, templateId }) => purchaseOrderId === order.id && !!templateId)
      .reverse()
      .map(({ id, part, templateId }) => {
        // The unit goes out as its name; storedBatch turns it back into its index.
        const { templateName, unit } = materials.get(templateId)
        return {
          id,
          name: templateName,
          unit: unitList[unit],
          number: freeStock(2, templateId),
          part,
          refId: templateId,
          consumption: Number(bill.find((line) => line.templateId === templateId)?.consumption) || '',
          actualNum: sumBy(
            purchaseRecords.all(({ detailId }) => detailId === id),
            'quantity',
          ),
        }
      }),
  }
}

answer(
  api.reimbursementSupplyMajorsMajorsLiists,
  ({ purchaseCode }) => {
    const order = supplyable(purchaseCode)
    // The page expects a list, so an unknown code is an empty one and not an error.
    return order ? [order] : []
  },
  toAll,
)

/**
 * The id of a line is that of the purchase line from supplyable, not of a stored replenishment
 * line.
 */
interface SentBatch {
  purchaseCode: string
  list: Pick<MaterialLine, 'id' | 'quantity' | 'reason' | 'dutyType' | 'access'>[]
}

function storedBatch({ purchaseCode, list }: SentBatch): ReplenishedBatch {
  // Looks the order up afresh, so that names, units and stock come from the records and not from
  // the form. An unknown order has no materials, so the first line chosen for it is refused below.
  const { majorsList = [], ...order } = supplyable(purchaseCode) ?? {}
  const majorsDetailVos = list.map(({ id: majorsId, quantity, reason, dutyType, access }): ReplenishedLine => {
    const material = majorsList.find(({ id }) => id === Number(majorsId))
    if (!material) throw new Refusal(`采购单${purchaseCode}没有所选的物料`)
    const unit = unitList.indexOf(material.unit)
    // The order of the keys matters: the spread brings the purchase line's id and the unit's name,
    // and the later keys replace them with a new id and the unit's index. majorsId keeps the link
    // to the purchase line.
    return { ...material, id: lineIds.add({}).id, majorsId: material.id, unit, quantity, reason, dutyType, access }
  })
  return { ...(order as Omit<SupplyableOrder, 'majorsList'>), purchaseCode, majorsDetailVos }
}

const batchesOf = (fields: object) => (fields as Replenishment).batchVos

/**
 * A line with no source chosen yet is not bought, so work counts it with those to be handed out.
 */
const isBought = ({ access }: ReplenishedLine) => isSameCode(access, boughtOutside)

/** Who gets what, and who pays for it. */
function summary(fields: object, isMeant: (line: ReplenishedLine) => boolean = () => true) {
  // The first entry is the factory and who pays, and it is there even if isMeant lets no material
  // through. work relies on this when it counts the entries.
  const { factoryName, outOrderType } = fields as Replenishment
  const materials = batchesOf(fields).flatMap(({ purchaseCode, majorsDetailVos }) =>
    majorsDetailVos
      .filter(isMeant)
      .map(({ name, quantity, unit }) => `${purchaseCode} ${name} ${quantity}${unitList[unit] ?? ''}`),
  )
  return [[factoryName, payers(outOrderType)].filter(Boolean).join('，'), ...materials]
}

kinds[applicationType.material] = {
  rights: { file: ['supplyMajorsApply'], revoke: 'cancelReimbursement', everybody: 'supplyMajorsDisplay' },
  read({ factoryId, type, details }) {
    const sent: SentBatch[] = JSON.parse(details || '[]')
    // The fault check wants whole lines, so the fields that the form does not send are filled with
    // blanks. They are not stored: batchVos is built from what was sent.
    const batches = sent.map(({ purchaseCode, list }) => ({
      purchaseCode,
      list: list.map((line) => ({ ...line, name: '', refId: '' as const, orderedWith: purchaseCode })),
    }))
    // Comes before storedBatch, which draws line ids.
    const fault = firstFault(
      faultsInReplenishment({ factoryId: Number(factoryId) || '', type: numberIn(type), batches }),
    )
    if (fault) throw new Refusal(fault)
    return {
      factoryId: Number(factoryId),
      factoryName: factoryNamed(factoryId),
      outOrderType: type,
      batchVos: sent.map(storedBatch),
    }
  },
  summary: (fields) => summary(fields),
  // A task with one entry has only the heading and no material, so it is dropped. If all the
  // materials are bought outside, only the purchaser gets work.
  work: (fields) =>
    [
      { asks: '请出库', right: 'majorsOut' as const, lines: summary(fields, (line) => !isBought(line)) },
      { asks: '请采购', right: 'purchaserOrderList' as const, lines: summary(fields, isBought) },
    ].filter(({ lines }) => lines.length > 1),
  // One row for each purchase order, with the names of its materials joined.
  lines: (fields) =>
    batchesOf(fields).map(({ purchaseCode, categoryNum, majorsDetailVos }) => ({
      factoryName: fields.factoryName,
      purchaseCode,
      categoryNum,
      majorsName: majorsDetailVos.map(({ name }) => name).join('、'),
    })),
  // Purchase code and style number must match in one batch, and name and duty within one line of
  // that batch. A name from one line and a duty from another do not make a match.
  isSought: (fields, sent) =>
    (!sent.factoryId || fields.factoryId === Number(sent.factoryId)) &&
    batchesOf(fields).some(
      (batch) =>
        batch.purchaseCode.includes(sent.purchaseCode ?? '') &&
        batch.categoryNum.includes(sent.categoryNum ?? '') &&
        batch.majorsDetailVos.some(
          ({ name, dutyType }) =>
            name.includes(sent.name ?? '') && (!sent.dutyType || String(dutyType) === sent.dutyType),
        ),
    ),
  /** Afterwards nobody can choose it any more. */
  missing: ({ at, nodes, fields }) =>
    at === nodes.at(-1) &&
    batchesOf(fields).some(({ majorsDetailVos }) => majorsDetailVos.some(({ access }) => !access))
      ? '请先点击“编辑”，选择获取途径'
      : undefined,
}

answer(api.reimbursementSupplyMajorsAdd, (sent, caller) => fileForm(9, sent, caller), byRecord)

// The list needs only the names of the materials, so quantities and reasons are left out; the
// detail answer below gives the full fields.
answer(
  api.reimbursementSupplyMajors,
  (sent, caller) =>
    filedForms(9, sent, caller).map(({ id, processId, processStatus, username, createTime, ...fields }) => ({
      reimbursementId: id,
      processId,
      processStatus,
      userName: username,
      createTime,
      factoryName: (fields as unknown as Replenishment).factoryName,
      batchVos: batchesOf(fields).map(({ purchaseCode, categoryNum, majorsDetailVos }) => ({
        purchaseCode,
        categoryNum,
        detailVos: majorsDetailVos.map(({ name }) => ({ name })),
      })),
    })),
  'supplyMajorsApply',
)

answer(
  api.reimbursementSupplyMajorsDetail,
  ({ id }, caller) => asFiled(applicationOf({ id }, caller)) as Replenishment,
  byRecord,
)

answer(
  api.updateAccess,
  ({ id, access }, { member }) => {
    // Checked first, so an unknown source is refused before any application is searched.
    if (!materialSources(access)) throw new Refusal('请选择获取途径')
    // Only the id of a line is sent, so the search runs over the applications that the caller
    // reviews, and this also limits what he can change.
    const isReviewed = (each: StoredApplication) => each.type === applicationType.material && reviews(each, member?.id)
    for (const { status, fields } of applications.all(isReviewed)) {
      const lines = batchesOf(fields).flatMap(({ majorsDetailVos }) => majorsDetailVos)
      // Line ids are drawn from one sequence for all applications, so the first match is the only
      // one.
      const line = lines.find((each) => each.id === Number(id))
      if (!line) continue
      // After review the tasks have been worded from the chosen sources, so the choice is closed.
      if (status !== applicationStatus.underReview) throw new Refusal('该申请已审批结束')
      // Written to the found line itself, as a number, the other fields staying as they are.
      line.access = numberIn(access)
      return null
    }
    // Reached for an unknown id and also for a line in an application that the caller does not
    // review; both get the same answer.
    throw new Refusal('数据不存在')
  },
  byRecord,
)
