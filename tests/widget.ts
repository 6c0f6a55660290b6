import { createApp, h, shallowReactive, type App, type Component } from 'vue'
import '@/config/look.css'
import { Page } from '@/platform/navigation'
import { currentPage } from '@/platform/page'

let app: App | undefined

/**
 * Shows one widget alone, on a page of its own, in place of the one before. What is changed in `given` changes on the
 * screen; `operations` are what the widget offers its host.
 */
export function showWidget(widget: Component, given: Record<string, any>, slots: Record<string, unknown> = {}) {
  app?.unmount()
  const page = shallowReactive(new Page(0, {} as never, '{}'))
  page.shown = true
  const props = shallowReactive(given)
  let operations: any
  app = createApp({ render: () => h(widget, { ...props, ref: (shown: unknown) => void (operations = shown) }, slots) })
  app.provide(currentPage, page).mount(document.body.appendChild(document.createElement('main')))
  return { given: props, page, operations, back: () => page.covers.at(-1)?.() }
}
