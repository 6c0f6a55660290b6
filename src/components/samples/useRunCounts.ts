/*
 * Builds one counter per offered role, keyed by its title, and leaves it to `useTabCounts` to call
 * them. Each counter loads a single page of waiting runs and counts its rows.
 */
import type { Paging } from '@/api/action'
import { offered } from '@/components/actions/actions'
import { useTabCounts } from '@/components/lists/useTabCounts'
import type { PermissionCode } from '@/config/functions'
import { anyRun, runStatuses, type RunFilter, type SampleRun } from '@/domain/samples/runs/run'
import { runsIn } from './progressRoles'

interface Role {
  title: string
  right: PermissionCode
  load: (query: Partial<RunFilter> & Paging) => Promise<SampleRun[] | { data: SampleRun[] }>
}

const { type, revision } = anyRun
const waiting = { type, revision, status: runStatuses.waiting, currentPage: 1, pageSize: 100 }

/** How many sample-making runs wait for each trade: see `useTabCounts`. */
export const useRunCounts = (roles: readonly Role[]) =>
  useTabCounts(
    Object.fromEntries(
      offered(roles).map(({ title, load }) => [
        title,
        async () => {
          const { length } = runsIn(await load(waiting))
          // A full page may have more behind it: 99 rows give 99, but 100 give '99+'.
          return length < waiting.pageSize ? length : '99+'
        },
      ]),
    ),
  )
