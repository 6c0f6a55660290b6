/*
 * Checks the texts made from a fabric's parts, and when their shares add up to a whole.
 */
import { expect, test } from 'vitest'
import { compositionTexts, sharesAreWhole } from './composition'

const parts = (...shares: [percentage: string, fabricComposition: string][]) =>
  shares.map(([percentage, fabricComposition]) => ({ percentage, fabricComposition }))
const shirt = parts(['60', '棉'], ['40', '涤纶'])

// 棉 without a share is left out here; with names only it would count.
test.each([
  [shirt, false, undefined, ['60%棉', '40%涤纶']],
  [shirt, true, undefined, ['棉', '涤纶']],
  [shirt, false, ['红', '白'], ['红：60%棉40%涤纶', '白：60%棉40%涤纶']],
  [parts(['100', '亚麻'], ['', '棉']), false, undefined, ['100%亚麻']],
])('%j, names only: %s, in the colours %j', (composition, namesOnly, colours, texts) => {
  expect(compositionTexts(composition, namesOnly, colours)).toEqual(texts)
})

// Parts without a share are skipped, so a lone one leaves a sum that isn't 100. 4,0 fails as a
// number, whatever the sum.
test.each([
  [shirt, true],
  [parts(['33.3', '棉'], ['33.3', '麻'], ['33.4', '丝']), true],
  [parts(['60', '棉'], ['30', '涤纶']), false],
  [parts(['100', '棉'], ['', '涤纶']), true],
  [parts(['', '棉']), false],
  [parts(['100', '棉'], ['4,0', '涤纶']), false],
])('the shares of %j are whole: %s', (composition, whole) => {
  expect(sharesAreWhole(composition)).toBe(whole)
})
