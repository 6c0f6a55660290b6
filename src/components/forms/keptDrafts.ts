// What was typed lies on the phone until the server has it: a record for each form.
import { dropFilesOf } from '@/platform/files/waitingFiles'
import { storage } from '@/platform/storage'
import { store } from '@/store'
import type { difference } from '@/utils/changes/difference'
import type { Fields } from '@/utils/changes/merging'
import { toast } from '@/utils/messages'
import { forgetContents } from '@/utils/sending/requests'
import type { WaitingFiles } from './draftFiles'

/** What was typed, and what stood there before; what the form's upload fields still have to upload. */
export interface Kept extends Partial<NonNullable<ReturnType<typeof difference>>> {
  seen?: Record<string, Fields>
  files?: WaitingFiles
  /** Where it was left; another tab may still show it. */
  givenUp?: boolean
  time?: number
}

const drafts = 'draft '
export const draftsOf = (user?: { id: number }) => `${drafts}${user?.id} `

// What others have left on this phone ends after a month.
const others = storage.names().filter((name) => name.startsWith(drafts) && !name.startsWith(draftsOf(store.user)))
const oneMonth = 30 * 24 * 60 * 60 * 1000
storage.remove(...others.filter((name) => Date.now() - (storage.get<Kept>(name)?.time ?? Infinity) > oneMonth))

/** The forms that are open: one may show a draft again that is on its way from another. */
export const forms = new Set<{ place: string; sending: boolean; follow(before?: Kept, after?: Kept): void }>()

/** What has changed is kept when the typing pauses, and at once when the app may go. */
export const late = new Set<() => void>()
let pause: ReturnType<typeof setTimeout>
export const keepLate = () => late.forEach((keep) => keep())
window.addEventListener('pagehide', keepLate)
document.addEventListener('visibilitychange', () => document.hidden && keepLate())

export const keepsSoon = (keep: () => void) => () => {
  late.add(keep)
  clearTimeout(pause)
  pause = setTimeout(keepLate, 400)
}

let isFull = false

/** Where there is no room for what is typed now, what lay there before stays, and the user is told once. */
export function keepDraft(place: string, typed: Kept, before?: Kept) {
  const isKept = storage.set(place, typed)
  if (!isKept) storage.set(place, before)
  if (!isKept && !isFull) toast('手机存储空间不足，现在填写的内容离开后会丢失，请尽快提交')
  isFull = !isKept
}

/** What lies there of forms on a page that `waits`, each with what the page was opened with; not what is on its way. */
export function leftDrafts(path: string) {
  keepLate()
  const start = `${draftsOf(store.user)}/${path}?`
  const isOnItsWay = (name: string) => [...forms].some(({ place, sending }) => sending && place === name)
  return storage
    .names()
    .filter((name) => name.startsWith(start) && !isOnItsWay(name))
    .sort()
    .map((name) => ({
      given: Object.fromEntries(new URLSearchParams(name.slice(start.length).trim())),
      typed: storage.get<Kept>(name)?.typed ?? {},
    }))
}

/** The paths of the pages where something was typed that the server does not have, once for each form. */
export function unsentPages() {
  keepLate()
  const start = `${draftsOf(store.user)}/`
  return storage.names().flatMap((name) => (name.startsWith(start) ? name.slice(start.length).split(/[? ]/)[0] : []))
}

/** Whoever signs out leaves nothing behind that can be read. */
export function forgetDrafts() {
  if (store.user) void dropFilesOf(store.user.id)
  late.clear()
  storage.remove(...storage.names().filter((each) => each.startsWith(draftsOf(store.user))))
  forgetContents()
}

/** What the server may not have, and what tells whether it has: clearing the cache leaves them there. */
export const unsentNames = () => storage.names().filter((name) => /^(draft|unanswered|accepted) /.test(name))
