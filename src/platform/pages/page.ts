// What a page, or a part of it, can ask of the page it stands on.
import { inject, onBeforeUnmount, onMounted, watch, type InjectionKey, type Ref } from 'vue'
import type { Page } from './navigation'

export const currentPage: InjectionKey<Page> = Symbol('page')

export const usePage = () => inject(currentPage)!

/** Runs each time the page comes to the front; in a part that is added to a shown page, at once. */
export function onPageShow(listener: () => void) {
  const page = usePage()
  onMounted(() => page.shown && listener())
  watch(
    () => page.shown,
    (shown) => shown && listener(),
    { flush: 'sync' },
  )
}

export function onPageHide(listener: () => void) {
  const page = usePage()
  watch(
    () => page.shown,
    (shown) => shown || listener(),
    { flush: 'sync' },
  )
}

/** While `open` is true something covers the page, and the back key sets it to false before it leaves the page. */
export function useCover(open: Ref<boolean>) {
  const page = usePage()
  let uncover = () => {}
  watch(
    open,
    (covered) => {
      uncover()
      uncover = covered ? page.cover(() => (open.value = false)) : () => {}
    },
    { immediate: true, flush: 'sync' },
  )
  onBeforeUnmount(() => uncover())
}
