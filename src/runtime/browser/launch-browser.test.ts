import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import { launchBrowser, startFailure } from './launch-browser.ts'

test.each([
  ['DevTools remote debugging is disallowed by the system admin.\n', /policy of this computer/],
  ['[1:2:ERROR] Missing X server or $DISPLAY\nThe platform failed to initialize.', /no display/],
  ['first\nNo space left on device\n', /cannot keep its files in \/data/],
  ['Failed to create a ProcessSingleton for your profile directory.', /its files in \/data/],
  ['first\nThe profile is broken\n', /: The profile is broken$/],
  ['', /could not open the window\.$/],
])('%j becomes one plain sentence', (said, sentence) => {
  expect(startFailure(said, '/data').message).toMatch(sentence)
})

/**
 * A browser that ends at its first start. After that, it answers every command and reports one
 * page.
 */
const UPDATED_BROWSER = `#!${process.execPath}
const { existsSync, writeFileSync, writeSync } = require('node:fs')
const { Socket } = require('node:net')
const isNew = existsSync(__filename + '-new')
writeFileSync(__filename + '-new', '')
if (!isNew) process.exit()
const say = (message) => writeSync(4, JSON.stringify(message) + '\\0')
say({ method: 'Target.attachedToTarget', params: { sessionId: '1', targetInfo: { targetId: 'page' } } })
new Socket({ fd: 3 }).on('data', (said) => {
  for (const text of String(said).split('\\0').slice(0, -1)) say({ id: JSON.parse(text).id, result: {} })
})`

test.skipIf(process.platform === 'win32')(
  'a browser that only finishes its own update is started again',
  async () => {
    const dataDir = mkdtempSync(join(tmpdir(), 'zorvel-launch-'))
    const program = join(dataDir, 'browser')
    writeFileSync(program, UPDATED_BROWSER, { mode: 0o755 })
    vi.stubEnv('CHROMIUM', program)
    onTestFinished(() => {
      vi.unstubAllEnvs()
      rmSync(dataDir, { recursive: true })
    })
    const size = { width: 1, height: 1, minWidth: 1, minHeight: 1 }
    const options = {
      id: 'app',
      name: 'App',
      version: '1.0.0',
      host: 'app.localhost',
      dataDir,
      size,
    }
    const files = { page: { folder: '' }, scripts: { page: '', layer: '' } }
    const window = { ...options, ...files, automated: false, headless: true }
    const { page } = await launchBrowser(window, 1)
    expect(page.targetId).toBe('page')
  },
)
