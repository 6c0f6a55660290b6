import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { machineBrowser } from './scripts/install.js'
import viteConfig from './vite.config.ts'

/** What needs no screen runs in Node. */
const plain = ['src/{api,config,domain}/**/*.test.ts', 'src/utils/*.test.ts', 'backend/**/*.test.ts']

export default defineConfig((env) =>
  mergeConfig(viteConfig(env), {
    test: {
      reporters: ['default', './tests/sums.ts'],
      projects: [
        { extends: true, test: { name: 'rules', include: plain, environment: 'node', testTimeout: 60_000 } },
        {
          extends: true,
          test: {
            name: 'built',
            include: ['tests/**/*.test.ts'],
            environment: 'node',
            testTimeout: 120_000,
            hookTimeout: 240_000,
          },
        },
        {
          extends: true,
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
  }),
)
