// Which functions and buttons lead to a page.
import { commonPages, publicPages } from '../openPages'
import { functionCatalogue } from './index'

const needNothing = new Set([...publicPages, ...commonPages])

const ways = functionCatalogue.flatMap(({ functions, opens = {} }) => [
  ...Object.entries(functions).map(([code, { page }]) => ({ code, page })),
  ...Object.entries(opens).flatMap(([code, pages]) => pages.map((page) => ({ code, page }))),
])

/** Whoever holds one of these codes may open the page; everybody, where there are none to hold. */
export const codesTo = (path: string) =>
  needNothing.has(path) ? undefined : ways.filter(({ page }) => page === path).map(({ code }) => code)
