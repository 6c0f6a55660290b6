/*
 * Checks that functions of one section with the same icon and the same first character in their
 * names also open the same page.
 */
import { expect, test } from 'vitest'
import { functionCatalogue } from './index'

test.each(functionCatalogue)(
  'the functions of $name look different: by their glyph, or by the character on it',
  ({ functions }) => {
    const looks = new Map<string, string>()
    for (const { icon, name, page } of Object.values(functions)) {
      const look = `${icon} ${name[0]}`
      expect(looks.get(look) ?? page, name).toBe(page)
      looks.set(look, page)
    }
  },
)
