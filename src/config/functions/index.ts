// Every function of the client: what the grid shows, what a role can be granted, what pages ask for by its code.
import { administration } from './administration'
import { approvals } from './approvals'
import { deliveries } from './deliveries'
import { finance } from './finance'
import { materials } from './materials'
import { merchandising } from './merchandising'
import { newListings } from './newListings'
import { office } from './office'
import { partners } from './partners'
import { problems } from './problems'
import { production } from './production'
import { puttingOut } from './puttingOut'
import { reports } from './reports'
import type { functionRights } from './rights'
import { samples } from './samples'
import type { Section } from './section'
import { styles } from './styles'
import { warehouse } from './warehouse'

/**
 * `as const` keeps each section's own literal type, which the types below need in order to collect
 * the codes.
 */
const sections = [
  production,
  deliveries,
  warehouse,
  puttingOut,
  merchandising,
  styles,
  materials,
  samples,
  newListings,
  approvals,
  finance,
  problems,
  reports,
  partners,
  office,
  administration,
] as const

/**
 * The same list under the wider type, for code that walks through the sections and needs no
 * literal codes.
 */
export const functionCatalogue: readonly Section[] = sections

/**
 * The condition is there to take a union apart, member by member. A plain `keyof` on a union would
 * give only the keys that all its members share, which for objects with different codes is next to
 * nothing.
 */
type Keys<Each> = Each extends unknown ? keyof Each : never
type Known = (typeof sections)[number]
type Rights = typeof functionRights

export type PermissionCode = Known['code'] | Keys<Known['functions']> | Keys<Rights[keyof Rights]>
