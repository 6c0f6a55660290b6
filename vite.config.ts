import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vite'
import { standIn } from './backend/node/devServer.ts'
import { iconFontApart, pageWithParts, polyfilled } from './scripts/bundle.ts'
import { lastingNames } from './scripts/fileNames.ts'
import { pageTypes } from './scripts/pageTypes.ts'
import client from './package.json' with { type: 'json' }

const widgetStyles = readdirSync('node_modules/vant/es')
  .map((widget) => `vant/es/${widget}/style/index`)
  .filter((style) => existsSync(`node_modules/${style}.mjs`))

/** Named here, or a cold start finds them one by one, and each time reloads the page that is open or breaks a test. */
const libraries = [
  'vue',
  'vue-router',
  'vant/es',
  'vant/es/dialog/style',
  'vant/es/image-preview/style',
  'vant/es/notify/style',
  'vant/es/toast/style',
  'hono',
  'dayjs',
  'big.js',
  'uqr',
  'barcode-detector/ponyfill',
  'dompurify',
  'sortablejs',
]

const looks = /type=style|\.css$/

/** What a page shares lies apart from it: a changed page renames no other file. */
const shared = /^(?!.*src[\\/]pages)/

/** What several pages of a subject share comes in one file. */
const subjectOf = (module: string) => /src[\\/]pages[\\/](\w+)/.exec(module)?.[1] ?? null

export default defineConfig(({ mode }) => ({
  base: './',
  optimizeDeps: { include: mode === 'test' ? libraries : [...libraries, ...widgetStyles] },
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  define: {
    __APP_VERSION__: JSON.stringify(client.version),
    // The control kit gives its fields no ids of their own in an environment called "test".
    'process.env.NODE_ENV': JSON.stringify(['test', 'development'].includes(mode) ? 'development' : 'production'),
  },
  plugins: [
    vue({ features: { componentIdGenerator: 'filepath' } }), // an edited page changes the looks of no other
    // Shared widgets and the control kit are used in templates by their name; a page imports its own parts.
    components({
      dirs: ['src/components'],
      dts: 'src/components.d.ts',
      resolvers: [VantResolver({ importStyle: mode !== 'test' })],
    }),
    pageTypes,
    iconFontApart,
    polyfilled,
    lastingNames,
    standIn(),
  ],
  build: {
    target: 'chrome70', // as old terminals have it
    rolldownOptions: {
      output: {
        minifyInternalExports: false, // one more export must not change what all others are called
        // On a slow network the number of files costs more than their size: what three pages share comes at once. What
        // seldom changes stands apart, and phones keep it. The first group that fits counts.
        codeSplitting: {
          groups: [
            { name: 'firstLooks', test: looks, tags: ['$initial'] },
            { name: 'libraries', test: /node_modules/, tags: ['$initial'] },
            { name: 'start', tags: ['$initial'] },
            { name: pageWithParts('forms', ['src/pages/public/login.vue']), debugName: 'forms', test: shared },
            { name: 'login', test: /src[\\/]pages[\\/]public[\\/]login\.vue/ },
            { name: 'looks', test: looks },
            {
              name: pageWithParts('grid', ['src/platform/pages/pageLoader.ts', 'src/pages/application/index.vue']),
              debugName: 'grid',
              test: shared,
            },
            { name: 'kit', test: /node_modules/, minShareCount: 3 },
            { name: 'widgets', test: /src[\\/](components|api|domain|utils|platform)/, minShareCount: 3 },
            { name: subjectOf, debugName: 'subjects', test: /src[\\/]pages/, minShareCount: 2 },
          ],
        },
      },
    },
  },
}))
