// New tasks leave for their receivers.
import { taskAdd, taskDelete, taskUpdate } from '@/api/office/taskApi'
import type { NewTask, Task } from '@/domain/office/task'
import { uploadsText } from '@/domain/uploads'
import { store } from '@/store'
import { existence } from '@/utils/permission'
import { madeTogether } from '@/utils/sending/madeTogether'
import { onceOnly } from '@/utils/sending/sendOnce'
import { readTasks } from './readTasks'

const given = () => readTasks({ userId: `${store.user!.userId}`, currentPage: 1, pageSize: 1000 })
const addOnce = onceOnly(taskAdd, madeTogether('jsonStr', given))

/** All of them are given, or none. */
export function giveTasks(planned: NewTask[]) {
  const change = (found: object) => correct((found as { jsonStr: Task[] }).jsonStr, planned)
  const mayCorrect = existence('taskUpdate') && existence('taskDelete')
  const sent = { jsonStr: JSON.stringify(planned) }
  return addOnce(sent, mayCorrect ? change : undefined)
}

/** Everybody keeps his own, as it is planned by now. Who was added gets one, and who was taken out loses it. */
async function correct(given: Task[], planned: NewTask[]) {
  const left = [...given]
  const added: NewTask[] = []
  for (const task of planned) {
    const place = left.findIndex(({ exeUser }) => exeUser === task.exeUser)
    if (place < 0) added.push(task)
    else await taskUpdate({ ...fieldsOf(task), id: left.splice(place, 1)[0].id })
  }
  for (const { id } of left) await taskDelete({ id })
  if (added.length) await taskAdd({ jsonStr: JSON.stringify(added) })
}

const fieldsOf = ({ level, finishRule, atach, ...task }: NewTask) => ({
  ...task,
  level: Number(level),
  finishRule: Number(finishRule) as Task['finishRule'],
  atach: uploadsText(atach || [], 'id', 'path', 'name'),
})
