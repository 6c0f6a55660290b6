// What every template can use without importing it. Scripts import the same things from their modules.
import { config, settings } from './config'
import * as constants from './config/constants'
import * as formRules from './config/formRules'
import { routes } from './config/routes'
import { accAdd, accDiv, accSub, keepTwoDecimal, Mul, showTwoDecimals } from './domain/arithmetic'
import { prefixInteger } from './domain/codes/garmentCodes'
import { entryStatusFun, payTypeFun, purchaseType } from './domain/warehouse/purchases'
import { unitList } from './domain/warehouse/units'
import { openPage, relaunch, replacePage, shownPage } from './platform/navigation'
import { store } from './store'
import { loginPage } from './store/signIn'
import { bus } from './utils/bus'
import { copytext } from './utils/copytext'
import { formChecker } from './utils/formChecker'
import { toast } from './utils/messages'
import { existence } from './utils/permission'
import { http } from './utils/request/http'
import { timeFormat } from './utils/timeFormat'

/** Stored routes begin with a slash. */
const pathOf = ({ route }: { route: string }) => route.replace(/^\//, '')

// Scanning, preparing pictures and asking the backend are no part of the start.
const scanCode = async () => (await import('./components/scan/scanCode')).scanCode()
/**
 * Both modules load at their first use; later calls get the same loaded module back, so only the
 * first one waits for the download.
 */
const scannedCodes = () => import('./api/scannedCodes')
/**
 * `typeof import(…)` is a type and loads nothing: the signature follows the real function while
 * its module stays out of the start.
 */
const userDisplayGetData: typeof import('./api/lookups').userDisplayGetData = async (users, picker) =>
  (await import('./api/lookups')).userDisplayGetData(users, picker)

/**
 * Two entries are easily mixed up: `$filters.keepTwoDecimal` is `showTwoDecimals`, while the plain
 * `keepTwoDecimal` is the arithmetic function of that name.
 */
export const pageServices = {
  $mStore: store,
  $mConfig: config,
  $mSettingConfig: settings,
  $mConstDataConfig: constants,
  $mFormRule: formRules,
  $mGraceChecker: formChecker,
  $mRoutesConfig: routes,
  $mRouter: {
    // Takes the route's slash off: `/pages/works/index` opens `pages/works/index`. One leading
    // slash goes, and a path without one passes unchanged.
    push: (to: { route: string }) => openPage(pathOf(to)),
    redirectTo: (to: { route: string }) => replacePage(pathOf(to)),
    reLaunch: (to: { route: string }) => relaunch(pathOf(to)),
    // Does nothing while no page is shown.
    back: () => shownPage.value?.close(),
  },
  $mHelper: { toast, platformGroupFilter: () => 'h5', backToLogin: () => relaunch(loginPage) },
  $http: http,
  $bus: bus,
  moneySymbol: constants.moneySymbol,
  singleSkuText: constants.singleSkuText,
  $filters: { keepTwoDecimal: showTwoDecimals },
  existence,
  accAdd,
  accSub,
  Mul,
  accDiv,
  keepTwoDecimal,
  prefixInteger,
  timeFormat,
  compressImage: async (picture: File, limit?: number) =>
    (await import('./utils/pictures')).compressImage(picture, limit),
  userDisplayGetData,
  payTypeFun,
  entryStatusFun,
  purchaseType,
  unitList,
  copytext,
  scanCode,
  // These three return promises whatever the functions behind them return, because the module has
  // to arrive first.
  handleCode: async (text: string) => (await scannedCodes()).handleCode(text),
  handleGoodCode: async (text: string) => (await scannedCodes()).handleGoodCode(text),
  getSkuCodeInfo: async (code: string) => (await scannedCodes()).getSkuCodeInfo(code),
}

/**
 * Derived from the object, so an entry added above is known to the templates without a second
 * list.
 */
type PageServices = typeof pageServices

/**
 * Informs the type checker only and puts nothing on the app at run time. The imports above make
 * this a module, so the declaration adds to Vue's types instead of replacing them.
 */
declare module 'vue' {
  interface ComponentCustomProperties extends PageServices {}
}
