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
import { styles } from './styles'
import { warehouse } from './warehouse'

export interface Tile {
  name: string
  page: string
  /** By the control kit's names. */
  icon: string
  /** Shown in the glyph's place where pictures are hosted; lies in the section's folder. */
  picture?: string
}

export interface Section {
  code: string
  name: string
  functions: Record<string, Tile>
  /** The pages that lie behind the functions' own, by the function or the button that leads there. */
  opens?: Record<string, readonly string[]>
}

/** The tabs, buttons and figures of a section's functions. What several functions need is named at the first of them. */
export type RightsOf<Functions extends Section> = {
  [Code in keyof Functions['functions']]?: Record<string, string>
}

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

export const functionCatalogue: readonly Section[] = sections

type Keys<Each> = Each extends unknown ? keyof Each : never
type Known = (typeof sections)[number]
type Rights = typeof functionRights

export type PermissionCode = Known['code'] | Keys<Known['functions']> | Keys<Rights[keyof Rights]>
