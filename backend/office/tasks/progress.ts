// People finish their tasks and tell how that goes.
import * as api from '@/api/office/taskApi'
import { canFinish } from '@/domain/office/task'
import type { TaskReport } from '@/domain/office/taskReport'
import { dueDay, taskType } from '@/domain/office/taskTiming'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer, byRecord } from '../../server'
import { day, now } from '../../time'
import { executorsOf, filesIn, finishedBy, reports, tasks, told } from './tasks'

/**
 * Finishing, cancelling and reporting go through this check. It returns the stored task, which
 * callers change in place.
 */
const ownTask = (id: string | number, { member }: Caller) => {
  const task = tasks.get(id)
  if (!executorsOf(task).includes(member!.id)) throw new Refusal('您不是该任务的执行人')
  return task
}

export function finish(id: string | number, caller: Caller) {
  const task = ownTask(id, caller)
  const userId = caller.member!.id
  // Finishing twice is no error: the task is passed over, so the rest of a list of ids still gets
  // its turn.
  if (finishedBy(task, userId)) return
  // A repeated task whose next due day lies ahead cannot be finished early.
  if (task.taskType === taskType.repeated && dueDay(task, day()) > day()) throw new Refusal('任务还没有开始')
  // The task is told for this person alone, so what other executors have done does not decide.
  if (!canFinish(told(task, [userId]))) throw new Refusal('任务已过期，不能完成')
  task.finishes.push({ userId, time: now() })
}

answer(api.completeAdd, ({ ids }, caller) => ids.split(',').forEach((id) => finish(id, caller)), 'taskFinish')

answer(
  api.taskCancelFinish,
  ({ ids }, caller) => {
    for (const id of ids.split(',')) {
      const task = ownTask(id, caller)
      const last = finishedBy(task, caller.member!.id)
      // Drops the caller's finish at that one time. If someone finished a repeated task twice, the
      // earlier finish stays, as do those of others. Without a last finish nothing is removed.
      task.finishes = task.finishes.filter(({ userId, time }) => userId !== caller.member!.id || time !== last)
    }
  },
  'taskCancelFinish',
)

answer(
  api.taskProgressList,
  ({ taskId }, caller) => {
    const task = tasks.get(taskId)
    const sees = caller.may('taskWholeList') || [task.userId, ...executorsOf(task)].includes(caller.member!.id)
    // Answers as if there were no such task, so the refusal does not reveal that it exists.
    if (!sees) throw new Refusal('数据不存在')
    return reports
      .inOrder((each) => each.taskId === task.id)
      .map((each) => ({ ...each, username: nameOf(each.userId) }))
  },
  byRecord,
)

/**
 * Picks out three fields, so an update cannot carry another author, task or time into the stored
 * report.
 */
function fieldsOf({ title, content, atach }: TaskReport) {
  if (!title?.trim()) throw new Refusal('请填写汇报项')
  if (!content?.trim()) throw new Refusal('请填写汇报详情')
  return { title, content, atach: filesIn(atach) }
}

/**
 * The task id comes from the task found and the author from the caller, not from what was sent.
 */
export const report = (sent: Omit<TaskReport, 'id'>, caller: Caller) =>
  reports.add({
    taskId: ownTask(sent.taskId, caller).id,
    ...fieldsOf(sent as TaskReport),
    userId: caller.member!.id,
    createTime: now(),
  })

/**
 * Having written the report is not enough: the caller must still be an executor of its task.
 */
function ownReport(id: string | number, caller: Caller) {
  const known = reports.get(id)
  ownTask(known.taskId, caller)
  if (known.userId !== caller.member!.id) throw new Refusal('只能修改自己的汇报')
  return known
}

answer(
  api.taskProgressAdd,
  ({ addStr }, caller) => {
    const sent: TaskReport[] = JSON.parse(addStr)
    sent.forEach((each) => report(each, caller))
  },
  byRecord,
)

answer(
  api.taskProgressUpdate,
  ({ updateStr }, caller) => {
    const sent: TaskReport[] = JSON.parse(updateStr)
    // ownReport comes first, so the right to the report is settled before its new text is checked.
    sent.forEach((each) => Object.assign(ownReport(each.id, caller), fieldsOf(each)))
  },
  byRecord,
)

// The report is looked up and checked first, and the id removed is that of the record found.
answer(api.taskProgressDelete, ({ id }, caller) => reports.remove(ownReport(id, caller).id), byRecord)
