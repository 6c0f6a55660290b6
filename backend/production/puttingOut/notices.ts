// Who hears of a putting-out, or of an order that is locked.
import * as api from '@/api/production/productionApi'
import { toDoStatus, toDoType } from '@/domain/approvals/toDo'
import { endToDos, giveToDo, toDos } from '../../approvals/toDos'
import type { Caller } from '../../people/sessions'
import { colleaguesIn } from '../../people/users'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand } from '../../server'

interface Notice {
  type: number
  refId: number
  title: string
  /** Joined by ",". */
  toUserId: string
  content1: string
  content2?: string
  content3?: string
}

/** Who has to act on a putting-out, or on an order that is locked, finds it among his to-dos. */
const notify = ({ toDoStr }: { toDoStr: string }, caller: Caller) => {
  for (const { type, refId, title, toUserId, ...contents } of JSON.parse(toDoStr) as Notice[]) {
    const people = colleaguesIn(String(toUserId), caller)
    if (!people.length) throw new Refusal('请选择处理人')
    const { content1, content2, content3 } = contents
    giveToDo(people, { type: Number(type), refId, title, content1, content2, content3, userId: caller.member!.id })
  }
}

/** Its material has been issued, or nothing more is made of it. */
export const endNotices = (outBatchId: number, { member }: Caller) =>
  endToDos(
    toDos.all(
      ({ type, refId, status }) => type === toDoType.puttingOut && refId === outBatchId && status === toDoStatus.open,
    ),
    toDoStatus.done,
    member!.id,
  )

/** Whoever has borrowed samples is reminded by those who lend them. */
answer(
  api.toDoOutOrderNotify,
  (sent, caller) => {
    for (const { type } of JSON.parse(sent.toDoStr) as Notice[])
      demand(caller, Number(type) === toDoType.borrowing ? 'borrowSampleClothesStatList' : 'productionPuttingList')
    notify(sent, caller)
  },
  byRecord,
)
answer(api.outOrderNotify, notify, 'lockOrderUnlock')
