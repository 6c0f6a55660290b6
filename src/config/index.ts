// What a deployment sets. The values come from the build's environment (see the README).
const set = import.meta.env

// The stand-in backend reads this, too, and has no address bar.
const here = globalThis.location?.origin ?? ''

const asFolder = (address: string) => address.replace(/\/*$/, '/')

export const config = {
  /** The main service's address; its last path segment names the service. */
  baseUrl: asFolder(set.VITE_BASE_URL || here + '/erp'),
  noticeUrl: set.VITE_NOTICE_URL || here.replace(/^http/, 'ws') + '/notices',
  /** The office computer with the print service, by name or address. */
  printHost: set.VITE_PRINT_HOST || globalThis.location?.hostname,
  /** Where the pictures of the function grid lie; without it the tiles show their glyphs. */
  pictureHost: set.VITE_PICTURE_HOST && asFolder(set.VITE_PICTURE_HOST),
  /** Tells a phone its public address. */
  addressLookupUrl: set.VITE_ADDRESS_LOOKUP_URL || here + '/address',
  /** Where the backend keeps pictures of its own. */
  serverHost: set.VITE_BASE_URL ? new URL(set.VITE_BASE_URL).origin : here,
  /** Web pages of others, shown inside the client. */
  agreementUrl: set.VITE_AGREEMENT_URL || here + '/outside/agreement',
  privacyUrl: set.VITE_PRIVACY_URL || here + '/outside/privacy',
  privacyUrlXiaomi: set.VITE_PRIVACY_URL_XIAOMI || here + '/outside/privacy-xiaomi',
  articleUrls: (set.VITE_ARTICLE_URLS || [1, 2, 3].map((number) => `${here}/outside/article-${number}`).join()).split(
    ',',
  ),
  /** Who hears of large orders of a style for which nobody was chosen: ids of users, joined by ",". */
  priceWatchers: set.VITE_PRICE_WATCHERS || (set.VITE_BASE_URL ? '133,10017,10028,10055' : '1,11'),
  /** How the invoice service misreads the company's name, and the name itself. */
  buyerCorrection: (set.VITE_BUYER_CORRECTION || (set.VITE_BASE_URL ? '' : '锦去服饰,锦云服饰')).split(','),
  /** The hours by which the company's clocks are ahead of Greenwich; without it, those of the phone. */
  zone: Number(set.VITE_ZONE || -new Date().getTimezoneOffset() / 60),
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
