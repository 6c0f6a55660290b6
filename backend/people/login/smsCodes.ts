// The codes that go out by SMS. The stand-in's own page shows them in place of a phone.
import { Records } from '../../records'
import { Refusal } from '../../refusal'

interface SmsCode {
  id: number
  mobile: string
  purpose: 'login' | 'password'
  code: string
  sentAt: number
  used: boolean
}

export const smsCodes = new Records<SmsCode>()

/** Kept apart from the records: a refusal takes back what was done before it. */
const tries = new WeakMap<SmsCode, number>()

const minute = 60_000

export function sendSmsCode(mobile: string, purpose: SmsCode['purpose']) {
  const last = smsCodes.find((each) => each.mobile === mobile && each.purpose === purpose)
  if (last && Date.now() - last.sentAt < minute) throw new Refusal('验证码发送过于频繁，请稍后再试')
  const code = String(crypto.getRandomValues(new Uint32Array(1))[0] % 1_000_000).padStart(6, '0')
  smsCodes.add({ mobile, purpose, code, sentAt: Date.now(), used: false })
}

/** Accepts the newest code for five minutes and five tries; it stays open for the next step. */
export function checkSmsCode(mobile: string, purpose: SmsCode['purpose'], code: string) {
  const sent = smsCodes.find((each) => each.mobile === mobile && each.purpose === purpose)
  const tried = (sent && tries.get(sent)) ?? 0
  if (sent) tries.set(sent, tried + 1)
  const open = sent && !sent.used && tried < 5 && Date.now() - sent.sentAt < 5 * minute
  if (!open || sent.code !== code) throw new Refusal('验证码错误或已失效')
  return sent
}

/** Accepts a code once. */
export function useSmsCode(...given: Parameters<typeof checkSmsCode>) {
  checkSmsCode(...given).used = true
}
