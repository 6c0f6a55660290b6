// What every template can use without importing it. Scripts import the same things from their modules.
import { config, settings } from './config'
import * as constants from './config/constants'
import * as formRules from './config/formRules'
import { store } from './store'
import { formChecker } from './utils/formChecker'
import { existence } from './utils/permission'

export const pageServices = {
  $mStore: store,
  $mConfig: config,
  $mSettingConfig: settings,
  $mConstDataConfig: constants,
  $mFormRule: formRules,
  $mGraceChecker: formChecker,
  moneySymbol: constants.moneySymbol,
  singleSkuText: constants.singleSkuText,
  existence,
}

type PageServices = typeof pageServices

declare module 'vue' {
  interface ComponentCustomProperties extends PageServices {}
}
