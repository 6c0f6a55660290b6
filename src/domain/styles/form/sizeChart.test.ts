/*
 * Checks how a style's stored measurements become rows and parts, with chosen sizes and without,
 * down to text that can't be read.
 */
import { expect, test } from 'vitest'
import { sizeChart } from './sizeChart'

const measured = {
  '120': { 衣长: 42 },
  '100': '{"衣长":38,"胸围":60}',
  XL: { key: 3, 衣长: 50 },
  '大货验收误差接受+/-': { 衣长: 1 },
}
const tolerance = { size: '大货验收误差接受+/-', measures: { 衣长: 1 } }

test('a style shows its own sizes, those that nobody measured by their names, and what the goods may differ by', () => {
  const written = JSON.stringify({ ...measured, sort1: ['肩宽', '衣长'] })
  // 胸围 is absent because only size 100 has it, which isn't asked for; 肩宽 comes from `sort1` alone.
  expect(sizeChart(written, ['110', '120'])).toEqual({
    parts: ['肩宽', '衣长'],
    rows: [{ size: '110', measures: {} }, { size: '120', measures: { 衣长: 42 } }, tolerance],
  })
  expect(sizeChart('', ['S'])).toEqual({ parts: [], rows: [{ size: 'S', measures: {} }] })
})

test('without sizes there is what has been measured, and nothing of what can not be read', () => {
  const { parts, rows } = sizeChart(JSON.stringify(measured))
  expect(parts).toEqual(['衣长', '胸围'])
  // Keys that are whole numbers come first in an object, ascending, so 100 precedes 120 though
  // written after it.
  expect(rows.map(({ size }) => size)).toEqual(['100', '120', 'XL'])
  for (const written of [undefined, '', '暂无', '"M"', 'null']) expect(sizeChart(written).rows).toEqual([])
})
