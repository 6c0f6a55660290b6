import { useTemplateRef } from 'vue'
import { openPage } from '@/platform/pages/navigation'

/** For a list whose cards are its `ref="cards"`: opens the form of a material. A new one stands first, and is shown. */
export function useMaterialForm() {
  const cards = useTemplateRef<{ $el: HTMLElement }>('cards')
  return async (given = {}) => {
    const isNew = await openPage('pages/pattern/majorsList/majorAdd', given)
    if (isNew) cards.value?.$el.closest('.page')!.scrollTo(0, 0)
  }
}
