/*
 * Checks the catalogue and the rights against each other and against the page files, so that a
 * code or page added in one place isn't forgotten in another.
 */
import { expect, test } from 'vitest'
import { functionCatalogue } from './index'
import { codesTo } from './pages'
import { functionRights } from './rights'

test('every code stands for one thing, and has its name where it stands first', () => {
  const functions = functionCatalogue.flatMap((section) => [section.code, ...Object.keys(section.functions)])
  expect(functions).toEqual([...new Set(functions)])

  const named = new Set(functions)
  for (const [code, name] of Object.values(functionRights).flatMap(Object.entries<string>)) {
    // The first place of a code must name it and later ones must leave the name empty. Functions
    // count as named already.
    expect(!!name, code).toBe(!named.has(code))
    named.add(code)
  }
})

test('every page has a function or a button that opens it, or is open to all', () => {
  const files = Object.keys(import.meta.glob(['/src/pages/**/*.vue', '!/src/pages/**/parts/**']))
  // '/src/pages/notice/detail.vue' becomes 'pages/notice/detail'.
  const paths = files.map((file) => file.slice('/src/'.length, -'.vue'.length))
  const shownInstead = ['pages/noRight', 'pages/stillToCome']
  // Only an empty list counts as a gap; undefined passes.
  expect(paths.filter((path) => codesTo(path)?.length === 0)).toEqual(shownInstead)

  const known = [...Object.keys(functionRights), ...Object.values(functionRights).flatMap(Object.keys)]
  const functions = functionCatalogue.flatMap((section) => Object.keys(section.functions))
  const opening = functionCatalogue.flatMap(({ opens = {} }) => Object.keys(opens))
  expect(opening.filter((code) => ![...known, ...functions].includes(code))).toEqual([])
})
