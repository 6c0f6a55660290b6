/** Somebody who may be given a production step; he stands there once for each. */
export interface StepUser {
  id: number
  /** The step's name. */
  name: string
  orgAbr: string
  username: string
  userId: number
}
