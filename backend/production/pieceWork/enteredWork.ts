// Finished work that the office types in for a worker. It counts like any other.
import * as api from '@/api/production/productionApi'
import { firstFault } from '@/domain/faults'
import {
  faultsInEnteredWork,
  type EnteredWork,
  type EnteredWorkFilter,
  type TypedWorkEntry,
} from '@/domain/production/pieceWork/enteredWork'
import { memberIds, members, nameOf } from '../../people/accounts'
import { pageOf, story, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { skus } from '../../styles/styles'
import { day, daysAgo, isWithin, now } from '../../time'
import { registers, settledRegisters, type Entry, type Register } from './registers'

type EnteredRegister = Register & { entry: Entry }

/**
 * Registers that come from a worker's share have no entry. The guard keeps them out of this list
 * and out of reach of changing and deleting here.
 */
const isEntered = (register: Register): register is EnteredRegister => !!register.entry

/** One that may still be changed. */
function openRegister(id: string | number) {
  const register = registers.get(id)
  if (!isEntered(register)) throw new Refusal('数据不存在')
  // Settled wages must keep matching the work they were paid for, so a difference goes in as
  // another entry.
  if (settledRegisters().has(register.id)) throw new Refusal('该完工已结算工资，不能修改，请另补录差额')
  return register
}

const asListed = ({ id, quantity, createTime, entry }: EnteredRegister): EnteredWork => ({
  registerId: id,
  skuId: entry.skuId,
  code: skus.get(entry.skuId).code,
  stepName: entry.name,
  qualifiedQuantity: quantity,
  price: entry.price,
  registerUser: entry.userId,
  registerUserName: nameOf(entry.userId),
  createTime,
  receiveTime: entry.receiveTime,
  addUserName: nameOf(entry.addUserId),
  addTime: entry.addTime,
})

answer(
  api.selfAddRegisterList,
  (sent: Partial<Sent<EnteredWorkFilter>> & Paging) => {
    // An empty code is part of every code, so without this filter the search below keeps all rows.
    const { registerUser, name, code = '' } = sent
    const found = registers
      .all()
      .filter(isEntered)
      .map(asListed)
      .filter((row) => (!registerUser || row.registerUser === Number(registerUser)) && (!name || row.stepName === name))
      .filter((row) => row.code.includes(code) && isWithin(row.createTime, sent.createTimeStart, sent.createTimeEnd))
      .filter((row) => isWithin(row.receiveTime, sent.receiveTimeStart, sent.receiveTimeEnd))
      .filter((row) => isWithin(row.addTime, sent.addTimeStart, sent.addTimeEnd))
    return pageOf(found, sent)
  },
  'selfAddRegisterList',
)

/**
 * Checks what was typed and splits it into the register's own fields and those of its entry. It
 * throws before anything is stored, so both adding and updating can rely on complete values.
 */
function typed(sent: Sent<TypedWorkEntry>) {
  const { registerUser, skuId, name, type, qualifiedQuantity, price, receiveTime, registerTime } = sent
  const fault = firstFault(faultsInEnteredWork({ ...sent, price: price ?? '' }))
  if (fault) throw new Refusal(fault)
  // The typed register time becomes createTime, the time the work counts for; when it was typed in
  // is kept apart as addTime. A blank price stays '' because Number('') would turn it into a price
  // of 0.
  return {
    register: { quantity: Number(qualifiedQuantity), createTime: registerTime },
    entry: {
      userId: members.get(registerUser).id,
      skuId: skus.get(skuId).id,
      name,
      type: Number(type),
      price: price ? Number(price) : ('' as const),
      receiveTime,
    },
  }
}

function enter(sent: Sent<TypedWorkEntry>, addUserId: number) {
  const { register, entry } = typed(sent)
  const added = { addUserId, addTime: now() }
  // feiStepId 0 ties the register to no share, so entry has to carry worker, SKU, step name and
  // price itself. Only good pieces can be entered, hence the two zeros.
  registers.add({ feiStepId: 0, inferiorQuantity: 0, reworkQuantity: 0, ...register, entry: { ...entry, ...added } })
}

answer(api.addProductionRegister, (sent, { member }) => enter(sent, member!.id), 'selfAddRegisterAdd')

answer(
  api.updataProductionRegister,
  (sent) => {
    const kept = openRegister(sent.registerId)
    // Comes before the first assignment: a faulty update is refused with the kept register still
    // unchanged.
    const { register, entry } = typed(sent)
    Object.assign(kept, register)
    // entry has no addUserId or addTime, so the first author and time survive an update. If no
    // type was sent, Number has made NaN or 0 of it, and the last argument puts the old type back;
    // otherwise that argument is false, which Object.assign ignores.
    Object.assign(kept.entry, entry, !sent.type && { type: kept.entry.type })
  },
  'selfAddRegisterUpdate',
)

// openRegister applies the same limits as for an update: work from a share and settled work can't
// be deleted here.
answer(
  api.deleteProductionRegister,
  ({ registerId }) => registers.remove(openRegister(registerId).id),
  'selfAddRegisterDelete',
)

/** An evening's ironing that Ouyang Jianguo had forgotten to register. */
story([], () =>
  daysAgo(1, () => {
    const { administrator, finisher } = memberIds
    const step = { name: '整烫', type: '2', price: '0.3' }
    const times = { receiveTime: `${day(-2)} 18:00:00`, registerTime: `${day(-2)} 20:10:00` }
    // Goes through enter like a request, so the values are strings as a form sends them and must
    // pass the same check.
    enter(
      { registerUser: String(finisher), registerUserStr: '', skuId: '1', qualifiedQuantity: '12', ...step, ...times },
      administrator,
    )
  }),
)
