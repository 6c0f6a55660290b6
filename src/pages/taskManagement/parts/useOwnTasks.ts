// What somebody can do with the tasks that he was given.
import { ref } from 'vue'
import { completeAdd, taskCancelFinish, taskProgressList } from '@/api/office/taskApi'
import { rowActions } from '@/components/actions/actions'
import type { PagedList } from '@/components/lists/usePagedList'
import { canFinish, taskStatus, type Task } from '@/domain/office/task'
import type { TaskReport } from '@/domain/office/taskReport'
import { toastSuccess } from '@/utils/messages'

/** `settled` hears when the state of one has changed. */
export function useOwnTasks(list: PagedList<Task>, settled: () => unknown) {
  /** The task that is being reported on, with what has been told of it. */
  const reported = ref<{ task: Task; reports: TaskReport[] }>()

  const says = (text: string) => () => {
    settled()
    toastSuccess(text)
  }

  const actionsOf = rowActions<Task>(list, [
    {
      text: '汇报进度',
      opens: async ([task]) => {
        reported.value = { task, reports: (await taskProgressList({ taskId: task.id })) ?? [] }
      },
    },
    {
      text: '完成',
      right: 'taskFinish',
      fits: canFinish,
      due: true,
      calls: ([{ id }]) => completeAdd({ ids: id }),
      says: says('任务完成'),
    },
    {
      text: '取消完成',
      undoes: 'takesBack',
      right: 'taskCancelFinish',
      fits: ({ finishStatus }) => Number(finishStatus) === taskStatus.finished,
      calls: ([{ id }]) => taskCancelFinish({ ids: id }),
      says: says('任务已取消'),
    },
  ])

  return { actionsOf, reported }
}
