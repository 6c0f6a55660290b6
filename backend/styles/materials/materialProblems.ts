// What was found wrong with fabrics and trims, as such or on a purchase.
import * as api from '@/api/styles/styleMaterialApi'
import type { MaterialProblem, MaterialProblemFields } from '@/domain/styles/materials/materialProblem'
import { picturesIn } from '../../formFields'
import { Records } from '../../records'
import { answer, type Sent } from '../../server'
import { purchaseLines } from '../../warehouse/purchases/purchases'
import { materials } from './materials'

/**
 * The pictures are stored as one JSON text under img; shownProblem turns them into the imgList
 * that callers get.
 */
interface Kept extends Omit<MaterialProblem, 'imgList'> {
  /** JSON. */
  img: string
}

/**
 * refId is the id of a material. A problem found on a purchase also carries the order and the
 * line.
 */
export const materialProblems = new Records<Kept>(() => [
  { refId: 2, content: '同批色差，布头布尾偏浅', img: '[{"id":1,"path":"majors/34527a"}]' },
  { refId: 1, content: '布边有油污，裁前需挑片', img: '', purchaseOrderId: 1, detailId: 1 },
])

export const problemsOf = (material: number) => materialProblems.inOrder(({ refId }) => refId === material)

export const shownProblem = ({ img, ...problem }: Kept): MaterialProblem => ({ ...problem, imgList: picturesIn(img) })

answer(api.purchaseProblemRecordList, ({ refId }) => problemsOf(Number(refId)).map(shownProblem), [
  'majorsProblemRecord',
  'purchaseProblemRecordMajorsList',
  'materialProblemEntry',
])

function fieldsOf({ refId, detailId, content = '', img = '' }: Sent<MaterialProblemFields>) {
  // The result is dropped. Reading the pictures here means that if it throws, it does so before
  // anything is stored.
  picturesIn(img)
  const line = detailId ? purchaseLines.get(detailId) : undefined
  // The purchase line decides: when a detailId is sent, the material is taken from that line and
  // the sent refId is ignored.
  const material = materials.get(line?.templateId ?? refId)
  return { content, img, refId: material.id, ...(line && { purchaseOrderId: line.purchaseOrderId, detailId: line.id }) }
}

answer(
  api.purchaseProblemRecordAdd,
  (sent) => {
    materialProblems.add(fieldsOf(sent))
  },
  ['addPurchaseProblemRecord', 'materialProblemEntry'],
)

answer(
  api.purchaseProblemRecordUpdate,
  (sent) => {
    // Without a detailId, fieldsOf gives no purchase keys, so the stored order and line remain.
    Object.assign(materialProblems.get(sent.id), fieldsOf(sent))
  },
  'updatePurchaseProblemRecord',
)

answer(api.purchaseProblemRecordDelete, ({ id }) => materialProblems.remove(id), 'deletePurchaseProblemRecord')
