import type { FormRule } from '@/config/formRules'

const checks: Record<FormRule['checkType'], (value: string, length: string) => boolean> = {
  notnull: (value) => value !== '',
  phoneno: (value) => /^[1-9]\d{10}$/.test(value),
  string: hasLength,
  password: (value, length) => hasLength(value, length) && /^(?=.*\d)(?=.*[a-z])[a-z\d]+$/i.test(value),
}

function hasLength(value: string, length: string) {
  const [least, most = least] = length.split(',').map(Number)
  return value.length >= least && value.length <= most
}

/** Tests a form by its rules; what the user has to mend then stands in `error`. */
export const formChecker = {
  error: '',
  check(form: object, rules: FormRule[]) {
    const failed = rules.find(({ name, checkType, checkRule = '' }) => {
      const value = (form as Record<string, unknown>)[name]
      return !checks[checkType](String(value ?? ''), checkRule)
    })
    this.error = failed?.errorMsg ?? ''
    return !failed
  },
}
