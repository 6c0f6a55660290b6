// An answer got lost, and now the same leaves again, or something else from the same form. What happens depends on whether
// the server holds the first one by now:
//
//                    the same again              something else
//   it is there      "wasDone"                   he corrects it, or sends another one
//   it isn't         "sendAgain"                 leaves at once
//   nobody can tell  "sendAgain"                 "sendAgain"
import { merged } from '../changes/merging'
import { shownChange } from '../changes/shownChange'
import { ask, toastNote, type Looks, type Subject } from '../messages'
import type { Options } from './posting'
import { forgetRequests, settleRequests, type Request } from './requests'
import { plain } from './saysSame'
import type { Held } from './sendOnce'

export const sendAgain = '上次提交没有收到服务器的回应，可能已经成功。确定再次提交吗?'
export const wasDone = '从最新数据看，上次提交已经成功。还要再提交一次吗?'

/** The figures have moved by as much; a colleague may have booked the same meanwhile. */
export const mayBeDone = '没有收到服务器的回应。数量已经按这次提交的变化，但也可能是同事刚才操作的。还要再次提交吗?'

export const again: Looks = { yes: '再次提交', no: '不用了', safe: true }

/** For one action: answers what the server holds already, where that is all that the user wants. Rejects where he gives up. */
export function sendsAgain(look: (former: Request) => Promise<Held | null | undefined>) {
  let agrees: Promise<boolean> | undefined // he is asked once for all that an action sends
  const mayRepeat = (question: string) => (agrees ??= ask(question, '提示', again))

  return async function (former: Request, content: string, takeOut: Options['takeOut']): Promise<Held | undefined> {
    const held = await look(former)
    const isSame = former.content === content
    /** The server has taken it, and refused what should have followed: the user goes on from there. */
    const isKnown = former.outcome === 'accepted'

    if (!held) {
      const isMissing = held === null
      const mayLeave = isKnown || (isMissing && !isSame) || (await mayRepeat(sendAgain))
      if (!mayLeave) throw undefined
      return void forgetRequests([former])
    }
    if (isSame) {
      if (isKnown || !(await mayRepeat(wasDone))) return held
    } else if (takeOut?.(former.content)) {
      settleRequests([former])
      toastNote('上次提交的内容已经保存，请核对剩下的内容再提交')
      throw undefined
    } else if (await isCorrection(former, content, !!held.change)) {
      await held.change!()
      return held
    }
    settleRequests([former]) // what is sent now comes on top of it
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
