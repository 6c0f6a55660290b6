import { useDraft } from '@/components/forms/useDraft'
import { showLoading } from '@/utils/messages'

/**
 * For the `posting` of a dialog that is filled in when it opens: what nobody has typed is the newest figure, also when it is
 * sent.
 */
export function useProposal<Fields extends object>(
  fields: Fields,
  name: string,
  newest: () => Promise<Fields>,
  close: () => unknown,
) {
  const draft = useDraft(fields, name)
  async function renew() {
    const now = await newest()
    draft.refill(() => Object.assign(fields, now))
  }
  renew().finally(showLoading()).catch(close)
  return { draft, newest, renew }
}
