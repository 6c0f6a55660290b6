/*
 * Runs both clients against a stubbed fetch and checks what the caller gets, what the user is told
 * and whether the session ends. The hooks of the shared events object are replaced by ones that
 * write into heard, so a test queues an answer, makes a call and compares heard afterwards. Most
 * answers are queued for one fetch each, and each test has to use up its own, or the next one
 * would receive it. The token is set anew before each test, since one of them changes it in
 * mid-flight.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { http } from './http'
import { events, request, type Call } from './req'

const heard = { messages: [] as string[], ended: 0, loading: 0 }
// Both clients hold this same object, so its members are replaced in place. The loading hook
// counts up and returns the function that counts down: 0 at the end means that each overlay shown
// was also hidden.
Object.assign(events, {
  message: (text: string) => heard.messages.push(text),
  sessionEnded: () => heard.ended++,
  loading: () => (heard.loading++, () => heard.loading--),
})
const network = vi.fn<(address: string, init: RequestInit) => Promise<Response>>()
// This empties heard but leaves the calls recorded by network, so a test that counts them has to
// clear them itself.
beforeEach(() => {
  Object.assign(heard, { messages: [], ended: 0, loading: 0 })
  vi.stubGlobal('fetch', network)
  events.token = () => 'mine'
})

/**
 * A string goes out as it stands, which lets a test send an empty body or a page that is not JSON.
 */
const answers = (body: unknown) =>
  network.mockResolvedValueOnce(new Response(typeof body === 'string' ? body : JSON.stringify(body)))

const fallback = '当前的网络不稳定，请稍后再试！'

// Unless a row sets its own url, the address ends in "list", so null data turns into []. In the
// row with lists, "detail" is a list in the outer records only: the name is dropped on the way
// down, so the inner null becomes undefined, which toEqual treats as absent.
test.each<[string, Partial<Call>, unknown, { gives?: unknown; refuses?: unknown; says?: string; ends?: boolean }]>([
  ['data, an empty one too', { url: 'stock/detail' }, { code: 200, data: null }, { gives: null }],
  [
    'the whole answer without nulls',
    { dataWarp: true },
    { code: 200, data: { memo: null, text: 'null' } },
    { gives: { code: 200, data: { memo: '', text: 'null' } } },
  ],
  [
    'the transport answer',
    { dataWarp: 'all' },
    { code: 200, data: 1 },
    { gives: { statusCode: 200, data: { code: 200, data: 1 } } },
  ],
  ['no rows as an empty list', {}, { code: 200, data: null }, { gives: [] }],
  [
    'lists without rows within its records, too',
    { lists: ['detail'] },
    { code: 200, data: [{ stripList: null, detail: null }, { detail: [{ detail: null }] }] },
    { gives: [{ stripList: [], detail: [] }, { detail: [{}] }] },
  ],
  [
    'codes as numbers',
    {},
    { code: 200, data: [{ status: '2', type: 3, isCheck: '0', num: '4', notifyWay: '1,2', goodsType: '04' }] },
    { gives: [{ status: 2, type: 3, isCheck: 0, num: '4', notifyWay: '1,2', goodsType: '04' }] },
  ],
  [
    'ids as numbers, but for those that would lose digits, and for the own numbers of orders',
    {},
    { code: 200, data: [{ id: '12', userId: '123456789012345678', purchaseOrderId: '3', orderId: '12' }] },
    { gives: [{ id: 12, userId: '123456789012345678', purchaseOrderId: 3, orderId: '12' }] },
  ],
  ['any code where it is asked for', { jump: true }, { code: 500, msg: '错' }, { gives: { code: 500, msg: '错' } }],
  ['a wanted code', { wanted: [500005] }, { code: 500005 }, { gives: { code: 500005 } }],
  ['the bare organisation tree', { url: 'organization/getOrganizationTree' }, '', { gives: [] }],
  [
    'the end of the session in place of that tree',
    { url: 'organization/getOrganizationTree' },
    { code: 401, msg: '已失效' },
    { refuses: '已失效', says: '已失效', ends: true },
  ],
  ['10001 to the approval page', { url: 'reimbursement/review' }, { code: 10001 }, { gives: { code: 10001 } }],
  ['the end of the session', {}, { code: 401, msg: '已失效' }, { refuses: '已失效', says: '已失效', ends: true }],
  ['the same by 10001', {}, { code: 10001 }, { says: fallback, ends: true }],
  [
    'a login refused with its code',
    { url: 'customer/login' },
    { code: 10003, msg: '未授权' },
    { refuses: { code: 10003, msg: '未授权' }, says: '未授权' },
  ],
  [
    'a service behind it that fails',
    {},
    { code: 10004 },
    { refuses: { code: 10004 }, says: '提示：聚水潭网络异常，请过几分钟再试！' },
  ],
  ['10005 without a word', {}, { code: 10005 }, { refuses: { code: 10005 } }],
  ['a refusal', {}, { code: 500, msg: '库存不足' }, { refuses: '库存不足', says: '库存不足' }],
  ['a page that is no answer', {}, '<html>502</html>', { says: fallback }],
])('a caller gets %s', async (_what, call, body, { gives, refuses, says, ends = false }) => {
  answers(body)
  const result = request({ url: 'stock/list', isShowLoading: true, ...call })
  // The overlay is up before the first await: request calls the loading hook synchronously, so no
  // answer is needed yet.
  expect(heard.loading).toBe(1)
  // The test is against undefined and not for truth, because null is a result that the first row
  // expects. Where a row has neither gives nor refuses, the call must reject with undefined.
  if (gives !== undefined) expect(await result).toEqual(gives)
  else expect(await result.catch((reason) => ({ reason }))).toEqual({ reason: refuses })
  expect(heard).toEqual({ messages: says ? [says] : [], ended: Number(ends), loading: 0 })
})

test('a late answer of an ended session does not end the next one', async () => {
  // The token changes while the request is under way. send has kept "mine" from before, read finds
  // "the next one", and the 401 is dropped before a message or sessionEnded.
  network.mockImplementationOnce(async () => {
    events.token = () => 'the next one'
    return new Response('{"code":401}')
  })
  await expect(request({ url: 'stock/list' })).rejects.toBeUndefined()
  expect(heard).toMatchObject({ messages: [], ended: 0 })
})

test('no answer within 30 seconds is told', async () => {
  // The fake clock must be in place before the request, which starts its 30 second timer on the
  // way to fetch.
  vi.useFakeTimers()
  network.mockImplementationOnce(
    (_address, { signal }) => new Promise((_resolve, reject) => signal!.addEventListener('abort', reject)),
  )
  // The expectation is attached before the clock moves; otherwise the rejection would come while
  // nobody handles it.
  const result = expect(request({ url: 'stock/list' })).rejects.toEqual({ errMsg: 'request:fail timeout' })
  await vi.advanceTimersByTimeAsync(30_000)
  await result
  expect(heard.messages).toEqual([fallback])
  vi.useRealTimers()
})

test('the second client tells, too, that nothing came through', async () => {
  network.mockRejectedValueOnce(new TypeError('Failed to fetch'))
  // The TypeError of fetch does not reach the caller: exchange puts its own errMsg in its place,
  // and deliver shows the message.
  await expect(http.post('/notice')).rejects.toEqual({ errMsg: 'request:fail' })
  expect(heard.messages).toEqual([fallback])
})

test('fields travel as texts, and a service word changes the last part of the base address', async () => {
  answers({ code: 200 })
  await request({
    url: 'bill/list',
    type: 'finance',
    params: { left: undefined, none: null, ids: [1, 2], filter: { a: '&' }, name: ' 李 ', oldpwd: ' 1 ' },
  })
  const [address, { body }] = network.mock.lastCall!
  expect(address).toBe(location.origin + '/finance/bill/list')
  // Undefined is left out and null goes as an empty text. The name loses its blanks, while oldpwd
  // keeps them as a secret field.
  expect(Object.fromEntries(body as URLSearchParams)).toEqual({
    none: '',
    ids: '1,2',
    filter: '{"a":"&"}',
    name: '李',
    oldpwd: ' 1 ',
  })

  answers({ code: 200 })
  // The address has a "?" already, so the fields are joined to it by "&".
  await request({ url: 'class/list?parentNum=-1', method: 'GET', params: { name: '里布' } })
  expect(network.mock.lastCall![0]).toBe(location.origin + '/erp/class/list?parentNum=-1&name=%E9%87%8C%E5%B8%83')
})

test('a list of records that nobody made text is not sent', async () => {
  // Calls of earlier tests are still recorded and would fail the check that nothing was sent.
  network.mockClear()
  await expect(request({ url: 'stock/add', params: { rows: [{ id: 1 }] }, isShowLoading: true })).rejects.toThrow(
    'rows',
  )
  expect(network).not.toHaveBeenCalled()
  // The fields are built before the overlay is shown, so a throw there leaves nothing to hide.
  expect(heard.loading).toBe(0)
})

// 429 shows the table's text but still rejects with the server's; 418 is not in the table, so the
// server's text is both shown and thrown.
test.each([
  [200, [], { code: 200, msg: '忙' }],
  [429, ['请求过多，先休息一下吧'], { reason: '忙' }],
  [418, ['忙'], { reason: '忙' }],
])('the second client reads %s by its own table', async (code, messages, result) => {
  answers({ code, msg: '忙' })
  expect(await http.get('/notice').catch((reason) => ({ reason }))).toEqual(result)
  expect(heard.messages).toEqual(messages)
})
