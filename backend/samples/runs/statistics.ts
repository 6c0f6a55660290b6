// What people have done for the making of samples, and for how many points.
import dayjs, { type Dayjs } from 'dayjs'
import * as api from '@/api/styles/styleMaterialApi'
import { sumBy } from '@/domain/arithmetic'
import type { Period, ScoreDetail, WorkFigures } from '@/domain/samples/runs/workStatistics'
import type { Caller } from '../../people/sessions'
import { colleagueOf } from '../../people/users'
import { pageOf } from '../../records'
import { answer, byRecord, demand } from '../../server'
import { styleClasses } from '../../styles/styleClasses'
import { styles } from '../../styles/styles'
import { day, isWithin } from '../../time'
import { isReviewed, runs, scores, works, type KeptRun, type RunScore } from './runs'

/** Everybody sees his own figures; several ids are joined by ",". */
export function peopleIn(userId: string | undefined, caller: Caller) {
  const own = caller.member!.id
  // Without an id the caller stands alone; otherwise each id, split at the commas, is resolved by
  // colleagueOf for this caller.
  const people = userId ? userId.split(',').map((id) => colleagueOf(id, caller).id) : [own]
  // The right is asked for as soon as one id is not the caller's own, so naming himself needs
  // none.
  if (people.some((id) => id !== own)) demand(caller, 'sampleStatistics', 'sampleProgress', 'madeVersion')
  return people
}

/**
 * Counts distinct styles: three runs of one style give 1 here and 3 in runsIn.
 */
export const stylesIn = (found: { runId: number }[]) =>
  new Set(found.map(({ runId }) => runs.get(runId).categoryId)).size
export const runsIn = (found: { runId: number }[]) => new Set(found.map(({ runId }) => runId)).size

/** What somebody has done for a run in some days: finished his part of it, or got points. */
interface Share {
  run: KeptRun
  userId: number
  /**
   * The latest moment in the asked days at which he finished a part or got points.
   */
  time: string
  scores: RunScore[]
}

/**
 * The second day is the one after the last that counts: monthOf gives the first of May and the
 * first of June for May.
 */
type Days = readonly [first: string, next: string]

/** The newest first. */
function sharesOf(people: number[], [first, next]: Days) {
  // One share per run and person. Somebody who finished two works of a run and got a score for it
  // has one entry, not three.
  const shares = new Map<string, Share>()
  const add = (runId: number, userId: number, time: string, score?: RunScore) => {
    const key = `${runId} ${userId}`
    const share = shares.get(key) ?? { run: runs.get(runId), userId, time, scores: [] }
    // Times are compared as text, so they must be written in one format that sorts by time.
    if (time > share.time) share.time = time
    if (score) share.scores.push(score)
    shares.set(key, share)
  }
  // A work without a person becomes 0 and one without an end becomes '', which !!time drops before
  // isWithin sees it.
  const isAsked = (userId = 0, time = '') => people.includes(userId) && !!time && isWithin(time, first, next)
  for (const { runId, userId, endTime } of works.all()) if (isAsked(userId, endTime)) add(runId, userId!, endTime!)
  // A score counts by its own createTime, so a share can come from points alone, though the work
  // ended outside these days.
  for (const score of scores.all())
    if (isAsked(score.userId, score.createTime)) add(score.runId, score.userId, score.createTime, score)
  return [...shares.values()].sort((one, other) => other.time.localeCompare(one.time))
}

/**
 * Points add up over all shares, but runs and styles count once: two people with 3 and 2 points
 * for the same run give 5 points and 1 sample.
 */
const figuresOf = (shares: Share[]): WorkFigures => {
  const found = shares.map(({ run }) => ({ runId: run.id }))
  return {
    scores: sumBy(shares, (share) => sumBy(share.scores, 'score')),
    categoryNum: stylesIn(found),
    sampleNum: runsIn(found),
  }
}

const days = (first: Dayjs, next: Dayjs): Days => [first.format('YYYY-MM-DD'), next.format('YYYY-MM-DD')]

function monthOf(ago: number) {
  // Going to the first of the month before subtracting keeps the 31st from landing on a shorter
  // month's last day.
  const first = dayjs().startOf('month').subtract(ago, 'month')
  return days(first, first.add(1, 'month'))
}

function weekOf(ago: number) {
  // day() is 0 on Sunday, so the remainder is the days since Monday: Wednesday gives (3 + 6) % 7 =
  // 2, Sunday 6. Each week of ago adds 7.
  const monday = dayjs().subtract(((dayjs().day() + 6) % 7) + 7 * ago, 'day')
  return days(monday, monday.add(7, 'day'))
}

answer(
  api.personalWorkStatByDate,
  ({ userId }, caller) => {
    const people = peopleIn(userId, caller)
    const [firstOfLast] = monthOf(1)
    // The same term runs up to today's day of last month. On 31 March, subtracting a month stops
    // at the end of February, and the added day makes 1 March the bound.
    const asked: [Period, Days][] = [
      ['thieWeek', weekOf(0)],
      ['lastWeek', weekOf(1)],
      ['thisMonth', monthOf(0)],
      ['lastMonth', monthOf(1)],
      ['lastMonthSameTerm', [firstOfLast, dayjs().subtract(1, 'month').add(1, 'day').format('YYYY-MM-DD')]],
    ]
    return asked.map(([period, within]) => ({ [period]: figuresOf(sharesOf(people, within)) }))
  },
  byRecord,
)

/**
 * A run belongs to the last class its style lists, which must have at least one.
 */
const classOf = ({ categoryId }: KeptRun) => styles.get(categoryId).classes.at(-1)!

answer(
  api.categoryClassStatList,
  ({ userId, month, examineStatus }, caller) => {
    // An empty examineStatus keeps everything, '2' the reviewed runs, and another value those not
    // reviewed yet. The month is a number of months back, 0 being this one.
    const found = sharesOf(peopleIn(userId, caller), monthOf(Number(month))).filter(
      ({ run }) => !examineStatus || isReviewed(run) === (examineStatus === '2'),
    )
    const classes = [...new Set(found.map(({ run }) => classOf(run)))]
    return classes
      .map((classId) => ({ classId, ...figuresOf(found.filter(({ run }) => classOf(run) === classId)) }))
      .sort((one, other) => other.scores - one.scores)
  },
  byRecord,
)

interface Asked {
  userId?: string
  startTime?: string
  endTime?: string
  classId?: string
  dateType?: string
}

/**
 * Functions, so that the days are worked out at each request and do not stay those of the start of
 * the server.
 */
const presets: Record<string, () => Days> = {
  0: () => [day(), day(1)],
  1: () => [day(-1), day()],
  2: () => weekOf(0),
  3: () => monthOf(0),
  4: () => [day(-2), day(1)],
  5: () => [day(-29), day(1)],
}

/**
 * A dateType outside the presets, or none, falls back to the days sent. The class filter matches
 * wherever the class stands in the style's list, unlike classOf, which takes the last.
 */
const sharesFor = ({ userId, startTime = '', endTime = '', classId, dateType }: Asked, caller: Caller) =>
  sharesOf(peopleIn(userId, caller), presets[dateType ?? '']?.() ?? [startTime, endTime]).filter(
    ({ run }) => !classId || styles.get(run.categoryId).classes.includes(Number(classId)),
  )

answer(api.personalScoreDetailStat, (sent: Asked, caller) => figuresOf(sharesFor(sent, caller)), byRecord)

/**
 * Points with an itemId come from returns, those without from the final review. Items of 2 and -5
 * give addScore 2 and minusScore -5, which stays negative.
 */
const detailOf = ({ run, time, scores: given }: Share): ScoreDetail => {
  const returns = given.filter(({ itemId }) => itemId)
  return {
    className: styleClasses.get(classOf(run)).name,
    sample: `${styles.get(run.categoryId).categoryNum} ${run.color} ${run.size}`,
    createTime: time,
    base: sumBy(
      given.filter(({ itemId }) => !itemId),
      'score',
    ),
    addScore: sumBy(
      returns.filter(({ score }) => score > 0),
      'score',
    ),
    minusScore: sumBy(
      returns.filter(({ score }) => score < 0),
      'score',
    ),
  }
}

// The page is cut before detailOf, so only its own shares are turned into rows.
answer(api.personalScoreDetailList, (sent, caller) => pageOf(sharesFor(sent, caller), sent).map(detailOf), byRecord)
