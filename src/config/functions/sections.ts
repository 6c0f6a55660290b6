// The function grid: what of the permission menu has a tile.
import type { MenuEntry } from '@/domain/people/login'
import { functionCatalogue, type FunctionEntry } from '.'

export interface GridSection {
  name: string
  code: string
  tiles: FunctionEntry[]
}

const tiles = new Map(functionCatalogue.flatMap(({ functions }) => functions).map((entry) => [entry.code, entry]))

/** The menu's sections in their order; functions that lead to the same page share one tile. */
export const resetFineMenu = (menu: MenuEntry[]): GridSection[] =>
  menu.map(({ name, proUrl, child }) => {
    const granted = child.map((entry) => tiles.get(entry.proUrl)).filter((tile) => tile?.page) as FunctionEntry[]
    const shown = granted.filter(({ page }, index) => granted.findIndex((tile) => tile.page === page) === index)
    return { name, code: proUrl, tiles: shown }
  })
