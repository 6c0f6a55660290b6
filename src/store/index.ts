// The login session and the few things that the whole app shares.
import { reactive } from 'vue'
import { handleList } from '@/api/people/userApi'
import { notifyIndex, themeList, type Theme } from '@/config/constants'
import { toDoStatus } from '@/domain/approvals/toDo'
import type { LoginRecord } from '@/domain/people/login'
import { forgetSecret } from '@/platform/credentials'
import { storage } from '@/platform/storage'
import { forgetPermissions } from '@/utils/permission'

export const store = reactive({
  accessToken: storage.get<string>('accessToken') ?? '',
  refreshToken: storage.get<string>('refreshToken') ?? '',
  user: storage.get<LoginRecord>('user'),
  themeColor: storage.get<Theme>('themeColor') ?? themeList[0],
  /** The reminder is still to be shown in this login. */
  isshowTip: true,
  /** The user is ending the session himself: the server need not tell him. */
  leaving: false,
  /** What stands on the tabs, by their place in the tab bar. */
  badges: {} as Record<number, string>,

  get hasLogin() {
    return !!this.accessToken
  },

  login(user: LoginRecord) {
    Object.assign(this, { user, accessToken: user.token, refreshToken: user.token })
    storage.set('user', user)
    storage.set('userInfo', user)
    storage.set('accessToken', user.token)
    storage.set('refreshToken', user.token)
  },

  logout() {
    Object.assign(this, { user: undefined, accessToken: '', refreshToken: '', isshowTip: true, badges: {} })
    storage.remove('accessToken', 'refreshToken', 'userInfo', 'user')
    forgetPermissions()
    void forgetSecret('loginPassword')
  },

  setThemeColor(theme: Theme) {
    this.themeColor = theme
    storage.set('themeColor', theme)
  },

  /** Shows the number of open to-dos on their tab. */
  async gettabbarnum() {
    const toUserId = this.user?.userId
    if (!toUserId) return
    const { total } = await handleList(
      { currentPage: 1, pageSize: 10, status: toDoStatus.open, toUserId, getData: false },
      true,
    )
    if (Number(total)) this.badges[notifyIndex] = String(total)
    else delete this.badges[notifyIndex]
  },
})
