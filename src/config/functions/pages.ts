// Which functions and buttons lead to a page.
import { commonPages, publicPages } from '../openPages'
import { functionCatalogue } from './index'

const needNothing = new Set([...publicPages, ...commonPages])

const ways = functionCatalogue.flatMap(({ name: section, functions, opens = {} }) => [
  ...Object.entries(functions).map(([code, { page, name }]) => ({ code, page, name })),
  ...Object.entries(opens).flatMap(([code, pages]) =>
    pages.map((page) => ({ code, page, name: functions[code]?.name ?? section })),
  ),
])

/** Whoever holds one of these codes may open the page; everybody, where there are none to hold. */
export const codesTo = (path: string) =>
  needNothing.has(path) ? undefined : ways.filter(({ page }) => page === path).map(({ code }) => code)

/** What leads there: a tile, or something in its section. */
export const wayTo = (path: string) => ways.find(({ page }) => page === path)?.name ?? '其他'
