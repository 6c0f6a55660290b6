// What the fields of a user are chosen from.
import { shallowReactive } from 'vue'
import { accountCommonList } from '@/api/approvals/reviewApi'
import { positionList, RoleGetMsgOrganizationGetOrganizationTree, roleSimpleList } from '@/api/people/userAdminApi'
import { accountOwner, byDefault, type PayeeAccount } from '@/domain/people/payeeAccount'
import type { Organization } from '@/domain/people/user'
import { store } from '@/store'

interface Choice {
  id: number | string
  name: string
}

/**
 * Returns at once with empty lists that fill in as answers arrive. Whoever uses it can call load
 * again to ask for what failed.
 */
export function useUserChoices() {
  const choices = shallowReactive({
    positions: [] as Choice[],
    organizations: undefined as Organization[] | undefined,
    /** What the administrator may give, and "0" for none. */
    roles: [] as Choice[],
    payers: [] as PayeeAccount[],
    load,
  })

  // The requests that still have to be made. One that fails comes back here, one that succeeds
  // does not.
  let missing = [
    async () => void (choices.positions = await positionList({ currentPage: 1, pageSize: 1000 })),
    async () => void (choices.organizations = await RoleGetMsgOrganizationGetOrganizationTree({ id: '' })),
    async () => {
      const roles = await roleSimpleList({ userId: store.user!.userId })
      choices.roles = [{ id: '0', name: '无角色' }, ...roles.map(({ id, name }) => ({ id: String(id), name }))]
    },
    async () => {
      choices.payers = await accountCommonList({
        currentPage: 1,
        pageSize: 1000,
        type: accountOwner.company,
        isDefault: byDefault.yes,
      })
    },
  ]

  /** Asks for what has not come yet. */
  function load() {
    // Emptied before asking, so a second call while answers are pending sends nothing twice. If
    // only the positions fail, the next call asks for them alone.
    const asked = missing
    missing = []
    for (const ask of asked) ask().catch(() => missing.push(ask))
  }
  // Has to stand below missing, which load reads as soon as it runs.
  load()

  return choices
}

export type UserChoices = ReturnType<typeof useUserChoices>
