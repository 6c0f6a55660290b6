import { createApp, h, shallowReactive, type App, type Component } from 'vue'
import MessageStrip from '@/components/dialogs/messageStrip.vue'
import '@/config/look.css'
import { Page } from '@/platform/pages/navigation'
import { currentPage } from '@/platform/pages/page'
import { message } from '@/utils/messages'

export * from './screen'

let app: App | undefined

/** What is said, where no running app shows it. */
const said = () => message.value && !document.querySelector('.page') && h(MessageStrip, { message: message.value })
createApp({ render: said }).mount(document.body.appendChild(document.createElement('div')))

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
  const place = document.body.appendChild(document.createElement('main'))
  place.style.cssText = 'position: relative; z-index: 100' // over the running app, if there is one
  app.provide(currentPage, page).mount(place)
  return { given: props, page, operations, back: () => page.covers.at(-1)?.() }
}
