// The function grid: what of the permission menu has a tile.
import { functionCatalogue } from '@/config/functions'
import type { Tile } from '@/config/functions/section'
import type { MenuEntry } from '@/domain/people/login'
import { hasPage } from '@/platform/pages/pageFiles'

export interface GridSection {
  code: string
  name: string
  tiles: (Tile & { code: string })[]
}

/** Every tile whose page is there. */
export const functionGrid: GridSection[] = functionCatalogue
  .map(({ code: folder, name, functions }) => ({
    code: folder,
    name,
    tiles: Object.entries(functions)
      .filter(([, { page }]) => hasPage(page))
      .map(([code, tile]) => ({ ...tile, code, picture: tile.picture && `mp/${folder}/${tile.picture}` })),
  }))
  .filter(({ tiles }) => tiles.length)

const tiles = new Map(functionGrid.flatMap((section) => section.tiles).map((tile) => [tile.code, tile]))
const toCome = functionCatalogue.flatMap(({ functions }) => Object.keys(functions)).filter((code) => !tiles.has(code))

/** The menu's sections in their order; functions that lead to the same page share one tile. */
export const resetFineMenu = (menu: MenuEntry[]): GridSection[] =>
  menu
    .map(({ child, ...section }) => ({
      ...section,
      child: (child ?? []).filter(({ proUrl }) => !toCome.includes(proUrl)),
    }))
    .filter(({ child }) => child.length)
    .map(({ name, proUrl, child }) => {
      const granted = child.map((entry) => tiles.get(entry.proUrl)).filter((tile) => !!tile)
      const shown = granted.filter(({ page }, index) => granted.findIndex((tile) => tile.page === page) === index)
      return { name, code: proUrl, tiles: shown }
    })
