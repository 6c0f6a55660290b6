// The phone's page stack. Pages below the shown one stay alive, and so does every tab that has been opened.
import { computed, ref, shallowReactive, shallowRef, type ComponentCustomProps, type VNodeProps } from 'vue'
import { createRouter, createWebHashHistory, type RouteLocationNormalizedLoaded } from 'vue-router'
import { numberCodes } from '@/domain/options'
import { layerChanges } from '../taps'

/** What a page is opened with and finds among its properties: texts and numbers arrive as texts, records as they were. */
type Given = Record<string, unknown>

type Properties<View> = View extends new () => { $props: infer Taken }
  ? { [Name in keyof Taken as Exclude<Name, Common>]: Sendable<Taken[Name]> }
  : object
type Common = keyof (VNodeProps & ComponentCustomProps) | 'class' | 'style' | `on${string}`
type Sendable<Value> = string extends Value ? Value | number : Value
type Taking<Taken> = object extends Taken ? [given?: Taken] : [given: Taken]
type Target = { [Path in keyof Pages]: [path: Path, ...Taking<Properties<Pages[Path]>>] }[keyof Pages]

/** What a start without a page opens. */
export const startPage = 'pages/application/index'

/** The pages of the tab bar, from left to right. */
export const tabs = [
  'pages/index/index',
  'pages/works/index',
  startPage,
  'pages/scanCode/index',
  'pages/profile/profile',
]

const browser = createWebHashHistory()

export const router = createRouter({
  history: browser,
  routes: [
    { path: '/', redirect: '/' + startPage },
    { path: '/:page(.*)', component: {} },
  ],
})

const login = import.meta.glob<{ default: object }>('/src/pages/public/login.vue')

/** Gets a page's code, so that it opens at once. */
export const fetchPage = async (path: string) => (await import('./pageLoader')).loadPage(path)

async function loadView(path: string) {
  const load = login[`/src/${path}.vue`] ?? (async () => (await import('./pageLoader')).loadPageFor(around.holds, path))
  const late = new Promise<never>((_, reject) => setTimeout(reject, 30_000, new Error(`${path} does not come`)))
  // What an address holds beside the page's properties must not become attributes of its markup.
  return { ...(await Promise.race([load(), late])).default, inheritAttrs: false }
}

export class Page {
  shown = false
  /** Its place in the browser's history. */
  position = 0
  /** What the page that opened this one gets, however this one is closed. */
  result: unknown
  finished = false
  /** The user has gone back from it, or elsewhere. */
  left = false
  /** Dialogs and sheets over the page, the newest last. */
  covers: (() => void)[] = []
  /** What is typed into the forms on it. */
  drafts = new Set<{ typed: boolean; mayLeave(): Promise<boolean> }>()
  /** Grows when what the page shows may no longer be true: its lists, and records that say so, are read again. */
  changes = 0
  /** Something was changed at the server while it was not shown. */
  isOld = false
  tellOpener!: (result: unknown) => void
  closed = new Promise<unknown>((resolve) => (this.tellOpener = resolve))
  sending: Promise<unknown> = Promise.resolve()

  constructor(
    readonly key: number,
    readonly route: RouteLocationNormalizedLoaded,
    public records: string,
  ) {}

  get given(): Given {
    return { ...this.route.query, ...numberCodes(JSON.parse(this.records)) } // an older version may have given them
  }

  /** From now on a reload opens it with this. */
  reopenWith(given: Given) {
    this.records = JSON.stringify({ ...JSON.parse(this.records), ...given })
    if (this === shownPage.value) history.replaceState({ ...history.state, records: this.records }, '')
  }

  /** By what it is known again after a restart: its address, and the records it was opened with. */
  get name() {
    const ids = Object.values(JSON.parse(this.records)).map((record) => (record as { id?: unknown } | null)?.id ?? '')
    return [this.route.fullPath, ...ids].join(' ').trim()
  }

  get isTab() {
    return tabs.includes(this.route.path.slice(1))
  }

  /** No page lies below it. */
  get lowest() {
    return this.position === floor
  }

  /** Closes this page and no other, even if the user has left it meanwhile. */
  close(result = this.result) {
    if (this.finished) return void (this.result ??= result) // what it still sent is through
    if (typeof result === 'object' && this.key <= begun) around.choiceLost()
    this.finished = true
    this.result = result
    if (this !== shownPage.value) return
    if (this.lowest) void openPage(startPage)
    else router.back()
  }

  /** What the back key and the title bar do: nothing that was typed is lost without a question. */
  async leave() {
    for (const draft of this.drafts) if (!(await draft.mayLeave())) return
    this.close()
  }

  /** Its opener hears from the page only when this is through, even if the user has left it meanwhile. */
  awaitSending(sent: Promise<unknown>) {
    this.sending = this.sending.then(() => sent).catch(() => undefined)
  }

  /** Lets the back key close something before the page; answers how to take that back. */
  cover(close: () => void) {
    this.covers = [...this.covers, close]
    layerChanges()
    return () => {
      this.covers = this.covers.filter((each) => each !== close)
      layerChanges()
    }
  }
}

const stack = shallowRef<Page[]>([])
const openedTabs = shallowReactive(new Map<string, Page>())
let floor = 0 // the lowest page's position: what the history holds below it is over
/** Pages with older keys are from before a restart: who opened them no longer waits for what they hand back. */
const begun = Date.now()
let made = begun
let goingBack = false
let leaving: Page | undefined // once the back key's own step is undone
let relaunching: Promise<boolean> | undefined

export const shownPage = computed(() => stack.value.at(-1))
export const livingPages = computed(() => [...new Set([...openedTabs.values(), ...stack.value])])

/** Something has changed at the server. Who reads again by himself is left out; pages that are not shown do it later. */
export function tellPages(but?: Page) {
  for (const page of livingPages.value)
    if (page !== shownPage.value) page.isOld = true
    else if (page !== but) page.changes++
}

/** Opens a page over the shown one and answers what it hands back; or shows a tab as it was left. */
export const openPage = <Result = void>(...[path, given]: Target) => openPath<Result>(path, given)

/** The same for a page that only the running app can name: a tile's, a link's. */
export async function openPath<Result = void>(path: string, given?: Given) {
  const isTab = tabs.includes(path)
  if (relaunching || !(await go(path, given, { asLowest: isTab })) || isTab) return
  return shownPage.value!.closed as Promise<Result | undefined>
}

/** Puts a page in the place of the shown one, whose opener now hears from the new one. */
export function replacePage(path: string, given?: Given) {
  if (relaunching) return
  shownPage.value!.result = go(path, given, { replace: true }).then((there) =>
    there ? shownPage.value!.closed : undefined,
  )
}

/** Starts over with one page: nothing of the others is left, and what is tapped on them meanwhile no longer counts. */
export async function relaunch(path: string, given?: Given) {
  openedTabs.clear()
  router.listening = false
  const mine = (relaunching = go(path, given, { asLowest: true }))
  await mine
  if (mine !== relaunching) return
  relaunching = undefined
  router.listening = true
}

/** True when the page has come. */
function go(path: string, given: Given = {}, { asLowest = false, replace = false }) {
  goingBack = false
  const query: Record<string, string> = {}
  const records: Given = {}
  for (const [name, value] of Object.entries(given)) {
    if (typeof value === 'object') records[name] = value
    else if (value !== undefined) query[name] = String(value)
  }
  const state = { key: ++made, records: JSON.stringify(records), floor: asLowest ? Infinity : floor }
  return router.push({ path: '/' + path, query, replace, force: true, state }).then(
    (failure) => !failure,
    () => false,
  )
}

/** `startUp` connects these to the session and to the screen. */
export const around = {
  /** The page that somebody gets in place of one that he may not open now. */
  divert: (_path: string, _given: Given): [path: string, given: Given] | undefined => undefined,
  /** Whether he holds what leads to a page. */
  holds: (_code: string) => true,
  /** He has chosen something, but the page that it was for doesn't know of that any more. */
  choiceLost: () => {},
}

/** A page's code is on its way. */
export const opening = ref(false)

router.beforeEach((to) => {
  opening.value = true
  const instead = around.divert(to.path.slice(1), to.query)
  if (!instead) return
  const [path, given] = instead
  return { path: '/' + path, state: { key: ++made, records: JSON.stringify(given), floor: Infinity } }
})

browser.listen((_to, _from, { delta }) => void (goingBack = delta < 0))

// The back key first closes what covers the page, and it never closes the lowest page.
router.beforeEach((to) => {
  const page = shownPage.value
  if (!goingBack || !page || to.redirectedFrom) return
  const typed = !page.lowest && [...page.drafts].some((draft) => draft.typed)
  const cover = page.finished ? undefined : (page.covers.at(-1) ?? (typed ? () => void (leaving = page) : undefined))
  cover?.()
  if (!cover && readEntry().position >= floor) return
  const {
    key,
    records,
    lowest,
    route: { path, query },
  } = page
  return { path, query, state: { key, records, floor: lowest ? Infinity : floor } }
})

router.beforeResolve(async (to) => {
  to.meta.view = await loadView(to.path.slice(1))
})

router.onError(() => (opening.value = false))

router.afterEach((route, _from, failure) => {
  opening.value = false
  void leaving?.leave()
  leaving = undefined
  if (failure) return
  const entry = readEntry()
  floor = Math.min(entry.floor, entry.position)
  const path = route.path.slice(1)
  const page =
    stack.value.find(({ key }) => key === entry.key) ??
    openedTabs.get(path) ??
    shallowReactive(new Page(entry.key, route, entry.records))
  const before = stack.value
  const others = before.filter((each) => each !== page)
  const below = others.filter(({ position }) => position >= floor && position < entry.position)
  page.position = entry.position
  page.left = false
  if (page.isTab) openedTabs.set(path, page)
  stack.value = [...below, page]
  if (page.isOld) page.changes++
  page.isOld = false
  for (const gone of others.filter((each) => !below.includes(each))) {
    gone.left = true
    gone.covers.forEach((close) => close())
    void gone.sending.then(() => gone.tellOpener(gone.result))
  }
  if (page.finished && !page.lowest) router.back()
})

/** What the browser's history keeps of the page, through a reload too. */
function readEntry(): { position: number; key: number; floor: number; records: string } {
  const { position = 0, key = -position, floor = position, records = '{}' } = history.state ?? {}
  return { position, key, floor, records }
}
