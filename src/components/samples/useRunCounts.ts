import { reactive } from 'vue'
import type { Paging } from '@/api/action'
import { offered } from '@/components/actions/actions'
import type { PermissionCode } from '@/config/functions'
import { anyRun, runStatuses, type RunFilter, type SampleRun } from '@/domain/samples/runs/run'

interface Role {
  title: string
  right: PermissionCode
  load: (query: Partial<RunFilter> & Paging) => Promise<SampleRun[] | { data: SampleRun[] }>
}

const { type, revision } = anyRun
const waiting = { type, revision, status: String(runStatuses.waiting), currentPage: 1, pageSize: 1000 }

/** How many sample-making runs wait for each trade, by its title. Call `count` whenever a list of them is read. */
export function useRunCounts(roles: readonly Role[]) {
  const counts = reactive<Record<string, number>>({})
  async function count() {
    const countFor = async ({ title, load }: Role) => {
      const found = await load(waiting)
      counts[title] = ('data' in found ? found.data : found).length
    }
    await Promise.all(offered(roles).map(countFor))
  }
  return { counts, count }
}
