// What people have to do now for the making of samples, what of it is late, and whether they were in time before.
import dayjs from 'dayjs'
import * as api from '@/api/styles/styleMaterialApi'
import { isSameCode } from '@/domain/options'
import { runNodes, type RunNode } from '@/domain/samples/runs/run'
import { finishedCell, openCell, type TimeCells } from '@/domain/samples/runs/workStatistics'
import { members, nameOf } from '../../people/accounts'
import { codesHeldBy } from '../../people/roles'
import { answer, byRecord } from '../../server'
import { styles } from '../../styles/styles'
import { day } from '../../time'
import { isDropped, runs, sampleTypes, works, type RunWork } from './runs'
import { peopleIn, runsIn, stylesIn } from './statistics'
import { givingRights, reviewRights } from './waiting'

/**
 * The two tables of rights are merged and looked up by node, so one question covers nodes where
 * work is given out and nodes where it is reviewed.
 */
const mayTakeOn = (memberId: number, node: RunNode) =>
  codesHeldBy(members.get(memberId)).has({ ...givingRights, ...reviewRights }[node])

/**
 * Work of a dropped run keeps no end time, so the run has to be asked as well.
 */
const isOpen = ({ runId, endTime }: RunWork) => !endTime && !isDropped(runs.get(runId))

/**
 * Work with a person counts for him alone. Work without one counts for whoever among the people
 * may take it on, but once: if two of three people have the right, it is still one entry.
 */
const openWorks = (people: number[]) =>
  works.inOrder(
    (work) =>
      isOpen(work) && (work.userId ? people.includes(work.userId) : people.some((id) => mayTakeOn(id, work.node))),
  )

/** Days for each node. */
const allowed = { 0: 3, 2: 2, 4: 2, 6: 1, 8: 1 }
/**
 * Counts calendar days, as both times are cut to their date. Work at node 0 begun late on the 1st
 * has 3 days and is due on the 4th: on the 2nd the result is 2, on the 4th 0, on the 5th -1. Below
 * zero is late.
 */
const daysLeft = ({ node, startTime }: RunWork, at: string) =>
  dayjs(startTime.slice(0, 10))
    .add(allowed[node], 'day')
    .diff(dayjs(at.slice(0, 10)), 'day')

/**
 * Cells are numbered from 1 to count, and cellOf must give a number in that range, or the work
 * appears in none of them. Each cell holds two figures, from stylesIn and from runsIn.
 */
function cellsOf(found: RunWork[], count: number, cellOf: (work: RunWork) => number) {
  const cells: TimeCells = {}
  for (let cell = 1; cell <= count; cell++) {
    const those = found.filter((work) => cellOf(work) === cell)
    cells[`cell${cell}Category`] = stylesIn(those)
    cells[`cell${cell}Progress`] = runsIn(those)
  }
  return cells
}

answer(
  api.timeStatistics,
  ({ userId }, caller) => {
    // Which people are meant is settled by peopleIn from the id that was sent and the caller; the
    // same step opens each of the statistics here.
    const open = openWorks(peopleIn(userId, caller))
    const at = (node: RunNode) => open.filter((work) => work.node === node).length
    const { design, pattern, sewing, firstReview, finalReview } = runNodes
    return {
      design: at(design),
      strike: at(pattern),
      car: at(sewing),
      preExamine: at(firstReview),
      examine: at(finalReview),
    }
  },
  byRecord,
)

answer(
  api.timeStatisticsDetail,
  ({ userId, progressNode }, caller) => {
    const open = openWorks(peopleIn(userId, caller)).filter(({ node }) => isSameCode(node, progressNode))
    // Open work is measured against today, so it can move to another cell overnight without
    // anybody touching it.
    return cellsOf(open, 4, (work) => openCell(daysLeft(work, day())))
  },
  byRecord,
)

answer(
  api.timeStatisticsFinished,
  ({ userId, time }, caller) => {
    const people = peopleIn(userId, caller)
    // time is the beginning of a date: a year and month matches each day of that month. Work that
    // nobody was named for is left out, as undefined is in no list of people.
    const finished = works.all(({ userId: id, endTime }) => people.includes(id!) && !!endTime?.startsWith(time))
    // Finished work is measured at its own end, so its cell no longer changes as days go by.
    return cellsOf(finished, 6, (work) => finishedCell(daysLeft(work, work.endTime!)))
  },
  byRecord,
)

/** What he has in hand; what waits for several people is nobody's yet. */
answer(
  api.userCurrentWorkingSituation,
  (sent, caller) => {
    const people = peopleIn(sent.userId, caller)
    return works
      .inOrder((work) => isOpen(work) && people.includes(work.userId!))
      .map(({ runId, userId }) => {
        // The filter above has let through only work with a person, which is what allows the
        // assertion on userId further down.
        const { typeId, categoryId } = runs.get(runId)
        const { img, categoryNum } = styles.get(categoryId)
        return { typeId, type: sampleTypes.get(typeId).name, userName: nameOf(userId!), img, categoryNum }
      })
  },
  byRecord,
)
