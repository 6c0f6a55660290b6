import { handleList } from '@/api/people/userApi'
import { toDoStatus } from '@/domain/approvals/toDo'
import { workplaceOf, type WorkRight } from '@/domain/approvals/workplaces'
import { store } from '@/store'

/** The user's open to-dos for some work. Their `refId` names the application that tells what it is done with. */
export async function openToDosFor(right: WorkRight) {
  const open = { toUserId: store.user?.userId, status: toDoStatus.open, currentPage: 1, pageSize: 1000 }
  return (await handleList(open)).filter((toDo) => workplaceOf(toDo)?.given.right === right)
}
