import { expect, test } from 'vitest'
import { fittingLinks, lostReasons, lostResults } from './lostItem'

test.each([
  { where: 'the tail', links: [1], reasons: '1 2 3 4 5', results: '1 2' },
  { where: 'a factory', links: ['3'], reasons: '13 14 15 5', results: '3 4 2' },
  { where: 'the tail or a factory', links: ['1', '3'], reasons: '1 2 3 4 13 14 15 5', results: '1 3 4 2' },
  { where: 'nowhere', links: [], reasons: '', results: '' },
])('what is lost in $where has reasons and results of its own', ({ links, reasons, results }) => {
  const values = (rows: { value: string }[]) => rows.map(({ value }) => value).join(' ')
  expect(values(fittingLinks(lostReasons('', true), links))).toBe(reasons)
  expect(values(fittingLinks(lostResults('', true), links))).toBe(results)
})
