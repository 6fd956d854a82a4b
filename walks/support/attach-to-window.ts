import { readFile, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { chromium, expect } from '@playwright/test'
import { browserFolder } from '../../src/runtime/browser/browser-folder.ts'

const portFileOf = (dataDir: string) => join(browserFolder(dataDir), 'DevToolsActivePort')

/** Deletes the port file of an earlier window, so that the walk does not attach to it again. */
export const forgetWindow = (dataDir: string) => rm(portFileOf(dataDir), { force: true })

/** Attaches to the application's window as soon as it exists. */
export async function attachToWindow(dataDir: string) {
  let port = ''
  await expect(async () => {
    port = (await readFile(portFileOf(dataDir), 'utf8')).split('\n', 1)[0] ?? ''
    expect(port).not.toBe('')
  }).toPass()
  // Keeps Playwright from changing how the browser handles dialogs and colours.
  const options = { noDefaults: true }
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`, options)
  const [context] = browser.contexts()
  // The browser answers a moment before its window exists.
  const page = context?.pages()[0] ?? (await context?.waitForEvent('page'))
  if (!page) throw new Error('The application has no window')
  await page.waitForLoadState()

  return {
    page,
    /** Closes the window as an operator would, which ends the application. */
    async close() {
      // The browser may be gone already, or before its answer arrives.
      const session = await browser.newBrowserCDPSession().catch(() => undefined)
      await session?.send('Browser.close').catch(() => {})
    },
  }
}
