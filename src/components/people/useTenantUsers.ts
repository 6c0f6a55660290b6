// The people of the user's company, for all who choose or name them: loaded once, and anew after a while.
import { computed, shallowRef } from 'vue'
import { userDisplayGetData } from '@/api/lookups'
import { userList } from '@/api/people/userApi'
import type { TenantUser } from '@/domain/people/user'
import { store } from '@/store'
import { groupBy } from '@/utils/trees/treeRows'

type Colleague = TenantUser & { value: number; key: string; label: string }

const lifetime = 60_000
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

interface Options {
  /** A picker's name in the settings: it offers whom these say. */
  selectId?: string
  /** The ids of those who stand there already, joined by ",": they are offered, too, or could not be taken away. */
  chosen?: () => unknown
}

/** The people of the company, also by department. */
export function useTenantUsers({ selectId = '', chosen = () => '' }: Options = {}) {
  const all = shallowRef<Colleague[]>([])
  /** By their ids; nothing until they have come. */
  const offered = shallowRef<Set<string>>()
  const others = computed(() =>
    String(chosen() ?? '')
      .split(',')
      .filter((id) => !offered.value?.has(id))
      .join(),
  )
  const users = computed(() => {
    const ids = new Set([...(offered.value ?? []), ...others.value.split(',')])
    return all.value.filter(({ id }) => ids.has(String(id)))
  })
  const departments = computed(() => offered.value && byDepartment(users.value))

  async function load() {
    all.value = await loadTenantUsers().catch(() => [])
    const found = selectId ? await userDisplayGetData(all.value, selectId) : all.value
    offered.value = new Set(found.map(({ id }) => String(id)))
  }
  void load()
  return { users, departments, load }
}
