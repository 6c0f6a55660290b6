// What has become of the pieces that were lent. Each is a sample garment; the rest follows from the returns.
import { applicationStatus, stands } from '@/domain/approvals/application'
import { toDoStatus } from '@/domain/approvals/toDo'
import { overdueReminder } from '@/domain/approvals/toDoCard'
import type { HandedOut } from '@/domain/samples/lending/borrowing'
import { applications, processIdOf, type StoredApplication } from '../../approvals/applications'
import { endToDos, toDos, type StoredToDo } from '../../approvals/toDos'
import { Records } from '../../records'
import { isIssued, linesOf } from '../../warehouse/outOrders/outOrders'
import { garments, type KeptGarment } from '../garments'

/** A garment that a return asks back. */
export interface ReturningPiece {
  id: number
  applicationId: number
  lineId: number
  garmentId: number
  /** Since then the warehouse has it. */
  confirmTime: string
}

export const returningPieces = new Records<ReturningPiece>()

export const lentLinesOf = ({ fields }: Pick<StoredApplication, 'fields'>) => (fields.extList ?? []) as HandedOut[]

/** By which out order a loan leaves the stock, and how many pieces of each SKU were approved. */
export const issues = new Records<{
  id: number
  loanId: number
  outOrderId: number
  approved: Record<number, number>
}>()

function hasLeft({ id }: StoredApplication) {
  const issue = issues.find(({ loanId }) => loanId === id)
  return !!issue && linesOf(issue.outOrderId).every(isIssued)
}

/** It was approved, and still lies in the warehouse. */
export const isToIssue = (loan: StoredApplication) => loan.status === applicationStatus.approved && !hasLeft(loan)

/** What the borrower has got. */
export const issuedLinesOf = (loan: StoredApplication) =>
  loan.status === applicationStatus.approved && hasLeft(loan) ? lentLinesOf(loan) : []

export const garmentsOf = (line: { id: number }) => garments.inOrder(({ lentLineId }) => lentLineId === line.id)

/** By which it is back, or on its way. What was not confirmed before the end of its return can be asked back again. */
export const returnOf = ({ id }: KeptGarment) =>
  returningPieces.find(({ garmentId, applicationId, confirmTime }) => {
    if (garmentId !== id) return false
    const application = applications.get(applicationId)
    return confirmTime ? stands(application) : application.status === applicationStatus.underReview
  })

export const isOut = (garment: KeptGarment) => !garment.notBack && !returnOf(garment)

/** Of the pieces of one SKU that a borrowing has handed out. */
export function countsOf(line: { id: number; extNumber: number }) {
  const own = garmentsOf(line)
  const returns = own.flatMap((garment) => returnOf(garment) ?? [])
  const notReturnQuantity = own.filter(({ notBack }) => notBack).length
  return {
    generatedSampleQuantity: own.length,
    actualBackNumber: returns.length,
    notReturnQuantity,
    unBackNumber: line.extNumber - returns.length - notReturnQuantity,
  }
}

export const cameBack = (line: { id: number }) =>
  garmentsOf(line).filter((garment) => returnOf(garment)?.confirmTime).length

export const stillOut = (line: { id: number; extNumber: number }) =>
  line.extNumber - cameBack(line) - countsOf(line).notReturnQuantity

/** Once all is back nobody is reminded of it. */
export function endReminder(loan: StoredApplication) {
  if (issuedLinesOf(loan).some(stillOut)) return
  const isReminder = ({ content2, refId, status }: StoredToDo) =>
    content2 === overdueReminder && refId === processIdOf(loan) && status === toDoStatus.open
  endToDos(toDos.all(isReminder), toDoStatus.done, loan.userId)
}
