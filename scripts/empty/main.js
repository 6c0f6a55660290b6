/*
 * Starts a one-page app from the framework, the router and a few controls of the kit, with no
 * backend call of its own. Tabbar, Dialog and Loading are registered though the page does not draw
 * them, so they are in the bundle too.
 */
import { createApp, h } from 'vue'
import { createRouter, createWebHashHistory, RouterView } from 'vue-router'
import { Button, Dialog, Field, Loading, showToast, Tabbar, TabbarItem } from 'vant/es'
import 'vant/es/button/style'
import 'vant/es/dialog/style'
import 'vant/es/field/style'
import 'vant/es/loading/style'
import 'vant/es/tabbar/style'
import 'vant/es/toast/style'

const page = { render: () => [h(Field), h(Button, { onClick: () => showToast('') })] }
const router = createRouter({ history: createWebHashHistory(), routes: [{ path: '/', component: page }] })
createApp(RouterView).use(router).use(Dialog).use(Loading).use(Tabbar).use(TabbarItem).mount('#app')
