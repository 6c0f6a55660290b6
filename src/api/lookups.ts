// Questions of many pages. One that fails finds nothing: the user has read why.
import { isAmong } from '@/domain/options'
import { userDisplayGet } from './people/userApi'
import { reimbursementDetailRepeat, reimbursementDetailRepeatById } from './production/productionApi'

/** The users that were chosen for a picker, such as "起版管理车版师"; all of them while none are. */
export const userDisplayGetData = <User extends { id: number | string }>(users: User[], picker: string) =>
  userDisplayGet({ selectId: picker, type: 2 }).then(
    (ids) => users.filter(({ id }) => isAmong(ids, id)),
    () => [],
  )

const rowsOf = (question: ReturnType<typeof reimbursementDetailRepeat>) =>
  question.then(
    (rows) => (rows?.length ? rows : null),
    () => null,
  )

/** Earlier lines like those of an application that is about to be sent; `detail` is their JSON text. */
export const repeat = ({ type, detail, employUserId = '' }: Parameters<typeof reimbursementDetailRepeat>[0]) =>
  rowsOf(reimbursementDetailRepeat({ type, detail, employUserId }))

/** Applications like a sent one. */
export const repeatById = ({ id }: { id: number | string }) => rowsOf(reimbursementDetailRepeatById({ id }))
