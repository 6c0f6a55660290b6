// The steps of making a garment: from the company's library they are copied to a style, from there to its orders.
import type { PermissionCode } from '@/config/functions'
import { exact, showPrice, type Quantity } from '../arithmetic'
import { faultInNumber, isAmount, isPositive, isPositiveWhole, isTyped } from '../numberRules'
import { isSameCode } from '../options'
import { craftTypes, stpeType } from '../production/options'
import { stepTypes } from '../production/order'
import type { Measure } from './materials/material'

interface Step {
  id: number
  name: string
  /** A code of `stepTypes`. */
  type: number
  price: Measure
  /** Seconds. */
  time: Measure
  technical: string
}

/** The `isDefault` of a step that every new style has. */
export const usualStep = 2

export interface LibraryStep extends Step {
  /** For a metre; only of cutting. */
  miPrice: Measure
  /** Its class within its type. */
  commonCodeId: number | ''
  isDefault: 0 | typeof usualStep
  /** 0: workers see its price. */
  isOpen: 0 | 1
  isCount: 0 | 1
  /** Marks a step of the library. */
  stepTypeId: -2
}

/** As the library's forms send a step. */
export type SentLibraryStep = Pick<
  LibraryStep,
  'name' | 'type' | 'technical' | 'commonCodeId' | 'isDefault' | 'stepTypeId'
> & { id: number | ''; price: number | string; time: number | string }

export const newLibraryStep = (type: number): SentLibraryStep => ({
  id: '',
  stepTypeId: -2,
  type,
  name: '',
  price: '',
  time: '',
  technical: '',
  commonCodeId: '',
  isDefault: 0,
})

/** Why a step can't come into the library as it has been typed. */
export function faultInLibraryStep({ name, time, price }: Pick<SentLibraryStep, 'name' | 'time' | 'price'>) {
  if (!name.trim()) return '请输入名称'
  if (isTyped(time) && !isPositiveWhole(time)) return '工时只能输入正整数'
  if (String(time).length > 10) return '工时不能大于10位数'
  if (isTyped(price) && !isAmount(price)) return '单价只能输入正数且保留两位小数'
}

export interface StepClass {
  id: number
  name: string
  type: number
}

export interface StyleStep extends Step {
  categoryId: number
  /** Its place within its type, from 1. */
  sort: number
  isOpen: 0 | 1
  isCount: 0 | 1
  memo: string
  /** The library's step that it was copied from. */
  templateStepId: number | ''
}

/** As its style shows it. */
export type ShownStep = Omit<StyleStep, 'categoryId'>

/** While it is edited: a new step has no id yet, and one that was just taken from the library says so. */
export type EditedStep = Omit<ShownStep, 'id' | 'price'> & { id: number | ''; price: number | string; stepTypeId?: -2 }

/** As a style's list is saved. */
export type SentStyleStep = Omit<EditedStep, 'stepTypeId'> & Pick<StyleStep, 'categoryId'>

/** What a style's steps cost in the company's own workshop. */
export interface PieceRates {
  /** All of them; cutting; workshop and tail; workshop; cutting and workshop. */
  wages: number
  bedWages: number
  carTailWages: number
  carWages: number
  bedCarWages: number
  priceMemo: string
  /** 1: reviewed. Only then the style can be put out. */
  wagesStatus: 0 | 1
}

type Amount = 'wages' | 'bedWages' | 'carTailWages' | 'carWages' | 'bedCarWages'

/** The amounts are empty for those who may not see them. */
export type ShownRates = Omit<PieceRates, Amount> & Record<Amount, Measure>

/** As they are typed: thousands may be set off. */
export type TypedRates = Pick<PieceRates, 'priceMemo'> & Record<Amount, number | string>

/** A special process on fabric, cut pieces or the garment. */
export interface Craft extends Omit<Step, 'time'> {
  categoryId: number
  /** Empty for all parts, and for all colours. */
  part: string
  categoryColor: string
  factoryId: number
  unit: number
  /** The price that was reviewed, and its unit. */
  examinePrice: Measure
  examineUnit: Measure
  /** 1: the piece rates contain it. */
  isPriceIncluded: 0 | 1
  /** 1 in use. */
  isEnable: 0 | 1
  sort: number
}

export interface ShownCraft extends Craft {
  factoryName: string
}

/** As the form of a new style sends it. */
export type SentCraft = Pick<Craft, 'name' | 'type' | 'factoryId' | 'unit' | 'price' | 'technical' | 'sort'>

interface StepRights {
  /** Changes the library's steps of the type. */
  manage: PermissionCode
  /** Sees those of styles, with their prices. */
  see: PermissionCode
}

export const stepRights: Record<number, StepRights> = {
  [stepTypes.cutting]: { manage: 'bedStepManage', see: 'bedCategoryStep' },
  [stepTypes.workshop]: { manage: 'carStepManage', see: 'carCategoryStep' },
  [stepTypes.workshopCraft]: { manage: 'craftStepManage', see: 'carStepTechnology' },
  [stepTypes.workshopDetail]: { manage: 'carDetailManage', see: 'productionCarStepDetail' },
  [stepTypes.tail]: { manage: 'tailStepManage', see: 'tailCategoryStep' },
  [stepTypes.inspection]: { manage: 'qualityStepManage', see: 'qualityCategoryStep' },
}

export const isCraft = (type: number | string) => craftTypes().some(({ value }) => value === Number(type))

interface Priced {
  price: Quantity
}

const total = (steps: Priced[]) => steps.reduce((sum, { price }) => sum.plus(exact(price)), exact(0))

/** What some steps cost together. */
export const stepsPrice = (steps: Priced[]) => total(steps).toNumber()

/** A style's steps by their types: all six, in the order of the work. */
export const stepGroups = <Each extends Priced & { type: number }>(steps: Each[]) =>
  stpeType().map(({ value: type, title: name }) => {
    const list = steps.filter((step) => Number(step.type) === type)
    return { type, name, list, money: list.length ? showPrice(stepsPrice(list)) : '0' }
  })

/** Steps as they are saved: group after group, numbered within each. */
export const numberedSteps = <Each extends Priced & { type: number }>(steps: Each[]) =>
  stepGroups(steps).flatMap(({ list }) => list.map((step, place) => ({ ...step, sort: place + 1 })))

/** A step of the library as a style takes it. */
export const stepFromLibrary = (step: LibraryStep): EditedStep => ({
  id: '',
  name: step.name,
  type: step.type,
  price: step.price,
  time: step.time,
  technical: step.technical,
  isOpen: isSameCode(step.isOpen, 1) ? 1 : 0,
  isCount: isSameCode(step.isCount, 1) ? 1 : 0,
  sort: 0,
  memo: '',
  templateStepId: step.id,
  stepTypeId: -2,
})

export const haveSameName = (steps: Pick<Step, 'name'>[]) => {
  const names = steps.map(({ name }) => name).filter(Boolean)
  return new Set(names).size < names.length
}

/** Why a style can't have these steps of one type. */
export function faultInSteps(steps: Pick<EditedStep, 'name' | 'price'>[]) {
  if (!steps.length) return '请选择工序'
  if (haveSameName(steps)) return '已有相同工序名称'
  if (steps.some(({ name }) => !name)) return '请输入工序名称'
  const prices = steps.map(({ price }) => price).filter(isTyped)
  return prices.map((price) => faultInNumber(isPositive, price)).find(Boolean)
}

/** A style's whole list as it is saved. */
export const sentSteps = (steps: EditedStep[], categoryId: number) =>
  numberedSteps(steps).map(({ id, name, type, sort, ...step }): SentStyleStep => ({
    id,
    categoryId,
    name,
    type,
    sort,
    price: Number(step.price) || 0,
    time: step.time || 0,
    technical: step.technical || '',
    isOpen: step.isOpen,
    isCount: step.isCount,
    memo: step.memo,
    templateStepId: step.templateStepId,
  }))
