import { onScopeDispose, reactive, watch } from 'vue'
import { usePage } from '@/platform/pages/page'

export interface LoadedRecord<Data> {
  /** The newest answer; missing until the first one has come. */
  data?: Data
  status: 'loading' | 'failed' | 'idle'
  /** Asks again, while the record that is there stays; false when none came. */
  renew(): Promise<boolean>
}

interface Options {
  /** Reads it again with the lists of its page; one that is edited is not, unless it has failed. */
  live?: boolean
  /** What it is asked for: with another one, what came for the former is gone. */
  of?: () => unknown
}

/** One record from the server. `<loaded-record>` shows nothing of it, no field either, before it is there. */
export function useRecord<Data>(load: () => Promise<Data>, { live, of }: Options = {}) {
  let request = 0
  let running: Promise<boolean>

  async function read() {
    const mine = ++request // a newer request overtakes this one
    record.status = 'loading'
    try {
      const data = await load()
      if (mine !== request) return running
      Object.assign(record, { data, status: 'idle' })
      return true
    } catch (reason) {
      if (mine !== request) return running
      record.status = 'failed'
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
      return false
    }
  }

  const fresh: LoadedRecord<Data> = { status: 'loading', renew: () => (running = read()) }
  const record = reactive(fresh) as typeof fresh
  void record.renew()
  if (of)
    watch(of, () => {
      record.data = undefined
      void record.renew()
    })

  /** The network is back. */
  const retry = () => record.status === 'failed' && void record.renew()
  window.addEventListener('online', retry)
  onScopeDispose(() => window.removeEventListener('online', retry))

  const page = usePage()
  let pause: ReturnType<typeof setTimeout>
  onScopeDispose(() => clearTimeout(pause))
  watch([() => page.changes], () => {
    if (!live && record.status !== 'failed') return
    const before = request
    clearTimeout(pause)
    pause = setTimeout(() => before === request && void record.renew(), 50) // where the page reads anew by itself, that is enough
  })
  return record
}
