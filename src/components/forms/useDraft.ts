import { computed, onScopeDispose, provide, reactive, ref, watch, type InjectionKey, type Ref } from 'vue'
import { dropFilesOf } from '@/platform/files/waitingFiles'
import { usePage } from '@/platform/pages/page'
import { onStoredElsewhere, storage } from '@/platform/storage'
import { store } from '@/store'
import { joinChanges } from '@/utils/changes/joinChanges'
import { applyChanges, changesIn, isRecord, written, type Fields } from '@/utils/changes/typedChanges'
import { mayLoseTyped, toast, toastNote, warn } from '@/utils/messages'
import { copyOf } from '@/utils/records'
import type { Outcome } from '@/utils/request/outcomes'
import { isInDoubt } from '@/utils/sending/doubts'
import { noAnswer } from '@/utils/sending/posting'

interface Kept {
  typed?: Fields
  /** It was sent like this, and has had no answer. */
  sent?: boolean
  /** What its upload fields still have to upload. */
  files?: Record<number, string[]>
  /** Where it was left; another tab may still show it. */
  givenUp?: boolean
}

const drafts = 'draft '

/** What has changed is kept when the typing pauses, and at once when the app may go. */
const late = new Set<() => void>()
let pause: ReturnType<typeof setTimeout>
const keepLate = () => late.forEach((keep) => keep())
window.addEventListener('pagehide', keepLate)
document.addEventListener('visibilitychange', () => document.hidden && keepLate())

/** The forms that show a draft: it may have been opened again while it is on its way. */
const forms = new Map<string, { sending: boolean; isGone: boolean; follow(): void }[]>()

/** For the upload fields of a form: the ids of the files that each still has to upload. */
export const filesOfDraft: InjectionKey<() => Ref<string[]>> = Symbol('files of a draft')

/**
 * Keeps what is typed into a form until the server has it: through an ended session, a reload and a closed app. Whoever
 * leaves the form with something typed is asked first. `fields` is reactive; several parts lie in one `reactive({ … })`.
 * Forms on the same page differ by `name`, as those of different records do. A long form `waits`: whoever leaves it goes on
 * later where he was.
 *
 * Only what was typed comes back, down to the cell of a row: put what the server says into `fields` before, or by `refill`.
 * `posting({ draft }, send)` ends it; `<pqmodal :draft>` asks for a form in a dialog.
 */
export function useDraft<Typed extends object>(fields: Typed, name: string | number = '', { waits = false } = {}) {
  const page = usePage()
  const place = `${drafts}${store.user?.id} ${page.route.fullPath} ${name}`
  let isTyped = false
  let isStored = false
  let blank = copyOf(fields) as Fields
  /** What has come back, and the form as it was then: a field that was emptied looks untouched until the form is filled. */
  let restored: { typed: Fields; shown: Fields } | undefined
  /** What was sent and has had no answer. */
  let sent: string | undefined
  /** It came back like that: the user has been told, and may drop it. */
  let wasTold = false
  const files = ref<Record<number, string[]>>({})
  const slots: boolean[] = []
  provide(filesOfDraft, () => {
    const free = slots.indexOf(false)
    const slot = free < 0 ? slots.length : free
    slots[slot] = true
    onScopeDispose(() => (slots[slot] = false))
    return computed({
      get: () => files.value[slot] ?? [],
      set(ids) {
        files.value[slot] = ids
        keep()
      },
    })
  })

  const draft = reactive({
    /** Something is there that the server does not have. */
    get typed() {
      if (late.has(keep)) keep()
      return isTyped || draft.uploading
    },
    /** Files of it are still on their way. */
    get uploading(): boolean {
      return Object.values(files.value).some((ids) => ids.length)
    },
    sending: false,

    /** It leaves now; later, what became of it. */
    sent(outcome?: Outcome) {
      wasTold = false
      if (outcome === 'accepted') {
        if (form.isGone && !storage.get<Kept>(place)?.sent) isStored = false // the next one has been begun there
        draft.forget()
      } else {
        sent = outcome === 'refused' ? undefined : written(typedNow())
        keep()
      }
      tellOthers()
    },

    /** What the form shows now has been sent, or is given up. */
    forget() {
      blank = copyOf(fields) as Fields
      restored = undefined
      sent = undefined
      files.value = {}
      keep() // the form may be gone already
    },

    /** Puts what the server holds now into the fields; what was typed stays on top of it. */
    refill(fillAnew: () => void) {
      const typed = copyOf(typedNow())
      const wasSent = isSent()
      putBack(fields as Fields, blank) // what is not filled now has not been stored either
      fillAnew()
      blank = copyOf(fields) as Fields
      restored = undefined
      if (typed) applyChanges(fields as Fields, typed)
      if (wasSent) sent = written(typedNow())
      keep()
    },

    /**
     * Before a record or a list is sent whole, so that what others have changed meanwhile stays: `read` answers these fields
     * as the server holds them now. False when it holds none any more, or when somebody has changed the same as the user, who
     * wants to see that first.
     */
    async join(read: () => Promise<Partial<Typed> | null | undefined>) {
      const now = await read()
      if (!now) return void toast('数据已被删除，请刷新后重试')
      const theirs = { ...blank, ...copyOf(now as Fields) }
      const both = await joinChanges(fields as Fields, blank, theirs)
      putBack(fields as Fields, both.fields)
      blank = theirs
      restored = undefined
      keep()
      return both.agrees
    },

    /** True when nothing is lost, or the user wants it so. */
    async mayLeave() {
      if (draft.sending || (isSent() && !wasTold)) return true // it lies there until he has seen what became of it
      if (draft.typed && !(await mayLoseTyped())) return false
      putBack(fields as Fields, blank)
      if (isStored) storage.set(place, { givenUp: true } satisfies Kept)
      draft.forget()
      return true
    },
  })

  function typedNow() {
    const changes = changesIn(fields as Fields, blank)
    const untouched = restored && sameIn(restored.typed, fields as Fields, restored.shown)
    return untouched ? joined(changes ?? {}, untouched) : changes
  }

  const isSent = () => sent !== undefined && sent === written(typedNow())

  function keepSoon() {
    late.add(keep)
    clearTimeout(pause)
    pause = setTimeout(keepLate, 400)
  }

  function keep() {
    late.delete(keep)
    const typed = typedNow()
    isTyped = !!typed
    const isOwn = isStored
    isStored = isTyped || draft.uploading
    if (isStored) storage.set(place, { typed, sent: isSent(), files: files.value } satisfies Kept)
    else if (isOwn) storage.remove(place)
  }

  /** The draft was changed elsewhere: what has been sent from there is gone here, too. */
  function follow(before?: Kept, after?: Kept) {
    const kept = storage.get<Kept>(place)
    const shown = written(typedNow())
    const isShared = isTyped && written(before?.typed) === shown && !after?.givenUp
    if (kept?.sent && written(kept.typed) === shown) sent = shown
    else if (isShared || (!kept && isSent())) {
      isStored = false
      putBack(fields as Fields, blank)
      draft.forget()
      if (kept?.typed) applyChanges(fields as Fields, copyOf(kept.typed))
    } else if (!kept) keep()
  }

  const form = {
    get sending() {
      return draft.sending
    },
    isGone: false,
    follow,
  }
  const same = (forms.get(place) ?? []).filter((each) => each.sending || !each.isGone)
  forms.set(place, [...same, form])
  const tellOthers = () => forms.get(place)!.forEach((each) => each === form || each.isGone || each.follow())
  onScopeDispose(onStoredElsewhere(place, follow))
  onScopeDispose(() => (form.isGone = true))

  keepLate() // the same form may just have been closed
  const kept = storage.get<Kept>(place)
  if (kept) {
    isStored = true
    files.value = kept.files ?? {}
    const typed = kept.typed ?? {}
    applyChanges(fields as Fields, copyOf(typed))
    restored = { typed, shown: copyOf(fields) as Fields }
    if (kept.sent) sent = written(typedNow())
    wasTold = !!kept.sent
    keep()
    if (kept.sent || isInDoubt(page.route.fullPath)) warn(noAnswer)
    else if (draft.typed) toastNote('已恢复上次没有提交的内容')
  }
  watch(() => fields, keepSoon, { deep: true })

  if (waits) return draft
  page.drafts.add(draft)
  onScopeDispose(() => page.drafts.delete(draft))
  return draft
}

/** What lies there of forms on a page that `waits`, each with what the page was opened with; not what is on its way. */
export function leftDrafts(path: string) {
  keepLate()
  const start = `${drafts}${store.user?.id} /${path}?`
  return storage
    .names()
    .filter((name) => name.startsWith(start) && !forms.get(name)?.some(({ sending }) => sending))
    .sort()
    .map((name) => ({
      given: Object.fromEntries(new URLSearchParams(name.slice(start.length).trim())),
      typed: storage.get<Kept>(name)?.typed ?? {},
    }))
}

/** Whoever signs out leaves nothing behind. */
export function forgetDrafts() {
  if (store.user) void dropFilesOf(store.user.id)
  late.clear()
  storage.remove(...storage.names().filter((each) => each.startsWith(`${drafts}${store.user?.id} `)))
}

/** What is still as it came back. */
function sameIn(typed: Fields, now: Fields, shown: Fields): Fields | undefined {
  const same: Fields = {}
  for (const [name, value] of Object.entries(typed)) {
    const [there, then] = [now[name], shown[name]]
    if (written(there) === written(then)) same[name] = value
    else if (isRecord(value) && isRecord(there) && isRecord(then)) {
      const inner = sameIn(value, there, then)
      if (inner) same[name] = inner
    }
  }
  return Object.keys(same).length ? same : undefined
}

/** Both; where they speak of the same, the second counts. */
function joined(changes: Fields, others: Fields) {
  for (const [name, value] of Object.entries(others)) {
    const there = changes[name]
    changes[name] = isRecord(value) && isRecord(there) && !('rowsBy' in value) ? joined(there, value) : value
  }
  return changes
}

/** As it was: what has been added is gone, too. */
function putBack(fields: Fields, before: Fields) {
  for (const name of Object.keys(fields)) if (!(name in before)) delete fields[name]
  for (const [name, value] of Object.entries(before)) {
    const there = fields[name]
    if (isRecord(value) && isRecord(there)) putBack(there, value)
    else if (written(value) !== written(there)) fields[name] = copyOf(value)
  }
}
