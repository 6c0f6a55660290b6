// Finished work that the office types in for a worker. It counts like any other.
import * as api from '@/api/productionApi'
import { isPositive, isPositiveWhole } from '@/domain/numberRules'
import type { EnteredWork, EnteredWorkFilter, TypedWorkEntry } from '@/domain/production/enteredWork'
import { members, nameOf } from '../people/accounts'
import { pageOf, type Paging } from '../records'
import { Refusal } from '../refusal'
import { answer, type Sent } from '../server'
import { skus } from '../styles/styles'
import { isWithin, now } from '../time'
import { registers, type Entry, type Register } from './floor'

/**
 * Lists, adds, changes and deletes registers that carry an entry of their own, kept in the same
 * store as the work done on shares. Adding and changing go through the same checks, which split
 * what was sent into the register's part and the entry's part. Changing and deleting first make
 * sure that the register has an entry at all. The list is turned into rows before it is filtered,
 * so the filters work on what the page shows.
 */
type EnteredRegister = Register & { entry: Entry }

const isEntered = (register: Register): register is EnteredRegister => !!register.entry

function enteredRegister(id: string | number) {
  const register = registers.get(id)
  if (!isEntered(register)) throw new Refusal('数据不存在')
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

// An empty worker or step lets every row pass, and so does an empty code, since every text
// includes ''. The createTime of a row is the finishing time that the office chose; when it was
// typed in is addTime.
answer(api.selfAddRegisterList, (sent: Partial<Sent<EnteredWorkFilter>> & Paging) => {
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
})

/**
 * Stops at the first thing that is missing or wrong, so the office gets one message at a time. The
 * price may be left out and is then kept as '', not as 0; 1000 is already too much.
 */
function typed(sent: Sent<TypedWorkEntry>) {
  const { registerUser, skuId, name, type, qualifiedQuantity, price, receiveTime, registerTime } = sent
  if (!registerUser) throw new Refusal('请选择人员姓名')
  if (!skuId) throw new Refusal('请选择SKU编码')
  if (!name) throw new Refusal('请选择工序')
  if (!isPositiveWhole(qualifiedQuantity)) throw new Refusal('请输入件数')
  if (price && (!isPositive(price) || Number(price) >= 1000)) throw new Refusal('请输入少于1000且最多保留两位的数')
  if (!receiveTime) throw new Refusal('请选择接收时间')
  if (!registerTime) throw new Refusal('请选择完工时间')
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

answer(
  api.addProductionRegister,
  (sent, { member }) => {
    const { register, entry } = typed(sent)
    // Set here and not in typed(), so that a later change leaves the first typist and time alone.
    const added = { addUserId: member!.id, addTime: now() }
    registers.add({
      feiStepId: 0,
      inferiorQuantity: 0,
      reworkQuantity: 0,
      ...register,
      entry: {
        ...entry,
        ...added,
      },
    })
    return null
  },
  'selfAddRegisterAdd',
)

answer(
  api.updataProductionRegister,
  (sent) => {
    const kept = enteredRegister(sent.registerId)
    // Checked before anything is assigned: a refused change leaves the register as it was.
    const { register, entry } = typed(sent)
    Object.assign(kept, register)
    // The entry is merged by itself, because assigning a whole new one would lose addUserId and
    // addTime.
    Object.assign(kept.entry, entry)
    return null
  },
  'selfAddRegisterUpdate',
)

answer(
  api.deleteProductionRegister,
  ({ registerId }) => {
    registers.remove(enteredRegister(registerId).id)
    return null
  },
  'selfAddRegisterDelete',
)
