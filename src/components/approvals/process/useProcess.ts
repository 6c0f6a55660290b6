// The way of an application, as the form or panel shows it that has the application open.
import { shallowReactive } from 'vue'
import { withdraw } from '@/api/approvals/reviewApi'
import { examineDetail } from '@/api/finance/reimbursementApi'
import { idsOf, readProcess, type Process, type ProcessNode } from '@/domain/approvals/process'
import type { Review } from '@/domain/approvals/review'
import { isSameCode } from '@/domain/options'
import { store } from '@/store'
import { toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/sending/posting'
import { loadTenantUsers } from '../../people/useTenantUsers'
import { forgetPlace, rememberPlace } from '../places'

/** What a host learns of the application that is open in it. */
export interface ProcessEvents {
  'update:examine': [template: { templateId: number; version: string }]
  'update:node': [nodeId?: number]
  'update:processNodeId': [processNodeId?: number]
  /** Its list is to load again. */
  search: []
}

interface Emit {
  (event: 'update:examine', template: ProcessEvents['update:examine'][0]): void
  (event: 'update:node', nodeId?: number): void
  (event: 'update:processNodeId', processNodeId?: number): void
  (event: 'search'): void
}

export type ShownProcess = ReturnType<typeof useProcess>

export function useProcess(emit: Emit) {
  let reading = 0
  let opened: number | string | ProcessNode[] = []

  const shown = shallowReactive({
    status: 'loading' as 'loading' | 'failed' | 'idle',
    steps: [] as Process['steps'],
    opinions: [] as Process['opinions'],
    /** The names of those who get a copy. */
    copied: [] as string[],

    /** By its id, or as nodes that the application has brought along. */
    async load(process: typeof opened) {
      if (process !== opened && !Array.isArray(process)) forgetPlace(process) // it may have moved since
      opened = process
      await shown.reload()
    },

    async reload() {
      const mine = ++reading
      const process = opened
      shown.status = 'loading'
      const nodes = Array.isArray(process) ? process : examineDetail({ processId: process })
      const [rows, nameOf] = await Promise.all([nodes, names()]).catch((reason) => {
        if (mine === reading) shown.status = 'failed'
        throw reason
      })
      if (mine !== reading) return
      shown.status = 'idle'
      const { steps, opinions, copied, current, nodeId, sort } = readProcess(rows, nameOf)
      const stop = current && { ...current, isFirst: current === rows[0] }
      if (!Array.isArray(process)) rememberPlace(process, { nodeId: current?.nodeId, sort }, stop)
      const ids = copied.flatMap(({ nodePerson }) => idsOf(nodePerson))
      Object.assign(shown, { steps, opinions, copied: ids.map(nameOf) })
      const [first] = rows
      if (first) {
        const { templateId, version = '' } = first
        emit('update:examine', { templateId, version })
      }
      emit('update:node', nodeId)
      emit('update:processNodeId', current?.processNodeId)
    },

    /** After somebody has taken back a comment. */
    async renew() {
      emit('search')
      await shown.reload()
    },

    withdraw: posting(async (id: number) => {
      await withdraw({ id })
      toastSuccess('撤回成功')
      await shown.renew()
    }),
  })
  return shown
}

async function names() {
  const users = await loadTenantUsers().catch(() => [])
  const byId = new Map(users.map(({ id, name }) => [String(id), name]))
  return (id: string) => byId.get(id) ?? ''
}

/** What the user has decided about an application, as it is sent. */
export async function ownReviews({ processId }: Pick<Review, 'processId'>) {
  const nodes = await examineDetail({ processId })
  const reviews = nodes.flatMap(({ nodeId, sort, log }) =>
    (log ?? []).map((each) => ({ ...each, processId, nodeId, sort, createTime: each.examineDate })),
  )
  return reviews.filter(({ examineUserId }) => isSameCode(examineUserId, store.user?.userId))
}
