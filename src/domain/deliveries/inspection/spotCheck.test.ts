/*
 * Checks how a finding is validated, sent and read back from a stored record, and how a problem
 * tree becomes paths. The tests share `found`, which passes every rule once a SKU is given, and
 * spread small overrides over it.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../../faults'
import { faultsInFinding, findingIn, namedProblems, newFinding, sentFinding, type Finding } from './spotCheck'

const tree = (...names: string[]): Parameters<typeof namedProblems>[0] =>
  names.length ? [{ id: names.length, name: names[0], parentId: -1, sort: 1, child: [...tree(...names.slice(1))] }] : []

test.each([
  [['A', 'B', 'C'], 'A/B/C'],
  [['A', 'B', 'B'], 'A/B'],
  [['A', 'B', 'A'], 'B/A'],
])('the problem below %j is called %s', (names, path) => {
  // Parents come before their children, so the last entry is the deepest; for A, B, A the upper A
  // is dropped, leaving B/A.
  expect(namedProblems(tree(...names)).at(-1)!.findName).toBe(path)
})

const problems = [{ id: 5, findName: '做工/跳线' }]
const pictures = [{ id: 1, path: 'a.png', url: '/files/a.png' }]
const found: Finding = { ...newFinding(), quantity: '5', problemQuantity: '9', pictures, problems }

// In the '01' row the SKU is missing too, which pins the order: the quantity's fault is told
// first.
test.each<[Partial<Finding>, number | '', string?]>([
  [{}, 9],
  [{ quantity: '01' }, '', '抽检件数请输入正整数'],
  [{}, '', '请选择SKU编码'],
  [{ problemQuantity: '1.5' }, 9, '问题数量请输入正整数'],
  [{ pictures: [] }, 9, '选择有问题的时候，至少选一张图片'],
  [{ problems: [] }, 9, '选择有问题的时候，至少选一个问题'],
  [{ resultType: 2, problemQuantity: '', pictures: [] }, 9],
])('%j of SKU "%s"', (typed, skuId, fault) => {
  expect(firstFault(faultsInFinding({ ...found, ...typed }, skuId))).toBe(fault)
})

test('problems are sent only where some were found, ways without gaps', () => {
  expect(sentFinding({ ...found, notifyWay: ['6', '4', '1'] })).toMatchObject({
    resultIds: '5',
    resultDetail: '做工/跳线',
    img: '[{"id":1,"path":"a.png"}]',
    notifyWay: '4,1,6',
    dingNotifyWay: '6',
  })
  const hidden = { isSend: 1, problemDetail: '线头' } as const
  // `problems` is still filled from `found`, yet -1 must be sent: the result type decides, not
  // leftovers of earlier typing.
  const none = { ...found, ...hidden, resultType: 2, pictures: [], problemQuantity: '', notifyWay: ['4', '1'] }
  expect(sentFinding(none)).toMatchObject({
    isSend: '',
    problemDetail: '',
    resultIds: -1,
    resultDetail: '',
    img: '',
    problemQuantity: 0,
    notifyWay: '4,1',
    dingNotifyWay: '',
  })
})

test('an edited record brings its problems, but for those that are gone', () => {
  const record = { id: 1, orderId: '', deliveryNum: '', categoryNum: '', code: '', quantity: 3, resultType: 0 }
  // Id 6 is not among the known problems, so only 5 survives.
  expect(findingIn({ ...record, resultIds: '5,6', problemQuantity: 1 }, problems).problems).toEqual(problems)
  expect(findingIn({ ...record, resultIds: -1, problemQuantity: 0 }, problems).problems).toEqual([])
})
