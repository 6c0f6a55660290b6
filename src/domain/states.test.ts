/*
 * Gathers the labels found in the tables that the domain modules export, and compares the colour
 * of each with the one that stateLabel gives for the same text.
 */
import { expect, test } from 'vitest'
import { stateLabel, type StateLabel } from './states'

const modules = import.meta.glob<Record<string, unknown>>(['./**/*.ts', '!./**/*.test.ts'], { eager: true })
const colours = ['idle', 'running', 'done', 'attention', 'refused']

const isLabel = (value: unknown): value is StateLabel =>
  Array.isArray(value) && value.length === 2 && colours.includes(value[1])

test('a state has one colour, whatever record it belongs to', () => {
  const tables = Object.values(modules).flatMap((module) => Object.values(module))
  const labels = tables.flatMap((table) => Object.values(table ?? {})).filter(isLabel)
  // Without a least number the loop would pass unseen if the glob or isLabel found nothing.
  expect(labels.length).toBeGreaterThan(50)
  for (const [text, colour] of labels) {
    const [, usual] = stateLabel(text as Parameters<typeof stateLabel>[0])
    expect([text, usual ?? colour]).toEqual([text, colour])
  }
  expect(stateLabel('未审核')[1]).toBe('idle')
})
