// What somebody with the phone in his hand does and sees. It is all in tests/app.ts and tests/widget.ts, too.
import { expect } from 'vitest'
import { page, type Locator } from 'vitest/browser'
import { hush } from '@/utils/messages'

/**
 * The topmost dialog or sheet, or else the shown page. What has no word of its own below is looked for in it:
 * `front.getByRole('checkbox', { name: '全选' })`. Pages below and closed dialogs are in the document, too.
 */
export const front = page.getByTestId('front')

const messages = '[role=alert], .van-notify'
const layers = 'main, .van-popup:not(.van-notify)'

function markFront() {
  const height = (layer: HTMLElement) => Number(layer.style.zIndex)
  const shown = [...document.querySelectorAll<HTMLElement>(layers)].filter((layer) => layer.checkVisibility())
  const top = shown.sort((one, other) => height(one) - height(other)).at(-1)
  if (top?.dataset.testid === 'front') return
  document.querySelector('[data-testid=front]')?.removeAttribute('data-testid')
  top?.setAttribute('data-testid', 'front')
}
new MutationObserver(markFront).observe(document.body, {
  attributeFilter: ['class', 'style'],
  childList: true,
  subtree: true,
})
markFront()

/** Answers of the stand-in. */
export const onTheirWay = new Set<unknown>()

/** Whoever looks first sees all that the page still loads. */
const allHasCome = () => expect.poll(() => onTheirWay.size, { message: 'answers on their way' }).toBe(0)

/** An earlier message is gone by then: `says` must not take it for a new one. */
async function click(target: Locator) {
  await allHasCome()
  hush()
  return target.click()
}

/** Presses a button, named as a whole; of several the last, which belongs to what was opened or added last. */
export const press = (button: string | RegExp) => click(front.getByRole('button', { name: button, exact: true }).last())

function isInFront(element: Element) {
  const layer = element.closest(`${layers}, ${messages}`)
  return element.checkVisibility() && (!layer || layer.matches(`[data-testid=front], ${messages}`))
}

/** Waits until a text is to be seen, in front or as a passing message. A pattern finds a part of a text. */
export async function says(text: string | RegExp) {
  await expect
    .poll(() => page.getByText(text, { exact: true }).elements().some(isInFront), { message: `${text} is to be seen` })
    .toBe(true)
  await allHasCome()
}

/** Types into the field with this label; of several into the last. */
export const fill = (label: string | RegExp, text: string) =>
  front.getByLabelText(label, { exact: true }).last().fill(text)

/** Opens a choice by its label, of several the last, and picks from its sheet. A pattern finds a part of an option. */
export async function pick(label: string | RegExp, option: string | RegExp) {
  await front.getByRole('combobox', { name: label, exact: true }).last().click()
  await front.getByRole('option', { name: option, exact: true }).click()
}

/** The same where the options are a tree. */
export async function pickNode(label: string, node: string) {
  await front.getByRole('combobox', { name: label, exact: true }).last().click()
  await front.getByPlaceholder('按输入搜索').fill(node)
  await front.getByRole('treeitem', { name: node }).last().click()
  await press('确定')
}

/** Goes to a tab of the page. */
export const tab = (name: string | RegExp) => front.getByRole('tab', { name }).click()

/** The card with this text. */
export const cardOf = (text: string | RegExp) => page.getByRole('article').filter({ hasText: text })

/** Does what the bar of the page offers, by its button or in its menu. */
export async function choose(action: string) {
  const bar = front.getByRole('toolbar')
  await expect.element(bar).toBeVisible()
  await expect.poll(() => bar.query()?.querySelector('.busy')).toBeNull() // a busy button has no name
  const button = bar.getByRole('button', { name: action, exact: true })
  if (button.query()) return click(button)
  await bar.getByRole('button', { name: '更多' }).click()
  await click(front.getByRole('menuitem', { name: action, exact: true }))
}

/** Answers a question of the app. */
export async function reply(question: string | RegExp, button = '确认') {
  await says(question)
  await press(button)
}

const dot = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

/** A picture to pick. */
export const photo = (name: string) =>
  new File([Uint8Array.from(atob(dot), (byte) => byte.charCodeAt(0))], name, { type: 'image/png' })
