// What the client says to the user and asks him.
import { computed, nextTick, shallowReactive, shallowRef, watch, type VNode } from 'vue'
import { shownPage, type Page } from '@/platform/pages/navigation'

export interface Message {
  text: string
  /** It has worked, it can't be done, or it is just good to know. */
  tone: 'good' | 'bad' | 'plain'
  /** The same text said again is another message. */
  turn: number
}

/** What is said now. */
export const message = shallowRef<Message>()

let end: ReturnType<typeof setTimeout>
let turn = 0

function say(text: string, tone: Message['tone'], duration: number) {
  clearTimeout(end)
  message.value = { text, tone, turn: ++turn }
  end = setTimeout(hush, duration)
}

export const hush = () => void (message.value = undefined)

/** Long enough for a loud hall. */
const readingTime = (text: string) => 2500 + 100 * text.length

/** Why something can't be done, or what went wrong. What matters most can stand longer. */
export function toast(text: string, least = 0) {
  say(text, 'bad', Math.max(readingTime(text), least))
}

/** It has worked. */
export const toastSuccess = (text: string) => void say(text, 'good', 1000 + 100 * text.length)

/** Nothing has failed and nothing was done: it is good to know. */
export const toastNote = (text: string) => void say(text, 'plain', readingTime(text))

/** Tells what the user waits for, if that takes long. Answers what to call when it is over. */
export function sayIfSlow(text: string) {
  let own: Message | undefined
  const timer = setTimeout(() => {
    say(text, 'plain', 60_000)
    own = message.value
  }, 5000)
  return () => {
    clearTimeout(timer)
    if (own && message.value === own) hush()
  }
}

/** Names what the last message speaks of, where the user can't see it any more. If nothing was said since, it has worked. */
export function nameSubject(subject: string, before?: Message) {
  const said = message.value !== before ? message.value : undefined
  const { text, tone } = said ?? { text: '操作成功', tone: 'good' }
  say(`${subject}：${text}`, tone, readingTime(text))
}

let readUntil = 0

/** Has to be read. */
export function warn(text: string) {
  toast(text)
  readUntil = Date.now() + readingTime(text)
}
export const isWarning = () => Date.now() < readUntil

let quiet = 0

/** What has just been said stands, though the reading after it may fail. */
export async function quietly<Result>(read: () => Promise<Result>) {
  quiet++
  try {
    return await read()
  } finally {
    quiet--
  }
}

/** Whether a failing network says nothing now. What has just worked isn't covered by what fails to load after it. */
export const isQuiet = (isLoading = false) => quiet > 0 || isWarning() || (isLoading && message.value?.tone === 'good')

/** Something that a question is about: its name, and how much or where. */
export type Subject = readonly [name: string, figure: unknown]

export interface Looks {
  /** The goods and their quantity, a record; or several. */
  about?: readonly Subject[]
  /** Where they go, or what becomes of them. */
  to?: Subject
  /** What the buttons say; false where nothing can be refused. */
  yes?: string
  no?: string | false
  /** The thumb finds the answer that does nothing. */
  safe?: boolean
  /** The same, and the other one is red: it can't be taken back. */
  danger?: boolean
  /** What the user chooses before he confirms. */
  choice?: () => VNode
}

export interface Question extends Looks {
  text: string
  title: string
  answer: (yes: boolean) => void
}

/** A question waits for its answer. */
export const question = shallowRef<Question>()

let last: Promise<unknown> = Promise.resolve()
let lastAnswer = -Infinity

/** True when the user confirms; the back key says no. A second question waits for the first, and the first for a page. */
export function ask(text: string, title = '提示', looks?: Looks) {
  const answered = last.then(async () => {
    if (!shownPage.value) await new Promise((come) => watch(shownPage, come, { once: true }))
    hush() // it would lie over the buttons
    let uncover!: () => void
    const yes = await new Promise<boolean>((answer) => {
      uncover = shownPage.value!.cover(() => answer(false))
      question.value = { text, title, ...looks, answer }
    })
    uncover()
    question.value = undefined
    lastAnswer = performance.now()
    await nextTick() // the next one is a sheet of its own
    return yes
  })
  last = answered.catch(() => undefined)
  return answered
}

/** Whether the user has answered a question since then, by the clock of `performance`. */
export const hasAnsweredSince = (moment: number) => lastAnswer > moment

/** What has been typed would be lost now. */
export const mayLoseTyped = () => ask('填写的内容还没有提交，确定离开吗?')

/** How the button looks that cannot be taken back. */
export const deleting: Looks = { yes: '删除', danger: true }

const waits = shallowReactive(new Set<{ text: string; page?: Page }>())

/** What keeps the user waiting; the app shows it over everything. Whoever leaves the page need not wait any longer. */
export const waitText = computed(() => [...waits].findLast(({ page }) => !page || page === shownPage.value)?.text)

/** Blocks the screen with a text; answers how to end that. Others that still wait keep it blocked. */
export function showLoading(text = '加载中') {
  const wait = { text, page: shownPage.value }
  waits.add(wait)
  return () => void waits.delete(wait)
}
