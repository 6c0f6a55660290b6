import { expect, test } from 'vitest'
import { functionCatalogue } from './index'
import { functionRights } from './rights'

test('every code stands for one thing, and has its name where it stands first', () => {
  const functions = functionCatalogue.flatMap((section) => [section.code, ...Object.keys(section.functions)])
  expect(functions).toEqual([...new Set(functions)])

  const named = new Set(functions)
  for (const [code, name] of Object.values(functionRights).flatMap(Object.entries<string>)) {
    expect(!!name, code).toBe(!named.has(code))
    named.add(code)
  }
})
