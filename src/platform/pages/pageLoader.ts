// Every page's code by its path. The list is long, and whoever logs in does not wait for it.
import { codesTo } from '@/config/functions/pages'

const files = import.meta.glob<{ default: object }>(['/src/pages/**/*.vue', '!/src/pages/**/parts/**'])
if (import.meta.env.MODE !== 'production') files['/src/gallery.vue'] = () => import('@/gallery/index.vue')

const fileOf = (path: string) => `/src/${path}.vue`

export const loadPage = (path: string) => (files[fileOf(path)] ?? files['/src/pages/stillToCome.vue'])()

/** The page, or one that says that the user may not open it. */
export const loadPageFor = (holds: (code: string) => boolean, path: string) => {
  const codes = fileOf(path) in files ? codesTo(path) : undefined
  return loadPage(!codes || codes.some(holds) ? path : 'pages/noRight')
}
