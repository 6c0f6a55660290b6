// How the steps of a style are divided among factories, and what each of them gets for its part.
import { priceOfColour, type StepPrices } from '../../styles/prices/factoryPrices'
import type { ShownRates, StyleStep } from '../../styles/steps'
import { stages, stepTypes } from '../order'
import type { SampleSku } from '../preProductionSample'
import { fixedWays, type PutOutHead } from './puttingOutForm'

export type PutOutStep = Pick<StyleStep, 'id' | 'name' | 'type'>

const { cutting, workshop, tail } = stepTypes
export const dividedTypes: number[] = [cutting, workshop, tail]

/** What one tap chooses. */
export const stepSets = [
  { name: '裁床', types: [cutting] },
  { name: '车间+尾部', types: [workshop, tail] },
  { name: '全部工序', types: dividedTypes },
]

/** Prices are agreed for whole stages: by each factory, or else as the style has them. */
const wholeStages = {
  allSelect: { types: dividedTypes, agreed: 'commonPrice', usual: 'wages' },
  allBedCar: { types: [cutting, workshop], agreed: 'bedCarPrice', usual: 'bedCarWages' },
  allCarTail: { types: [workshop, tail], agreed: 'carTailPrice', usual: 'carTailWages' },
  onlyBedAll: { types: [cutting], agreed: 'bedPrice', usual: 'bedWages' },
  onlyCarAll: { types: [workshop], agreed: 'carPrice', usual: 'carWages' },
} as const

type Whole = keyof typeof wholeStages
const wholes = Object.keys(wholeStages) as Whole[]

/** What one factory does. */
export interface Share {
  key: number
  factoryId: number | ''
  steps: PutOutStep[]
  /** The stages that it does from the first step to the last. */
  whole?: Whole
  /** By colour; and what was agreed when that was read last. */
  prices: Record<string, number | string>
  agreed: Share['prices']
  memo: string
  samples: SampleSku[]
}

const typesIn = (steps: PutOutStep[]) => dividedTypes.filter((type) => steps.some((step) => step.type === type))

export const stepsIn = (steps: PutOutStep[], types: readonly number[]) =>
  types.flatMap((type) => steps.filter((step) => step.type === type))

export const isTaken = (shares: Share[], { id }: PutOutStep) =>
  shares.some(({ steps }) => steps.some((step) => step.id === id))

/** A stage counts as whole even when some of its steps were given away before. */
function wholeOf(given: PutOutStep[], steps: PutOutStep[], chosen: number[]) {
  if (given.length === steps.length) return 'allSelect'
  const types = typesIn(given)
  const isWhole = stepsIn(steps, types).every(({ id }) => chosen.includes(id))
  return isWhole ? wholes.slice(1).find((name) => wholeStages[name].types.join() === types.join()) : undefined
}

/** The chosen steps that nobody has yet, for one factory; nothing when there are none. */
export function newShare(steps: PutOutStep[], chosen: number[], shares: Share[]): Share | undefined {
  const given = steps.filter((step) => chosen.includes(step.id) && !isTaken(shares, step))
  if (!given.length) return
  return {
    key: Math.max(0, ...shares.map(({ key }) => key)) + 1,
    factoryId: '',
    steps: stepsIn(given, dividedTypes),
    whole: wholeOf(given, steps, chosen),
    prices: {},
    agreed: {},
    memo: '',
    samples: [],
  }
}

export const isCuttingOnly = ({ whole, steps }: Share) => !!whole && steps.every(({ type }) => type === cutting)

/** Of those that somebody gets. */
export const firstStage = (shares: Share[]) =>
  stages.find((stage) => shares.some(({ steps }) => steps.some(({ type }) => type === stage)))
export const hasCutting = (shares: Share[]) => firstStage(shares) === cutting

export const stepNames = ({ steps }: Share) => steps.map(({ name }) => name).join()

/** Who has to see to the material. */
export const needsMaterial = (share: Share) => stepNames(share) !== '裁床'

export type UsualRates = Partial<Pick<ShownRates, (typeof wholeStages)[Whole]['usual']>>

/** Single steps have no price until somebody types it. */
export function pricesOfShare(
  { whole }: Pick<Share, 'whole'>,
  colours: string[],
  agreed: StepPrices[] | undefined,
  usual: UsualRates,
): Share['prices'] {
  const priceOf = (color: string) => {
    if (!whole) return 0
    const names = wholeStages[whole]
    return (agreed?.length ? priceOfColour(agreed, color)?.[names.agreed] : usual[names.usual]) ?? ''
  }
  return Object.fromEntries(colours.map((color) => [color, priceOf(color)]))
}

/** One factory's part in a division that a merchandiser uses again and again. */
export interface SavedShare extends Partial<Record<Whole, boolean>> {
  tenantId: number
  selfMerchandiser?: number | ''
  orderNotify?: SavedNotice
  step?: Pick<PutOutStep, 'name' | 'type'>[]
}

interface SavedNotice {
  toUserId: (number | string)[]
  notifyWay: (number | string)[]
  shortLetter: boolean
  QQmsg: boolean
  DDmsg: boolean
  QQ: (number | string)[]
}

export function savedSteps(saved: SavedShare, steps: PutOutStep[]) {
  const whole = wholes.find((name) => saved[name])
  if (whole) return stepsIn(steps, wholeStages[whole].types)
  const isNamed = ({ name, type }: PutOutStep) =>
    saved.step?.some((each) => each.name === name && Number(each.type) === type)
  return steps.filter(isNamed)
}

/** Its text isn't taken over: it names the order that it was saved with. */
export const savedNotice = (
  { toUserId, notifyWay, shortLetter, QQmsg, DDmsg, QQ }: SavedNotice,
  { content1 }: PutOutHead['notice'],
): PutOutHead['notice'] => ({
  toUserId: [toUserId].flat().join(),
  notifyWay: [
    ...new Set([
      ...fixedWays,
      ...notifyWay.map(String),
      ...(shortLetter ? ['3'] : []),
      ...(QQmsg ? ['5'] : []),
      ...(DDmsg ? ['6'] : []),
    ]),
  ],
  dingDingGroupRobotIds: QQ ?? [],
  content1,
})
