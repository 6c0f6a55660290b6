/*
 * Checks which later requests count as a repetition of one that had no answer, and what takes such
 * a doubt away. Attempts share their doubts only through the stubbed storage, which starts empty
 * for each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { forgetDoubts, newAttempt } from './doubts'

beforeEach(() => {
  const stored = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (name: string) => stored.get(name) ?? null,
    setItem: (name: string, text: string) => stored.set(name, text),
    removeItem: (name: string) => stored.delete(name),
  })
})

const rows = (...lines: object[]) => ({ entryDetail: JSON.stringify(lines) })
const photo = JSON.stringify([{ id: 7, path: 'problem/7.jpg' }])
const line = { id: 44, skuId: 9, flowId: 2002, depotId: 4, addNumber: 2 }

// Ids of goods and of orders decide, amounts and depots do not. For the divided line, id 44
// against 45 differs, but skuId 9 and flowId 2002 meet, so it is repeated; with flowId 2003 the
// order differs and it is not. A depot id counts only where neither goods nor orders are named.
test.each<[string, object, object, boolean]>([
  ['another amount', rows(line), rows({ ...line, addNumber: '3' }), true],
  ['another position', rows(line), rows({ ...line, depotId: 5 }), true],
  ['its line, which has been divided', rows(line), rows({ ...line, id: 45 }), true],
  ['other goods besides', rows(line), rows({ ...line, id: 50, skuId: 10 }, line), true],
  ['other goods', rows(line), rows({ ...line, id: 45, skuId: 10 }), false],
  ['another delivery', rows(line), rows({ ...line, id: 45, flowId: 2003 }), false],
  ['another step of a ticket', { feiId: 3, productionStepId: 1 }, { feiId: 3, productionStepId: 2 }, false],
  ['some of the same records', { ids: '3,4' }, { ids: '4' }, true],
  ['another position to clear', { depotDetailId: 1 }, { depotDetailId: 2 }, false],
  ['other goods on the same picture', { skuId: 9, img: photo }, { skuId: 10, img: photo }, false],
  ['the same picture', { img: photo }, { img: photo, memo: '乙' }, true],
  ['another text, and no record', { type: 2, memo: '甲' }, { type: 2, memo: '乙' }, true],
])('what was sent without an answer, and %s', (_what, first, second, isRepeated) => {
  newAttempt().note({ url: 'stock/add', params: first })
  // A new attempt has to ask, since an attempt passes over its own doubts.
  expect(newAttempt().isRepeated({ url: 'stock/add', params: second })).toBe(isRepeated)
  expect(newAttempt().isRepeated({ url: 'stock/move', params: second })).toBe(false)
})

test('what one action sends in two ways is the same', () => {
  const ways = new Set<string>()
  // note adds its address to the shared set, by which the second attempt recognises the doubt
  // under another address.
  newAttempt('', ways).note({ url: 'stock/add', params: { skuId: 1 } })
  const isRepeated = (...given: Parameters<typeof newAttempt>) =>
    newAttempt(...given).isRepeated({ url: 'stock/addOwn', params: { skuId: 1 } })
  expect([isRepeated('', ways), isRepeated()]).toEqual([true, false])
})

test('an answer settles what it is about, and "重置" what was sent from its page', () => {
  const url = 'stock/add'
  newAttempt('a').note({ url, params: { skuId: '1,2' } })
  newAttempt('b').note({ url, params: { skuId: 3 } })
  const again = newAttempt('a')
  again.note({ url, params: { skuId: 1 } })
  // This takes 1 out of the first doubt, "1,2", and leaves 2 there; the doubt about 3 shares no
  // goods and stays whole.
  again.settle()
  const inDoubt = () => [1, 2, 3].filter((skuId) => newAttempt().isRepeated({ url, params: { skuId } }))
  expect(inDoubt()).toEqual([2, 3])
  forgetDoubts('a')
  expect(inDoubt()).toEqual([3])
})
