import { onScopeDispose, reactive, ref, watch } from 'vue'
import { numberCodes } from '@/domain/options'
import { usePage } from '@/platform/pages/page'
import { onStoredElsewhere, storage } from '@/platform/storage'
import { store } from '@/store'
import { difference } from '@/utils/changes/difference'
import { filledOrFormer, putBack } from '@/utils/changes/formFields'
import { joinChanges, type Told } from '@/utils/changes/joinChanges'
import { withoutTyped, withTyped, written, type Fields } from '@/utils/changes/merging'
import { mayLoseTyped, toast, toastNote, warn } from '@/utils/messages'
import { copyOf } from '@/utils/records'
import type { Read } from '@/utils/sending/options'
import { forgetRequests, isInDoubt, type Request } from '@/utils/sending/requests'
import { noAnswer } from '@/utils/sending/telling'
import { provideFiles, type WaitingFiles } from './draftFiles'
import { draftsOf, forms, keepDraft, keepLate, keepsSoon, late, type Kept } from './keptDrafts'

/**
 * Keeps what is typed into a form until the server has it: through an ended session, a reload and a closed app. Whoever
 * leaves the form with something typed is asked first. `fields` is reactive; several parts lie in one `reactive({ … })`.
 * Forms on the same page differ by `name`, as those of different records do. A long form `waits`: whoever leaves it goes on
 * later where he was. Where the fields' names don't tell it, the form says by what its `rows` are told apart, and what questions
 * call a field (`labels`).
 *
 * Only what was typed comes back, down to the cell of a row: put what the server says into `fields` before, or by `refill`.
 * `posting({ draft }, send)` ends it; `<pqmodal :draft>` asks for a form in a dialog.
 */
export function useDraft<Typed extends object>(
  fields: Typed,
  name: string | number = '',
  { waits, ...told }: Told & { waits?: boolean } = {},
) {
  const page = usePage()
  const place = `${draftsOf(store.user)}${page.name} ${name}`
  const shown = fields as Fields
  /** The form as it is without what was typed. */
  let base = copyOf(shown)
  keepLate() // the same form may just have been closed
  /** What was sent, and what stood there when its answer came: more may have been typed meanwhile. */
  let exchanged: { sent: Fields; arrived: Fields } | undefined
  /** What was to be sent when colleagues' changes were joined last. */
  let joined: Fields | undefined
  /** What lies on the phone. */
  let kept = storage.get<Kept>(place)
  if (kept) numberCodes(kept) // an older version may have left it
  const typedNow = () => written(difference(shown, base)?.typed)
  const files = ref<WaitingFiles>({})
  provideFiles(files, () => keep())

  const draft = reactive({
    place,
    /** Something is there that the server does not have. */
    get typed(): boolean {
      if (late.has(keep)) keep()
      return !!kept
    },
    /** Files of it are still on their way. */
    get uploading() {
      return Object.values(files.value).some((ids) => ids.length)
    },
    /** It is on its way to the server. */
    sending: false,
    /** What the server said of chosen rows when they were shown last: see `useFigures`. */
    seen: {} as Record<string, Fields>,

    /** Whether one of its fields says just this. */
    holds: (text: string) => written(shown).includes(JSON.stringify(text)),

    /** It leaves as it is now. Answers what to call as soon as the answer has come. */
    leaves() {
      const sent = copyOf(shown)
      keep()
      return () => void (exchanged = { sent, arrived: copyOf(shown) })
    },

    /** The server has what was sent, or it is given up. */
    forget() {
      const before = kept
      const { sent, arrived } = exchanged ?? { sent: shown, arrived: shown }
      base = copyOf(withTyped(shown, arrived, sent, told.rows))
      exchanged = undefined
      files.value = {}
      if (storage.get<Kept>(place)?.time === kept?.time) keep()
      else kept = undefined // the next one has been begun there
      forms.forEach((form) => form !== draft && form.place === place && form.follow(before))
    },

    /** Puts what the server holds now into the fields; what was typed stays on top of it. */
    refill(fillAnew: () => void) {
      const typed = copyOf(shown)
      const before = base
      putBack(shown, base) // what is not filled now has not been stored either
      fillAnew()
      layOver(copyOf(shown), typed, before)
      keep()
    },

    /**
     * Before a record or a list is sent whole, so that what others have changed meanwhile stays: `read` answers these fields
     * as the server holds them now. False when it holds none any more, or when somebody has changed the same as the user, who
     * wants to see that first.
     */
    async join(read: Read) {
      const theirs = await readOver(read)
      if (!theirs) return void toast('数据已被删除，不能再保存')
      if (joined && says(theirs, joined)) base = joined // its answer got lost: that was no colleague
      const both = await joinChanges(shown, base, theirs, told)
      putBack(shown, both.fields)
      base = theirs
      joined = both.agrees ? copyOf(shown) : undefined
      keep()
      return both.agrees
    },

    /** Whether the server says what stands here. */
    async isStored(read: Read) {
      const theirs = await readOver(read)
      return !!theirs && says(theirs, shown)
    },

    /** It was changed from elsewhere: who showed the same follows. */
    follow(before?: Kept, after?: Kept) {
      const isShared = kept && !after?.givenUp && written(before?.typed) === typedNow()
      if (isShared) {
        putBack(shown, base)
        show((kept = after) ?? {})
      } else if (!after) keep()
    },

    /** True when nothing is lost, or the user wants it so. */
    async mayLeave() {
      if (draft.sending || isSent()) return true // it lies there until he has seen what became of it
      if (draft.typed && !(await mayLoseTyped())) return false
      putBack(shown, base)
      if (kept) storage.set(place, (kept = { givenUp: true } satisfies Kept))
      draft.forget()
      forgetRequests(isOwn)
      return true
    },
  })

  const says = (theirs: Fields, mine: Fields) => written(withTyped(mine, base, theirs, told.rows)) === written(theirs)

  async function readOver(read: Read): Promise<Fields | undefined> {
    const now = await read()
    return now ? { ...base, ...copyOf(now) } : undefined
  }

  /** He has not heard yet what became of it. */
  const isSent = () => !wasTold && isInDoubt(isOwn)
  const isOwn = ({ form }: Request) => form === place
  let wasTold = false

  function keep() {
    late.delete(keep)
    const changes = difference(shown, base)
    const before = kept
    kept =
      changes || draft.uploading
        ? { ...copyOf(changes), seen: draft.seen, files: files.value, time: Date.now() }
        : undefined
    if (kept) keepDraft(place, kept, before)
    else if (before) storage.remove(place)
  }

  /** What was typed stays on top of what the server says now, and remembers what it was typed over. */
  function layOver(now: Fields, typed: Fields, before: Fields) {
    base = withoutTyped(typed, before, now, told.rows)
    putBack(shown, withTyped(typed, before, now, told.rows))
  }

  function show({ typed = {}, former = {}, seen = {}, files: unsent = {} }: Kept) {
    draft.seen = seen
    files.value = unsent
    layOver(filledOrFormer(copyOf(shown), former) as Fields, typed, former)
  }

  forms.add(draft)
  onScopeDispose(onStoredElsewhere(place, draft.follow))
  onScopeDispose(() => draft.sending || forms.delete(draft))

  if (kept) {
    show(kept)
    wasTold = isSent()
    keep()
    if (wasTold) warn(noAnswer)
    else if (draft.typed) toastNote('已恢复上次没有提交的内容')
  }
  watch(() => [fields, draft.seen], keepsSoon(keep), { deep: true })

  if (waits) return draft
  page.drafts.add(draft)
  onScopeDispose(() => page.drafts.delete(draft))
  return draft
}
