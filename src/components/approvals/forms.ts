// The form of each kind of application. It comes when it is first shown.
import { defineAsyncComponent, h, type Component } from 'vue'
import type { ApplicationType } from '@/domain/approvals/application'
import OaEmpty from '@/components/lists/oaEmpty.vue'
import OaLoadMore from '@/components/lists/oaLoadMore.vue'

const files = import.meta.glob<{ default: Component }>('/src/pages/applyFor/*/add*.vue')

const places: Partial<Record<ApplicationType, string>> = {
  4: 'rework/add',
  5: 'buyasset/add',
  6: 'lease/add',
  7: 'wages/add',
  8: 'lease/add2',
  9: 'replenish/add',
  10: 'currency/add',
}

const forms = new Map<ApplicationType, Component>()

export function formOf(type: ApplicationType) {
  const load = files[`/src/pages/applyFor/${places[type]}.vue`] ?? (() => import('./formToCome.vue'))
  const form =
    forms.get(type) ??
    defineAsyncComponent({
      loader: load as () => Promise<Component>,
      loadingComponent: () => h(OaLoadMore, { status: 'loading' }),
      errorComponent: () => h(OaEmpty, { info: '加载失败，请关闭后重试' }),
    })
  forms.set(type, form)
  return form
}

/** What a form offers its host. */
export interface EmbeddedForm {
  /** Reads the application and its process anew. */
  init(): Promise<unknown>
  /** Sends what has been changed; answers nothing when that was not possible. */
  sub(): Promise<'新增' | '编辑' | void>
  /** Reads only the process anew. */
  newgettemplate(): Promise<void>
}

/** Kinds whose form can save changes of a filed application. */
export const canBeChanged = (type: ApplicationType) => [4, 6, 8].includes(type)
