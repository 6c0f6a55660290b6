import { toDoList } from '@/api/people/userApi'
import { loadTenantUsers } from './useTenantUsers'

/** The to-dos of a type that the user has given to colleagues, as they are sent: by the ids of these. */
export async function sentToDos(type: number) {
  const [sent, people] = await Promise.all([toDoList({ type, currentPage: 1, pageSize: 100 }), loadTenantUsers()])
  const idsOf = (names: string[] = []) => people.filter(({ name }) => names.includes(name)).map(({ id }) => id)
  return (sent ?? []).map((toDo) => ({ ...toDo, toUserId: idsOf(toDo.toUserNameList).join() }))
}
