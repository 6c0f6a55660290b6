// The same, or its correction, is sent once more, and nobody knows what became of the first.
import { merged } from '../changes/merging'
import { shownChange } from '../changes/shownChange'
import { ask, toastNote, type Looks, type Subject } from '../messages'
import { forgetRequests, settleRequests, type Request } from './requests'
import { plain } from './saysSame'
import type { Held } from './sendOnce'

export const sendAgain = '上次提交没有收到服务器的回应，可能已经成功。确定再次提交吗?'
export const wasDone = '从最新数据看，上次提交已经成功。还要再提交一次吗?'

/** The figures have moved by as much; a colleague may have booked the same meanwhile. */
export const mayBeDone = '没有收到服务器的回应。数量已经按这次提交的变化，但也可能是同事刚才操作的。还要再次提交吗?'

export const again: Looks = { yes: '再次提交', no: '不用了', safe: true }

/**
 * Answers what the server holds already, when that is all that the user wants. Else it may leave; when he wants neither, it
 * rejects.
 */
export function sendsAgain(
  look: (former: Request) => Promise<Held | null | undefined>,
  takeOut?: (content: string) => boolean,
) {
  let agrees: Promise<boolean> | undefined // he is asked once for all that an action sends
  const mayRepeat = (question: string) => (agrees ??= ask(question, '提示', again))

  return async function (former: Request, content: string): Promise<Held | undefined> {
    const held = await look(former)
    /** What should have followed it was refused: the user goes on from there. */
    const isKnown = former.outcome === 'accepted'
    const isSame = former.content === content
    if (!held) {
      const isNext = held === null && !isSame
      if (!isNext && !isKnown && !(await mayRepeat(sendAgain))) throw undefined
      return void forgetRequests([former])
    }

    const isTakenOut = !isSame && takeOut?.(former.content)
    const corrects = !isSame && !isTakenOut && (await isCorrection(former, content, !!held.change))
    settleRequests([former])
    if (isTakenOut) {
      toastNote('上次提交的内容已经保存，请核对剩下的内容再提交')
      throw undefined
    }
    if (isSame) return isKnown || !(await mayRepeat(wasDone)) ? held : undefined
    if (!corrects) return
    await held.change!()
    return held
  }
}

/** What was sent last is stored, and the form says something else by now: a correction, or the next one. */
async function isCorrection(former: Request, content: string, canChange: boolean) {
  const about = differenceOf(former.content, content)
  const change: Looks = { yes: '修改', no: '不修改', safe: true, about }
  if (canChange && (await ask('上次提交的内容已经保存。要把它改成现在填写的吗?', '提示', change))) return true
  const add: Looks = { yes: '另外提交', safe: true, about }
  if (!(await ask('上次提交的内容已经保存。现在填写的另外提交吗?', '提示', add))) throw undefined
  return false
}

/** Down to the rows of its lists. */
function differenceOf(former: string, now: string) {
  const about: Subject[] = []
  merged(fieldsIn(now), {}, fieldsIn(former), (typed, sent) => {
    about.push(...shownChange(typed, sent, ['现在', '上次']))
    return typed
  })
  return about.slice(0, 3)
}

/** What is taken off is typed without its sign. */
const fieldsIn = (content: string): unknown =>
  JSON.parse(content, (_name, value) => plain(typeof value === 'string' ? value.replace(/^-(?=\d)/, '') : value))
