// Every function of the client: what the grid shows, what a role can be granted, what pages ask for by its code.
import { administration } from './administration'
import { approvals } from './approvals'
import { deliveries } from './deliveries'
import { production } from './production'
import { warehouse } from './warehouse'

/** A function has a tile in the grid when it has a page. */
export interface FunctionEntry {
  code: string
  name: string
  page?: string
  /** The glyph on the tile, by the control kit's names. */
  icon?: string
  /** The tile's picture, below the picture host. */
  picture?: string
  /** Its tabs, panels and buttons: code and name. */
  rights?: Record<string, string>
}

export interface Section {
  code: string
  name: string
  functions: readonly FunctionEntry[]
}

const sections = [production, deliveries, warehouse, approvals, administration] as const

export const functionCatalogue: readonly Section[] = sections

type Known = (typeof sections)[number]
type KnownFunction = Known['functions'][number]
type RightsOf<Each> = Each extends { rights: infer Rights } ? keyof Rights : never

export type PermissionCode = Known['code'] | KnownFunction['code'] | RightsOf<KnownFunction>
