// The steps of making a garment: from the company's library they are copied to a style, from there to its orders.
import type { PermissionCode } from '@/config/functions'
import { exact } from '../arithmetic'
import { craftTypes, stpeType } from '../production/options'
import type { Measure } from './material'

interface Step {
  id: number
  name: string
  /** A code of `stpeType`, or of `craftTypes`. */
  type: number
  price: Measure
  /** Seconds. */
  time: Measure
  technical: string
}

export interface LibraryStep extends Step {
  /** For a metre; only of cutting. */
  miPrice: Measure
  /** Its class within its type. */
  commonCodeId: number | ''
  /** 2: every new style has it. */
  isDefault: 0 | 2
  /** 0: workers see its price. */
  isOpen: 0 | 1
  isCount: 0 | 1
  /** Marks a step of the library. */
  stepTypeId: -2
}

/** As the library's forms send a step. */
export type SentLibraryStep = Pick<
  LibraryStep,
  'name' | 'type' | 'price' | 'time' | 'technical' | 'commonCodeId' | 'isDefault' | 'stepTypeId'
> & { id: number | '' }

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

/** As a style's list is saved: a new step has no id yet. */
export type SentStyleStep = Omit<StyleStep, 'id'> & { id: number | '' }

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
  0: { manage: 'bedStepManage', see: 'bedCategoryStep' },
  1: { manage: 'carStepManage', see: 'carCategoryStep' },
  7: { manage: 'craftStepManage', see: 'carStepTechnology' },
  8: { manage: 'carDetailManage', see: 'productionCarStepDetail' },
  2: { manage: 'tailStepManage', see: 'tailCategoryStep' },
  3: { manage: 'qualityStepManage', see: 'qualityCategoryStep' },
}

export const isCraft = (type: number | string) => craftTypes().some(({ value }) => value === Number(type))

const total = (steps: Pick<Step, 'price'>[]) => steps.reduce((sum, { price }) => sum.plus(exact(price)), exact(0))

/** What some steps cost together. */
export const stepsPrice = (steps: Pick<Step, 'price'>[]) => total(steps).toNumber()

/** A style's steps by their types: all six, in the order of the work. */
export const stepGroups = <Each extends Pick<Step, 'type' | 'price'>>(steps: Each[]) =>
  stpeType().map(({ value: type, title: name }) => {
    const list = steps.filter((step) => Number(step.type) === type)
    return { type, name, list, money: list.length ? total(list).toFixed(2) : '0' }
  })

/** Steps as they are saved: group after group, numbered within each. */
export const numberedSteps = <Each extends Pick<Step, 'type' | 'price'>>(steps: Each[]) =>
  stepGroups(steps).flatMap(({ list }) => list.map((step, place) => ({ ...step, sort: place + 1 })))
