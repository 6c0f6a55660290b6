/*
 * Runs the paged list and its scan filter together against a mocked loader, and checks which query
 * each scan ends in. A small app holds both composables; the loader reads the same tab ref that
 * the filter switches, so a change of tab alters what is found.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import { getSkuCodeInfo } from '@/api/scannedCodes'
import { shownPage } from '@/platform/pages/navigation'
import { currentPage } from '@/platform/pages/page'
import { openApp, scanNext } from '../../../tests/app'
import { usePagedList } from './usePagedList'
import { useScanFilter } from './useScanFilter'

const code = 'JY2031-C米白XL'
const paging = { currentPage: 1, pageSize: 10 }

/** Under the first tab lies the delivery 12, under the second one 13; a SKU is always somewhere. */
const tab = ref(0)
/**
 * One row stands for a find. A num of 'JY' hides even the right delivery, and a skuId counts only
 * without a flowId.
 */
const load = vi.fn(async ({ flowId, skuId, num }: { flowId?: unknown; skuId?: unknown; num?: string }) =>
  (flowId === ['12', '13'][tab.value] && num !== 'JY') || (skuId && !flowId) ? [{}] : [],
)
beforeEach(async () => {
  await openApp('pages/profile/profile')
  tab.value = 0
  load.mockClear()
})

function showOrders() {
  let orders!: ReturnType<typeof usePagedList<object, { num: string; flowId: string }>>
  const list = createApp({
    setup() {
      orders = usePagedList(load, { filter: { num: '', flowId: '' }, starts: 'onDemand' })
      useScanFilter(orders, { tabs: { current: tab, count: 2 } })
      return () => h('p')
    },
  })
  // A separate app inherits nothing that the page provides, so the page is handed over here.
  list
    .provide(currentPage, shownPage.value!)
    .mount(document.querySelector('main:last-of-type')!.appendChild(document.createElement('div')))
  onTestFinished(() => list.unmount())
  return orders
}
const asks = (query: object) => vi.waitFor(() => expect(load.mock.lastCall).toEqual([{ ...query, ...paging }]))

test('each scan takes the place of the one before, and whoever types looks for something else', async () => {
  const orders = showOrders()
  await scanNext(`=12=9=34&=${code}`)
  await asks({ num: '', flowId: '12' })
  expect(orders.chip?.name).toBe(code)
  await scanNext(code)
  const { skuId } = (await getSkuCodeInfo(code))!
  await asks({ num: '', flowId: '', skuId })
  // The filter now differs from what was searched, so the search drops the chip and its skuId.
  orders.filter.num = 'CK'
  await orders.search()
  await asks({ num: 'CK', flowId: '' })
  expect(orders.chip).toBeUndefined()
})

test('what was typed for another one, or lies under another tab, is shown', async () => {
  const orders = showOrders()
  orders.filter.num = 'JY'
  await scanNext(`=12=9=34&=${code}`)
  await asks({ num: '', flowId: '12' })
  // The filter is blank again after the retry above, so only the other tab is tried.
  await scanNext(`=13=9=34&=${code}`)
  await vi.waitFor(() => expect(tab.value).toBe(1))
  await vi.waitFor(() => expect(orders.rows).toHaveLength(1))
})

test('where a delivery is nowhere, the others of its SKU are listed until the next scan', async () => {
  const orders = showOrders()
  const { skuId } = (await getSkuCodeInfo(code))!
  await scanNext(`=14=9=34&=${code}`)
  // Both tabs were tried in vain; then the filter's fields are deleted, so num and flowId are
  // absent here, not empty.
  await asks({ skuId })
  expect(tab.value).toBe(0)
  await vi.waitFor(() => expect(orders.rows).toHaveLength(1))
  // The fallback's chip still stands, so this scan first restores the opening filter: num is ''
  // again.
  await scanNext(`=12=9=34&=${code}`)
  await asks({ num: '', flowId: '12' })
})
