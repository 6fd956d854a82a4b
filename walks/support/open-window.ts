import { spawnSync } from 'node:child_process'
import { readFile, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { chromium, expect } from '@playwright/test'
import { startProgram } from './program.ts'

const APPLICATION = 'dist/main/main.js'

/** A session of its own keeps the walk away from the keys of whoever runs it. */
const WITH_KEY_STORE = `
  printf walk | gnome-keyring-daemon --unlock --components=secrets >/dev/null
  exec node ${APPLICATION}`

export const canKeepKeys = () =>
  spawnSync('sh', ['-c', 'command -v dbus-run-session && command -v gnome-keyring-daemon'])
    .status === 0

/** Starts the application and takes hold of its window. */
export async function openWindow(
  dataDir: string,
  keyStore: boolean,
  settings: Record<string, string>,
) {
  const portFile = join(dataDir, 'window', 'DevToolsActivePort')
  await rm(portFile, { force: true })
  const env = {
    PLIVAN_HEADLESS: process.env.PLIVAN_HEADLESS ?? '1',
    ...settings,
    XDG_DATA_HOME: join(dataDir, 'keys'),
  }
  const program = keyStore
    ? startProgram('dbus-run-session', ['--', 'sh', '-c', WITH_KEY_STORE], env)
    : startProgram('node', [APPLICATION], { ...env, DBUS_SESSION_BUS_ADDRESS: 'disabled:' })
  await program.line((line) => line.includes('Marketing Plivan starting'))

  let port = ''
  await expect(async () => {
    port = (await readFile(portFile, 'utf8')).split('\n', 1)[0] ?? ''
    expect(port).not.toBe('')
  }).toPass()
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`)
  const page = browser.contexts()[0]?.pages()[0]
  if (!page) throw new Error('The application has no window')
  await page.waitForLoadState()

  return {
    page,
    program,
    async close() {
      const session = await browser.newBrowserCDPSession()
      // As an operator closes it: the application ends by itself.
      await session.send('Browser.close')
      await program.ended
    },
  }
}
