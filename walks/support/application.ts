import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { test as base, expect, type Page } from '@playwright/test'
import { ENV } from '../../src/main/config.ts'
import { canKeepKeys, openWindow } from './open-window.ts'
import { startProgram } from './program.ts'

export interface Application {
  /** The window's page; another one after a restart. */
  readonly page: Page
  serviceUrl: string
  /** Where downloads and chosen folders go without a dialog. */
  saveDir: string
  /** Everything the application has logged since its last start. */
  log(): string[]
  /** The addresses that would have opened in the system browser. */
  opened(): string[]
  /** Asks the demo service's control door for something. */
  control(path: string, body?: unknown): Promise<unknown>
  /** Closes the window and starts the application again with the same data. */
  restart(): Promise<Page>
  /** Saves what the present window has done, to be opened with `npx playwright show-trace`. */
  saveTrace(path: string): Promise<void>
  close(): Promise<void>
}

/** As the application reports an address in an automated run. */
const OPENED = 'Would open in the browser'

interface ApplicationOptions {
  /** Gives the application a key store, without which a session ends with the window. */
  keyStore: boolean
  /** Environment variables for the application, before the walk's own. */
  settings: Record<string, string>
  /** Lets the demo service draw films with text, which keeps much of the machine busy. */
  films: boolean
}

/** Gives each test an application of its own, and its page. */
export const test = base.extend<ApplicationOptions & { application: Application }>({
  keyStore: [false, { option: true }],
  settings: [{}, { option: true }],
  films: [false, { option: true }],
  application: async ({ keyStore, settings, films }, provide, testInfo) => {
    testInfo.skip(keyStore && !canKeepKeys(), 'Needs dbus-run-session and gnome-keyring-daemon')
    const application = await startApplication({ keyStore, settings, films })
    await provide(application)
    if (testInfo.status !== testInfo.expectedStatus) {
      await application.saveTrace(testInfo.outputPath('trace.zip'))
    }
    await application.close()
  },
  page: ({ application }, provide) => provide(application.page),
})

/** A demo service and an application of their own, on free ports and in a new folder. */
async function startApplication({
  keyStore,
  settings,
  films,
}: ApplicationOptions): Promise<Application> {
  const folder = await mkdtemp(join(tmpdir(), 'zorvel-walk-'))
  const saveDir = join(folder, 'saved')
  const data = join(folder, 'service')
  const options = ['--data', data, '--port', '0', ...(films ? [] : ['--no-films'])]
  const service = startProgram('node', ['dist/service/main.js', ...options])
  const { url: serviceUrl } = JSON.parse(await service.line((line) => line.startsWith('{')))

  const dataDir = join(folder, 'application')
  const start = () =>
    openWindow(dataDir, keyStore, {
      [ENV.userDataDir]: dataDir,
      [ENV.serverUrl]: serviceUrl,
      [ENV.zorvelApiOrigin]: serviceUrl,
      [ENV.saveDir]: saveDir,
      ...settings,
    })
  let window = await start()

  return {
    get page() {
      return window.page
    },
    serviceUrl,
    saveDir,
    log: () => window.program.lines,
    opened: () =>
      window.program.lines
        .filter((line) => line.includes(OPENED))
        .map((line) => JSON.parse(line.slice(line.indexOf('{'))).url),
    async control(path, body = {}) {
      const answer = await fetch(`${serviceUrl}/control/${path}`, {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify(body),
      })
      const text = await answer.text()
      expect(answer.ok, `control/${path}: ${answer.status} ${text}`).toBe(true)
      return text && JSON.parse(text)
    },
    async restart() {
      await window.close()
      window = await start()
      return window.page
    },
    saveTrace: (path) => window.saveTrace(path),
    async close() {
      await window.close()
      await service.stop()
      await rm(folder, { recursive: true, force: true })
    },
  }
}
