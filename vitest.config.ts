import { playwright } from '@vitest/browser-playwright'
import { defineConfig, mergeConfig } from 'vitest/config'
import { findBrowser } from './src/runtime/browser/find-browser.mjs'
import viteConfig from './vite.config.ts'

const executablePath = findBrowser() ?? undefined

export default mergeConfig(
  { plugins: viteConfig.plugins },
  defineConfig({
    root: import.meta.dirname,
    test: {
      restoreMocks: true,
      unstubGlobals: true,
      // On a first run, or on a busy machine, the tests may be ten times slower.
      testTimeout: 60_000,
      expect: { poll: { timeout: 20_000 } },
      // Timers, videos and frames can be late on a busy machine. The test command lists the tests
      // that needed a second try.
      retry: 1,
      projects: [
        {
          extends: true,
          test: {
            name: 'unit',
            include: ['{src,packages}/**/*.test.ts'],
            pool: 'threads',
            isolate: false,
            setupFiles: ['./packages/plivan-ui/src/testing/unit-setup.ts'],
          },
        },
        {
          extends: true,
          // A package that is discovered only during the tests would reload the page in the middle
          // of them.
          optimizeDeps: { entries: ['packages/plivan-ui/{src,kit-page}/**/*.{ts,tsx}'] },
          test: {
            name: 'page',
            include: ['packages/**/*.test.tsx'],
            setupFiles: ['./packages/plivan-ui/src/testing/page-setup.ts'],
            browser: {
              enabled: true,
              headless: true,
              screenshotFailures: false,
              provider: playwright({ actionTimeout: 20_000, launchOptions: { executablePath } }),
              instances: [{ browser: 'chromium', viewport: { width: 1120, height: 720 } }],
            },
          },
        },
      ],
    },
  }),
)
