// How requests for assets leave the form.
import { assetApplyAdd, assetApplyList, assetApplyUpdate } from '@/api/office/assetApplyApi'
import { isUsedUp, type Asset } from '@/domain/office/asset'
import {
  anyRequest,
  requestFormOf,
  requestKinds,
  type AssetRequest,
  type RequestedAsset,
  type RequestForm,
  type RequestKind,
  type RequestLine,
} from '@/domain/office/assetRequest'
import { uploadsText } from '@/domain/uploads'
import { store } from '@/store'
import { existence } from '@/utils/permission'
import { madeTogether } from '@/utils/sending/madeTogether'
import { sendOnce } from '@/utils/sending/sendOnce'

/** The assets that the form names, as they are now. */
type Known = ReadonlyMap<number, Asset>

/**
 * Only an asset that is used up takes an amount, and it goes as text; any other gives ''. The
 * asset must already be in `known`, since the `!` checks nothing when the code runs.
 */
const quantityOf = ({ assertId, useQuantity }: RequestedAsset, known: Known) =>
  isUsedUp(known.get(assertId)!) ? `${useQuantity}` : ''

/** One for each asset. All of them are filed, or none. */
export async function fileRequests(type: RequestKind, form: RequestForm, known: Known) {
  // `lines` and `agreed` are taken out here so that the spread below does not send them along with
  // each request.
  const { lines, agreed: _agreed, imgs, attachments, ...fields } = form
  const requestFor = (line: RequestedAsset): RequestLine => ({
    ...fields,
    type,
    assertId: line.assertId,
    quantity: quantityOf(line, known) || undefined,
    imgs: imgs.length ? imgs : '',
    attachments: attachments.length ? attachments : '',
  })
  // Unticked lines stay behind. JSON.stringify leaves out keys that are undefined, so an asset
  // that is not used up goes without any `quantity` at all: '' becomes undefined, and the key is
  // gone.
  const jsonStr = JSON.stringify(lines.filter(({ check }) => check).map(requestFor))
  const own = { ...anyRequest, type, createUser: `${store.user!.userId}`, currentPage: 1, pageSize: 100 }
  // The user's own requests of this kind, at most 100 of them, are what `sendOnce` is given to
  // look at. It gets a function, not a list read beforehand.
  const latest = madeTogether('jsonStr', () => assetApplyList(own))
  await sendOnce(assetApplyAdd, { jsonStr }, latest)
}

/** A request as the server holds it now. */
export async function newestRequest({ id, type, applyCode }: AssetRequest) {
  // Without the right to everybody's requests the query goes out with 0.
  const isViewAll = existence(requestKinds[type].rights.everybodys) ? 1 : 0
  const found = await assetApplyList({ ...anyRequest, type, isViewAll, applyCode, currentPage: 1, pageSize: 10 })
  // The query narrows by `applyCode`, but the id decides. If the request is not among the ten, the
  // caller gets undefined.
  const newest = found.find((each) => each.id === id)
  return newest && requestFormOf(newest)
}

export function changeRequest({ id, type, assertId, applyCode }: AssetRequest, form: RequestForm, known: Known) {
  const { lines, agreed: _agreed, ...fields } = form
  const imgs = uploadsText(form.imgs, 'id', 'path', 'url', 'name')
  const attachments = uploadsText(form.attachments, 'id', 'path', 'url', 'name')
  // A change concerns one asset, so the first line is the only one read and must exist: an empty
  // `lines` throws here. Unlike in filing, an empty quantity is sent as '' and not left out.
  const quantity = quantityOf(lines[0], known)
  return assetApplyUpdate({ ...fields, id, type, assertId, applyCode, imgs, attachments, quantity })
}
