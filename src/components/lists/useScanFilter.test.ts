import { expect, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import { getSkuCodeInfo } from '@/api/scannedCodes'
import { shownPage } from '@/platform/navigation'
import { currentPage } from '@/platform/page'
import { openApp, scan, scanNext } from '../../../tests/app'
import { usePagedList } from './usePagedList'
import { useScanFilter } from './useScanFilter'

test('a list is searched by the scanned garment, and by its SKU where its delivery is not there', async () => {
  await openApp('pages/profile/profile')
  const code = 'JY2031-C米白XL'
  const { skuId } = (await getSkuCodeInfo(code))!
  const load = vi.fn(async ({ flowId }: { flowId?: unknown }) => (flowId === '12' ? [{}] : []))
  const list = createApp({
    setup() {
      const orders = usePagedList(load, { filter: { num: 'CK', flowId: '' }, starts: 'onDemand' })
      useScanFilter(orders)
      return () => h('p')
    },
  })
  list
    .provide(currentPage, shownPage.value!)
    .mount(document.querySelector('main:last-of-type')!.appendChild(document.createElement('div')))

  const paging = { currentPage: 1, pageSize: 10 }
  scan(`=12=9=34&=${code}`)
  await vi.waitFor(() => expect(load.mock.calls).toEqual([[{ num: 'CK', flowId: '12', ...paging }]]))
  await scanNext(`=13=9=34&=${code}`)
  await vi.waitFor(() =>
    expect(load.mock.calls.slice(1)).toEqual([[{ num: 'CK', flowId: '13', ...paging }], [{ skuId, ...paging }]]),
  )
  list.unmount()
})
