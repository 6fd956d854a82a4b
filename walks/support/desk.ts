import { spawnSync } from 'node:child_process'
import { mkdir, mkdtemp, readlink, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect } from '@playwright/test'
import { ENV } from '../../src/main/config.ts'
import { test as applicationTest } from './application.ts'
import { makeDrivenBrowser } from './driven-browser.ts'
import { startProgram } from './program.ts'

type Desk = Awaited<ReturnType<typeof openDesk>>

const TOOLS = ['Xvfb', 'xdotool', 'openbox', 'zenity']

/** Runs the application on a virtual desktop, with the system's own dialogs and notices. */
export const test = applicationTest.extend<{ desk: Desk }>({
  desk: async ({}, provide, testInfo) => {
    const missing = TOOLS.filter((tool) => spawnSync('which', [tool]).status !== 0)
    testInfo.skip(missing.length > 0, `Needs ${missing.join(', ')}`)
    const folder = await mkdtemp(join(tmpdir(), 'zorvel-desk-'))
    const desk = await openDesk(folder)
    await provide(desk)
    await desk.close()
    await rm(folder, { recursive: true, force: true })
  },
  settings: ({ desk }, provide) => provide(desk.settings),
})

async function openDesk(folder: string) {
  const home = join(folder, 'home')
  const downloads = join(home, 'Downloads')
  await mkdir(downloads, { recursive: true })

  // The server chooses a free display and prints its number. Without `-noreset` it would restart
  // whenever its only client leaves.
  const options = ['-displayfd', '1', '-noreset', '-screen', '0', '1600x1000x24']
  const server = startProgram('Xvfb', options)
  const DISPLAY = `:${await server.line((line) => /^\d+$/.test(line))}`
  const windows = startProgram('openbox', [], { DISPLAY })

  const xdotool = (...args: string[]) =>
    spawnSync('xdotool', args, { env: { ...process.env, DISPLAY }, encoding: 'utf8' })
  // Waits for the window manager, without which no window can be minimised or focused.
  await expect.poll(() => xdotool('get_num_desktops').status).toBe(0)
  const windowUnderPointer = () =>
    /window:(\d+)/.exec(xdotool('getmouselocation').stdout)?.[1] ?? ''
  const desktop = windowUnderPointer()
  /** The title of the active window. Empty while the focus moves from one window to the next. */
  const activeWindow = () => xdotool('getactivewindow', 'getwindowname').stdout

  return {
    downloads,
    settings: {
      [ENV.saveDir]: '',
      DISPLAY,
      HOME: home,
      XDG_CONFIG_HOME: join(home, '.config'),
      CHROMIUM: await makeDrivenBrowser(folder),
      PLIVAN_HEADLESS: '0',
    },
    activeWindow,
    /** Clicks the window at this position, if any. The bare desktop would take the focus. */
    click(x: number, y: number) {
      xdotool('mousemove', `${x}`, `${y}`)
      const window = windowUnderPointer()
      if (window !== desktop) xdotool('click', '--window', window, '1')
    },
    /** Waits until the window with this title has the focus, and presses a key there. */
    async press(title: string, key: string) {
      await expect.poll(activeWindow).toBe(`${title}\n`)
      xdotool('key', key)
    },
    /** Closes the last page of the operator's own browser, and waits until the browser ends. */
    async closeBrowser() {
      xdotool('key', 'ctrl+w')
      const lock = join(home, '.config/chromium/SingletonLock')
      await expect.poll(() => readlink(lock).catch(() => null)).toBeNull()
    },
    async close() {
      await windows.stop()
      await server.stop()
    },
  }
}
