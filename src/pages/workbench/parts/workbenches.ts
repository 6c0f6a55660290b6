// Where a worker works on SKUs: at the tail, in finishing, in inspection.
import type { Paging } from '@/api/action'
import { productionDeliveryEndList, qualityList, tailTaskList } from '@/api/production/productionTaskApi'
import type { PermissionCode } from '@/config/functions'
import type { DeliveredTask, DeliveredTaskQuery } from '@/domain/deliveries/tasks'
import { stepTypes } from '@/domain/production/order'
import { anyWorkbenchTask, type WorkbenchFilter, type WorkbenchTask } from '@/domain/production/pieceWork/workerTasks'

export type WorkbenchType = (typeof stepTypes)['tail' | 'finishing' | 'inspection']

/** Delivered pieces tell more than those at the tail. */
export type Task = WorkbenchTask & Partial<DeliveredTask>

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
  return { data: tasks, total }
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
    load: productionDeliveryEndList,
    rights: rights('qualityTailReceive', 'qualityTailRegister'),
  },
  [stepTypes.inspection]: {
    load: qualityList,
    rights: rights('qualityInspectionReceive', 'qualityInspectionRegister'),
  },
}
