/*
 * Copies a text with a real button press and pastes it into a field, to prove that it reached the
 * clipboard.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { message } from '@/utils/messages'
import { copytext } from '@/utils/texts/copytext'

test.each(['with a clipboard of its own', 'without one'])(
  'a copied text can be pasted in a browser %s',
  async (kind) => {
    // Nothing restores the property, so this case comes last. `writeText` of undefined throws
    // inside the `try` of `copyToClipboard`, which then copies by selection.
    if (kind === 'without one') Object.defineProperty(navigator, 'clipboard', { value: undefined })
    const form = document.body.appendChild(document.createElement('div'))
    form.innerHTML = '<button>复制</button><input />'
    form.querySelector('button')!.onclick = () => copytext('采购单 ' + kind)
    await page.getByRole('button').click()
    await expect.poll(() => message.value?.text).toBe('已复制')
    await page.getByRole('textbox').click()
    await userEvent.paste()
    await expect.element(page.getByRole('textbox')).toHaveValue('采购单 ' + kind)
    form.remove()
  },
)
