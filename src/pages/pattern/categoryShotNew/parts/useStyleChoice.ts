import { computed, ref, shallowRef } from 'vue'
import { categoryListSimpleDetail } from '@/api/styles/styleMaterialApi'
import type { Id } from '@/domain/id'
import { isSameCode, listIn } from '@/domain/options'
import type { ListedShot } from '@/domain/samples/shoots/shot'
import type { ShotFields } from '@/domain/samples/shoots/shotForm'
import { coloursIn } from '@/domain/styles/style'

/** The style of a shot, and what it offers. Another one takes its place at once with its colours, sizes and picture. */
export function useStyleChoice(fields: ShotFields, shot?: ListedShot) {
  const offered = shallowRef({ colours: shot?.colours ?? [], sizes: shot?.sizes ?? [] })

  async function read(id: Id) {
    const [style] = await categoryListSimpleDetail({ ids: id })
    return style && { ...style, colours: coloursIn(style.ksxxKsys), sizes: listIn(style.size) }
  }
  /** The picture that came with the style; one that the user has added himself can stay for the next. */
  let own = shot?.img

  function offer(style: NonNullable<Awaited<ReturnType<typeof read>>>) {
    offered.value = style
    own = style.img
  }
  const isRestored = fields.categoryId && !isSameCode(fields.categoryId, shot?.categoryId ?? '')
  if (isRestored) void read(fields.categoryId).then((style) => style && offer(style))

  /** Chosen, but not read yet. */
  const next = ref<{ id: Id; num: string }>()
  let taking: Promise<unknown>

  async function take(id: Id) {
    try {
      const style = await read(id)
      if (!style || next.value?.id !== id) return
      const { num, img, colours, sizes } = style
      const added = fields.img === own ? '' : fields.img
      offer(style)
      Object.assign(fields, {
        categoryId: id,
        num,
        ksxxKsys: colours.join(),
        size: sizes.join(),
        shotedKsys: '',
        shotingKsys: '',
        img: img || added,
      })
    } finally {
      if (next.value?.id === id) next.value = undefined
    }
  }

  const id = computed({
    get: () => next.value?.id ?? fields.categoryId,
    set(chosen) {
      next.value = chosen ? { id: chosen, num: '' } : undefined
      if (chosen) taking = take(chosen)
      else fields.categoryId = ''
    },
  })
  const num = computed({
    get: () => next.value?.num ?? fields.num,
    set: (text) => void ((next.value ?? fields).num = text ?? ''),
  })

  /** Ends when the chosen one has taken its place. */
  const taken = async () => next.value && taking

  return { id, num, offered, taken }
}
