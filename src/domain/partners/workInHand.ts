// What factories have in hand: pieces that are put out to them, and what they are paid for these.
import { accDiv, accSub, Mul, sumBy, type Quantity } from '../arithmetic'
import { isAmong, isSameCode } from '../options'
import type { StyleClass } from '../styles/styleClass'

/** Pieces, and what the factory is paid for them. */
export interface Work {
  quantity: number
  amount: number
}

export type ClassWork = Work & { classId: number }

/** What a factory has delivered of its work in hand, and what was sent back to it. */
interface Deliveries {
  handDeliveredQuantity: number
  handDeliveryAmount: number
  reworkQuantity: number
  reworkAmount: number
}

export type ClassDeliveries = Deliveries & { classId: number }

/** Its work in hand: put out, cut, delivered, sent back. */
export interface WorkInHand extends Deliveries {
  handQuantity: number
  handAmount: number
  cutNum: number
  cutNumAmount: number
}

export interface StyleInHand extends WorkInHand {
  categoryNum: string
  classId: number
  img: string
}

type Known<Figures> = { [Name in keyof Figures]?: Quantity }

export const allInHand = ({ handQuantity, handAmount }: Known<WorkInHand>): Work => ({
  quantity: Number(handQuantity) || 0,
  amount: Number(handAmount) || 0,
})

export const deliveredOf = (work: Known<Deliveries>): Work => ({
  quantity: accSub(work.handDeliveredQuantity, work.reworkQuantity),
  amount: accSub(work.handDeliveryAmount, work.reworkAmount),
})

export function undeliveredOf(work: Known<WorkInHand>): Work {
  const delivered = deliveredOf(work)
  return {
    quantity: accSub(work.cutNum, delivered.quantity),
    amount: accSub(work.cutNumAmount, delivered.amount),
  }
}

const usualRate = 50

/** How much of what a factory is paid counts as its output, in percent. */
export const outputRate = (rate: Quantity) => Number(rate) || usualRate

export const outputOf = (amount: Quantity, rate: Quantity) => accDiv(Mul(amount, rate), 100)

/** With the output in place of the pay. */
export const inOutput = ({ quantity, amount }: Work, rate: Quantity): Work => ({
  quantity,
  amount: outputOf(amount, rate),
})

export function undeliveredByClass(cut: readonly ClassWork[], delivered: readonly ClassDeliveries[]): ClassWork[] {
  const ids = [...new Set([...cut, ...delivered].map(({ classId }) => classId))]
  return ids.map((classId) => {
    const own = cut.find((each) => each.classId === classId)
    const back = delivered.find((each) => each.classId === classId)
    return { classId, ...undeliveredOf({ cutNum: own?.quantity, cutNumAmount: own?.amount, ...back }) }
  })
}

/** A class with what is in hand of it and of the classes below it. */
export interface ClassSum {
  id: number
  name: string
  sum: number
  child: ClassSum[]
}

/** The classes that have some. */
export const classSums = (
  classes: readonly StyleClass[] | null,
  work: readonly ClassWork[],
  count: keyof Work,
): ClassSum[] =>
  (classes ?? [])
    .map(({ id, name, child }) => {
      const below = classSums(child, work, count)
      const own = work.find(({ classId }) => isSameCode(classId, id))
      return { id, name, sum: child?.length ? sumBy(below, 'sum') : (own?.[count] ?? 0), child: below }
    })
    .filter(({ sum }) => sum)

const sumOf = (work: readonly Work[]): Work => ({ quantity: sumBy(work, 'quantity'), amount: sumBy(work, 'amount') })

/** The output of the styles in hand, by their classes. */
export function groupsOf(styles: readonly StyleInHand[], rate: Quantity) {
  const classes = new Map<number, StyleInHand[]>(styles.map(({ classId }) => [classId, []]))
  styles.forEach((style) => classes.get(style.classId)!.push(style))
  return [...classes].map(([classId, own]) => ({
    classId,
    hand: inOutput(sumOf(own.map(allInHand)), rate),
    undelivered: inOutput(sumOf(own.map(undeliveredOf)), rate),
  }))
}

/** Those of some classes, joined by ",", or all; whose number contains a text. */
export const stylesFound = (styles: readonly StyleInHand[], num: string, classIds: string) =>
  styles.filter(({ categoryNum, classId }) => categoryNum.includes(num) && isAmong(classIds, classId))
