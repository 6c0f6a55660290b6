import { computed, type Ref } from 'vue'
import { withOwn } from '@/utils/lists'
import type { UserChoices } from './useUserChoices'

/** Of a user's roles those that the administrator may give; the others stay as they are. */
export function offeredRoles(roles: Ref<string[]>, choices: UserChoices) {
  const isOffered = (id: string) => choices.roles.some((role) => role.id === id)
  return computed({
    get: () => roles.value.filter(isOffered),
    set: (ids) => (roles.value = withOwn(roles.value, isOffered, ids.filter(isOffered))),
  })
}
