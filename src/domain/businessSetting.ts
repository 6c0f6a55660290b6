import type { CodeOf } from './options'
import { enabling } from './states'

/** A switch that the company sets on the server, by its number. */
export interface BusinessSetting {
  id: number
  code: string
  status: CodeOf<typeof enabling>
  value1: string
  value2: string
}

/** A setting, if it is switched on. */
export const settingIn = (settings: BusinessSetting[], code: string) =>
  settings.find((each) => each.code === code && Number(each.status) === enabling.on)
