import { defineConfig } from '@playwright/test'

export default defineConfig({
  testDir: 'walks',
  testMatch: '*.walk.ts',
  outputDir: 'node_modules/.cache/walks',
  // Each walk starts its own application, browser and demo service.
  workers: 4,
  fullyParallel: true,
  // The longest walk takes half a minute, and four times as long while all processors are loaded.
  timeout: 240_000,
  // Videos, timers and windows can be late on a busy machine. The test command lists the walks that
  // needed a second try.
  retries: 1,
  expect: { timeout: 20_000 },
})
