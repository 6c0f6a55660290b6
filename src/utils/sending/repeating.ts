// The same, or its correction, is sent once more, and nobody knows what became of the first.
import { ask, type Looks } from '../messages'
import { forgetRequests, type Request } from './requests'
import type { Held } from './sendOnce'

export const sendAgain = '上次提交没有收到服务器的回应，可能已经成功。确定再次提交吗?'
export const wasDone = '从最新数据看，上次提交已经成功。还要再提交一次吗?'
const isCorrected = '上次提交的内容已经保存，和现在填写的不同。'

const again: Looks = { yes: '再次提交', no: '不用了', safe: true }

/**
 * Answers what the server holds already, when that is all that the user wants. Else it may leave; when he wants neither, it
 * rejects.
 */
export function sendsAgain(look: (former: Request) => Promise<Held | undefined>) {
  let agrees: Promise<boolean> | undefined // he is asked once for all that an action sends

  return async function (former: Request, content: string): Promise<Held | undefined> {
    const held = await look(former)
    /** What should have followed it was refused: the user goes on from there. */
    const isKnown = former.outcome === 'accepted'
    const isSame = former.content === content

    if (!held && !isKnown && !(await (agrees ??= ask(sendAgain, '提示', again)))) throw undefined
    if (held && !isSame && !held.change && !(await ask(`${isCorrected}还要再提交一次吗?`, '提示', again)))
      throw undefined
    if (held?.change && !isSame && !(await ask(`${isCorrected}要改成现在填写的吗?`))) throw undefined

    forgetRequests([former])
    if (!held) return
    if (isSame) return isKnown || !(await (agrees ??= ask(wasDone, '提示', again))) ? held : undefined
    if (!held.change) return
    await held.change()
    return held
  }
}
