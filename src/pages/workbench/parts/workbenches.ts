// Where a worker works on SKUs: at the tail, in finishing, in inspection.
import type { Paging } from '@/api/action'
import { productionDeliveryEndList, qualityList, tailTaskList } from '@/api/production/productionTaskApi'
import type { PermissionCode } from '@/config/functions'
import type { DeliveredTask, DeliveredTaskQuery } from '@/domain/deliveries/tasks'
import { stepTypes } from '@/domain/production/order'
import { anyWorkbenchTask, type WorkbenchFilter, type WorkbenchTask } from '@/domain/production/pieceWork/workerTasks'

export type WorkbenchType = (typeof stepTypes)['tail' | 'finishing' | 'inspection']

/** Delivered pieces tell more than those at the tail. By its `id` a list knows the task again, with what was typed there. */
export type Task = WorkbenchTask & Partial<DeliveredTask> & { id: number }

export const asTasks = ({ data, total }: { data: Omit<Task, 'id'>[] | null; total: number }) => ({
  data: (data || []).map((task): Task => ({ ...task, id: task.feiStepId })),
  total,
})

export interface TaskRights {
  receive: PermissionCode
  register: PermissionCode
  finish: PermissionCode
}

export const anyTask = { ...anyWorkbenchTask, deliveryNum: '', qualityNum: '', userIds: '' }

type Query = DeliveredTaskQuery & WorkbenchFilter & Paging

/** The tail's list names the registered pieces in its own way. */
async function tailTasks(query: Query) {
  const { data, total } = await tailTaskList(query)
  const tasks = (data || []).map(({ quantity, inferiorQuantity, reworkQuantity, ...task }) => ({
    ...task,
    registerQuantity: quantity,
    registerInferiorQuantity: inferiorQuantity,
    registerReworkQuantity: reworkQuantity,
  }))
  return asTasks({ data: tasks, total })
}

const rights = (receive: PermissionCode, register: PermissionCode): TaskRights => ({
  receive,
  register,
  finish: register,
})

export const workbenches: Record<
  WorkbenchType,
  { load: (query: Query) => Promise<{ data: Task[]; total: number }>; rights: TaskRights }
> = {
  [stepTypes.tail]: { load: tailTasks, rights: rights('tailFeiStepReceive', 'tailFeiStepRegister') },
  [stepTypes.finishing]: {
    load: async (query) => asTasks(await productionDeliveryEndList(query)),
    rights: rights('qualityTailReceive', 'qualityTailRegister'),
  },
  [stepTypes.inspection]: {
    load: async (query) => asTasks(await qualityList(query)),
    rights: rights('qualityInspectionReceive', 'qualityInspectionRegister'),
  },
}
