import { expect, test, vi } from 'vitest'
import { showWidget } from '../../../tests/widget'
import RichText from './richText.vue'

test.each([
  ['<b style="color: red">双线</b>', '<b style="color: red">双线</b>'],
  ['<img src="a.png" onerror="alert(1)">', '<img src="a.png">'],
  ['<a href="javascript:alert(1)">标准</a>', '<a>标准</a>'],
  ['领口<script>alert(1)</script><style>body { display: none }</style>', '领口'],
  ['<form action="/erp/user/logout"><button class="van-button">确认</button></form>', '确认'],
])('%s', async (html, shown) => {
  showWidget(RichText, { html })
  await vi.waitFor(() => expect(document.querySelector('main:last-of-type .rich-text')!.innerHTML).toBe(shown))
})

test('a link in it leads to the web and nothing else', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const links = ['example.com/a', 'http://example.com', 'mailto:a@example.com', 'tel:110']
  showWidget(RichText, { html: links.map((href) => `<a href="${href}">${href}</a>`).join('') })
  await vi.waitFor(() => expect(document.querySelectorAll('main:last-of-type a')).toHaveLength(4))
  document.querySelectorAll<HTMLElement>('main:last-of-type a').forEach((link) => link.click())
  expect(open.mock.calls.map(([address]) => address)).toEqual(['https://example.com/a', 'http://example.com/'])
})
