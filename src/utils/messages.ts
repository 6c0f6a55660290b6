// What the client says to the user and asks him.
import { computed, ref, shallowReactive } from 'vue'
import { closeDialog, closeToast, showConfirmDialog, showToast, type DialogOptions } from 'vant/es'
import 'vant/es/dialog/style'
import 'vant/es/toast/style'
import { shownPage, type Page } from '@/platform/navigation'

/** A message that is said again gets its time anew: the kit tells the two apart by their duration. */
let turn = 0
const timeOf = (duration: number) => duration + (turn = 1 - turn)

export const toast = (message: string, duration = 1500) =>
  void showToast({ message, duration: timeOf(duration), wordBreak: 'break-all' })

let readUntil = 0

/** Has to be read: what fails to load meanwhile says nothing. */
export function warn(message: string, duration = 4000) {
  toast(message, duration)
  readUntil = Date.now() + duration
}
export const isWarning = () => Date.now() < readUntil

export const toastSuccess = (message: string) => void showToast({ type: 'success', message, duration: timeOf(1500) })

let asked = Promise.resolve(false)

/** A question waits for its answer. */
export const asking = ref(false)

/** True when the user confirms; the back key says no. A second question waits for the first. */
export const ask = (message: string, title = '提示', looks?: Partial<DialogOptions>) =>
  (asked = asked.then(() => question({ message, title, ...looks })))

/** What has been typed would be lost now. */
export const mayLoseTyped = () => ask('填写的内容还没有提交，确定离开吗?')

/** How the button looks that cannot be taken back. */
export const deleting = { confirmButtonText: '删除', confirmButtonColor: 'var(--van-danger-color)' }

async function question(looks: Partial<DialogOptions>) {
  closeToast() // it would lie over the buttons
  let uncover!: () => void
  const leaving = new Promise<boolean>((resolve) => (uncover = shownPage.value!.cover(() => resolve(false))))
  const answer = showConfirmDialog({ ...looks, closeOnPopstate: false }).then(
    () => true,
    () => false,
  )
  asking.value = true
  const yes = await Promise.race([answer, leaving])
  asking.value = false
  uncover()
  closeDialog()
  return yes
}

const waits = shallowReactive(new Set<{ text: string; page?: Page }>())

/** What keeps the user waiting; the app shows it over everything. Whoever leaves the page need not wait any longer. */
export const waitText = computed(() => [...waits].findLast(({ page }) => !page || page === shownPage.value)?.text)

/** Blocks the screen with a text; answers how to end that. Others that still wait keep it blocked. */
export function showLoading(text = '加载中') {
  const wait = { text, page: shownPage.value }
  waits.add(wait)
  return () => void waits.delete(wait)
}
