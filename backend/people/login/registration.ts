// How an account comes into being, gets another password, and is given up.
import { registerByPass, userUnregister } from '@/api/people/authApi'
import {
  codeUpdatePwd,
  getSmsAllow,
  getUpdataCode,
  resetPwd,
  setSmsAllow,
  updatePwd,
  verifyIdentity,
} from '@/api/people/userApi'
import { accountType, isOwnAccount } from '@/domain/people/login'
import { Refusal } from '../../refusal'
import { answerAccounts, answerAnyone, byRecord } from '../../server'
import { accountNamed, accounts, newAccount, type Account } from '../accounts'
import { leave } from '../leaving'
import { endSessionsOf } from '../sessions'
import { checkSmsCode, sendSmsCode, useSmsCode } from './smsCodes'

type Registration = Pick<Account, 'loginName' | 'username' | 'password'>

/**
 * Identity and password are both checked before the account is added, so a refusal leaves none
 * behind.
 */
export function register({ loginName, password, username }: Registration) {
  checkIdentity({ loginName, username })
  return accounts.add(newAccount(loginName, username, accountType.user, { password: acceptable(password) }))
}

/** An account needs a phone number that no other one has, and a name. */
export function checkIdentity({ loginName, username }: Omit<Registration, 'password'>, own?: Account) {
  // Eleven digits, the first of them not 0.
  if (!/^[1-9]\d{10}$/.test(loginName) || !username) throw new Refusal('注册信息不完整')
  const same = accountNamed(loginName)
  // `own` is the account being edited. It may keep its number, which would otherwise clash with
  // itself.
  if (same && same !== own) throw new Refusal('该手机号已注册')
}

answerAnyone(registerByPass, (sent) => {
  register(sent)
})

answerAnyone(getUpdataCode, ({ mobile }) => {
  if (!accountNamed(mobile)) throw new Refusal('该手机号尚未注册')
  sendSmsCode(mobile, 'password')
})

answerAnyone(codeUpdatePwd, ({ mobile, code, password }) => {
  // The code is checked first and marked as used, so it can't set a second password. It was sent
  // only because the number had an account, hence the `!` below.
  useSmsCode(mobile, 'password', code)
  return changePassword(accountNamed(mobile)!, password)
})

answerAnyone(verifyIdentity, ({ loginName, code }) => {
  // Checks without using the code up, because `resetPwd` needs the same one in the next step. Both
  // steps count as tries: this one makes the first, the reset the second of five.
  checkSmsCode(loginName, 'password', code)
})

/** Restores a cancelled account, too. The code that proved the phone number is used up here. */
answerAnyone(resetPwd, ({ loginName, code, password }) => {
  useSmsCode(loginName, 'password', code)
  const account = accountNamed(loginName)!
  // Lifts only the mark on the account. A membership that ended with the cancellation is not
  // brought back.
  account.cancelled = false
  return changePassword(account, password)
})

answerAccounts(
  updatePwd,
  ({ oldpwd, password }, { account }) => {
    if (account.password !== oldpwd) throw new Refusal('旧密码错误')
    return changePassword(account, password)
  },
  byRecord,
)

answerAccounts(
  userUnregister,
  (_sent, { account, member }) => {
    // Stands before `leave`, so that a company's account loses nothing when it is refused.
    if (isOwnAccount(account)) throw new Refusal('公司账号不能注销，否则公司将无人管理')
    if (member) leave(member)
    // The account is marked, not deleted, which is what lets `resetPwd` restore it. Its number
    // stays taken.
    account.cancelled = true
    // Includes the session that sent this call.
    endSessionsOf(account.id)
  },
  byRecord,
)

// An account that has never chosen counts as allowing SMS and gives 1; a stored false is kept by
// `??` and gives 0.
answerAccounts(getSmsAllow, (_sent, { account }) => Number(account.smsAllow ?? true), byRecord)
answerAccounts(
  setSmsAllow,
  ({ smsAllow }, { account }) => {
    // Anything but '1' switches it off.
    account.smsAllow = smsAllow === '1'
  },
  byRecord,
)

function acceptable(password: string) {
  // Both limits are included: 6 and 18 characters pass, 5 and 19 don't.
  if (password.length < 6 || password.length > 18) throw new Refusal('请输入6-18位密码')
  return password
}

/** A new password ends every session that was opened with the old one. */
export function changePassword(account: Account, password: string) {
  // `acceptable` throws before the assignment, so a refused password leaves the old one and its
  // sessions in place.
  account.password = acceptable(password)
  endSessionsOf(account.id)
}
