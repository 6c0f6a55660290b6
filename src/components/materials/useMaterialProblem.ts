import { reactive } from 'vue'
import { majorsList } from '@/api/office/problemApi'
import {
  purchaseProblemRecordAdd,
  purchaseProblemRecordList,
  purchaseProblemRecordUpdate,
} from '@/api/styles/styleMaterialApi'
import { useDraft } from '@/components/forms/useDraft'
import { useUploads } from '@/components/pictures/useUploads'
import { asId } from '@/domain/id'
import {
  faultInMaterialProblem,
  materialProblemForm,
  sentMaterialProblem,
  type MaterialProblemFields,
  type RegisteredProblem,
} from '@/domain/styles/materials/materialProblem'
import { toast, toastSuccess } from '@/utils/messages'
import { findAgain } from '@/utils/sending/findAgain'
import { posting } from '@/utils/sending/posting'
import { sendOnce } from '@/utils/sending/sendOnce'

interface Options {
  /** What is changed; of a new one, what is known before the user types. */
  problem?: Partial<RegisteredProblem>
  /** It was found on a purchase, whose number is sent under this name. */
  orderField?: 'orderId' | 'purchaseCode'
  saved: () => unknown
}

/** A problem with a fabric or trim is written down, or its record is changed. */
export function useMaterialProblem({ problem = {}, orderField, saved }: Options) {
  const { id } = problem
  const form = reactive(materialProblemForm(problem))
  const draft = useDraft(form, `problem ${id ?? `with ${problem.refId ?? ''}`}`)
  const uploaded = useUploads()

  async function ofMaterial(refId: number | '' = '') {
    const found = await purchaseProblemRecordList({ refId, type: 1, currentPage: 1, pageSize: 1000 })
    return found.map((each) => ({ ...each, refId: asId(refId) }))
  }

  const registered = (name: string) => majorsList({ name, currentPage: 1, pageSize: 10_000 })

  /** A colleague may have put its material right. */
  async function newest() {
    const found = orderField
      ? await findAgain({ id: id! }, problem.name!, registered)
      : (await ofMaterial(problem.refId)).find((each) => each.id === id)
    return found && materialProblemForm(found)
  }

  /** Problems as they were sent, on a purchase or not. */
  async function stored({ refId, detailId }: MaterialProblemFields) {
    const found = await ofMaterial(refId)
    return found
      .filter((each) => !each.detailId === !detailId)
      .map((each) => ({ ...each, img: JSON.stringify(each.imgList) }))
  }

  const save = posting({ draft, newest: id ? newest : undefined }, async () => {
    const fault = orderField && faultInMaterialProblem(form, !!id && !problem.detailId)
    if (fault) return toast(fault)
    await uploaded()
    const sent = sentMaterialProblem(form, orderField)
    const untold: (keyof typeof sent)[] = ['type', 'name', 'orderId', 'purchaseCode'] // the ids tell these
    if (id) await purchaseProblemRecordUpdate({ ...sent, id })
    else await sendOnce(purchaseProblemRecordAdd, sent, stored, { untold })
    toastSuccess(id ? '编辑成功' : '新增成功')
    saved()
  })

  return { form, draft, save }
}
