import {
  copyFile,
  mkdir,
  mkdtemp,
  readFile,
  rename,
  rm,
  stat,
  symlink,
  writeFile,
} from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { test as base, expect, type Page } from '@playwright/test'
import { shiftJournalToNow } from '../../packages/plivan-service/src/testing/shift-journal-to-now.ts'
import { ENV } from '../../src/main/config.ts'
import { canKeepKeys, openWindow } from './open-window.ts'
import { startProgram } from './program.ts'

export interface Application {
  /** The window's page. A restart replaces it. */
  readonly page: Page
  serviceUrl: string
  /** Where downloads and chosen folders go without a dialog. */
  saveDir: string
  /** Everything the application has logged since its last start. */
  log(): string[]
  /** The addresses that would have opened in the system browser. */
  opened(): string[]
  /** Sends a command to the demo service's control interface. */
  control(path: string, body?: unknown): Promise<unknown>
  /** Closes the window and starts the application again with the same data. */
  restart(): Promise<Page>
  /** Saves a trace of the current window, which `npx playwright show-trace` opens. */
  saveTrace(path: string): Promise<void>
  close(): Promise<void>
}

/** How the application's log reports an address in an automated run. */
const OPENED = 'Would open in the browser'

interface ApplicationOptions {
  /** Gives the application a key store, without which a session ends with the window. */
  keyStore: boolean
  /** Environment variables for the application, in addition to the usual ones. */
  settings: Record<string, string>
  /** Lets the demo service render films with text, which takes much processor time. */
  films: boolean
}

/** Gives each test its own application and page. */
export const test = base.extend<ApplicationOptions & { application: Application }>({
  keyStore: [false, { option: true }],
  settings: [{}, { option: true }],
  films: [false, { option: true }],
  application: async ({ keyStore, settings, films }, provide, testInfo) => {
    testInfo.skip(keyStore && !canKeepKeys(), 'Needs dbus-run-session and gnome-keyring-daemon')
    const { outputDir, retries } = testInfo.project
    const application = await startApplication({
      keyStore,
      settings,
      films,
      shared: join(outputDir, 'shared'),
      // A trace makes every step slower, so only the last try has one.
      isTraced: testInfo.retry === retries,
    })
    await provide(application)
    if (testInfo.status !== testInfo.expectedStatus) {
      await application.saveTrace(testInfo.outputPath('trace.zip'))
    }
    await application.close()
  },
  page: ({ application }, provide) => provide(application.page),
})

interface Start extends ApplicationOptions {
  /** The folder of the files that all demo services share instead of creating their own. */
  shared: string
  isTraced: boolean
}

/**
 * Gives a new service the initial records and the smaller copies of pictures that an earlier one
 * has created. The first service of a run creates both; the returned function then shares its
 * records.
 */
async function shareWork(shared: string, data: string) {
  const pictures = join(shared, 'pictures')
  await mkdir(pictures, { recursive: true })
  await mkdir(join(data, 'files'), { recursive: true })
  // On Windows, other kinds of links need rights that few people have.
  await symlink(pictures, join(data, 'files/copies'), 'junction')

  const [kept, journal] = [join(shared, 'service.jsonl'), join(data, 'service.jsonl')]
  const made = await stat(kept).catch(() => undefined)
  if (made) await writeFile(journal, shiftJournalToNow(await readFile(kept, 'utf8'), made.mtimeMs))
  return async () => {
    if (made) return
    // Copied first and then renamed, so that other walks never find half a file.
    await copyFile(journal, `${kept}.${process.pid}`)
    await rename(`${kept}.${process.pid}`, kept)
  }
}

/** Starts a separate demo service and application, on free ports and in a new folder. */
async function startApplication({
  keyStore,
  settings,
  films,
  shared,
  isTraced,
}: Start): Promise<Application> {
  const folder = await mkdtemp(join(tmpdir(), 'zorvel-walk-'))
  const saveDir = join(folder, 'saved')
  const data = join(folder, 'service')
  const keepFirstRecords = await shareWork(shared, data)
  const options = ['--data', data, '--port', '0', ...(films ? [] : ['--no-films'])]
  const service = startProgram('node', ['dist/service/main.js', ...options])
  const { url: serviceUrl } = JSON.parse(await service.line((line) => line.startsWith('{')))
  if (!films) await keepFirstRecords()

  const dataDir = join(folder, 'application')
  const start = () =>
    openWindow(
      dataDir,
      keyStore,
      {
        [ENV.userDataDir]: dataDir,
        [ENV.serverUrl]: serviceUrl,
        [ENV.zorvelApiOrigin]: serviceUrl,
        [ENV.saveDir]: saveDir,
        ...settings,
      },
      isTraced,
    )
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
