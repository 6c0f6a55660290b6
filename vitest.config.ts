import { playwright } from '@vitest/browser-playwright'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { machineBrowser } from './scripts/install.js'
import viteConfig from './vite.config.ts'

/** What needs no screen runs in Node. */
const plain = [
  'src/{api,config,domain}/**/*.test.ts',
  'src/utils/{,changes/,dates/,texts/,trees/}*.test.ts',
  'backend/**/*.test.ts',
]

/**
 * Every test file loads the app anew. No module changes meanwhile, so the browser may keep it; and it comes without its
 * source map, for errors are traced here.
 */
const lightModules: Plugin = {
  name: 'light-modules',
  configureServer: ({ middlewares }) =>
    void middlewares.use((_request, response, next) => {
      const setHeader = response.setHeader.bind(response)
      const end = response.end.bind(response) as (body?: unknown) => typeof response
      response.setHeader = (name, value) =>
        setHeader(name, name === 'Cache-Control' && value === 'no-cache' ? 'max-age=3600' : value)
      response.end = ((body?: unknown) =>
        end(typeof body === 'string' ? body.replace(/\n\/\/# sourceMappingURL=data:.*$/, '') : body)) as typeof end
      next()
    }),
}

/** How long what a test expects may take: soon told where single files are tried, for a whole run keeps the machine busy. */
const patience = process.env.CI || process.argv.length < 4 ? 30_000 : 10_000

/** So a test that fails now and then is seen, and stops nobody. */
const retry = process.env.CI ? 1 : 0

export default defineConfig((env) => {
  const app = viteConfig(env)
  const { resolve, define } = app
  return {
    test: {
      watch: false,
      reporters: ['default', './tests/sums.ts'],
      // Plugins take their time to start: only the app has them.
      projects: [
        { resolve, define: { ...define }, test: { name: 'rules', include: plain, retry, testTimeout: 60_000 } },
        { test: { name: 'built', include: ['tests/**/*.test.ts'], retry, testTimeout: 120_000, hookTimeout: 240_000 } },
        {
          ...app,
          plugins: [lightModules, app.plugins],
          // Made ready while the browser starts.
          server: { warmup: { clientFiles: ['tests/setup.ts', 'tests/app.ts'] } },
          test: {
            name: 'app',
            include: ['src/**/*.test.ts'],
            exclude: plain,
            setupFiles: ['tests/setup.ts'],
            retry,
            // A busy machine takes its time.
            testTimeout: 240_000,
            hookTimeout: 240_000,
            expect: { poll: { timeout: patience } },
            env: { PATIENCE: String(patience) },
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              viewport: { width: 390, height: 844 },
              provider: playwright({
                actionTimeout: 2 * patience,
                launchOptions: { executablePath: machineBrowser() },
                contextOptions: { reducedMotion: 'reduce' },
              }),
              instances: [{ browser: 'chromium' }],
            },
          },
        },
      ],
    },
  }
})
