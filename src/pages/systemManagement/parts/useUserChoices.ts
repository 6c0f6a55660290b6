// What the fields of a user are chosen from.
import { shallowReactive } from 'vue'
import { accountCommonList } from '@/api/reviewApi'
import { positionList, RoleGetMsgOrganizationGetOrganizationTree, roleSimpleList } from '@/api/userAdminApi'
import type { PayeeAccount } from '@/domain/people/payeeAccount'
import type { Organization } from '@/domain/people/user'
import { store } from '@/store'

interface Choice {
  id: number | string
  name: string
}

/**
 * Sends four requests at once and returns before any has come. Each list fills in on its own, in
 * whatever order the answers arrive; until then organizations is undefined and the others are
 * empty.
 */
export function useUserChoices() {
  // Only replacing a whole list is noticed by Vue, not a change within one, so the answers are
  // assigned and never pushed.
  const choices = shallowReactive({
    positions: [] as Choice[],
    organizations: undefined as Organization[] | undefined,
    /** What the administrator may give, and "0" for none. */
    roles: [] as Choice[],
    payers: [] as PayeeAccount[],
  })
  void positionList({ currentPage: 1, pageSize: 1000 }).then((rows) => (choices.positions = rows))
  void RoleGetMsgOrganizationGetOrganizationTree({ id: '' }).then((tree) => (choices.organizations = tree))
  // The user must be logged in by now, as his id is read at once.
  void roleSimpleList({ userId: store.user!.userId }).then((rows) => {
    choices.roles = [{ id: '0', name: '无角色' }, ...rows.map(({ id, name }) => ({ id: String(id), name }))]
  })
  void accountCommonList({ currentPage: 1, pageSize: 1000, type: 0, isDefault: 0 }).then(
    (rows) => (choices.payers = rows),
  )
  return choices
}

export type UserChoices = ReturnType<typeof useUserChoices>
