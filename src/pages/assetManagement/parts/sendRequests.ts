// How requests for assets leave the form.
import { assetApplyAdd, assetApplyList, assetApplyUpdate } from '@/api/office/assetApplyApi'
import { isUsedUp, type Asset } from '@/domain/office/asset'
import {
  anyRequest,
  isPending,
  requestFormOf,
  requestKinds,
  type AssetLine,
  type AssetRequest,
  type RequestForm,
  type RequestKind,
  type RequestLine,
} from '@/domain/office/assetRequest'
import { uploadsText } from '@/domain/uploads'
import { existence } from '@/utils/permission'
import { madeBefore } from '@/utils/sending/madeBefore'

/** The assets that the form names, as they are now. */
type Known = ReadonlyMap<number, Asset>

const quantityOf = ({ assertId, useQuantity }: AssetLine, known: Known) =>
  isUsedUp(known.get(assertId)!) ? `${useQuantity}` : ''

/** One for each asset. All of them are filed, or none: the first one tells whether that has happened already. */
export async function fileRequests(type: RequestKind, form: RequestForm, known: Known) {
  const { lines, agreed: _agreed, imgs, attachments, ...fields } = form
  const requestFor = (line: AssetLine): RequestLine => ({
    ...fields,
    type,
    assertId: line.assertId,
    quantity: quantityOf(line, known) || undefined,
    imgs: imgs.length ? imgs : '',
    attachments: attachments.length ? attachments : '',
  })
  const requests = lines.filter(({ check }) => check).map(requestFor)
  const [{ assertId, applyUserId }] = requests
  const sent = { jsonStr: JSON.stringify(requests), assertId, applyUserId }
  const waiting = async () => {
    const { code: assertCode } = known.get(assertId)!
    return (await assetApplyList({ ...anyRequest, type, assertCode, currentPage: 1, pageSize: 100 })).filter(isPending)
  }
  if (!(await madeBefore({ url: assetApplyAdd.url }, sent, ['assertId', 'applyUserId'], waiting)))
    await assetApplyAdd({ jsonStr: sent.jsonStr })
}

/** A request as the server holds it now. */
export async function newestOf({ id, type, applyCode }: AssetRequest) {
  const isViewAll = existence(requestKinds[type].rights.everybodys) ? 1 : 0
  const found = await assetApplyList({ ...anyRequest, type, isViewAll, applyCode, currentPage: 1, pageSize: 10 })
  const newest = found.find((each) => each.id === id)
  return newest && requestFormOf(newest)
}

export function changeRequest({ id, type, assertId }: AssetRequest, form: RequestForm, known: Known) {
  const { lines, agreed: _agreed, ...fields } = form
  const imgs = uploadsText(form.imgs, 'id', 'path', 'url', 'name')
  const attachments = uploadsText(form.attachments, 'id', 'path', 'url', 'name')
  return assetApplyUpdate({ ...fields, id, type, assertId, imgs, attachments, quantity: quantityOf(lines[0], known) })
}
