/** Finished work that the office types in, without a share of the shop floor. */
export interface EnteredWork {
  registerId: number
  skuId: number
  code: string
  stepName: string
  qualifiedQuantity: number
  price: number | ''
  registerUser: number
  registerUserName: string
  /** When it was finished, and when it was begun. */
  createTime: string
  receiveTime: string
  addUserName: string
  addTime: string
}

export interface TypedWorkEntry {
  registerUser: number | string
  skuId: number | string
  /** The step's name and type. */
  name: string
  type: number | string
  qualifiedQuantity: number | string
  price: number | string
  receiveTime: string
  registerTime: string
}

export interface EnteredWorkFilter {
  registerUser: number | string
  name: string
  code?: string
  createTimeStart: string
  createTimeEnd: string
  receiveTimeStart: string
  receiveTimeEnd: string
  addTimeStart: string
  addTimeEnd: string
}
