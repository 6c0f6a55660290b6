import type { Paging } from '@/api/action'
import { taskMyselfList, wholeList } from '@/api/office/taskApi'
import type { TaskFilter } from '@/domain/office/task'
import { existence } from '@/utils/permission'

/** Everybody's, for whoever may see them. */
export const readTasks = (filter: TaskFilter & Paging) =>
  (existence('taskWholeList') ? wholeList : taskMyselfList)(filter)
