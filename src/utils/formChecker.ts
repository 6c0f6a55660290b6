/*
 * Holds the values of a form against rules. One way in gathers the first failing message of each
 * field, the other stops at the first failing rule and leaves its message in shared state until
 * the next check.
 */
import type { FormRule } from '@/config/formRules'
import type { Faults } from '@/domain/faults'

const checks: Record<FormRule['checkType'], (value: string, length: string) => boolean> = {
  notnull: (value) => value !== '',
  phoneno: (value) => /^[1-9]\d{10}$/.test(value),
  string: hasLength,
  // The lookaheads ask for at least one digit and one letter; nothing else may stand in it.
  password: (value, length) => hasLength(value, length) && /^(?=.*\d)(?=.*[a-z])[a-z\d]+$/i.test(value),
}

function hasLength(value: string, length: string) {
  // "6,16" allows 6 to 16 characters, both included; "6" alone means exactly 6.
  const [least, most = least] = length.split(',').map(Number)
  return value.length >= least && value.length <= most
}

function fails(form: object, { name, checkType, checkRule = '' }: FormRule) {
  const value = (form as Record<string, unknown>)[name]
  // A missing or null field is tested as an empty text, so it fails `notnull`.
  return !checks[checkType](String(value ?? ''), checkRule)
}

/** What each field has to mend first. */
export function faultsBy<Form extends object>(rules: FormRule[], form: Form): Faults<keyof Form & string> {
  const faults: Faults = {}
  for (const rule of rules) if (!faults[rule.name] && fails(form, rule)) faults[rule.name] = rule.errorMsg
  return faults
}

/** Tests a form by its rules; what the user has to mend then stands in `error`. */
export const formChecker = {
  error: '',
  check(form: object, rules: FormRule[]) {
    const failed = rules.find((rule) => fails(form, rule))
    // A form that passes clears the message of the one before.
    this.error = failed?.errorMsg ?? ''
    return !failed
  },
}
