// Double submit: whatever changes something at the server is sent by an action that is made here.
//
// - The user taps twice: the second tap does nothing. Another action is still sending: this one waits until that is through.
// - The server has taken it: what was typed is over, and `renew` reads the figures again. It refuses: what was typed stays.
// - No answer comes: see `newSending.ts`.
import { getCurrentInstance, nextTick } from 'vue'
import { isNoNumber, pressedForm, wrongFigures } from '@/platform/figureFields'
import { shownPage, tellPages } from '@/platform/pages/navigation'
import { touchDoes } from '@/platform/taps'
import { quietly, sayIfSlow, toastNote } from '../messages'
import { nothingToTell } from '../nothingToTell'
import { sendInTurn } from '../request/passage'
import { newSending, noAnswerYet, type Outcome } from './newSending'
import { onNewest } from './onNewest'
import type { Options } from './options'
import { forgetRequests } from './requests'
import { single, type Act } from './single'
import { teller, tellWrong } from './telling'

/** What a dialog's host does with what was typed there. The dialog's own `posting` sends it: the host has none for it. */
export type Sends<Typed> = ((typed: Typed) => unknown) & { state?: never }

/** The action answers what `act` does; nothing when it was not done or refused. */
export function posting<Given extends unknown[], Result>(
  ...settings: [Act<Given, Result>] | [Options, Act<Given, Result>]
) {
  const [options, act] = settings.length === 2 ? settings : [{} as Options, settings[0]]
  const { draft, newest, renew, books, isOver } = options
  const part = getCurrentInstance()
  /** It was done, but the screen still shows what was there before. */
  let isOld = false

  return single(async (...given: Given) => {
    const page = shownPage.value
    if (page?.finished && !page.isTab) return
    const sending = isOld ? readAgain() : send(given)
    page?.awaitSending(sending)
    return sending
  })

  async function readAgain() {
    isOld = !(await came(renew))
    if (!isOld) toastNote('数据已更新，请核对后再操作')
    return undefined
  }

  async function send(given: Given) {
    const page = shownPage.value
    const tell = teller()
    const isMeant = ({ value }: HTMLInputElement) => (draft ? draft.holds(value) : !!books)
    const wrong = wrongFigures(pressedForm()).find(isMeant)
    if (wrong && isNoNumber(wrong)) {
      tellWrong(wrong)
      return undefined
    }
    const { run, mayBegin } = onNewest(() => act(...given), newest, draft?.join)
    let touchDone = () => {}
    const sending = newSending({
      ...options,
      page: page?.name,
      books: books && (() => books(...given)),
      isOver: isOver && (() => isOver(...given)),
      renew: () => came(renew),
      async mayBegin() {
        await mayBegin()
        if (wrong?.matches(':invalid')) {
          tellWrong(wrong) // the form's own rules have let it pass
          throw nothingToTell
        }
        touchDone = touchDoes()
      },
      // Where it was accepted, `act` tells the page itself.
      ended: (outcome: Outcome) => tellPages(part?.isUnmounted || outcome !== 'accepted' ? undefined : page),
    })
    const endWait = sayIfSlow(noAnswerYet) // to another action
    let isThrough = true
    if (draft) draft.sending = true
    const result = await sendInTurn(sending, () => (endWait(), run()))
      .catch((reason) => {
        if (reason instanceof Error) throw reason // a refusal of the server has been shown already
        isThrough = false
        return undefined
      })
      .finally(() => draft && (draft.sending = false))

    const outcome = sending.end(isThrough)
    const wasAccepted = outcome === 'accepted'
    if (wasAccepted) draft?.forget()
    if (outcome === 'lost') tell.lost()
    else if (outcome === 'begun') tell.begun()
    else if (sending.wasFound) tell.found()
    if (!outcome) return result

    const isRead = await quietly(() => came(renew))
    isOld = wasAccepted && !isRead
    if (isOld) tell.unread()
    touchDone()
    return result
  }
}

/** For `newest` in a dialog whose record comes from its host: that reads it again first. */
export const reread =
  <Fields>(renew: () => unknown, fieldsOf: () => Fields) =>
  async () => {
    if (!(await came(renew))) throw nothingToTell
    return fieldsOf()
  }

/** For "重置": whoever empties the page has seen what became of what he sent from it. */
export function startAnew(clear: () => unknown) {
  clear()
  forgetRequests(({ page }) => page === shownPage.value!.name)
}

/** Whether the newest figures stand on the screen. */
async function came(renew: () => unknown = () => true) {
  try {
    const isThere = (await renew()) !== false
    await nextTick() // dialogs and cards have their records
    return isThere
  } catch {
    return false
  }
}
