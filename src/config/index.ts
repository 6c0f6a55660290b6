// What a deployment sets. The values come from the build's environment (see the README).
const set = import.meta.env

// The stand-in backend reads this, too, and has no address bar.
const here = globalThis.location?.origin ?? ''

export const config = {
  /** The main service's address; its last path segment names the service. */
  baseUrl: set.VITE_BASE_URL || here + '/erp/',
  noticeUrl: set.VITE_NOTICE_URL || here.replace(/^http/, 'ws') + '/notices',
  /** Where the pictures of the function grid lie; without it the tiles show their glyphs. */
  pictureHost: set.VITE_PICTURE_HOST || '',
  /** Tells a phone its public address. */
  addressLookupUrl: set.VITE_ADDRESS_LOOKUP_URL || here + '/address',
  appStoreUrl: set.VITE_APP_STORE_URL || '',
  assetsPath: '/static',
}

/** Settings of the login, registration and settings pages. */
export const settings = {
  appName: set.VITE_APP_NAME!,
  appLogo: '',
  styleLoginType: 'one',
  styleUserIsOpen: true,
  appAgreementDefaultSelect: true,
  closeThirdPartyLogin: true,
  closeRegisterPromoCode: true,
  closeRegister: false,
}
