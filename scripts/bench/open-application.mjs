import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import { setTimeout as wait } from 'node:timers/promises'
import { chromium } from '@playwright/test'
import { projectFolder } from '../project.mjs'
import { ACCOUNT } from './sign-in.mjs'

const STEP_MS = 50

/** Opens the built application with its own demo service, signed in and in a hidden window. */
export async function openApplication() {
  const folder = await mkdtemp(join(tmpdir(), 'zorvel-bench-'))
  const { service, url } = await startService(folder, '--no-films')

  const dataDir = join(folder, 'application')
  const application = start('dist/main/main.js', [], {
    PLIVAN_HEADLESS: '1',
    // Marks the run as automated, which lets Playwright attach to it.
    PLIVAN_SAVE_DIR: join(folder, 'saved'),
    PLIVAN_USER_DATA_DIR: dataDir,
    PLIVAN_SERVER_URL: url,
    PLIVAN_ZORVEL_API_ORIGIN: url,
    DBUS_SESSION_BUS_ADDRESS: 'disabled:',
  })
  application.stdout.resume()
  const port = await portOf(join(dataDir, 'window', 'DevToolsActivePort'))
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`)
  const [page] = browser.contexts()[0].pages()
  await page.waitForLoadState()
  await page.evaluate(`plivan.auth.email.login(${JSON.stringify(ACCOUNT)})`)
  await page.reload()

  return {
    page,
    /** The demo service's address. */
    url,
    /** Sends a command to the demo service's control interface. */
    control: async (path, body = {}) => {
      const init = { method: 'POST', body: JSON.stringify(body) }
      const answer = await fetch(`${url}/control/${path}`, init)
      if (!answer.ok) throw new Error(`${path}: ${answer.status} ${await answer.text()}`)
      return answer.status === 204 ? undefined : answer.json()
    },
    close: async () => {
      const session = await browser.newBrowserCDPSession()
      await Promise.all([once(application, 'exit'), session.send('Browser.close')])
      service.kill()
      await once(service, 'exit')
      await rm(folder, { recursive: true, force: true })
    },
  }
}

/** Starts a demo service that keeps its data below this folder. */
export async function startService(folder, ...flags) {
  const options = ['--data', join(folder, 'service'), '--port', '0', ...flags]
  const service = start('dist/service/main.js', options)
  const [line] = await once(createInterface(service.stdout), 'line')
  service.stdout.resume()
  return { service, url: JSON.parse(line).url }
}

function start(program, args, env = {}) {
  const child = spawn(process.execPath, [program, ...args], {
    cwd: projectFolder,
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'inherit'],
  })
  // Leaves nothing running when a measurement fails.
  process.once('exit', () => child.kill())
  return child
}

async function portOf(file) {
  for (;;) {
    const port = (await readFile(file, 'utf8').catch(() => '')).split('\n', 1)[0]
    if (port) return port
    await wait(STEP_MS)
  }
}
