// Fixed lists and numbers of the client's own pages.

export interface Theme {
  title: string
  name: string
  color: string
}

/** Seconds until another SMS code can be asked for. */
export const sendCodeTime = 60

/** The tabs that carry a badge. */
export const notifyIndex = 1
export const cartIndex = 3

export const moneySymbol = '¥'
export const singleSkuText = '统一规格'

export const themeList: Theme[] = [
  { title: '官方', name: 'rf', color: '#0070f4' },
  { title: '墨绿', name: 'green', color: '#0a8453' },
  { title: '靛青', name: 'indigo', color: '#3f51b5' },
  { title: '绛紫', name: 'purple', color: '#8e3b8e' },
  { title: '孔雀蓝', name: 'teal', color: '#00778a' },
]

export interface SetEntry {
  title: string
  /** A page, or "clearCache" or "versionUpgrade". */
  url: string
  /** "mT" sets the row off from the one above. */
  class?: 'mT'
  query?: Record<string, unknown>
}

export const setList: SetEntry[] = [
  { title: '个人设置', url: 'pages/user/userinfo/personalSet' },
  { title: '收款账户', url: 'pages/user/userinfo/account' },
  { title: '清除缓存', url: 'clearCache', class: 'mT' },
  { title: '修改密码', url: 'pages/public/password', query: { type: 1 } },
  { title: '我的邀请码', url: 'pages/user/userinfo/code' },
  { title: '检查更新', url: 'versionUpgrade' },
  { title: '注销账号', url: 'pages/set/logout/index', class: 'mT' },
]
