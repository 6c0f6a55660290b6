/*
 * Opens and ends sessions, and answers what the app asks about the person behind one. A login goes
 * by password, where the device and the account's open sessions are looked at first, or by an SMS
 * code that has to be requested beforehand. Both ways end in `begin`, which closes the sessions
 * that the account's rules forbid, stores the new one and returns its token with the account's
 * details. The remaining handlers work on the caller that the server hands them.
 */
import {
  appPushBind,
  changeWorkingStatus,
  getuserInfo,
  getWorkingStatusById,
  loginByPass,
  logout,
} from '@/api/people/authApi'
import { codeLogin, getCode, getUserInfo } from '@/api/people/userApi'
import { cancelledStatus, working, type LoginRecord, type WorkingStatus } from '@/domain/people/login'
import { Refusal } from '../../refusal'
import { answerAccounts, answerAnyone, byRecord } from '../../server'
import { accountNamed, memberOf, tenants, type Account } from '../accounts'
import { departments } from '../organizations'
import { roleNames } from '../roles'
import { endSession, sessions } from '../sessions'
import { contactOf } from '../users'
import { admitDevice } from './devices'
import { sendSmsCode, useSmsCode } from './smsCodes'

answerAnyone(loginByPass, ({ loginName, password, deviceCode, deviceType }) => {
  const account = accountNamed(loginName)
  if (!account || account.password !== password) throw new Refusal('账号或密码错误')
  // Comes after the password check, so only someone with the right password learns how the device
  // stands.
  admitDevice(memberOf(account.id)?.tenantId, deviceType, deviceCode)
  const codes = sessions.all((each) => each.accountId === account.id).map((each) => each.deviceCode)
  // With no session open, every device may start. An empty device code never counts as known: a
  // login by SMS stores '', and a second device without a code would otherwise match it.
  const isKnown = !codes.length || (!!deviceCode && codes.includes(deviceCode))
  if (account.isCaptcha === 1 && !isKnown) throw new Refusal('您已在其他设备登录，请使用验证码登录')
  return begin(account, deviceType, deviceCode)
})

answerAnyone(getCode, ({ mobile }) => {
  if (!accountNamed(mobile)) throw new Refusal('该手机号尚未注册')
  sendSmsCode(mobile, 'login')
})

answerAnyone(codeLogin, ({ loginName, code, deviceType }) => {
  // Throws unless the code fits. Codes for this purpose are sent only to numbers that have an
  // account, which is why the next line expects to find one.
  useSmsCode(loginName, 'login', code)
  return begin(accountNamed(loginName)!, deviceType, '')
})

/** Opens a session. A login rule of the account may end those that it has elsewhere. */
function begin(account: Account, deviceType: string, deviceCode: string): LoginRecord {
  // Runs before the new session is added, or that one would be ended too. With `isMultiDevice` 0
  // all earlier sessions go; with only `isSameType` 0, a login of type '2' ends those of type '2'
  // and leaves type '1' open.
  sessions
    .all((each) => each.accountId === account.id)
    .filter((each) => account.isMultiDevice === 0 || (account.isSameType === 0 && each.deviceType === deviceType))
    .forEach(endSession)
  // Four random 32-bit numbers joined by hyphens, 128 random bits in all.
  const token = crypto.getRandomValues(new Uint32Array(4)).join('-')
  sessions.add({ token, accountId: account.id, deviceType, deviceCode })
  return { token, ...recordOf(account) }
}

/**
 * Somebody without a company gets empty ids, and the keys `department`, `role` and `merchant` are
 * missing altogether, since spreading undefined adds nothing.
 */
function recordOf(account: Account): Omit<LoginRecord, 'token'> {
  const member = memberOf(account.id)
  return {
    id: account.id,
    userId: member?.id ?? '',
    username: account.username,
    loginName: account.loginName,
    type: account.type,
    tenantId: member?.tenantId ?? '',
    organId: member?.orgaId ?? '',
    ...(member && {
      department: { title: departments.get(member.orgaId).text },
      role: { title: roleNames(member) },
      merchant: { company_name: tenants.get(member.tenantId).name },
    }),
  }
}

answerAccounts(getUserInfo, (_sent, { account }) => recordOf(account), byRecord)

answerAccounts(getuserInfo, (_sent, { account }) => (account.cancelled ? cancelledStatus : 0), byRecord)

// Ends just the session that made the call; the account's other devices stay logged in.
answerAccounts(logout, (_sent, { session }) => sessions.remove(session.id), byRecord)

answerAccounts(
  appPushBind,
  ({ clientid }, { account }) => {
    account.pushClient = clientid
  },
  byRecord,
)

answerAccounts(getWorkingStatusById, ({ id }, caller) => contactOf(id, caller).workingStatus, byRecord)

answerAccounts(
  changeWorkingStatus,
  ({ workingStatus }, { member }) => {
    // A locked status can't be lifted by the member himself, and without a membership there is
    // nowhere to keep one.
    if (!member || member.workingStatus === working.locked) throw new Refusal('您的工作状态已锁定')
    member.workingStatus = Number(workingStatus) as WorkingStatus
  },
  byRecord,
)
