// A term: one photo shoot of a shop's new styles, before they go on sale.
import type { Faults } from '../../faults'
import { isTyped } from '../../numberRules'
import type { CodeOf } from '../../options'
import { stateLabel, type StateLabel } from '../../states'

export const termTypes = { planned: 0, confirmed: 1 } as const
export const termStates: Record<string, StateLabel> = {
  [termTypes.planned]: stateLabel('初定'),
  [termTypes.confirmed]: stateLabel('确拍'),
}

export interface NewTerm {
  id: number
  /** The shop. */
  brandId: number
  name: string
  /** The first and the last day. */
  startTime: string
  endTime: string
  /** Who wears the styles, and where. */
  model: string
  location: string
  type: CodeOf<typeof termTypes>
}

export interface TermFields extends Omit<NewTerm, 'id' | 'brandId' | 'type'> {
  type: NewTerm['type'] | ''
}

export const blankTerm: TermFields = {
  startTime: '',
  endTime: '',
  model: '',
  location: '',
  name: '',
  type: '',
}

const dayLength = 24 * 60 * 60 * 1000

/** 03.05 with model A at B, for three days: "03.05AB3天拍摄". */
export function termName({ startTime, endTime, model, location }: TermFields) {
  const [, month, day] = startTime.split('-')
  const who = model + location
  const days = Math.abs(Date.parse(endTime) - Date.parse(startTime)) / dayLength + 1
  return `${month}.${day}${who}${who && endTime ? `${days}天拍摄` : ''}`
}

export const faultsInTerm = (term: TermFields) =>
  ({
    startTime: !term.startTime && '请选择拍摄开始时间',
    endTime: !term.endTime && '请选择拍摄结束时间',
    model: !term.model && '请输入模特',
    location: !term.location && '请输入地点',
    name: !term.name && '请输入期数名称',
    type: !isTyped(term.type) && '请选择期数类型',
  }) satisfies Faults

/** A style that is to be entered in a term. */
export interface NewlyListed {
  id: number
  num: string
  img: string
  brandId: number
  brandName: string
  isShoted?: 0 | 1
}

/** A term belongs to one shop. */
export function faultInEntering(styles: readonly NewlyListed[]) {
  if (styles.some(({ brandId }) => brandId !== styles[0].brandId)) return '请勾选相同店铺的款式'
  if (styles.some(({ isShoted }) => isShoted)) return '请勾选未做上新表格的款'
}
