import { readFile, rm } from 'node:fs/promises'
import { join } from 'node:path'
import { chromium, expect } from '@playwright/test'
import { browserFolder } from '../../src/runtime/browser/browser-folder.ts'

const portFileOf = (dataDir: string) => join(browserFolder(dataDir), 'DevToolsActivePort')

/** Forgets an earlier window, so that it is not taken for the next one. */
export const forgetWindow = (dataDir: string) => rm(portFileOf(dataDir), { force: true })

/** Takes hold of the application's window as soon as it is there. */
export async function attachToWindow(dataDir: string) {
  let port = ''
  await expect(async () => {
    port = (await readFile(portFileOf(dataDir), 'utf8')).split('\n', 1)[0] ?? ''
    expect(port).not.toBe('')
  }).toPass()
  // Playwright would otherwise take the browser's dialogs and colours in hand.
  const options = { noDefaults: true }
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`, options)
  const [context] = browser.contexts()
  // The browser can be spoken to a moment before its window is there.
  const page = context?.pages()[0] ?? (await context?.waitForEvent('page'))
  if (!page) throw new Error('The application has no window')
  await page.waitForLoadState()

  return {
    page,
    /** As an operator closes it: the application ends by itself. */
    async close() {
      // The browser may be gone already, or before its answer arrives.
      const session = await browser.newBrowserCDPSession().catch(() => undefined)
      await session?.send('Browser.close').catch(() => {})
    },
  }
}
