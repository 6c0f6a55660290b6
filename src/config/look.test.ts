/*
 * Checks that text stays readable against its backgrounds, in the fixed palette and in each theme.
 * Colours come from the text of `look.css` or from `themeTokens`, are resolved to three channels
 * and compared by the WCAG contrast formula. No page is rendered.
 */
import { readFileSync } from 'node:fs'
import { describe, expect, test } from 'vitest'
import { themeList } from './constants'
import { themeTokens } from './theme'

type Colour = number[]

const look = readFileSync(new URL('look.css', import.meta.url), 'utf8')

/** The colour of a token, or of what it stands for. */
function colourOf(token: string, tokens: Record<string, string> = {}): Colour {
  // Given tokens win over the stylesheet, where the first declaration counts. An undeclared token
  // makes `exec` answer null and throws.
  const value = tokens[token] ?? new RegExp(`${token}: ([^;]+);`).exec(look)![1]
  const other = /^var\((.+)\)$/.exec(value)
  // The overrides go along, so a reference can end at a theme's colour.
  if (other) return colourOf(other[1], tokens)
  if (value.startsWith('rgb')) return value.match(/\d+/g)!.map(Number)
  // Needs six hex digits; a short form such as `#fff` would yield NaN.
  return [1, 3, 5].map((place) => parseInt(value.slice(place, place + 2), 16))
}

const white = [255, 255, 255]
const ground = colourOf('--van-background')
/**
 * A tenth of the colour on white, as in `--theme-tint` before rounding: 100 becomes 239.5.
 */
const tintOf = (colour: Colour) => colour.map((channel) => channel * 0.1 + 255 * 0.9)

function brightness(colour: Colour) {
  const [red, green, blue] = colour.map((channel) => {
    const share = channel / 255
    return share <= 0.03928 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

function contrast(one: Colour, other: Colour) {
  // Sorting makes the order of the arguments irrelevant; it must compare numbers, as the default
  // compares strings.
  const [dark, light] = [brightness(one), brightness(other)].sort((a, b) => a - b)
  // Ranges from 1 for equal colours to 21 for black and white (1.05 / 0.05).
  return (light + 0.05) / (dark + 0.05)
}

const onPages = ['--van-text-color', '--van-text-color-2', '--van-text-color-3']
const tinted = [
  '--purple',
  ...['idle', 'running', 'done', 'attention', 'refused'].map((state) => `--state-${state}`),
  ...[1, 2, 3, 4, 5, 6, 7, 8].map((section) => `--section-${section}`),
]

test.each([...onPages, ...tinted])('%s reads on white, on the ground and on its own tint', (token) => {
  const colour = colourOf(token)
  for (const below of [white, ground, tintOf(colour)]) expect(contrast(colour, below)).toBeGreaterThanOrEqual(4.5)
})

describe.each(themeList)('in the theme $title', ({ color }) => {
  const tokens = themeTokens(color)
  // `themeTokens` sets all three, so the stylesheet isn't consulted for them.
  const [fill, text, tint] = ['--van-primary-color', '--theme-text', '--theme-tint'].map((token) =>
    colourOf(token, tokens),
  )
  test.each([
    ['white on a button', white, fill],
    ['what can be tapped, on white', text, white],
    ['on the ground', text, ground],
    ['on its own tint', text, tint],
  ])('%s reads', (_what, colour, below) => expect(contrast(colour, below)).toBeGreaterThanOrEqual(4.5))
})
