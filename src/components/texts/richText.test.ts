/*
 * Gives the component markup and plain text, and compares what ends up in the page. The first test
 * covers what is kept, removed or escaped; the second, where links may lead. `window.open` is
 * replaced there, so its calls can be read and no window opens.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { openApp, says } from '../../../tests/app'
import { showWidget } from '../../../tests/widget'
import RichText from './richText.vue'

// In plain text a `<` is escaped and a line break becomes `<br>`, also with an unclosed `<b>`. In
// real markup, as in the paragraph, the break stays as written.
test.each([
  ['<b style="color: red">双线</b>', '<b style="color: red">双线</b>'],
  ['<img src="a.png" onerror="alert(1)">', '<img src="a.png">'],
  ['<a href="javascript:alert(1)">标准</a>', '<a>标准</a>'],
  ['领口<script>alert(1)</script><style>body { display: none }</style>', '领口'],
  ['<form action="/erp/user/logout"><button class="van-button">确认</button></form>', '确认'],
  ['<map name="m"><area href="http://example.com"></map><img src="a.png" usemap="#m">', '<img src="a.png">'],
  ['先做尺码<XL的\n再做 a<b 的', '先做尺码&lt;XL的<br>再做 a&lt;b 的'],
  ['先做<b>款\n再做<a>款', '先做&lt;b&gt;款<br>再做&lt;a&gt;款'],
  ['<p>袖口\n双线</p><o:p></o:p>', '<p>袖口\n双线</p>'],
])('%s', async (html, shown) => {
  showWidget(RichText, { html })
  await expect.poll(() => document.querySelector('main:last-of-type .rich-text')!.innerHTML).toBe(shown)
})

test('a link in it leads to the web and nothing else, and asks first', async () => {
  await openApp('pages/profile/profile')
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const links = ['example.com/a', 'http://example.com', 'mailto:a@example.com', 'tel:110']
  showWidget(RichText, { html: links.map((href) => `<a href="${href}">${href}</a>`).join('') })
  await expect.poll(() => document.querySelectorAll('main:last-of-type a')).toHaveLength(4)
  // All four are clicked before any question is answered, so the two questions have to come one
  // after the other.
  document.querySelectorAll<HTMLElement>('main:last-of-type a').forEach((link) => link.click())
  for (const address of ['https://example.com/a', 'http://example.com/']) {
    await says(address)
    await page.getByRole('button', { name: '确认' }).click()
  }
  // An address without a scheme gets https. The mail and phone links open nothing.
  expect(open.mock.calls.map(([address]) => address)).toEqual(['https://example.com/a', 'http://example.com/'])
})
