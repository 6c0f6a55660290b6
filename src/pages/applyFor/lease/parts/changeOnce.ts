import { reimbursementApplyDetail, saveOrUpdate } from '@/api/approvals/applicationApi'
import { sendOnce } from '@/utils/sending/sendOnce'

/** What approvers have changed: the lines that are handed out, or those that come back. */
export const changeOnce = (changed: NonNullable<(typeof saveOrUpdate)['takes']>) =>
  sendOnce(
    saveOrUpdate,
    changed,
    async ({ id }) => {
      const stored = await reimbursementApplyDetail({ id })
      return [{ ...stored, details: stored.extList ?? stored.applyDetailList }]
    },
    { untold: ['wfExamineVos', 'img'] },
  )
