// The phone and its browser, as they tell of themselves. The stand-in backend reads this, too, and has neither.
const agent = globalThis.navigator?.userAgent ?? ''
const { width = 0, height = 0 } = globalThis.screen ?? {}

export const system = {
  platform: /android/i.test(agent) ? 'android' : /iphone|ipad/i.test(agent) ? 'ios' : 'web',
  brand: /;\s*([\w-]+)[^;]*\bBuild\//.exec(agent)?.[1] ?? '',
  version: /(?:Android|OS) ([\d._]+)/.exec(agent)?.[1] ?? '',
  screenWidth: width,
  screenHeight: height,
  appVersion: __APP_VERSION__,
}
