// The pages that need no right. All others open for those who hold what leads to them: see `functions`.

/** For anybody, logged in or not. */
export const publicPages = [
  'pages/public/login',
  'pages/public/register',
  'pages/public/password',
  'pages/power',
  'pages/agreement/index',
  'pages/agreement/privacy',
  'pages/agreement/news',
]

/** For whoever is logged in. */
export const commonPages = [
  'pages/index/index',
  'pages/works/index',
  'pages/application/index',
  'pages/application/icon',
  'pages/scanCode/index',
  'pages/profile/profile',
  'pages/user/userinfo/account',
  'pages/user/userinfo/code',
  'pages/user/userinfo/personalSet',
  'pages/user/userinfo/userinfo',
  'pages/set/set',
  'pages/set/logout/index',
  'pages/joinCompany/index',
  'pages/public/logintype',
  'pages/untice/untice',
  'gallery',
  // To-dos open these.
  'pages/orderSubPackage/printOrder/printOrder',
  'pages/orderSubPackage/printOrder/bigPrintOrder',
]
