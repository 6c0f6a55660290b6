// Whether something has been asked for before.
import { reimbursementDetailRepeat, reimbursementDetailRepeatById } from '@/api/production/productionApi'
import { stands } from '@/domain/approvals/application'
import type { ExpenseLine } from '@/domain/approvals/kinds/expense'
import { isSameCode } from '@/domain/options'
import { expenseClasses } from '../finance/expenseClasses'
import type { Caller } from '../people/sessions'
import { answer, byRecord } from '../server'
import { applicationOf, applications, mayRead, type StoredApplication } from './applications'

/** Forms name the class of a line by its id. */
type Line = Pick<ExpenseLine, 'amount'> & { typeName?: string; commonCodeId?: number }

/**
 * A line that carries a name is taken at its word, and only one without is looked up by id. So a
 * sent line with just an id matches a stored line with the name of that class.
 */
const classOf = ({ typeName, commonCodeId = 0 }: Line) => typeName ?? expenseClasses.get(commonCodeId).name

/** For the same thing and amount, or wages for the same person. */
const isLike = ({ fields }: StoredApplication, lines: Line[], employUserId?: number | string) =>
  employUserId
    ? isSameCode(fields.employUserId, employUserId)
    : lines.some((line) =>
        (fields.detail as Line[]).some(
          (other) => classOf(other) === classOf(line) && Number(other.amount) === Number(line.amount),
        ),
      )

/**
 * The type is compared before isLike, which reads detail and would fail on kinds that have none.
 * One matching line is enough; with an employee given, only the person counts and the lines are
 * not compared.
 */
const alike = (
  type: number,
  lines: Line[],
  employUserId: number | string | undefined,
  caller: Caller,
  self?: StoredApplication,
) =>
  applications
    .all(
      (each) =>
        each !== self &&
        mayRead(caller)(each) &&
        each.type === type &&
        stands(each) &&
        isLike(each, lines, employUserId),
    )
    .map(({ id }) => ({ id }))

// The form isn't filed yet, so there is no application of its own to leave out.
answer(
  reimbursementDetailRepeat,
  ({ type, detail, employUserId }, caller) => alike(Number(type), JSON.parse(detail), employUserId, caller),
  byRecord,
)

answer(
  reimbursementDetailRepeatById,
  ({ id }, caller) => {
    const application = applicationOf({ id }, caller)
    const { type, fields } = application
    // The application is passed along as self, or it would be found as a repeat of itself.
    return alike(type, fields.detail, fields.employUserId, caller, application)
  },
  byRecord,
)
