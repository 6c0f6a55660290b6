// New tasks leave for their receivers.
import { taskAdd } from '@/api/office/taskApi'
import type { NewTask } from '@/domain/office/task'
import { store } from '@/store'
import { madeTogether } from '@/utils/sending/madeTogether'
import { sendOnce } from '@/utils/sending/sendOnce'
import { readTasks } from './readTasks'

const given = () => readTasks({ userId: `${store.user!.userId}`, currentPage: 1, pageSize: 1000 })

/** All of them are given, or none. */
export function giveTasks(planned: NewTask[]) {
  const sent = { jsonStr: JSON.stringify(planned) }
  return sendOnce(taskAdd, sent, madeTogether('jsonStr', given))
}
