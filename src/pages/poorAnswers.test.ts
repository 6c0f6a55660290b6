/*
 * Opens the pages one after another while the server's answers are emptied in four ways, and
 * collects what breaks. `fetch` is replaced after the app has started, so the start itself still
 * gets full answers. Faults are gathered in a list and compared once at the end, so one run names
 * every page that failed.
 */
import { expect, test, vi } from 'vitest'
import { relaunch } from '@/platform/pages/navigation'
import { openApp } from '../../tests/app'

/**
 * A key such as './finance/finance.vue' becomes 'pages/finance/finance'. Parts are left out, as
 * they are not opened by a path.
 */
const pages = Object.keys(import.meta.glob('./**/*.vue'))
  .map((file) => file.replace('./', 'pages/').replace('.vue', ''))
  .filter((path) => !/\/parts\/|^pages\/public\//.test(path))

const given = { id: 1, type: 1, flowId: 1, deliveryNum: 'JH000001', num: '1001', categoryNum: '1001', periodId: 1 }
const outOrder = (path: string) => ({ id: 1, num: 'CK000001', type: path.endsWith('reject') ? '10' : '1' })

/** Keeps what kind of answer it is, but of each record only its id. */
const bare = (empty?: null) =>
  function strip(data: any): unknown {
    if (Array.isArray(data)) return data.map(strip)
    if (!data || typeof data !== 'object') return data
    // With `undefined` the fields vanish when the answer is turned into JSON, so { id: 5, num: 'A'
    // } arrives as { id: 5 }; with `null` it arrives as { id: 5, num: null }.
    return { ...Object.fromEntries(Object.keys(data).map((name) => [name, empty])), id: data.id }
  }

/** Records that tell their codes and figures alone. */
function codes(data: any): unknown {
  if (Array.isArray(data)) return data.map(codes)
  if (!data || typeof data !== 'object') return data
  // Keeps 7 and '12', drops 2001 and 'CG1003'; an id above 99 goes as well.
  return Object.fromEntries(Object.entries(data).filter(([, value]) => /^\d{1,2}$/.test(String(value))))
}

test.for<[string, (data: unknown) => unknown]>([
  ['nothing', () => null],
  ['records without fields', bare()],
  ['records whose fields are not set', bare(null)],
  ['records with nothing but codes', codes],
])('every page stands when the server answers %s', async ([, poor]) => {
  await openApp('pages/application/index')
  const network = globalThis.fetch
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let open = 0
  globalThis.fetch = async (input, init) => {
    if (!String(input).includes('/erp/')) return network(input, init)
    open++
    try {
      const answer = await (await network(input, init)).json()
      return Response.json({ ...answer, code: 200, data: poor(answer.data) })
    } finally {
      // Counted down late, so that a page which sends its next request on getting this answer is
      // still seen as busy.
      setTimeout(() => open--, 20)
    }
  }
  const faults: string[] = []
  for (const path of pages) {
    await relaunch(path, { ...given, orderInfo: outOrder(path) })
    // Waits at least once, since a page just opened may not have sent anything yet.
    do await new Promise((resolve) => setTimeout(resolve, 20))
    while (open)
    // Other messages on the console are passed over. The calls are cleared for each page, so an
    // error is put down to the page that was open.
    for (const [error] of errors.mock.calls) if (error instanceof Error) faults.push(`${path}: ${error.stack}`)
    errors.mockClear()
    const gaps = document
      .querySelector<HTMLElement>('main:last-of-type')!
      .innerText.match(/.*(undefined|null|NaN|\[object).*/g)
    if (gaps) faults.push(`${path} says ${gaps.join(' | ')}`)
  }
  globalThis.fetch = network
  vi.restoreAllMocks()
  expect(faults).toEqual([])
})
