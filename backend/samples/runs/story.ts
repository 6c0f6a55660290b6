// How samples have been made before the demonstration starts.
import { runNodes, type RunNode } from '@/domain/samples/runs/run'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { styles } from '../../styles/styles'
import { daysAgo } from '../../time'
import { giveRun, signRuns, startRun, submitRun } from './moves'
import { examineRun, returnRun } from './reviews'
import { garmentOf, scoredItems, type KeptRun } from './runs'

const { administrator, worker, patternMaker, designer } = memberIds
const { design, pattern, sewing, firstReview, finalReview } = runNodes

/** What happens to a run, and how many days ago. */
type Step = readonly [days: number, act: (run: KeptRun) => void]

/**
 * Builds a step without doing anything yet; tell runs it later. The node is the one the run goes
 * to, and by is who sends it there.
 */
const submit = (days: number, node: RunNode, by = designer): Step => [days, (run) => submitRun(run, node, acting(by))]
const giveToPatternMaker = (days: number): Step => [
  days,
  (run) => {
    // Signing and giving make one step, so both fall on the same day.
    signRuns([run])
    giveRun(run, 'patternMaker', patternMaker)
  },
]
const giveToSewer = (days: number): Step => [days, (run) => giveRun(run, 'sewer', worker)]
const sendBack = (days: number, node: RunNode, problem: string): Step => [
  days,
  (run) => {
    // The item is found by its exact name, which must stand in scoredItems; its score comes along,
    // as -3 for '车线不直'.
    const { id, score } = scoredItems.find(({ name }) => name === problem)!
    returnRun(run, node, [{ itemId: String(id), score }], acting(administrator))
  },
]

/**
 * The style must already be entered, as it is looked up by its number.
 */
function tell([num, color, size]: [num: string, color: string, size: string], started: number, ...steps: Step[]) {
  const { id: categoryId } = styles.find(({ categoryNum }) => categoryNum === num)!
  // Set inside the callback of daysAgo, which therefore has to run it at once, before the steps
  // use the run.
  let run: KeptRun
  daysAgo(started, () => (run = startRun({ categoryId, color, size, progressNode: design })))
  // Steps run in the order given and are not sorted, so their days have to go down towards 0.
  for (const [days, act] of steps) daysAgo(days, () => act(run))
  return run!
}

/** Up to the first review, each trade in its time. */
const sewn = (until: number) => [
  submit(until + 5, pattern),
  giveToPatternMaker(until + 5),
  submit(until + 3, sewing, patternMaker),
  giveToSewer(until + 2),
  submit(until, firstReview, worker),
]

/**
 * With until 34 the run starts 46 days ago, reaches the first review 38 days ago and the final one
 * 35 days ago, and passes 34 days ago. Steps in returned must fit between 38 and 35. The garment
 * is looked up only after examineRun.
 */
const examined = (num: string, color: string, until: number, ...returned: Step[]) =>
  garmentOf(
    tell(
      [num, color, 'M'],
      until + 12,
      ...sewn(until + 4),
      ...returned,
      submit(until + 1, finalReview, administrator),
      [until, (run) => examineRun(run, acting(administrator))],
    ),
  )!

/** The samples by which the company's styles are made. */
export const mainSamples = () =>
  [
    examined('JY2031-C', '米白', 34, sendBack(37, sewing, '车线不直'), submit(36, firstReview, worker)),
    examined('JY2044-Q', '卡其', 27, sendBack(30, pattern, '纸样尺寸不准'), submit(29, firstReview, patternMaker)),
    examined('JY2058-Q', '深蓝', 20),
  ] as const

/**
 * None of these runs is examined, so they stay open, each stopping at another point.
 */
export function runsUnderWay() {
  // Sent back by the first review, it lies with the sewer again.
  tell(['JY2065-Q', '深蓝', 'M'], 12, ...sewn(7), sendBack(6, sewing, '车线不直'))
  // Waits for the first review since yesterday.
  tell(['JY2065-Q', '深蓝', 'L'], 10, ...sewn(1))
  // Has reached sewing, but no sewer has been given it.
  tell(['JY2065-Q', '深蓝', 'S'], 6, submit(5, pattern), giveToPatternMaker(5), submit(2, sewing, patternMaker))
  // Goes through all trades and waits for the final review since today.
  tell(
    ['JY2063-C', '雾霾蓝', 'M'],
    5,
    submit(5, pattern),
    giveToPatternMaker(4),
    submit(3, sewing, patternMaker),
    giveToSewer(3),
    submit(1, firstReview, worker),
    submit(0, finalReview, administrator),
  )
  // Lies with the pattern maker, who has not handed it on.
  tell(['JY2063-C', '燕麦色', 'S'], 4, submit(3, pattern), giveToPatternMaker(1))
  // Has reached the pattern node, where nobody has been given it.
  tell(['JY2063-C', '雾霾蓝', 'S'], 3, submit(1, pattern))
  // No steps: it is still at the design node where it started.
  tell(['JY2063-C', '燕麦色', 'M'], 1)
}
