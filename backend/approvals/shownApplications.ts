// How applicants and approvers read an application.
import {
  applicationStatus,
  type Application,
  type ApplicationDetail,
  type FiledApplication,
  type ListedApplication,
} from '@/domain/approvals/application'
import { payStatus } from '@/domain/finance/bill'
import { brands } from '../brands'
import { nameOf } from '../people/accounts'
import { payeeAccounts, payerWith } from '../people/payeeAccounts'
import { billOf, billTypes, isPaid, kinds, processIdOf, sortOf, type StoredApplication } from './applications'
import { templates } from './templates'

/**
 * Turns a stored application into the shapes that pages read, without changing it. The list row
 * joins the applicant's fields with these common values, the current node and the payment; the
 * detail is that row with a few additions, while the filed form is built from the fields directly.
 * In all of them the common values are spread after the fields, so what was filled in can't
 * replace the id, status or applicant.
 */
const common = (application: StoredApplication): Application => ({
  id: application.id,
  processId: processIdOf(application),
  type: application.type,
  status: application.status,
  processStatus: application.status,
  username: nameOf(application.userId),
  createTime: application.createTime,
})

/** Whether, when and from which account it is paid. */
function paymentOf(application: StoredApplication) {
  const { payAccountId, isNeedPay, actualPayTime } = application
  const bill = billOf(application)
  const chosen = payAccountId ? payeeAccounts.get(payAccountId) : undefined
  // Once the bill is paid, the account it was paid from counts; until then it is the one chosen on
  // the application, if any.
  const account = bill?.payStatus === payStatus.paid ? payerWith(bill.payAccount) : chosen
  const accountSpeVo = account && { id: account.id, shortName: account.shortName }
  return { isPay: isPaid(application) ? 1 : 0, isBilled: !!bill, isNeedPay, actualPayTime, accountSpeVo }
}

export function asListed(application: StoredApplication): ListedApplication {
  const { type, status, fields, brandId } = application
  // A node left over after the review has ended is ignored, so the node columns are blank then.
  const at = status === applicationStatus.underReview ? application.at : undefined
  // The order of the spreads decides. The first two values are defaults that the fields may
  // replace: an application with only the applyReason 车间风扇 gets that as its title, while one with
  // its own belongTitle keeps it.
  return {
    belongTitle: fields.applyReason ?? '',
    totalAmount: '',
    ...fields,
    ...common(application),
    nodeId: at?.nodeId ?? '',
    sort: at ? sortOf(application, at) : '',
    nowProcessNodeId: at?.id ?? '',
    nowUserId: at?.people.join(',') ?? '',
    nowNodeLog: at?.log ?? [],
    brand: brandId ? brands.get(brandId).name : '',
    brandId: brandId ?? '',
    ...paymentOf(application),
    img: application.img,
    detail: kinds[type]?.lines?.(fields) ?? fields.detail ?? [],
  }
}

const processName = ({ templateId }: StoredApplication) => templates.get(templateId).name

export const asDetail = (application: StoredApplication) =>
  ({
    ...asListed(application),
    processName: processName(application),
    attachment: application.attachment,
  }) as ApplicationDetail

/**
 * What the kind tells overrides the fields. Payment is added only for types that have bills, and
 * the attachments become JSON text here, whereas asDetail leaves them as they are.
 */
export const asFiled = (application: StoredApplication): FiledApplication => ({
  ...application.fields,
  ...kinds[application.type]?.told?.(application),
  ...common(application),
  ...(billTypes[application.type] && paymentOf(application)),
  processName: processName(application),
  templateId: application.templateId,
  imageList: application.img,
  attachment: application.attachment.length ? JSON.stringify(application.attachment) : '',
})
