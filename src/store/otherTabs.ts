// The tabs of a browser share its storage, and with it the stored session.
import type { LoginRecord } from '@/domain/people/login'
import { startOver } from '@/platform/device'
import { onStoredElsewhere, storage } from '@/platform/storage'
import { store } from './index'

const storedToken = () => storage.get<string>('accessToken') ?? ''

/** True when another tab has begun a session since: the same person goes on with it, for another one the app starts over. */
export function followNewerSession() {
  const token = storedToken()
  if (!token || token === store.accessToken) return false
  const user = storage.get<LoginRecord>('user')
  if (user && user.id === store.user?.id) Object.assign(store, { user, accessToken: token, refreshToken: token })
  else startOver()
  return true
}

export const followOtherTabs = () =>
  onStoredElsewhere('accessToken', () => {
    if (!followNewerSession() && !storedToken() && store.hasLogin) startOver()
  })
