import { onScopeDispose, provide, reactive, watch, type InjectionKey } from 'vue'
import { usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { dropFilesOf } from '@/platform/waitingFiles'
import { store } from '@/store'
import { copyOf } from '@/utils/copy'
import { mayLoseTyped, toast } from '@/utils/messages'

type Fields = Record<string, unknown>

interface Kept {
  typed?: Fields
  unsure: boolean
}

const drafts = 'draft '

/** What has changed is kept when the typing pauses, and at once when the app may go. */
const late = new Set<() => void>()
let pause: ReturnType<typeof setTimeout>
const keepLate = () => late.forEach((keep) => keep())
window.addEventListener('pagehide', keepLate)
document.addEventListener('visibilitychange', () => document.hidden && keepLate())

/** For the upload fields of a form: each says whether files are still on their way. */
export const fieldsOfDraft: InjectionKey<Set<() => boolean>> = Symbol('upload fields of a draft')

/**
 * Keeps what is typed into a form until the server has it: through an ended session, a reload and a closed app. Whoever
 * leaves the form with something typed is asked first. `fields` is reactive; several parts lie in one `reactive({ … })`.
 * Forms on the same page differ by `name`, as those of different records do. A long form `waits`: whoever leaves it goes on
 * later where he was.
 *
 * `posting(send, draft)` ends it; `<pqmodal :draft>` asks for a form in a dialog.
 */
export function useDraft(fields: object, name: string | number = '', { waits = false } = {}) {
  const page = usePage()
  const place = `${drafts}${store.user?.id} ${page.route.fullPath} ${name}`
  let isTyped = false
  let blank = copyOf(fields) as Fields
  let unsure = false
  /** What has come back: a field that was emptied looks untouched until the form is filled. */
  let restored: Fields | undefined
  const fieldsWithFiles = new Set<() => boolean>()
  provide(fieldsOfDraft, fieldsWithFiles)

  const draft = reactive({
    /** Something is there that has not been sent. */
    get typed() {
      if (late.has(keep)) keep()
      return isTyped || draft.uploading
    },
    /** Files of it are still on their way. */
    get uploading(): boolean {
      return [...fieldsWithFiles].some((isUploading) => isUploading())
    },
    sending: false,

    get unsure() {
      return unsure
    },
    set unsure(on) {
      unsure = on
      keep() // the form may be gone already
    },

    /** What the form shows now has been sent, or is given up. */
    forget() {
      blank = copyOf(fields) as Fields
      restored = undefined
      draft.unsure = false
    },

    /** Puts what the server holds now into the fields; what was typed stays on top of it. */
    refill(fillAnew: () => void) {
      const typed = copyOf(typedNow())
      fillAnew()
      blank = copyOf(fields) as Fields
      restored = undefined
      if (typed) fill(fields as Fields, typed)
      keep()
    },

    /** True when nothing is lost, or the user wants it so. */
    async mayLeave() {
      if (draft.sending) return true // it comes back if the server refuses it
      if (draft.typed && !(await mayLoseTyped())) return false
      fill(fields as Fields, copyOf(blank))
      draft.forget()
      return true
    },
  })

  function typedNow() {
    const typed = restored && sameIn(restored, fields as Fields)
    const changes = changesIn(fields as Fields, blank)
    if (typed && changes) fill(typed, changes)
    return typed ?? changes
  }

  function keepSoon() {
    late.add(keep)
    clearTimeout(pause)
    pause = setTimeout(keepLate, 400)
  }

  function keep() {
    late.delete(keep)
    const typed = typedNow()
    isTyped = !!typed
    if (typed || unsure) storage.set(place, { typed, unsure } satisfies Kept)
    else storage.remove(place)
  }

  keepLate() // the same form may just have been closed
  const kept = storage.get<Kept>(place)
  if (kept) {
    fill(fields as Fields, kept.typed ?? {})
    restored = kept.typed
    draft.unsure = kept.unsure
    if (draft.typed) toast('已恢复上次没有提交的内容', 3000)
  }
  watch(() => fields, keepSoon, { deep: true })

  if (waits) return draft
  page.drafts.add(draft)
  onScopeDispose(() => page.drafts.delete(draft))
  return draft
}

/** What lies there of forms on a page that `waits`, each with what the page was opened with. */
export function leftDrafts(path: string) {
  keepLate()
  const start = `${drafts}${store.user?.id} /${path}?`
  return storage
    .names()
    .filter((name) => name.startsWith(start))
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

const isRecord = (value: unknown): value is Fields => Object.prototype.toString.call(value) === '[object Object]'
const isSecret = (name: string) => /pass|pwd/i.test(name)

/** Fields write 2 as "2", and nothing in many ways. */
const written = (value: unknown) =>
  JSON.stringify(value ?? '', (_name, member) => (typeof member === 'number' ? String(member) : (member ?? '')))

/** What differs, down to the single field: the others may be newer the next time. */
function changesIn(now: Fields, before: Fields): Fields | undefined {
  const changes: Fields = {}
  for (const [name, value] of Object.entries(now)) {
    const former = before[name]
    if (isSecret(name) || written(value) === written(former)) continue
    changes[name] = isRecord(value) && isRecord(former) ? changesIn(value, former) : value
  }
  return Object.keys(changes).length ? changes : undefined
}

/** What is still as it was. */
function sameIn(before: Fields, now: Fields): Fields | undefined {
  const same: Fields = {}
  for (const [name, value] of Object.entries(before)) {
    const there = now[name]
    if (isRecord(value) && isRecord(there)) {
      const inner = sameIn(value, there)
      if (inner) same[name] = inner
    } else if (written(value) === written(there)) same[name] = value
  }
  return Object.keys(same).length ? same : undefined
}

function fill(fields: Fields, typed: Fields) {
  for (const [name, value] of Object.entries(typed)) {
    const there = fields[name]
    if (isRecord(value) && isRecord(there)) fill(there, value)
    else fields[name] = value
  }
}
