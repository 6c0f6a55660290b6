// What the account forms test before they send anything. The first rule that fails gives the message.

export interface FormRule {
  /** The field of the form. */
  name: string
  checkType: 'notnull' | 'phoneno' | 'string' | 'password'
  /** The length: one number, or the least and the most, as in "6,18". */
  checkRule?: string
  errorMsg: string
}

const phone = (name: string): FormRule[] => [
  { name, checkType: 'notnull', errorMsg: '手机号不能为空' },
  { name, checkType: 'phoneno', errorMsg: '手机号格式不正确' },
]
const code: FormRule = { name: 'code', checkType: 'string', checkRule: '6', errorMsg: '请输入6位验证码' }
const password = (name = 'password'): FormRule => ({
  name,
  checkType: 'string',
  checkRule: '6,18',
  errorMsg: '请输入6-18位密码',
})

export const sendCodeRule = phone('mobile')
export const loginByPassRule = [...phone('mobile'), password()]
export const loginByCodeRule = [...phone('mobile'), code]
export const findPasswordRule = [...phone('mobile'), code, password()]
export const updatePwd = [password(), password('oldpwd')]

const [loginNameGiven, loginNameValid] = phone('loginName')
export const registerRule: FormRule[] = [
  loginNameGiven,
  { name: 'username', checkType: 'notnull', errorMsg: '用户名不能为空' },
  loginNameValid,
  { name: 'password', checkType: 'password', checkRule: '6,18', errorMsg: '请输入6-18位数字和字母组成的密码' },
]
