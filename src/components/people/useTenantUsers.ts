// The people of the user's company, for all who choose or name them: loaded once, and anew after a while.
import { shallowRef } from 'vue'
import { userDisplayGetData } from '@/api/lookups'
import { userList } from '@/api/people/userApi'
import type { TenantUser } from '@/domain/people/user'
import { store } from '@/store'
import { groupBy, hasLeft } from '@/utils/trees/treeRows'

type Colleague = TenantUser & { value: number; key: string; label: string }

const lifetime = 10 * 60_000
let loaded: { token: string; at: number; users: Promise<Colleague[]> } | undefined

export function loadTenantUsers() {
  if (loaded?.token === store.accessToken && Date.now() - loaded.at < lifetime) return loaded.users
  const users = userList({ name: '', currentPage: 1, pageSize: 10_000 }).then((answer) =>
    (answer?.commonUserVoList ?? []).map((user) => ({ ...user, value: user.id, key: user.name, label: user.name })),
  )
  loaded = { token: store.accessToken, at: Date.now(), users }
  users.catch(forgetTenantUsers)
  return users
}

/** For whoever has changed something about them. */
export const forgetTenantUsers = () => void (loaded = undefined)

/** As a tree for a picker: the ids of departments, "a0", "a1" and so on, are never those of people. */
const byDepartment = (users: Colleague[]) =>
  groupBy(users, 'organization').map(({ name, children }, index) => ({
    id: `a${index}`,
    value: `a${index}`,
    name,
    children,
  }))

/**
 * Everybody, and by department; with `left: false` without those who have left. A picker with a name in the settings,
 * its `selectId`, offers whom these say.
 */
export function useTenantUsers({ left = true, selectId = '' } = {}) {
  const users = shallowRef<Colleague[]>([])
  const departments = shallowRef<ReturnType<typeof byDepartment>>()
  const show = (all: Colleague[]) => {
    users.value = left ? all : all.filter((user) => !hasLeft(user))
    departments.value = byDepartment(users.value)
  }
  const load = () =>
    loadTenantUsers()
      .then((all) => (selectId ? userDisplayGetData(all, selectId) : all))
      .then(show, () => show([]))
  void load()
  return { users, departments, load }
}
