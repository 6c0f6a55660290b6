import { amountByMonth } from '@/api/finance/reimbursementApi'
import { mayOpen } from '@/components/actions/mayOpen'
import { applicationType, stands } from '@/domain/approvals/application'
import type { MoneyRequest } from '@/domain/approvals/kinds/moneyRequest'
import { claimOf } from '@/domain/finance/bookkeeping'
import { isSameCode } from '@/domain/options'

type Line = MoneyRequest['detail'][number]

const book = 'pages/applyForSubPackage/markAccount/markAccountIndex'

/** Its lines, with the entries of the book that they claim. Where these aren't named, they are known by what they say. */
export async function withEntries({ type, processStatus, detail }: MoneyRequest) {
  const isOver = type === applicationType.reimbursement && !stands({ status: processStatus })
  if (!isOver || detail.some(({ entryId }) => entryId) || !mayOpen(book)) return detail
  const months = [...new Set(detail.map(({ consumeTime }) => `${consumeTime.slice(0, 7)}-01`))]
  const books = await Promise.all(months.map((consumeTime) => amountByMonth({ consumeTime }))).catch(() => [])
  const claims = books.flatMap(({ markAccountVoList }) => markAccountVoList.map(claimOf))
  return detail.map((line): Line => {
    const place = claims.findIndex(
      (claim) =>
        claim.consumeTime.slice(0, 10) === line.consumeTime.slice(0, 10) &&
        isSameCode(claim.commonCodeId, line.commonCodeId) &&
        Number(claim.amount) === Number(line.amount) &&
        claim.detail === (line.detail ?? ''),
    )
    const [claim] = place < 0 ? [] : claims.splice(place, 1) // two rides on one day are two entries
    return { ...line, entryId: claim?.id }
  })
}
