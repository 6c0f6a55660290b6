// What the user reads of an action. He may have left its page meanwhile, and its card may be gone: then the message names it.
import { faultInFigure } from '@/platform/figureFields'
import { shownPage } from '@/platform/pages/navigation'
import { touchedCard } from '@/platform/taps'
import { message, nameSubject, toast, toastNote, warn } from '../messages'

export const noAnswer = '没有收到服务器的回应，不确定是否已经成功，请先核对'
const hasBegun = '已经提交，但后面的步骤没有完成，请先核对'
const isUnread = '已经成功，但最新数据没有读到，页面上还是原来的数据'

/** Nothing leaves with a figure that stands in red. */
export function tellWrong(figure: HTMLInputElement) {
  const name = figure.getAttribute('aria-label') ?? figure.labels?.[0]?.innerText ?? ''
  toast(name.replace(/[:：*\s]/g, '') + faultInFigure(figure))
  figure.scrollIntoView({ block: 'center' })
}

/** For the action that begins now. */
export function teller() {
  const page = shownPage.value
  const title = document.querySelector('main:last-of-type .van-nav-bar__title')?.textContent
  const card = touchedCard()?.querySelector('h3')?.textContent
  const before = message.value

  function named(text: string) {
    const subject = card ?? (page === shownPage.value ? '' : title)
    return subject ? `${subject}：${text}` : text
  }
  return {
    lost: () => warn(named(noAnswer)),
    begun() {
      const reason = message.value === before ? undefined : message.value?.text
      warn(named([reason, hasBegun].filter(Boolean).join('\n')))
    },
    /** No answer came, but the server has it. */
    found: () => card && nameSubject(card, before),
    unread: () => toastNote(named(isUnread)),
  }
}
