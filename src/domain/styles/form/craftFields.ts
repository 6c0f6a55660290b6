// The crafts of a new design as they are typed.
import type { Quantity } from '../../arithmetic'
import { firstFault } from '../../faults'
import { faultInNumber, isAmount, isTyped } from '../../numberRules'
import { unitList } from '../../warehouse/units'
import type { SentCraft } from '../steps'

export interface TypedCraft {
  type: number | ''
  name: string
  factoryId: number | ''
  unit: number | ''
  price: Quantity
  technical: string
}

export const blankCraft: TypedCraft = {
  type: '',
  name: '',
  factoryId: '',
  unit: '',
  price: '',
  technical: '',
}

/** Of a craft on fabric; the others are done on cut pieces and garments, which are counted. */
const fabricCraft = 4
const pieces = unitList.indexOf('件')

/** A craft of another kind has another name. */
export function changeKind(craft: TypedCraft, type: number) {
  Object.assign(craft, { type, name: '' })
  if (type !== fabricCraft) craft.unit = pieces
}

/** The crafts that materials can need. */
export const fabricCrafts = (crafts: readonly TypedCraft[]) =>
  crafts.filter(({ type, name }) => Number(type) === fabricCraft && name).map(({ name }) => name)

const named = (crafts: readonly TypedCraft[]) => crafts.filter(({ name }) => name)

const faultIn = ({ factoryId, unit, price }: TypedCraft) =>
  firstFault({
    factoryId: !factoryId && '请选择工艺工序加工厂',
    unit: unit === '' && '请选择工艺工序单位',
    price: isTyped(price) ? faultInNumber(isAmount, price) : '请输入工艺工序单价',
  })

/** Why the style can't have them. */
export const faultInCrafts = (crafts: readonly TypedCraft[]) => named(crafts).map(faultIn).find(Boolean)

export const sentCrafts = (crafts: readonly TypedCraft[]) =>
  named(crafts).map((craft, place) => ({ ...craft, stepId: craft.name, sort: place + 1 }) as SentCraft)
