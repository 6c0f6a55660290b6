// What people tell of their work on a task: as it is kept, and as it is typed.
import { isSameCode, listIn, type Code } from '../options'
import { uploadsOf, uploadsText, type Upload } from '../uploads'
import type { Task } from './task'

export interface TaskReport {
  id: number
  taskId: number
  title: string
  content: string
  /** Files as JSON. */
  atach: string
  /** Who told it, where the server says so: several people can share a task. */
  userId?: number
  username?: string
  createTime?: string
}

export interface ReportEntry {
  /** The stored report's id; of a new one, what tells it apart. */
  key: string
  title: string
  content: string
  files: Upload[]
  /** Files that are still to be uploaded, for its draft. */
  waiting?: string[]
}

/** Of a task that several people share, everybody changes only what he has surely told himself. */
export const isToldBy =
  (userId: Code, { exeUser }: Pick<Task, 'exeUser'>) =>
  (report: Pick<TaskReport, 'userId'>) =>
    report.userId ? isSameCode(report.userId, userId) : listIn(exeUser).length === 1

const isNew = ({ key }: ReportEntry) => key.startsWith('new')

/** Another one below those that are there. */
export function newEntry(entries: readonly ReportEntry[] = []): ReportEntry {
  const last = entries.findLast(isNew)?.key ?? 'new 0'
  return { key: `new ${Number(last.slice(4)) + 1}`, title: '', content: '', files: [] }
}

export const entryOf = ({ id, title, content, atach }: TaskReport): ReportEntry => ({
  key: String(id),
  title,
  content,
  files: uploadsOf(atach),
})

export const faultInEntries = (entries: readonly ReportEntry[]) => {
  if (entries.some(({ title }) => !title?.trim())) return '请填写汇报项'
  if (entries.some(({ content }) => !content?.trim())) return '请填写汇报详情'
}

/** What has to be sent: new reports, and stored ones that say something else now. */
export function changedReports(taskId: number, entries: readonly ReportEntry[], stored: readonly TaskReport[]) {
  const fieldsOf = ({ title, content, files }: ReportEntry) => ({
    taskId,
    title,
    content,
    atach: uploadsText(files, 'id', 'path', 'name'),
  })
  const isChanged = (entry: ReportEntry) => {
    const known = stored.find(({ id }) => isSameCode(id, entry.key))
    return !known || JSON.stringify(fieldsOf(entryOf(known))) !== JSON.stringify(fieldsOf(entry))
  }
  return {
    added: entries.filter(isNew).map(fieldsOf),
    changed: entries
      .filter((entry) => !isNew(entry) && isChanged(entry))
      .map((entry) => ({ id: Number(entry.key), ...fieldsOf(entry) })),
  }
}
