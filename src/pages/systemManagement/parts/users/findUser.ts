import { userList } from '@/api/people/userAdminApi'
import { anyUser, type User } from '@/domain/people/user'
import { findAgain } from '@/utils/sending/findAgain'

/** A user as his record is now. */
export const findUser = (user: User) =>
  findAgain(user, user.username, (userName) =>
    userList({ ...anyUser, statusStr: [], userName, currentPage: 1, pageSize: 10_000 }),
  )
