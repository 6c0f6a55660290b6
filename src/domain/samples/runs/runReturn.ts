// A run goes back to an earlier node, with points for what was good or bad about it.
import { sumBy } from '../../arithmetic'
import { isSignedAmount } from '../../numberRules'
import { isSameCode } from '../../options'

export interface ScoredItem {
  id: number
  name: string
  score: number
  /** One of `scoredTrades`; any other code is the sewer's. */
  type: number
}

export const scoredTrades = { designer: 0, patternMaker: 2, sewer: 4 } as const

const trades = [
  { name: '设计师', has: ({ type }: ScoredItem) => isSameCode(type, scoredTrades.designer) },
  { name: '纸样师', has: ({ type }: ScoredItem) => isSameCode(type, scoredTrades.patternMaker) },
  {
    name: '车版师',
    has: ({ type }: ScoredItem) =>
      !isSameCode(type, scoredTrades.designer) && !isSameCode(type, scoredTrades.patternMaker),
  },
]

const isPlus = ({ score }: Pick<ScoredItem, 'score'>) => Number(score) > 0

/** As the tree wants them: who gets the points, and whether they are taken off. */
export const scoredGroups = (items: readonly ScoredItem[]) =>
  trades
    .flatMap(({ name, has }) => [
      { label: `${name}加项`, items: items.filter((item) => has(item) && isPlus(item)) },
      { label: `${name}减项`, items: items.filter((item) => has(item) && !isPlus(item)) },
    ])
    .map(({ label, items }, place) => ({
      value: String(-1 - place),
      label,
      notOptional: true,
      children: items.map(({ id, name, score }, index) => ({
        value: String(id),
        name,
        score,
        label: `${index + 1}、${name} ${score}分`,
      })),
    }))

/** An item stays what it was, whatever is typed. */
export function faultInScore(item: Pick<ScoredItem, 'score'>, typed: number | string) {
  if (!isSignedAmount(typed)) return isSignedAmount.message
  if (isPlus(item)) return Number(typed) < 0 ? '加项不能小于0' : undefined
  return Number(typed) > 0 ? '减项不能大于0' : undefined
}

export interface GivenScore {
  itemId: string
  score: number
}

const scoreSum = (scores: readonly Pick<GivenScore, 'score'>[]) => sumBy(scores, 'score')

/** Nobody gains by a return. */
export const faultInScores = (scores: readonly Pick<GivenScore, 'score'>[]) =>
  scoreSum(scores) > 0 ? `加减项总分(${scoreSum(scores)})不能大于0` : undefined
