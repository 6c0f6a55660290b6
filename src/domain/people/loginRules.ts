// On how many devices an account can be logged in at once.
import { optionTable, type Choice } from '../options'

/** Each 1 or 0. */
export interface LoginRules {
  isMultiDevice: Choice
  isSameType: Choice
  /** A further device is let in by an SMS code only. */
  isCaptcha: Choice
}

/** A login account with its rules, as administrators see it. */
export interface LoginProperties extends LoginRules {
  id: number
  /** The member, who is forced off line by this id. */
  userId: number
  username: string
  type: number
  loginName: string
  tenantName: string
  roleName: string
  organName: string
  onlineStatus: 0 | 1
}

export const accountTypes = optionTable([
  { value: 2, label: '普通用户' },
  { value: 1, label: '公司用户' },
  { value: 3, label: '工厂用户' },
])

const allowed = [
  { value: 1, label: '允许' },
  { value: 0, label: '不允许' },
]
const needed = [
  { value: 1, label: '需要' },
  { value: 0, label: '不需要' },
]

/** The rules as forms word them, and as a card asks for them. */
export const loginRules = [
  { name: 'isMultiDevice', title: '允许多设备', question: '是否允许多设备登录', options: allowed },
  { name: 'isSameType', title: '允许同类型多设备登录', question: '是否允许同类型多设备登录', options: allowed },
  {
    name: 'isCaptcha',
    title: '多设备登录是否需要手机验证码',
    question: '多设备登录是否需要手机验证码',
    options: needed,
  },
] as const

export const noRules: LoginRules = { isMultiDevice: '', isSameType: '', isCaptcha: '' }

/** What accounts are searched by. */
export const anyLogin = {
  ...noRules,
  username: '',
  loginName: '',
  type: '' as Choice,
  tenantId: '',
  onlineStatus: '' as Choice,
  roleName: '',
  organId: '',
}
export type LoginSearch = typeof anyLogin
