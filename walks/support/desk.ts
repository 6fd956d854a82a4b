import { execFileSync, spawn, spawnSync } from 'node:child_process'
import { once } from 'node:events'
import { mkdir, mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect } from '@playwright/test'
import { ENV } from '../../src/main/config.ts'
import { test as applicationTest } from './application.ts'
import { makeDrivenBrowser } from './driven-browser.ts'

type Desk = Awaited<ReturnType<typeof openDesk>>

/** Shows the application as to a person: with the system's own dialogs and notices. */
export const test = applicationTest.extend<{ desk: Desk }>({
  desk: async ({}, provide, testInfo) => {
    const needed = 'command -v Xvfb && command -v xdotool && command -v openbox'
    testInfo.skip(spawnSync('sh', ['-c', needed]).status !== 0, 'Needs Xvfb, xdotool and openbox')
    const folder = await mkdtemp(join(tmpdir(), 'zorvel-desk-'))
    const desk = await openDesk(folder)
    await provide(desk)
    desk.close()
    await rm(folder, { recursive: true, force: true })
  },
  settings: ({ desk }, provide) => provide(desk.settings),
})

async function openDesk(folder: string) {
  const home = join(folder, 'home')
  const downloads = join(home, 'Downloads')
  await mkdir(downloads, { recursive: true })

  // It chooses a free number and says it on its fourth descriptor.
  const server = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1000x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  const said = server.stdio[3]
  if (!said) throw new Error('The screen says no number')
  const [number] = await once(said, 'data')
  const env = { ...process.env, DISPLAY: `:${String(number).trim()}` }
  const windows = spawn('openbox', { env, stdio: 'ignore' })

  const xdotool = (...args: string[]) => execFileSync('xdotool', args, { env })
  /** Empty between two windows. */
  const activeWindow = () =>
    spawnSync('xdotool', ['getactivewindow', 'getwindowname'], { env, encoding: 'utf8' }).stdout

  return {
    downloads,
    settings: {
      [ENV.saveDir]: '',
      DISPLAY: env.DISPLAY,
      HOME: home,
      XDG_CONFIG_HOME: join(home, '.config'),
      CHROMIUM: await makeDrivenBrowser(folder),
      PLIVAN_HEADLESS: '0',
    },
    activeWindow,
    click: (x: number, y: number) => xdotool('mousemove', `${x}`, `${y}`, 'click', '1'),
    /** Waits for a window of that title to have the focus, and presses a key there. */
    async press(title: string, key: string) {
      await expect.poll(activeWindow).toContain(title)
      xdotool('key', key)
    },
    close() {
      windows.kill()
      server.kill()
    },
  }
}
