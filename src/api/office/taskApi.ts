/*
 * Binds the server paths for tasks, their progress, groups and position templates to callers that
 * screens can import. The fields go in as one object, a helper from ../action sends them, and the
 * second type argument describes what comes back, with null for writes that return no data. No
 * state is kept between calls.
 */
import type { Id } from '@/domain/id'
import type { Group, ListedGroup } from '@/domain/office/group'
import type { Task, TaskFilter, TaskTemplate } from '@/domain/office/task'
import type { TaskReport } from '@/domain/office/taskReport'
import type { TenantUsers, TenantUserSearch } from '@/domain/people/user'
import { get, type Paging, post, query } from '../action'

type Name = { id: number; name: string }

export const taskMyselfList = query<TaskFilter & Paging, Task[]>('task/myselfList', { isShowLoading: true })
export const wholeList = query<TaskFilter & Paging, Task[]>('task/wholeList', { isShowLoading: true })
/**
 * Partial makes each task field optional and the intersection makes id required again, so `{ id: 7
 * }` plus just the changed fields is a valid argument.
 */
export const taskUpdate = post<Partial<Task> & { id: Id }, null>('task/update')
export const taskProgressList = query<{ taskId: Id }, TaskReport[]>('taskProgress/list', { isShowLoading: true })
export const listByDate = query('task/listByDate', { isShowLoading: true })
export const selfList = get('task/selfList', { isShowLoading: true })
/**
 * Sends to task/finish, and taskCancelFinish is its reverse. Both name the task `ids`, where
 * taskDelete names it `id`.
 */
export const completeAdd = post<{ ids: Id }, null>('task/finish')
export const taskCancelFinish = post<{ ids: Id }, null>('task/cancelFinish')
export const taskList = get('task/list', { isShowLoading: true })
export const taskDelete = post<{ id: Id }, null>('task/delete')
export const taskProgressDelete = post<{ id: Id }, null>('taskProgress/delete', { isShowLoading: true })
/**
 * The whole change travels as one string, so the caller must serialize it first, and the compiler
 * can't check what is inside. taskProgressAdd works the same way under the key addStr.
 */
export const taskProgressUpdate = post<{ updateStr: string }, null>('taskProgress/update', { isShowLoading: true })
export const taskProgressAdd = post<{ addStr: string }, null>('taskProgress/add', { isShowLoading: true })
export const listTenantUsers = get<TenantUserSearch, TenantUsers>('user/listTenantUsers')
export const groupList = get<{ type: Group['type'] }, ListedGroup[]>('group/list')
export const taskAdd = post<{ jsonStr: string }, null>('task/add')
/**
 * Omit removes the group's own id type before Id is put in, because a plain intersection would
 * demand a value that fits both types.
 */
export const groupUpdate = post<Partial<Omit<Group, 'id'>> & { id: Id }, null>('group/update')
export const groupAdd = post<Pick<Group, 'type' | 'name' | 'director'> & { parentId?: Id }, null>('group/add')
export const groupDelete = post<{ id: Id }, null>('group/delete')
export const copyTask = post<{ copyUsers: string; choseUser: Id; copyStartTime: string; copyEndTime: string }, null>(
  'task/copyTask',
)
export const taskPositionTemplateList = get<{ positionId: Id; positionName: string } & Paging, TaskTemplate[]>(
  'taskPositionTemplate/list',
)
export const taskPositionTemplatePositionList = get<object, Name[]>('taskPositionTemplate/positionList')
export const positionSimpleList = get<object, Name[]>('position/simpleList')
export const taskPositionTemplateAdd = post<{ jsonStr: string }, null>('taskPositionTemplate/add')
