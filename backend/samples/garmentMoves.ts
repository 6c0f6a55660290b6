// How sample garments change hands. Who comes too late learns where the garment is now; of several, all move or none.
import * as api from '@/api/sampleApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { isTyped } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { holderKinds, recordKinds, recordStatuses } from '@/domain/samples/garment'
import type { MovedGarment } from '@/domain/samples/handingOn'
import { uploadsIn } from '../files'
import { factories } from '../partners/factories'
import { members } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { isPresent, takerOf } from '../people/users'
import { Refusal } from '../refusal'
import { answer, demand } from '../server'
import {
  endRecord,
  factory,
  garmentRecords,
  garments,
  holderName,
  isHolder,
  openRecordOf,
  pass,
  person,
  refuseLate,
  sampleNumOf,
  tellReceiver,
  type Holder,
  type KeptGarment,
} from './garments'

/**
 * The kind goes along with the number, so a factory that has the caller's number is not taken for
 * him.
 */
const self = ({ member }: Caller) => person(member!.id)

/**
 * What was handed to him counts as his before he has received it; a garment without an open record
 * is nobody's.
 */
const isOwn = (garment: KeptGarment, caller: Caller) => isHolder(self(caller), openRecordOf(garment)?.holder)

/**
 * A line is checked right before its own move. If a list names one garment twice by the same
 * record, the second line is refused, because the first move has opened a new record.
 */
const eachOf = (jsonStr: string, move: (line: MovedGarment, garment: KeptGarment) => void) => {
  for (const line of JSON.parse(jsonStr) as MovedGarment[]) {
    const garment = garments.get(line.sampleClothesId)
    refuseLate(garment, line.id)
    move(line, garment)
  }
}

export function take(garment: KeptGarment, caller: Caller) {
  if (isOwn(garment, caller)) {
    const num = sampleNumOf(garment)
    // Both cases come here, since isOwn doesn't look at receipt: what still waits for the caller
    // has to be received, not taken.
    const isReceived = openRecordOf(garment)!.received
    throw new Refusal(isReceived ? `不能领取自己的样衣${num}` : `样衣${num}已转交给您，请到“我的样衣”接收`)
  }
  // With nothing told, pass records the kind as taken and the garment as received at once.
  pass(garment, self(caller))
}

answer(
  api.sampleClothesRecordAdd,
  ({ sampleClothesId, id }, caller) => {
    const garment = garments.get(sampleClothesId)
    // A request without a record id skips the check for lateness and takes the garment from
    // whoever has it now.
    if (id !== undefined) refuseLate(garment, id)
    take(garment, caller)
  },
  'sampleClothesRecordAdd',
)

answer(
  api.sampleClothesRecordBatchGet,
  ({ jsonStr }, caller) => eachOf(jsonStr, (_line, garment) => take(garment, caller)),
  ['sampleClothesRecordBatchApply', 'sampleClothesRecordPublicAddOperate'],
)

/** Whom a line names; without his kind a person is looked for first. */
function receiverOf({ userId, userType }: Partial<MovedGarment>, caller: Caller): Holder {
  // A typed kind decides. Without one, a number that both a member and a factory have means the
  // member.
  const isPerson = isTyped(userType)
    ? isSameCode(userType, holderKinds.staff)
    : !!members.find(({ id }) => id === Number(userId))
  if (isPerson) return person(takerOf(userId!, caller).id)
  const works = factories.find(({ factoryId }) => factoryId === Number(userId))
  if (!works) throw new Refusal('请选择转交厂')
  return factory(works.factoryId)
}

/** A factory has it at once; a person still has to receive it. */
export function handOn(garment: KeptGarment, to: Holder, caller: Caller, img: { url: string }[] = []) {
  // This holds as well while the receiver has not yet confirmed, so nothing is handed to the same
  // person twice in a row.
  if (isHolder(to, openRecordOf(garment)?.holder))
    throw new Refusal(`样衣${sampleNumOf(garment)}已经在${holderName(to)}手中`)
  const received = to.userType === holderKinds.factory
  // The giver has to be in the record from the start: pass calls tellReceiver, which names him in
  // a new to-do.
  return pass(garment, to, { type: recordKinds.handedOn, transferUserId: caller.member!.id, img, received })
}

function handOnAll({ jsonStr }: { jsonStr: string }, caller: Caller) {
  eachOf(jsonStr, (line, garment) => {
    // The rights of the sample room are asked for garment by garment, and not for what the caller
    // has himself.
    if (!isOwn(garment, caller)) demand(caller, ...roomRights)
    handOn(garment, receiverOf(line, caller), caller, uploadsIn(JSON.stringify(line.img ?? [])))
  })
}

/** The people of the sample room hand on what others have, too. */
const roomRights = ['sampleClothesRecordBatchTransfer', 'sampleClothesRecordTransferToOperate'] as const

answer(api.clothesBatchTransferTo, handOnAll, ['sampleClothesRecordTransferTo', ...roomRights])
answer(styleMaterialApi.clothesBatchTransferTo, handOnAll, ['sampleClothesRecordTransferTo', ...roomRights])

answer(
  api.sampleClothesRecordBatchRec,
  ({ ids }, caller) => {
    // A record that has ended is refused even if it was the caller's, because its id is no longer
    // that of the open one. Receiving opens no new record, so the id stays good for the next move.
    for (const record of garmentRecords.named(ids)) {
      if (!isHolder(self(caller), record.holder)) throw new Refusal('数据不存在')
      refuseLate(garments.get(record.garmentId), record.id)
      record.received = true
    }
    // Receiving doesn't go through pass, so the to-do has to be brought up to date here, after the
    // last record has changed.
    tellReceiver(self(caller))
  },
  'sampleClothesBatchRec',
)

/** What the caller gives away has to be his, by the record that he has seen. */
function ownGarment({ sampleClothesId, id }: { sampleClothesId: string; id: string }, caller: Caller) {
  const garment = garments.get(sampleClothesId)
  // Lateness comes first: who has an old record learns where the garment is, not merely that it
  // isn't his.
  refuseLate(garment, id)
  if (!isOwn(garment, caller)) throw new Refusal('只能归还自己的样衣')
  return garment
}

answer(api.returnRecord, (sent, caller) => endRecord(ownGarment(sent, caller)), 'sampleClothesRecordReturnToStorage')

/** From whom its holder has it: whoever got it back in between has lent it to nobody any more, and no factory lends. */
export function lenderOf({ id }: KeptGarment) {
  // The chain of holders since the garment last left the store. When a holder turns up again, it
  // is cut back to him: A, B, C, B leaves A, B, so B has it from A. This needs the records oldest
  // first.
  let way: Holder[] = []
  let isStored = true
  for (const { holder, isBack, status } of garmentRecords.inOrder(({ garmentId }) => garmentId === id)) {
    // A record after a return starts a new chain, unless it is marked isBack: giving back to the
    // lender also ends the old record as returned, but the garment never lay in the store.
    if (isStored && !isBack) way = []
    const place = way.findIndex((each) => isHolder(each, holder))
    way = [...(place < 0 ? way : way.slice(0, place)), holder]
    isStored = status === recordStatuses.returned
  }
  // The last in the chain is the present holder. Factories before him are passed over: member,
  // factory, member gives the first member.
  return way.slice(0, -1).findLast(({ userType }) => userType === holderKinds.staff)
}

function giveBack(garment: KeptGarment, caller: Caller) {
  const lender = lenderOf(garment)
  if (!lender) throw new Refusal('该样衣没有出借人，请归还样衣库')
  if (!isPresent(members.get(lender.userId))) throw new Refusal(`${holderName(lender)}已离职，请归还样衣库`)
  // Both refusals come before this, so a refused garment stays where it is. Ending the record here
  // marks it as returned; pass then finds no open one to mark as passed on.
  endRecord(garment)
  handOn(garment, lender, caller).isBack = true
}

answer(
  api.returnRecordToPerson,
  (sent, caller) => giveBack(ownGarment(sent, caller), caller),
  'sampleClothesRecordReturnToPerson',
)
