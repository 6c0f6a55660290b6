// What somebody has begun to write lies at the server until he files it: he can go on with it on another phone.
import {
  clearTemp,
  getTemp,
  reimbursementTempInfo,
  reimbursementTempSave,
  tempSave,
} from '@/api/finance/reimbursementApi'
import type { ApplicationForm } from '@/components/applicationForms/useApplicationForm'
import {
  newLine,
  type MoneyDraft,
  type MoneyHead,
  type MoneyLine,
  type MoneyType,
} from '@/domain/approvals/kinds/moneyRequest'
import { uploadsOf, uploadsText } from '@/domain/uploads'
import { mayLoseTyped, toastSuccess } from '@/utils/messages'
import { copyOf } from '@/utils/records'

const blankHead: MoneyHead = { payee: '', bank: '', account: '', brandId: '', belongTitle: '', memo: '' }

interface Start {
  lastBrand(): Promise<number | ''>
  blankLine: MoneyLine
}

export function useMoneyDraft(
  type: MoneyType,
  fields: MoneyHead & { lines: MoneyLine[] },
  request: ApplicationForm,
  { lastBrand, blankLine }: Start,
) {
  /** What the form does not show, but gives back. */
  let hidden: Pick<MoneyDraft, 'id' | 'payAccountId'> = { id: '', payAccountId: '' }
  /** What lies there has come: only then does this one take its place. */
  let isHere = false

  async function restore() {
    const [brandId, lines, stored] = await Promise.all([
      lastBrand(),
      getTemp({ type }),
      reimbursementTempInfo({ type }),
    ])
    request.draft.refill(() => {
      const { payee, bank, account, belongTitle, memo } = stored ?? blankHead
      Object.assign(fields, { payee, bank, account, belongTitle, memo, brandId: stored ? stored.brandId : brandId })
      if (lines.length) fields.lines = lines.map(newLine)
      request.pictures = uploadsOf(stored?.img)
      request.files = uploadsOf(stored?.attachment)
    })
    isHere = true
    if (stored) hidden = { id: stored.id, payAccountId: stored.payAccountId }
    request.draft.mayLeave = async () => {
      const isUploading = request.draft.uploading || fields.lines.some(({ waiting }) => waiting?.length)
      if (isUploading && !(await mayLoseTyped())) return false
      // What lies there by then is typed no more. Who gets copies isn't kept there: that stays on the phone.
      if (request.draft.typed) void restore().then(save).then(restore)
      return true
    }
  }
  void restore()

  const save = () => {
    const { lines, ...head } = fields
    const detail = JSON.stringify(
      lines.map(({ img, waiting: _files, ...line }) => ({ ...line, type, ...(img.length && { img }) })),
    )
    return Promise.all([
      lines.length ? tempSave({ detail }) : clearTemp({ type }),
      reimbursementTempSave({
        type,
        ...hidden,
        ...head,
        img: uploadsText(request.pictures, 'id', 'path'),
        attachment: uploadsText(request.files, 'id', 'path', 'name'),
        sendMessage: request.workflow.chosen.sendMessage,
      }),
    ])
  }

  return {
    isHere: () => isHere,
    /** The lines only. */
    async clear() {
      fields.lines = [copyOf(blankLine)]
      await clearTemp({ type })
      toastSuccess('已清除草稿')
    },
  }
}
