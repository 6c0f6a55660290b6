/*
 * Checks what an inspector reads: the garment's composition, from its printed materials or else
 * from the style, and the measures of one size.
 */
import { expect, test } from 'vitest'
import type { PrintedMaterial, StyleForInspection } from '../styleDetail'
import { compositionLines, measuresOf } from './inspectionNotes'

const style = (told: Partial<StyleForInspection>) => ({ majorList: [], minor: '', ingredients: '', ...told }) as never
const material = (part: string, minor: string, more: Partial<PrintedMaterial> = {}): PrintedMaterial => ({
  part,
  minor,
  isMinorPrint: 1,
  supplierColor: '米白',
  ...more,
})

// One printed material is enough to leave out the style's own 涤纶. With `printType` 1 the commas
// inside a composition are removed, so the later split at "," doesn't cut it, while 棉,氨纶 becomes
// two names. The `replace` turns plain texts into the `{ label }` objects that `namesIn` parses.
test.each([
  [
    'printed materials go before the style, joined by part',
    style({
      minor: '涤纶',
      majorList: [
        material('大身', '亚麻55%,粘纤45%', { printType: 1 }),
        material('大身', '棉', { supplierColor: '黑' }),
        material('里布', '涤纶', { isMinorPrint: 0 }),
        material('袖口', '棉,氨纶'),
      ],
    }),
    [
      ['大身', '米白：亚麻55%粘纤45%、棉'],
      ['袖口', '棉 氨纶'],
    ],
  ],
  [
    'of several colours only that of the garment',
    style({ minor: '["红：棉","黑：麻"]'.replace(/"(.：.)"/g, '{"label":"$1"}'), ingredients: '涤纶,棉' }),
    [
      ['面料成分', '黑：麻'],
      ['里料成分', '涤纶 棉'],
    ],
  ],
  [
    'nothing is known',
    style({ minor: '[]' }),
    [
      ['面料成分', ''],
      ['里料成分', ''],
    ],
  ],
])('compositions: %s', (_case, told, expected) => expect(compositionLines(told, '黑')).toEqual(expected))

test('a size measures what stands under its name', () => {
  const sizes = JSON.stringify({ S: { 衣长: 62 }, M: '{"衣长":64}' })
  expect(measuresOf(sizes, 'S')).toEqual([['衣长', '62']])
  // The entry of M is itself JSON text and is parsed a second time.
  expect(measuresOf(sizes, 'M')).toEqual([['衣长', '64']])
  expect(measuresOf(sizes, 'XL')).toEqual([])
  expect(measuresOf('', 'S')).toEqual([])
})
