// What somebody has begun to write lies at the server until he files it.
import { watch } from 'vue'
import { reimbursementTempAdd, reimbursementTempDetail } from '@/api/approvals/applicationApi'
import type { ApplicationForm } from '@/components/applicationForms/useApplicationForm'
import { applicationType } from '@/domain/approvals/application'
import { fieldsIn } from '@/domain/fields'
import {
  blankSettlement,
  blankSettlementLine,
  totalWage,
  type SettlementDraft,
  type SettlementFields,
  type SettlementLine,
  type WageSettlement,
} from '@/domain/finance/wages'
import { uploadsOf, uploadsText } from '@/domain/uploads'
import { mayLoseTyped } from '@/utils/messages'

export function useWageDraft(
  wages: SettlementFields & { lines: SettlementLine[] },
  form: ApplicationForm<WageSettlement>,
) {
  const { workflow, draft } = form
  // Undefined until the server has answered, null where it has no draft: isHere rests on that
  // difference.
  let stored: SettlementDraft | null | undefined

  /** Once both are there. */
  function copyToo() {
    // Draft and workflow nodes may come in either order, so both the watch and take call this.
    // Once both are there the watch ends, lest later nodes overwrite who was chosen for copies.
    if (!stored || !workflow.nodes.length) return
    workflow.usual = stored.ccUsers ?? ''
    stop()
  }
  const stop = watch(() => workflow.nodes, copyToo)

  async function restore() {
    stored = await reimbursementTempDetail({ type: applicationType.wages })
    if (stored) take(stored)
    draft.mayLeave = async () => {
      if (draft.uploading && !(await mayLoseTyped())) return false
      // Not awaited, so leaving doesn't wait for the server. The steps still run in order: if
      // reading fails, nothing is saved, and if saving fails, the draft isn't forgotten.
      if (draft.typed) void restore().then(save).then(draft.forget)
      return true
    }
  }
  void restore()

  function take({ details, img, attachment, sendMessage, ...fields }: SettlementDraft) {
    draft.refill(() => {
      Object.assign(wages, fieldsIn(fields, blankSettlement))
      const lines: SettlementLine[] = JSON.parse(details || '[]')
      // The blank line lies underneath, so that fields missing from a stored line still get a
      // value. Without stored lines the form keeps its own.
      if (lines.length) wages.lines = lines.map((line) => ({ ...blankSettlementLine, ...line }))
      form.pictures = uploadsOf(img)
      form.files = uploadsOf(attachment)
      // Whatever comes is brought to 0 or 1: '1' gives 1, '0' and an empty text give 0.
      workflow.chosen.sendMessage = Number(sendMessage) ? 1 : 0
    })
    copyToo()
  }

  function save() {
    const { lines, ...fields } = wages
    return reimbursementTempAdd({
      type: applicationType.wages,
      ...fields,
      details: JSON.stringify(lines),
      totalAmount: totalWage(lines),
      img: uploadsText(form.pictures, 'id', 'path', 'url'),
      attachment: uploadsText(form.files, 'id', 'path', 'name'),
      templateId: workflow.templateId,
      ccUsers: workflow.copied,
      sendMessage: workflow.chosen.sendMessage,
    })
  }

  return { isHere: () => stored !== undefined }
}
