// Pages by the names that stored links use.

interface NamedRoute {
  name: string
  path: string
  requiresAuth?: boolean
}

/**
 * Renaming a key breaks the links that hold it; `index` leads to registration, not the home page.
 * These paths start with a slash, unlike those in `openPages`.
 */
export const routes = {
  promoCode: { name: '创建订单', path: '/pages/order/create/order', requiresAuth: true },
  main: { name: '首页', path: '/pages/index/index' },
  cart: { name: '应用', path: '/pages/cart/cart' },
  login: { name: '登录', path: '/pages/public/login' },
  index: { name: '注册', path: '/pages/public/register' },
  loginType: { name: '登录类型', path: '/pages/public/logintype' },
} satisfies Record<string, NamedRoute>
