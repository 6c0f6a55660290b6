import { findByIds } from '@/api/people/userApi'
import { courseOf, type CourseEntry } from '@/domain/approvals/process'
import { isSameCode, type Code } from '@/domain/options'

export interface Course {
  /** Who has reviewed it, and who has still to. */
  course: CourseEntry[]
  /** Who applies. */
  userId?: number
  finishUserId: number[]
}

/** Tells each row how far its process is; a row without one, or of which nothing could be learnt, has an empty course. */
export async function withCourses<Row extends object>(rows: Row[], processOf: (row: Row) => Code) {
  const ids = rows.map(processOf).filter(Boolean)
  const found = ids.length ? await findByIds({ ids: ids.join(',') }).catch(() => []) : []
  return rows.map((row): Row & Course => {
    const progress = found.find(({ refId }) => isSameCode(refId, processOf(row)))
    if (!progress?.examinedUser) return { ...row, course: [], finishUserId: [] }
    const finishUserId = progress.examinedUser.map(({ examineUserId }) => examineUserId)
    return { ...row, course: courseOf(progress), userId: progress.userId, finishUserId }
  })
}
