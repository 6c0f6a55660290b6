// The form of each kind of application. It comes when it is first shown.
import { defineAsyncComponent, defineComponent, h, type Component } from 'vue'
import OaEmpty from '@/components/lists/oaEmpty.vue'
import OaLoadMore from '@/components/lists/oaLoadMore.vue'
import {
  applicationStatus,
  applicationType,
  type Application,
  type ApplicationType,
} from '@/domain/approvals/application'
import { isMoney } from '@/domain/approvals/applicationCard'

const files = import.meta.glob<{ default: Component }>('/src/pages/applyFor/*/add*.vue')

/** Where they lie, and what approvers can change in a filed one: its lines, how it is paid, where its material comes from. */
const kinds: Partial<Record<ApplicationType, { form: string; changes?: 'lines' | 'payment' | 'source' }>> = {
  [applicationType.offShelf]: { form: 'rework/add', changes: 'lines' },
  [applicationType.assets]: { form: 'buyasset/add' },
  [applicationType.borrowing]: { form: 'lease/add', changes: 'lines' },
  [applicationType.wages]: { form: 'wages/add', changes: 'payment' },
  [applicationType.returning]: { form: 'lease/add2', changes: 'lines' },
  [applicationType.material]: { form: 'replenish/add', changes: 'source' },
  [applicationType.style]: { form: 'currency/add' },
}

const forms = new Map<ApplicationType, Component>()

const noForm = defineComponent((_given, { expose }) => {
  expose({ init: () => undefined })
  return () => h(OaEmpty, { info: '手机端暂不支持查看该类申请' })
})

export function formOf(type: ApplicationType) {
  const load = files[`/src/pages/applyFor/${kinds[type]?.form}.vue`]
  if (!load) return noForm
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
  /** What is typed into a filed one. */
  draft?: { typed: boolean; mayLeave(): Promise<boolean> }
}

type Reviewed = Pick<Application, 'type' | 'status'>

/**
 * What can still be changed in a filed one. How it is paid can be to the end, and what is taken off the shelf follows the
 * approval. Only lines are sent together; all else is saved at once.
 */
export function changesIn({ type, status }: Reviewed) {
  const changes = isMoney(type) ? 'payment' : kinds[type]?.changes
  if (changes === 'payment' || type === applicationType.offShelf || status === applicationStatus.underReview)
    return changes
}
