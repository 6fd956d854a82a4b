import { spawnSync } from 'node:child_process'
import { join } from 'node:path'
import { attachToWindow, forgetWindow } from './attach-to-window.ts'
import { startProgram } from './program.ts'

const APPLICATION = 'dist/main/main.js'

/** Runs in a separate D-Bus session, so that the walk does not touch the developer's own keys. */
const WITH_KEY_STORE = `
  printf walk | gnome-keyring-daemon --unlock --components=secrets >/dev/null
  exec node ${APPLICATION}`

export const canKeepKeys = () =>
  spawnSync('sh', ['-c', 'command -v dbus-run-session && command -v gnome-keyring-daemon'])
    .status === 0

/** Starts the application and attaches to its window. */
export async function openWindow(
  dataDir: string,
  keyStore: boolean,
  settings: Record<string, string>,
  isTraced = true,
) {
  await forgetWindow(dataDir)
  const env = {
    PLIVAN_HEADLESS: process.env.PLIVAN_HEADLESS ?? '1',
    ...settings,
    XDG_DATA_HOME: join(dataDir, 'keys'),
  }
  const program = keyStore
    ? startProgram('dbus-run-session', ['--', 'sh', '-c', WITH_KEY_STORE], env)
    : startProgram('node', [APPLICATION], { ...env, DBUS_SESSION_BUS_ADDRESS: 'disabled:' })
  await program.line((line) => line.includes('Marketing Plivan starting'))

  const window = await attachToWindow(dataDir)
  // Stops the clips on the first page, which keep a processor busy without a graphics card.
  await window.page.emulateMedia({ reducedMotion: 'reduce' })
  const { tracing } = window.page.context()
  if (isTraced) await tracing.start({ snapshots: true })
  return {
    page: window.page,
    program,
    /** Saves nothing when the walk itself has closed the window. */
    saveTrace: (path: string) => tracing.stop({ path }).catch(() => {}),
    async close() {
      await window.close()
      await program.ended
    },
  }
}
