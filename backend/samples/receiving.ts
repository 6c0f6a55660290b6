// What was handed to somebody waits for him until he receives it. His to-do says by now what that is.
import { toDoStatus } from '@/domain/approvals/toDo'
import { holderKinds } from '@/domain/samples/garment'
import { endTurn, stations, tellNext } from '../approvals/next'
import { toDos } from '../approvals/toDos'
import { members } from '../people/accounts'
import { garments, isHere, isHolder, openRecordOf, sampleNumOf, type Holder, type KeptGarment } from './garments'

const { handedGarment } = stations

/** Whether somebody has received it, once it was handed to him. */
const waitsFor = (holder: Holder) => (garment: KeptGarment) => {
  const record = openRecordOf(garment)
  return isHere(garment) && !!record && !record.received && isHolder(holder, record.holder)
}

/** After each move of a garment that he has, had or gets. */
export function tellReceiver(holder?: Holder) {
  if (holder?.userType !== holderKinds.staff) return
  const { userId } = holder
  const [newest, ...others] = garments.all(waitsFor(holder))
  if (!newest) return endTurn(handedGarment, userId, { member: members.get(userId) })
  const told = [newest, ...others].map(sampleNumOf).join('、')
  const open = toDos.find(
    ({ subject, refId, status }) => subject === handedGarment.subject && refId === userId && status === toDoStatus.open,
  )
  if (open) open.content1 = told
  else tellNext(handedGarment, userId, told, { member: members.get(openRecordOf(newest)!.transferUserId!) }, [userId])
}
