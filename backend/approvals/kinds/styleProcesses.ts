// Problems with ordered styles, and orders that are cancelled for now: both take the way of one type of application.
import * as api from '@/api/finance/reimbursementCategoryApi'
import { applicationStatus, applicationType, stands } from '@/domain/approvals/application'
import {
  applicationBusinesses,
  linesByStyle,
  piecesIn,
  type StyleProcess,
  type StyleProcessLine,
} from '@/domain/approvals/kinds/styleProcess'
import { isAmong } from '@/domain/options'
import { brands } from '../../brands'
import { nameOf } from '../../people/accounts'
import { Refusal } from '../../refusal'
import { answer, byRecord } from '../../server'
import { skus, styles } from '../../styles/styles'
import { purchaseOrders, purchaseSkus } from '../../warehouse/purchases/purchases'
import { applicationOf, applications, kinds, type StoredApplication } from '../applications'
import { filedForms, fileForm } from '../filing'
import { asFiled } from '../shownApplications'
import { templatesFor } from '../templates'

/** A cancellation has no business, not even an empty one. */
const isCancellation = (fields: object) => !('businessType' in fields)

/**
 * Every part is optional and may be text or a number, because these lines come out of JSON.
 * cancelledLine builds one itself, with numbers.
 */
type SentLine = Partial<Record<'categoryId' | 'purchaseOrderId' | 'skuId' | 'quantity', string | number>>

function storedLine({ categoryId, purchaseOrderId, skuId, quantity }: SentLine): StyleProcessLine {
  const style = styles.get(categoryId ?? '')
  const sku = skuId ? skus.get(skuId) : undefined
  // A SKU of another style is turned down. A line without a SKU skips this, and its SKU fields
  // stay empty text.
  if (sku && sku.categoryId !== style.id) throw new Refusal(`${sku.code}不属于款式${style.categoryNum}`)
  // Codes and names are copied into the line, so summaries and searches read them from there. What
  // is missing becomes '' and not undefined, since isSought calls includes on these codes. The
  // order id becomes a number ('12' gives 12, a missing one gives NaN and so ''), because
  // demandUncancelled compares ids strictly.
  return {
    categoryId: style.id,
    categoryNum: style.categoryNum,
    brand: brands.get(style.brandId).name,
    purchaseOrderId: Number(purchaseOrderId) || '',
    purchaseCode: purchaseOrderId ? purchaseOrders.get(purchaseOrderId).orderId : '',
    skuId: sku?.id ?? '',
    skuCode: sku?.code ?? '',
    color: sku?.color ?? '',
    quantity: quantity ?? '',
    designer: style.notes.designer && nameOf(Number(style.notes.designer)),
  }
}

/** The pieces of a cancelled SKU are those that were ordered. */
function cancelledLine(purchaseOrderId: number, skuId: number) {
  // The comparison is strict, so both ids must already be numbers; read converts them before it
  // calls this.
  const ordered = purchaseSkus.find((line) => line.purchaseOrderId === purchaseOrderId && line.skuId === skuId)
  if (!ordered) throw new Refusal('请选择sku编码')
  const { categoryId } = skus.get(skuId)
  // The quantity is taken from the order and not from the request. Going through storedLine gives
  // both sorts of application lines of the same shape.
  return storedLine({ categoryId, purchaseOrderId, skuId, quantity: ordered.quantity })
}

const linesOf = (fields: object) => (fields as StyleProcess).detailList

/** The same SKU of an order is cancelled once. */
function demandUncancelled(application: StoredApplication) {
  // The application itself is left out here, or its own lines would count as repeats. Its lines
  // are compared among themselves below.
  const others = applications
    .all((each) => each !== application && each.type === application.type && stands(each))
    .filter(({ fields }) => isCancellation(fields))
    .flatMap(({ fields }) => linesOf(fields))
  const lines = linesOf(application.fields)
  // Each line is compared with those before it and with those of the other cancellations. For
  // lines A, B, A the third is found, as slice(0, 2) holds the first A. Order and SKU must both
  // match, so the same SKU may be cancelled in two different orders.
  const twice = lines.find((line, place) =>
    [...lines.slice(0, place), ...others].some(
      ({ purchaseOrderId, skuId }) => purchaseOrderId === line.purchaseOrderId && skuId === line.skuId,
    ),
  )
  if (twice) throw new Refusal(`${twice.purchaseCode}的${twice.skuCode}已申请取消`)
}

kinds[applicationType.style] = {
  // The fields alone decide which set of rights holds. Only a cancellation names a right to
  // relaunch.
  rights: (fields) =>
    isCancellation(fields)
      ? {
          file: ['reimbursementCancelOrderAdd'],
          revoke: 'templorycancelOrder',
          relaunch: 'relaunchTemploryCancelOrder',
          everybody: 'cancelOrderDisplay',
        }
      : { file: ['reimbursementCategoryAdd'], revoke: 'cancelCategory', everybody: 'categoryDisplay' },
  // Turns the sent form into the fields that are stored. The checks run in order and the first
  // that fails gives the message, so details of lines are looked up only once the heading is
  // complete.
  read({ businessType, belongTitle, purchaseOrderId, details }) {
    // Missing or empty details count as no lines, which is refused further down with a message
    // instead of failing in the parser.
    const sent: (SentLine & { id?: number })[] = JSON.parse(details || '[]')
    // Only a missing business makes a cancellation. An empty one is still checked as a business.
    const cancels = businessType === undefined
    if (!cancels && !applicationBusinesses(businessType)) throw new Refusal('请选择申请业务')
    if (!cancels && !belongTitle) throw new Refusal('请输入申请原因')
    if (cancels && !purchaseOrderId) throw new Refusal('请选择采购单号')
    // For a cancellation each id is that of a SKU, and the one order in the heading holds for all
    // lines. Otherwise each line brings its own order and SKU.
    const detailList = cancels
      ? sent.map(({ id }) => cancelledLine(Number(purchaseOrderId), Number(id)))
      : sent.map(storedLine)
    // This has to come before the first line is taken apart, which would fail on an empty list.
    if (!detailList.length) throw new Refusal('请添加表格数据')
    // The heading shows the order, style and brand of the first line, even where the lines name
    // several styles; the quantity is worked out from all of them.
    const [{ purchaseCode, categoryNum, brand }] = detailList
    const fields = { belongTitle, purchaseCode, categoryNum, brand, quantity: piecesIn(detailList), detailList }
    // The key must be left out for a cancellation, not set to undefined: isCancellation asks
    // whether it is there at all, so { businessType: undefined } would pass for the other sort.
    return cancels ? fields : { businessType, ...fields }
  },
  // Repeats are looked for only while the application is under review. When end calls this, the
  // final status is already set, so approving or refusing doesn't check again.
  moved(application) {
    if (application.status === applicationStatus.underReview && isCancellation(application.fields))
      demandUncancelled(application)
  },
  // Empty parts are dropped: a line with only style JY2044-Q and quantity 3 reads "JY2044-Q 3件".
  summary: (fields) => [
    isCancellation(fields) ? '取消订单' : applicationBusinesses(fields.businessType)!,
    ...linesOf(fields).map(({ purchaseCode, categoryNum, skuCode, quantity }) =>
      [purchaseCode, categoryNum, skuCode, quantity && `${quantity}件`].filter(Boolean).join(' '),
    ),
    fields.belongTitle && `原因：${fields.belongTitle}`,
  ],
  work: (fields) => [{ asks: isCancellation(fields) ? '请取消订单' : '请处理' }],
  lines: (fields) =>
    linesByStyle(linesOf(fields)).map(({ purchaseCode, categoryNum }) => ({ purchaseCode, categoryNum })),
  // A search without the key businessType looks for cancellations. Order, style, SKU and brand
  // must all fit the same line: the style of one line and the SKU of another find nothing. Texts
  // that aren't sent fit every line, as every text includes ''.
  isSought: (fields, sent) =>
    isCancellation(fields) === isCancellation(sent) &&
    isAmong(sent.businessType, fields.businessType) &&
    fields.belongTitle.includes(sent.belongTitle ?? '') &&
    linesOf(fields).some(
      (line) =>
        line.purchaseCode.includes(sent.purchaseCode ?? '') &&
        line.categoryNum.includes(sent.categoryNum ?? '') &&
        line.skuCode.includes(sent.skuCode ?? '') &&
        (!sent.brandId || styles.get(line.categoryId).brandId === Number(sent.brandId)),
    ),
}

answer(api.reimbursementCancelOrderAdd, (sent, caller) => fileForm(applicationType.style, sent, caller), byRecord)
answer(
  api.reimbursementCancelOrder,
  (sent, caller) => filedForms(applicationType.style, sent, caller).map((application) => application as StyleProcess),
  ['categoryApply', 'cancelOrderApply'],
)
answer(
  api.reimbursementCancelOrderDetail,
  ({ id }, caller) => asFiled(applicationOf({ id }, caller)) as StyleProcess,
  byRecord,
)

/** None where a business goes the way of all. */
answer(
  api.reimbursementTemplate,
  ({ types }, caller) => {
    const templateList = templatesFor(applicationType.style, caller, types)
    return templateList.length ? [{ templateList }] : []
  },
  byRecord,
)
