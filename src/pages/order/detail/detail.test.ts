/*
 * Opens two pages while the server answers one action with null data, and expects each to show its
 * text for an empty result.
 */
import { test, vi } from 'vitest'
import { openApp, says } from '../../../../tests/app'

test.each([
  ['order', 'pages/order/detail/index', { id: 4 }, 'orderDetail', '暂无数据'],
  ['task', 'pages/saofei/index', {}, 'mobileCarTask', '当前还没有工作，请联系指导工分配工作给你'],
])('a server that knows no %s breaks nothing', async (_what, path, given, action, told) => {
  // Taken before the spy is set; inside the mock, globalThis.fetch would be the mock itself.
  const network = globalThis.fetch
  const empty = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((address, init) =>
      String(address).includes(action)
        ? Promise.resolve(Response.json({ code: 200, data: null, msg: '' }))
        : network(address, init),
    )
  await openApp(path, given)
  await says(told)
  empty.mockRestore()
})
