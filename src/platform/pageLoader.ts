// Every page's code by its path. The list is long, and whoever logs in does not wait for it.
const files = import.meta.glob<{ default: object }>(['/src/pages/**/*.vue', '!/src/pages/**/parts/**'])
if (import.meta.env.MODE !== 'production') files['/src/gallery.vue'] = () => import('@/gallery/index.vue')

export const loadPage = (path: string) => (files[`/src/${path}.vue`] ?? files['/src/pages/stillToCome.vue'])()
