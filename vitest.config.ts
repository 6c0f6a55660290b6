import { playwright } from '@vitest/browser-playwright'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { machineBrowser } from './scripts/install.js'
import viteConfig from './vite.config.ts'

/** What needs no screen runs in Node. */
const plain = ['src/{api,config,domain}/**/*.test.ts', 'src/utils/*.test.ts', 'backend/**/*.test.ts']

/** A module stays as it is while the tests run: the browser fetches it once, not for each test file. */
const fetchedOnce: Plugin = {
  name: 'fetched-once',
  configureServer: ({ middlewares }) =>
    void middlewares.use((_request, response, next) => {
      const setHeader = response.setHeader.bind(response)
      response.setHeader = (name, value) =>
        setHeader(name, name === 'Cache-Control' && value === 'no-cache' ? 'max-age=3600' : value)
      next()
    }),
}

export default defineConfig((env) => {
  const app = viteConfig(env)
  const { resolve, define } = app
  return {
    test: {
      watch: false,
      reporters: ['default', './tests/sums.ts'],
      retry: process.env.CI ? 1 : 0,
      // Without the app's plugins where no test needs them: each project starts them anew.
      projects: [
        { resolve, define: { ...define }, test: { name: 'rules', include: plain, testTimeout: 60_000 } },
        { test: { name: 'built', include: ['tests/**/*.test.ts'], testTimeout: 120_000, hookTimeout: 240_000 } },
        {
          ...app,
          plugins: [fetchedOnce, app.plugins],
          // Is made ready while the browser starts.
          server: { warmup: { clientFiles: ['tests/setup.ts', 'tests/app.ts'] } },
          test: {
            name: 'app',
            include: ['src/**/*.test.ts'],
            exclude: plain,
            setupFiles: ['tests/setup.ts'],
            // A busy machine takes its time.
            testTimeout: 240_000,
            expect: { poll: { timeout: 30_000 } },
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              viewport: { width: 390, height: 844 },
              provider: playwright({
                actionTimeout: 60_000,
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
