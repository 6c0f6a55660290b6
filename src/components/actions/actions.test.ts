import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openPath, shownPage } from '@/platform/navigation'
import { posting } from '@/utils/posting'
import { request } from '@/utils/request/req'
import { openApp, shows } from '../../../tests/app'
import { onlyIn, rowActions, tickedActions, type RowAction } from './actions'

/** A server that books each request, whether its answer gets through or not. */
const server = { booked: [] as string[], mood: 'ready' as 'ready' | 'refuses' | 'silent' }
const network = globalThis.fetch
beforeEach(async () => {
  await openApp('pages/profile/profile')
  Object.assign(server, { booked: [], mood: 'ready' })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    if (!String(input).includes('booking/')) return network(input, init)
    const { mood } = server
    if (mood !== 'refuses') server.booked.push(String(init!.body))
    if (mood === 'silent') throw new TypeError('Failed to fetch')
    return new Response(mood === 'ready' ? '{"code":200}' : '{"code":500,"msg":"库存不足"}')
  })
})

const book = (id: number | string) => request({ url: 'booking/add', params: { id } })
const said = (text: string) => expect.element(page.getByText(text)).toBeVisible()

test('what may have been booked is booked again only after the figures have been read', async () => {
  const read = vi.fn(async () => server.mood === 'ready')
  const confirm = posting(() => book(1), read)
  server.mood = 'silent'
  await confirm()
  await said('不确定是否已经成功，请先核对')
  server.mood = 'ready'
  await confirm()
  await said('数据已重新读取，请核对后再操作')
  expect(server.booked).toEqual(['id=1'])
  await confirm()
  expect(server.booked).toEqual(['id=1', 'id=1'])
  expect(read).toHaveBeenCalledTimes(3)
})

test('where there are no figures, the user is asked before the same is created again', async () => {
  const create = posting(() => book(1))
  server.mood = 'silent'
  await create()
  server.mood = 'ready'
  for (const answer of ['取消', '确认']) {
    const done = create()
    await said('可能已经成功。确定再次提交吗?')
    await page.getByRole('button', { name: answer, exact: true }).click()
    await done
    expect(server.booked).toHaveLength(answer === '取消' ? 1 : 2)
  }
  await create()
  expect(server.booked).toHaveLength(3)
})

test('a refusal and a lost reading leave nothing in doubt', async () => {
  const search = posting(() => request({ url: 'booking/list' }))
  const create = posting(() => book(1))
  server.mood = 'silent'
  await search()
  server.mood = 'refuses'
  await create()
  server.mood = 'ready'
  await search()
  await create()
  expect(server.booked).toEqual(['', '', 'id=1'])
})

test('the opener of a page hears how its posting ended, even if the user has left the page meanwhile', async () => {
  const result = openPath('pages/application/icon')
  await shows('pages/application/icon')
  const opened = shownPage.value!
  let answer = () => {}
  void posting(async () => {
    await new Promise<void>((resolve) => (answer = resolve))
    opened.close('saved')
  })()
  history.back()
  await shows('pages/profile/profile')
  answer()
  expect(await result).toBe('saved')
})

interface Style {
  id: number
  state: 0 | 1
}

const rows: Style[] = [
  { id: 1, state: 0 },
  { id: 2, state: 0 },
  { id: 3, state: 1 },
]
const turnOff: RowAction<Style> = {
  text: '禁用',
  fits: ({ state }) => !state,
  misfit: onlyIn('启用'),
  asks: '确定禁用?',
  calls: (chosen) => book(chosen.map(({ id }) => id).join()),
  says: '已禁用',
}

test('a card offers what fits its row; the list is read again after the action, and after a refusal', async () => {
  const list = { renew: vi.fn() }
  const actionsOf = rowActions(list, [turnOff])
  expect(rows.map((row) => actionsOf(row)[0].fits)).toEqual([true, true, false])
  for (const mood of ['refuses', 'ready'] as const) {
    server.mood = mood
    const done = actionsOf(rows[1])[0].run()
    await said('确定禁用?')
    await page.getByRole('button', { name: '确认', exact: true }).click()
    await said(mood === 'ready' ? '已禁用' : '库存不足')
    await done
  }
  expect(server.booked).toEqual(['id=2'])
  expect(list.renew).toHaveBeenCalledTimes(2)
})

test.each([
  ['nothing', [], '请选择数据'],
  ['a row in another state', rows, '只有启用状态的数据才能进行此操作，请检查所选数据。'],
  ['rows that all fit', rows.slice(0, 2), '已禁用'],
])('who has ticked %s reads %s', async (_what, ticked, message) => {
  const [action] = tickedActions({ ticked, renew: () => {} }, [{ ...turnOff, asks: undefined }])
  await action.run()
  await said(message)
  expect(server.booked).toEqual(message === '已禁用' ? ['id=1%2C2'] : [])
})
