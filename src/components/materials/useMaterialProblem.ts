import { reactive } from 'vue'
import {
  purchaseProblemRecordAdd,
  purchaseProblemRecordList,
  purchaseProblemRecordUpdate,
} from '@/api/styles/styleMaterialApi'
import { useDraft } from '@/components/forms/useDraft'
import { useUploads } from '@/components/pictures/useUploads'
import {
  faultInProblem,
  problemFields,
  problemForm,
  type RegisteredProblem,
} from '@/domain/styles/materials/materialProblem'
import { toast, toastSuccess } from '@/utils/messages'
import { makeOnce } from '@/utils/sending/madeBefore'
import { posting } from '@/utils/sending/posting'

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
  const form = reactive(problemForm(problem))
  const draft = useDraft(form, `problem ${id ?? `with ${problem.refId ?? ''}`}`)
  const uploaded = useUploads()

  const written = () => purchaseProblemRecordList({ refId: form.refId, type: 1, currentPage: 1, pageSize: 1000 })

  async function newest() {
    const found = (await written()).find((each) => each.id === id)
    return found && { content: found.content, pictures: found.imgList }
  }

  const save = posting({ draft }, async () => {
    const fault = orderField && faultInProblem(form)
    if (fault) return toast(fault)
    await uploaded()
    if (id && !(await draft.join(newest))) return
    const sent = problemFields(form, orderField)
    if (id) await purchaseProblemRecordUpdate({ ...sent, id })
    else await makeOnce(purchaseProblemRecordAdd, sent, ['refId', 'content'], written)
    toastSuccess(id ? '编辑成功' : '新增成功')
    saved()
  })

  return { form, draft, save }
}
