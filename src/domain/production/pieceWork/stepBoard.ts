// A hand-over on the step board: its bundles or SKUs at one production step, and which of them are ticked.
import { sumBy } from '../../arithmetic'
import type { HandoverFlow } from '../handover'
import { isStepFinished, type AssignedWork, type GoodsInWork } from './stepProgress'

/** What a colour or size amounts to. */
interface Share {
  name: string
  pieces: number
  bundles: number
}

const sharesOf = (names: readonly string[], member: 'color' | 'size', rows: readonly GoodsInWork[]) =>
  names.map((name): Share => {
    const own = rows.filter((row) => row[member] === name)
    return { name, pieces: sumBy(own, 'takeNum'), bundles: own.length }
  })

const toggled = (names: string[], name: string) =>
  names.includes(name) ? names.filter((each) => each !== name) : [...names, name]

export class HandoverCard {
  /** The rows that have the chosen step. */
  rows: GoodsInWork[]
  ticked = new Set<number>()
  readonly colors: Share[]
  private allSizes: Share[]
  chosenColors: string[] = []
  chosenSizes: string[] = []
  /** What the chosen colours and sizes have found. */
  private found = new Set<number>()

  constructor(
    readonly flow: HandoverFlow,
    private all: GoodsInWork[],
    /** The place of the chosen step. */
    public current = 0,
  ) {
    this.rows = this.rowsOfStep()
    const colors = [...new Set(this.rows.map(({ color }) => color))]
    const sizes = [...new Set(this.rows.map(({ size }) => size))]
    this.colors = sharesOf(colors, 'color', this.rows)
    this.allSizes = sharesOf(sizes, 'size', this.rows)
    this.rows.sort(
      (one, other) =>
        colors.indexOf(one.color) - colors.indexOf(other.color) || sizes.indexOf(one.size) - sizes.indexOf(other.size),
    )
  }

  get steps() {
    return this.all[0]?.step.map(({ name }) => name) ?? []
  }

  get step() {
    return this.steps[this.current]
  }

  /** Every step has its worker. */
  get isGivenOut() {
    return this.all.every(({ step }) => step.every(({ registerUser }) => registerUser.length))
  }

  /** Every step is through. */
  get isDone() {
    return this.all.every(({ step }) => step.every(isStepFinished))
  }

  private rowsOfStep() {
    return this.all.filter((row) => row.step.some(({ name }) => name === this.step))
  }

  chooseStep(place: number) {
    this.current = place
    this.rows = this.rowsOfStep()
    this.tick(({ id }) => this.ticked.has(id))
  }

  /** Who works on the chosen step of a row. */
  worksOn(row: GoodsInWork): AssignedWork[] {
    return row.step.find(({ name }) => name === this.step)?.registerUser ?? []
  }

  /** A step before the chosen one that nobody has yet. */
  missingBefore({ step }: GoodsInWork) {
    const place = step.findIndex(({ name }) => name === this.step)
    return step.slice(0, place).find(({ registerUser }) => !registerUser.length)?.name
  }

  /** The chosen step as the stage knows it. */
  stepOf(stage: number) {
    return this.all
      .flatMap(({ step }) => step)
      .findLast(({ name, type }) => name === this.step && Number(type) === stage)
  }

  get tickedRows() {
    return this.foundRows.filter(({ id }) => this.ticked.has(id))
  }

  tick(isMeant: (row: GoodsInWork) => boolean) {
    this.ticked = new Set(this.rows.filter(isMeant).map(({ id }) => id))
  }

  get foundRows() {
    return this.found.size ? this.rows.filter(({ id }) => this.found.has(id)) : this.rows
  }

  /** While something is chosen, a size counts in the chosen colours only. */
  get sizes() {
    if (!this.found.size) return this.allSizes
    const rows = this.rows.filter((row) => isIn(this.chosenColors, row.color))
    const names = this.allSizes.map(({ name }) => name)
    return sharesOf(names, 'size', rows)
  }

  choose({ color, size }: { color?: string; size?: string }) {
    if (color !== undefined) this.chosenColors = toggled(this.chosenColors, color)
    if (size !== undefined) this.chosenSizes = toggled(this.chosenSizes, size)
    const { chosenColors, chosenSizes } = this
    const isChosen = chosenColors.length > 0 || chosenSizes.length > 0
    this.tick((row) => isChosen && isIn(chosenColors, row.color) && isIn(chosenSizes, row.size))
    this.found = this.ticked
  }

  chooseNothing() {
    this.chosenColors = []
    this.chosenSizes = []
    this.choose({})
  }
}

/** Nothing chosen leaves everything in. */
const isIn = (chosen: readonly string[], name: string) => !chosen.length || chosen.includes(name)
